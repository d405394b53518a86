import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { NewsCard } from "@/profile/news/NewsCard";
import { NewsGameAction } from "@/profile/news/NewsGameAction";
import { Button } from "@/ui/buttons/Button";
import { useHomeNotice } from "./useHomeNotice";

/** The current announcement of the platform, if any. */
export function HomeNotice({ className }: { className?: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const notice = useHomeNotice();
  if (!notice) return null;
  return (
    <NewsCard role="region" data-home-notice={notice.id} news={notice} short className={className}>
      {notice.action && <NewsGameAction gameId={notice.action.gameId} />}
      <Button variant="ghost" size="sm" onClick={() => navigate(paths.events())}>
        {t("landing.noticeMore")}
      </Button>
    </NewsCard>
  );
}
