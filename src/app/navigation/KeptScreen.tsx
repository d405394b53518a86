/*
 * Overrides the location context for a subtree, so that hooks inside a hidden screen go on reading
 * the address it was left at.
 */
import { Activity, type ReactNode, useState } from "react";
import { LocationContext, useAppLocation } from "@/navigation/router";

interface KeptScreenProps {
  active: boolean;
  children: ReactNode;
}

/** Keeps a screen mounted while it's hidden. Meanwhile, its location doesn't change. */
export function KeptScreen({ active, children }: KeptScreenProps) {
  const location = useAppLocation();
  const [last, setLast] = useState(location);
  // Setting state while rendering makes React render again at once; the comparison with `last`
  // ends the loop.
  if (active && last !== location) setLast(location);
  return (
    <LocationContext value={active ? location : last}>
      <Activity mode={active ? "visible" : "hidden"}>{children}</Activity>
    </LocationContext>
  );
}
