import { type Account, type Accounts, cardOf, createAccounts } from "./accounts";
import type { Platform } from "./routeGroup";

/** Friendships, friend requests and blocks. */
export interface Friendships {
  /**
   * Keyed by `<publicId> <publicId>`: the first player's relation to the second. Friends have one
   * in each direction.
   */
  bonds: Map<string, Bond>;
  accounts: Accounts;
}

type Bond = "asked" | "friend" | "blocked";

export type Relationship = "self" | "none" | "pending_in" | "pending_out" | "friends" | "blocked";

export function createFriendships(platform: Platform): Friendships {
  return { bonds: new Map(), accounts: platform.part(createAccounts) };
}

export function bondOf({ bonds }: Friendships, from: Account, to: Account): Bond | undefined {
  return bonds.get(`${from.publicId} ${to.publicId}`);
}

export function setBond({ bonds }: Friendships, from: Account, to: Account, bond?: Bond): void {
  const key = `${from.publicId} ${to.publicId}`;
  if (bond) bonds.set(key, bond);
  else bonds.delete(key);
}

/**
 * The first player's relation to the second. Doesn't reveal that the second has blocked the first.
 */
export function relationship(friendships: Friendships, me: Account, them: Account): Relationship {
  if (me === them) return "self";
  const mine = bondOf(friendships, me, them);
  if (mine === "blocked") return "blocked";
  if (mine === "friend") return "friends";
  if (mine === "asked") return "pending_out";
  return bondOf(friendships, them, me) === "asked" ? "pending_in" : "none";
}

/** Whether either player has blocked the other. */
export function isBlocked(friendships: Friendships, one: Account, other: Account): boolean {
  return [bondOf(friendships, one, other), bondOf(friendships, other, one)].includes("blocked");
}

export function accountsWith(friendships: Friendships, me: Account, wanted: Relationship) {
  return [...friendships.accounts.byPublicId.values()].filter(
    (them) => relationship(friendships, me, them) === wanted,
  );
}

/** Players whose messages this player doesn't want to see in any chat. */
export function hiddenFrom(friendships: Friendships, me: Account): string[] {
  return accountsWith(friendships, me, "blocked").map(({ publicId }) => publicId);
}

export function friendsOverview(friendships: Friendships, me: Account) {
  const cards = (standing: Relationship) => accountsWith(friendships, me, standing).map(cardOf);
  return {
    friends: cards("friends"),
    incoming: cards("pending_in"),
    outgoing: cards("pending_out"),
    blocked: cards("blocked"),
  };
}
