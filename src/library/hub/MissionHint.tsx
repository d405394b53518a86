import type { GameProfile } from "@/catalog/online/gameProfile";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { Card } from "@/ui/surfaces/Card";

/** Shown if the player came from a mission: explains which matches count. */
export function MissionHint({ availability }: Pick<GameProfile, "availability">) {
  const { t } = useTranslation();
  const counts = availability.ranked && availability.matchmaking;
  return (
    <Card className="ds-hub__mission">
      <Icon name="missions" />
      <p>{t(`economy.mission.${counts ? "rankedHint" : "gameUnavailable"}`)}</p>
    </Card>
  );
}
