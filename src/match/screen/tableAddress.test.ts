/*
 * Checks which table or redirect comes out of a URL's parts, for bot games and for local ones. The
 * table of cases uses `toMatchObject`, so each row lists just the fields that it is about.
 */
import { expect, it } from "vitest";
import { readLocalAddress } from "./localAddress";
import { readBotAddress } from "./tableAddress";

/**
 * Must pass `isSavedPosition`, or the case "a level" would get null instead of this object.
 */
const startOver = { key: "k".repeat(36), seq: 2 };

// Bots don't include the player: "3" means 4 seats, and "2" means 3 seats, which this game lacks.
// "one" becomes NaN, which is not among the seat counts either.
it.each([
  ["the smallest table", { gameId: "chaharbarg" }, { seats: 2 }],
  ["a table of four", { gameId: "chaharbarg", bots: "3" }, { seats: 4 }],
  [
    "a size that the game has not",
    { gameId: "chaharbarg", bots: "2" },
    { redirectTo: "/g/chaharbarg" },
  ],
  ["no number", { gameId: "chess", bots: "one" }, { redirectTo: "/g/chess" }],
  ["a game without bots", { gameId: "snake" }, { redirectTo: "/solo" }],
  ["no game at all", { gameId: "constructor" }, { redirectTo: "/solo" }],
  ["a level", { gameId: "chess", bots: "1", level: "easy" }, { level: "easy", startOver }],
  [
    "an unknown level",
    { gameId: "chess", bots: "1", level: "hard" },
    { level: null, startOver: null },
  ],
  [
    "a game of pure luck",
    { gameId: "snakesladders", bots: "1", level: "easy" },
    { startOver: null },
  ],
])("parses an address with %s", (_name, params, table) => {
  expect(readBotAddress(params as Record<string, string>, { startOver }, false)).toMatchObject(
    table,
  );
});

// Being offline changes where a refused address leads, not which tables open: 3 seats for ludo
// still give a table.
it("returns to the offline games if the game's page needs a network", () => {
  expect(readLocalAddress({ gameId: "hokm", players: "4" }, true)).toEqual({ redirectTo: "/solo" });
  expect(readLocalAddress({ gameId: "ludo", players: "3" }, true)).toMatchObject({ seats: 3 });
});
