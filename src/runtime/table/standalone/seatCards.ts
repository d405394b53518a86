import type { SeatMark } from "../../contract";
import { escapeHtml } from "../../markup";
import type { PlayerId } from "../../rules/state";
import { el, refreshEls } from "../elements";
import { requireHost, type Table } from "../table";
import { formatNumber, playerName } from "../texts";

const TIMER_RING =
  '<svg class="qeb-timer" viewBox="0 0 44 44" aria-hidden="true">' +
  '<circle class="qeb-timer-track" cx="22" cy="22" r="20"/>' +
  '<circle class="qeb-timer-fill" cx="22" cy="22" r="20" stroke-dasharray="125.66" stroke-dashoffset="0"/>' +
  "</svg>";

/** The face of a seat: what its player plays with, or its number. */
export function avatar(table: Table, seat: number): string {
  const seats = table.state ? table.presentation?.().seats(table.state) : null;
  const mark = seats?.find((seated) => seated.seat === seat)?.mark;
  const face = markHtml(mark) ?? formatNumber(table.host)(seat + 1);
  return `<span class="${mark ? "qeb-avatar qeb-piece-avatar" : "qeb-avatar"}">${face}</span>`;
}

function markHtml(mark: SeatMark | undefined): string | null {
  if (mark?.kind === "label") return escapeHtml(mark.text);
  if (mark?.kind !== "vector") return null;
  const paths = mark.paths.map((path) => `<path d="${path}"/>`).join("");
  return `<svg viewBox="${mark.viewBox}" fill="#fff" aria-hidden="true">${paths}</svg>`;
}

/** The card of a seat at a standalone table. */
export function seatCard(
  table: Table,
  seat: number,
  playerId: PlayerId,
  active: boolean,
  withTimer: boolean,
  detail: string,
): HTMLElement {
  const host = requireHost(table, "cardEl");
  const { seatColors, seatDark } = table.presentation?.() ?? table.cfg;
  const plain = table.renderAvatar(seat, playerId);
  const face =
    active && withTimer ? `<span class="qeb-av-wrap">${TIMER_RING}${plain}</span>` : plain;
  const copy = el(table, "div", {
    className: "qeb-copy",
    children: [
      el(table, "span", { className: "qeb-name", text: playerName(host, playerId) }),
      el(table, "span", {
        className: "qeb-sub",
        children: [el(table, "span", { className: "qeb-dot" }), detail],
      }),
    ],
  });
  return el(table, "div", {
    className: active ? "qeb-card qeb-card--active" : "qeb-card",
    attrs: { "data-el": `card${seat}`, dir: host.dir, "aria-current": active },
    style: { "--c": seatColors[seat] ?? "", "--d": seatDark[seat] ?? "" },
    html: face,
    children: [copy],
  });
}

/** Redraws the cards that this table has. */
export function renderCards(
  table: Table,
  players: readonly PlayerId[],
  active: PlayerId | null,
  withTimer: boolean,
  detail: (player: PlayerId) => string,
): void {
  for (const [seat, player] of players.entries()) {
    table.els[`card${seat}`]?.replaceWith(
      seatCard(table, seat, player, player === active, withTimer, detail(player)),
    );
  }
  refreshEls(table);
  const { bottomRow } = table.els;
  if (bottomRow) bottomRow.hidden = players.length <= 2;
}
