/*
 * Hooks that re-render a component when the session token or its sign-up state changes.
 */
import { useSyncExternalStore } from "react";
import { useStore } from "../useStore";
import { registration } from "./registration";
import { sessionToken } from "./sessionToken";

export function useSessionToken(): string | null {
  return useStore(sessionToken);
}

export function useTokenRegistered(token: string | null): boolean {
  // Yields a boolean, so notifications that leave it unchanged cause no re-render.
  const read = () => registration.isRegistered(token);
  return useSyncExternalStore(registration.subscribe, read, read);
}
