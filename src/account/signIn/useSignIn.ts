import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { useGoogleSignIn } from "@/account/sessions/useGoogleSignIn";
import { useStore } from "@/core/useStore";
import { useUpdateHold } from "@/core/useUpdate";
import { createSignIn, type SignInEvents } from "./signIn";
import type { SignInFields } from "./signInForm";

/** One sign-in, for as long as its screen stands. */
export function useSignIn(events: SignInEvents) {
  const latest = useRef(events);
  useLayoutEffect(() => {
    latest.current = events;
  });
  const [flow] = useState(() =>
    createSignIn({
      onAuthenticated: () => latest.current.onAuthenticated(),
      onSignedOut: () => latest.current.onSignedOut(),
      onSessionReplaced: () => latest.current.onSessionReplaced?.(),
    }),
  );
  useEffect(() => flow.begin(), [flow]);
  const state = useStore(flow.state);
  const google = useGoogleSignIn();
  useUpdateHold(google.busy || hasBegun(state));
  return { flow, state, google };
}

/** Something is typed or under way that a reload would lose. */
function hasBegun(state: SignInFields): boolean {
  const { busy, resuming, phone, email, target, naming, googleProof } = state;
  return busy || resuming || naming || Boolean(phone || email || target || googleProof);
}
