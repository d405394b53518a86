import { isRecord } from "@/core/isRecord";
import { type AddressParts, splitAddress } from "./memoryHistory";

/** Why a visitor is asked to sign in. */
export const SIGN_IN_REASONS = ["play", "rewards", "social", "generic"] as const;

export type SignInReason = (typeof SIGN_IN_REASONS)[number];

/** Navigation state of the sign-in screen. */
export interface SignInState {
  /** Where to go after signing in. */
  from: AddressParts;
  reason?: SignInReason;
  /** True if the server ended the session, false if the player signed out. */
  ended?: boolean;
}

export function signInReasonOf(state: unknown): SignInReason {
  const reason = isRecord(state) ? state.reason : null;
  return SIGN_IN_REASONS.find((known) => known === reason) ?? "generic";
}

export function isSessionEndedState(state: unknown): boolean {
  return isRecord(state) && state.ended === true;
}

/** Key of the text that explains why to sign in, or null if there is none for this destination. */
export function signInPromptKey(destination: string): string | null {
  const { pathname } = splitAddress(destination);
  if (isInvitation(pathname)) return "invite.login.body";
  if (pathname === "/live") return "auth.prompt.live";
  return /^\/watch\/[^/]+$/.test(pathname) ? "auth.prompt.watch" : null;
}

/** True for links with a friend's invitation code. */
export function isInvitation(address: string): boolean {
  return /^(\/party)?\/join\/./.test(address);
}
