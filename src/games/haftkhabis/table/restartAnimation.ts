import { afterPaint } from "@/core/defer/afterPaint";

/** Starts or restarts the CSS animation for `data-fresh`. */
export function restartAnimation(element: HTMLElement): void {
  if (element.dataset.fresh) {
    // Reading the animations during an update would force a layout.
    afterPaint(() => {
      for (const animation of element.getAnimations({ subtree: true })) animation.currentTime = 0;
    });
  }
  element.dataset.fresh = "true";
  element.onanimationend = () => delete element.dataset.fresh;
}
