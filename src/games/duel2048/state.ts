import type { Direction } from "@/runtime/grid/directions";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { type Board, CELLS } from "./board";

export const MAX_MOVES = 100;
export const RACE_MS = 420_000;

/**
 * A coming tile. Both players get the same one for the same move, but the cell depends on their
 * boards.
 */
export interface SpawnToken {
  value: 2 | 4;
  /** Selects one of the empty cells, however many there are. */
  slot: number;
}

export interface Duel2048Racer {
  score: number;
  moves: number;
  largest: number;
  finished: boolean;
}

export interface Duel2048LastMove {
  /** Missing if the race clock ended the match. */
  player?: PlayerId;
  /** `hidden` is a slide of the opponent. */
  type: "slide" | "hidden" | "deadline";
  direction?: Direction;
  gained?: number;
  merges?: number;
  spawnedAt?: number;
  spawnedValue?: number;
}

export interface Duel2048State extends GameState {
  turn: PlayerId | null;
  phase: "starting" | "race" | "finished";
  clock: PhaseDeadline | null;
  clockRevision: number;
  /** The boards by player. A player's view has only their own. */
  secret: Record<PlayerId, Board>;
  /** The viewer's board. Empty for the referee and for spectators. */
  privateBoard: Board;
  myPlayer: PlayerId | null;
  racers: Record<PlayerId, Duel2048Racer>;
  /** Drawn before the race. Players see them only when it is over. */
  spawnTokens: SpawnToken[];
  sealSalt: string;
  commitment: string;
  startedAtMs: number | null;
  deadlineMs: number | null;
  lastMove: Duel2048LastMove | null;
  options: [];
  /** Solo games only. */
  soloMilestones?: SoloMilestones;
  soloPractice?: SoloPractice;
}

export interface SoloMilestones {
  /** Tiles that have been reached on this device. */
  reached: number[];
  /** Tiles reached for the first time with the last slide. */
  fresh: number[];
}

export interface SoloPractice {
  active: { position: number; target: number; best: number | null; newBest: boolean } | null;
  /** For each position, the fewest moves in which its target was reached. */
  bests: (number | null)[];
  targets: number[];
}

const UNKNOWN_RACER: Duel2048Racer = { score: 0, moves: 0, largest: 0, finished: false };

export function racerOf({ racers }: Pick<Duel2048State, "racers">, player: PlayerId) {
  return racers[player] ?? UNKNOWN_RACER;
}

/**
 * Public states don't have the player's board. If one arrives after a private one, this adds the
 * known board.
 */
export function carryPrivateBoard(held: Duel2048State | null, next: Duel2048State): Duel2048State {
  const bringsBoard = next.privateBoard?.length === CELLS;
  if (bringsBoard || held?.privateBoard?.length !== CELLS || held.myPlayer === null) return next;
  const { privateBoard, myPlayer, secret } = held;
  return { ...next, privateBoard, myPlayer, secret };
}

/** The tiles that solo games record as milestones. */
export const TILE_MILESTONES: readonly number[] = [256, 512, 1024, 2048, 4096];
