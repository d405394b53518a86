/*
 * Checks that the rival is picked by altitude first and arrow second, and that a lead of less than
 * a metre still shows as 1.
 */
import { expect, it } from "vitest";
import { metresAhead, nextAboveRival } from "./rival";
import type { AscentEntry } from "./seasonRecords";

const at = (publicId: string, altitudeCm: number, arrowCm = 0) =>
  ({ player: { publicId }, altitudeCm, arrowCm }) as AscentEntry;

const own = at("me", 900, 100);
it.each([
  ["the nearest of those above", [at("high", 2000), at("near", 940), own], "near", 40],
  ["whoever is level, by the arrow", [at("far", 900, 300), at("near", 900, 120)], "near", 20],
  ["nobody above the leader", [own, at("below", 100)], undefined, undefined],
])("shows a climber %s", (_, entries, publicId, aheadCm) => {
  // The first entry is in both lists, so this also covers a player who appears twice.
  const rival = nextAboveRival({ own, entries: entries.slice(0, 1), neighbours: entries });
  expect([rival?.entry.player.publicId, rival?.aheadCm]).toEqual([publicId, aheadCm]);
  if (rival) expect(metresAhead(rival.aheadCm)).toBe(1);
});
