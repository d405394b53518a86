import { pickPlausible, type ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget } from "@/runtime/bots/strategy";
import { AIM_COUNT } from "../rolling/aim";
import type { Strike } from "./strike";

/*
 * Bots miss their aim a little. A waver is such a deviation, in steps of the aim. Each shot is in
 * the list of candidate moves several times: first with the intended aim, then with ever larger
 * wavers.
 */

const wrapAim = (aim: number) => (aim + AIM_COUNT) % AIM_COUNT;

/** A strike without spin. */
export const plainStrike = (aim: number, power: number): Strike => ({
  aim: wrapAim(aim),
  power,
  follow: 0,
  side: 0,
});

/** Repeats each shot with all its deviations, the intended aim first. */
export const withWavers = <Shot extends { aim: number }>(
  shots: readonly Shot[],
  wavers: readonly number[],
): Shot[] =>
  shots.flatMap((shot) => wavers.map((off) => ({ ...shot, aim: wrapAim(shot.aim + off) })));

/** Picks a random deviation. Small ones are the most likely. */
function shake(wavers: readonly number[], { random }: BotBudget): number {
  const off = (random() + random() - 1) * wavers.at(-1)!;
  const misses = wavers.map((waver) => Math.abs(waver - off));
  return misses.indexOf(Math.min(...misses));
}

export interface BotAccuracy {
  /** Possible deviations from the intended aim, 0 first. */
  wavers: readonly number[];
  /**
   * The deviations (as indices of `wavers`) that the bot simulates to rate a shot, with their
   * weights.
   */
  samples: readonly (readonly [waver: number, weight: number])[];
  /** How many of the best shots are rated with these samples. */
  averaged: number;
  tolerance: number;
}

/**
 * Returns the shot with the best expected result, with a random deviation applied. `moves` must
 * come from `withWavers`. Returns the first move if the time has already run out.
 */
export function chooseStrike<Move>(
  moves: readonly Move[],
  budget: BotBudget,
  hand: BotAccuracy,
  scoreOf: (move: Move) => number,
): Move {
  const meant = bestStrike(moves.length, budget, hand, (place) => scoreOf(moves[place]!));
  if (meant === null) return moves[0]!;
  return moves[meant + shake(hand.wavers, budget)] ?? moves[meant]!;
}

/** The index of the best intended shot, or null if the time has already run out. */
function bestStrike(
  count: number,
  budget: BotBudget,
  { wavers, samples, averaged, tolerance }: BotAccuracy,
  scoreAt: (place: number) => number,
): number | null {
  const meant: ScoredCandidate<number>[] = [];
  for (let base = 0; base < count && !budget.expired(); base += wavers.length) {
    meant.push({ candidate: base, score: scoreAt(base) });
    if (budget.spend()) break;
  }
  if (meant.length === 0) return null;
  const [[, ownWeight], ...others] = samples as [BotAccuracy["samples"][0], ...typeof samples];
  const weighed = meant
    .sort((one, other) => other.score - one.score)
    .slice(0, averaged)
    .map(({ candidate, score }) => {
      let sum = ownWeight * score;
      let all = ownWeight;
      for (const [waver, weight] of others) {
        if (budget.expired()) break;
        if (candidate + waver >= count) continue;
        sum += weight * scoreAt(candidate + waver);
        all += weight;
        budget.spend();
      }
      return { candidate, score: sum / all };
    });
  return pickPlausible(weighed, budget.random, { tolerance });
}
