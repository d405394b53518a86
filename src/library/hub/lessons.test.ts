/*
 * Compares the lesson texts of the whole catalog with the pictures and button names they refer to.
 * The text files are loaded eagerly through globs, so a lesson is found by building its path from
 * the game's keys.
 */
import { expect, test } from "vitest";
import { gameCatalog } from "@/catalog/games";
import { gameArtwork } from "@/ui/artwork/gameArtwork";

interface Lesson {
  howto: { steps: Record<string, { imageDescription?: string }> };
}

const lessons = import.meta.glob<Record<string, Lesson>>("../../i18n/texts/hubs/*Hub.fa.ts", {
  import: "default",
  eager: true,
});

test.each(gameCatalog)("$id has a lesson, and pictures of what it describes", (game) => {
  const { artwork, hubKey } = game;
  const lesson = lessons[`../../i18n/texts/hubs/${hubKey}.fa.ts`]?.[hubKey];
  const steps = Object.entries(lesson?.howto.steps ?? {});
  // A missing lesson yields no steps and fails here. Otherwise two empty lists could match below.
  expect(steps).not.toHaveLength(0);
  const described = steps.filter(([, { imageDescription }]) => imageDescription);
  const pictured = Object.keys(gameArtwork(artwork, "guide"));
  // Works both ways: a description without a picture fails, and so does a picture without a
  // description.
  expect(pictured.toSorted()).toEqual(described.map(([step]) => step).toSorted());
});

const english = import.meta.glob(
  ["../../i18n/texts/hubs/*Hub.en.ts", "../../games/*/texts.en.ts"],
  { import: "default", eager: true },
);

test("English lessons call buttons what the table calls them", () => {
  const unknown = gameCatalog.flatMap(({ id, hubKey }) => {
    const lesson = JSON.stringify(english[`../../i18n/texts/hubs/${hubKey}.en.ts`]);
    const shown = JSON.stringify(english[`../../games/${id}/texts.en.ts`]);
    // Takes the text between curly quotes without the quotes: “Roll” gives Roll.
    const quoted = lesson.match(/(?<=“).+?(?=”)/g) ?? [];
    // The quotes demand a whole text of the table: Roll is not found in "Roll dice".
    return quoted.filter((name) => !shown.includes(`"${name}"`)).map((name) => `${id}: ${name}`);
  });
  expect(unknown).toEqual([]);
});
