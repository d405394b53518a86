/** Outline of the arrow on a start square, relative to its centre. The tutorial uses it too. */
export const START_ARROW: readonly [dx: number, dy: number][] = [
  [-13, -5],
  [0, -5],
  [0, -13],
  [14, 0],
  [0, 13],
  [0, 5],
  [-13, 5],
];
