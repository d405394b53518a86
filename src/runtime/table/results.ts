import type { GameEvent, TableOutcome } from "../contract";
import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";
import type { ResultOptions, StandaloneParts } from "./dress";
import { clearFeedback } from "./feedbackSlots";
import type { Winner } from "./outcome";
import { reportDialog } from "./overlays";
import type { Table } from "./table";
import { outcomeHeading } from "./texts";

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
  layer.replaceChildren(table.dress!.resultsCard(ranking, subtitle, options));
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

/** Shows the position and its result where no shell does; else it only settles the result. */
export function renderPosition<State extends GameState>(
  table: Table<State>,
  state: State,
  partsOf: (state: State) => StandaloneParts,
): void {
  const outcome = table.presentation?.().outcome(state);
  const { results, ...parts } = table.dress ? partsOf(state) : {};
  table.dress?.renderSurroundings(state, parts);
  renderResults(table, outcome?.ranking, outcome?.subtitle, { draw: outcome?.draw, ...results });
}
