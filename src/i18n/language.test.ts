// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { applyLanguage, initialLanguage, storedLanguage } from "./language";
import { loadGameTexts, loadTexts } from "./texts";
import { hasText, type Texts, translate as t, translation } from "./translation";

const saved = () => JSON.parse(localStorage.getItem("tarnivo.settings") ?? "null");
const save = (record: unknown) => localStorage.setItem("tarnivo.settings", JSON.stringify(record));

// The current language is kept in a module, so clearing the storage wouldn't reset it between
// tests.
beforeEach(async () => {
  localStorage.clear();
  await applyLanguage("fa");
});

test("changing the language loads its texts and sets direction and digits", async () => {
  expect(t("nav.pendingCount", { count: 1234, section: "x" })).toContain("۱٬۲۳۴");

  await applyLanguage("en");
  expect(document.documentElement).toMatchObject({ lang: "en", dir: "ltr" });
  // The count is both formatted and used to choose the plural form: 1,234 gives "items", 1 gives
  // "item".
  expect(t("nav.pendingCount", { count: 1234, section: "x" })).toBe("1,234 new items in x");
  expect(t("nav.pendingCount", { count: 1, section: "x" })).toBe("1 new item in x");

  await applyLanguage("fa");
  expect(document.documentElement).toMatchObject({ lang: "fa", dir: "rtl" });
});

test("texts loaded during a change of language are also available in the new one", async () => {
  const changed = applyLanguage("en");
  // Requested before the change has finished, while the earlier language may still be the current
  // one.
  await loadTexts("auth");
  await changed;
  expect(t("auth.identity.nameInvalid")).toBe("Display names are 2–30 characters.");
});

test("a file that can't be loaded doesn't block a language, and is loaded later", async () => {
  let lost = true;
  // Fails as long as `lost` is true, like a dynamic import without a connection.
  const english = async () => {
    if (lost) throw new TypeError("Failed to fetch dynamically imported module");
    return { title: "Shelf" };
  };
  await loadGameTexts("shelf", { fa: { title: "قفسه" }, en: english });
  // True means that the language was switched, not that all its texts have arrived.
  expect(await applyLanguage("en")).toBe(true);
  // Texts that did load are shown in English, and only the missing one stays Persian.
  expect([t("common.retry"), t("shelf:title")]).toEqual(["Try again", "قفسه"]);
  lost = false;
  // No further change of language is needed: `applyLanguage` keeps trying in the background, so
  // the test polls until a retry succeeds.
  await expect.poll(() => t("shelf:title")).toBe("Shelf");
});

test("a file that never arrives doesn't block a language either", async () => {
  // Replaced by the promise's `resolve` below, so that the test decides when the file arrives.
  let arrive = (_texts: Texts) => {};
  const english = new Promise<Texts>((resolve) => {
    arrive = resolve;
  });
  await loadGameTexts("stall", { fa: { title: "غرفه" }, en: () => english });
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  const changed = applyLanguage("en");
  // Longer than the 8 seconds that `applyLanguage` waits for a stalled file, so it goes on without
  // it.
  await vi.advanceTimersByTimeAsync(10_000);
  // Real timers must be back before `expect.poll`, which waits between its attempts.
  vi.useRealTimers();
  expect(await changed).toBe(true);
  expect(t("stall:title")).toBe("غرفه");
  arrive({ title: "Stall" });
  await expect.poll(() => t("stall:title")).toBe("Stall");
});

test("the last selected language wins, even if its texts load slowly", async () => {
  const english = applyLanguage("en");
  await applyLanguage("fa");
  // The earlier change is awaited last, to show that its end doesn't undo the later choice.
  await english;
  expect(translation.get().language).toBe("fa");
});

test("a group of texts isn't a text", async () => {
  expect(hasText("common.copy")).toBe(false);
  expect(hasText("common.copy.done")).toBe(true);
  expect(hasText("common.nothing")).toBe(false);
  // A text with plural forms is looked up together with a count.
  expect(hasText("nav.pendingCount", { count: 2 })).toBe(true);
});

// The address counts only if no supported language is stored, and its case matters: "EN" is
// ignored and nothing is written. The stored "de" isn't supported, so "en" replaces it, while the
// guidance and audio settings stay.
test.each([
  { record: null, search: "?lang=en", starts: "en", kept: { appearance: { locale: "en" } } },
  { record: null, search: "?lang=EN", starts: "fa", kept: null },
  {
    record: { appearance: { locale: "en" } },
    search: "?lang=fa",
    starts: "en",
    kept: { appearance: { locale: "en" } },
  },
  {
    record: { appearance: { locale: "de", guidance: "off" }, audio: { sound: false } },
    search: "?lang=en",
    starts: "en",
    kept: { appearance: { locale: "en", guidance: "off" }, audio: { sound: false } },
  },
])("$record with $search starts in $starts", ({ record, search, starts, kept }) => {
  if (record) save(record);
  expect(initialLanguage(search)).toBe(starts);
  expect(saved()).toEqual(kept);
});

test("the language from the URL isn't stored", () => {
  window.history.replaceState(null, "", "?lang=en");
  expect(storedLanguage()).toBe("fa");
});

test("formats dice in the language's digits, and invalid values as a dash", () => {
  // The default value takes the place of a catalog text, so the formatter can be tested without
  // one. The pattern leaves the separator open.
  expect(t("x", { defaultValue: "{{roll, diceList}}", roll: [3, 5] })).toMatch(/۳.+۵/);
  // A roll has 1 to 32 dice, so both the empty list and 33 dice are invalid. The other values
  // break the rule that each die is a whole number from 1, or aren't a list.
  for (const roll of [[], Array(33).fill(1), [0], [2.5], [-1], ["3"], "35"]) {
    expect(t("x", { defaultValue: "{{roll, diceList}}", roll })).toBe("—");
  }
});
