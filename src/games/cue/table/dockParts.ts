import { numberFormat } from "@/core/format";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Strike } from "../strike";
import { bearing } from "./aiming";

/** What every control beside the table works with. */
export interface DockParts {
  table: BaseGameModule;
  aiming: { readonly strike: Strike };
  /** Ends with the table. */
  signal: AbortSignal;
  /** The player may set up a strike now, and nothing covers the table. */
  isOpen(): boolean;
  /** The strike has changed: every control and the table show it. */
  changed(): void;
}

const locale = ({ host }: BaseGameModule) => host?.locale ?? "fa";

export const percentText = (table: BaseGameModule, share: number) =>
  numberFormat(locale(table), { style: "percent" }).format(share);

export const bearingText = (table: BaseGameModule, aim: number) =>
  `${numberFormat(locale(table), { maximumFractionDigits: 1 }).format(bearing(aim))}°`;

/** A drawn sign of the dock; a missing file leaves the words beside it. */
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

/** A button of the dock, under a name; `look` is its class beside the usual ones. */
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

/** Closes such a panel. */
export function backButton(table: BaseGameModule, look: "ghost" | "primary"): HTMLButtonElement {
  const text = table.text("ui.touch.back");
  const back = dockButton(table, `qeb-btn--${look} pool-close`, text, text);
  back.dataset.action = "close-sheet";
  return back;
}

/** What opens from the dock: a head, a body that scrolls, and what to do with it. */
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
 * Presses the button as the finger leaves it. Browsers else play the touch once more as a mouse, which takes as
 * long as all that the press does: where that has to be seen at once, there is no time for it.
 */
export function pressByTouch(button: HTMLButtonElement): void {
  button.addEventListener("touchend", (event) => {
    const [finger] = event.changedTouches;
    if (!finger || !event.cancelable) return;
    event.preventDefault();
    const { left, right, top, bottom } = button.getBoundingClientRect();
    const { clientX: x, clientY: y } = finger;
    if (x >= left && x <= right && y >= top && y <= bottom) button.click();
  });
}
