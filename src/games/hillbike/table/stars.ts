/*
 * Builds a row of star slots and lights them from a bit mask. starRow makes one slot for each
 * entry of STAR_BITS, and lightStars matches slots to the same entries by position.
 */
import { buildElement } from "@/runtime/markup";
import type { HillTable } from "./hillTable";
import { mark } from "./hud";
import { STAR_ICON } from "./icons";

/** Finished, won, challenge met. */
export const STAR_BITS = [1, 2, 4] as const;

export function starRow(table: HillTable, className = ""): HTMLElement {
  const slots = STAR_BITS.map(() => `<span class="hill-star-slot">${STAR_ICON}</span>`);
  return buildElement(table.doc(), "span", {
    className: `hill-stars ${className}`.trim(),
    attrs: { role: "img", dir: "ltr" },
    html: slots.join(""),
  });
}

export function lightStars(row: HTMLElement, stars: number, label: string): void {
  [...row.children].forEach((slot, index) => {
    // A mask of 5 (1 + 4) lights the first and third slots, but not the second.
    mark(slot as HTMLElement, "on", `${(stars & STAR_BITS[index]!) !== 0}`);
  });
  if (row.getAttribute("aria-label") !== label) row.setAttribute("aria-label", label);
}
