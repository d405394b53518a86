import { type Check, fields, listOf, oneOf, where, whole } from "@/core/checks";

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

const ALGORITHM = "xoshiro128**";
const WORD_COUNT = 4;
const WORD_RANGE = 2 ** 32;
const WIDE_RANGE = 2 ** 53;

/** Fresh words for a new table. */
export function newRandomState(
  fill: (words: Uint32Array<ArrayBuffer>) => void = (words) => crypto.getRandomValues(words),
): RandomState {
  const words = new Uint32Array(WORD_COUNT);
  do fill(words);
  while (words.every((word) => word === 0));
  return { algorithm: ALGORITHM, words: [...words] as RandomState["words"] };
}

const isWord = whole(0, WORD_RANGE - 1);

/** Whether a saved value is a stream that can be opened. */
export const isRandomState: Check<RandomState> = fields({
  algorithm: oneOf(ALGORITHM),
  words: where(listOf(isWord, WORD_COUNT), (words) => words.some(Boolean)),
});

/** Opens a stream where its saved words left off. */
export function openRandomStream(saved: RandomState): RandomStream {
  const words = Uint32Array.from(saved.words);
  return {
    random: makeRulesRandom((n) => drawBelow(words, n)),
    state: () => ({ algorithm: ALGORITHM, words: [...words] as RandomState["words"] }),
  };
}

/** The operations of chance over any function that answers a uniform whole number below a bound. */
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

/** Draws again past the last whole multiple of n, so that every value is equally likely. */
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

/** The 32-bit word, turned left. */
export function rotateLeft(word: number, bits: number): number {
  return (word << bits) | (word >>> (32 - bits));
}
