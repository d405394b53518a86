/*
 * Shows the state of a seat's connection as a dot with a translated label. The connection is part
 * of the text key, so `bot` reads `match.presence.bot`, and each new connection state needs a text
 * of that name.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import type { SeatConnection } from "./seatView";

interface ConnectionDotProps {
  connection: SeatConnection;
  /** Shows only the dot; the label is for screen readers. */
  compact?: boolean;
}

export function ConnectionDot({ connection, compact = false }: ConnectionDotProps) {
  const { t } = useTranslation();
  return (
    <span
      className="game-presence"
      data-connection={connection}
      data-compact={compact || undefined}
    >
      <span className="game-presence__dot" data-motion="" aria-hidden="true" />
      {!compact && connection === "bot" && <Icon name="bot" size="sm" />}
      <span className={compact ? "sr-only" : undefined}>{t(`match.presence.${connection}`)}</span>
    </span>
  );
}
