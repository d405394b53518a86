type Pip = readonly [column: number, row: number];

/** Where the pips of dice and dominoes lie: on a grid of three by three around the centre. */
export const PIP_LAYOUT: readonly (readonly Pip[])[] = [
  [],
  [[0, 0]],
  [
    [-1, -1],
    [1, 1],
  ],
  [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
];

/** The side of a die as the centres below count it. */
export const DIE_SIZE = 56;
const SPACING = 12;
/** A six stands taller, so that its rows do not touch. */
const SIX_ROW_SPACING = 14;

/** The centres of a die's pips; what is no face of a die shows a six. */
export function pipCentres(value: number): { x: number; y: number }[] {
  const pips = (value > 0 && PIP_LAYOUT[value]) || PIP_LAYOUT[6]!;
  const rowSpacing = pips.length === 6 ? SIX_ROW_SPACING : SPACING;
  return pips.map(([column, row]) => ({
    x: DIE_SIZE / 2 + column * SPACING,
    y: DIE_SIZE / 2 + row * rowSpacing,
  }));
}
