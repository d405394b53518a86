import { MAX_MISSED_TURNS, type PlayerId, RESIGN_INTENT } from "../../src/runtime/rules/state";
import type { RefereeAction } from "./referee";

/** How much a player has taken part in a match. */
export interface Effort {
  /** Without moves that were made for them. */
  moves: number;
  /** Resigned, or was removed for missing turns. */
  quit: boolean;
  /** Was removed for missing turns. */
  absent: boolean;
}

export const NO_EFFORT: Effort = { moves: 0, quit: false, absent: false };

/** `missed` is the number of consecutive turns that the player has missed. */
export function countAction(
  efforts: Map<PlayerId, Effort>,
  { actor, type, standIn }: RefereeAction,
  missed: number,
): void {
  if (actor === null || standIn) return;
  const effort = efforts.get(actor) ?? NO_EFFORT;
  if (type !== "forfeit" && type !== RESIGN_INTENT) {
    efforts.set(actor, { ...effort, moves: effort.moves + 1 });
  } else {
    efforts.set(actor, { ...effort, quit: true, absent: missed >= MAX_MISSED_TURNS });
  }
}

/** Moves that a player needs for a result to count when somebody quits. */
const MIN_MOVES = 4;
/** Exceptions for games that can be decided sooner. */
const SHORT_GAMES: Readonly<Record<string, number>> = { balloon: 2, rps: 2, tictactoe: 2 };

/** Whether the player has taken part enough for the result to count. */
export function tookPart(efforts: Map<PlayerId, Effort>, gameId: string, player: PlayerId) {
  const wasPlayedOut = [...efforts.values()].every(({ quit }) => !quit);
  const { moves } = efforts.get(player) ?? NO_EFFORT;
  return wasPlayedOut || moves >= (SHORT_GAMES[gameId] ?? MIN_MOVES);
}
