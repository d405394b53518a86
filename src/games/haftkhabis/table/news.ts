/** Plays the animation that the style sheet has for `data-fresh`, once more if it has played already. */
export function showNews(element: HTMLElement): void {
  delete element.dataset.fresh;
  // The browser must see the element without the mark.
  void element.offsetWidth;
  element.dataset.fresh = "true";
}
