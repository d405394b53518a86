/** The arrow on a start square, around its middle. The lesson's picture shows it too. */
export const START_ARROW: readonly [dx: number, dy: number][] = [
  [-13, -5],
  [0, -5],
  [0, -13],
  [14, 0],
  [0, 13],
  [0, 5],
  [-13, 5],
];
