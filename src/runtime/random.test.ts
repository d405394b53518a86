/*
 * Pins down the random stream of a table and the form in which it is saved. A stream opened from a
 * saved state must continue the same sequence, and each kind of draw must use up a fixed number of
 * words, or saved tables would go on differently. The remaining tests cover refused arguments and
 * which saved states count as valid.
 */
import { describe, expect, it } from "vitest";
import { isRandomState, newRandomState, openRandomStream, type RandomState } from "./random";

const SAVED: RandomState = { algorithm: "xoshiro128**", words: [1, 2, 3, 4] };
/**
 * The generator's output for the state 1, 2, 3, 4. The first word comes from the second state
 * word: 2 * 5 = 10, rotated left by 7 bits is 1280, times 9 is 11520.
 */
const PUBLISHED = [
  11520, 0, 5927040, 70819200, 2031721883, 1637235492, 1287239034, 3734860849, 3729100597,
  4258142804,
];
/**
 * With this bound, `below` returns a whole 32-bit word unchanged.
 */
const ANY_WORD = 2 ** 32;

describe("a table's random stream", () => {
  it("returns the published sequence, also after saving and restoring it", () => {
    const first = openRandomStream(SAVED);
    const begun = PUBLISHED.slice(0, 4).map(() => first.random.below(ANY_WORD));
    // The state passes through JSON, as plain data, after four draws; the other six must follow
    // without a gap.
    const reopened = openRandomStream(JSON.parse(JSON.stringify(first.state())));
    const rest = PUBLISHED.slice(4).map(() => reopened.random.below(ANY_WORD));
    expect([...begun, ...rest]).toEqual(PUBLISHED);
    // Drawing must not change the state object that the caller passed in.
    expect(SAVED.words).toEqual([1, 2, 3, 4]);
  });

  it("draws numbers in the order that saved tables depend on", () => {
    // Opens a new stream for each use, so that counts start at 0. The index of the next word
    // equals the number of words drawn, because the listed words all differ.
    const steps = (use: (stream: ReturnType<typeof openRandomStream>) => unknown) => {
      const stream = openRandomStream(SAVED);
      const value = use(stream);
      // The next number shows how many words were drawn.
      return [value, PUBLISHED.indexOf(stream.random.below(ANY_WORD))];
    };
    // Uses up a word although the result can only be 0; skipping that draw would shift all later
    // numbers.
    expect(steps(({ random }) => random.below(1))).toEqual([0, 1]);
    expect(steps(({ random }) => random.dice(0))).toEqual([[], 0]);
    // 11520 and 0 are both 0 modulo 6, so both dice show 1.
    expect(steps(({ random }) => random.dice(2))).toEqual([[1, 1], 2]);
    expect(steps(({ random }) => random.intBetween(5, 5))).toEqual([5, 1]);
    // Unlike `below(1)`, a list of one item draws nothing.
    expect(steps(({ random }) => random.shuffled(["a"]))).toEqual([["a"], 0]);
    // The words 11520, 0 and 5927040 are all 0 modulo 4, 3 and 2.
    expect(steps(({ random }) => random.shuffled(["a", "b", "c", "d"]))).toEqual([
      ["b", "c", "d", "a"],
      3,
    ]);
    // The upper 21 bits of the first word, followed by the whole second word.
    expect(steps(({ random }) => random.below(2 ** 40))).toEqual([5 * 2 ** 32, 2]);
  });

  // 2 ** 53 is an integer, but the first one beyond the safe range.
  it.each([0, -3, 2.5, 2 ** 53])("refuses the bound %d with a message", (bound) => {
    const { random } = openRandomStream(SAVED);
    const message = `Random bound must be a positive integer, got ${bound}.`;
    expect(() => random.below(bound)).toThrow(new RangeError(message));
  });

  it("refuses to pick from an empty list", () => {
    const { random } = openRandomStream(SAVED);
    expect(() => random.intBetween(6, 5)).toThrow("Random range is inverted: [6, 5].");
    expect(() => random.startingPlayer([])).toThrow(
      "Cannot choose a starting player from an empty table.",
    );
    expect(() => random.oneOf([])).toThrow("Cannot choose from an empty set.");
  });
});

describe("the saved form", () => {
  it("is never all zero", () => {
    const fills = [
      [0, 0, 0, 0],
      [0, 7, 0, 0],
    ];
    // The first fill is all zero, a state in which this generator would return 0 forever, so the
    // source is asked again. A single word other than zero is enough.
    expect(newRandomState((words) => words.set(fills.shift()!)).words).toEqual([0, 7, 0, 0]);
    expect(isRandomState(newRandomState())).toBe(true);
  });

  it.each<[string, unknown]>([
    ["four zeros", { ...SAVED, words: [0, 0, 0, 0] }],
    ["three words", { ...SAVED, words: [1, 2, 3] }],
    ["a word too large", { ...SAVED, words: [1, 2, 3, 2 ** 32] }],
    ["a negative word", { ...SAVED, words: [1, 2, 3, -4] }],
    ["a fraction", { ...SAVED, words: [1, 2, 3, 0.5] }],
    ["another generator", { ...SAVED, algorithm: "xoshiro128+" }],
    ["nothing", null],
  ])("refuses %s", (_, value) => {
    expect(isRandomState(value)).toBe(false);
  });
});
