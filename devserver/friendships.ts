import { type Account, type Accounts, cardOf, createAccounts } from "./accounts";
import type { Platform } from "./family";

/** Who asked whom, who is friends, who shut whom out. */
export interface Friendships {
  /** What one player holds of another, by `<publicId> <publicId>`. Friends hold it mutually. */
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

/** How the first player stands to the second; being blocked by someone does not show. */
export function relationship(friendships: Friendships, me: Account, them: Account): Relationship {
  if (me === them) return "self";
  const mine = bondOf(friendships, me, them);
  if (mine === "blocked") return "blocked";
  if (mine === "friend") return "friends";
  if (mine === "asked") return "pending_out";
  return bondOf(friendships, them, me) === "asked" ? "pending_in" : "none";
}

/** Whether either of the two has shut the other out. */
export function isBlocked(friendships: Friendships, one: Account, other: Account): boolean {
  return [bondOf(friendships, one, other), bondOf(friendships, other, one)].includes("blocked");
}

export function everyone(friendships: Friendships, me: Account, standing: Relationship) {
  return [...friendships.accounts.byPublicId.values()].filter(
    (them) => relationship(friendships, me, them) === standing,
  );
}

/** Whose lines a player does not want to see in any conversation. */
export function hiddenFrom(friendships: Friendships, me: Account): string[] {
  return everyone(friendships, me, "blocked").map(({ publicId }) => publicId);
}

export function friendsOverview(friendships: Friendships, me: Account) {
  const cards = (standing: Relationship) => everyone(friendships, me, standing).map(cardOf);
  return {
    friends: cards("friends"),
    incoming: cards("pending_in"),
    outgoing: cards("pending_out"),
    blocked: cards("blocked"),
  };
}
