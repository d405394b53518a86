/**
 * Gives the focus back to what had it before something covered it. That may still be out of reach while
 * the cover is being taken away: then it gets the focus right after, unless something else has it.
 */
export function returnFocus(element: Element | null): void {
  give(element);
  returnLostFocus(element);
}

/**
 * For a cover that leaves the page at this moment. What lay under it often leaves too, when a choice on it
 * leads to another screen: then the browser is spared from laying out a page that nobody sees again.
 */
export function returnLostFocus(element: Element | null): void {
  queueMicrotask(() => {
    const { activeElement, body } = document;
    if (activeElement === null || activeElement === body) give(element);
  });
}

function give(element: Element | null): void {
  if (element instanceof HTMLElement && element.isConnected) element.focus({ preventScroll: true });
}
