/*
 * Checks the recommendations, the hero chosen from them and the merging of late data into picks
 * already on screen. Time and day are constants and the cards come from the real library, so
 * results don't depend on the clock, but they do depend on the catalog containing ids such as
 * ludo, hokm and chess.
 */
import { expect, it } from "vitest";
import type { MyMatches } from "@/account/myMatches";
import type { GameCard } from "@/catalog/gameCard";
import { libraryCards } from "@/library/list/libraryCards";
import { type DeviceActivities, summarize } from "@/progress/deviceActivity";
import { SAVED_SLOTS } from "@/progress/savedSlots";
import { heroPath, homePicks } from "./heroPick";
import { homeRecommendations } from "./homeRecommendations";
import { steadyPicks } from "./steadyPicks";

const NOW = 1_800_000_000_000;
const DAY = 20_000;
const NOTHING: DeviceActivities = new Map();

/** The catalog of a server that offers all games. */
const offered: GameCard[] = libraryCards("en").map((card) => ({
  ...card,
  available: true,
  popularity: card.catalogOrder,
}));
const without = (id: string) =>
  offered.map((card) => (card.id === id ? { ...card, available: false } : card));
/**
 * With no featured games, the recommendation for a new player has to come from the rotation by
 * popularity.
 */
const plain = offered.map((card) => ({ ...card, featured: false }));

const ids = (cards: readonly GameCard[]) => cards.map(({ id }) => id);

const played = (savedAt: number, resumable: boolean) => ({
  format: 1 as const,
  explored: true as const,
  activity: { savedAt, resumable },
});
/**
 * Chess is the latest of the three but can't be resumed. Ludo, saved 2 seconds before NOW, is
 * therefore the newest unfinished game, and hex, at 3 seconds, comes next.
 */
const activity = summarize(
  SAVED_SLOTS,
  {
    "tarnivo.bot.ludo.4": played(NOW - 2000, true),
    "tarnivo.local.hex.2": played(NOW - 3000, true),
    "tarnivo.bot.chess.2": played(NOW - 1000, false),
  },
  NOW,
);

it("new players see another game first each day, followed by a mixed selection", () => {
  const today = homeRecommendations(offered, null, NOTHING, DAY);
  const tomorrow = homeRecommendations(offered, null, NOTHING, DAY + 1);
  expect(today.recommendation?.featured).toBe(true);
  expect(tomorrow.recommendation?.featured).toBe(true);
  // The featured games rotate by one place per day, so this needs at least two of them.
  expect(tomorrow.recommendation).not.toBe(today.recommendation);

  // The first six cards are the recommended head. Together they must cover at least five
  // categories, which checks that new categories are preferred.
  const kinds = new Set(today.rail.slice(0, 6).flatMap(({ categories }) => categories));
  expect(kinds.size).toBeGreaterThanOrEqual(5);
  // Sorting both sides shows that the rail holds each game exactly once.
  expect(ids(today.rail).sort()).toEqual(ids(offered).sort());
});

it("without featured games, the first game changes daily among popular ones", () => {
  // Sorting happens on a copy, because sort changes its array and plain is used again below.
  // Popularity is set for all these cards, being a copy of the catalog order.
  const inOrder = [...plain].sort((a, b) => a.popularity! - b.popularity!);
  for (const day of [0, 42, 43]) {
    const { recommendation, rail } = homeRecommendations(plain, null, NOTHING, day);
    // Day 0 gives the most popular game, and day 43 the one after that of day 42. The remainder
    // starts the order again after the last game.
    expect(recommendation).toBe(inOrder[day % plain.length]);
    expect(rail[0]).toBe(recommendation);
  }
});

it("recently played games come first, whether online or on this device", () => {
  const matches = {
    active: [],
    finished: [{ gameId: "hokm", finishedAt: new Date(NOW - 500).toISOString() }],
  };
  const { recent, rail, recommendation } = homeRecommendations(offered, matches, activity, DAY);
  // Hokm ended 500 ms before NOW, chess was saved 1000 ms before, ludo 2000 and hex 3000, so
  // online and local play are merged by time.
  expect(ids(recent)).toEqual(["hokm", "chess", "ludo", "hex"]);
  expect(ids(rail).slice(0, 2)).toEqual(["hokm", "chess"]);
  expect(recommendation?.id).toBe("hokm");
  // Only the two latest games enter the head as recent ones. Ludo is third, and the remaining
  // places go to unplayed games first.
  expect(ids(rail).slice(2, 6)).not.toContain("ludo");
});

