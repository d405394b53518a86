import type { PlayerId } from "../../rules/state";
import { el, refreshEls } from "../elements";
import { requireHost, type Table } from "../table";
import { playerName } from "../texts";

const TIMER_RING =
  '<svg class="qeb-timer" viewBox="0 0 44 44" aria-hidden="true">' +
  '<circle class="qeb-timer-track" cx="22" cy="22" r="20"/>' +
  '<circle class="qeb-timer-fill" cx="22" cy="22" r="20" stroke-dasharray="125.66" stroke-dashoffset="0"/>' +
  "</svg>";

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
  const { seatColors, seatDark } = table.cfg;
  const avatar = table.renderAvatar(seat, playerId);
  const face =
    active && withTimer ? `<span class="qeb-av-wrap">${TIMER_RING}${avatar}</span>` : avatar;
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
