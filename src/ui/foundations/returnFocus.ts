/**
 * Gives the focus back to what had it before something covered it. That may still be out of reach while
 * the cover is being taken away: then it gets the focus right after, unless something else has it.
 */
export function returnFocus(element: Element | null): void {
  if (!(element instanceof HTMLElement)) return;
  const give = () => element.isConnected && element.focus({ preventScroll: true });
  give();
  queueMicrotask(() => {
    const { activeElement, body } = document;
    if (activeElement === null || activeElement === body) give();
  });
}
