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

/** A player's progress on their own copy of the minefield. `revealed` and `flags` are sorted. */
export interface MinesweeperSecret {
  revealed: Cell[];
  flags: Cell[];
  /** Mines that exploded, in order. */
  detonated: Cell[];
  /** The time from which the player may continue after the latest explosion. */
  recoveryUntilMs: number;
  /** The number of explosions that the player has recovered from. */
  recovered?: number;
}

/** The viewer's own statistics. */
export interface RacerStats {
  player: PlayerId | null;
  cleared: number;
  mistakes: number;
  penaltyMs: number;
  recoveryPending: boolean;
  recoveryUntilMs: number;
  flags: number;
}

/** The public information about a player. */
export interface MinesweeperRacer {
  /** From 0 to 100. */
  progress: number;
  ready: boolean;
  finished: boolean;
  /** Missing in views. */
  recoveryPending?: boolean;
}

export interface MinesweeperLastMove {
  player: PlayerId;
  type: "ready" | "reveal" | "toggle_flag" | "recover" | "hidden";
  row: number | null;
  col: number | null;
  outcome: "safe" | "mine" | "flagged" | "unflagged" | null;
  /** The number of cells opened by a safe reveal. */
  revealed: number;
}

export interface MinesweeperState extends GameState {
  phase: "ready" | "race" | "finished";
  size: number;
  mineCount: number;
  safeCount: number;
  penaltyMs: number;
  /**
   * A hash of `sealSalt` and the mines. Views contain the salt and the mines only after the end.
   */
  commitment: string;
  sealSalt: string;
  ready: Record<PlayerId, boolean>;
  minefield: Cell[];
  /** Views contain only the viewer's own entry. */
  secret: Record<PlayerId, MinesweeperSecret>;
  /** Recomputed after every change. */
  racers: Record<PlayerId, MinesweeperRacer>;
  /** The viewer's 81 cells. Empty except in a player's own view. */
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

/** The middle of the field has no mines and is open for both players from the start. */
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

/** True until the player has confirmed to continue after a mine. */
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
