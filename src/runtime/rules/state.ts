/** The whole number that names a player at a table: 1 to n in seat order on device tables. */
export type PlayerId = number;

/**
 * A move: a JSON record whose `type` names it. Everything else in it is unproven until the rules
 * have looked. Declare a game's own moves with `type`, not `interface`, and they fit here.
 */
export type GameMove = { readonly type: string; readonly [field: string]: unknown };

/** The intent that ends the game for whoever sends it, also off turn. */
export const RESIGN_INTENT = "resign";

/** So many turns in a row that run out lose the game. */
export const MOST_MISSED_TURNS = 3;

/** The phase of a state whose game is over, unless the game has a test of its own. */
export const FINISHED_PHASE = "finished";

/** The fields every game's state carries. The state is plain JSON; each game adds its own fields. */
export interface GameState {
  /** Everyone seated, in seat order; fixed for the life of the table. */
  players: PlayerId[];
  /** Who must act; null while nobody holds the turn. */
  turn: PlayerId | null;
  phase: string;
  /** Turns completed. */
  moveNumber: number;
  /** Actions applied; rises also inside one turn. */
  moveSeq: number;
  winner: PlayerId | "draw" | null;
  endReason: string | null;
  /** Final order, best first, where there are more than two places. */
  rankings?: PlayerId[] | null;
  /** Sizes of the tied groups of `rankings`. */
  tiers?: number[];
  /** Round of a simultaneous game. */
  round?: number;
}

/** How a game stands or ended. */
export interface GameResult {
  finished: boolean;
  /** Best first; empty while unfinished; everyone in seat order for a draw. */
  rankings: PlayerId[];
  /** The game ended level for everybody. */
  draw: boolean;
  /** Sizes of groups of places that are shared; empty when every place is distinct. */
  tiers: number[];
}
