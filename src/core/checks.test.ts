import { describe, expect, it } from "vitest";
import {
  allDiffer,
  between,
  type Check,
  either,
  entriesOf,
  exactly,
  fields,
  integer,
  isDateText,
  isFlag,
  isInteger,
  isText,
  listOf,
  matching,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";

const cases: [string, Check<unknown>, passes: unknown[], fails: unknown[]][] = [
  ["all whole numbers", isInteger, [-7, 0], [1.5, "1", null, 2 ** 53]],
  ["whole numbers", integer(), [0, 7], [-1, 1.5, "1", null, 2 ** 53, Number.NaN]],
  ["whole numbers in bounds", integer(-2, 2), [-2, 2], [-3, 3, 0.5]],
  ["numbers in bounds", between(0, 1), [0, 0.5, 1], [-0.1, 1.1, "0", Number.NaN]],
  ["numbers without an upper bound", between(0, Infinity), [1e300], [Infinity]],
  ["some values", oneOf(null, "draw", 1), [null, "draw", 1], ["1", undefined, "win"]],
  ["one kind or another", either(isText, integer(1)), ["off", 1], [0, null]],
  ["texts of a form", matching(/^[a-f]+$/), ["abc"], ["abx", "", 5]],
  ["dates", isDateText, ["2026-02-03T04:05:06Z"], ["soon", 5, `2026-02-03${" ".repeat(40)}`]],
  ["null or a value", nullOr(isFlag), [null, false], [undefined, 0]],
  ["lists", listOf(isText), [[], ["a", "b"]], [["a", 1], "ab", { length: 0 }]],
  ["lists of one length", listOf(isText, 2), [["a", "b"]], [["a"], ["a", "b", "c"]]],
  ["empty lists", listOf(isText, 0), [[]], [["a"], {}]],
  ["lists of some lengths", listOf(isText, 1, 2), [["a"], ["a", "b"]], [[], ["a", "b", "c"]]],
  [
    "records",
    fields({ a: isFlag, b: optional(isText) }),
    [{ a: true }, { a: true, c: 1 }],
    [{}, []],
  ],
  [
    "records without other fields",
    exactly({ a: isFlag, b: optional(isText) }),
    [{ a: true }, { a: true, b: "" }],
    [{}, [], { a: true, c: 1 }, { a: true, constructor: 1 }],
  ],
  [
    "records by player",
    recordOf([1, 2], integer()),
    [{ 1: 0, 2: 5 }],
    [{ 1: 0 }, { 1: 0, 2: 5, 3: 1 }],
  ],
  [
    "records that lack some",
    recordOf([1, 2], optional(integer())),
    [{}, { 2: 1 }],
    [{ 3: 1 }, { 2: "" }],
  ],
  ["records with any keys", entriesOf(integer()), [{}, { x: 1 }], [{ x: "1" }, [], null]],
  ["what fits as well", where(listOf(integer()), allDiffer), [[1, 2]], [[1, 1], "12"]],
];

describe.each(cases)("%s", (_, check, passes, fails) => {
  it.each(passes.map((value) => [value]))("pass with %o", (value) =>
    expect(check(value)).toBe(true),
  );
  it.each(fails.map((value) => [value]))("fail with %o", (value) => {
    expect(check(value)).toBe(false);
  });
});

it("infers the type of the checked value", () => {
  const isRun = fields({ phase: oneOf("ready", "over"), dice: listOf(integer(1, 6), 2) });
  const saved: unknown = { phase: "over", dice: [1, 6] };
  const run: { phase: "ready" | "over"; dice: [number, number] } | null = isRun(saved)
    ? saved
    : null;
  expect(run).toBe(saved);
});
