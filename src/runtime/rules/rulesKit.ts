import type { GameRules } from "./gameRules";
import { DeviceIllegalMove } from "./illegalMove";
import { readShared, type StateShape, turnFitsPhase, type Unproven } from "./readShared";
import { drawResult, orderedResult, rankedResult, tiersOf, unfinishedResult } from "./results";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameResult,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "./state";
import { cloneState } from "./views";

/** Guards, counters and results that the rules of all games share. */
export interface RulesKit<Base extends GameState = GameState> {
  gameId: string;
  /**
   * Refuses the move with the text key `<gameId>.errors.<code>`. Write `return illegal(…)`, so that
   * the type checker knows that the function ends there.
   */
  illegal(code: string): never;
  /** The fields of a new state that all games share. */
  newState<Phase extends string>(
    players: readonly PlayerId[],
    turn: PlayerId | null,
    phase: Phase,
  ): GameState & { phase: Phase; winner: null; endReason: null };
  isOver(state: Base): boolean;
  isFinished(state: Base): boolean;
  /** For two players. */
  opponentOf(state: Base, playerId: PlayerId): PlayerId;
  finish<State extends Base>(
    state: State,
    winner: State["winner"],
    endReason: string | null,
  ): State;
  /** For two players: the other one wins. */
  finishByResign<State extends Base>(state: State, playerId: PlayerId): State;
  /**
   * Refuses the move if this player may not act now. Returns true for a resignation, which is also
   * allowed out of turn.
   */
  guardTurnMove(state: Base, playerId: PlayerId, move: GameMove): boolean;
  /**
   * Refuses moves after the end and from players without a seat. Returns the move's type. Doesn't
   * check the turn.
   */
  guardApply(state: Base, playerId: PlayerId, move: GameMove): string | null;
  /** Like `guardApply`, but also refuses moves out of turn, except a resignation. */
  guardApplyOnTurn(state: Base, playerId: PlayerId, move: GameMove): string | null;
  /** `validateMove` and `applyMove` for games in which every turn is one move of the same type. */
  singleMove<Move>(
    turn: SingleMove<Base, Move>,
  ): Pick<GameRules<Base>, "validateMove" | "applyMove">;
  /** The usual `currentActors` of games with turns. */
  actorFromTurn(state: Base): PlayerId[];
  /** True if the game is running and it's this player's turn. */
  actsNow(state: Base, playerId: PlayerId): boolean;
  /** Counts an action that ends the turn. */
  bumpMove<State extends Base>(state: State): State;
  /** Counts an action that doesn't end the turn. */
  bumpAction<State extends Base>(state: State): State;
  /** For two players. */
  standardResult(state: Base): GameResult;
  /** The player's index in `players`; 0 if the player has no seat. */
  seatOf(state: Base, playerId: PlayerId): number;
  /** All players in seat order, starting after this player and ending with this player. */
  seatsAfter(state: Base, playerId: PlayerId): PlayerId[];
  tiersOf: typeof tiersOf;
  rankedResult(state: Base): GameResult;
  /**
   * The first half of every `readState`. Validates the fields that all games share and returns a
   * copy, or null if one is invalid. The game's own fields are typed as `unknown`, because the game
   * still has to validate them.
   */
  readShared(raw: unknown, shape: StateShape<Base>): Unproven<Base> | null;
  /**
   * For games that always have a player on turn: true if a running state has no winner and a
   * finished one has.
   */
  turnFitsPhase(state: GameState): boolean;
}

export interface SingleMove<Base, Move> {
  type: string;
  /** Returns what the move means, for `play`. Refuses illegal moves. */
  check(state: Base, move: GameMove, playerId: PlayerId): Move;
  play(state: Base, playerId: PlayerId, move: Move): Base;
  /** Only needed if a resignation does more than let the other player win. */
  resign?(state: Base, playerId: PlayerId): Base;
  /** Recalculates the fields that follow from the position. */
  derive(state: Base): Base;
}

