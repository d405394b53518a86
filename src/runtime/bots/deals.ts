import type { BotBudget } from "./strategy";

/** Averages that differ by less count as equal. */
const SAME = 1e-9;

/**
 * For games with hidden cards or tiles. Deals them at random several times, plays each candidate on
 * every deal, and returns the one with the best average; `score` decides ties. Returns null if the
 * budget allows no deal.
 *
 *     bestOverDeals(plays, 64, budget, () => dealUnseen(known, budget.random), playOut);
 */
export function bestOverDeals<Candidate extends { score: number }, Deal>(
  candidates: readonly Candidate[],
  deals: number,
  budget: BotBudget,
  deal: () => Deal,
  /** Returns the candidate's score on this deal, which it must not modify. */
  playOut: (dealt: Deal, candidate: Candidate) => number,
): Candidate | null {
  const totals = candidates.map(() => 0);
  let done = 0;
  for (; done < deals && !budget.spend() && !budget.expired(); done++) {
    const dealt = deal();
    for (const [index, candidate] of candidates.entries()) {
      totals[index]! += playOut(dealt, candidate);
    }
  }
  if (done === 0) return null;
  let best = 0;
  for (const [index, candidate] of candidates.entries()) {
    const lead = (totals[index]! - totals[best]!) / done;
    const looksBetter = candidate.score > candidates[best]!.score;
    if (lead > SAME || (lead >= -SAME && looksBetter)) best = index;
  }
  return candidates[best] ?? null;
}
