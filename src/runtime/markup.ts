export interface ElementOptions {
  className?: string;
  attrs?: Readonly<Record<string, string | number | boolean>>;
  /** Style properties by their name in a style sheet, custom ones included. */
  style?: Readonly<Record<string, string>>;
  /** Trusted markup: names and messages of people go through `text` or `escapeHtml`. */
  html?: string;
  text?: string;
  children?: readonly (Node | string)[];
}

/** A new element; the options are applied in the order of their declaration. */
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

/** Text as it stands in markup and in attributes: it shows literally and can do nothing else. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => ENTITIES[sign]!);
}

export function createTextNode(page: Document, text: string): Text {
  return page.createTextNode(text);
}

export function appendHtml(element: Element, html: string): void {
  element.insertAdjacentHTML("beforeend", html);
}

/** What was last written into an element, and what stood first in it then. */
const written = new WeakMap<Element, { html: string; first: ChildNode | null }>();

/** Replaces the element's children, unless they were written like this already. */
export function setHtml(element: Element, html: string): void {
  const last = written.get(element);
  if (last?.html === html && last.first === element.firstChild) return;
  element.replaceChildren();
  appendHtml(element, html);
  written.set(element, { html, first: element.firstChild });
}

/** For what is written in every frame: the page is touched only where the text is new. */
export function writeText(element: HTMLElement, text: string): void {
  if (element.textContent !== text) element.textContent = text;
}
