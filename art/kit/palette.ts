/** The colours of all pictures, shared so that they match. */

/** Three shades of a colour: in the light, normal, and in the shadow. */
export interface Tone {
  readonly light: string;
  readonly base: string;
  readonly deep: string;
}

const tone = (light: string, base: string, deep: string): Tone => ({ light, base, deep });

export const tones = {
  night: tone("#3d5ba6", "#1d2f63", "#0b1228"),
  dusk: tone("#7d6bc9", "#453a8c", "#1b1640"),
  sky: tone("#8fd0f5", "#3f8fd0", "#1b4a86"),
  jade: tone("#7be0b4", "#1f9d78", "#0a4a44"),
  felt: tone("#4fae86", "#1c7458", "#083a36"),
  leaf: tone("#bfe07a", "#6aa83c", "#2b5a2a"),
  ruby: tone("#ff8d84", "#d3324a", "#6d1230"),
  rose: tone("#ffc2c6", "#ee7f93", "#9a3a5c"),
  plum: tone("#c88ae0", "#8441a6", "#371a56"),
  amber: tone("#ffe29a", "#f2a93b", "#a6541a"),
  brass: tone("#ffe9b0", "#d9a648", "#7c4a1c"),
  copper: tone("#ffb98a", "#cf6d3c", "#6e2c1c"),
  walnut: tone("#c98d5c", "#8a5232", "#3f2118"),
  oak: tone("#f3cd93", "#cf9655", "#82502a"),
  ivory: tone("#fff6e2", "#efdcb9", "#b08a60"),
  stone: tone("#dfe6f2", "#9aa8c4", "#4c5878"),
  steel: tone("#f1f6ff", "#a9b8d6", "#4a5a80"),
  ebony: tone("#5b6488", "#2b3152", "#10132a"),
  sand: tone("#ffe8c2", "#e9c083", "#a87545"),
} as const;

export type ToneName = keyof typeof tones;

export const toneOf = (colour: Tone | ToneName): Tone =>
  typeof colour === "string" ? tones[colour] : colour;

/** Light is warm and shadow is cool. Pictures use these in place of pure white and black. */
export const LAMP = "#ffe3ad";
export const SHADE = "#060a1c";

/** A colour between two others. `share` 0 gives the first. */
export function mix(a: string, b: string, share: number): string {
  const channel = (hex: string, index: number) =>
    Number.parseInt(hex.slice(1 + 2 * index, 3 + 2 * index), 16);
  return `#${[0, 1, 2]
    .map((i) => Math.round(channel(a, i) + (channel(b, i) - channel(a, i)) * share))
    .map((value) => value.toString(16).padStart(2, "0"))
    .join("")}`;
}

/** The same colour in less light. */
export const dim = (colour: Tone | ToneName, share: number): Tone => {
  const { light, base, deep } = toneOf(colour);
  return tone(mix(light, SHADE, share), mix(base, SHADE, share), mix(deep, SHADE, share));
};
