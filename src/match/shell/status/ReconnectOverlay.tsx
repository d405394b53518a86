import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { useListFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { TablePresence } from "@/runtime/contract";
import { Spinner } from "@/ui/surfaces/Spinner";

interface ReconnectOverlayProps {
  presence: Pick<TablePresence, "connection" | "isCut">;
  /** Players who left the table for a moment. */
  awaited: readonly { name: string }[];
}

/** Says over the board why nothing happens: no connection, or a player who is away. */
export function ReconnectOverlay({ presence, awaited }: ReconnectOverlayProps) {
  const { t } = useTranslation();
  const names = useListFormat({ style: "short", type: "conjunction" });
  const offline = useOffline();
  const degraded = presence.connection === "degraded";
  // Whoever is away has their clock, and where only the live channel is blocked, the table asks for news.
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
