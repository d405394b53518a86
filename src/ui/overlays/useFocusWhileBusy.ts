import { type RefObject, useLayoutEffect } from "react";

/** A disabled button cannot keep the focus: the holder takes it meanwhile and then gives it back. */
export function useFocusWhileBusy(busy: boolean, holder: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const { activeElement: focused } = document;
    const place = holder.current;
    if (!busy || !place || !focused) return;
    const lost = focused === document.body || focused.matches(":disabled");
    if (!lost) return;
    place.focus({ preventScroll: true });
    return () => {
      if (document.activeElement === place && focused instanceof HTMLElement) focused.focus();
    };
  }, [busy, holder]);
}
