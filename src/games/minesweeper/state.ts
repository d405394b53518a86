import type { GameState, PlayerId } from "@/runtime/rules/state";
import {
  CELLS,
  type Cell,
  type CellView,
  cellOf,
  MINES,
  minesAround,
  SAFE_CELLS,
  SIDE,
  SPOTS,
} from "./board";

/** What a player has done on their own copy of the field; the lists of cells are ascending. */
export interface MinesweeperSecret {
  revealed: Cell[];
  flags: Cell[];
  /** The mines that went off, in their order. */
  detonated: Cell[];
  /** From when on the player may go on after the last of them. */
  recoveryUntilMs: number;
  /** How many of them the player has recovered from. */
  recovered?: number;
}

/** The figures of the viewer's own run. */
export interface RacerStats {
  player: PlayerId | null;
  cleared: number;
  mistakes: number;
  penaltyMs: number;
  recoveryPending: boolean;
  recoveryUntilMs: number;
  flags: number;
}

/** What everybody may know of a player. */
export interface MinesweeperRacer {
  /** From 0 to 100. */
  progress: number;
  ready: boolean;
  finished: boolean;
  /** Views do not have it. */
  recoveryPending?: boolean;
}

export interface MinesweeperLastMove {
  player: PlayerId;
  type: "ready" | "reveal" | "toggle_flag" | "recover" | "hidden";
  row: number | null;
  col: number | null;
  outcome: "safe" | "mine" | "flagged" | "unflagged" | null;
  /** How many cells a safe reveal has opened. */
  revealed: number;
}

export interface MinesweeperState extends GameState {
  phase: "ready" | "race" | "finished";
  size: number;
  mineCount: number;
  safeCount: number;
  penaltyMs: number;
  /** The digest of salt and mines, which views show only at the end. */
  commitment: string;
  sealSalt: string;
  ready: Record<PlayerId, boolean>;
  minefield: Cell[];
  /** A view holds only the viewer's own. */
  secret: Record<PlayerId, MinesweeperSecret>;
  /** Counted after every change. */
  racers: Record<PlayerId, MinesweeperRacer>;
  /** The viewer's 81 cells; only in a player's view. */
  privateBoard: CellView[];
  myStats: RacerStats;
  lastMove: MinesweeperLastMove | null;
  options: [];
}

export const FIELD = {
  size: SIDE,
  mineCount: MINES,
  safeCount: SAFE_CELLS,
  penaltyMs: 5000,
} as const;

/** The middle of the field holds no mine, and is open for both from the start. */
export const START_AREA: readonly Cell[] = SPOTS.filter(
  ({ row, col }) => Math.abs(row - 4) <= 1 && Math.abs(col - 4) <= 1,
).map(cellOf);

export const NO_STATS: RacerStats = {
  player: null,
  cleared: 0,
  mistakes: 0,
  penaltyMs: 0,
  recoveryPending: false,
  recoveryUntilMs: 0,
  flags: 0,
};

/** The player hit a mine, and has not gone back to the field since. */
export function isRecovering({ detonated, recovered = 0 }: MinesweeperSecret): boolean {
  return detonated.length > recovered;
}

export function statsOf({ secret }: MinesweeperState, player: PlayerId): RacerStats {
  const own = secret[player];
  if (!own) return { ...NO_STATS };
  const { revealed, detonated, flags, recoveryUntilMs } = own;
  return {
    player,
    cleared: revealed.length,
    mistakes: detonated.length,
    penaltyMs: detonated.length * FIELD.penaltyMs,
    recoveryPending: isRecovering(own),
    recoveryUntilMs,
    flags: flags.length,
  };
}

/** The field as the player sees it. */
export function privateBoardOf(
  { secret, minefield }: MinesweeperState,
  player: PlayerId,
): CellView[] {
  const own = secret[player];
  if (!own) return [];
  return CELLS.map((cell) => {
    if (own.revealed.includes(cell)) return minesAround(minefield, cell);
    if (own.detonated.includes(cell)) return "mine";
    return own.flags.includes(cell) ? "flag" : "covered";
  });
}

/** The state with the progress of both counted anew. */
export function withRacers(state: MinesweeperState): MinesweeperState {
  const toClear = SAFE_CELLS - START_AREA.length;
  const racers = state.players.map((player): [PlayerId, MinesweeperRacer] => {
    const own = state.secret[player]!;
    const cleared = Math.max(0, own.revealed.length - START_AREA.length);
    return [
      player,
      {
        progress: Math.floor((cleared * 100) / toClear),
        ready: state.ready[player]!,
        finished: own.revealed.length >= SAFE_CELLS,
        recoveryPending: isRecovering(own),
      },
    ];
  });
  return { ...state, racers: Object.fromEntries(racers) };
}
