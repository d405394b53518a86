import { type RefObject, useLayoutEffect, useRef } from "react";

/** Disabled buttons lose the focus, so `holder` takes it while `busy` and returns it afterwards. */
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
      // Not in the effect's cleanup, because the focused element is restored after the update.
      if (focused === place && heldFor.current instanceof HTMLElement) {
        heldFor.current.focus({ preventScroll: true });
      }
      heldFor.current = null;
    }
  }, [busy, holder]);
}
