/*
 * Builds two-player positions for tests from partial score cards, dice and a roll count. Scores,
 * phase and move counters are worked out from the cards, and the result has to pass
 * `rules.readState`, so a test fails at once if the rules reject its position.
 */
import { openRandomStream } from "@/runtime/random";
import { cardTotal, emptyCard, filledCount, jokerApplies, type ScoreCard } from "./card";
import rules from "./rules";
import type { DiceScoreState } from "./state";

export const chance = (seed = 1) =>
  openRandomStream({ algorithm: "xoshiro128**", words: [seed, 2, 3, 4] }).random;

export const cardWith = (filled: Partial<ScoreCard>): ScoreCard => ({ ...emptyCard(), ...filled });

/** Player 1 is on turn. Both cards need the same number of filled boxes. */
export function position(
  cards: readonly [Partial<ScoreCard>, Partial<ScoreCard>],
  dice: number[] = [],
  rolls = dice.length > 0 ? 1 : 0,
): DiceScoreState {
  const [first, second] = [cardWith(cards[0]), cardWith(cards[1])];
  // With three filled boxes on each card and one roll, `moveNumber` is 6 and `moveSeq` is 2 * 6 +
  // 1 = 13.
  const records = filledCount(first) + filledCount(second);
  const state = {
    ...rules.initialState([1, 2], {}, chance()),
    openingSeat: 0,
    turn: 1,
    dice,
    rolls,
    phase: rolls > 0 ? "choose" : "roll",
    cards: { 1: first, 2: second },
    scores: { 1: cardTotal(first, 0), 2: cardTotal(second, 0) },
    forcedScore: rolls > 0 && jokerApplies(first, dice),
    moveNumber: records,
    moveSeq: 2 * records + rolls,
  };
  const read = rules.readState(state);
  if (!read) throw new Error(`No such position: ${JSON.stringify(state)}`);
  return read;
}
