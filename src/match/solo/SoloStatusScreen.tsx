/*
 * Takes the place of the board when a run has failed to load, conflicts with another writer or has
 * an unusable save. The status chooses both the message and what the main button does: trying
 * again, or starting a new run if the save is invalid.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { useBoardRetry } from "../screen/useBoardRetry";
import { useDailyLabel } from "./dailyPuzzle";
import type { SoloStatus } from "./soloTable";
import type { ShownRun } from "./useSoloTable";

interface SoloStatusScreenProps {
  gameId: string;
  run: ShownRun;
  status: Exclude<SoloStatus, "loading" | "ready">;
  onNewGame: () => void;
  onSwitch: () => void;
}

/** Says why there is no board, and offers what helps. */
export function SoloStatusScreen({ gameId, run, status, ...on }: SoloStatusScreenProps) {
  const { t } = useTranslation();
  const { retry, busy, offline } = useBoardRetry(run.retry);
  const dailyLabel = useDailyLabel(gameId, run);
  // An invalid save would be refused again on a retry, so its button starts a new run. A conflict
  // calls the run's own retry, without the hook around it.
  const ways = { failed: retry, conflict: run.retry, invalid: on.onNewGame };
  // Being offline explains a failed load, but not a conflict or an invalid save, so those keep
  // their own message.
  const stillOffline = status === "failed" && offline;
  return (
    <div
      className="absolute inset-0 z-(--ds-z-raised) grid place-items-center p-ds-panel"
      role="alert"
    >
      <EmptyState
        icon="warning"
        tone="info"
        action={
          <div className="flex flex-wrap justify-center gap-2">
            <Button busy={busy} onClick={() => ways[status]()}>
              {t(status === "invalid" ? "solo.new" : "common.retry")}
            </Button>
            {status === "invalid" && dailyLabel && (
              // The other save of the game may be sound.
              <Button variant="ghost" onClick={on.onSwitch}>
                {dailyLabel}
              </Button>
            )}
          </div>
        }
      >
        {t(stillOffline ? "device.status.failedOffline" : `solo.${status}`)}
      </EmptyState>
    </div>
  );
}
