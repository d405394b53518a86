import type { GameEvent, TableOutcome } from "../contract";
import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";
import { el } from "./elements";
import { clearFeedback } from "./feedback";
import type { Winner } from "./outcome";
import { reportDialog } from "./overlays";
import { requireHost, type Table } from "./table";
import { formatNumber, outcomeHeading, playerName } from "./texts";

export interface ResultOptions {
  heading?: string;
  draw?: boolean;
  seatOf?: (player: PlayerId) => number;
  medal?: (player: PlayerId, seat: number) => { className?: string; html?: string; text?: string };
  place?: (player: PlayerId, index: number) => string;
}

/** Everyone in seat order for a draw; else the winner, then the others in theirs. */
export function rankingFor(winner: Winner, players: readonly PlayerId[]): PlayerId[] {
  if (winner === "draw") return [...players];
  return [winner, ...players.filter((player) => player !== winner)];
}

/** How the state's `winner` ended the game, for a presentation; null while it runs. */
export function outcomeOf({ winner, players }: GameState, subtitle: string): TableOutcome | null {
  if (winner === null) return null;
  return { ranking: rankingFor(winner, players), draw: winner === "draw", subtitle };
}

/** Who won a match that ended without the state saying so: a forfeit or a time-out. */
export function forfeitWinner(event: GameEvent, finished: boolean): Winner | null {
  if (event.type !== "match.ended" || finished) return null;
  const { winnerId } = event.payload;
  return typeof winnerId === "number" ? winnerId : "draw";
}

/** The shown state, finished for such an end; null when the event ends nothing. */
export function forfeitedState<State extends GameState>(
  state: State | null,
  event: GameEvent,
): State | null {
  const winner = state && forfeitWinner(event, state.winner !== null);
  if (!state || winner === null) return null;
  return { ...state, phase: FINISHED_PHASE, turn: null, winner, endReason: "forfeit" };
}

/**
 * Shows the results of a standalone table, or closes them when there is no ranking. Where a shell
 * shows the results, it only answers whether one has just been reached.
 */
export function renderResults(
  table: Table,
  ranking: readonly PlayerId[] | null | undefined,
  subtitle = "",
  options: ResultOptions = {},
): boolean {
  const finished = !!ranking?.length;
  if (finished) {
    clearFeedback(table, "toast");
    clearFeedback(table, "fx");
  }
  const layer = table.els.results;
  if (!layer) {
    const reached = finished && !table.resultShown;
    table.resultShown = finished;
    return reached;
  }
  if (!finished) {
    layer.classList.remove("qeb-open");
    layer.replaceChildren();
    reportDialog(table);
    return false;
  }
  if (layer.classList.contains("qeb-open")) return false;
  layer.replaceChildren(resultsCard(table, ranking, subtitle, options));
  layer.classList.add("qeb-open");
  reportDialog(table);
  return true;
}

/** Shows the results of a game that one player won or nobody did; closes them without a winner. */
export function renderOutcome(
  table: Table,
  winner: Winner | null,
  players: readonly PlayerId[],
  subtitle?: string,
  options?: ResultOptions,
): boolean {
  if (winner === null) return renderResults(table, null);
  const heading = outcomeHeading(table.host, winner, players);
  const draw = winner === "draw";
  return renderResults(table, rankingFor(winner, players), subtitle, { ...options, heading, draw });
}

function resultsCard(
  table: Table,
  ranking: readonly PlayerId[],
  subtitle: string,
  options: ResultOptions,
): HTMLElement {
  const host = requireHost(table, "showResults");
  const heading = options.heading ?? host.t("ui.winner", { name: playerName(host, ranking[0]!) });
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
  const { seatColors, seatDark } = table.cfg;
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
