import { randomUUID } from "node:crypto";
import type { Account } from "./accounts";
import { serverClock } from "./clock";
import { refuse } from "./routeGroup";

/** Accounts that were recently verified by a code, keyed by the token that proves it. */
export type Authorizations = Map<string, { account: Account; expires: number }>;

const LIFE_SECONDS = 600;

export function createAuthorizations(): Authorizations {
  return new Map();
}

export function authorize(authorizations: Authorizations, account: Account) {
  const authorization = randomUUID();
  const expires = serverClock.now() + LIFE_SECONDS * 1000;
  authorizations.set(authorization, { account, expires });
  return { authorization, expiresIn: LIFE_SECONDS };
}

/** Refuses the call without a valid, recent token. */
export function needAuthorization(
  authorizations: Authorizations,
  account: Account,
  { authorization }: Record<string, unknown>,
): void {
  const held = authorizations.get(String(authorization));
  const holds = held?.account === account && held.expires > serverClock.now();
  if (!holds) refuse(403, { error: "auth.proof.required" });
}
