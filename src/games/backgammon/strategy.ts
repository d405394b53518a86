/*
 * Decides for a bot in backgammon: which checker to move, and when to double, take or drop. For a
 * move it lists the end positions of the whole turn, values them, searches the best ones up to two
 * rolls ahead if the level and budget allow, and plays the first move of the chosen plan. Cube
 * decisions compare a win probability with thresholds of the level. `choose` stores a note in
 * `context.analysis`, which `effort` and `assess` read later, so they depend on its having run for
 * the same context. Positions are seen from one seat, and `flipPosition` changes sides.
 */
import { entriesOf, fields, isFlag, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  type BackgammonBoard,
  type BackgammonMove,
  CHECKERS,
  diceToPlay,
  POINTS,
  positionFor,
  positionKey,
  type SeatPosition,
  toBoardMove,
} from "./board";
import { flipPosition, inContact, positionValue, winChance } from "./evaluation";
import { afterMove, allowedSeatMoves, bestEndPosition, endPositions, type Play } from "./movegen";
import { type BackgammonState, mayDouble, seatOfPlayer } from "./state";

type Action =
  | { type: "roll" | "double" | "take" | "drop" }
  | ({ type: "move" } & Pick<BackgammonMove, "from" | "to" | "die">);
/**
 * The analysis holds one of two notes. Code tells them apart by a field: `chance` for the cube,
 * `play` for a turn.
 */
type Context = BotContext<View, CubeNote | TurnNote>;
type ScoredPlay = ScoredCandidate<Play>;

/**
 * The part of the state that the bot reads. It has no list of legal moves, so these are computed
 * from the board.
 */
type View = BackgammonBoard &
  Pick<BackgammonState, "turn" | "phase" | "dice" | "remainingDice" | "cube">;

interface Tuning {
  /** How many of the best plays are searched one roll ahead. */
  candidates: number;
  /** Search depth: the opponent's roll, then the bot's next one. */
  rolls: 0 | 1 | 2;
  /** How many of them are searched two rolls ahead. */
  deep: number;
  /** Scales the penalty for checkers that may be hit. */
  blotCare: number;
  band: PlausibleBand;
  /**
   * Win probabilities from which the bot doubles, plays on for a gammon instead, and accepts a
   * double.
   */
  cube: { double: number; tooGood: number; take: number };
}

/**
 * Tolerances are in the units of the scores from `scorePlays`.
 */
const BACKGAMMON_BAND: PlausibleBand = { tolerance: 4, slip: { chance: 0.05, tolerance: 8 } };

