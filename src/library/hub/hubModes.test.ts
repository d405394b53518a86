/*
 * Checks how hubModesOf groups and orders modes for guests and members, and when it recommends
 * one. Each case starts from an open, ranked game and a signed-in viewer, and overrides only what
 * it is about.
 */
import { describe, expect, it } from "vitest";
import type { GameMode } from "@/catalog/games";
import type { GameAvailability } from "@/catalog/online/gameProfile";
import { hubModesOf } from "./hubModes";

const OPEN = { available: true, matchmaking: true, ranked: true, status: "open" };

/**
 * Later spreads win, so an override such as { ranked: false } leaves the other defaults in place.
 */
function offer(modes: GameMode[], viewer = {}, availability: Partial<GameAvailability> = {}) {
  const game = { modes, availability: { ...OPEN, ...availability } };
  return hubModesOf(game, { signedIn: true, playing: false, ...viewer });
}

describe("the ways to play on a game's page", () => {
  // Deliberately not in display order: the expected lists show that the order does not come from
  // the game.
  const everything: GameMode[] = ["quick", "bot", "room", "local", "solo"];
  const visitor = { signedIn: false };

  it("guests see modes without an account first", () => {
    expect(offer(everything, visitor)).toEqual({
      device: ["bot", "solo", "local"],
      ranked: ["quick"],
      casual: ["room"],
      primary: "bot",
    });
    expect(offer(["bot", "local"], visitor)).toMatchObject({ ranked: [], casual: [] });
  });

  it("members see the ranked match first, and each mode once", () => {
    expect(offer(everything)).toEqual({
      device: [],
      ranked: ["quick"],
      casual: ["solo", "bot", "room", "local"],
      primary: "quick",
    });
    // Without ranking, the quick match moves to the casual group but still comes first.
    expect(offer(everything, {}, { ranked: false })).toMatchObject({
      ranked: [],
      casual: ["quick", "solo", "bot", "room", "local"],
    });
  });

  it("recommends nothing if a match is unfinished or the game is closed", () => {
    // Either condition is enough to remove the recommendation, for members and guests alike.
    expect(offer(everything, { playing: true }).primary).toBeNull();
    expect(offer(everything, visitor, { available: false }).primary).toBeNull();
  });
});
