import type { GameState, PlayerId } from "@/runtime/rules/state";
import {
  type BackgammonBoard,
  type BackgammonMove,
  HOME,
  pipCount,
  positionFor,
  type Seat,
  toBoardMove,
} from "./board";
import { allowedSeatMoves } from "./movegen";

export type DicePair = [number, number];
export type BackgammonPhase = "roll" | "move" | "double" | "finished";
export type WinType = "normal" | "gammon" | "backgammon";

export interface Cube {
  /** The table plays with the doubling cube. */
  enabled: boolean;
  value: number;
  /** Who may double next; null while the cube is in the middle. */
  owner: PlayerId | null;
  /** Who has doubled and waits for the answer. */
  pendingBy: PlayerId | null;
}

export interface BackgammonState extends GameState, BackgammonBoard {
  phase: BackgammonPhase;
  /** The first player's die and the second's, after the ties that were rolled again. */
  openingRoll: { rolls: DicePair; ties: DicePair[] };
  /** Of the running turn, as rolled. */
  dice: DicePair | null;
  /** What is left to play of them. */
  remainingDice: number[];
  /** The last checker moved, by whichever seat. */
  lastMove: { move: BackgammonMove; seat: Seat } | null;
  /** The dice of the last completed turn; with `noMove` they could not be played at all. */
  lastRoll: { dice: DicePair; by: PlayerId; noMove: boolean } | null;
  cube: Cube;
  winner: PlayerId | null;
  winType: WinType | null;
  /** The points won. */
  score: number | null;
  // Read off the board after every change; stored values are never trusted.
  allowedMoves: BackgammonMove[];
  pips: Record<string, number>;
}

export const CUBE_CAP = 64;
/** Opening rolls in all, after which a tie is broken. */
export const MOST_OPENING_ROLLS = 32;
export const WIN_FACTORS: Record<WinType, number> = { normal: 1, gammon: 2, backgammon: 3 };

export const seatOfPlayer = ({ players }: Pick<GameState, "players">, player: PlayerId) =>
  (player === players[1] ? 1 : 0) as Seat;

/** The player may double before this roll; whose turn it is, is asked elsewhere. */
export function mayDouble(
  { cube, phase }: Pick<BackgammonState, "cube" | "phase">,
  player: PlayerId,
): boolean {
  const { enabled, value, owner } = cube;
  return phase === "roll" && enabled && value < CUBE_CAP && (owner === null || owner === player);
}

/** What bearing off the last checker wins against the loser's position. */
export function winTypeOf(board: BackgammonBoard, winner: PlayerId): WinType {
  const seat = seatOfPlayer(board, winner);
  const { oppOff, oppBar, opp } = positionFor(board, seat);
  if (oppOff > 0) return "normal";
  const isCaught = oppBar > 0 || opp.slice(1, HOME + 1).some((count) => count > 0);
  return isCaught ? "backgammon" : "gammon";
}

/** The state with everything that follows from its board and dice. */
export function withDerived(
  state: Omit<BackgammonState, "allowedMoves" | "pips">,
): BackgammonState {
  const { players, phase, turn, remainingDice } = state;
  const positions = [positionFor(state, 0), positionFor(state, 1)];
  const seat = turn === null ? 0 : seatOfPlayer(state, turn);
  const moves =
    phase === "move" && turn !== null ? allowedSeatMoves(positions[seat]!, remainingDice) : [];
  return {
    ...state,
    allowedMoves: moves.map((move) => toBoardMove(seat, move)),
    pips: Object.fromEntries(players.map((id, index) => [id, pipCount(positions[index]!)])),
  };
}
