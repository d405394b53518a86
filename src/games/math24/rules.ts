/*
 * Runs a two-player match in which both players answer the same hand, independently and in any
 * order. A move is checked, applied to a copy of the state and kept in `secret` until the rival
 * has submitted too; that second submission scores the round, publishes both answers and deals the
 * next hand or ends the match. Views are cut down from the full state, which alone knows the later
 * hands. Reading goes the other way: the checks for a view come first, and a full save must pass
 * more.
 */
import { fields, integer, isFlag, listOf, nullOr, oneOf, optional, recordOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import type { GameRules } from "@/runtime/rules/gameRules";
import { createRulesKit } from "@/runtime/rules/rulesKit";
import {
  FINISHED_PHASE,
  type GameMove,
  type GameState,
  type PlayerId,
  RESIGN_INTENT,
} from "@/runtime/rules/state";
import { cloneState } from "@/runtime/rules/views";
import { firstSolution, type Hand, isAnswerCode, isSolution, PROGRAM_COUNT } from "./arithmetic";
import { isHand, MATH24_HANDS } from "./hands";

/** A submitted answer's code, or null for a pass. */
export type Answer = number | null;

export interface Math24Round {
  round: number;
  numbers: Hand;
  /**
   * Null means a pass. A wrong answer keeps its code, so it can still be shown.
   */
  answers: Record<PlayerId, Answer>;
  points: Record<PlayerId, number>;
  /** Null if nobody solved the hand. */
  firstCorrect: PlayerId | null;
  /** An example solution; null if there is none. */
  solution: number | null;
}

export interface Math24State extends GameState {
  phase: "solve" | "finished";
  round: number;
  /** 0 in solo play, which has no last round. */
  totalRounds: number;
  /**
   * In dealt order, which must not change during a round: answer codes refer to positions in this
   * list.
   */
  numbers: Hand;
  /** The hands of all rounds; removed from views. */
  deck: Hand[];
  /** Answers in the current round; a view contains only the viewer's own. */
  secret: Partial<Record<PlayerId, Answer>>;
  /**
   * Public, unlike `secret`: a rival may see that an answer was given, but not which.
   */
  submitted: Record<PlayerId, boolean>;
  scores: Record<PlayerId, number>;
  rounds: Math24Round[];
  lastRound: Math24Round | null;
  options: [];
}

export const MATH24_ROUNDS = 5;
/**
 * Points for a correct answer, by its place among the correct ones.
 */
const POINTS = { first: 3, second: 2 };
const ANSWER_INTENT = "answer";
const PASS_INTENT = "pass";

const kit = createRulesKit<Math24State>("math24");

const rules: GameRules<Math24State> = {
  gameId: kit.gameId,
  version: 1,

  initialState(players, _options, random) {
    if (players.length !== 2 || players[0] === players[1]) {
      throw new RangeError("Math 24 requires two distinct players.");
    }
    // Shuffles the hands, keeps five, then shuffles the numbers within each, so they needn't
    // appear in ascending order. The same random stream gives the same deck.
    const deck = random
      .shuffled(MATH24_HANDS)
      .slice(0, MATH24_ROUNDS)
      .map((hand) => random.shuffled(hand));
    return {
      ...kit.newState(players, players[0]!, "solve"),
      round: 1,
      totalRounds: MATH24_ROUNDS,
      numbers: [...deck[0]!],
      deck,
      secret: {},
      submitted: forEach(players, () => false),
      scores: forEach(players, () => 0),
      rounds: [],
      lastRound: null,
      options: [],
    };
  },

  validateMove: checkMove,

  /** A move that the server makes after a timeout counts as a pass. */
  withStandIn({ standIn: _, ...move }, standIn) {
    // The incoming flag has been taken off above and returns only if the caller sets it. A
    // resignation is never marked.
    const marked = standIn && (move.type === ANSWER_INTENT || move.type === PASS_INTENT);
    return marked ? { ...move, standIn: true } : (move as GameMove);
  },

  applyMove(state, playerId, move) {
    checkMove(state, playerId, move);
    const next = cloneState(state);
    if (move.type === RESIGN_INTENT) {
      // Both are emptied because `readState` rejects a finished match that still holds an answer.
      return { ...kit.finishByResign(next, playerId), secret: {}, deck: [] };
    }
    // A marked answer is stored as null, even if its program would be correct.
    const isAnswer = move.type === ANSWER_INTENT && move.standIn !== true;
    return submit(next, playerId, isAnswer ? (move.program as number) : null);
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!currentActors(state).includes(playerId)) return [];
    const { round } = state;
    // `at` and `indexOf` are inverses: an answer's index is its code, and a pass has the single
    // index 0.
    return {
      kinds: { [PASS_INTENT]: 1, [ANSWER_INTENT]: PROGRAM_COUNT },
      at: (type, program) =>
        type === PASS_INTENT ? { type, round } : { type: ANSWER_INTENT, round, program },
      indexOf(move: GameMove) {
        if (move.round !== round) return null;
        if (move.type === PASS_INTENT) return 0;
        return move.type === ANSWER_INTENT && isAnswerCode(move.program) ? move.program : null;
      },
    };
  },

  currentActors,

  forPlayer: (state, playerId) => hiddenView(state, playerId),
  forPublic: (state) => hiddenView(state, null),

  readState,
  readView,
};

export default rules;

function forEach<Value>(
  players: readonly PlayerId[],
  valueFor: (player: PlayerId) => Value,
): Record<PlayerId, Value> {
  return Object.fromEntries(players.map((player) => [player, valueFor(player)]));
}

/** Both players answer in any order, so everybody who hasn't submitted yet may act. */
function currentActors({ phase, players, submitted }: Math24State): PlayerId[] {
  return phase === FINISHED_PHASE ? [] : players.filter((player) => !submitted[player]);
}

