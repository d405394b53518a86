/*
 * Holds the rules of the game as functions from one state to the next. `applyMove` runs the guards
 * and `checkMove`, lets a roll, a piece move or a resignation build the new state, and passes it
 * through `countAction`, which recomputes `legalMoves` and raises the counters. A turn usually
 * takes two actions: a roll sets `dice` and the phase `move`, then a piece move clears both; a
 * roll that no piece can play ends the turn at once. `readState` accepts a saved state only if its
 * fields fit together.
 */
import { allDiffer, fields, integer, listOf, nullOr, oneOf, recordOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { orderedResult, unfinishedResult } from "@/runtime/rules/results";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { HOME, isOnTrack, PIECE_COUNT, START, trackSquare, YARD } from "./board";
import {
  applyPieceMove,
  homeCount,
  movablePieces,
  nextPlayer,
  othersByProgress,
  type Race,
  rankingOf,
} from "./race";

/** A finished game keeps the phase `roll`; check `finished` to see whether it is over. */
export interface LudoState extends GameState, Race {
  players: PlayerId[];
  openingSeat: number;
  phase: "roll" | "move";
  /** The latest roll of any player; kept after it has been played. */
  lastRoll: number | null;
  winner: PlayerId | null;
  endReason: "home" | "resign" | null;
  options: Record<string, never>;
  /** Recomputed after every change; a stored value is never trusted. */
  legalMoves: number[];
}

/**
 * A state whose `legalMoves` may be stale. Steps return this type so that the compiler demands a
 * pass through `countMoves` before the result counts as a `LudoState`.
 */
type Uncounted = Omit<LudoState, "legalMoves">;

const MIN_PLAYERS = 2;
const MAX_PLAYERS = 4;
const ROLL_INTENT = "roll";
const MOVE_INTENT = "move";

const isOver = ({ finished }: LudoState) => finished.length > 0;
const kit = createRulesKit<LudoState>("ludo", { isOver, isFinished: isOver });

const rules: GameRules<LudoState> = {
  gameId: kit.gameId,
  version: 2,

  initialState(players, _options, random) {
    const distinct = new Set(players).size === players.length;
    if (!distinct || players.length < MIN_PLAYERS || players.length > MAX_PLAYERS) {
      throw new RangeError(`Ludo needs 2-4 distinct players, got ${players.length}`);
    }
    const openingSeat = random.rollDie(players.length) - 1;
    const inYard = () => Array.from({ length: PIECE_COUNT }, () => YARD);
    return countMoves({
      ...kit.newState(players, players[openingSeat]!, "roll"),
      openingSeat,
      dice: null,
      lastRoll: null,
      pieces: Object.fromEntries(players.map((player) => [player, inYard()])),
      finished: [],
      options: {},
    });
  },

  validateMove(state, playerId, move) {
    // `checkMove` knows only rolls and piece moves and would refuse a resignation as
    // `unknown_move`, so moves that the guard has settled must not reach it.
    if (!kit.guardTurnMove(state, playerId, move)) checkMove(state, move);
  },

  applyMove(state, playerId, move, random) {
    const type = kit.guardApplyOnTurn(state, playerId, move);
    if (type === RESIGN_INTENT) return countAction(state, resign(state, playerId));
    // Checked before the die is thrown, so a refused move uses up no random number.
    checkMove(state, move);
    if (type === ROLL_INTENT) return countAction(state, takeRoll(state, random.rollDie()));
    // The cast holds because `checkMove` has just limited `piece` to the index of a movable piece.
    // The old `legalMoves` is still carried along here, until `countAction` replaces it.
    const moved = applyPieceMove<Uncounted>(state, playerId, move.piece as number);
    return countAction(state, moved.winner === null ? moved : { ...moved, endReason: "home" });
  },

  checkResult: (state) => (isOver(state) ? orderedResult(rankingOf(state)) : unfinishedResult()),

  legalActions(state, playerId) {
    if (!kit.actsNow(state, playerId)) return [];
    if (state.phase === "roll") return [{ type: ROLL_INTENT }];
    return movablePieces(state, playerId).map((piece) => ({ type: MOVE_INTENT, piece }));
  },

  currentActors: kit.actorFromTurn,

  readState,
};

export default rules;

/** Throws if the player on turn can't make this move now. */
function checkMove(state: LudoState, { type, piece }: GameMove): void {
  const { phase, turn } = state;
  if (type !== ROLL_INTENT && type !== MOVE_INTENT) kit.illegal("unknown_move");
  if (type === ROLL_INTENT) {
    if (phase === "move") kit.illegal("already_rolled");
    return;
  }
  if (phase === "roll") kit.illegal("must_roll_first");
  // Comes before the lookup so that a malformed piece such as "0" or 4 gets its own code instead
  // of `illegal_piece_move`.
  if (!integer(0, PIECE_COUNT - 1)(piece)) kit.illegal("invalid_piece");
  if (!movablePieces(state, turn!).includes(piece as number)) kit.illegal("illegal_piece_move");
}

/** The turn passes if no piece can play the roll, even after a six. */
function takeRoll(state: LudoState, roll: number): Uncounted {
  // `movablePieces` reads the roll from the state, so `dice` is set first. `lastRoll` stays when
  // the turn passes and is then the only trace of the roll.
  const rolled = { ...state, dice: roll, lastRoll: roll };
  if (movablePieces(rolled, state.turn!).length > 0) return { ...rolled, phase: "move" };
  return { ...rolled, dice: null, turn: nextPlayer(state) };
}

/** A resignation ends the game for everybody; the player who resigned ranks last. */
function resign(state: LudoState, player: PlayerId): Uncounted {
  // Listing all players marks a resignation: `rankingOf` takes a longer list as final, but derives
  // the other ranks if it finds a single name. If player 1 of two resigns, this gives [2, 1] and
  // winner 2.
  const finished = [...othersByProgress(state, player), player];
  const end = { turn: null, phase: "roll", dice: null } as const;
  return { ...state, ...end, finished, winner: finished[0]!, endReason: RESIGN_INTENT };
}

/**
 * A six that was played keeps the turn and is a mere action. Passing the turn counts as a move,
 * and so does ending the game, where `turn` becomes null.
 */
function countAction(before: LudoState, after: Uncounted): LudoState {
  const next = countMoves(cloneState(after));
  return next.turn === before.turn ? kit.bumpAction(next) : kit.bumpMove(next);
}

function countMoves(state: Uncounted): LudoState {
  const { phase, turn } = state;
  const legalMoves = phase === "move" && turn !== null ? movablePieces(state, turn) : [];
  return { ...state, legalMoves };
}

/**
 * Returns null if any check fails. `readShared` comes first because `ownFields` builds its checks
 * from the list of players. The state is then rebuilt key by key, which drops unknown keys, and
 * the last two checks run on it because `fieldsAgree` needs fresh `legalMoves`.
 */
function readState(raw: unknown): LudoState | null {
  const saved = kit.readShared(raw, {
    seats: [MIN_PLAYERS, MAX_PLAYERS],
    phases: ["roll", "move"],
    records: ["options"],
  });
  if (!saved || !ownFields(saved.players)(saved)) return null;
  const { players, openingSeat, turn, phase, dice, lastRoll, pieces, finished } = saved;
  const { winner, endReason, moveNumber, moveSeq } = saved;
  const state = countMoves({
    players,
    openingSeat,
    turn,
    phase,
    dice,
    lastRoll,
    pieces,
    finished,
    winner,
    endReason,
    moveNumber,
    moveSeq,
    options: {},
  });
  return squaresAreFree(state) && fieldsAgree(state) ? state : null;
}

/** Checks everything except `legalMoves`, which is recomputed. */
function ownFields(players: readonly PlayerId[]) {
  const isRoll = nullOr(integer(1, 6));
  return fields({
    openingSeat: integer(0, players.length - 1),
    phase: oneOf("roll", "move"),
    dice: isRoll,
    lastRoll: isRoll,
    pieces: recordOf(players, where(listOf(integer(YARD, HOME), PIECE_COUNT), standApart)),
    finished: listOf(oneOf(...players)),
    winner: oneOf(null, ...players),
    endReason: oneOf(null, "home", RESIGN_INTENT),
    options: recordOf([], isCount),
  });
}

/** Only the yard and home hold more than one piece of a player. */
function standApart(pieces: readonly number[]): boolean {
  return allDiffer(pieces.filter((position) => position !== YARD && position !== HOME));
}

/**
 * Pieces of two players share a square only if one of them is on its start, where it can't be
 * captured.
 */
function squaresAreFree({ players, pieces }: LudoState): boolean {
  // Maps a shared square to the positions standing there, each counted from its owner's start.
  // With two players, 12 of the first and 32 of the second meet on square 12: [12, 32] holds no
  // start and is refused, [20, 0] is accepted.
  const standing = new Map<number, number[]>();
  for (const [seat, player] of players.entries()) {
    for (const position of pieces[player]!.filter(isOnTrack)) {
      const square = trackSquare(seat, position, players.length);
      standing.set(square, [...(standing.get(square) ?? []), position]);
    }
  }
  return [...standing.values()].every(
    (positions) => positions.length === 1 || (positions.length === 2 && positions.includes(START)),
  );
}

function fieldsAgree(state: LudoState): boolean {
  if (state.moveNumber > state.moveSeq) return false;
  const { players, turn, phase, dice, lastRoll, pieces, finished, winner, endReason } = state;
  const home = players.filter((player) => homeCount(pieces[player]!) === PIECE_COUNT);
  if (finished.length === 0) {
    if (turn === null || winner !== null || endReason !== null || home.length > 0) return false;
    return phase === "roll"
      ? dice === null
      : dice !== null && dice === lastRoll && state.legalMoves.length > 0;
  }
  if (turn !== null || phase !== "roll" || dice !== null || winner !== finished[0]) return false;
  if (endReason === "home") return finished.length === 1 && home.length === 1 && home[0] === winner;
  // The names come from `players`, don't repeat and are as many as the players, so each player is
  // listed exactly once.
  const everyoneOnce = allDiffer(finished);
  return (
    endReason === RESIGN_INTENT &&
    home.length === 0 &&
    everyoneOnce &&
    finished.length === players.length
  );
}
