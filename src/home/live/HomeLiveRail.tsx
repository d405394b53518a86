/*
 * Shows matches to watch as a horizontal row on the home page, with a button that leads to the
 * full list. LiveRail fetches the matches and decides whether the section exists, and LiveTables
 * handles the row itself: scrolling, the clock and the record of seen cards. The step buttons and
 * the scroll correction both depend on what useRailSteps reports about the row's position.
 */
import "./liveRail.css";
import { useEffect, useEffectEvent, useRef } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { LiveMatch } from "@/social/watching/liveMatch";
import { useWatchTable } from "@/social/watching/useWatchTable";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { useSeenCards } from "@/ui/foundations/useSeenCards";
import { PageSection } from "@/ui/surfaces/PageSection";
import { LiveTableCard } from "@/watch/live/LiveTableCard";
import { trackWatchSeen } from "@/watch/live/trackWatchSeen";
import { useMinuteClock } from "@/watch/live/useMinuteClock";
import { useHomeLive } from "./useHomeLive";
import { useRailSteps } from "./useRailSteps";

/** Renders nothing if there are no matches to watch. */
export function HomeLiveRail() {
  // Remounts when another player signs in, who has other friends.
  return <LiveRail key={useSessionToken()} />;
}

function LiveRail() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const tables = useHomeLive();
  // Comes after the hooks, which have to run in the same order in each render. It also removes the
  // title, so no empty section is left behind.
  if (tables.length === 0) return null;

  function seeAll(): void {
    // The tap is noted before the page changes.
    lateJourney.use((journey) => journey.tap("home_live_all"));
    navigate(paths.live);
  }
  return (
    <PageSection
      title={t("live.title")}
      action={
        <Button variant="ghost" size="sm" aria-label={t("live.seeAllLabel")} onClick={seeAll}>
          {t("live.seeAll")}
        </Button>
      }
    >
      <LiveTables tables={tables} />
    </PageSection>
  );
}

/**
 * A component of its own, so the clock, the scroll tracking and the seen cards exist only while
 * there are matches. One clock value serves all cards, so their times change together.
 */
function LiveTables({ tables }: { tables: readonly LiveMatch[] }) {
  const { t } = useTranslation();
  const nowMs = useMinuteClock();
  const watch = useWatchTable();
  const refOf = useSeenCards((matchId) => trackWatchSeen("home", matchId));
  const rail = useRef<HTMLUListElement>(null);
  // back and forward tell whether the row can move in that direction. If neither is possible, the
  // step buttons are left out altogether. Otherwise the one without room is disabled.
  const { back, forward, step } = useRailSteps(rail, tables.length);

  const first = tables[0]?.matchId;
  // An effect event reads the latest value of back without being a dependency. The row is
  // therefore corrected only when the first match changes, not each time the player scrolls.
  const keepStart = useEffectEvent(() => {
    // Someone who has already moved along the row keeps their place. Only a row that is still at
    // its start is moved back to 0, for example after a new match was put in front.
    if (!back) rail.current?.scrollTo({ left: 0 });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new first match must be visible, so the row scrolls to its start.
  useEffect(() => keepStart(), [first]);

  return (
    <>
      <ul ref={rail} className="ds-rail ds-live-rail">
        {tables.map((table, slot) => (
          <li key={table.matchId}>
            <LiveTableCard
              table={table}
              nowMs={nowMs}
              layout="rail"
              featured
              seenRef={refOf(table.matchId, slot)}
              onWatch={() => watch(table, "home")}
            />
          </li>
        ))}
      </ul>
      {(back || forward) && (
        <div className="ds-live-rail-steps">
          <IconButton
            icon="arrowPrev"
            label={t("live.previous")}
            disabled={!back}
            onClick={() => step(-1)}
          />
          <span>{t("live.swipe")}</span>
          <IconButton
            icon="arrowNext"
            label={t("live.next")}
            disabled={!forward}
            onClick={() => step(1)}
          />
        </div>
      )}
    </>
  );
}
