/** All games of this client, and how they can be played. */

import { GAME_NAMES, hubKeyOf } from "@/runtime/gameNames";

/**
 * The list exists at runtime, and `GameCategory` is derived from it, so a new category is added
 * here only. Its position has no effect on the gallery, which sorts categories by size.
 */
export const GAME_CATEGORIES = ["board", "dice", "cards", "puzzle", "arcade", "sports"] as const;
export type GameCategory = (typeof GAME_CATEGORIES)[number];

/**
 * `quick`: online against anybody; `bot`: against bots; `room`: online with friends; `local`: on one
 * shared device; `solo`: for one player.
 */
export const GAME_MODES = ["quick", "bot", "room", "local", "solo"] as const;
/**
 * `MODULES` in `builtModes` is a record over this type, so a new mode doesn't compile until its
 * loaders are named there.
 */
export type GameMode = (typeof GAME_MODES)[number];

/**
 * What the rest of the application reads about a game. It tells what the catalog plans, not what
 * is finished: `isBuilt` also checks that the modules for a mode exist.
 */
export interface CatalogEntry {
  id: string;
  names: { fa: string; en: string };
  /** Other names under which the search finds the game. */
  searchTerms?: readonly string[];
  /** File name of the game's picture. */
  artwork: string;
  /** Prefix of the text keys for the game's page. */
  hubKey: string;
  /** The main category comes first. */
  categories: readonly GameCategory[];
  /** Position among the showcase games, starting at 1. 0 for all other games. */
  showcase: number;
  /**
   * Lower numbers come first in the gallery, but only between games of equal showcase rank. Equal
   * numbers are sorted by name.
   */
  catalogOrder: number;
  /**
   * Both ends are included. Without `counts`, every number from `min` to `max` is a possible table
   * size.
   */
  players: { min: number; max: number; counts?: readonly number[] };
  modes: readonly GameMode[];
  /**
   * This flag and the next two are derived from `modes`, so they can't disagree with it.
   */
  solo: boolean;
  bot: boolean;
  /**
   * Follows from `quick` alone. A game that had `room` without `quick` would count as not online.
   */
  online: boolean;
}

/** The fields that differ between games. `entryOf` derives the others. */
interface Row {
  /**
   * Also the key in `GAME_NAMES`, the base of the picture's file name and the name of the game's
   * folder, so all of these must change together.
   */
  id: string;
  searchTerms?: readonly string[];
  categories: readonly GameCategory[];
  /**
   * Becomes `catalogOrder`. The rows use each number from 1 to 43 once, so a new game takes 44 or
   * the others have to move.
   */
  order: number;
  /**
   * Left out for games outside the showcase, which `entryOf` turns into 0. The rows use 1 to 8,
   * each once.
   */
  showcase?: number;
  /**
   * Describes tables with several players where a game has them. `pool` has `[2, 2]` although it
   * can also be played solo; only games with nothing but `solo` have `[1, 1]`.
   */
  seats: readonly [min: number, max: number];
  /**
   * Needed only where a size between the two ends is impossible: `chaharbarg` is for 2 or 4
   * players, and without this field 3 would be offered too.
   */
  counts?: readonly number[];
  /**
   * Names from `GAME_MODES` with exactly one space between them. The type is a plain string, so
   * the compiler doesn't notice a misspelt mode; it would simply match nothing.
   */
  modes: string;
}

/**
 * The sequence of the rows carries over to `gameCatalog` and `GAME_IDS`, but the gallery sorts by
 * `showcase` and `order` instead. Each id must be unique and have an entry in `GAME_NAMES`.
 */
