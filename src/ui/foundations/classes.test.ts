/*
 * Pins down how class strings are merged, first for `joinClasses` and then for the variant
 * functions that build on it. The expected strings are exact, so they also fix the order of the
 * surviving classes.
 */
import { describe, expect, it } from "vitest";
import { createVariants } from "./createVariants";
import { joinClasses } from "./joinClasses";
import { toneClasses } from "./tones";

describe("joinClasses", () => {
  // Each row has the arguments and the merged string. In the row with `p-2!`, the later `p-4`
  // removes `px-2` but not the important `p-2!`, `m-0` removes `-mt-2`, and `size-4` removes
  // `w-1/2`; `flex-1` stays, because `flex-row` belongs to another group.
  it.each([
    [["px-2", "px-4"], "px-4"],
    [["text-ds-sm text-ds-muted", "text-ds-lg"], "text-ds-muted text-ds-lg"],
    [
      ["ds-card", false, null, ["p-2", { "opacity-50": true, hidden: 0 }]],
      "ds-card p-2 opacity-50",
    ],
    [["text-center text-balance", "text-ds-muted"], "text-center text-balance text-ds-muted"],
    [["rounded-ds-pill p-2", "rounded-ds-card p-ds-row"], "rounded-ds-card p-ds-row"],
    [
      ["hover:p-2 p-4 ease-ds-out", "hover:p-ds-row ease-ds-spring"],
      "p-4 hover:p-ds-row ease-ds-spring",
    ],
    [["min-h-(--ds-control-sm)", "min-h-(--ds-control-lg)"], "min-h-(--ds-control-lg)"],
    [
      ["px-2 p-2! -mt-2 flex-1", "p-4 flex-row m-0 w-1/2 size-4"],
      "p-2! flex-1 p-4 flex-row m-0 size-4",
    ],
    [
      ["rounded-ds-card object-cover text-ds-muted", "rounded-t-none object-top text-[13px]"],
      "rounded-ds-card object-cover text-ds-muted rounded-t-none object-top text-[13px]",
    ],
    [
      ["rounded-t-none text-[13px] bg-ds-ink", "rounded-ds-card text-ds-sm bg-transparent"],
      "rounded-ds-card text-ds-sm bg-transparent",
    ],
    [["leading-snug", "text-ds-sm"], "leading-snug text-ds-sm"],
    [["has-[a:hover]:px-2 pt-2", "has-[a:hover]:p-4"], "pt-2 has-[a:hover]:p-4"],
  ])("merges %j", (values, merged) => {
    expect(joinClasses(...values)).toBe(merged);
  });
});

describe("createVariants", () => {
  // The base has a padding of its own, so the cases show that a size replaces it.
  const variants = createVariants({
    base: "ds-thing p-2",
    axes: { tone: toneClasses, size: { sm: "p-1", lg: "p-6" }, wide: { true: "w-full" } },
    defaults: { tone: "neutral", size: "sm" },
  });

  // Null takes the default just as a missing value does. `toString` exists on every plain object
  // by inheritance, so it must count as unknown; unknown values add no class and don't fall back
  // to the default, which leaves `p-2` in place.
  it.each([
    [undefined, "ds-thing ds-tone-neutral p-1"],
    [{ tone: null, size: "lg", wide: "true" }, "ds-thing ds-tone-neutral p-6 w-full"],
    [{ size: "lg", className: "p-0" }, "ds-thing ds-tone-neutral p-0"],
    [{ tone: "toString", size: "huge" }, "ds-thing p-2"],
  ])("of %j", (props, classes) => {
    // The cast lets the unknown values past the type check.
    expect(variants(props as Parameters<typeof variants>[0])).toBe(classes);
  });
});
