/*
 * Checks that the readers turn server answers into complete records, even if values are missing,
 * unknown or of another shape. `toMatchObject` ignores additional fields in the result, so a
 * default is checked only where the expected object names it.
 */
import { expect, it } from "vitest";
import { readAscentBoard, readCurrentSeason, readLadderBoard, readSeasonHall } from "./readSeasons";

const season = { key: "1405-10", startsAt: 1, endsAt: 2, daysLeft: 1, recognitionState: "live" };
const player = { publicId: "abc123", name: "او", camp: 2 };

it("reads a season with empty records, which some servers send as lists", () => {
  const ladder = { tier: null, provisional: true, points: 0, next: null, matches: 1 };
  const standing = { level: 3, levelProgress: 0.5, xp: 9, ranks: { hex: ladder }, ascent: null };
  // The empty list in `breaths` must come out as an empty record, and so must the one in `ranks`
  // below.
  const answer = { season, standing, mountain: null, guide: null, breaths: [] };
  expect(readCurrentSeason(answer)).toMatchObject({ ...answer, breaths: {} });
  const fresh = readCurrentSeason({ ...answer, standing: { ...standing, ranks: [] } });
  // The answer has no `honors`, so the empty list here is a default.
  expect(fresh.standing).toMatchObject({ level: 3, ranks: {}, honors: [] });
  expect(readCurrentSeason({ season: null })).toMatchObject({ season: null, standing: null });
});

it("keeps rows with values that only newer servers know", () => {
  const climber = { player, rank: null, altitudeCm: 5, arrowCm: 0, camp: 0, summit: false };
  // The null among the entries must disappear without affecting the valid row beside it.
  const ascent = { season, entries: [climber, null], neighbours: [], friends: [], own: climber };
  expect(readAscentBoard(ascent)).toMatchObject({ ...ascent, entries: [climber] });
  const rows = ["gold", "mythic"].map((tier, place) => ({
    player,
    rank: place + 1,
    tier,
    points: 3,
  }));
  const { entries, own } = readLadderBoard({ season, gameId: "hex", entries: rows, own: null });
  // `mythic` isn't a known tier. Only this field becomes null, and the row keeps its player, rank
  // and points.
  expect(entries).toMatchObject([rows[0], { ...rows[1], tier: null }]);
  expect(own).toBeNull();
  const hall = {
    entries: [{ season, finishers: [{ place: 1, player, honor: null }] }],
    nextCursor: "b",
  };
  expect(readSeasonHall(hall)).toMatchObject(hall);
});
