/**
 * Restores the focus after an overlay closed. If the element isn't focusable yet, tries again right
 * after, unless something else has taken the focus.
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