/**
 * With `rolls` at 0, all plays keep their static value. The expert searches 8 plays one roll
 * ahead, then the best 3 of those two rolls ahead.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    candidates: 5,
    rolls: 0,
    deep: 0,
    blotCare: 0.3,
    band: scaleBand(BACKGAMMON_BAND, { tolerance: 2.5, slipChance: 3, slipTolerance: 2 }),
    cube: { double: 0.7, tooGood: 0.8, take: 0.25 },
  },
  medium: {
    candidates: 5,
    rolls: 1,
    deep: 0,
    blotCare: 1,
    band: BACKGAMMON_BAND,
    cube: { double: 0.7, tooGood: 0.8, take: 0.25 },
  },
  expert: {
    candidates: 8,
    rolls: 2,
    deep: 3,
    blotCare: 1,
    band: scaleBand(BACKGAMMON_BAND, { tolerance: 0.25, slipChance: 0 }),
    cube: { double: 0.68, tooGood: 0.8, take: 0.22 },
  },
};

/** Each decision plans the whole rest of the turn, but plays only its first checker. */
export const strategy: BotStrategy<View, Action, CubeNote | TurnNote> = {
  gameId: "backgammon",
  levels,

  // Checks only the shape of the fields, not whether the position could arise in play.
  readState: (raw) => (isView(raw) ? raw : null),

  // Gives an empty list when the player has nothing to decide. "roll" stands first, and
  // `answerCube` relies on this when doubling isn't possible.
  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    if (state.phase === "double") return [{ type: "take" }, { type: "drop" }];
    if (state.phase === "roll") {
      return mayDouble(state, playerId)
        ? [{ type: "roll" }, { type: "double" }]
        : [{ type: "roll" }];
    }
    const seat = seatOfPlayer(state, playerId);
    return allowedSeatMoves(positionFor(state, seat), state.remainingDice).map((move) => {
      const { from, to, die } = toBoardMove(seat, move);
      return { type: "move", from, to, die };
    });
  },

  choose(context, actions, budget) {
    const { phase } = context.state;
    return phase === "move"
      ? playTurn(context, actions, budget)
      : answerCube(context, actions, phase === "double");
  },

  // Undefined without a note from `choose`. After the first move of a turn the plan is mostly
  // settled, so later moves get the least effort.
  effort(context) {
    const note = context.analysis;
    if (!note) return undefined;
    if ("chance" in note) return cubeEffort(note);
    return note.isOpening ? turnEffort(note) : EFFORTS.least;
  },

  // Rates the position after the chosen move from −1 for lost to 1 for won. Cube actions and moves
  // that aren't legal give null.
  assess(context, chosen) {
    if (chosen.type !== "move") return null;
    const { state, playerId } = context;
    const seat = seatOfPlayer(state, playerId);
    const before = positionFor(state, seat);
    const move = allowedSeatMoves(before, state.remainingDice).find((allowed) =>
      isSameMove(toBoardMove(seat, allowed), chosen),
    );
    if (!move) return null;
    const note = context.analysis;
    const planned = note && "play" in note ? note.play : null;
    const first = planned && toBoardMove(seat, planned.moves[0]!);
    // The stored plan counts only if it begins with the chosen move. Then the end of the whole
    // turn is rated, otherwise the position after this one move.
    const end = first && isSameMove(first, chosen) ? planned.pos : afterMove(before, move);
    // The opponent rolls next, so the win chance is taken from their side: 0.25 for them gives 1 −
    // 2 × 0.25 = 0.5. With all checkers off, no estimate is needed.
    const standing = end.off === CHECKERS ? 1 : 1 - 2 * winChance(flipPosition(end));
    return move.hit ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("roll", "move", "double", FINISHED_PHASE),
  dice: nullOr(listOf(isCount, 2)),
  remainingDice: listOf(isCount),
  points: listOf(fields({ owner: nullOr(isCount), count: isCount }), POINTS),
  bar: entriesOf(isCount),
  borneOff: entriesOf(isCount),
  cube: fields({
    enabled: isFlag,
    value: isCount,
    owner: nullOr(isCount),
    pendingBy: nullOr(isCount),
  }),
});

interface CubeNote {
  chance: number;
  /** The win probability at which the decision changes. */
  line: number;
}

interface TurnNote {
  play: Play;
  scored: ScoredPlay[];
  /** Number of legal turns. */
  count: number;
  /** No die of this roll has been played yet. Later moves of the turn are quick. */
  isOpening: boolean;
}

/**
 * Used only to measure how close a decision was. The decision itself follows the thresholds of the
 * level.
 */
const LINES = { double: 0.7, answer: 0.25 };

function answerCube(context: Context, actions: readonly Action[], isOffered: boolean): Action {
  const { state, playerId } = context;
  const { cube } = forLevel(levels, context);
  const position = positionFor(state, seatOfPlayer(state, playerId));
  const answer = (type: Action["type"]) => actions.find((action) => action.type === type);
  if (isOffered) {
    // After a double the opponent is the one to roll, so their chance is computed and subtracted
    // from 1.
    const chance = 1 - winChance(flipPosition(position));
    context.analysis = { chance, line: LINES.answer };
    return answer(chance >= cube.take ? "take" : "drop") ?? actions[0]!;
  }
  const chance = winChance(position);
  context.analysis = { chance, line: LINES.double };
  // Doubling would let the opponent drop and lose only the current value. The bot therefore plays
  // on if it is far ahead, the sides are still in contact and the opponent has borne off nothing,
  // so that a gammon remains possible.
  const hopesForGammon = chance >= cube.tooGood && inContact(position) && position.oppOff === 0;
  // If doubling isn't among the actions, the first one is used, which is "roll".
  return answer(chance >= cube.double && !hopesForGammon ? "double" : "roll") ?? actions[0]!;
}

