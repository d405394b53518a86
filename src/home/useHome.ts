import { useMemo } from "react";
import { type MyMatchesState, useMyMatches } from "@/account/myMatches";
import type { GameCard } from "@/catalog/gameCard";
import { type GamesState, useGameCards } from "@/catalog/online/useGames";
import { useWaitingCounts, type WaitingCounts } from "@/catalog/online/waitingCounts";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useRepeatedCheck } from "@/core/useRepeatedCheck";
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
  /** Pages of games aren't available, only tables on this device. */
  deviceOnly: boolean;
  signedIn: boolean;
  /** The main suggestion is still loading. */
  heroBusy: boolean;
  /** The list of games is still loading. */
  railBusy: boolean;
  games: Omit<GamesState, "profiles" | "byId">;
  history: MyMatchesState;
  waiting: WaitingCounts;
  readiness: OfflineReadiness;
}

/** Maximum time to wait for the match history before suggesting a game on this device. */
const HISTORY_MS = 1500;

/** Everything the home screen needs about the player and the available games. */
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
  // Online matches can't be resumed while offline.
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
  useRepeatedCheck(picks.hero.kind === "table", history.reload);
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

/** All games with their availability. `readiness` is given if only downloaded games count. */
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
        // If the player has an unfinished game here, its files are probably cached.
        const likely = activity.get(card.id)?.resume !== undefined;
        return { ...card, available: readinessOf(readiness, card) ?? likely };
      }
      if (card.available !== undefined) return card;
      return { ...card, available: !card.coming, popularity: card.catalogOrder };
    });
  }, [language, served, activity, readiness]);
}
