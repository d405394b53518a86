/*
 * Shows a price reduction as a rounded percentage, or nothing if there is none.
 */
import type { Price } from "@/domain/price";
import { useTranslation } from "@/i18n/useTranslation";
import { Badge } from "@/ui/surfaces/Badge";

export function DiscountBadge({ list, paid }: Pick<Price, "list" | "paid">) {
  const { t } = useTranslation();
  // Also keeps the division below from a zero `list`. With `list` 200 and `paid` 150, the
  // percentage is 25.
  if (list <= 0 || paid >= list) return null;
  return (
    <Badge tone="danger" size="sm">
      {t("economy.offer.percentOff", { percent: Math.round(((list - paid) / list) * 100) })}
    </Badge>
  );
}
