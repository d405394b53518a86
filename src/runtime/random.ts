/** The saved form of a table's stream of chance. */
export interface RandomState {
  algorithm: "xoshiro128**";
  /** The generator's words s0 to s3: unsigned 32-bit, not all zero. */
  words: [number, number, number, number];
}

/** The only source of chance that rules may use. Every operation draws through `below`. */
export interface RulesRandom {
  /** A whole number from 0 to n − 1. */
  below(n: number): number;
  /** A whole number from 1 to `sides`, which is 6 when left out. */
  rollDie(sides?: number): number;
  /** So many rolls of `rollDie`, in order. */
  dice(count: number, sides?: number): number[];
  /** A shuffled copy. */
  shuffled<T>(list: readonly T[]): T[];
  /** Who begins. */
  startingPlayer<T>(players: readonly T[]): T;
  oneOf<T>(list: readonly T[]): T;
  /** A whole number from `low` to `high`, both included. */
  intBetween(low: number, high: number): number;
}

/** An open stream: the draws, and the words to save so that the next draw stays the next draw. */
export interface RandomStream {
  random: RulesRandom;
  state(): RandomState;
}
