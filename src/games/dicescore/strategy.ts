/*
 * Chooses moves for bots in a dice game: which dice to hold for another roll, or which category to
 * record. `actions` lists the moves, `choose` scores them as deeply as the level allows, and
 * `pickPlausible` takes one within the level's band. The easy level follows simple rules, while
 * the others measure points against category averages, so that recording and rolling can be
 * compared. Their values are built from the end of the turn backwards: best record, average over
 * one roll, then the best choice after that roll. The caches live for one decision, because every
 * value depends on the card.
 */
import { allDiffer, entriesOf, fields, integer, listOf, nullOr, oneOf, where } from "@/core/checks";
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
  areTurnDice,
  type Category,
  categoryPoints,
  DICE,
  EXTRA_FIVE_BONUS,
  faceOf,
  isScoreCard,
  jokerApplies,
  MAX_ROLLS,
  openCategories,
  type ScoreCard,
  UPPER_CATEGORIES,
  UPPER_GOAL,
  upperSubtotal,
} from "./card";
import { diceKey, outcomesOf } from "./outcomes";
import { ALL_HELD, type DiceScoreState, isHeld, mayRoll } from "./state";

/**
 * Bit `place` of `keepMask` is set for a die that stays: 5 (0b00101) holds places 0 and 2.
 */
type Roll = { type: "roll"; keepMask: number };
type Score = { type: "score"; category: Category };
type Action = Roll | Score;
type Context = BotContext<View>;

/**
 * `isView` checks exactly these fields, so a field added here needs a check there.
 */
type View = Pick<
  DiceScoreState,
  "players" | "turn" | "phase" | "dice" | "rolls" | "cards" | "scores"
>;

interface Tuning {
  /** How far the bot looks ahead: not at all, one roll, or the rest of the turn. */
  lookAhead: "greedy" | "roll" | "turn";
  band: PlausibleBand;
}

const DICE_SCORE_BAND: PlausibleBand = { tolerance: 1.5, slip: { chance: 0.04, tolerance: 3 } };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    lookAhead: "greedy",
    band: scaleBand(DICE_SCORE_BAND, { tolerance: 2, slipChance: 3, slipTolerance: 2 }),
  },
  medium: { lookAhead: "roll", band: DICE_SCORE_BAND },
  expert: {
    lookAhead: "turn",
    band: scaleBand(DICE_SCORE_BAND, { tolerance: 1 / 3, slipChance: 0 }),
  },
};

/** Average points of each category. Recording a roll is good only if it scores more. */
const CATEGORY_WEIGHTS: Readonly<Record<Category, number>> = {
  ones: 2.5,
  twos: 5,
  threes: 7.5,
  fours: 10,
  fives: 12.5,
  sixes: 15,
  threeKind: 18,
  fourKind: 16,
  fullHouse: 17,
  smallStraight: 21,
  largeStraight: 25,
  fiveKind: 10,
  chance: 22,
};
/**
 * The easy level stops rolling once one of these scores. Three and four of a kind aren't listed,
 * so it goes on rolling with them.
 */
const PATTERNS: readonly Category[] = ["fullHouse", "smallStraight", "largeStraight", "fiveKind"];
/**
 * Charged for each further roll: a plan that uses two rolls pays 1.5 points, so a tiny expected
 * gain isn't worth a roll.
 */
const ROLL_COST = 0.75;
/** Extra value of points in the upper section while its bonus can still be reached. */
const UPPER_PULL = 0.45;
const GOOD_POINTS = 25;

/** Compares recording the dice now with the expected value of rolling again. */
export const strategy: BotStrategy<View, Action> = {
  gameId: "dicescore",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    const { phase, turn, rolls, dice } = state;
    const card = state.cards[playerId];
    // Nothing is offered after the end, out of turn or to a player without a card.
    if (phase === FINISHED_PHASE || turn !== playerId || !card) return [];
    // Before the first roll no die can be held, so rolling them all is the only move, and `choose`
    // returns it unweighed.
    if (rolls === 0) return [{ type: "roll", keepMask: 0 }];
    const masks = mayRoll(card, dice, rolls) ? ALL_HELD : 0;
    // Records come first, the most valuable in front, so `first` in `choose` is the best record.
    // The masks run from 0 to `ALL_HELD` - 1, since holding every die would roll nothing.
    return [
      ...openCategories(card, dice)
        .map((category) => ({ category, value: recordValue(card, dice, category) }))
        .sort((a, b) => b.value - a.value)
        .map(({ category }): Score => ({ type: "score", category })),
      ...Array.from({ length: masks }, (_, keepMask): Roll => ({ type: "roll", keepMask })),
    ];
  },

  // Throws without a card or an action, so callers must ask only when `actions` isn't empty.
  choose(context, actions, budget) {
    const { state, playerId } = context;
    const card = state.cards[playerId];
    const [first] = actions;
    if (!card || !first) throw new Error("No offered Dice Score move");
    if (state.rolls === 0) return first;
    const { lookAhead, band } = forLevel(levels, context);
    const candidates =
      lookAhead === "greedy"
        ? greedyCandidates(card, state.dice, actions)
        : weighedCandidates(card, context, actions, budget, lookAhead === "turn");
    return candidates.length > 0 ? pickPlausible(candidates, budget.random, band) : first;
  },

  // Judges the match as it stands after the chosen move; a roll adds no points yet. `tanh` keeps
  // the standing between -1 and 1: a lead of 50 gives about 0.46. Without another player there is
  // nothing to compare, hence null.
  assess({ state, playerId }, chosen) {
    const card = state.cards[playerId];
    const opponent = state.players.find((player) => player !== playerId);
    if (!card || opponent === undefined) return null;
    const { dice, scores } = state;
    const points =
      chosen.type === "score" ? categoryPoints(dice, chosen.category, jokerApplies(card, dice)) : 0;
    const lead = scores[playerId]! + points - scores[opponent]!;
    return { standing: Math.tanh(lead / 100), gain: points >= GOOD_POINTS };
  },
};

