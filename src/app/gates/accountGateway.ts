import { accessClassOf } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import type { AppLocation } from "@/navigation/memoryHistory";
import type { SignInState } from "@/navigation/signInState";

export interface Visitor {
  signedIn: boolean;
  /** Has finished sign-up by choosing a name. */
  registered: boolean;
  /** The server ended the session, and the player does not know yet. */
  sessionEnded: boolean;
  /** Key of the location at which a member was seen last. */
  memberAt: string | null;
  /** Signs in right now, in the sheet over the screen. */
  signingIn: boolean;
  offline: boolean;
}

export type Passage =
  | { kind: "open" }
  | { kind: "redirect"; to: string; state?: SignInState }
  /** The screen waits behind the sign-in sheet and reads nothing. */
  | { kind: "behindSheet" }
  | { kind: "offline" }
  /** Whether sign-up was finished has to be asked. */
  | { kind: "check" };

/** Who may see the screen at a location, and what happens to the others. */
export function passageOf(visitor: Visitor, location: AppLocation): Passage {
  if (visitor.registered) return { kind: "open" };
  if (visitor.signedIn) {
    if (visitor.signingIn) return { kind: "behindSheet" };
    return { kind: visitor.offline ? "offline" : "check" };
  }
  if (visitor.sessionEnded) return toSignIn(location, { ended: true });
  if (accessClassOf(location.pathname) !== "account") return { kind: "open" };
  // Who has just signed out wants to be out, not to be asked in again.
  if (visitor.memberAt === location.key) return { kind: "redirect", to: paths.home };
  return toSignIn(location);
}

/** Leads to the sign-in screen, and from there back to this location. */
function toSignIn(location: AppLocation, more: Pick<SignInState, "ended"> = {}): Passage {
  const { pathname, search, hash } = location;
  return {
    kind: "redirect",
    to: paths.login,
    state: { from: { pathname, search, hash }, ...more },
  };
}
