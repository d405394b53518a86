/*
 * Defines the score card of a five-dice game: its categories, what a roll is worth in each, where
 * a roll may go and how a card adds up. A roll passes through openCategories to find the allowed
 * boxes, then through record, which combines jokerApplies, categoryPoints and upperBonusOf into a
 * new card and a breakdown. The functions keep no state between calls. record doesn't check that
 * the category is open, so its callers have to ask openCategories first.
 */
import { either, integer, listOf, nullOr, oneOf, recordOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";

export const UPPER_CATEGORIES = ["ones", "twos", "threes", "fours", "fives", "sixes"] as const;
export const LOWER_CATEGORIES = [
  "threeKind",
  "fourKind",
  "fullHouse",
  "smallStraight",
  "largeStraight",
  "fiveKind",
  "chance",
] as const;
/** In the order of the score card. */
export const SCORE_CATEGORIES = [...UPPER_CATEGORIES, ...LOWER_CATEGORIES] as const;

export type Category = (typeof SCORE_CATEGORIES)[number];
/** Points by category; null for an open one. */
export type ScoreCard = Record<Category, number | null>;

export const DICE = 5;
export const MAX_ROLLS = 3;
export const UPPER_GOAL = 63;
export const UPPER_BONUS = 35;
export const EXTRA_FIVE_BONUS = 100;

const FIXED_POINTS = { fullHouse: 25, smallStraight: 30, largeStraight: 40, fiveKind: 50 } as const;

export function emptyCard(): ScoreCard {
  return Object.fromEntries(SCORE_CATEGORIES.map((category) => [category, null])) as ScoreCard;
}

export const isCategory = oneOf(...SCORE_CATEGORIES);
export const areDice = listOf(integer(1, 6), DICE);
/** Empty before the first roll of a turn. */
export const areTurnDice = either(areDice, listOf(isCount, 0));

/** The face that an upper category counts; 0 for a lower category. */
export function faceOf(category: Category): number {
  // indexOf gives -1 for a lower category, which becomes 0; "threes" has index 2 and becomes 3.
  return (UPPER_CATEGORIES as readonly Category[]).indexOf(category) + 1;
}

export function isFiveKind(dice: readonly number[]): boolean {
  // The length test matters because every() is true for an empty list, so a turn without a roll
  // would otherwise count as five of a kind.
  return dice.length === DICE && dice.every((die) => die === dice[0]);
}

/**
 * A further five of a kind after the first one has scored. It must be recorded at once, earns a
 * bonus and counts as any pattern.
 */
export function jokerApplies(card: ScoreCard, dice: readonly number[]): boolean {
  // Compares with 50 rather than testing for a filled box, so a first one recorded as 0 never
  // leads to a joker.
  return card.fiveKind === FIXED_POINTS.fiveKind && isFiveKind(dice);
}

export function categoryPoints(
  dice: readonly number[],
  category: Category,
  isJoker = false,
): number {
  // Indexed by face, so slot 0 stays 0. The roll 2 2 3 3 3 gives counts[2] = 2 and counts[3] = 3.
  const counts = Array<number>(7).fill(0);
  let sum = 0;
  for (const die of dice) {
    counts[die]! += 1;
    sum += die;
  }
  const has = (count: number) => counts.includes(count);
  const most = Math.max(...counts);
  const run = longestRun(counts);
  switch (category) {
    case "threeKind":
      return most >= 3 ? sum : 0;
    case "fourKind":
      return most >= 4 ? sum : 0;
    case "fullHouse":
      // Five equal dice have a count of 5, not 3 and 2, so they score here only as a joker.
      return isJoker || (has(3) && has(2)) ? FIXED_POINTS.fullHouse : 0;
    case "smallStraight":
      return isJoker || run >= 4 ? FIXED_POINTS.smallStraight : 0;
    case "largeStraight":
      return isJoker || run >= 5 ? FIXED_POINTS.largeStraight : 0;
    case "fiveKind":
      return most === DICE ? FIXED_POINTS.fiveKind : 0;
    case "chance":
      return sum;
    default: {
      const face = faceOf(category);
      return face * counts[face]!;
    }
  }
}

/**
 * Finds the longest stretch of neighbouring faces that occur at least once. For 1 2 3 4 4 the
 * counts are 0 1 1 1 2 0 0, so the result is 4; a repeated face doesn't break the run.
 */
function longestRun(counts: readonly number[]): number {
  let run = 0;
  let longest = 0;
  for (const count of counts) {
    run = count > 0 ? run + 1 : 0;
    longest = Math.max(longest, run);
  }
  return longest;
}

/** Categories where this roll may be recorded, in the order of the card. */
export function openCategories(card: ScoreCard, dice: readonly number[]): Category[] {
  const open = SCORE_CATEGORIES.filter((category) => card[category] === null);
  if (!jokerApplies(card, dice)) return open;
  // A joker has five equal dice, so the first one names the upper box: threes for 3 3 3 3 3.
  const own = UPPER_CATEGORIES[dice[0]! - 1]!;
  if (card[own] === null) return [own];
  const lower = open.filter((category) => faceOf(category) === 0);
  // Once its own box is used, a joker goes to an open lower box. With none left it goes to another
  // number, where it scores 0 because that face isn't in the roll.
  return lower.length > 0 ? lower : open;
}

export function upperSubtotal(card: ScoreCard): number {
  return UPPER_CATEGORIES.reduce((sum, category) => sum + (card[category] ?? 0), 0);
}

export function upperBonusOf(card: ScoreCard): number {
  return upperSubtotal(card) >= UPPER_GOAL ? UPPER_BONUS : 0;
}

export function cardTotal(card: ScoreCard, extraFives: number): number {
  const boxes = SCORE_CATEGORIES.reduce((sum, category) => sum + (card[category] ?? 0), 0);
  return boxes + upperBonusOf(card) + EXTRA_FIVE_BONUS * extraFives;
}

export function filledCount(card: ScoreCard): number {
  return SCORE_CATEGORIES.filter((category) => card[category] !== null).length;
}

/** The result of recording a roll. */
export interface Scored {
  category: Category;
  points: number;
  fiveKindBonus: number;
  upperBonus: number;
  dice: number[];
}

/** Returns a new card. */
export function record(
  card: ScoreCard,
  dice: readonly number[],
  category: Category,
): { card: ScoreCard; scored: Scored } {
  const isJoker = jokerApplies(card, dice);
  const points = categoryPoints(dice, category, isJoker);
  const filled = { ...card, [category]: points };
  // The difference is 35 only for the entry that crosses the goal: from 45, adding 18 gives 63.
  // Later entries subtract 35 from 35 and report 0.
  const upperBonus = upperBonusOf(filled) - upperBonusOf(card);
  const fiveKindBonus = isJoker ? EXTRA_FIVE_BONUS : 0;
  return { card: filled, scored: { category, points, fiveKindBonus, upperBonus, dice: [...dice] } };
}

/** Rejects points that a category can't have. */
export const isScoreCard = where(recordOf(SCORE_CATEGORIES, nullOr(isCount)), (card) =>
  SCORE_CATEGORIES.every((category) => isPossible(category, card[category])),
);

function isPossible(category: Category, points: number | null): boolean {
  if (points === null) return true;
  const face = faceOf(category);
  // An upper box holds a multiple of its face for at most five dice, so threes can be 0, 3, 6, 9,
  // 12 or 15.
  if (face > 0) return points <= DICE * face && points % face === 0;
  if (category in FIXED_POINTS) {
    return points === 0 || points === FIXED_POINTS[category as keyof typeof FIXED_POINTS];
  }
  // The remaining categories hold the sum of five dice, 5 to 30. A missed pattern gives 0, but
  // chance can't miss.
  const isSum = points >= DICE && points <= 6 * DICE;
  return isSum || (points === 0 && category !== "chance");
}
