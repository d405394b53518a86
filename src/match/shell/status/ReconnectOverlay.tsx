import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { useListFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { TablePresence } from "@/runtime/contract";
import { Spinner } from "@/ui/surfaces/Spinner";

interface ReconnectOverlayProps {
  presence: Pick<TablePresence, "connection" | "isCut">;
  /** Players who are away, but may come back. */
  awaited: readonly { name: string }[];
}

/** Explains above the board why nothing happens: the connection is lost, or a player is away. */
export function ReconnectOverlay({ presence, awaited }: ReconnectOverlayProps) {
  const { t } = useTranslation();
  const names = useListFormat({ style: "short", type: "conjunction" });
  const offline = useOffline();
  const degraded = presence.connection === "degraded";
  // The game continues if a player is away, because their clock is running, and if only the live
  // channel is blocked, because the table then polls.
  const playsOn = !degraded || (!offline && !presence.isCut);
  const text = degraded
    ? t("match.reconnecting")
    : awaited.length > 0 &&
      t("match.playerAway", { name: names.format(awaited.map(({ name }) => isolateText(name))) });
  return (
    <div
      className="game-reconnect"
      role="status"
      data-reason={text ? (degraded ? "connection" : "absent") : undefined}
      data-passing={playsOn || undefined}
    >
      {text && (
        <span key={text} className="game-reconnect__pill">
          {degraded && <Spinner size={14} />}
          {text}
        </span>
      )}
    </div>
  );
}
