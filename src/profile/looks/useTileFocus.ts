import { type RefObject, useRef, useState } from "react";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";

/**
 * All tiles wait while one of them is at work. That one keeps the focus, which its disabled button would
 * lose: `ask` is called with the press.
 */
export function useTileFocus(busy: boolean): {
  place: RefObject<HTMLLIElement | null>;
  ask(): void;
} {
  const place = useRef<HTMLLIElement>(null);
  const [asked, setAsked] = useState(false);
  if (asked && !busy) setAsked(false);
  useFocusWhileBusy(asked && busy, place);
  return { place, ask: () => setAsked(true) };
}