/** For games that don't record their end in `phase`. */
export interface RulesKitOptions<Base extends GameState> {
  isOver?(state: Base): boolean;
  isFinished?(state: Base): boolean;
}

const phaseIsFinished = (state: GameState) => state.phase === FINISHED_PHASE;

export function createRulesKit<Base extends GameState = GameState>(
  gameId: string,
  { isOver = phaseIsFinished, isFinished = phaseIsFinished }: RulesKitOptions<Base> = {},
): RulesKit<Base> {
  function illegal(code: string): never {
    throw new DeviceIllegalMove(`${gameId}.errors.${code}`);
  }

  function requireSeat(state: Base, playerId: PlayerId): void {
    if (!state.players.includes(playerId)) illegal("not_in_match");
  }

  function opponentOf({ players }: Base, playerId: PlayerId): PlayerId {
    return playerId === players[0] ? players[1]! : players[0]!;
  }

  function finish<State extends Base>(
    state: State,
    winner: State["winner"],
    endReason: string | null,
  ): State {
    return { ...state, turn: null, phase: FINISHED_PHASE, winner, endReason };
  }

  function guardApply(state: Base, playerId: PlayerId, move: GameMove): string | null {
    if (isFinished(state)) illegal("game_over");
    requireSeat(state, playerId);
    return typeof move.type === "string" ? move.type : null;
  }

  function seatOf(state: Base, playerId: PlayerId): number {
    return Math.max(0, state.players.indexOf(playerId));
  }

  const kit: RulesKit<Base> = {
    gameId,
    illegal,
    newState: (players, turn, phase) => ({
      players: [...players],
      turn,
      phase,
      moveNumber: 0,
      moveSeq: 0,
      winner: null,
      endReason: null,
    }),
    isOver,
    isFinished,
    opponentOf,
    finish,
    finishByResign: (state, playerId) => finish(state, opponentOf(state, playerId), RESIGN_INTENT),
    guardTurnMove(state, playerId, move) {
      if (isOver(state)) illegal("game_over");
      requireSeat(state, playerId);
      if (move.type === RESIGN_INTENT) return true;
      if (state.turn !== playerId) illegal("not_your_turn");
      return false;
    },
    guardApply,
    guardApplyOnTurn(state, playerId, move) {
      const type = guardApply(state, playerId, move);
      if (type !== null && type !== RESIGN_INTENT && state.turn !== playerId) {
        illegal("not_your_turn");
      }
      return type;
    },
    singleMove: ({ type, check, play, resign = kit.finishByResign, derive }) => ({
      validateMove(state, playerId, move) {
        if (kit.guardTurnMove(state, playerId, move)) return;
        if (move.type !== type) illegal("unknown_move");
        check(state, move, playerId);
      },
      applyMove(state, playerId, move) {
        switch (kit.guardApplyOnTurn(state, playerId, move)) {
          case type:
            return derive(play(state, playerId, check(state, move, playerId)));
          case RESIGN_INTENT:
            return derive(resign(cloneState(state), playerId));
          default:
            return illegal("unknown_move");
        }
      },
    }),
    actorFromTurn: (state) => (!isOver(state) && state.turn !== null ? [state.turn] : []),
    actsNow: (state, playerId) => !isOver(state) && state.turn === playerId,
    bumpMove: (state) => ({
      ...state,
      moveNumber: (state.moveNumber ?? 0) + 1,
      moveSeq: (state.moveSeq ?? 0) + 1,
    }),
    bumpAction: (state) => ({ ...state, moveSeq: (state.moveSeq ?? 0) + 1 }),
    standardResult(state) {
      const { winner } = state;
      if (winner === null || winner === undefined) return unfinishedResult();
      if (winner === "draw") return drawResult(state);
      return orderedResult([winner, opponentOf(state, winner)]);
    },
    seatOf,
    seatsAfter(state, playerId) {
      const next = seatOf(state, playerId) + 1;
      return [...state.players.slice(next), ...state.players.slice(0, next)];
    },
    tiersOf,
    rankedResult,
    readShared,
    turnFitsPhase,
  };
  return kit;
}
