/*
 * Puts running matches, finished matches and news on one page. A single match history state feeds
 * both match sections, and both find their game cards through the same lookup, while news loads
 * and fails separately. Pressing a rewards button in the history stores the match id here, which
 * mounts the lazily loaded rewards sheet below the sections.
 */
import "./activity.css";
import { Suspense, useId, useState } from "react";
import { useMatchHistory } from "@/account/matchHistory";
import { useGameCards } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useGoBack } from "@/navigation/useGoBack";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { hasGames, NewsCatalogNotice, NewsList } from "../news/NewsList";
import { useNews } from "../news/useNews";
import { ActiveMatches } from "./ActiveMatches";
import { MatchHistory } from "./MatchHistory";

/**
 * Split from the page's own code, since the sheet is first rendered after a rewards button is
 * pressed. The Suspense around it has no fallback, so nothing shows until it has loaded.
 */
const MatchRewardsSheet = lazyWithPreload(
  withTexts(() => import("./MatchRewardsSheet"), "leaderboard", "damavand"),
);

/** `/activity`: running and finished matches, and the platform's news. */
export default function ActivityPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.home);
  const history = useMatchHistory();
  const { cards } = useGameCards();
  const news = useNews();
  const noticeId = useId();
  // Closing sets `open` to false but keeps the match id, so the sheet stays mounted and still has
  // its content while it closes. The state goes from null to { matchId: "a", open: true } and then
  // to { matchId: "a", open: false }; it doesn't return to null.
  const [rewards, setRewards] = useState<{ matchId: string; open: boolean } | null>(null);
  const cardOf = (gameId: string) => cards.find(({ id }) => id === gameId);
  // The catalogue notice is shown only if something on the page depends on game cards: at least
  // one active match, or news with games. Matches that haven't loaded count as zero.
  const needsCatalog = (history.matches?.active.length ?? 0) > 0 || hasGames(news.items);

  // The order matters: a failure offers a retry even if no items exist, and missing items mean
  // loading, whereas an empty array means that there is no news.
  const published = () => {
    if (news.failed) return <RetryState message={t("activity.newsFailed")} onRetry={news.reload} />;
    if (!news.items) return <ListSkeleton rows={2} />;
    if (news.items.length === 0) {
      return <EmptyState icon="calendar" tone="info" title={t("activity.newsEmpty")} />;
    }
    return <NewsList items={news.items} catalogNoticeId={noticeId} showPublishedDate />;
  };

  return (
    <PlayerPage pattern="history">
      <PageHeading
        emblem={<Illustration name="history" icon="replay" size="fill" className="size-10" />}
        title={t("activity.title")}
        actions={<IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />}
      />
      {needsCatalog && <NewsCatalogNotice id={noticeId} />}
      <ActiveMatches history={history} cardOf={cardOf} />
      <MatchHistory
        history={history}
        cardOf={cardOf}
        onOpenRewards={(matchId) => setRewards({ matchId, open: true })}
      />
      <PageSection title={t("activity.news")}>{published()}</PageSection>
      <Button variant="ghost" icon={<Icon name="arrowPrev" size="sm" />} onClick={goBack}>
        {t("local.back")}
      </Button>
      {rewards && (
        <Suspense>
          <MatchRewardsSheet {...rewards} onClose={() => setRewards({ ...rewards, open: false })} />
        </Suspense>
      )}
    </PlayerPage>
  );
}
