type Pip = readonly [column: number, row: number];

/** Positions of the pips on dice and dominoes, in a 3 × 3 grid around the centre. */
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

/** Side length of a die, in the units of `pipCentres`. */
export const DIE_SIZE = 56;
const SPACING = 12;
/** Larger, so that the rows of a six don't touch. */
const SIX_ROW_SPACING = 14;

/** Invalid values give the pips of a six. */
export function pipCentres(value: number): { x: number; y: number }[] {
  const pips = (value > 0 && PIP_LAYOUT[value]) || PIP_LAYOUT[6]!;
  const rowSpacing = pips.length === 6 ? SIX_ROW_SPACING : SPACING;
  return pips.map(([column, row]) => ({
    x: DIE_SIZE / 2 + column * SPACING,
    y: DIE_SIZE / 2 + row * rowSpacing,
  }));
}
