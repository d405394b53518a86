import { useCallback } from "react";
import { type SignInRequest, useGuestGate } from "./guestGate";
import { splitAddress } from "./memoryHistory";
import { useAppHistory } from "./router";
import type { SignInState } from "./signInState";

const LOGIN_PATH = "/login";

/** Asks for sign-in: in a sheet where one can be opened, else on the sign-in screen. */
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

/** Leads to the sign-in screen, and from there back to this one. */
export function useLoginRedirect(): () => void {
  const history = useAppHistory();
  return useCallback(() => {
    const { pathname, search, hash } = history.current().location;
    const state: SignInState = { from: { pathname, search, hash } };
    history.replace(LOGIN_PATH, state);
  }, [history]);
}
