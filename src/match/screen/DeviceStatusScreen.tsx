/*
 * Takes the place of the board when a game on this device can't be shown, with a text and a single
 * button. The status selects a way out, and that selects both the button's label and its action.
 * For example, `outdated` leads to `newGame`, so the button is labelled with `device.newGame` and
 * calls `onNewGame`.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import type { DeviceTableStatus } from "../device/tableView";
import { useBoardRetry } from "./useBoardRetry";

export type BlockedStatus = Exclude<DeviceTableStatus, "loading" | "ready">;

type WayOut = "reload" | "retry" | "newGame" | "exit";

/**
 * The type demands an entry for each blocked status, so a new one doesn't compile until it has a
 * way out.
 */
const WAYS_OUT: Record<BlockedStatus, WayOut> = {
  failed: "reload",
  invalid: "newGame",
  outdated: "newGame",
  broken: "newGame",
  conflict: "retry",
  unsupported: "exit",
};

const LABELS: Record<WayOut, string> = {
  reload: "common.retry",
  retry: "common.retry",
  newGame: "device.newGame",
  exit: "local.back",
};

interface DeviceStatusScreenProps {
  status: BlockedStatus;
  /** Nobody can pass the device on in this game, rather than play its bots. */
  local?: boolean;
  onRetry: () => void;
  onNewGame: () => void;
  onExit: () => void;
}

/** Says why there is no board, and offers the one thing that helps. */
export function DeviceStatusScreen({
  status,
  local = false,
  onRetry,
  onNewGame,
  onExit,
}: DeviceStatusScreenProps) {
  const { t } = useTranslation();
  const { retry, busy, offline } = useBoardRetry(onRetry);
  const way = WAYS_OUT[status];
  // `reload` and `retry` share a label but not an action: the first goes through `useBoardRetry`,
  // the second calls `onRetry` directly.
  const actions = { reload: retry, retry: onRetry, newGame: onNewGame, exit: onExit };

  function textKey(): string {
    // Being offline changes the text only for `failed`. Apart from the two cases here the status
    // itself ends the key, as in `device.status.conflict`.
    if (status === "failed" && offline) return "device.status.failedOffline";
    if (status === "unsupported" && local) return "device.status.localUnsupported";
    return `device.status.${status}`;
  }

  return (
    <div className="grid h-full place-items-center p-ds-panel" role="alert" data-status={status}>
      <EmptyState
        icon="warning"
        tone="info"
        action={
          <Button busy={busy} onClick={() => actions[way]()}>
            {t(LABELS[way])}
          </Button>
        }
      >
        {t(textKey())}
      </EmptyState>
    </div>
  );
}
