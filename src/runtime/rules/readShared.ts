import { FINISHED_PHASE, type GameState } from "./state";
import { cloneState } from "./views";

/** What every state of a game has in common. */
export interface StateShape {
  /** How many sit at a table, or the fewest and the most. */
  seats: number | readonly [fewest: number, most: number];
  /** The phases of a running game; `finished` is one in every game. */
  phases: readonly string[];
}

/** A state whose shared fields are proven and whose own ones are not. */
export type Unproven<State extends GameState> = GameState & {
  readonly [Field in Exclude<keyof State, keyof GameState>]: unknown;
};

/** The first half of every `readState`: see `RulesKit.readShared`. */
export function readShared<State extends GameState>(
  raw: unknown,
  { seats, phases }: StateShape,
): Unproven<State> | null {
  if (typeof raw !== "object" || raw === null || Array.isArray(raw)) return null;
  const saved = cloneState(raw) as Unproven<State>;
  const { players, phase, turn, winner, moveNumber, moveSeq } = saved;
  const [fewest, most] = typeof seats === "number" ? [seats, seats] : seats;
  const seated =
    Array.isArray(players) &&
    players.length >= fewest &&
    players.length <= most &&
    players.every(Number.isInteger) &&
    new Set(players).size === players.length;
  const valid =
    seated &&
    (phase === FINISHED_PHASE || phases.includes(phase)) &&
    (turn === null || players.includes(turn)) &&
    (winner === null || winner === "draw" || players.includes(winner)) &&
    [moveNumber, moveSeq].every(Number.isInteger);
  return valid ? saved : null;
}

/** A running game has somebody on turn and no winner, a finished one the reverse. */
export function turnFitsPhase({ phase, turn, winner }: GameState): boolean {
  return phase === FINISHED_PHASE ? turn === null && winner !== null : turn !== null && !winner;
}
