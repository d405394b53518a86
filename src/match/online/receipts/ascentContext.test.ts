/*
 * Checks whom a climb passes, who comes next and which station it reaches. Each case builds a
 * climb and a leaderboard that agrees with it, except the last, where the board is older than the
 * result.
 */
import { expect, it } from "vitest";
import type { AscentBoard } from "@/season/seasonRecords";
import { ascentContextOf } from "./ascentContext";
import type { AscentReceipt } from "./rewardRecords";

const mountain = { campsCm: [100_000], summitCm: 200_000 };
const at = (publicId: string, altitudeCm: number) => ({ player: { publicId }, altitudeCm });
/**
 * The player's own altitude is the parameter, since a board counts as current only if it equals
 * the altitude after the climb.
 */
const boardAt = (altitudeCm: number) =>
  ({
    own: at("me", altitudeCm),
    entries: [at("far", 90_000), at("next", 30_000), at("me", altitudeCm)],
    neighbours: [at("level", 26_000), at("old", 20_000), at("below", 19_999)],
  }) as unknown as AscentBoard;
const climb = (beforeCm: number, afterCm: number) =>
  ({ beforeCm, afterCm, deltaCm: afterCm - beforeCm, gainCm: 6000, lossCm: 0 }) as AscentReceipt;

// The range includes the start but not the end. From 20,000 to 26,000, "old" is passed while
// "level" is merely equalled; one centimetre more passes "level" too, which wins as the higher.
it.each([
  ["whoever stood where the player was", 20_000, 26_000, "old", undefined, 1],
  ["the highest of several", 20_000, 26_001, "level", undefined, 1],
  ["nobody, and is told who comes next", 26_001, 29_000, undefined, "next", null],
])("a climber passes %s", (_, before, after, passed, ahead, station) => {
  const context = ascentContextOf(climb(before, after), mountain, boardAt(after));
  expect(context.passed?.player.publicId).toBe(passed);
  expect(context.ahead?.entry.player.publicId).toBe(ahead);
  expect(context.station).toBe(station);
});

// The station needs only the climb and the mountain, so it survives the stale board.
it("ignores a leaderboard from before the match", () => {
  const context = ascentContextOf(climb(20_000, 26_001), mountain, boardAt(20_000));
  expect(context).toMatchObject({ passed: null, ahead: null, station: 1 });
});
