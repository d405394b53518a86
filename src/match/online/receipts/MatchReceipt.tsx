import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";

/** What an online match has earned: friendly ones earn nothing, and say so. */
export function MatchReceipt({ rated }: { rated: boolean }) {
  const { t } = useTranslation();
  if (rated) return null;
  return (
    <p className="flex items-center justify-center gap-2 text-ds-muted text-ds-sm">
      <Icon name="info" />
      {t("match.result.casual")}
    </p>
  );
}
