/*
 * Runs one reader, built from nested readers, against full, damaged and hopeless answers. The
 * strict outer reader alone decides between null and a result; below it each field falls back by
 * itself, so one bad field doesn't cost the others.
 */
import { describe, expect, it } from "vitest";
import { isNumber, isText } from "./checks";
import { itemsOf, lenientReader, or, recordReader, strictReader, valuesOf } from "./reading";

describe("an answer", () => {
  const readOffer = strictReader(
    { id: isText },
    {
      price: or(isNumber, 0),
      loan: recordReader({ hours: or(isNumber, 1) }),
      look: lenientReader({ frame: or(isText, null) }),
      games: itemsOf(or(isText, null)),
      seats: valuesOf(or(isNumber, null)),
    },
  );
  // `loan` falls back to null, because `recordReader` needs a record, while `look` is still filled
  // with defaults by `lenientReader`.
  const nothingElse = { price: 0, loan: null, look: { frame: null }, games: [], seats: {} };

  it("keeps the declared fields and drops all others", () => {
    const offer = {
      id: "a",
      price: 3,
      loan: { hours: 2 },
      look: { frame: "f" },
      games: ["hex"],
      seats: { hex: 2 },
    };
    expect(readOffer({ ...offer, newer: true })).toStrictEqual(offer);
  });

  it("replaces only missing or invalid fields", () => {
    expect(readOffer({ id: "a" })).toStrictEqual({ id: "a", ...nothingElse });
    const garbled = { price: "3", loan: [], look: 1, games: {}, seats: null };
    expect(readOffer({ id: "a", ...garbled })).toStrictEqual({ id: "a", ...nothingElse });
    // An empty `loan` is still a record, so it gets its default hour, not null. The items 5 and
    // "2" read as null and are dropped.
    const partly = { loan: {}, games: ["hex", 5], seats: { hex: 2, chess: "2" } };
    expect(readOffer({ id: "a", ...partly })).toStrictEqual({
      id: "a",
      ...nothingElse,
      loan: { hours: 1 },
      games: ["hex"],
      seats: { hex: 2 },
    });
  });

  it.each([null, "a", [], {}, { id: 5 }])(
    "is rejected without its required fields: %o",
    (answer) => {
      expect(readOffer(answer)).toBeNull();
    },
  );
});
