/** Identifies a player at a table. Device tables count from 1 in seat order. */
export type PlayerId = number;

/**
 * A JSON record. The rules must validate every field except `type`. Declare a game's own moves with
 * `type`, not `interface`; otherwise they aren't assignable to this.
 */
export type GameMove = { readonly type: string; readonly [field: string]: unknown };

/** Ends the game for the player who sends it, also out of turn. */
export const RESIGN_INTENT = "resign";

/** A player who misses this many turns in a row loses. */
export const MAX_MISSED_TURNS = 3;

/** The phase of a finished state, unless the game has its own `isFinished`. */
export const FINISHED_PHASE = "finished";

/** The fields that every game's state has. States are plain JSON. */
export interface GameState {
  /** All players in seat order; never changes. */
  players: PlayerId[];
  /** The player who must act; null if nobody is on turn. */
  turn: PlayerId | null;
  phase: string;
  /** Number of completed turns. */
  moveNumber: number;
  /** Number of actions, including those within a turn. */
  moveSeq: number;
  winner: PlayerId | "draw" | null;
  endReason: string | null;
  /** Final order, best first, for games with more than two places. */
  rankings?: PlayerId[] | null;
  /** Sizes of the groups in `rankings` that share a place. */
  tiers?: number[];
  /** Current round, in games in which all players act at once. */
  round?: number;
}

export interface GameResult {
  finished: boolean;
  /** Best first. Empty while the game runs; in seat order for a draw. */
  rankings: PlayerId[];
  draw: boolean;
  /** Sizes of the groups that share a place; empty if all places are distinct. */
  tiers: number[];
}