/** Higher than any evaluated position. */
const WON = 1_000_000;

function playTurn(context: Context, actions: readonly Action[], budget: BotBudget): Action {
  const { state, playerId } = context;
  const { dice, remainingDice } = state;
  const seat = seatOfPlayer(state, playerId);
  // Finds the offered action for the first move of a plan. It also serves as a filter, dropping
  // plans that begin with a move that isn't offered.
  const actionOf = ({ moves }: Play) => {
    const move = toBoardMove(seat, moves[0]!);
    return actions.find((action) => action.type === "move" && isSameMove(action, move));
  };
  const plays = endPositions(positionFor(state, seat), remainingDice).filter(actionOf);
  if (plays.length === 0) return actions[0]!;

  // True while as many dice remain as the roll gave: two, or four after a double.
  const isOpening = dice !== null && diceToPlay(dice).length === remainingDice.length;
  const { band, ...tuning } = forLevel(levels, context);
  const scored = scorePlays(plays, tuning, budget);
  // The deliberate inaccuracy of a level applies only to the first move of a turn. Later moves
  // take the best score without chance.
  const play = isOpening ? pickPlausible(scored, budget.random, band) : bestOf(scored).candidate;
  context.analysis = { play, scored, count: plays.length, isOpening };
  return actionOf(play)!;
}

function scorePlays(
  plays: readonly Play[],
  { candidates, rolls, deep, blotCare }: Omit<Tuning, "band">,
  budget: BotBudget,
): ScoredPlay[] {
  // A play that ends the game needs no comparison and no budget.
  const won = plays.find(({ pos }) => pos.off === CHECKERS);
  if (won) return [{ candidate: won, score: WON }];
  if (plays.length === 1) return [{ candidate: plays[0]!, score: 0 }];
  // Equal values are ordered by the key of the position, so the order doesn't depend on how the
  // plays were generated.
  const valued = plays
    .map((play) => ({ play, value: positionValue(play.pos, blotCare), key: positionKey(play.pos) }))
    .sort((a, b) => b.value - a.value || (a.key < b.key ? -1 : 1));
  const staticScores = valued.map(({ play, value }) => ({ candidate: play, score: value }));
  if (rolls === 0) return staticScores;

  const scored: ScoredPlay[] = [];
  for (const { candidate, score } of staticScores.slice(0, candidates)) {
    const reply = replyValue(candidate.pos, budget);
    // When time runs out, the plays searched so far are kept. They were taken in order of static
    // value, so the most promising ones come first.
    if (reply === null) break;
    // The reply is valued from the opponent's side, so a strong reply lowers the score.
    scored.push({ candidate, score: score - reply });
  }
  // Nothing was searched, so only the best static play is left to choose from.
  if (scored.length === 0) return staticScores.slice(0, 1);
  return (rolls === 2 && searchDeeper(scored, deep, budget)) || scored;
}

/** Scores the best plays again, two rolls ahead; null when the time runs out. */
function searchDeeper(
  scored: readonly ScoredPlay[],
  count: number,
  budget: BotBudget,
): ScoredPlay[] | null {
  // Sorts a copy, since the caller still needs `scored` if this search fails.
  const best = [...scored].sort((a, b) => b.score - a.score).slice(0, count);
  if (best.length < 2) return null;
  const deeper: ScoredPlay[] = [];
  for (const { candidate } of best) {
    const score = twoPlyValue(candidate.pos, budget);
    // Partial results are thrown away: scores of this depth can't be compared with those of the
    // shallower search.
    if (score === null) return null;
    deeper.push({ candidate, score });
  }
  return deeper;
}

interface WeightedRoll {
  dice: number[];
  weight: number;
}

/** The 21 distinct rolls; `weight` is how many of the 36 outcomes give each. */
const DICE_ROLLS: readonly WeightedRoll[] = [1, 2, 3, 4, 5, 6].flatMap((low) =>
  [1, 2, 3, 4, 5, 6]
    .filter((high) => high >= low)
    .map((high) => ({ dice: diceToPlay([low, high]), weight: high === low ? 1 : 2 })),
);

