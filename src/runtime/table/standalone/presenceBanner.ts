/*
 * Shows at most one problem in the banner, the first that applies: lost drawing context, degraded
 * connection, absent seats. An absent opponent therefore goes unmentioned while either of the
 * others lasts.
 */
import type { Table } from "../table";

/** Shows a problem with the drawing, the connection or a player. */
export function renderStatus(table: Table): void {
  const { host, els, contextLost, presence } = table;
  const banner = els.presence;
  if (!banner || !host) return;
  const waits = contextLost
    ? "contextLost"
    : presence.connection === "degraded"
      ? "degraded"
      : null;
  const trouble = waits ?? (presence.absentSeats.length > 0 ? "opponentLeft" : null);
  banner.hidden = trouble === null;
  banner.dataset.tone = waits ? "wait" : "gone";
  banner.textContent = trouble ? host.t(`ui.connection.${trouble}`) : "";
}
