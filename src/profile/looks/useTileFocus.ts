import { type RefObject, useRef, useState } from "react";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";

/**
 * While one tile is busy, all are disabled. This keeps the focus at the pressed one; call `ask`
 * with the press.
 */
export function useTileFocus(busy: boolean): {
  place: RefObject<HTMLLIElement | null>;
  ask(): void;
} {
  const place = useRef<HTMLLIElement>(null);
  const [wasPressed, setWasPressed] = useState(false);
  if (wasPressed && !busy) setWasPressed(false);
  useFocusWhileBusy(wasPressed && busy, place);
  return { place, ask: () => setWasPressed(true) };
}
