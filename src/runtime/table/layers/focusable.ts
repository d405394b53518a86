const CANDIDATES = [
  "button:not(:disabled)",
  "summary",
  "[href]",
  "input:not(:disabled)",
  "select:not(:disabled)",
  "textarea:not(:disabled)",
  '[tabindex]:not([tabindex="-1"])',
].join(",");

/** The elements that Tab reaches, in order. */
export function focusableIn(root: Element): HTMLElement[] {
  const reachable = [...root.querySelectorAll<HTMLElement>(CANDIDATES)].filter(
    (element) => element.tabIndex >= 0 && !isExtraSummary(element) && !isHidden(element, root),
  );
  return reachable.filter(
    (element) => !isRadio(element) || radioStop(element, reachable) === element,
  );
}

/** Only the first summary of a `details` opens it. */
function isExtraSummary(element: HTMLElement): boolean {
  if (element.localName !== "summary") return false;
  return element.parentElement?.querySelector(":scope > summary") !== element;
}

function isHidden(element: HTMLElement, root: Element): boolean {
  for (let at: Element | null = element; at && at !== root; at = at.parentElement) {
    if (at.matches('[hidden], [inert], [aria-hidden="true"]')) return true;
    const parent = at.parentElement;
    const closed = parent?.localName === "details" && !parent.hasAttribute("open");
    if (closed && at.localName !== "summary") return true;
  }
  return false;
}

function isRadio(element: HTMLElement): element is HTMLInputElement {
  return element instanceof HTMLInputElement && element.type === "radio" && element.name !== "";
}

/** A group of radio buttons has one tab stop: the selected button, or the first. */
function radioStop(
  radio: HTMLInputElement,
  among: readonly HTMLElement[],
): HTMLElement | undefined {
  const group = among
    .filter(isRadio)
    .filter(({ name, form }) => name === radio.name && form === radio.form);
  return group.find((member) => member.checked) ?? group[0];
}
