import type { PhaseDeadline } from "../phaseDeadline";
import type { RulesRandom } from "../random";
import type { ActionDomain } from "./legalActions";
import type { GameMove, GameResult, GameState, PlayerId } from "./state";

/** What a game adds that runs on phase clocks instead of a turn clock. */
export interface TimedPhases<State extends GameState = GameState> {
  /** Opens the first phase clock; called once a table. */
  initializeClock(state: State, nowMs: number): State;
  /** The open phase's clock; null once the game is finished. */
  phaseDeadline(state: State): PhaseDeadline | null;
  /** The next phase, opening exactly at `nowMs`, or a finished state. */
  advancePhase(state: State, nowMs: number, random: RulesRandom): State;
  /** The open phase's clock started again from `nowMs` under a new key. */
  rebasePhaseClock?(state: State, nowMs: number): State;
}

/** The options a table was opened with; device tables pass an empty record. */
export type TableOptions = Readonly<Record<string, unknown>>;

/**
 * The pure rules of one game over its plain state. No clock, no document, and no chance but the
 * `RulesRandom` handed in. A state that is passed in is never changed.
 */
export interface GameRules<State extends GameState = GameState> {
  gameId: string;
  /** Version of the state format; a table saved under another one is not restored. */
  version: number;
  initialState(players: readonly PlayerId[], options: TableOptions, random: RulesRandom): State;
  /** Throws `DeviceIllegalMove` when this player may not make this move now. */
  validateMove(state: State, playerId: PlayerId, move: GameMove): void;
  /** The state after the move, as a new value; refuses exactly as `validateMove` does. */
  applyMove(state: State, playerId: PlayerId, move: GameMove, random: RulesRandom): State;
  checkResult(state: State): GameResult;
  /**
   * What this player may do now; empty when they owe nothing. The first entry is a move that the
   * table may play when it must close the seat's turn.
   */
  legalActions(state: State, playerId: PlayerId): ActionDomain;
  /** Who owes an action now. */
  currentActors(state: State): PlayerId[];
  /** Reads a stored or received value strictly; null when it is no valid state of this game. */
  readState(raw: unknown): State | null;
  /** A restored state by this device's clock, for rules whose moments keep somebody waiting. */
  restoredAt?(state: State, nowMs: number): State;

  /**
   * Reads what `forPlayer` and `forPublic` leave, for games in which that is less than `readState` takes;
   * null when it is no view of this game.
   */
  readView?(raw: unknown): State | null;
  /** The state as this player may see it. */
  forPlayer?(state: State, playerId: PlayerId): State;
  /** The state as a spectator may see it. */
  forPublic?(state: State): State;
  timedPhases?: TimedPhases<State>;
  /** Stamps the moves that carry a time with `nowMs`; no move keeps a time its sender put in. */
  withServerTime?(move: GameMove, nowMs: number): GameMove;
  /** Marks the move as played for an absent player, or removes the mark. */
  withStandIn?(move: GameMove, standIn: boolean): GameMove;
  /** The move that the game itself chooses for a marked move; any other move unchanged. */
  standInAction?(state: State, playerId: PlayerId, move: GameMove): GameMove;
  /** A move that changes nothing is a repeat, not an action; it may draw no chance. */
  idempotentIntents?: true;
  /** The earliest time at which this player may act (epoch ms), or null. */
  actionNotBeforeMs?(state: State, playerId: PlayerId): number | null;
  /** When the bot table closes the current turn itself (epoch ms); for games without timed phases. */
  closesAtMs?(state: State): number | null;
  /** Whether the actor's turn clock starts again although the actor keeps the turn. */
  restartsTurnClock?(before: State, after: State, actor: PlayerId): boolean;
}
