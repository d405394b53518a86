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
  /** Whether this table plays with the doubling cube. */
  enabled: boolean;
  value: number;
  /** The player who may double next; null while both may. */
  owner: PlayerId | null;
  /** The player whose double awaits an answer. */
  pendingBy: PlayerId | null;
}

export interface BackgammonState extends GameState, BackgammonBoard {
  phase: BackgammonPhase;
  /** One die for each seat, after `ties` that were rolled again. */
  openingRoll: { rolls: DicePair; ties: DicePair[] };
  /** The roll of the current turn. */
  dice: DicePair | null;
  /** The dice of the current turn that are still to be played. */
  remainingDice: number[];
  lastMove: { move: BackgammonMove; seat: Seat } | null;
  /** The last completed turn; `noMove` means that the roll could not be played at all. */
  lastRoll: { dice: DicePair; by: PlayerId; noMove: boolean } | null;
  cube: Cube;
  winner: PlayerId | null;
  winType: WinType | null;
  /** Points won, including the cube. */
  score: number | null;
  // Derived after every change and on load; saved values are ignored.
  allowedMoves: BackgammonMove[];
  pips: Record<string, number>;
}

export const CUBE_CAP = 64;
export const MAX_OPENING_ROLLS = 32;
export const WIN_FACTORS: Record<WinType, number> = { normal: 1, gammon: 2, backgammon: 3 };

export const seatOfPlayer = ({ players }: Pick<GameState, "players">, player: PlayerId) =>
  (player === players[1] ? 1 : 0) as Seat;

/** Doesn't check whose turn it is. */
export function mayDouble(
  { cube, phase }: Pick<BackgammonState, "cube" | "phase">,
  player: PlayerId,
): boolean {
  const { enabled, value, owner } = cube;
  return phase === "roll" && enabled && value < CUBE_CAP && (owner === null || owner === player);
}

/** What the winner gets for the loser's position when the last checker is borne off. */
export function winTypeOf(board: BackgammonBoard, winner: PlayerId): WinType {
  const seat = seatOfPlayer(board, winner);
  const { oppOff, oppBar, opp } = positionFor(board, seat);
  if (oppOff > 0) return "normal";
  const isCaught = oppBar > 0 || opp.slice(1, HOME + 1).some((count) => count > 0);
  return isCaught ? "backgammon" : "gammon";
}

/** Computes `allowedMoves` and `pips`. */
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
