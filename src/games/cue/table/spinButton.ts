/*
 * Builds the button that displays the current spin, and provides the pieces that draw and describe
 * a spin for other views too. `show` reads the strike from `aiming` each time and passes it to
 * `markTip` for the picture and `tipText` for the words. The button has no click handler here.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Strike } from "../strike";
import { caption, type DockParts, dockButton } from "./dockParts";

/** Shows where the tip hits the cue ball, and opens a panel to change it. */
export interface SpinButton {
  element: HTMLButtonElement;
  show(): void;
}

export function createSpinButton({ table, aiming }: DockParts): SpinButton {
  const element = dockButton(
    table,
    "qeb-btn--ghost pool-spin",
    "",
    whiteFace(table),
    caption(table, "ui.touch.spin"),
  );
  return {
    element,
    show() {
      const { strike } = aiming;
      markTip(element, strike);
      element.toggleAttribute("data-offset", strike.follow !== 0 || strike.side !== 0);
      const setting = table.text("ui.touch.spin");
      element.setAttribute("aria-label", `${setting}: ${tipText(table, strike)}`);
    },
  };
}

/** The cue ball as seen from the cue, with a mark for the tip. */
export const whiteFace = (table: BaseGameModule) =>
  table.el("span", {
    className: "pool-ball-face",
    attrs: { dir: "ltr" },
    children: [table.el("i", { className: "pool-spin-tip" })],
  });

/**
 * Each step of spin moves the mark by 5%: side 8 gives 90%, side -8 gives 10%. The sign of
 * `follow` is turned, because percentages from the top grow downwards.
 */
export function markTip({ style }: HTMLElement, { follow, side }: Strike): void {
  style.setProperty("--pool-tip-x", `${50 + side * 5}%`);
  style.setProperty("--pool-tip-y", `${50 - follow * 5}%`);
}

export function tipText(table: BaseGameModule, { follow, side }: Strike): string {
  // An axis at 0 adds no word, so follow 3 with side 0 gives just the word for follow.
  const ways = [
    follow > 0 ? "follow" : follow < 0 ? "draw" : "",
    side > 0 ? "right" : side < 0 ? "left" : "",
  ].flatMap((way) => (way ? table.text(`ui.spin.${way}`) : []));
  return table.joined(...ways) || table.text("ui.spin.centre");
}
