import { haptics } from "@/ui/foundations/haptics";

const CONTROLS = 'button, a, [role="button"]';
const OUT_OF_USE = ':disabled, [aria-disabled="true"]';
const LONGEST_PRESS_MS = 1000;

/** A control answers the finger when it comes down, not only when it lifts. Lasts for the page. */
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
      timer = setTimeout(end, LONGEST_PRESS_MS);
    },
    { passive: true },
  );
  document.addEventListener("pointercancel", end);
  // The control's own handler comes first and stays silent.
  document.addEventListener("click", () => queueMicrotask(end));
}
