import { buildElement } from "../../markup";
import { GAME_COLORS } from "../../tokens";
import { DIE_SIZE, pipCentres } from "./pips";

export interface DieSkin {
  /**
   * Unique among all skins: the page shares the ids of their gradients, which contain this name.
   */
  name: string;
  /** Gradient from top to bottom, with places from 0 to 1. */
  body: readonly (readonly [place: number, color: string])[];
  edge: string;
  /** SVG of the highlight inside the edge. */
  gloss: string;
  /** Colours of pips and signs, from the lit side to the shaded side. */
  ink: readonly [string, string];
}

const { frameInner, frameShadow, surface, textHi, tileEdge, tileIvory } = GAME_COLORS;

export const IVORY_DIE: DieSkin = {
  name: "ivory",
  body: [
    [0, textHi],
    [0.62, tileIvory],
    [1, tileEdge],
  ],
  edge: tileEdge,
  gloss: `<rect x="4" y="4" width="48" height="46" rx="10" fill="none" stroke="${textHi}" stroke-opacity=".7" stroke-width="1.2"/>`,
  ink: [frameInner, surface],
};

export const NIGHT_DIE: DieSkin = {
  name: "night",
  body: [
    [0, "#4b5060"],
    [0.45, "#252a35"],
    [1, "#0e1118"],
  ],
  edge: "#b49a68",
  gloss: '<rect x="5" y="4.5" width="46" height="17" rx="9" fill="#fff" fill-opacity=".09"/>',
  ink: ["#fffdf7", "#d8c49a"],
};

const BLANK_OPACITY = 0.64;

export interface DieOptions {
  skin?: DieSkin;
  /** In pixels. */
  size?: number;
  /** Use 0.38 for a die that has been played. */
  opacity?: number;
}

/** SVG of a die with this value. Null gives a blank die, for the time before the first roll. */
export function dieFaceSvg(value: number | null, options: DieOptions = {}): string {
  if (value === null) return dieSvg("", { opacity: BLANK_OPACITY, ...options });
  const pips = pipCentres(value).map(({ x, y }) => `<circle cx="${x}" cy="${y}" r="4.4"/>`);
  return dieSvg(pips.join(""), options);
}

/** A die that can be thrown. */
export function dieQuestionSvg(options: DieOptions = {}): string {
  const place = `x="${DIE_SIZE / 2}" y="30" text-anchor="middle"`;
  return dieSvg(
    `<text ${place} dominant-baseline="central" font-size="31" font-weight="800">?</text>`,
    options,
  );
}

/** A die with any drawing on its face, in the colour of the pips. */
export function dieSvg(
  face: string,
  { skin = IVORY_DIE, size = DIE_SIZE, opacity = 1 }: DieOptions = {},
): string {
  const { name, body, edge, gloss, ink } = skin;
  const stops = body.map(([place, color]) => `<stop offset="${place}" stop-color="${color}"/>`);
  return `<svg class="qeb-die" viewBox="0 0 ${DIE_SIZE} ${DIE_SIZE}" width="${size}" height="${size}" opacity="${opacity}" aria-hidden="true">
<defs><linearGradient id="die-body-${name}" x2="0" y2="1">${stops.join("")}</linearGradient>
<radialGradient id="die-ink-${name}" cx=".35" cy=".3" r="1"><stop stop-color="${ink[0]}"/><stop offset="1" stop-color="${ink[1]}"/></radialGradient></defs>
<rect x="3" y="5" width="50" height="50" rx="12" fill="${frameShadow}" fill-opacity=".45"/>
<rect x="2" y="2" width="52" height="50" rx="12" fill="url(#die-body-${name})" stroke="${edge}" stroke-width="1.5"/>
${gloss}<g fill="url(#die-ink-${name})">${face}</g></svg>`;
}

const read = new Map<string, SVGElement>();

/** Parses each SVG only once, because dice tumble while the board is animated. */
export function readDie(svg: string): SVGElement {
  let die = read.get(svg);
  if (!die) {
    die = buildElement(document, "div", { html: svg }).firstElementChild as SVGElement;
    read.set(svg, die);
  }
  return die.cloneNode(true) as SVGElement;
}
