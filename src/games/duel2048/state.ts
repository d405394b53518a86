import type { Direction } from "@/runtime/grid/directions";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { type Board, CELLS } from "./board";

export const MOST_MOVES = 100;
export const RACE_MS = 420_000;

/** A coming tile: the same for both players at the same move, in a cell that their boards decide. */
export interface SpawnToken {
  value: 2 | 4;
  /** Picks one of the empty cells, whatever their number is. */
  slot: number;
}

/** What everybody may know of a player's run. */
export interface Duel2048Racer {
  score: number;
  moves: number;
  largest: number;
  finished: boolean;
}

export interface Duel2048LastMove {
  /** Nobody's when the race clock ended the match. */
  player?: PlayerId;
  /** `hidden` is a slide of somebody else's. */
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
  /** Each player's board; in a player's view only their own. */
  secret: Record<PlayerId, Board>;
  /** The viewer's board; empty for the referee and for spectators. */
  privateBoard: Board;
  myPlayer: PlayerId | null;
  racers: Record<PlayerId, Duel2048Racer>;
  /** Drawn before the race; views get them when it is over. */
  spawnTokens: SpawnToken[];
  sealSalt: string;
  commitment: string;
  startedAtMs: number | null;
  deadlineMs: number | null;
  lastMove: Duel2048LastMove | null;
  options: [];
  /** Only of a game played alone. */
  soloMilestones?: SoloMilestones;
  soloPractice?: SoloPractice;
}

export interface SoloMilestones {
  /** Tiles that were ever made on this device. */
  reached: number[];
  /** Those that the last slide made for the first time. */
  fresh: number[];
}

export interface SoloPractice {
  active: { position: number; target: number; best: number | null; newBest: boolean } | null;
  /** The fewest moves to each position's goal. */
  bests: (number | null)[];
  targets: number[];
}

const UNKNOWN_RACER: Duel2048Racer = { score: 0, moves: 0, largest: 0, finished: false };

export function racerOf({ racers }: Pick<Duel2048State, "racers">, player: PlayerId) {
  return racers[player] ?? UNKNOWN_RACER;
}

/**
 * The new view with the player's board: a public state that arrives after a private one brings none.
 */
export function carryPrivateBoard(held: Duel2048State | null, next: Duel2048State): Duel2048State {
  const bringsBoard = next.privateBoard?.length === CELLS;
  if (bringsBoard || held?.privateBoard?.length !== CELLS || held.myPlayer === null) return next;
  const { privateBoard, myPlayer, secret } = held;
  return { ...next, privateBoard, myPlayer, secret };
}

/** Tiles worth remembering in a game played alone. */
export const TILE_MILESTONES: readonly number[] = [256, 512, 1024, 2048, 4096];
