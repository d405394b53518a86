import { buildElement } from "../../markup";
import { GAME_COLORS } from "../../tokens";
import { DIE_SIZE, pipCentres } from "./pips";

/** What a die is made of. */
export interface DieSkin {
  /** Ends the names of its gradients, which the whole page shares. */
  name: string;
  /** Top to bottom, by their place from 0 to 1. */
  body: readonly (readonly [place: number, color: string])[];
  edge: string;
  /** A band of light inside the edge. */
  gloss: string;
  /** Of pips and signs, from the light to the shade. */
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
  /** 0.38 for a die that has been used. */
  opacity?: number;
}

/** The picture of a die that shows this value; null is a blank one, from before the first roll. */
export function dieFaceSvg(value: number | null, options: DieOptions = {}): string {
  if (value === null) return dieSvg("", { opacity: BLANK_OPACITY, ...options });
  const pips = pipCentres(value).map(({ x, y }) => `<circle cx="${x}" cy="${y}" r="4.4"/>`);
  return dieSvg(pips.join(""), options);
}

/** A die that waits to be thrown. */
export function dieQuestionSvg(options: DieOptions = {}): string {
  const place = `x="${DIE_SIZE / 2}" y="30" text-anchor="middle"`;
  return dieSvg(
    `<text ${place} dominant-baseline="central" font-size="31" font-weight="800">?</text>`,
    options,
  );
}

/** A die with a drawing of its own on its face, in the ink of the pips. */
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

/** The die as an element of its own. Dice tumble beside a moving board, so each picture is read only once. */
export function readDie(svg: string): SVGElement {
  let die = read.get(svg);
  if (!die) {
    die = buildElement(document, "div", { html: svg }).firstElementChild as SVGElement;
    read.set(svg, die);
  }
  return die.cloneNode(true) as SVGElement;
}
