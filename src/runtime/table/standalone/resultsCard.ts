import type { PlayerId } from "../../rules/state";
import { el } from "../elements";
import type { ResultOptions } from "../standaloneTable";
import { requireHost, type Table } from "../table";
import { aboutPlayer, formatNumber, playerName } from "../texts";

/** The final ranking, with buttons for another game and for leaving. */
export function resultsCard(
  table: Table,
  ranking: readonly PlayerId[],
  subtitle: string,
  options: ResultOptions,
): HTMLElement {
  const host = requireHost(table, "showResults");
  const heading = options.heading ?? host.t("ui.winner", aboutPlayer(host, ranking[0]!));
  const button = (action: string, look: string, key: string) =>
    el(table, "button", {
      className: `qeb-btn qeb-btn--${look}`,
      attrs: { type: "button", "data-action": action },
      text: host.t(key),
    });
  const rematch = host.onRematch ? [button("rematch", "primary", "ui.rematch")] : [];
  return el(table, "div", {
    className: "qeb-results-card",
    attrs: { dir: host.dir },
    children: [
      el(table, "h3", { text: heading }),
      el(table, "div", { className: "qeb-results-sub", text: subtitle }),
      ...ranking.map((player, index) => rankRow(table, player, index, options)),
      el(table, "div", {
        className: "qeb-results-actions",
        children: [...rematch, button("home", "ghost", "ui.home")],
      }),
    ],
  });
}

function rankRow(
  table: Table,
  player: PlayerId,
  index: number,
  { draw, seatOf, medal, place }: ResultOptions,
): HTMLElement {
  const host = requireHost(table, "showResults");
  const number = formatNumber(host)(index + 1);
  const seated = host.match.players.find(({ id }) => id === player)?.seat ?? 0;
  const seat = seatOf?.(player) ?? seated;
  const look = medal?.(player, seat) ?? { text: number };
  const { seatColors, seatDark } = table.presentation?.() ?? table.cfg;
  const you = el(table, "span", { text: `(${host.t("ui.you")})` });
  const isMe = player === host.match.myPlayerId;
  const standing = draw ? "½" : index === 0 ? "🏆" : number;
  return el(table, "div", {
    className: `qeb-rank qeb-rank--${draw ? 1 : index + 1}`,
    children: [
      el(table, "span", {
        className: ["qeb-medal", look.className].filter(Boolean).join(" "),
        style: { "--c": seatColors[seat] ?? "", "--d": seatDark[seat] ?? "" },
        html: look.html,
        text: look.text,
      }),
      el(table, "span", {
        className: "qeb-rank-name",
        text: playerName(host, player),
        children: isMe ? [" ", you] : [],
      }),
      el(table, "span", {
        className: "qeb-rank-place",
        text: place?.(player, index) ?? standing,
      }),
    ],
  });
}
