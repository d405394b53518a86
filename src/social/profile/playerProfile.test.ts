/*
 * Checks that readPlayerProfile fills the gaps of a sparse answer and keeps the values of a full
 * one. Both tests spread the same card into the answer.
 */
import { expect, it } from "vitest";
import { readPlayerProfile } from "./playerProfile";

const card = {
  publicId: "abc123",
  name: "او",
  username: "u",
  avatarUrl: null,
  camp: 2,
  summit: false,
};

it("reads a player without matches, and the fields that guests get", () => {
  // The ranks are an empty list here, while the second test gives them as an object keyed by game
  // id.
  const standing = { level: 1, levelProgress: 0, xp: 0, ranks: [], ascent: null };
  const profile = readPlayerProfile({ ...card, bio: null, standing, games: [] });
  expect(profile).toMatchObject({ ...card, standing: { level: 1, ranks: {} }, games: [] });
  // The answer has none of these three fields, so the reader itself has to supply the values.
  expect(profile).toMatchObject({ friendship: "none", stats: null, honor: null });
});

it("keeps a player's games and ranks", () => {
  const games = [{ gameId: "hex", games: 4, wins: 3, winRate: 75 }];
  const hex = {
    tier: "gold",
    provisional: false,
    points: 900,
    next: { tier: "diamond", at: 1000 },
  };
  const answer = {
    ...card,
    friendship: "pending_in",
    games,
    stats: { games: 4, wins: 3, winRate: 75 },
  };
  const profile = readPlayerProfile({ ...answer, standing: { ranks: { hex } } });
  expect(profile).toMatchObject({ ...answer, standing: { ranks: { hex } } });
});
