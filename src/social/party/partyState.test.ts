/*
 * Checks the two pure functions behind the party screens, `withParty` and `orderPartyGames`, with
 * minimal objects and without rendering or requests.
 */
import { expect, it } from "vitest";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { orderPartyGames } from "./orderPartyGames";
import type { Party } from "./party";
import { NO_PARTY, withParty } from "./partyState";

/**
 * The cast is enough because `withParty` looks only at `id` and `version`.
 */
const party = (id: string, version: number) => ({ id, version }) as Party;

it("ignores older versions of the same party, but accepts any other party", () => {
  const held = withParty(NO_PARTY, party("a", 7));
  // `toBe` demands the very same object, so an ignored update causes no new state.
  expect(withParty(held, party("a", 6))).toBe(held);
  // Version 2 is lower than 7 but belongs to another party, so the two aren't compared.
  expect(withParty(held, party("b", 2))).toMatchObject({ party: { id: "b" } });
  expect(withParty(held, null)).toMatchObject({ party: null });
});

it("sorts games: recently played ones, then pinned ones, then popular ones", () => {
  const game = (id: string, popularity: number | null, modes = ["room"], available = true) =>
    ({ id, popularity, modes, availability: { available } }) as unknown as GameProfile;
  const games = [
    game("unknown", null),
    game("popular", 1),
    game("pinned", 9),
    game("recent", 8),
    game("closed", 2, ["room"], false),
    game("alone", 3, ["solo"]),
  ];
  // "recent" is in both lists and must still come first; "closed" and "alone" must drop out.
  const order = orderPartyGames(games, ["recent"], ["pinned", "recent"]);
  expect(order.map(({ id }) => id)).toEqual(["recent", "pinned", "popular", "unknown"]);
});
