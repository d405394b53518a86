/**
 * Makes an element what another one is, and keeps every part of it that stays: its focus, scroll,
 * typed text and open `details`. Buttons that come, go or change places have a `data-key`, by which
 * they are known among their siblings; everything else is known by its tag and order.
 *
 *     redraw(shownCard, newCard);
 *
 * What the new element says stands in its attributes and text: listeners and properties are not
 * taken over.
 */
export function redraw(shown: Element, next: Element): void {
  takeAttributes(shown, next);
  const known = partsByKey(shown);
  let place = shown.firstChild;
  // Those that are new leave the list.
  for (const part of Array.from(next.childNodes)) {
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

/** Parts that the player opens and closes. */
const OWN_ATTRIBUTES = ["open"];

function takeAttributes(shown: Element, next: Element): void {
  for (const name of shown.getAttributeNames()) {
    if (!next.hasAttribute(name) && !OWN_ATTRIBUTES.includes(name)) shown.removeAttribute(name);
  }
  for (const { name, value } of next.attributes) {
    if (shown.getAttribute(name) === value || OWN_ATTRIBUTES.includes(name)) continue;
    // The page's policy refuses styles that come as an attribute.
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
