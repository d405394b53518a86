// @vitest-environment happy-dom
import { act, createElement } from "react";
import { createRoot } from "react-dom/client";
import { beforeEach, expect, test } from "vitest";
import { addTexts, hasText, setLanguage, type TranslateOptions, translate } from "./translation";
import { useTranslation } from "./useTranslation";

// Persian lacks `note`, so that key reaches English through the fallback. It has `title`, which
// English lacks, and there the key itself is shown.
addTexts("fa", {
  shelf: { books: "{{count, number}} کتاب", title: "قفسه", pages_one: "کم", pages_other: "زیاد" },
});
// `loans` has a form for zero and `books` hasn't, so a count of 0 reads "nothing lent" in one and
// "0 books" in the other. With `you` and a count of 2, the lookup tries `lentYou_other`, then
// `lentYou`, before it gets to `lent`.
addTexts("en", {
  shelf: {
    books_one: "{{count, number}} book",
    books_other: "{{count, number}} books",
    loans_zero: "nothing lent",
    loans_other: "{{count}} lent",
    lent: "{{who}} lent some",
    lentYou_one: "You lent one",
    lentYou: "You lent some",
    note: "{{ names.1 }} & {{who}} {{later}}",
    rolled: "{{roll.dice, diceList}}",
  },
});
// Held under `en:hokm`, apart from the texts above, so only keys that start with `hokm:` find it.
addTexts("en", { trump: "Trump: {{suit}}" }, "hokm");

/**
 * Reads `shelf.late`, which has no text at first. The failed lookup is what makes `addTexts`
 * replace the translation later; if all texts were found, new ones wouldn't cause a render.
 */
function Screen() {
  const { t, dir } = useTranslation();
  return `${dir} ${t("shelf.title")}, ${t("shelf.late")}`;
}

// Only the language is reset. The catalogs belong to the module, so texts that one test adds stay
// for the tests after it.
beforeEach(() => setLanguage("fa"));

// Persian plural rules put 0 under `one`, hence `pages_one` in the second row.
test.each<["fa" | "en", string, TranslateOptions, string]>([
  ["fa", "shelf.books", { count: 1234 }, "۱٬۲۳۴ کتاب"],
  ["fa", "shelf.pages", { count: 0 }, "کم"],
  ["en", "shelf.books", { count: 0 }, "0 books"],
  ["en", "shelf.books", { count: 1 }, "1 book"],
  ["en", "shelf.loans", { count: 0 }, "nothing lent"],
  ["en", "shelf.lent", { who: "Sara", you: true, count: 1 }, "You lent one"],
  ["en", "shelf.lent", { who: "Sara", you: true, count: 2 }, "You lent some"],
  ["en", "shelf.lent", { who: "Sara", you: false, count: 2 }, "Sara lent some"],
  ["en", "shelf.books", { you: true, count: 1 }, "1 book"],
  // A missing Persian text falls back to English, never the reverse.
  ["fa", "shelf.note", { names: ["a", "b"], who: "<i>{{names.0}}" }, "b & <i>{{names.0}} "],
  // A missing value logs an error during development, and players see nothing in its place.
  ["fa", "shelf.books", { count: Number.NaN }, " کتاب"],
  ["en", "shelf.title", {}, "shelf.title"],
  ["en", "shelf.title", { defaultValue: "Shelf {{n, number}}", n: 2 }, "Shelf 2"],
  ["en", "shelf.note", { skipInterpolation: true }, "{{ names.1 }} & {{who}} {{later}}"],
  ["en", "shelf.rolled", { roll: { dice: [3, 5] } }, "3 & 5"],
  ["fa", "hokm:trump", { suit: "♠" }, "Trump: ♠"],
  ["fa", "hokm:trick", {}, "trick"],
  ["fa", "shelf.toString", {}, "shelf.toString"],
  ["fa", "shelf", {}, "shelf"],
])("in %s %s with %j reads %s", (language, key, options, text) => {
  setLanguage(language);
  expect(translate(key, options)).toBe(text);
});

test("a group can be read as a whole, but isn't a text", () => {
  expect(translate("shelf", { returnObjects: true })).toMatchObject({ title: "قفسه" });
  expect([hasText("shelf"), hasText("shelf.title"), hasText("shelf.books", { count: 3 })]).toEqual([
    false,
    true,
    true,
  ]);
});

test("screens re-render when the language changes or missing texts load", async () => {
  // React warns about updates inside `act` unless this flag is set, so it comes before the first
  // render.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const place = document.createElement("div");
  await act(() => createRoot(place).render(createElement(Screen)));
  expect(place.textContent).toBe("rtl قفسه, shelf.late");
  // Held texts win when catalogs are merged: `late` is added, but `title` keeps its first text.
  await act(() => addTexts("fa", { shelf: { late: "دیر", title: "دیگر" } }));
  expect(place.textContent).toBe("rtl قفسه, دیر");
  // English never falls back to Persian here, so both keys appear bare although Persian has texts
  // for them.
  await act(() => setLanguage("en"));
  expect(place.textContent).toBe("ltr shelf.title, shelf.late");
});