/**
 * The second condition protects the code above: a player without a card can't be judged, and
 * `greedyKeepMask` reduces without a start value, which throws on an empty list.
 */
const isView = where(
  fields({
    players: where(listOf(isCount, 2), allDiffer),
    turn: nullOr(isCount),
    phase: oneOf("roll", "choose", FINISHED_PHASE),
    dice: areTurnDice,
    rolls: integer(0, MAX_ROLLS),
    cards: entriesOf(isScoreCard),
    scores: entriesOf(isCount),
  }),
  ({ players, cards, dice, rolls }) =>
    players.every((player) => player in cards) && (rolls === 0 || dice.length > 0),
);

/** Value of recording the dice in this category, compared with its average. */
function recordValue(card: ScoreCard, dice: readonly number[], category: Category): number {
  const isJoker = jokerApplies(card, dice);
  const points = categoryPoints(dice, category, isJoker);
  // For example, 24 points in sixes are worth 24 - 15 = 9, while a zero in fourKind costs 16. A
  // joker's bonus is the same for each category, so it only favours recording over rolling.
  const value = points - CATEGORY_WEIGHTS[category] + (isJoker ? EXTRA_FIVE_BONUS : 0);
  const missing = UPPER_GOAL - upperSubtotal(card);
  // Only categories with a face count toward the upper goal, and a goal already met needs no pull.
  if (faceOf(category) === 0 || missing <= 0) return value;
  // The most that the open upper categories can still give, this one included. With five dice,
  // open fives and sixes reach 25 + 30 = 55.
  const reach = UPPER_CATEGORIES.reduce(
    (sum, upper) => sum + (card[upper] === null ? DICE * faceOf(upper) : 0),
    0,
  );
  // With 40 points missing, 24 points add 0.45 × 24 = 10.8. The cap at `missing` gives no extra
  // value to points beyond the goal.
  return reach >= missing ? value + UPPER_PULL * Math.min(points, missing) : value;
}

/** For the easy level: takes any pattern, otherwise collects the most frequent face. */
function greedyCandidates(
  card: ScoreCard,
  dice: readonly number[],
  actions: readonly Action[],
): ScoredCandidate<Action>[] {
  const isJoker = jokerApplies(card, dice);
  const records = actions.flatMap((candidate) => {
    if (candidate.type !== "score") return [];
    const score = categoryPoints(dice, candidate.category, isJoker);
    return [{ candidate, score: score + (isJoker ? EXTRA_FIVE_BONUS : 0) }];
  });
  // The records come from the offered actions, so a pattern already filled on the card doesn't
  // stop the rolling.
  const hasPattern = records.some(
    ({ candidate, score }) => score > 0 && PATTERNS.includes(candidate.category),
  );
  const keepMask = hasPattern ? ALL_HELD : greedyKeepMask(dice);
  // No offered roll has the mask `ALL_HELD`, so a pattern, or five equal dice, leads to the
  // records. The same happens when no roll is left. A roll that is found is the only candidate,
  // which leaves the band no choice.
  const roll = actions.find((action) => action.type === "roll" && action.keepMask === keepMask);
  return roll ? [{ candidate: roll, score: 0 }] : records;
}

/**
 * Equal counts go to the higher face: 2, 2, 5, 5, 6 keeps the fives at places 2 and 3, which gives
 * the mask 4 + 8 = 12.
 */
function greedyKeepMask(dice: readonly number[]): number {
  const countOf = (face: number) => dice.filter((die) => die === face).length;
  const kept = dice.reduce((best, face) => {
    const lead = countOf(face) - countOf(best);
    return lead > 0 || (lead === 0 && face > best) ? face : best;
  });
  return dice.reduce((mask, die, place) => (die === kept ? mask + 2 ** place : mask), 0);
}

