import { type RefObject, useLayoutEffect, useRef } from "react";

/** A disabled button cannot keep the focus: the holder takes it meanwhile and then gives it back. */
export function useFocusWhileBusy(busy: boolean, holder: RefObject<HTMLElement | null>): void {
  const heldFor = useRef<Element | null>(null);
  useLayoutEffect(() => {
    const { activeElement: focused } = document;
    const place = holder.current;
    if (busy) {
      const isLost = focused === document.body || focused?.matches(":disabled");
      if (!isLost) return;
      heldFor.current = focused;
      place?.focus({ preventScroll: true });
    } else {
      // Not in the effect's clean-up: whatever has the focus there gets it back after the change.
      if (focused === place && heldFor.current instanceof HTMLElement) {
        heldFor.current.focus({ preventScroll: true });
      }
      heldFor.current = null;
    }
  }, [busy, holder]);
}
