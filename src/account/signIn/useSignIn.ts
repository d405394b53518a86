/*
 * Binds one sign-in flow to the component that shows it. The flow is created once and reaches the
 * current events and journey through a ref, so later renders can replace both without restarting
 * it. Its state is read from its store, and that state also decides whether an update is held
 * back.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { useGoogleSignIn } from "@/account/sessions/useGoogleSignIn";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import { createSignIn, type SignInEvents, signInWorld } from "./signIn";
import type { SignInFields } from "./signInForm";
import { useAuthJourney } from "./useAuthJourney";

export function useSignIn(events: SignInEvents, context: "page" | "sheet") {
  const journey = useAuthJourney(context);
  const latest = useRef({ events, journey });
  useLayoutEffect(() => {
    latest.current = { events, journey };
  });
  const [flow] = useState(() =>
    createSignIn(
      {
        onAuthenticated: () => latest.current.events.onAuthenticated(),
        onSignedOut: () => latest.current.events.onSignedOut(),
        // This handler is optional, so a missing one is skipped.
        onSessionReplaced: () => latest.current.events.onSessionReplaced?.(),
      },
      {
        ...signInWorld(),
        journey: {
          observe: (...seen) => latest.current.journey.observe(...seen),
          header: () => latest.current.journey.header(),
          finish: () => latest.current.journey.finish(),
        },
      },
    ),
  );
  // What `begin` returns becomes the effect's cleanup.
  useEffect(() => flow.begin(), [flow]);
  const state = useStore(flow.state);
  const google = useGoogleSignIn();
  useUpdateHold(google.busy || hasBegun(state));
  return { flow, state, google };
}

/** Whether a reload would lose input. */
function hasBegun(state: SignInFields): boolean {
  // A single typed digit in `phone` already counts.
  const { busy, resuming, phone, email, target, naming, googleProof } = state;
  return busy || resuming || naming || Boolean(phone || email || target || googleProof);
}