/**
 * Resigning skips the later checks, so it stays possible after submitting. The round number stops
 * a late move from counting for the next hand.
 */
function checkMove(state: Math24State, player: PlayerId, move: GameMove): void {
  const type = kit.guardApply(state, player, move);
  if (type === RESIGN_INTENT) return;
  if (type !== ANSWER_INTENT && type !== PASS_INTENT) kit.illegal("unknown_move");
  if (state.submitted[player]) kit.illegal("already_submitted");
  if (move.round !== state.round) kit.illegal("stale_round");
  if (type === ANSWER_INTENT && !isAnswerCode(move.program)) kit.illegal("bad_expression");
}

function submit(state: Math24State, player: PlayerId, answer: Answer): Math24State {
  const rival = kit.opponentOf(state, player);
  const next = kit.bumpMove({
    ...state,
    turn: rival,
    secret: { ...state.secret, [player]: answer },
    submitted: { ...state.submitted, [player]: true },
  });
  // If the rival has already submitted, the rival was first, which gives the order for scoring.
  return next.submitted[rival] ? scoreRound(next, [rival, player]) : next;
}

/** Scores the round and makes both answers public at once. `order` is the order of submission. */
function scoreRound(state: Math24State, order: readonly PlayerId[]): Math24State {
  const { players, numbers, round } = state;
  const answers = forEach(players, (player) => state.secret[player] ?? null);
  // Filtering keeps the submission order, so `correct[0]` is the fastest correct player. The
  // comparison with null matters because 0 is a valid code.
  const correct = order.filter((player) => {
    const answer = answers[player]!;
    return answer !== null && isSolution(numbers, answer);
  });
  const points = forEach(players, (player) => {
    const place = correct.indexOf(player);
    return place < 0 ? 0 : place === 0 ? POINTS.first : POINTS.second;
  });
  const record: Math24Round = {
    round,
    numbers: [...numbers],
    answers,
    points,
    firstCorrect: correct[0] ?? null,
    solution: firstSolution(numbers),
  };
  // Answers leave `secret` in the same step that puts them into the record. `lastRound` is a
  // separate copy, so it shares no objects with `rounds`.
  const scored: Math24State = {
    ...state,
    secret: {},
    submitted: forEach(players, () => false),
    scores: forEach(players, (player) => state.scores[player]! + points[player]!),
    rounds: [...state.rounds, record],
    lastRound: cloneState(record),
  };
  // Rounds count from 1 and the deck from 0, so `deck[round]` is the next hand: after round 1 it
  // is `deck[1]`.
  if (round < MATH24_ROUNDS) {
    return { ...scored, round: round + 1, numbers: [...state.deck[round]!] };
  }
  const [first, second] = players as [PlayerId, PlayerId];
  // A positive lead means that the first player wins; equal totals are a draw.
  const lead = scored.scores[first]! - scored.scores[second]!;
  const winner = lead === 0 ? "draw" : lead > 0 ? first : second;
  return { ...kit.finish(scored, winner, "rounds"), deck: [] };
}

function hiddenView(state: Math24State, viewer: PlayerId | null): Math24State {
  // Undefined means not submitted yet. Null is the viewer's own pass and must stay visible to
  // them.
  const own = viewer === null ? undefined : state.secret[viewer];
  return { ...cloneState(state), deck: [], secret: own === undefined ? {} : { [viewer!]: own } };
}

function readView(raw: unknown): Math24State | null {
  const seen = kit.readShared(raw, { seats: 2, phases: ["solve"], records: ["secret"] });
  // The field checks depend on the player ids, so they can be built only after the shared part has
  // been read.
  if (!seen || !ownFields(seen.players)(seen)) return null;
  const { phase, turn, winner } = seen;
  // A finished match needs a winner, which may be "draw", and no turn; a running one must have no
  // winner.
  const isValid = phase === FINISHED_PHASE ? winner !== null && turn === null : winner === null;
  return isValid ? seen : null;
}

/**
 * Adds what only a full state can satisfy, so a view of a running match is refused for its empty
 * deck. At most one answer can be waiting, since the second ends the round at once.
 */
function readState(raw: unknown): Math24State | null {
  const saved = readView(raw);
  if (!saved) return null;
  const { players, phase, deck, secret, submitted } = saved;
  const answered = Object.keys(secret).length;
  if (phase === FINISHED_PHASE) return answered === 0 ? saved : null;
  // `secret` must hold an answer for exactly the players who have submitted.
  const isWhole =
    deck.length === MATH24_ROUNDS &&
    answered <= 1 &&
    players.every((player) => submitted[player] === Object.hasOwn(secret, player));
  return isWhole ? saved : null;
}

function ownFields(players: readonly PlayerId[]) {
  const isAnswer = nullOr(isAnswerCode);
  const isRound = fields({
    round: isCount,
    numbers: isHand,
    answers: recordOf(players, isAnswer),
    points: recordOf(players, isCount),
    firstCorrect: nullOr(oneOf(...players)),
    solution: isAnswer,
  });
  // In `secret` a player may be absent or null, with different meanings; the other records don't
  // have optional entries.
  return fields({
    round: integer(1, MATH24_ROUNDS),
    totalRounds: oneOf(MATH24_ROUNDS),
    numbers: isHand,
    deck: listOf(isHand),
    secret: recordOf(players, optional(isAnswer)),
    submitted: recordOf(players, isFlag),
    scores: recordOf(players, isCount),
    rounds: listOf(isRound, 0, MATH24_ROUNDS),
    lastRound: nullOr(isRound),
    options: listOf(isCount, 0),
  });
}
