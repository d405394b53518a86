import type { PhaseDeadline } from "../phaseDeadline";
import type { RulesRandom } from "../random";
import type { ActionDomain } from "./legalActions";
import type { GameMove, GameResult, GameState, PlayerId } from "./state";

/** For games whose phases have clocks of their own instead of a turn clock. */
export interface TimedPhases<State extends GameState = GameState> {
  /** Starts the clock of the first phase. Called once per table. */
  initializeClock(state: State, nowMs: number): State;
  /** The clock of the current phase; null once the game is finished. */
  phaseDeadline(state: State): PhaseDeadline | null;
  /** Returns the next phase, which opens at exactly `nowMs`, or a finished state. */
  advancePhase(state: State, nowMs: number, random: RulesRandom): State;
  /** Restarts the clock of the current phase at `nowMs`, under a new key. */
  rebasePhaseClock?(state: State, nowMs: number): State;
}

/** Options that the table was opened with; empty on device tables. */
export type TableOptions = Readonly<Record<string, unknown>>;

/**
 * The rules of one game, as pure functions over its state. They use no clock, no document, and no
 * randomness but the given `RulesRandom`. They never modify a state that is passed in.
 */
export interface GameRules<State extends GameState = GameState> {
  gameId: string;
  /** Version of the state's format. Tables saved in another version aren't restored. */
  version: number;
  initialState(players: readonly PlayerId[], options: TableOptions, random: RulesRandom): State;
  /** Throws `DeviceIllegalMove` if this player may not make this move now. */
  validateMove(state: State, playerId: PlayerId, move: GameMove): void;
  /** Returns a new state. Refuses the same moves as `validateMove`. */
  applyMove(state: State, playerId: PlayerId, move: GameMove, random: RulesRandom): State;
  checkResult(state: State): GameResult;
  /**
   * The moves that this player may make now; empty if there is nothing to do. The table plays the
   * first one if it has to end the seat's turn.
   */
  legalActions(state: State, playerId: PlayerId): ActionDomain;
  /** The players who must act now. */
  currentActors(state: State): PlayerId[];
  /** Validates a stored or received value strictly. Returns null if it isn't a valid state. */
  readState(raw: unknown): State | null;
  /**
   * Adjusts a restored state to this device's clock, for rules in which players wait until a
   * certain time.
   */
  restoredAt?(state: State, nowMs: number): State;

  /**
   * Validates the states that `forPlayer` and `forPublic` return, and returns null for others.
   * Needed only if `readState` would refuse them.
   */
  readView?(raw: unknown): State | null;
  /** Removes what this player may not see. */
  forPlayer?(state: State, playerId: PlayerId): State;
  /** Removes what spectators may not see. */
  forPublic?(state: State): State;
  timedPhases?: TimedPhases<State>;
  /** Sets the time of moves that carry one to `nowMs`. Never keeps a time set by the sender. */
  withServerTime?(move: GameMove, nowMs: number): GameMove;
  /** Marks the move as played for an absent player, or removes the mark. */
  withStandIn?(move: GameMove, standIn: boolean): GameMove;
  /** Replaces a marked move by the one that the game chooses; returns other moves unchanged. */
  standInAction?(state: State, playerId: PlayerId, move: GameMove): GameMove;
  /**
   * A move that changes nothing counts as a repetition, not as an action. It may not draw random
   * numbers.
   */
  idempotentIntents?: true;
  /** The earliest time at which this player may act (epoch ms), or null. */
  actionNotBeforeMs?(state: State, playerId: PlayerId): number | null;
  /** When the bot table ends the current turn itself (epoch ms); for games without timed phases. */
  closesAtMs?(state: State): number | null;
  /** True if the turn clock restarts although the same player stays on turn. */
  restartsTurnClock?(before: State, after: State, actor: PlayerId): boolean;
}
