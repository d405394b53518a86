import { MOST_MISSED_TURNS, type PlayerId, RESIGN_INTENT } from "../../src/runtime/rules/state";
import type { RefereeAction } from "./referee";

/** What somebody has done for a match. */
export interface Effort {
  /** Moves of their own. */
  moves: number;
  /** Gave up, or was put out. */
  quit: boolean;
  /** Was put out for not playing at all. */
  absent: boolean;
}

export const NO_EFFORT: Effort = { moves: 0, quit: false, absent: false };

/** `missed` counts the turns in a row that the player has let pass. */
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
    efforts.set(actor, { ...effort, quit: true, absent: missed >= MOST_MISSED_TURNS });
  }
}

/** Less is no game, where somebody gives up. */
const LEAST_MOVES = 4;
/** Games that may be decided after so few moves. */
const SHORT_GAMES: Readonly<Record<string, number>> = { balloon: 2, rps: 2, tictactoe: 2 };

/** Whether the player has done enough for the result to say anything. */
export function tookPart(efforts: Map<PlayerId, Effort>, gameId: string, player: PlayerId) {
  const wasPlayedOut = [...efforts.values()].every(({ quit }) => !quit);
  const { moves } = efforts.get(player) ?? NO_EFFORT;
  return wasPlayedOut || moves >= (SHORT_GAMES[gameId] ?? LEAST_MOVES);
}
