import { useEffect } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { useOffline } from "@/core/connection/connectivityContext";
import { CACHE_FRESH_MS } from "@/core/requests/readCache";
import { useSessionToken } from "@/core/session/useSession";
import { useStore } from "@/core/useStore";
import { type SavedGamesState, savedGames } from "./savedGames";

export interface SavedGamesView extends SavedGamesState {
  offline: boolean;
  signedIn: boolean;
  reload(): void;
  set(gameId: string, saved: boolean): Promise<boolean>;
}

/**
 * The account's pinned games. Reads them again when the screen opens or the page becomes visible.
 */
export function useSavedGames(): SavedGamesView {
  const state = useStore(savedGames);
  const token = useSessionToken();
  const offline = useOffline();

  // biome-ignore lint/correctness/useExhaustiveDependencies: reads again for another session, which has its own list.
  useEffect(() => {
    if (!offline) void savedGames.read(CACHE_FRESH_MS);
  }, [token, offline]);
  useEffect(() => onBecomeVisible(reload), []);

  const set = (gameId: string, saved: boolean) =>
    offline ? Promise.resolve(false) : savedGames.set(gameId, saved);
  return { ...state, offline, signedIn: token !== null, reload, set };
}

function reload(): void {
  void savedGames.read();
}
