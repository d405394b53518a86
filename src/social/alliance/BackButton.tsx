/*
 * Draws the small back button for the alliance pages; where it leads is up to the caller's
 * `onClick`.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

export function BackButton({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation();
  return (
    <Button
      size="sm"
      variant="neutral"
      icon={<Icon name="arrowPrev" size="sm" />}
      onClick={onClick}
    >
      {t("common.back")}
    </Button>
  );
}
