export interface ElementOptions {
  className?: string;
  attrs?: Readonly<Record<string, string | number | boolean>>;
  /** Named as in a style sheet, including custom properties. */
  style?: Readonly<Record<string, string>>;
  /** Trusted markup only: users' names and messages must go through `text` or `escapeHtml`. */
  html?: string;
  text?: string;
  children?: readonly (Node | string)[];
}

/** Applies the options in the order of their declaration. */
export function buildElement<Tag extends keyof HTMLElementTagNameMap>(
  page: Document,
  tag: Tag,
  { className, attrs, style, html, text, children }: ElementOptions = {},
): HTMLElementTagNameMap[Tag] {
  const element = page.createElement(tag);
  if (className) element.className = className;
  for (const [name, value] of Object.entries(attrs ?? {})) element.setAttribute(name, `${value}`);
  for (const [name, value] of Object.entries(style ?? {})) element.style.setProperty(name, value);
  if (html) appendHtml(element, html);
  if (text !== undefined) element.append(createTextNode(page, text));
  if (children) element.append(...children);
  return element;
}

const ENTITIES: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "'": "&#39;",
};

/** Makes text safe for markup and attribute values. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => ENTITIES[sign]!);
}

export function createTextNode(page: Document, text: string): Text {
  return page.createTextNode(text);
}

export function appendHtml(element: Element, html: string): void {
  element.insertAdjacentHTML("beforeend", html);
}

/** The markup last written into each element, and the element's first child at that time. */
const written = new WeakMap<Element, { html: string; first: ChildNode | null }>();

/** Replaces the element's children, unless it still shows the same markup. */
export function setHtml(element: Element, html: string): void {
  const last = written.get(element);
  if (last?.html === html && last.first === element.firstChild) return;
  element.replaceChildren();
  appendHtml(element, html);
  written.set(element, { html, first: element.firstChild });
}

/**
 * Changes the page only if the text differs. Keeps the text node, because a new one makes the browser
 * match every `:has()` rule again.
 */
export function writeText(element: HTMLElement, text: string): void {
  if (element.textContent === text) return;
  const { firstChild, lastChild } = element;
  if (text && firstChild?.nodeValue && firstChild === lastChild) firstChild.nodeValue = text;
  else element.textContent = text;
}
