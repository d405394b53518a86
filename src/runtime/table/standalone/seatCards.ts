/*
 * Draws the seat cards and the pictures on them. `renderCards` builds a fresh card per player with
 * `seatCard` and puts it in place of the old one. Each new card carries the same `data-el` name as
 * the one it replaces, which is what lets the next render find it again.
 */
import type { SeatMark } from "../../contract";
import { escapeHtml } from "../../markup";
import type { PlayerId } from "../../rules/state";
import type { Table } from "../table";

/**
 * The dash length 125.66 is the circumference of the circle, 2π × 20, so an offset of 0 shows the
 * full ring.
 */
const TIMER_RING =
  '<svg class="qeb-timer" viewBox="0 0 44 44" aria-hidden="true">' +
  '<circle class="qeb-timer-track" cx="22" cy="22" r="20"/>' +
  '<circle class="qeb-timer-fill" cx="22" cy="22" r="20" stroke-dasharray="125.66" stroke-dashoffset="0"/>' +
  "</svg>";

/** Markup of a seat's picture: its player's mark, or its number. */
export function avatar(table: Table, seat: number): string {
  const seats = table.state ? table.presentation?.().seats(table.state) : null;
  const mark = seats?.find((seated) => seated.seat === seat)?.mark;
  // Seats count from 0 but are shown from 1: without a mark, seat 0 shows 1. The same happens
  // while the table has no state yet.
  const face = markHtml(mark) ?? table.fmt()(seat + 1);
  return `<span class="${mark ? "qeb-avatar qeb-piece-avatar" : "qeb-avatar"}">${face}</span>`;
}

/**
 * Returns null for a missing or other kind of mark, which makes `avatar` fall back to the number.
 * A label is escaped because the result is inserted as markup.
 */
function markHtml(mark: SeatMark | undefined): string | null {
  if (mark?.kind === "label") return escapeHtml(mark.text);
  if (mark?.kind !== "vector") return null;
  const paths = mark.paths.map((path) => `<path d="${path}"/>`).join("");
  return `<svg viewBox="${mark.viewBox}" fill="#fff" aria-hidden="true">${paths}</svg>`;
}

export function seatCard(
  table: Table,
  seat: number,
  playerId: PlayerId,
  active: boolean,
  withTimer: boolean,
  detail: string,
): HTMLElement {
  const host = table.requireHost("cardEl");
  const { seatColors, seatDark } = table.presentation?.() ?? table.cfg;
  const plain = table.renderAvatar(seat, playerId);
  // The countdown ring appears just on the active player's card, and only if the turn is timed.
  const face =
    active && withTimer ? `<span class="qeb-av-wrap">${TIMER_RING}${plain}</span>` : plain;
  const copy = table.el("div", {
    className: "qeb-copy",
    children: [
      table.el("span", { className: "qeb-name", text: table.nameOf(playerId) }),
      table.el("span", {
        className: "qeb-sub",
        children: [table.el("span", { className: "qeb-dot" }), detail],
      }),
    ],
  });
  return table.el("div", {
    className: active ? "qeb-card qeb-card--active" : "qeb-card",
    attrs: { "data-el": `card${seat}`, dir: host.dir, "aria-current": active },
    style: { "--c": seatColors[seat] ?? "", "--d": seatDark[seat] ?? "" },
    html: face,
    children: [copy],
  });
}

/** Redraws the existing cards. */
export function renderCards(
  table: Table,
  players: readonly PlayerId[],
  active: PlayerId | null,
  withTimer: boolean,
  detail: (player: PlayerId) => string,
): void {
  // A player's position in `players` is the seat number. A seat without an element on the page is
  // skipped.
  for (const [seat, player] of players.entries()) {
    table.els[`card${seat}`]?.replaceWith(
      seatCard(table, seat, player, player === active, withTimer, detail(player)),
    );
  }
  // Must follow the loop: the old cards have left the page, and `table.els` has to point to the
  // new ones before the next render replaces them.
  table.refreshEls();
  const { bottomRow } = table.els;
  // The bottom row holds seats 2 and 3, so it appears from three players on.
  if (bottomRow) bottomRow.hidden = players.length <= 2;
}
