/*
 * Checks which games `chooseGames` returns and in what order, and whether `fitsGroup` accepts a
 * game for a group. The cards come from the real catalog, with availability, bots and seats
 * overridden so that the results don't depend on which games are finished. Titles, ids and the
 * recommended order still come from the catalog, so changes there can affect the expectations.
 */
import { describe, expect, it } from "vitest";
import type { GameCard } from "@/catalog/gameCard";
import { GAME_IDS } from "@/catalog/games";
import { chooseGames, fitsGroup, type LibrarySituation } from "./chooseGames";
import { libraryCards } from "./libraryCards";
import { type LibraryFilters, NO_FILTERS } from "./libraryFilters";

/** The catalog with all games available. */
const cards: GameCard[] = libraryCards("fa").map((card) => ({
  ...card,
  coming: false,
  bot: card.online,
  solo: !card.online || card.id === "sudoku",
  localSeatCounts: card.online ? [2] : [],
}));
const situation: LibrarySituation = { language: "fa", deviceOnly: false, pins: [], recent: [] };
/**
 * Merges the given filters and situation over neutral defaults, so a test names only what it
 * changes, and reduces the result to ids.
 */
const idsOf = (filters: Partial<LibraryFilters>, more: Partial<LibrarySituation> = {}) =>
  chooseGames(cards, { ...NO_FILTERS, ...filters }, { ...situation, ...more }).map(({ id }) => id);

describe("the search", () => {
  // The pairs cover spellings that must be treated as equal: with and without the zero-width
  // non-joiner, Arabic instead of Persian letters, Persian and Latin digits, upper case, and extra
  // or missing spaces. Other names such as "pasur" must work too.
  it.each([
    ["دوز", "tictactoe"],
    ["tic", "tictactoe"],
    ["تخته‌نرد", "backgammon"],
    ["تختهنرد", "backgammon"],
    ["شطرنج ", "chess"],
    ["كوريدور", "quoridor"],
    ["REVERSI", "othello"],
    ["pasur", "chaharbarg"],
    ["۲۰۴۸", "duel2048"],
    ["2048", "duel2048"],
    ["tic tac toe", "tictactoe"],
    ["tictactoe", "tictactoe"],
    ["8 ball", "pool"],
  ])("finds by %s", (query, game) => {
    // Other games may match as well, so only the presence of the expected one is checked.
    expect(idsOf({ query })).toContain(game);
  });

  it("finds nothing for nonsense, and everything for a space", () => {
    expect(idsOf({ query: "زژژ" })).toEqual([]);
    expect(idsOf({ query: "  " })).toHaveLength(GAME_IDS.length);
  });
});

describe("the order", () => {
  // The older pin is listed first, so the expected "hex" before "snake" shows that `savedAt`
  // decides and not the position.
  const pins = [
    { gameId: "snake", savedAt: "2026-01-01T10:00:00Z" },
    { gameId: "hex", savedAt: "2026-01-02T10:00:00Z" },
  ];

  it("pinned games come first, the latest pin on top, whatever the sort order", () => {
    // "chess" in third place shows that the recommended order continues after the pins.
    expect(idsOf({}, { pins }).slice(0, 3)).toEqual(["hex", "snake", "chess"]);
    expect(idsOf({ order: "name" }, { pins }).slice(0, 2)).toEqual(["hex", "snake"]);
    expect(idsOf({ pinnedOnly: true }, { pins })).toEqual(["hex", "snake"]);
  });

  it("recently played games come first, and the others as recommended", () => {
    const recent = ["towers", "snake"];
    expect(idsOf({ order: "recent" }, { recent }).slice(0, 4)).toEqual([
      ...recent,
      "chess",
      "ludo",
    ]);
  });

  it("lists unfinished games after those that can be played", () => {
    // Leaves a single playable game, which must then move ahead of "chess".
    const mixed = cards.map((card) => ({ ...card, coming: card.id !== "tictactoe" }));
    expect(chooseGames(mixed, NO_FILTERS, situation)[0]?.id).toBe("tictactoe");
  });
});

describe("a group", () => {
  const sudoku = cards.find((card) => card.id === "sudoku") as GameCard;
  // Seats two in a room but has no bot.
  const room = { ...sudoku, roomSeatCounts: [2], bot: false };
  // Files for solo play and for `bot` are tracked separately. Here one player can start offline,
  // but two on one phone can't.
  const ready = { solo: { sudoku: true }, bot: { sudoku: false } };

  // The columns after the name are card, players, devices, `deviceOnly`, readiness and the
  // expected result. A single player fits with "any" but not with "local", which needs company.
  it.each([
    ["one player alone", sudoku, 1, "any", false, undefined, true],
    ["one player with a shared phone", sudoku, 1, "local", false, undefined, false],
    ["two on one phone", sudoku, 2, "local", false, undefined, true],
    ["three where only two can sit", sudoku, 3, "any", false, undefined, false],
    ["two with a phone each", room, 2, "room", false, undefined, true],
    ["two with a phone each, offline", room, 2, "room", true, undefined, false],
    ["one alone, with only the solo files here", sudoku, 1, "any", true, ready, true],
    ["two on one phone, without the files for it", sudoku, 2, "local", true, ready, false],
    [
      "a game that is closed now",
      { ...sudoku, available: false },
      2,
      "any",
      false,
      undefined,
      false,
    ],
  ] as const)("%s", (_, card, players, devices, deviceOnly, readiness, fits) => {
    expect(fitsGroup(card, players, devices, deviceOnly, readiness)).toBe(fits);
  });
});
