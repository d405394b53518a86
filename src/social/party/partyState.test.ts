import { expect, it } from "vitest";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { orderPartyGames } from "./orderPartyGames";
import type { Party, PartyMessage } from "./party";
import { NO_PARTY, withMessage, withMessages, withParty } from "./partyState";

const party = (id: string, version: number) => ({ id, version }) as Party;
const line = (id: number, publicId: string | null = "FRIEND") =>
  ({ id, user: { publicId } }) as PartyMessage;
const idsOf = ({ messages }: { messages: readonly PartyMessage[] }) => messages.map(({ id }) => id);

it("takes no older record of the same party, and any record of another", () => {
  const held = withMessage(withParty(NO_PARTY, party("a", 7)), line(1));
  expect(withParty(held, party("a", 6))).toBe(held);
  expect(idsOf(withParty(held, party("a", 7)))).toEqual([1]);
  expect(withParty(held, party("b", 2))).toMatchObject({ party: { id: "b" }, messages: [] });
  expect(withParty(held, null)).toMatchObject({ party: null, messages: [] });
});

it("shows each line once and in order, but none of hidden players", () => {
  const live = withMessage(withMessage(NO_PARTY, line(4)), line(4));
  const read = withMessages(live, [line(1), line(2, "BLOCKED"), line(3, null)], ["BLOCKED"]);
  expect(idsOf(read)).toEqual([1, 3, 4]);
  expect(withMessage(read, line(5, "BLOCKED"))).toBe(read);
});

it("offers what was played lately, then what is pinned, then what others play", () => {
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
  const order = orderPartyGames(games, ["recent"], ["pinned", "recent"]);
  expect(order.map(({ id }) => id)).toEqual(["recent", "pinned", "popular", "unknown"]);
});
