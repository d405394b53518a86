/*
 * Puts the season, today's rewards, current events, leaderboards and news on one page. A single
 * news read supplies both the events and the news, which are separated by type. The session token
 * decides whether the player gets the link to the hall and `Today`, or `GuestCard`. `Today` loads
 * the missions on its own, so its failures and retries don't affect the rest of the page.
 */
import { useId, useState } from "react";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { DailyRewardSheet } from "@/season/DailyRewardSheet";
import { TodaySummaryCards } from "@/season/today/TodaySummaryCards";
import { useMissions } from "@/season/useMissions";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { ArtworkBackdrop } from "@/ui/surfaces/ArtworkBackdrop";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { hasGames, NewsCatalogNotice, NewsList } from "../news/NewsList";
import { useNews } from "../news/useNews";
import { SeasonCard } from "./SeasonCard";

/** `/events`: current events, missions and the season. */
export default function EventsPage() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Read on each render, so signing in or out swaps the guest card, the rewards and the target
  // given to the back button.
  const signedIn = useSessionToken() !== null;
  const goBack = useGoBack(signedIn ? paths.profile : paths.home);
  const { hash } = useAppLocation();
  const { items, failed, reload } = useNews();
  // Both lists refer to the same notice near the top of the page, so its id is created here and
  // handed to each of them.
  const noticeId = useId();
  // Empty while `items` is missing, too. An empty list therefore doesn't prove that there are no
  // events, which is why `happening` checks `items` first.
  const events = items?.filter(({ type }) => type === "event") ?? [];
  const news = items?.filter(({ type }) => type === "news") ?? [];

  // The order of the checks matters: a failure wins over everything else, then missing items count
  // as loading, and only a finished read may claim that there are no events.
  const happening = () => {
    if (failed) return <RetryState message={t("eventsPage.newsFailed")} onRetry={reload} />;
    if (!items) return <ListSkeleton rows={2} />;
    if (events.length > 0) {
      return <NewsList items={events} catalogNoticeId={noticeId} targetHash={hash} />;
    }
    return (
      <EmptyState icon="calendar" tone="info" title={t("eventsPage.noEvents")}>
        {t("eventsPage.noEventsHint")}
      </EmptyState>
    );
  };

  // The news section has no loading or failure state of its own. It depends on the same read as
  // the events, where `happening` already shows the skeleton or the retry button, so it simply
  // stays away until it has entries.
  return (
    <PlayerPage
      pattern="events"
      backdrop={<ArtworkBackdrop src={artworkSrc("scene/festival")} priority />}
    >
      <PageHeading
        emblem={<Illustration name="events" icon="calendar" size="fill" className="size-10" />}
        title={t("eventsPage.title")}
        description={t("eventsPage.subtitle")}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      {hasGames(items) && <NewsCatalogNotice id={noticeId} />}
      <SeasonCard />
      {signedIn ? (
        <>
          <Button
            variant="ghost"
            block
            icon={<Icon name="medal" size="sm" />}
            onClick={() => navigate(paths.hallOfHonors())}
          >
            {t("damavand.hall.title")}
          </Button>
          <Today />
        </>
      ) : (
        <GuestCard />
      )}
      <PageSection title={t("eventsPage.happening")}>{happening()}</PageSection>
      <PageSection title={t("eventsPage.boards")}>
        <CardList>
          <NavRow
            icon={<Illustration name="honors" icon="trophy" size="fill" />}
            label={t("leaderboard.title")}
            description={t("eventsPage.boardsHint")}
            onClick={() => navigate(paths.leaderboards())}
          />
        </CardList>
      </PageSection>
      {news.length > 0 && !failed && (
        <PageSection title={t("eventsPage.news")}>
          <NewsList items={news} catalogNoticeId={noticeId} />
        </PageSection>
      )}
    </PlayerPage>
  );
}

/** Today's missions and reward. */
function Today() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const offline = useOffline();
  // Called here and not in the page, so that no missions are read for guests. `failed` and `data`
  // can be set together: a failed reload hides the summary, but the sheet can go on with the
  // streak loaded before and is told through `stale`.
  const { data, failed, reload } = useMissions();
  // Kept outside the summary, so that an open sheet stays open when a failed reload replaces the
  // cards with the retry button.
  const [sheetOpen, setSheetOpen] = useState(false);
  return (
    <>
      {failed && <RetryState message={t("economy.loadFailed")} onRetry={reload} />}
      {!failed && !data && <ListSkeleton rows={2} />}
      {!failed && data && (
        <PageSection title={t("economy.mission.summaryTitle")}>
          <TodaySummaryCards
            missions={data.missions}
            streak={data.streak}
            offline={offline}
            onOpenStreak={() => setSheetOpen(true)}
            onOpenMissions={() => navigate(paths.missions)}
          />
        </PageSection>
      )}
      {/* Stays after a failure, because the reward may be on its way. */}
      {data?.streak && (
        <DailyRewardSheet
          open={sheetOpen}
          streak={data.streak}
          stale={failed}
          onChanged={reload}
          onClose={() => setSheetOpen(false)}
        />
      )}
    </>
  );
}

/**
 * Takes the place of `Today` for guests. The sign-in gets this page's path and the reason
 * "rewards" along with the request.
 */
function GuestCard() {
  const { t } = useTranslation();
  const signIn = useSignInRedirect();
  return (
    <EmptyState
      icon="calendar"
      title={t("eventsPage.guestTitle")}
      action={
        <Button onClick={() => signIn(paths.events(), { reason: "rewards" })}>
          {t("auth.title")}
        </Button>
      }
    >
      {t("eventsPage.guestBody")}
    </EmptyState>
  );
}
