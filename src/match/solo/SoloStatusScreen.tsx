import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { useBoardRetry } from "../screen/useBoardRetry";
import type { SoloStatus } from "./soloTable";

interface SoloStatusScreenProps {
  status: Exclude<SoloStatus, "loading" | "ready">;
  onRetry: () => void;
  onNewGame: () => void;
}

/** Says why there is no board, and offers the one thing that helps. */
export function SoloStatusScreen({ status, onRetry, onNewGame }: SoloStatusScreenProps) {
  const { t } = useTranslation();
  const { retry, busy, offline } = useBoardRetry(onRetry);
  const ways = { failed: retry, conflict: onRetry, invalid: onNewGame };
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
          <Button busy={busy} onClick={() => ways[status]()}>
            {t(status === "invalid" ? "solo.new" : "common.retry")}
          </Button>
        }
      >
        {t(stillOffline ? "device.status.failedOffline" : `solo.${status}`)}
      </EmptyState>
    </div>
  );
}
