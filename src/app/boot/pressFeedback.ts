import { haptics } from "@/ui/foundations/haptics";

const CONTROLS = 'button, a, [role="button"]';
const OUT_OF_USE = ':disabled, [aria-disabled="true"], [data-ignored]';
const MAX_PRESS_MS = 1000;

/** Vibrates when a control is touched, not only when it is released. */
export function installPressFeedback(): void {
  let timer: ReturnType<typeof setTimeout> | undefined;

  function end(): void {
    clearTimeout(timer);
    timer = undefined;
    haptics.finishPointerTap();
  }

  document.addEventListener(
    "pointerdown",
    ({ pointerType, target }) => {
      const control = target instanceof Element ? target.closest(CONTROLS) : null;
      if (pointerType !== "touch" || !control || control.matches(OUT_OF_USE)) return;
      end();
      haptics.pointerTap();
      timer = setTimeout(end, MAX_PRESS_MS);
    },
    { passive: true },
  );
  document.addEventListener("pointercancel", end);
  // Deferred, so that the control's own handler runs first and doesn't vibrate again.
  document.addEventListener("click", () => queueMicrotask(end));
}
