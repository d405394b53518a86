/** How a thing sounds when it is struck. */
export interface Material {
  /** Each resonance: frequency as a multiple of the pitch, level, and decay in milliseconds. */
  readonly modes: readonly (readonly [ratio: number, level: number, decay: number])[];
  /** The noise of the impact: level, pitch in Hz, and decay in milliseconds. */
  readonly touch: readonly [level: number, pitch: number, decay: number];
  /** Milliseconds until full volume; longer for soft mallets. */
  readonly onset: number;
}

export const materials = {
  wood: {
    modes: [
      [1, 1, 26],
      [1.83, 0.55, 17],
      [2.74, 0.42, 11],
      [4.1, 0.2, 7],
    ],
    touch: [0.9, 1900, 2.2],
    onset: 0.4,
  },
  /** Tiles, dice and draughtsmen, of baked clay or bone. */
  clay: {
    modes: [
      [1, 1, 14],
      [1.52, 0.7, 10],
      [2.31, 0.4, 7],
    ],
    touch: [1, 2600, 1.6],
    onset: 0.3,
  },
  /** A tuned wooden bar under a soft mallet; used for melodies. */
  bar: {
    modes: [
      [1, 1, 150],
      [3.93, 0.16, 32],
      [9.2, 0.03, 9],
    ],
    touch: [0.8, 900, 5],
    onset: 1.2,
  },
  /** The skin of a hand drum; also used for balls, punches and heartbeats. */
  skin: {
    modes: [
      [1, 1, 50],
      [1.59, 0.85, 40],
      [2.14, 0.7, 30],
      [3.5, 0.4, 16],
    ],
    touch: [0.9, 800, 4],
    onset: 0.8,
  },
  /** Small brass things, held in the hand so that they don't ring on. */
  brass: {
    modes: [
      [1, 1, 120],
      [2.01, 0.35, 80],
      [2.76, 0.3, 60],
      [5.4, 0.08, 24],
    ],
    touch: [0.4, 2400, 2],
    onset: 0.6,
  },
  /** A plucked string over a wooden body. */
  string: {
    modes: [
      [1, 1, 230],
      [2, 0.5, 150],
      [3, 0.28, 100],
      [4, 0.16, 70],
      [5, 0.08, 45],
    ],
    touch: [0.4, 1500, 3],
    onset: 0.8,
  },
} satisfies Record<string, Material>;
