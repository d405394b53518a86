import { useCallback, useSyncExternalStore } from "react";
import { userChannelHook } from "@/core/realtime/userChannelHook";
import { useRecoveredRead } from "@/core/requests/useRecoveredRead";
import type { CurrentUser } from "@/domain/people";
import { ensureMe, freshMe, peekMe, reloadMe, subscribeMe } from "./currentUser";

/** The signed-in user, null while unknown; read again when what is held is half a minute old. */
export function useMe(): { me: CurrentUser | null; reload(): Promise<number> } {
  const me = useKnownMe();
  useRecoveredRead(freshMe);
  return { me, reload: useCallback(() => reloadMe(), []) };
}

/** The signed-in user as far as known, for the many small parts of a screen that reads them. */
export function useKnownMe(): CurrentUser | null {
  return useSyncExternalStore(subscribeMe, peekMe, () => null);
}

/** Follows the channel on which the server tells the signed-in user what concerns them. */
export const useUserChannel = userChannelHook(ensureMe);
