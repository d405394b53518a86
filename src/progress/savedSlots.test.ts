/*
 * Compares the list of save slots with the game catalog and its seat counts, and checks that every
 * game has artwork, so that a game added to one list but not the others is noticed.
 */
import { expect, it } from "vitest";
import { gameCatalog } from "@/catalog/games";
import { BOT_SEAT_COUNTS, LOCAL_SEAT_COUNTS } from "@/catalog/seatCounts";
import { setLanguage } from "@/i18n/translation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { SAVED_SLOTS, SLOT_GAME_IDS } from "./savedSlots";

it("every table on this device has its own slot", () => {
  const seatsIn = (gameId: string, mode: string) =>
    SAVED_SLOTS.filter((slot) => slot.gameId === gameId && slot.mode === mode).map(
      ({ seats }) => seats,
    );
  for (const { id, solo } of gameCatalog) {
    // The order of the seat counts has to match as well. A game without an entry must have no
    // slots, and the id names the game if the check fails.
    expect(seatsIn(id, "bot"), id).toEqual(BOT_SEAT_COUNTS[id] ?? []);
    expect(seatsIn(id, "local"), id).toEqual(LOCAL_SEAT_COUNTS[id] ?? []);
    expect(seatsIn(id, "solo"), id).toEqual(solo ? [1] : []);
  }
  expect(SLOT_GAME_IDS["tarnivo.solo.sudoku.daily"]).toBe("sudoku");
});

it("every game has pictures of its own, and an unknown one borrows them", () => {
  const icons = gameCatalog.map((game) => gameArtwork(game.artwork, "icon"));
  // A set drops duplicates, so two games sharing an icon would make it smaller than the catalog.
  expect(new Set(icons).size).toBe(gameCatalog.length);
  expect(gameArtwork("nosuchgame.webp", "icon")).toBe(gameArtwork("chess.webp", "icon"));
  expect(gameArtwork("nosuchgame.webp", "guide")).toEqual({});
});

it("a game's cover shows the digits of the language on screen", () => {
  // Relies on the language that is active at the start. The switch to English below isn't undone,
  // so a test that needs the initial language belongs above this one.
  expect(gameArtwork("sudoku.webp", "icon")).toContain("-icon-fa-");
  setLanguage("en");
  expect(gameArtwork("sudoku.webp", "icon")).toContain("-icon-en-");
});
