/*
 * Tells the player why a table can't be played and offers a way out. The status picks the way
 * through `WAYS_OUT`, and the way picks both the button's label and its action. Retrying goes
 * through `useBoardRetry`, which may wait for an update decision before it calls `onRetry`, and
 * which supplies the busy and offline flags drawn here.
 */
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import type { BlockedStatus } from "../device/tableKind";
import { useBoardRetry } from "./useBoardRetry";

const LABELS = { retry: "common.retry", newGame: "device.newGame", exit: "local.back" };

/**
 * For example, `outdated` gives `newGame`, so the button shows `device.newGame` and calls
 * `onNewGame`. The Record type demands a way for each blocked status.
 */
const WAYS_OUT: Record<BlockedStatus, keyof typeof LABELS> = {
  failed: "retry",
  invalid: "newGame",
  outdated: "newGame",
  broken: "newGame",
  conflict: "retry",
  unsupported: "exit",
};

/** Text keys that replace the default ones in some modes. */
export type StatusTexts = Partial<Record<BlockedStatus | keyof typeof LABELS, string>>;

export interface TableStatusScreenProps {
  status: BlockedStatus;
  /**
   * One map serves two purposes: a status key replaces the message, a way key replaces the
   * button's label.
   */
  ownTexts?: StatusTexts;
  onRetry: () => void;
  onNewGame: () => void;
  onExit: () => void;
  /** A second action for a save that can't be read. */
  otherSave?: ReactNode;
}

export function TableStatusScreen({
  status,
  ownTexts = {},
  onRetry,
  onNewGame,
  onExit,
  otherSave,
}: TableStatusScreenProps) {
  const { t } = useTranslation();
  const { retry, busy, offline } = useBoardRetry(onRetry);
  const way = WAYS_OUT[status];
  // `conflict` also leads to `retry`, but passes false, so `onRetry` runs without the update
  // check. When offline, a failed load shows the offline message even if `ownTexts` has one for
  // `failed`.
  const isLost = status === "failed";
  const actions = { retry: () => void retry(isLost), newGame: onNewGame, exit: onExit };
  return (
    <div className="grid h-full place-items-center p-ds-panel" role="alert" data-status={status}>
      <EmptyState
        icon="warning"
        tone="info"
        action={
          <div className="flex flex-wrap justify-center gap-2">
            <Button busy={busy} onClick={() => actions[way]()}>
              {t(ownTexts[way] ?? LABELS[way])}
            </Button>
            {status === "invalid" && otherSave}
          </div>
        }
      >
        {t(
          isLost && offline
            ? "device.status.failedOffline"
            : (ownTexts[status] ?? `device.status.${status}`),
        )}
      </EmptyState>
    </div>
  );
}
