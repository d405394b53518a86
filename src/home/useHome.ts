import { useMemo } from "react";
import { type MyMatchesState, useMyMatches } from "@/account/myMatches";
import type { GameCard } from "@/catalog/gameCard";
import { type GamesState, useGameCards } from "@/catalog/online/useGames";
import { useWaitingCounts, type WaitingCounts } from "@/catalog/online/waitingCounts";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useLookAgain } from "@/core/useLookAgain";
import { useLanguage } from "@/i18n/useFormats";
import { libraryCards } from "@/library/list/libraryCards";
import {
  type OfflineReadiness,
  readinessOf,
  useOfflineReadiness,
} from "@/library/list/useOfflineReadiness";
import { type DeviceActivities, useDeviceActivity } from "@/progress/deviceActivity";
import { SAVED_SLOTS } from "@/progress/savedSlots";
import { type HomePicks, homePicks } from "./heroPick";
import { useSteadyPicks } from "./steadyPicks";
import { useIsLate } from "./useIsLate";

export interface Home extends HomePicks {
  offline: boolean;
  /** Pages of games cannot be had. */
  deviceOnly: boolean;
  signedIn: boolean;
  /** What to do first is still being looked up. */
  heroBusy: boolean;
  /** So are the other games. */
  railBusy: boolean;
  games: Omit<GamesState, "profiles" | "byId">;
  history: MyMatchesState;
  waiting: WaitingCounts;
  readiness: OfflineReadiness;
}

/** Nobody waits longer to go on with a game of their own phone. */
const HISTORY_MS = 1500;

/** What home knows of the player and of the games that can be played here and now. */
export function useHome(day: number): Home {
  const offline = useOffline();
  const token = useSessionToken();
  const signedIn = token !== null;
  const { cards: served, ...games } = useGameCards();
  const history = useMyMatches();
  const activity = useDeviceActivity(SAVED_SLOTS);
  const readiness = useOfflineReadiness(offline, offline);
  const cards = useOfferedCards(served, activity, offline ? readiness : null);
  const isLate = useIsLate(HISTORY_MS);
  // A table on the server cannot be gone back to now.
  const matches = useMemo(
    () => (history.matches && offline ? { ...history.matches, active: [] } : history.matches),
    [history.matches, offline],
  );
  const newest = useMemo(
    () => homePicks(cards, matches, activity, day),
    [cards, matches, activity, day],
  );
  const awaitsHistory = history.loading && !offline && !isLate;
  const awaitsFiles = offline && Object.keys(readiness.bot).length === 0;
  const picks = useSteadyPicks(newest, !awaitsHistory && !awaitsFiles, `${offline} ${token}`);
  useLookAgain(picks.hero.kind === "table", history.reload);
  return {
    ...picks,
    offline,
    deviceOnly: offline || (games.failed && served.length === 0),
    signedIn,
    heroBusy: awaitsHistory || (awaitsFiles && picks.hero.kind !== "saved"),
    railBusy: awaitsHistory || awaitsFiles,
    games,
    history,
    waiting: useWaitingCounts(signedIn && !offline),
    readiness,
  };
}

/** All games, each with whether it can be played now; `readiness` is given where only files count. */
function useOfferedCards(
  served: readonly GameCard[],
  activity: DeviceActivities,
  readiness: OfflineReadiness | null,
): readonly GameCard[] {
  const language = useLanguage();
  return useMemo(() => {
    const known = libraryCards(language, served.length > 0 ? served : undefined);
    return known.map((card) => {
      if (readiness) {
        // Who has played a game here has its files, unless the device says otherwise.
        const likely = activity.get(card.id)?.resume !== undefined;
        return { ...card, available: readinessOf(readiness, card) ?? likely };
      }
      if (card.available !== undefined) return card;
      return { ...card, available: !card.coming, popularity: card.catalogOrder };
    });
  }, [language, served, activity, readiness]);
}
