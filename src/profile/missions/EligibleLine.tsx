import { useGameNames } from "@/catalog/online/useGames";
import { useTranslation } from "@/i18n/useTranslation";
import { ANY_GAME, type MissionMatch } from "@/season/missionMatches";
import type { Mission } from "@/season/missionTypes";

interface EligibleLineProps {
  /** The visible missions. */
  missions: readonly Mission[];
  wayTo: (mission: Pick<Mission, "destination">) => MissionMatch;
}

/** Explains which matches count, if there are unfinished missions. */
export function EligibleLine({ missions, wayTo }: EligibleLineProps) {
  const { t } = useTranslation();
  const nameOf = useGameNames();
  const open = missions.filter(({ complete }) => !complete);
  if (open.length === 0) return null;
  const anyGame = open.every(({ destination }) => destination.gameId === null);
  const { destination } = wayTo(ANY_GAME);
  const suggested = anyGame && destination && !destination.resume && destination.gameId;
  return (
    <p className="text-center text-ds-muted text-ds-sm">
      {t("economy.mission.eligible")}
      {suggested && (
        <>
          {" "}
          <strong className="text-ds-text">
            {t("economy.mission.suggested", { game: nameOf(suggested) })}
          </strong>
        </>
      )}
    </p>
  );
}
