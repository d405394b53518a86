import { isRecord } from "@/core/isRecord";
import { type AddressParts, splitAddress } from "./memoryHistory";

/** What a visitor signs in for. */
export const SIGN_IN_REASONS = ["play", "rewards", "social", "generic"] as const;

export type SignInReason = (typeof SIGN_IN_REASONS)[number];

/** What the sign-in screen is handed as its location's state. */
export interface SignInState {
  /** Where to go after signing in. */
  from: AddressParts;
  reason?: SignInReason;
  /** The server ended the session; the player did not sign out. */
  ended?: boolean;
}

export function signInReasonOf(state: unknown): SignInReason {
  const reason = isRecord(state) ? state.reason : null;
  return SIGN_IN_REASONS.find((known) => known === reason) ?? "generic";
}

export function isSessionEndedState(state: unknown): boolean {
  return isRecord(state) && state.ended === true;
}

/** The text that tells what a visitor signs in for; null where the destination says nothing. */
export function signInPromptKey(destination: string): string | null {
  const { pathname } = splitAddress(destination);
  if (isInvitation(pathname)) return "invite.login.body";
  if (pathname === "/live") return "auth.prompt.live";
  return /^\/watch\/[^/]+$/.test(pathname) ? "auth.prompt.watch" : null;
}

/** Whether a friend's code leads there. */
export function isInvitation(address: string): boolean {
  return /^(\/party)?\/join\/./.test(address);
}
