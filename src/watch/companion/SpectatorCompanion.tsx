/*
 * Creates one companion for the drawer, keeps it open while the component is mounted, and renders
 * its two sections. The companion writes to its own `view` and to `memory`, and this component
 * subscribes to both. Until there is a prediction, it shows a placeholder, or a way to retry if
 * loading failed.
 */
import "./companion.css";
import { useEffect, useEffectEvent, useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { systemClock } from "@/core/clock";
import { apiRequest } from "@/core/requests/request";
import type { Store } from "@/core/store";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchSeat } from "@/match/matchSeat";
import type { CompanionMemory } from "@/match/online/companion/records";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { CheerSection } from "./CheerSection";
import { createCompanion, isStillOpen } from "./companion";
import { PredictionSection } from "./PredictionSection";

interface SpectatorCompanionProps {
  matchId: string;
  /**
   * Can close the prediction before its time: with `closesAtSeq` 9, it is closed from 9 on.
   */
  seq: number;
  players: readonly MatchSeat[];
  /** Owned by the match's screen, so that the drawer continues where it was when it is reopened. */
  memory: Store<CompanionMemory>;
  /** Converts a server time in epoch seconds to this device's clock. */
  localTime?: (seconds: number) => number;
  /** The match is over or can't be watched any more. */
  onStale: () => void;
}

/** Predictions and cheers of a spectator. */
export function SpectatorCompanion(props: SpectatorCompanionProps) {
  const { players, memory } = props;
  const { t } = useTranslation();
  const { seq, localTime = (seconds) => seconds * 1000 } = props;
  // The companion outlives many renders. It reads the props through this function, so that it sees
  // the current `seq` and callbacks without being created again.
  const latest = useEffectEvent(() => ({ ...props, localTime }));
  // Takes `matchId` and `memory` from the first render only, so another match needs a new mount.
  const [companion] = useState(() =>
    createCompanion(
      {
        matchId: props.matchId,
        memory,
        seq: () => latest().seq,
        localTime: (seconds) => latest().localTime(seconds),
        onStale: () => latest().onStale(),
      },
      {
        clock: systemClock,
        request: apiRequest,
        track: (kind) => lateJourney.use((journey) => journey.watchEvent(kind)),
      },
    ),
  );
  // `open` returns the function that closes the companion, which React calls as the cleanup.
  useEffect(() => companion.open(), [companion]);
  const { load, now } = useStore(companion.view);
  const { prediction } = useStore(memory);

  // Checked before `load`, so a prediction remembered from an earlier opening appears at once and
  // stays even if loading fails.
  if (!prediction) {
    if (load !== "failed") return <Skeleton className="h-60 w-full" />;
    return <RetryState message={t("watch.companion.loadFailed")} onRetry={companion.load} />;
  }
  const section = { companion, memory, prediction, players };
  return (
    <div className="spectator-companion">
      {prediction.sides.length > 1 && (
        <PredictionSection {...section} isOpen={isStillOpen(prediction, now, seq, localTime)} />
      )}
      {prediction.sides.length > 0 && <CheerSection {...section} />}
    </div>
  );
}
