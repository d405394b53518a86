import { GAME_COLORS } from "@/runtime/tokens";
import { INKS } from "./marks";

/** Illustrations for the rules. */

const { action, brass, textMid, panel, tileIvory } = GAME_COLORS;

const picture = (content: string) =>
  `<svg viewBox="0 0 96 48" class="rail-figure">${content}</svg>`;
const track = (d: string, colour: string = textMid, width = 4) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round"/>`;

const sun = (x: number, y: number) =>
  `<circle cx="${x}" cy="${y}" r="10" fill="${INKS.sun}"/>` +
  `<path d="M${x} ${y - 7}l1.8 5.2 5.2 1.8-5.2 1.8-1.8 5.2-1.8-5.2-5.2-1.8 5.2-1.8z" fill="${tileIvory}"/>`;

const star = (x: number, y: number, size: number, fill: string) =>
  `<path transform="translate(${x} ${y}) scale(${size})" fill="${fill}" ` +
  'd="m0-10 2.9 6 6.6.9-4.8 4.6 1.2 6.5L0 4.9-5.9 8l1.2-6.5-4.8-4.6 6.6-.9z"/>';

export const RULE_FIGURES: readonly (readonly [name: string, figure: string])[] = [
  [
    "switch",
    picture(
      `${track("M44 24Q58 24 88 38")}${track("M60 24l-4 10", tileIvory, 3)}${track("M6 24H44Q58 24 84 11", action, 5)}` +
        `<path d="m92 7-12 1 5 9z" fill="${action}"/><circle cx="40" cy="24" r="10" fill="${panel}" stroke="${action}" stroke-width="3"/>`,
    ),
  ],
  [
    "match",
    picture(
      `${track("M4 34H92")}${sun(20, 30)}${track("M36 30h9m-4-4 4 4-4 4", tileIvory, 3)}` +
        `<path d="M58 20h28v22H58z" fill="${tileIvory}"/><path d="M54 21 72 7l18 14z" fill="${INKS.sun}"/>${sun(72, 31)}`,
    ),
  ],
  [
    "badge",
    picture(
      `${track("M4 34H92")}<circle cx="34" cy="32" r="12" fill="${brass}"/>${star(34, 32, 0.8, panel)}` +
        [62, 74, 86].map((x) => star(x, 14, 0.55, brass)).join(""),
    ),
  ],
];
