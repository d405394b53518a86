import type { BotBudget } from "./strategy";

/** Averages closer than this are equal. */
const SAME = 1e-9;

/**
 * For games in which a bot does not see everything. Deals the hidden cards or tiles again and again, and
 * plays each candidate out on every deal: the one that does best on average, between equals the one that
 * looks better at first sight. Null when the budget allows no deal.
 *
 *     bestOverDeals(plays, 64, budget, () => dealUnseen(known, budget.random), playOut);
 */
export function bestOverDeals<Candidate extends { score: number }, Deal>(
  candidates: readonly Candidate[],
  deals: number,
  budget: BotBudget,
  deal: () => Deal,
  /** What the candidate brings; it must not change the deal. */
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
