/** Starts or restarts the CSS animation for `data-fresh`. */
export function restartAnimation(element: HTMLElement): void {
  if (element.dataset.fresh) {
    // Restarting needs a layout without the attribute in between.
    delete element.dataset.fresh;
    void element.offsetWidth;
  }
  element.dataset.fresh = "true";
  element.onanimationend = () => delete element.dataset.fresh;
}
