import { buildElement, type ElementOptions } from "../markup";
import type { Table } from "./table";

export function doc({ root }: Table): Document {
  return root?.ownerDocument ?? document;
}

/** A new element in the table's document. */
export function el<Tag extends keyof HTMLElementTagNameMap>(
  table: Table,
  tag: Tag,
  options?: ElementOptions,
): HTMLElementTagNameMap[Tag] {
  return buildElement(doc(table), tag, options);
}

/** Marks what belongs to the table's surface outside the canvas: drags may start there too. */
export const SURFACE = { "data-table-space": "" };

/** An element whose text is read out when it changes. */
export function region(table: Table, className: string, name: string): HTMLElement {
  const attrs = { "data-el": name, role: "status", "aria-live": "polite" };
  return el(table, "div", { className, attrs });
}

/** Writes what a screen reader tells of the board after its label. */
export function setPositionText(table: Table, prefix: string, text: string): void {
  const id = `${prefix}-position`;
  if (!table.els.position) {
    const className = `qeb-position-text ${prefix}-a11y`;
    table.els.position = el(table, "p", { className, attrs: { id, "data-el": "position" } });
    table.els.stage?.append(table.els.position);
  }
  table.els.position.textContent = text;
  table.canvas?.setAttribute("aria-describedby", id);
}

/** Registers the root's elements under their `data-el` names. */
export function refreshEls(table: Table): void {
  const { root, els } = table;
  if (!root) return;
  for (const element of root.querySelectorAll<HTMLElement>("[data-el]")) {
    els[element.dataset.el!] = element;
  }
  table.timerFill = root.querySelector<SVGCircleElement>(".qeb-timer-fill");
}

/** Listens until the table ends. */
export function listen(
  table: Table,
  target: EventTarget,
  type: string,
  handler: (event: Event) => void,
  options?: AddEventListenerOptions,
): void {
  target.addEventListener(type, handler, options);
  table.unsubscribers.push(() => target.removeEventListener(type, handler, options));
}
