import { isRecord } from "@/core/isRecord";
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

/** What a player handed in: an answer's code, or null for a pass. */
export type Answer = number | null;

export interface Math24Round {
  round: number;
  numbers: Hand;
  answers: Record<PlayerId, Answer>;
  points: Record<PlayerId, number>;
  /** Null when nobody was right. */
  firstCorrect: PlayerId | null;
  /** An example; null when there is none. */
  solution: number | null;
}

export interface Math24State extends GameState {
  phase: "solve" | "finished";
  round: number;
  /** 0 in a run without an end. */
  totalRounds: number;
  numbers: Hand;
  /** All hands of the match; never in a view. */
  deck: Hand[];
  /** Answers of this round; a view holds only the viewer's own. */
  secret: Partial<Record<PlayerId, Answer>>;
  submitted: Record<PlayerId, boolean>;
  scores: Record<PlayerId, number>;
  rounds: Math24Round[];
  lastRound: Math24Round | null;
  options: [];
}

export const MATH24_ROUNDS = 5;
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

  /** What the referee plays for somebody whose time ran out counts as a pass. */
  withStandIn({ standIn: _, ...move }, standIn) {
    const marked = standIn && (move.type === ANSWER_INTENT || move.type === PASS_INTENT);
    return marked ? { ...move, standIn: true } : (move as GameMove);
  },

  applyMove(state, playerId, move) {
    checkMove(state, playerId, move);
    const next = cloneState(state);
    if (move.type === RESIGN_INTENT) {
      return { ...kit.finishByResign(next, playerId), secret: {}, deck: [] };
    }
    const isAnswer = move.type === ANSWER_INTENT && move.standIn !== true;
    return submit(next, playerId, isAnswer ? (move.program as number) : null);
  },

  checkResult: kit.standardResult,

  legalActions(state, playerId) {
    if (!currentActors(state).includes(playerId)) return [];
    const { round } = state;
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
};

export default rules;

function forEach<Value>(
  players: readonly PlayerId[],
  valueFor: (player: PlayerId) => Value,
): Record<PlayerId, Value> {
  return Object.fromEntries(players.map((player) => [player, valueFor(player)]));
}

/** Both answer in any order: whoever has not handed anything in. */
function currentActors({ phase, players, submitted }: Math24State): PlayerId[] {
  return phase === FINISHED_PHASE ? [] : players.filter((player) => !submitted[player]);
}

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
  return next.submitted[rival] ? scoreRound(next, [rival, player]) : next;
}

/** Both answers are in, the earlier one first: they become public in one step. */
function scoreRound(state: Math24State, order: readonly PlayerId[]): Math24State {
  const { players, numbers, round } = state;
  const answers = forEach(players, (player) => state.secret[player] ?? null);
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
  const scored: Math24State = {
    ...state,
    secret: {},
    submitted: forEach(players, () => false),
    scores: forEach(players, (player) => state.scores[player]! + points[player]!),
    rounds: [...state.rounds, record],
    lastRound: cloneState(record),
  };
  if (round < MATH24_ROUNDS) {
    return { ...scored, round: round + 1, numbers: [...state.deck[round]!] };
  }
  const [first, second] = players as [PlayerId, PlayerId];
  const lead = scored.scores[first]! - scored.scores[second]!;
  const winner = lead === 0 ? "draw" : lead > 0 ? first : second;
  return { ...kit.finish(scored, winner, "rounds"), deck: [] };
}

function hiddenView(state: Math24State, viewer: PlayerId | null): Math24State {
  const own = viewer === null ? undefined : state.secret[viewer];
  return { ...cloneState(state), deck: [], secret: own === undefined ? {} : { [viewer!]: own } };
}

function readState(raw: unknown): Math24State | null {
  const saved = kit.readShared(raw, { seats: 2, phases: ["solve"] });
  if (!saved) return null;
  const { players, phase, turn, winner, endReason, numbers, deck, rounds, lastRound } = saved;
  const { round, totalRounds, submitted } = saved;
  // A platform that knows only lists writes an empty record as one.
  const secret = Array.isArray(saved.secret) && saved.secret.length === 0 ? {} : saved.secret;
  /** Exactly one value a player. */
  const isOfBoth = (value: unknown, test: (entry: unknown) => boolean) =>
    isRecord(value) &&
    Object.keys(value).length === 2 &&
    players.every((player) => test(value[player]));
  const isAnswer = (value: unknown) => value === null || isAnswerCode(value);
  const isRound = (value: unknown) =>
    isRecord(value) &&
    Number.isInteger(value.round) &&
    isHand(value.numbers) &&
    isOfBoth(value.answers, isAnswer) &&
    isOfBoth(value.points, isCount) &&
    (value.firstCorrect === null || players.includes(value.firstCorrect as PlayerId)) &&
    isAnswer(value.solution);

  const running = phase !== FINISHED_PHASE;
  const valid =
    (running ? winner === null : winner !== null && turn === null) &&
    totalRounds === MATH24_ROUNDS &&
    isCount(round) &&
    round >= 1 &&
    round <= MATH24_ROUNDS &&
    isHand(numbers) &&
    Array.isArray(deck) &&
    deck.every(isHand) &&
    (!running || deck.length === MATH24_ROUNDS) &&
    isOfBoth(submitted, (value) => typeof value === "boolean") &&
    isRecord(secret) &&
    Object.keys(secret).length <= (running ? 1 : 0) &&
    Object.keys(secret).every((id) => players.includes(Number(id))) &&
    // While a round runs, whoever has handed something in has an answer here.
    players.every(
      (player) =>
        isAnswer(secret[player] ?? null) &&
        (!running ||
          (submitted as Math24State["submitted"])[player] === Object.hasOwn(secret, player)),
    ) &&
    isOfBoth(saved.scores, isCount) &&
    Array.isArray(rounds) &&
    rounds.length <= MATH24_ROUNDS &&
    rounds.every(isRound) &&
    (lastRound === null || isRound(lastRound)) &&
    (endReason === null || typeof endReason === "string") &&
    Array.isArray(saved.options);
  return valid ? { ...(saved as Math24State), secret: secret as Math24State["secret"] } : null;
}

function isCount(value: unknown): value is number {
  return Number.isInteger(value) && (value as number) >= 0;
}
