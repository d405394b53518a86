/** Plays the animation that the style sheet has for `data-fresh`, from its beginning. */
export function showNews(element: HTMLElement): void {
  if (element.dataset.fresh) {
    // It still runs: the browser must see the element without the mark, and lays the page out for that.
    delete element.dataset.fresh;
    void element.offsetWidth;
  }
  element.dataset.fresh = "true";
  element.onanimationend = () => delete element.dataset.fresh;
}