function weighedCandidates(
  card: ScoreCard,
  { state }: Context,
  actions: readonly Action[],
  budget: BotBudget,
  wholeTurn: boolean,
): ScoredCandidate<Action>[] {
  const { dice, rolls } = state;
  const prospect = prospectsOf(card, budget);
  // With two rolls left, the first one is valued by the best second one.
  const usesBothRolls =
    wholeTurn && rolls === 1 && actions.some(({ type }) => type === "roll") && !budget.expired();
  // Null if time runs out before every roll is valued. The one-roll values then replace all of
  // them, because values of different depth can't be compared fairly.
  const deep = usesBothRolls ? valuesOf(actions, dice, prospect.afterTwoRolls) : null;
  // With `mayBePart` the result is never null. One-roll values cached during the deep pass are
  // still found here after time has run out.
  const rollValues = deep ?? valuesOf(actions, dice, prospect.afterRoll, true)!;
  return actions.flatMap((candidate) => {
    const score =
      candidate.type === "score"
        ? recordValue(card, dice, candidate.category)
        : rollValues.get(candidate.keepMask);
    // A roll has no value if it holds the same faces as an earlier one or time ran out before it.
    // It is dropped, not scored as 0.
    return score === undefined ? [] : [{ candidate, score }];
  });
}

/**
 * Values each roll, skipping those that hold the same faces. When time runs out: the values so far
 * with `mayBePart`, otherwise null.
 */
function valuesOf(
  actions: readonly Action[],
  dice: readonly number[],
  valueFor: (held: readonly number[]) => number | null,
  mayBePart = false,
): Map<number, number> | null {
  const values = new Map<number, number>();
  const seen = new Set<number>();
  for (const action of actions) {
    if (action.type !== "roll") continue;
    const held = heldDice(dice, action.keepMask);
    const key = diceKey(held);
    // With 6, 6, 6, 6, 2, the masks 1 and 2 both hold a single six; only the first gets a value.
    if (seen.has(key)) continue;
    seen.add(key);
    const value = valueFor(held);
    if (value === null) return mayBePart ? values : null;
    values.set(action.keepMask, value);
  }
  return values;
}

const heldDice = (dice: readonly number[], keepMask: number) =>
  dice.filter((_, place) => isHeld(keepMask, place));

/** Expected values of further rolls, cached regardless of the order of the dice. */
function prospectsOf(card: ScoreCard, budget: BotBudget) {
  // The caches must stay separate, since the same dice have different values as a record, as held
  // dice and as a choice within the turn.
  const records = new Map<number, number>();
  const rolls = new Map<number, number>();
  const turns = new Map<number, number>();

  function bestRecord(dice: readonly number[]): number {
    return remembered(records, dice, () =>
      Math.max(...openCategories(card, dice).map((category) => recordValue(card, dice, category))),
    )!;
  }

  /** Average over all outcomes of the other dice; null when time runs out. */
  function expectation(
    held: readonly number[],
    valueFor: (dice: readonly number[]) => number | null,
  ): number | null {
    // Starting below zero charges the cost once for each roll, however many outcomes follow.
    let sum = -ROLL_COST;
    for (const { faces, chance } of outcomesOf(DICE - held.length)) {
      const value = budget.spend() ? null : valueFor([...held, ...faces]);
      // A partial sum would lack some of the chances and look too low, so the whole average is
      // given up.
      if (value === null) return null;
      sum += chance * value;
    }
    return sum;
  }

  const afterRoll = (held: readonly number[]) =>
    remembered(rolls, held, () => (budget.expired() ? null : expectation(held, bestRecord)));

  /** The better of recording now and the best possible last roll. */
  function bestOfTurn(dice: readonly number[]): number | null {
    return remembered(turns, dice, () => {
      let best = bestRecord(dice);
      // With a joker, the turn is valued as ending with a record, without looking at further
      // rolls.
      if (jokerApplies(card, dice)) return best;
      for (let keepMask = 0; keepMask < ALL_HELD; keepMask++) {
        const value = afterRoll(heldDice(dice, keepMask));
        if (value === null) return null;
        best = Math.max(best, value);
      }
      return best;
    });
  }

  // The two-roll value needs no cache of its own, because `valuesOf` asks only once for the same
  // held faces.
  return { afterRoll, afterTwoRolls: (held: readonly number[]) => expectation(held, bestOfTurn) };
}

function remembered(
  values: Map<number, number>,
  dice: readonly number[],
  find: () => number | null,
): number | null {
  const key = diceKey(dice);
  const known = values.get(key);
  if (known !== undefined) return known;
  const found = find();
  // Null means that time ran out, not a result, so it isn't stored.
  if (found !== null) values.set(key, found);
  return found;
}
