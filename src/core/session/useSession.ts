import { useSyncExternalStore } from "react";
import { useStore } from "../useStore";
import { registration } from "./registration";
import { sessionToken } from "./sessionToken";

/** The bearer token of who is signed in, or null. */
export function useSessionToken(): string | null {
  return useStore(sessionToken);
}

/** Whether the session of this token has finished sign-up. */
export function useTokenRegistered(token: string | null): boolean {
  const read = () => registration.isRegistered(token);
  return useSyncExternalStore(registration.subscribe, read, read);
}
