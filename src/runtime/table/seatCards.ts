import type { PlayerId } from "../rules/state";
import type { BaseGameModule } from "./baseGameModule";

const TIMER_RING =
  '<svg class="qeb-timer" viewBox="0 0 44 44" aria-hidden="true">' +
  '<circle class="qeb-timer-track" cx="22" cy="22" r="20"/>' +
  '<circle class="qeb-timer-fill" cx="22" cy="22" r="20" stroke-dasharray="125.66" stroke-dashoffset="0"/>' +
  "</svg>";

/** The card of a seat at a standalone table. */
export function seatCard(
  table: BaseGameModule,
  seat: number,
  playerId: PlayerId,
  active: boolean,
  withTimer: boolean,
  detail: string,
): HTMLElement {
  const host = table.requireHost("cardEl");
  const { seatColors, seatDark } = table.cfg;
  const avatar = table.renderAvatar(seat, playerId);
  const face =
    active && withTimer ? `<span class="qeb-av-wrap">${TIMER_RING}${avatar}</span>` : avatar;
  const copy = table.el("div", {
    className: "qeb-copy",
    children: [
      table.el("span", { className: "qeb-name", text: table.nameOf(playerId) }),
      table.el("span", {
        className: "qeb-sub",
        children: [table.el("span", { className: "qeb-dot" }), table.txt(detail)],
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

/** Redraws the cards that this table has. */
export function renderCards(
  table: BaseGameModule,
  players: readonly PlayerId[],
  active: PlayerId | null,
  withTimer: boolean,
  detail: (player: PlayerId) => string,
): void {
  for (const [seat, player] of players.entries()) {
    table.els[`card${seat}`]?.replaceWith(
      table.cardEl(seat, player, player === active, withTimer, detail(player)),
    );
  }
  table.refreshEls();
  const { bottomRow } = table.els;
  if (bottomRow) bottomRow.hidden = players.length <= 2;
}
