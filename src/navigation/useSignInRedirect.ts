import { useCallback } from "react";
import { type SignInRequest, useGuestGate } from "./guestGate";
import { splitAddress } from "./memoryHistory";
import { useAppHistory } from "./router";
import type { SignInState } from "./signInState";

const LOGIN_PATH = "/login";

/**
 * Asks the visitor to sign in: in a sheet if the gate's provider is mounted, else on the sign-in
 * screen.
 */
export function useSignInRedirect(): (destination: string, request?: SignInRequest) => void {
  const history = useAppHistory();
  const gate = useGuestGate();
  return useCallback(
    (destination, request = {}) => {
      if (gate) return gate.open(destination, request);
      const { reason = "generic" } = request;
      const state: SignInState = { from: splitAddress(destination), reason };
      history.replace(LOGIN_PATH, state);
    },
    [history, gate],
  );
}

/** Opens the sign-in screen, which leads back to the current screen. */
export function useLoginRedirect(): () => void {
  const history = useAppHistory();
  return useCallback(() => {
    const { pathname, search, hash } = history.current().location;
    const state: SignInState = { from: { pathname, search, hash } };
    history.replace(LOGIN_PATH, state);
  }, [history]);
}
