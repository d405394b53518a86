import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { freePairs, type TilePair, type Tiles } from "./board";

export interface TilePairsBoard {
  tiles: Tiles;
  /** The last hint. It is kept even after its pair has been taken. */
  hint: TilePair | null;
  hintsUsed: number;
}

export type TilePairsLastMove =
  { player: PlayerId; type: "pair"; pair: TilePair } | { player: PlayerId; type: "hint" };

export interface TilePairsState extends GameState {
  phase: "starting" | "race" | "finished";
  round: number;
  clock: PhaseDeadline | null;
  clockRevision: number;
  /** The boards by player. A player's view has only their own. */
  secret: Record<PlayerId, TilePairsBoard>;
  /** The viewer's tiles. Empty for the referee, for spectators, and before the race. */
  privateBoard: Tiles;
  myPlayer: PlayerId | null;
  myHint: TilePair | null;
  myHintsUsed: number;
  racers: Record<PlayerId, { pairs: number }>;
  lastMove: TilePairsLastMove | null;
  options: [];
  /** Solo games only. */
  solo?: TilePairsSoloFacts;
}

export interface TilePairsSoloFacts {
  assisted: boolean;
  /** The number of pairs that can be put back. */
  undo: number;
  elapsedMs: number;
  bestMs: number | null;
  assistedBestMs: number | null;
}

export const pairsOf = ({ racers }: Pick<TilePairsState, "racers">, player: PlayerId | null) =>
  (player === null ? undefined : racers[player])?.pairs ?? 0;

/** Reads the player's board from their own view or from the referee's state. */
export function boardOf(state: TilePairsState, player: PlayerId): TilePairsBoard {
  const { myPlayer, privateBoard, myHint, myHintsUsed, secret } = state;
  if (myPlayer === player) return { tiles: privateBoard, hint: myHint, hintsUsed: myHintsUsed };
  return secret[player] ?? { tiles: [], hint: null, hintsUsed: 0 };
}

export function pairMoves(tiles: Tiles, phaseKey: string) {
  return freePairs(tiles).map((pair) => ({ type: "pair", pair, phaseKey }) as const);
}
