/**
 * Finds texts and buttons that are cut off, overlap, or lie outside the window. With `scrolling`,
 * the window is only a part of the page: what can be scrolled to is in reach, and bars may cover
 * what scrolls below them. Runs in the page, so it must not use anything from outside the function.
 */
export function findCrowding(look: string | { selector: string; scrolling: true }): string[] {
  const { selector, scrolling = false } = typeof look === "string" ? { selector: look } : look;
  const slackPx = 2;
  /** Line boxes are taller than their letters. This share of the font size counts as text. */
  const inked = 0.7;
  const root = document.querySelector(selector);
  if (!root) return [`nothing to look at: ${selector}`];

  interface Part {
    element: Element;
    name: string;
    box: DOMRect;
    layer: Element | null;
  }

  function isSeen(element: Element): boolean {
    const how = { opacityProperty: true, visibilityProperty: true, contentVisibilityAuto: true };
    if (!element.checkVisibility(how)) return false;
    for (let at: Element | null = element; at; at = at.parentElement) {
      const { clipPath, clip } = getComputedStyle(at);
      if (clipPath.startsWith("inset(50%") || clip.startsWith("rect(0")) return false;
    }
    return true;
  }

  const isScroller = (element: Element) =>
    scrolling &&
    (element === document.body || /auto|scroll/.test(getComputedStyle(element).overflow));

  /** The bar or other fixed element that a part belongs to. */
  function layerOf(element: Element): Element | null {
    let at: Element | null = scrolling ? element : null;
    while (at && !/fixed|sticky/.test(getComputedStyle(at).position)) at = at.parentElement;
    return at;
  }

  /** The part of a box that its ancestors don't clip. */
  function clipped(element: Element, { left, top, right, bottom }: DOMRect): DOMRect {
    const edges = { left, top, right, bottom };
    for (let at: Element | null = element; at && !isScroller(at); at = at.parentElement) {
      if (getComputedStyle(at).overflow === "visible") continue;
      const frame = at.getBoundingClientRect();
      edges.left = Math.max(edges.left, frame.left);
      edges.top = Math.max(edges.top, frame.top);
      edges.right = Math.min(edges.right, frame.right);
      edges.bottom = Math.min(edges.bottom, frame.bottom);
    }
    const width = Math.max(0, edges.right - edges.left);
    return new DOMRect(edges.left, edges.top, width, Math.max(0, edges.bottom - edges.top));
  }

  const flaws = new Set<string>();
  const parts: Part[] = [];

  function add(element: Element, name: string, box: DOMRect): void {
    const left = clipped(element, box);
    // Items may wrap out of sight if there is no room, but must not be cut.
    if (left.width < slackPx || left.height < slackPx) return;
    const isCut = box.width - left.width > slackPx || box.height - left.height > slackPx;
    // What players write can have any length, so it may end early on a page.
    const isLong = scrolling && element.closest("bdi, [dir=auto]") !== null;
    if (isCut && !isLong) flaws.add(`cut: ${name}`);
    parts.push({ element, name, box: left, layer: layerOf(element) });
  }

  const texts = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const element = text.parentElement!;
    const words = text.textContent!.trim();
    // Cards overlap on purpose and stay recognisable by their edge.
    if (!words || element.closest("style, script, title, .qeb-playing-card")) continue;
    if (!isSeen(element)) continue;
    const range = document.createRange();
    range.selectNodeContents(text);
    const high = Number.parseFloat(getComputedStyle(element).fontSize) * inked;
    for (const { left, top, width, height } of range.getClientRects()) {
      add(element, words, new DOMRect(left, top + (height - high) / 2, width, high));
    }
  }
  for (const icon of root.querySelectorAll(".ds-icon")) {
    if (isSeen(icon)) add(icon, icon.parentElement!.className, icon.getBoundingClientRect());
  }
  for (const button of root.querySelectorAll("button")) {
    const words = button.textContent.trim();
    if (!words || !isSeen(button)) continue;
    const box = button.getBoundingClientRect();
    add(button, `[${words}]`, box);
    const isReached =
      scrolling || (box.left >= 0 && box.right <= innerWidth && box.bottom <= innerHeight);
    if (!isReached) flaws.add(`out of reach: [${words}]`);
  }

  for (const [index, one] of parts.entries()) {
    for (const other of parts.slice(index + 1)) {
      if (one.element.contains(other.element) || other.element.contains(one.element)) continue;
      if (one.layer !== other.layer) continue;
      // On a page, the area that reacts to a tap may be larger than what is visible of a button.
      if (scrolling && [one, other].some(({ element }) => element.matches("button"))) continue;
      const wide =
        Math.min(one.box.right, other.box.right) - Math.max(one.box.left, other.box.left);
      const high =
        Math.min(one.box.bottom, other.box.bottom) - Math.max(one.box.top, other.box.top);
      if (wide > slackPx && high > slackPx) flaws.add(`${one.name} and ${other.name} overlap`);
    }
  }
  return [...flaws];
}
