/*
 * Turns keys and slugs from mission data into translated texts, with a general text for those that
 * this client can't translate. Both hooks return a function, so one call of the hook serves any
 * number of missions or items.
 */
import { useGameNames } from "@/catalog/online/useGames";
import { hasText } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import type { Mission } from "./missionTypes";

export function useMissionTitle(): (
  mission: Pick<Mission, "titleKey" | "gameId" | "target">,
) => string {
  const { t } = useTranslation();
  const nameOf = useGameNames();
  // The game's name falls back to its id, and to an empty text if there is no id either.
  return ({ titleKey, gameId, target: count }) =>
    hasText(titleKey, { count })
      ? t(titleKey, { count, game: nameOf(gameId) ?? gameId ?? "" })
      : t("matchRewards.missionFallback");
}

/** Returns the name of an item that a mission lends to the player. */
export function useItemName(): (slug: string) => string {
  const { t } = useTranslation();
  return (slug) => {
    const key = `economy.items.${slug}`;
    return t(hasText(key) ? key : "economy.mission.loanFallback");
  };
}
