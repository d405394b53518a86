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

/** What every game's rules share: guards, finishing, counters and results. */
export interface RulesKit<Base extends GameState = GameState> {
  gameId: string;
  /** Refuses the move with `<gameId>.errors.<code>`. Write `return illegal(…)`. */
  illegal(code: string): never;
  /** The shared fields of a new game's state. */
  newState<Phase extends string>(
    players: readonly PlayerId[],
    turn: PlayerId | null,
    phase: Phase,
  ): GameState & { phase: Phase; winner: null; endReason: null };
  isOver(state: Base): boolean;
  isFinished(state: Base): boolean;
  /** The other player at a table for two. */
  opponentOf(state: Base, playerId: PlayerId): PlayerId;
  /** The finished state. */
  finish<State extends Base>(
    state: State,
    winner: State["winner"],
    endReason: string | null,
  ): State;
  /** The finished state of a table for two whose other player wins. */
  finishByResign<State extends Base>(state: State, playerId: PlayerId): State;
  /** Refuses whoever may not move now; true for a resignation, which is allowed off turn. */
  guardTurnMove(state: Base, playerId: PlayerId, move: GameMove): boolean;
  /** Refuses after the end and without a seat; answers the move's type. Does not look at the turn. */
  guardApply(state: Base, playerId: PlayerId, move: GameMove): string | null;
  /** `guardApply`, and refuses every typed move off turn but a resignation. */
  guardApplyOnTurn(state: Base, playerId: PlayerId, move: GameMove): string | null;
  /** `validateMove` and `applyMove` of a game in which a turn is one move, always of the same type. */
  singleMove<Move>(
    turn: SingleMove<Base, Move>,
  ): Pick<GameRules<Base>, "validateMove" | "applyMove">;
  /** The usual `currentActors` of turn games. */
  actorFromTurn(state: Base): PlayerId[];
  /** The game runs and it is this player's turn. */
  actsNow(state: Base, playerId: PlayerId): boolean;
  /** Counts an action that ends a turn. */
  bumpMove<State extends Base>(state: State): State;
  /** Counts an action inside a turn. */
  bumpAction<State extends Base>(state: State): State;
  /** The result of a table for two. */
  standardResult(state: Base): GameResult;
  /** The player's place at the table; 0 for somebody without one. */
  seatOf(state: Base, playerId: PlayerId): number;
  /** Everyone once, from the next seat round to this player. */
  seatsAfter(state: Base, playerId: PlayerId): PlayerId[];
  tiersOf: typeof tiersOf;
  rankedResult(state: Base): GameResult;
  /**
   * The first half of every `readState`: a copy of the value if the fields that all games share are
   * sound, else null. The game's own fields are typed as unknown until it has looked at them.
   */
  readShared(raw: unknown, shape: StateShape<Base>): Unproven<Base> | null;
  /** For games in which somebody is always on turn: a running state has no winner, a finished one has. */
  turnFitsPhase(state: GameState): boolean;
}

export interface SingleMove<Base, Move> {
  type: string;
  /** What the move means, if it is legal; else it is refused. */
  check(state: Base, move: GameMove, playerId: PlayerId): Move;
  play(state: Base, playerId: PlayerId, move: Move): Base;
  /** If it is more than the other player's win. */
  resign?(state: Base, playerId: PlayerId): Base;
  /** Works out anew what follows from the position. */
  derive(state: Base): Base;
}

/** A game that records its end elsewhere than in `phase` brings its own tests. */
export interface RulesKitOptions<Base extends GameState> {
  isOver?(state: Base): boolean;
  isFinished?(state: Base): boolean;
}

const phaseIsFinished = (state: GameState) => state.phase === FINISHED_PHASE;

/** Called once by each game's rules. */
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
