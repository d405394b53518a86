import "./missions.css";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { LookPrize } from "@/account/economy/shopRecords";
import { useMyMatches } from "@/account/myMatches";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useGoBack } from "@/navigation/useGoBack";
import { DailyRewardSheet } from "@/season/DailyRewardSheet";
import { useMissionMatches } from "@/season/missionMatches";
import { isClaimable } from "@/season/missionOrder";
import type { Mission, MissionPeriod, MissionsResponse } from "@/season/missionTypes";
import { useMissionClaims } from "@/season/useMissionClaims";
import { useMissions } from "@/season/useMissions";
import { type PendingMissions, usePendingMissions } from "@/season/usePendingMissions";
import { artworkSrc } from "@/ui/artwork/artworkTable";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";
import { SceneHeading } from "@/ui/lobby/SceneHeading";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { RetryState } from "@/ui/surfaces/RetryState";
import { WearNowSheet } from "../looks/WearNowSheet";
import { EligibleLine } from "./EligibleLine";
import type { CardWorld } from "./MissionCard";
import { MissionGroup } from "./MissionGroup";
import { StreakCard } from "./StreakCard";

/** `/missions`: missions of the day and week, and rewards to collect. */
export default function MissionsPage() {
  const { t } = useTranslation();
  const goBack = useGoBack(paths.home);
  const offline = useOffline();
  const { data, failed, loading, reload } = useMissions();
  const pending = usePendingMissions(data);
  const play = usePlay(offline);
  const [period, setPeriod] = useState<PeriodFilter>("all");
  const [prize, setPrize] = useState<LookPrize | null>(null);
  const claims = useMissionClaims(reload, setPrize);
  const { cards, show } = useCards();

  const running = data?.missions.filter(({ deferred }) => !deferred) ?? [];
  const daily = running.filter((mission) => mission.period === "daily");
  const weekly = running.filter((mission) => mission.period === "weekly");
  const hasChoice = daily.length > 0 && weekly.length > 0;
  const shown = hasChoice ? period : "all";
  const ready = [...pending.missions, ...daily, ...weekly].filter(isClaimable);

  function showFirstReward(): void {
    const [first] = ready;
    if (!first) return;
    if (!first.deferred && shown !== "all") setPeriod(first.period);
    show(first.id);
  }

  const world: CardWorld = {
    offline,
    stale: failed,
    wayTo: play.wayTo,
    ...claims,
    cards,
  };

  return (
    <PlayerPage pattern="missions" contentClassName="ds-missions-board">
      <SceneHeading
        scene={artworkSrc("scene/missions")}
        title={t("economy.mission.title")}
        description={
          ready.length === 0 ? (
            t("economy.mission.subtitle")
          ) : (
            <Button variant="reward" size="sm" className="mt-1" onClick={showFirstReward}>
              {pending.hasMore
                ? t("economy.mission.jump")
                : t("eventsPage.claimable", { count: ready.length })}
              <Icon name="arrowNext" size="sm" />
            </Button>
          )
        }
        backLabel={t("common.back")}
        onBack={goBack}
      />
      {offline && (
        <p role="status" className="ds-card p-ds-row text-ds-sm">
          {t("economy.mission.offline")}
        </p>
      )}
      {play.failed && !offline && (
        <RetryLine message={t("economy.mission.playLoadFailed")} onRetry={play.reload} />
      )}
      {failed &&
        (data ? (
          <RetryLine message={t("economy.loadFailed")} onRetry={reload} />
        ) : (
          <RetryState message={t("economy.loadFailed")} onRetry={reload} />
        ))}
      {loading && <ListSkeleton rows={4} />}
      {data && (
        <>
          <DailyReward data={data} stale={failed} offline={offline} reread={reload} />
          <Unclaimed pending={pending} world={world} />
          {hasChoice && (
            <SegmentedControl
              label={t("economy.mission.period")}
              value={shown}
              onChange={setPeriod}
              className="ds-mission-period"
              options={[
                { value: "all", label: t("economy.mission.all") },
                { value: "daily", label: t("economy.mission.today") },
                { value: "weekly", label: t("economy.mission.thisWeek") },
              ]}
            />
          )}
          {!offline && (
            <EligibleLine
              missions={running.filter((mission) => shown === "all" || shown === mission.period)}
              wayTo={play.wayTo}
            />
          )}
          {shown !== "weekly" && <MissionGroup kind="daily" missions={daily} world={world} />}
          {shown !== "daily" && <MissionGroup kind="weekly" missions={weekly} world={world} />}
          {data.missions.length === 0 && (
            <EmptyState icon="missions" artwork="missions" title={t("economy.mission.empty")}>
              {t("economy.mission.emptyHint")}
            </EmptyState>
          )}
        </>
      )}
      <WearNowSheet prize={prize} onClose={() => setPrize(null)} />
    </PlayerPage>
  );
}

type PeriodFilter = "all" | MissionPeriod;

interface DailyRewardProps {
  data: MissionsResponse;
  stale: boolean;
  offline: boolean;
  reread: () => Promise<boolean>;
}

function DailyReward({ data: { streak }, stale, offline, reread }: DailyRewardProps) {
  const [open, setOpen] = useState(false);
  if (!streak) return null;
  return (
    <>
      <StreakCard streak={streak} disabled={offline || stale} onOpen={() => setOpen(true)} />
      <DailyRewardSheet
        open={open}
        streak={streak}
        stale={stale}
        onClose={() => setOpen(false)}
        onChanged={reread}
      />
    </>
  );
}

function Unclaimed({ pending, world }: { pending: PendingMissions; world: CardWorld }) {
  const { t } = useTranslation();
  const { missions, hasMore, loading, failed, loadMore } = pending;
  return (
    <>
      <MissionGroup kind="pending" missions={missions} world={world} />
      {failed && <RetryLine message={t("economy.mission.moreFailed")} onRetry={loadMore} />}
      {hasMore && (
        <Button
          variant="ghost"
          block
          disabled={world.offline || loading}
          onClick={() => void loadMore()}
        >
          {t(loading ? "common.loading" : "economy.mission.loadMore")}
        </Button>
      )}
    </>
  );
}

/** Returns a function that finds the way to matches that count. */
function usePlay(offline: boolean) {
  const games = useGames();
  const history = useMyMatches();
  const wayTo = useMissionMatches(history);
  const recover = useEffectEvent(() => {
    if (history.failed) void history.reload();
  });
  useEffect(() => {
    if (!offline) recover();
  }, [offline]);
  return {
    wayTo,
    failed: games.failed || history.failed,
    reload() {
      games.reload();
      return history.reload();
    },
  };
}

/** The cards' elements by mission, and a function that scrolls to one. */
function useCards() {
  const cards = useRef(new Map<Mission["id"], HTMLElement>());
  const [sought, setSought] = useState<{ id: Mission["id"] } | null>(null);
  // The card may have to be rendered first.
  useEffect(() => {
    const card = sought && cards.current.get(sought.id);
    card?.focus({ preventScroll: true });
    card?.scrollIntoView({ block: "center" });
  }, [sought]);
  return { cards: cards.current, show: (id: Mission["id"]) => setSought({ id }) };
}