it("games that can't be played any more are never suggested, and come last", () => {
  const { recent, resume, rail } = homeRecommendations(without("ludo"), null, activity, DAY);
  expect(ids(recent)).toEqual(["chess", "hex"]);
  // Ludo was saved later than hex but can't be played now, so the older save is offered.
  expect(resume?.gameId).toBe("hex");
  expect(rail.at(-1)?.id).toBe("ludo");
});

it("with few games, all of them are recommended", () => {
  const few = offered.slice(0, 3);
  // The loop that fills the head stops when no card is left, well before six. Only the left side
  // is sorted, so the first three cards must already be in alphabetical order of their ids.
  expect(ids(homeRecommendations(few, null, NOTHING, DAY).rail).sort()).toEqual(ids(few));
  expect(homeRecommendations([], null, NOTHING, DAY).recommendation).toBeNull();
});

const table = (gameId: string, myTurn: boolean) => ({
  id: gameId,
  gameId,
  myTurn,
  startedAt: new Date(NOW - 9_000_000).toISOString(),
  rated: true,
  partners: [],
  opponents: [],
});

// The cases follow the order of precedence: a table beats the saves, a match in an unknown game
// falls through to them, and without either a recommendation remains. Its game depends on the day,
// so only the form of the path is checked.
it.each([
  ["an open table", [table("othello", false)], activity, "table", "/g/othello/quick?resume=1"],
  ["a table of no known game", [table("tomorrow", true)], activity, "saved", "/g/ludo/bot/3"],
  ["a game on this device", [], activity, "saved", "/g/ludo/bot/3"],
  ["nothing at all", [], NOTHING, "game", expect.stringMatching(/^\/g\/[a-z]+$/)],
])("home opens with %s", (_, active, saves, kind, path) => {
  const { hero } = homePicks(offered, { active, finished: [], nextCursor: null }, saves, DAY);
  expect(hero.kind).toBe(kind);
  expect(heroPath(hero)).toEqual(path);
});

it("without any game, it leads to the list of games", () => {
  // The activity contains saves, but none of their games is among the cards, so there is nothing
  // to resume.
  expect(heroPath(homePicks([], null, activity, DAY).hero)).toBe("/games");
});

it("a game for one player opens even if the server doesn't list it", () => {
  const card = offered.find(({ id }) => id === "codepegs")!;
  const pathOf = (listed: boolean) =>
    heroPath({ kind: "game", card: { ...card, listed }, returning: false });
  expect([pathOf(false), pathOf(true)]).toEqual(["/g/codepegs/solo", "/g/codepegs"]);
});

it("late responses don't move buttons, but an unfinished game replaces the main suggestion", () => {
  // Starts with one game missing and no history, as if the server hadn't answered yet.
  const shown = homePicks(offered.slice(1), null, NOTHING, DAY);
  const finished = [{ ...table("hokm", false), finishedAt: new Date(NOW).toISOString() }];
  const history = (...active: ReturnType<typeof table>[]) =>
    ({ active, finished, nextCursor: null }) as unknown as MyMatches;

  // By itself, the finished hokm match would make hokm the recommendation. The merged picks keep
  // the shown game instead, and the card that was missing joins at the end.
  const late = steadyPicks(shown, homePicks(offered, history(), NOTHING, DAY));
  expect(late.hero.card?.id).toBe(shown.hero.card?.id);
  expect(ids(late.others)).toEqual([...ids(shown.others), offered[0]!.id]);

  // A match that waits for the player may replace the hero, but the cards in the row keep their
  // places.
  const called = steadyPicks(shown, homePicks(offered, history(table("ludo", true)), NOTHING, DAY));
  expect(called.hero).toMatchObject({ kind: "table", myTurn: true });
  expect(ids(called.others).slice(0, shown.others.length)).toEqual(ids(shown.others));

  const synced = steadyPicks(shown, homePicks(offered, history(), activity, DAY));
  expect(synced.hero).toMatchObject({ kind: "saved", card: { id: "ludo" } });

  // If the shown game becomes unavailable, it can't stay. The new recommendation takes over, and
  // that is hokm, the last game played.
  const closed = offered.map((card) => ({ ...card, available: card.id !== shown.hero.card?.id }));
  const { hero } = steadyPicks(shown, homePicks(closed, history(), NOTHING, DAY));
  expect(hero.card?.id).toBe("hokm");
});
