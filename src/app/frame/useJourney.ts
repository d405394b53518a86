import { useEffect } from "react";
import { useAppLocation } from "@/account/navigation/router";
import { useOffline } from "@/core/connectivityContext";
import { whenIdle } from "@/core/whenIdle";
import { type PlayStep, playSteps } from "@/match/playSteps";
import type { Journey } from "@/offline/journey/journey";
import { journeyScreenOf } from "@/offline/journey/journeyScreen";
import { lateJourney } from "@/offline/journey/lateJourney";

/** Follows the player from entry to a played table. */
export function useJourney(): void {
  const { pathname } = useAppLocation();
  const offline = useOffline();

  useEffect(() => {
    const entry = { pathname: location.pathname, search: location.search };
    return whenIdle(() =>
      lateJourney.use((journey) => {
        journey.detectEntry(entry);
        journey.enter();
        journey.retryOk("chunk");
      }),
    );
  }, []);

  useEffect(() => {
    lateJourney.get()?.screen(pathname);
    const { screen, gameId } = journeyScreenOf(pathname);
    if (!gameId) return;
    lateJourney.use((journey) =>
      screen === "game_detail" ? journey.page(gameId) : journey.startFromPath(pathname),
    );
  }, [pathname]);

  useEffect(() => {
    const journey = lateJourney.get();
    if (offline) journey?.offline();
    else journey?.retryOk("connection");
  }, [offline]);

  useEffect(
    () =>
      playSteps.add((step) => {
        const tell = STEPS[step.step];
        if (tell) lateJourney.use((journey) => tell(journey, { ms: 0, reason: "", ...step }));
      }),
    [],
  );
}

const STEPS: Partial<
  Record<PlayStep["step"], (journey: Journey, step: Required<PlayStep>) => void>
> = {
  loading(journey, { mode }) {
    journey.phases.enter("loading", mode);
  },
  ready(journey, { gameId, mode, ms }) {
    journey.table(gameId, mode, ms);
    journey.phases.enter("play", mode);
  },
  failed(journey, { gameId, mode, reason }) {
    journey.tableFail(gameId, mode, reason);
  },
  moved(journey, { gameId, mode, ms }) {
    journey.move(gameId, mode, ms);
  },
  away(journey, { mode, ms }) {
    journey.away(mode, ms);
  },
  ended(journey, { gameId, mode }) {
    journey.end(gameId, mode);
  },
  again(journey, { gameId, mode }) {
    journey.again(gameId, mode);
  },
  retry(journey, { reason }) {
    journey.retry(reason || "table");
  },
  left(journey) {
    journey.phases.enter("browse");
  },
};
