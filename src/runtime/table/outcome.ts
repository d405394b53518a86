import type { GameEvent, TableModule, TableOutcome } from "../contract";
import { FINISHED_PHASE, type GameState, type PlayerId } from "../rules/state";

export type Winner = PlayerId | "draw";

export type OutcomeClass = "win" | "loss" | "draw" | "table" | "watch";

/** `table` is a shared device, `watch` a game between others. */
export const RESULT_SFX: Record<OutcomeClass, string> = {
  win: "sfx-win",
  watch: "sfx-win",
  table: "sfx-win",
  loss: "sfx-lose",
  draw: "sfx-tie",
};

/** Seat order for a draw. Otherwise the winner, then the others in seat order. */
export function rankingFor(winner: Winner, players: readonly PlayerId[]): PlayerId[] {
  if (winner === "draw") return [...players];
  return [winner, ...players.filter((player) => player !== winner)];
}

/**
 * The winner of a match that ended without a finished state, by a forfeit or a time-out. Null if
 * the event doesn't end it.
 */
export function forfeitWinner(event: GameEvent, finished: boolean): Winner | null {
  if (event.type !== "match.ended" || finished) return null;
  const { winnerId } = event.payload;
  return typeof winnerId === "number" ? winnerId : "draw";
}

/** The current state, finished by such an event. Null if the event doesn't end the match. */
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
  // Several players can share the first place although the game as a whole isn't a draw.
  const shared = winner === "draw" && tiers.length > 1;
  return { ...ended, winner: shared ? rankings[0]! : winner, rankings, tiers };
}

/** The 0-based place of the player at `index` in the ranking. Players of one tier share a place. */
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

/** The players in first place; nobody for a draw. */
export function outcomeWinners(outcome: TableOutcome): PlayerId[] {
  if (isDrawOutcome(outcome)) return [];
  return outcome.ranking.filter((_, index) => placeOf(outcome, index) === 0);
}

/** The outcome from the view of this device. */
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

/** Not used in this repository, but part of this module's public interface. */
export function hasPresentation(
  module: TableModule,
): module is TableModule & Required<Pick<TableModule, "presentation">> {
  return typeof module.presentation === "function";
}
