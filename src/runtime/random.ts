import { type Check, fields, integer, listOf, oneOf, where } from "@/core/checks";

/** The saved form of a table's random generator. */
export interface RandomState {
  algorithm: "xoshiro128**";
  /** The generator's words s0 to s3: unsigned 32-bit, not all zero. */
  words: [number, number, number, number];
}

/** The only randomness that rules may use. Every method draws through `below`. */
export interface RulesRandom {
  /** An integer from 0 to n − 1. */
  below(n: number): number;
  /** An integer from 1 to `sides`, by default 6. */
  rollDie(sides?: number): number;
  /** Rolls `count` dice in order. */
  dice(count: number, sides?: number): number[];
  /** Returns a shuffled copy. */
  shuffled<T>(list: readonly T[]): T[];
  startingPlayer<T>(players: readonly T[]): T;
  oneOf<T>(list: readonly T[]): T;
  /** An integer from `low` to `high`, both included. */
  intBetween(low: number, high: number): number;
}

/** `state` returns the words to save, from which `openRandomStream` continues. */
export interface RandomStream {
  random: RulesRandom;
  state(): RandomState;
}

const ALGORITHM = "xoshiro128**";
const WORD_COUNT = 4;
const WORD_RANGE = 2 ** 32;
const WIDE_RANGE = 2 ** 53;

export function newRandomState(
  fill: (words: Uint32Array<ArrayBuffer>) => void = (words) => crypto.getRandomValues(words),
): RandomState {
  const words = new Uint32Array(WORD_COUNT);
  do fill(words);
  while (words.every((word) => word === 0));
  return { algorithm: ALGORITHM, words: [...words] as RandomState["words"] };
}

const isWord = integer(0, WORD_RANGE - 1);

export const isRandomState: Check<RandomState> = fields({
  algorithm: oneOf(ALGORITHM),
  words: where(listOf(isWord, WORD_COUNT), (words) => words.some(Boolean)),
});

/** Continues where the saved words left off. */
export function openRandomStream(saved: RandomState): RandomStream {
  const words = Uint32Array.from(saved.words);
  return {
    random: makeRulesRandom((n) => drawBelow(words, n)),
    state: () => ({ algorithm: ALGORITHM, words: [...words] as RandomState["words"] }),
  };
}

/** `drawBelow` must return uniform integers from 0 to n − 1. */
export function makeRulesRandom(drawBelow: (n: number) => number): RulesRandom {
  function below(n: number): number {
    if (!Number.isSafeInteger(n) || n < 1) {
      throw new RangeError(`Random bound must be a positive integer, got ${String(n)}.`);
    }
    return drawBelow(n);
  }
  function oneOf<T>(list: readonly T[], emptyMessage: string): T {
    if (list.length === 0) throw new RangeError(emptyMessage);
    return list[below(list.length)]!;
  }
  const rollDie = (sides = 6) => below(sides) + 1;

  return {
    below,
    rollDie,
    dice: (count, sides = 6) => Array.from({ length: count }, () => rollDie(sides)),
    shuffled<T>(list: readonly T[]) {
      const copy = [...list];
      for (let i = copy.length - 1; i > 0; i--) {
        const j = below(i + 1);
        [copy[i], copy[j]] = [copy[j]!, copy[i]!];
      }
      return copy;
    },
    startingPlayer: (players) =>
      oneOf(players, "Cannot choose a starting player from an empty table."),
    oneOf: (list) => oneOf(list, "Cannot choose from an empty set."),
    intBetween(low, high) {
      if (high < low) throw new RangeError(`Random range is inverted: [${low}, ${high}].`);
      return low + below(high - low + 1);
    },
  };
}

/** Rejects values above the last multiple of n, so that all results are equally likely. */
function drawBelow(words: Uint32Array, n: number): number {
  const wide = n > WORD_RANGE;
  const range = wide ? WIDE_RANGE : WORD_RANGE;
  const limit = range - (range % n);
  for (;;) {
    const value = wide ? (step(words) >>> 11) * WORD_RANGE + step(words) : step(words);
    if (value < limit) return value % n;
  }
}

/** One step of xoshiro128**; a `Uint32Array` keeps the words unsigned. */
function step(s: Uint32Array): number {
  const result = Math.imul(rotateLeft(Math.imul(s[1]!, 5), 7), 9) >>> 0;
  const t = s[1]! << 9;
  s[2]! ^= s[0]!;
  s[3]! ^= s[1]!;
  s[1]! ^= s[2]!;
  s[0]! ^= s[3]!;
  s[2]! ^= t;
  s[3] = rotateLeft(s[3]!, 11);
  return result;
}

export function rotateLeft(word: number, bits: number): number {
  return (word << bits) | (word >>> (32 - bits));
}
