/*
 * Derives from the match history whether a ranked game can be started from home, what to say about
 * it, and where to go. The mission lookup, asked for any game, gives a state that picks the text
 * and a destination that supplies the game's name and path.
 */
import type { MyMatchesState } from "@/account/myMatches";
import { lateJourney } from "@/analytics/lateJourney";
import { useGameNames } from "@/catalog/online/useGames";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { ANY_GAME, useMissionMatches } from "@/season/missionMatches";

export interface RankedStart {
  onStart(): void;
  disabled: boolean;
  /** The game it starts, or the reason why it can't. Null while loading. */
  description: string | null;
}

/**
 * A failed lookup has no text, just like a loading one, so `description` is null in both cases.
 */
const TEXTS = {
  loading: null,
  failed: null,
  none: "economy.streak.gameUnavailable",
  elsewhere: "landing.finishCurrent",
  open: "landing.rankedGame",
} as const;

export function useRankedStart(history: MyMatchesState): RankedStart {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const offline = useOffline();
  const nameOf = useGameNames();
  const { state, destination } = useMissionMatches(history)(ANY_GAME);
  const key = TEXTS[state];
  return {
    disabled: offline || !destination,
    description: key && t(key, { game: nameOf(destination?.gameId ?? null) }),
    onStart() {
      // `disabled` is only a flag for the caller, so a call without a destination must do nothing
      // here.
      if (!destination) return;
      lateJourney.use((journey) => journey.tap("home_ranked"));
      navigate(destination.path);
    },
  };
}
