/*
 * Builds the results card from a ranking, best player first, and leaves mounting it to
 * `renderResults`. Each ranked player becomes one row, whose medal, seat and place text a game can
 * replace through `options`. The buttons carry no handlers, just a `data-action`.
 */
import type { PlayerId } from "../../rules/state";
import type { ResultOptions } from "../standaloneTable";
import type { Table } from "../table";

/** The final ranking, with buttons for a rematch and for leaving. */
export function resultsCard(
  table: Table,
  ranking: readonly PlayerId[],
  subtitle: string,
  options: ResultOptions,
): HTMLElement {
  const host = table.requireHost("showResults");
  // The ranking needs at least one player here; `renderResults` ensures that by closing the layer
  // for an empty one.
  const heading = options.heading ?? host.t("ui.winner", table.about(ranking[0]!));
  const button = (action: string, look: string, key: string) =>
    table.el("button", {
      className: `qeb-btn qeb-btn--${look}`,
      attrs: { type: "button", "data-action": action },
      text: host.t(key),
    });
  // A host without `onRematch` gets no rematch button, leaving just the one for home.
  const rematch = host.onRematch ? [button("rematch", "primary", "ui.rematch")] : [];
  return table.el("div", {
    className: "qeb-results-card",
    attrs: { dir: host.dir },
    children: [
      table.el("h3", { text: heading }),
      table.el("div", { className: "qeb-results-sub", text: subtitle }),
      ...ranking.map((player, index) => rankRow(table, player, index, options)),
      table.el("div", {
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
  const host = table.requireHost("showResults");
  const number = table.fmt()(index + 1);
  const seated = host.match.players.find(({ id }) => id === player)?.seat ?? 0;
  // The game's own `seatOf` goes first, then the seat in the match, then 0 for a player the match
  // does not list. The seat selects the row's colours.
  const seat = seatOf?.(player) ?? seated;
  // Without a `medal` from the game, the medal shows the rank, counted from 1 and formatted by the
  // table.
  const look = medal?.(player, seat) ?? { text: number };
  const { seatColors, seatDark } = table.presentation?.() ?? table.cfg;
  const you = table.el("span", { text: `(${host.t("ui.you")})` });
  const isMe = player === host.match.myPlayerId;
  // Three ranked players show 🏆, 2 and 3; in a draw, each shows ½.
  const standing = draw ? "½" : index === 0 ? "🏆" : number;
  // In a draw, all rows share the class of first place, so none looks lower than another.
  return table.el("div", {
    className: `qeb-rank qeb-rank--${draw ? 1 : index + 1}`,
    children: [
      table.el("span", {
        className: ["qeb-medal", look.className].filter(Boolean).join(" "),
        style: { "--c": seatColors[seat] ?? "", "--d": seatDark[seat] ?? "" },
        html: look.html,
        text: look.text,
      }),
      table.el("span", {
        className: "qeb-rank-name",
        text: table.nameOf(player),
        children: isMe ? [" ", you] : [],
      }),
      table.el("span", {
        className: "qeb-rank-place",
        text: place?.(player, index) ?? standing,
      }),
    ],
  });
}
