/** Starts or restarts the CSS animation for `data-fresh`. */
export function restartAnimation(element: HTMLElement): void {
  if (element.dataset.fresh) {
    for (const animation of element.getAnimations({ subtree: true })) animation.currentTime = 0;
  }
  element.dataset.fresh = "true";
  element.onanimationend = () => delete element.dataset.fresh;
}
