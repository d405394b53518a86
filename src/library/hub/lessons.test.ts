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
  expect(steps).not.toHaveLength(0);
  const described = steps.filter(([, { imageDescription }]) => imageDescription);
  const pictured = Object.keys(gameArtwork(artwork, "guide"));
  expect(pictured.toSorted()).toEqual(described.map(([step]) => step).toSorted());
});
