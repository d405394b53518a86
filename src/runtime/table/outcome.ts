import type { GameEvent, TableModule, TableOutcome } from "../contract";
import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";

/** Somebody, or nobody because the game was drawn. */
export type Winner = PlayerId | "draw";

export type OutcomeClass = "win" | "loss" | "draw" | "table" | "watch";

/** The sound of each end; `table` is a shared device, `watch` somebody else's game. */
export const RESULT_SFX: Record<OutcomeClass, string> = {
  win: "sfx-win",
  watch: "sfx-win",
  table: "sfx-win",
  loss: "sfx-lose",
  draw: "sfx-tie",
};

/** Everyone in seat order for a draw; else the winner, then the others in theirs. */
export function rankingFor(winner: Winner, players: readonly PlayerId[]): PlayerId[] {
  if (winner === "draw") return [...players];
  return [winner, ...players.filter((player) => player !== winner)];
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
  if (!state || winner === null || event.type !== "match.ended") return null;
  const { rankings, tiers = [] } = event.payload;
  const end = { phase: FINISHED_PHASE, turn: null, endReason: "forfeit" };
  const ended = { ...state, ...end, winner };
  if (rankings.length <= 2) return ended;
  // Several may share the first place without the game being drawn for everybody.
  const shared = winner === "draw" && tiers.length > 1;
  return { ...ended, winner: shared ? rankings[0]! : winner, rankings, tiers };
}

/** The 0-based place of the ranking's index-th player; players of one tier share theirs. */
export function placeOf(outcome: Pick<TableOutcome, "tiers">, index: number): number {
  if (!outcome.tiers) return index;
  let end = 0;
  for (const [place, size] of outcome.tiers.entries()) {
    end += size;
    if (index < end) return place;
  }
  return outcome.tiers.length + index - end;
}

export function isDrawOutcome({ draw, ranking, tiers }: TableOutcome): boolean {
  return !!draw || (ranking.length > 0 && (tiers?.[0] ?? 0) >= ranking.length);
}

/** Those in first place; nobody on a draw. */
export function outcomeWinners(outcome: TableOutcome): PlayerId[] {
  if (isDrawOutcome(outcome)) return [];
  return outcome.ranking.filter((_, index) => placeOf(outcome, index) === 0);
}

/** What the end means to this device. */
export function outcomeClass(
  outcome: TableOutcome,
  myPlayerId: PlayerId | null,
  spectating: boolean,
): OutcomeClass {
  if (spectating) return "watch";
  const played = myPlayerId === null || outcome.ranking.includes(myPlayerId);
  if (!played) return "watch";
  if (isDrawOutcome(outcome)) return "draw";
  if (myPlayerId === null) return "table";
  return outcomeWinners(outcome).includes(myPlayerId) ? "win" : "loss";
}

/** The product itself doesn't call this: it is part of what other modules may rely on. */
export function hasPresentation(
  module: TableModule,
): module is TableModule & Required<Pick<TableModule, "presentation">> {
  return typeof module.presentation === "function";
}
