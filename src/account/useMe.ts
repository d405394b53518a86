import { useCallback, useSyncExternalStore } from "react";
import { userChannelHook } from "@/core/realtime/userChannelHook";
import { useRecoveredRead } from "@/core/requests/useRecoveredRead";
import type { CurrentUser } from "@/domain/people";
import { ensureMe, freshMe, peekMe, reloadMe, subscribeMe } from "./currentUser";

/** The signed-in user, or null if unknown. Reloads data older than half a minute. */
export function useMe(): { me: CurrentUser | null; reload(): Promise<number> } {
  const me = useKnownMe();
  useRecoveredRead(freshMe);
  return { me, reload: useCallback(() => reloadMe(), []) };
}

/** The signed-in user if known, without loading. For components that appear many times. */
export function useKnownMe(): CurrentUser | null {
  return useSyncExternalStore(subscribeMe, peekMe, () => null);
}

/** Subscribes to the signed-in user's own channel. */
export const useUserChannel = userChannelHook(ensureMe);
