import { useTranslation } from "@/i18n/useTranslation";
import { LobbyBand } from "@/ui/lobby/LobbyBand";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { RankedStart } from "./useRankedStart";

export function FirstRankedBand({ onStart, disabled, description }: RankedStart) {
  const { t } = useTranslation();
  const title = t("landing.firstRanked");
  return (
    <LobbyBand
      title={title}
      name={title}
      icon={<Illustration name="modeRanked" icon="trophy" size="sm" />}
      disabled={disabled}
      onClick={onStart}
    >
      {description ?? t("landing.firstRankedHint")}
    </LobbyBand>
  );
}
