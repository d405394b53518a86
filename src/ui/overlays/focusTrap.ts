/**
 * Moves the focus through a dialog in document order and wraps at both ends. The selector collects
 * candidates, which are then filtered by visibility, tab index and radio group. The list is
 * rebuilt on every move, so changes to the dialog's content are picked up.
 */
const REACHABLE = [
  "button:not(:disabled)",
  "a[href]",
  "input:not(:disabled)",
  "select:not(:disabled)",
  "textarea:not(:disabled)",
  '[tabindex]:not([tabindex="-1"])',
].join(",");

/** Moves the focus like Tab, but within the dialog that contains `focusTarget`. */
export function moveFocusInside(focusTarget: HTMLElement, backwards: boolean): void {
  const container = focusTarget.closest<HTMLElement>('[role="dialog"]') ?? focusTarget;
  const stops = tabStops(container);
  const focused = stops.indexOf(document.activeElement as HTMLElement);
  // If the focus is on no stop, `focused` is -1: forwards leads to index 0, backwards to the last
  // stop.
  const next = backwards
    ? focused <= 0
      ? stops.length - 1
      : focused - 1
    : (focused + 1) % stops.length;
  // Without stops the index is NaN or -1, which finds nothing, so the container gets the focus.
  (stops[next] ?? container).focus();
}

/** The elements that Tab visits in the container, with only one radio per group. */
function tabStops(container: HTMLElement): HTMLElement[] {
  const stops = [...container.querySelectorAll<HTMLElement>(REACHABLE)].filter(
    (element) =>
      isVisible(element) && element.tabIndex >= 0 && element.getAttribute("aria-hidden") !== "true",
  );
  return stops.filter((stop) => !isNamedRadio(stop) || stop === radioStop(stop, stops));
}

function isVisible(element: HTMLElement): boolean {
  if (typeof element.checkVisibility === "function") {
    return element.checkVisibility({ visibilityProperty: true });
  }
  // Simpler check for environments without `checkVisibility`; it notices only the hidden
  // attribute.
  return !element.closest("[hidden]");
}

function isNamedRadio(element: HTMLElement): element is HTMLInputElement {
  return element instanceof HTMLInputElement && element.type === "radio" && element.name !== "";
}

function radioStop(radio: HTMLInputElement, stops: HTMLElement[]): HTMLElement | undefined {
  const group = stops
    .filter(isNamedRadio)
    .filter((other) => other.name === radio.name && other.form === radio.form);
  // The checked radio represents its group, or the first one if none is checked.
  return group.find((other) => other.checked) ?? group[0];
}
