import { useTranslation } from "@/i18n/useTranslation";
import { CurrencyAmount } from "@/ui/economy/CurrencyAmount";
import { Badge } from "@/ui/surfaces/Badge";
import { useItemName } from "./missionTexts";
import type { Mission } from "./missionTypes";

export function MissionRewardBadges({ mission }: { mission: Pick<Mission, "reward"> }) {
  const { t } = useTranslation();
  const itemName = useItemName();
  const { gem, xp, loan } = mission.reward;
  return (
    <span className="flex flex-wrap items-center gap-2">
      {gem > 0 && <CurrencyAmount currency="gem" amount={gem} size="sm" />}
      {xp > 0 && <Badge tone="info">{t("economy.mission.xp", { n: xp })}</Badge>}
      {loan && (
        <Badge tone="special" className="shrink whitespace-normal">
          {t("economy.mission.loan", { item: itemName(loan.item), hours: loan.hours })}
        </Badge>
      )}
    </span>
  );
}
