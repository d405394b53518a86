/**
 * Changes `shown` to look like `next`, but keeps the existing elements, with their focus, scroll
 * position, typed text and open `details`. Buttons that can appear, disappear or move need a
 * `data-key` that is unique among their siblings; other elements are matched by tag and order.
 *
 *     redraw(shownCard, newCard);
 *
 * Copies only attributes and text, no listeners or properties.
 */
export function redraw(shown: Element, next: Element): void {
  takeAttributes(shown, next);
  redrawParts(shown, next.childNodes);
}

/** Like `redraw`, for the element's children only. New elements would cost a much longer layout. */
export function redrawParts(shown: Element, next: Iterable<Node>): void {
  const known = partsByKey(shown);
  let place = shown.firstChild;
  // A copy of the list, because inserting a new part removes it from `next`.
  for (const part of Array.from(next)) {
    const same = known.get(keyOf(part))?.shift();
    if (!same) {
      shown.insertBefore(part, place);
      continue;
    }
    if (same === place) place = place.nextSibling;
    else shown.insertBefore(same, place);
    if (same instanceof Element) redraw(same, part as Element);
    else if (same.nodeValue !== part.nodeValue) same.nodeValue = part.nodeValue;
  }
  for (const left of [...known.values()].flat()) left.remove();
}

/** Attributes that the player changes. */
const OWN_ATTRIBUTES = ["open"];

function takeAttributes(shown: Element, next: Element): void {
  for (const name of shown.getAttributeNames()) {
    if (!next.hasAttribute(name) && !OWN_ATTRIBUTES.includes(name)) shown.removeAttribute(name);
  }
  for (const { name, value } of next.attributes) {
    if (shown.getAttribute(name) === value || OWN_ATTRIBUTES.includes(name)) continue;
    // The content security policy blocks `style` attributes.
    if (name === "style") (shown as HTMLElement).style.cssText = value;
    else shown.setAttribute(name, value);
  }
}

function partsByKey(parent: Element): Map<string, ChildNode[]> {
  const parts = new Map<string, ChildNode[]>();
  for (const part of parent.childNodes) {
    const key = keyOf(part);
    const others = parts.get(key);
    if (others) others.push(part);
    else parts.set(key, [part]);
  }
  return parts;
}

function keyOf(part: Node): string {
  const key = part instanceof Element ? part.getAttribute("data-key") : null;
  return `${part.nodeName} ${key ?? ""}`;
}
