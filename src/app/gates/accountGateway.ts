import { accessClassOf } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import type { AppLocation } from "@/navigation/memoryHistory";
import type { SignInState } from "@/navigation/signInState";

export interface Visitor {
  signedIn: boolean;
  /** Has finished sign-up by choosing a name. */
  registered: boolean;
  /** The server has ended the session, and the player hasn't been told yet. */
  sessionEnded: boolean;
  /** Key of the location at which the visitor was last signed in. */
  memberAt: string | null;
  /** Is signing in now, in the sheet above the screen. */
  signingIn: boolean;
  offline: boolean;
}

export type Passage =
  | { kind: "open" }
  | { kind: "redirect"; to: string; state?: SignInState }
  /** The screen is hidden behind the sign-in sheet and makes no requests. */
  | { kind: "behindSheet" }
  | { kind: "offline" }
  /** The server must be asked whether sign-up was finished. */
  | { kind: "check" };

/** Decides who can see the screen at a location, and where others are redirected. */
export function passageOf(visitor: Visitor, location: AppLocation): Passage {
  if (visitor.registered) return { kind: "open" };
  if (visitor.signedIn) {
    if (visitor.signingIn) return { kind: "behindSheet" };
    return { kind: visitor.offline ? "offline" : "check" };
  }
  if (visitor.sessionEnded) return toSignIn(location, { ended: true });
  if (accessClassOf(location.pathname) !== "account") return { kind: "open" };
  // After signing out, don't ask to sign in again.
  if (visitor.memberAt === location.key) return { kind: "redirect", to: paths.home };
  return toSignIn(location);
}

/** Redirects to the sign-in, which returns to this location. */
function toSignIn(location: AppLocation, more: Pick<SignInState, "ended"> = {}): Passage {
  const { pathname, search, hash } = location;
  return {
    kind: "redirect",
    to: paths.login,
    state: { from: { pathname, search, hash }, ...more },
  };
}