const ROWS: readonly Row[] = [
  {
    id: "backgammon",
    searchTerms: ["نرد", "nard"],
    categories: ["board", "dice"],
    order: 3,
    showcase: 3,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "balloon",
    categories: ["arcade"],
    order: 43,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "buttonfootball",
    categories: ["sports"],
    order: 39,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "chaharbarg",
    searchTerms: ["پاسور", "یازده", "pasur", "pasoor"],
    categories: ["cards"],
    order: 7,
    seats: [2, 4],
    counts: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "checkers",
    categories: ["board"],
    order: 19,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "chess",
    categories: ["board"],
    order: 1,
    showcase: 1,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "codepegs",
    categories: ["puzzle"],
    order: 41,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "corners",
    categories: ["board"],
    order: 32,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "dicescore",
    categories: ["dice", "board"],
    order: 28,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "dominoes",
    categories: ["cards"],
    order: 13,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "dotsboxes",
    categories: ["board"],
    order: 17,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "drift",
    categories: ["arcade"],
    order: 26,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "duel2048",
    categories: ["puzzle"],
    order: 24,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "fleetduel",
    categories: ["board"],
    order: 22,
    seats: [2, 2],
    modes: "quick bot room",
  },
  {
    id: "fourinarow",
    categories: ["board"],
    order: 16,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "haftkhabis",
    searchTerms: ["هفت کثیف", "هفت خبیث", "هفت‌تایی", "crazy eights"],
    categories: ["cards"],
    order: 8,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "headfootball",
    categories: ["arcade"],
    order: 25,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "hex",
    categories: ["board"],
    order: 33,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "hillbike",
    categories: ["arcade"],
    order: 27,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "hokm",
    categories: ["cards"],
    order: 6,
    seats: [4, 4],
    modes: "quick bot room",
  },
  {
    id: "kiteflight",
    categories: ["arcade"],
    order: 36,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "ludo",
    categories: ["board", "dice"],
    order: 2,
    showcase: 2,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "magnetworks",
    categories: ["puzzle"],
    order: 37,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "match3",
    categories: ["puzzle"],
    order: 23,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "math24",
    categories: ["puzzle"],
    order: 31,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "memorymatch",
    categories: ["puzzle"],
    order: 18,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "minesweeper",
    categories: ["puzzle"],
    order: 14,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "zedad",
    searchTerms: ["قنات", "آب", "جوی", "آبیاری", "qanat", "irrigation"],
    categories: ["board"],
    order: 35,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "monopoly",
    categories: ["board", "dice"],
    order: 42,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "morris",
    categories: ["board"],
    order: 21,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "othello",
    searchTerms: ["ریورسی", "reversi"],
    categories: ["board"],
    order: 20,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "pool",
    categories: ["sports"],
    order: 4,
    showcase: 4,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "quoridor",
    categories: ["board"],
    order: 30,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "railkeeper",
    categories: ["puzzle", "arcade"],
    order: 38,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "rps",
    categories: ["dice"],
    order: 11,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "snake",
    categories: ["arcade"],
    order: 15,
    seats: [1, 1],
    modes: "solo",
  },
  {
    id: "snakesladders",
    categories: ["board", "dice"],
    order: 9,
    showcase: 6,
    seats: [2, 4],
    modes: "quick bot room local",
  },
  {
    id: "snooker",
    categories: ["sports"],
    order: 5,
    showcase: 5,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "sudoku",
    categories: ["puzzle"],
    order: 12,
    showcase: 8,
    seats: [2, 2],
    modes: "quick bot room local solo",
  },
  {
    id: "tictactoe",
    categories: ["board"],
    order: 10,
    showcase: 7,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "tilepairs",
    categories: ["puzzle"],
    order: 29,
    seats: [2, 2],
    modes: "quick bot room solo",
  },
  {
    id: "towers",
    categories: ["board"],
    order: 34,
    seats: [2, 2],
    modes: "quick bot room local",
  },
  {
    id: "wobblytower",
    categories: ["arcade"],
    order: 40,
    seats: [2, 2],
    modes: "quick bot room local",
  },
];

/**
 * Fills in defaults and derived fields. For example, `codepegs` with `modes: "solo"` becomes an
 * entry with `solo` true, `bot` and `online` false, `showcase` 0, `catalogOrder` 41 and the
 * picture `codepegs.webp`.
 */
function entryOf(row: Row): CatalogEntry {
  const modes = row.modes.split(" ") as GameMode[];
  const [min, max] = row.seats;
  // The optional fields are spread in, so a row without `searchTerms` or `counts` yields an entry
  // without that key rather than one set to undefined.
  return {
    id: row.id,
    names: GAME_NAMES[row.id]!,
    ...(row.searchTerms && { searchTerms: row.searchTerms }),
    artwork: `${row.id}.webp`,
    hubKey: hubKeyOf(row.id),
    categories: row.categories,
    showcase: row.showcase ?? 0,
    catalogOrder: row.order,
    players: { min, max, ...(row.counts && { counts: row.counts }) },
    modes,
    solo: modes.includes("solo"),
    bot: modes.includes("bot"),
    online: modes.includes("quick"),
  };
}

/**
 * Built once when the module loads. The lists and the map below hold these same entry objects, not
 * copies.
 */
export const gameCatalog: readonly CatalogEntry[] = ROWS.map(entryOf);

/**
 * For finding a game by its id; an unknown id gives undefined. If two rows had the same id, the
 * later one would win here, while `gameCatalog` would keep both.
 */
export const catalogGames: ReadonlyMap<string, CatalogEntry> = new Map(
  gameCatalog.map((game) => [game.id, game]),
);

/**
 * Game ids from outside, such as addresses, saves and responses, must be checked against this list.
 */
export const GAME_IDS: readonly string[] = gameCatalog.map((game) => game.id);

/**
 * Chosen by the planned modes, so a game can be in this list before its solo module exists.
 * `isBuilt` tells whether it can be played.
 */
export const soloGames = gameCatalog.filter((game) => game.solo);
/** Not used by the application itself; part of the interface for other modules. */
export const botGames = gameCatalog.filter((game) => game.bot);

/** The possible table sizes of this game. */
export function seatCountsOf({ players }: CatalogEntry): readonly number[] {
  // An explicit list takes precedence over the range. Otherwise the range is counted out: `ludo`
  // with 2 to 4 gives length 3 and so 2, 3, 4, while `hokm` with 4 to 4 gives just 4.
  if (players.counts) return players.counts;
  return Array.from({ length: players.max - players.min + 1 }, (_, index) => players.min + index);
}