/**
 * Average value of the opponent's best reply, from the opponent's side; null when time runs out.
 */
function replyValue(position: SeatPosition, budget: BotBudget): number | null {
  const theirs = flipPosition(position);
  // The least the opponent gets for a roll, also used when the roll can't be played.
  const staticValue = positionValue(theirs);
  return averageOverRolls(
    (dice) =>
      Math.max(staticValue, bestEndPosition(theirs, dice, positionValue)?.value ?? staticValue),
    budget,
  );
}

/**
 * Average value of the bot's best next turn after the opponent's best reply; null when time runs
 * out.
 */
function twoPlyValue(position: SeatPosition, budget: BotBudget): number | null {
  const theirs = flipPosition(position);
  return averageOverRolls((dice) => {
    // If the opponent can't move, the position stays as it is and the bot is next.
    const answered = bestEndPosition(theirs, dice, positionValue)?.pos ?? theirs;
    const own = flipPosition(answered);
    const staticValue = positionValue(own);
    // Has no budget and so never gives null, which the `!` relies on. Time is checked once per
    // opponent roll, and each of those covers all 21 rolls of the bot.
    return averageOverRolls(
      (next) => bestEndPosition(own, next, positionValue)?.value ?? staticValue,
    )!;
  }, budget);
}

function averageOverRolls(
  valueFor: (dice: readonly number[]) => number,
  budget?: BotBudget,
): number | null {
  let sum = 0;
  for (const { dice, weight } of DICE_ROLLS) {
    // Stops before a roll is valued. The partial sum is dropped, because an average over some of
    // the rolls would be skewed.
    if (budget && (budget.spend() || budget.expired())) return null;
    sum += weight * valueFor(dice);
  }
  // The weights of 6 doubles and 15 other rolls add up to 6 × 1 + 15 × 2 = 36.
  return sum / 36;
}

/**
 * The earlier play wins a tie. The list must not be empty, since `reduce` without a start value
 * throws; `scorePlays` returns at least one play for a list that has any.
 */
function bestOf(scored: readonly ScoredPlay[]): ScoredPlay {
  return scored.reduce((best, play) => (play.score > best.score ? play : best));
}

function isSameMove(
  a: Pick<BackgammonMove, "from" | "to" | "die">,
  b: Pick<BackgammonMove, "from" | "to" | "die">,
): boolean {
  // The die is part of the comparison because two dice can make the same move: a 3 and a 1 both
  // bear a checker off from point 1.
  return a.from === b.from && a.to === b.to && a.die === b.die;
}

const EFFORTS = { least: 0.1, cube: 0.8, turn: 0.9 };
/** From these differences on, a decision counts as easy. */
const CLEAR = { chance: 0.15, score: 8 };
/**
 * The breadth of choice counts fully from 13 legal plays on, because one is subtracted first.
 */
const MANY_PLAYS = 12;

function cubeEffort({ chance, line }: CubeNote): number {
  // Exactly on the line the effort is 0.1 + 0.8 = 0.9. It falls to 0.1 when the chance is 0.15 or
  // more away; halfway, at 0.075, it is 0.5.
  return EFFORTS.least + EFFORTS.cube * (1 - Math.min(1, Math.abs(chance - line) / CLEAR.chance));
}

/** Close scores and many choices make the bot take longer, as a person would. */
function turnEffort({ scored, count }: TurnNote): number {
  // Equal scores are merged, so `second` is the next different score and not another play of the
  // same worth.
  const scores = [...new Set(scored.map(({ score }) => score))].sort((a, b) => b - a);
  const [best, second] = scores;
  // No effort is needed if all plays score alike, if there is only one, or if the game is won.
  if (best === undefined || second === undefined || best >= WON) return 0;
  const closeness = 1 - Math.min(1, (best - second) / CLEAR.score);
  const breadth = Math.min(1, (count - 1) / MANY_PLAYS);
  // A lead of 4 points gives a closeness of 0.5, and 7 plays give a breadth of 0.5. The effort is
  // then 0.1 + 0.9 × 0.5 × 0.7 = 0.415.
  return EFFORTS.least + EFFORTS.turn * closeness * (0.4 + 0.6 * breadth);
}
