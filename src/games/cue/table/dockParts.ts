import { numberFormat } from "@/core/format";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Strike } from "../strike";
import { bearing } from "./aiming";

export interface DockParts {
  table: BaseGameModule;
  aiming: { readonly strike: Strike };
  /** Aborts when the table closes. */
  signal: AbortSignal;
  /** Whether the player can set up a strike now, with nothing covering the table. */
  isOpen(): boolean;
  /** Updates the table and all controls after a change of the strike. */
  changed(): void;
}

const locale = ({ host }: BaseGameModule) => host?.locale ?? "fa";

export const percentText = (table: BaseGameModule, share: number) =>
  numberFormat(locale(table), { style: "percent" }).format(share);

export const bearingText = (table: BaseGameModule, aim: number) =>
  `${numberFormat(locale(table), { maximumFractionDigits: 1 }).format(bearing(aim))}°`;

/** Removed if its file is missing: the text beside it is enough. */
export function dockIcon(table: BaseGameModule, name: string): HTMLImageElement {
  const icon = table.el("img", {
    className: "pool-icon",
    attrs: {
      src: `/game-assets/${table.host?.match.gameId}/${name}.webp`,
      width: 32,
      height: 32,
      alt: "",
      draggable: "false",
    },
  });
  icon.addEventListener("error", () => icon.remove());
  return icon;
}

/** `look` is added to the button's classes. */
export function dockButton(
  table: BaseGameModule,
  look: string,
  label: string,
  ...children: (Node | string)[]
): HTMLButtonElement {
  return table.el("button", {
    className: `qeb-btn ${look}`,
    attrs: { type: "button", "aria-label": label },
    children,
  });
}

export const caption = (table: BaseGameModule, key: string) =>
  table.el("span", { className: "pool-tools-label", text: table.text(key) });

export function backButton(table: BaseGameModule, look: "ghost" | "primary"): HTMLButtonElement {
  const text = table.text("ui.touch.back");
  const back = dockButton(table, `qeb-btn--${look} pool-close`, text, text);
  back.dataset.action = "close-sheet";
  return back;
}

export function dockPanel(
  table: BaseGameModule,
  titleKey: string,
  look: string,
  body: readonly Node[],
  actions: readonly Node[],
): HTMLElement {
  return table.el("div", {
    className: `qeb-results-card pool-panel ${look}`,
    children: [
      table.el("h3", { text: table.text(titleKey) }),
      table.el("div", { className: "pool-panel-body", children: body }),
      table.el("div", { className: "qeb-results-actions", children: actions }),
    ],
  });
}

/**
 * Clicks the button on `touchend`. Otherwise the browser first emulates mouse events, which delays
 * the response noticeably.
 */
export function pressByTouch(button: HTMLButtonElement): void {
  button.addEventListener("touchend", (event) => {
    const [finger] = event.changedTouches;
    if (!finger || !event.cancelable) return;
    event.preventDefault();
    const { left, right, top, bottom } = button.getBoundingClientRect();
    const { clientX: x, clientY: y } = finger;
    const isInside = x >= left && x <= right && y >= top && y <= bottom;
    // `button.click()` would look like a press by keyboard.
    const tap = new MouseEvent("click", { bubbles: true, detail: 1 });
    if (isInside && !button.disabled) button.dispatchEvent(tap);
  });
}
