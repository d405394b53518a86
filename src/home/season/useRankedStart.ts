import type { MyMatchesState } from "@/account/myMatches";
import { useGameNames, useGames } from "@/catalog/online/useGames";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { lateJourney } from "@/offline/journey/lateJourney";
import { missionDestination } from "@/season/missionDestination";

/** The way to a ranked match. */
export interface RankedStart {
  onStart(): void;
  disabled: boolean;
  /** Which game it leads to, or why it leads nowhere; null while that is not known. */
  description: string | null;
}

const ANY_GAME = { destination: { gameId: null } };

export function useRankedStart(history: MyMatchesState): RankedStart {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const offline = useOffline();
  const games = useGames();
  const nameOf = useGameNames();
  const destination = missionDestination(ANY_GAME, games.profiles, history.matches);
  const isUnknown = games.loading || games.failed || history.loading || history.failed;

  const describe = () => {
    if (isUnknown) return null;
    if (!destination) return t("economy.streak.gameUnavailable");
    const key = destination.advances ? "landing.rankedGame" : "landing.finishCurrent";
    return t(key, { game: nameOf(destination.gameId) });
  };
  return {
    disabled: offline || isUnknown || !destination,
    description: describe(),
    onStart() {
      if (!destination) return;
      lateJourney.use((journey) => journey.tap("home_ranked"));
      navigate(destination.path);
    },
  };
}
