import { pickPlausible, type ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget } from "@/runtime/bots/strategy";
import { AIM_COUNT } from "../rolling/aim";
import type { Strike } from "./strike";

/*
 * A bot's hand shakes. Each strike that it thinks of stands in its list of moves with all that may
 * become of it: the aim that was meant first, then ever farther beside it.
 */

const wrapAim = (aim: number) => (aim + AIM_COUNT) % AIM_COUNT;

/** A strike in the middle of the white. */
export const plainStrike = (aim: number, power: number): Strike => ({
  aim: wrapAim(aim),
  power,
  follow: 0,
  side: 0,
});

/** Each strike with the aims that it may end up with. */
export const withWavers = <Shot extends { aim: number }>(
  shots: readonly Shot[],
  wavers: readonly number[],
): Shot[] =>
  shots.flatMap((shot) => wavers.map((off) => ({ ...shot, aim: wrapAim(shot.aim + off) })));

/** Which of these aims a strike ends up with: most come near to what was meant. */
function shake(wavers: readonly number[], { random }: BotBudget): number {
  const off = (random() + random() - 1) * wavers.at(-1)!;
  const misses = wavers.map((waver) => Math.abs(waver - off));
  return misses.indexOf(Math.min(...misses));
}

export interface Steadiness {
  /** Where an aim may end up, beside the one that was meant. */
  wavers: readonly number[];
  /** Which of them it plays through before it decides, and how much each counts. */
  samples: readonly (readonly [waver: number, weight: number])[];
  /** How many strikes get that second look. */
  averaged: number;
  tolerance: number;
}

/**
 * The strike that promises most with such a hand, as the hand then plays it; `moves` come from
 * `withWavers`, and `scoreOf` plays one through. The first one where there is no time to look at any.
 */
export function chooseStrike<Move>(
  moves: readonly Move[],
  budget: BotBudget,
  hand: Steadiness,
  scoreOf: (move: Move) => number,
): Move {
  const meant = bestStrike(moves.length, budget, hand, (place) => scoreOf(moves[place]!));
  if (meant === null) return moves[0]!;
  return moves[meant + shake(hand.wavers, budget)] ?? moves[meant]!;
}

/** The place of the strike that was meant; null where there was no time to look at one. */
function bestStrike(
  count: number,
  budget: BotBudget,
  { wavers, samples, averaged, tolerance }: Steadiness,
  scoreAt: (place: number) => number,
): number | null {
  const meant: ScoredCandidate<number>[] = [];
  for (let base = 0; base < count && !budget.expired(); base += wavers.length) {
    meant.push({ candidate: base, score: scoreAt(base) });
    if (budget.spend()) break;
  }
  if (meant.length === 0) return null;
  const [[, ownWeight], ...others] = samples as [Steadiness["samples"][0], ...typeof samples];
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
