/*
 * Feeds the journey statistics from path changes, the connection and the steps of a game. The
 * journey module is loaded late, so use() runs a callback once it is there, while get() reports
 * only if it already is. Play steps are looked up in STEPS, whose handlers share the module-level
 * table: ready fills it, and moved and away read it.
 */
import { useEffect } from "react";
import type { Journey } from "@/analytics/journey";
import { journeyScreenOf } from "@/analytics/journeyScreen";
import { lateJourney } from "@/analytics/lateJourney";
import { useOffline } from "@/core/connection/connectivityContext";
import { lateModule } from "@/core/defer/lateModule";
import { whenIdle } from "@/core/defer/whenIdle";
import { type PlayStep, playSteps } from "@/match/playSteps";
import { useAppHistory, useAppLocation } from "@/navigation/router";

const installReport = lateModule(() => import("@/account/acquisition/noteArrival"));

/** Statistics about the way from the first screen to a played game. */
export function useJourney(): void {
  const { pathname } = useAppLocation();
  const history = useAppHistory();
  const offline = useOffline();

  useEffect(
    () =>
      whenIdle(() =>
        lateJourney.use((journey) => {
          journey.enter();
          journey.retryOk("chunk");
          // Read from history and not from the render, because the path may have changed before
          // the idle callback runs.
          journey.screen(history.current().location.pathname);
          installReport.use(({ reportInstall }) => void reportInstall(journey.firstOpen));
        }),
      ),
    [history],
  );

  useEffect(() => {
    // If the journey isn't loaded yet, this does nothing and the idle callback above reports the
    // path.
    lateJourney.get()?.screen(pathname);
    const { screen, gameId } = journeyScreenOf(pathname);
    if (!gameId) return;
    const again = history.current().action === "POP";
    lateJourney.use((journey) =>
      screen === "game_detail" ? journey.page(gameId) : journey.startFromPath(pathname, again),
    );
  }, [pathname, history]);

  useEffect(() => {
    const journey = lateJourney.get();
    if (offline) journey?.offline();
    else journey?.retryOk("connection");
  }, [offline]);

  useEffect(
    () =>
      playSteps.add((step) => {
        const report = STEPS[step.step];
        // The fields of step come last and override the defaults: a step without ms reports 0.
        if (report) lateJourney.use((journey) => report(journey, { ms: 0, reason: "", ...step }));
      }),
    [],
  );
}

/** The current table. */
let table = { mode: "", asked: false };

const STEPS: Partial<
  Record<PlayStep["step"], (journey: Journey, step: Required<PlayStep>) => void>
> = {
  loading(journey, { mode }) {
    journey.phases.enter("loading", mode);
  },
  ready(journey, { gameId, mode, ms }) {
    // Must run before moved and away, which otherwise use the initial mode "" or the values of the
    // previous table, as left doesn't reset them.
    table = journey.table(gameId, mode, ms);
    journey.phases.enter("play", table.mode);
  },
  failed(journey, { gameId, mode, reason }) {
    journey.tableFail(gameId, mode, reason);
  },
  moved(journey, { gameId, ms }) {
    if (table.asked) journey.move(gameId, table.mode, ms);
  },
  away(journey, { ms }) {
    journey.away(table.mode, ms);
  },
  ended(journey, { gameId, mode }) {
    journey.end(gameId, mode);
  },
  again(journey, { gameId, mode }) {
    journey.again(gameId, mode);
  },
  left(journey) {
    journey.phases.enter("browse");
  },
};
