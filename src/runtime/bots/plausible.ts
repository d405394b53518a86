import { clamp } from "@/core/numbers";

/** How loosely a level picks among scored candidates. */
export interface PlausibleBand {
  /** Candidates that score within this distance of the best are eligible. */
  tolerance: number;
  /** Higher values weight them more evenly. Defaults to half the tolerance. */
  temperature?: number;
  /** With probability `chance`, a pick uses this wider tolerance instead. */
  slip?: { chance: number; tolerance: number };
}

/** Factors that `scaleBand` applies to a base band. */
export interface BandFactors {
  tolerance?: number;
  temperature?: number;
  slipChance?: number;
  slipTolerance?: number;
  /** The slip to use if the base band has none. */
  addSlip?: { chance: number; tolerance: number };
}

export interface ScoredCandidate<T> {
  candidate: T;
  /** Higher is better. */
  score: number;
}

const MIN_TEMPERATURE = Number.EPSILON;

/** Picks a random candidate near the best; better ones are more likely. */
export function pickPlausible<T>(
  candidates: readonly ScoredCandidate<T>[],
  random: () => number,
  band: PlausibleBand,
): T {
  if (candidates.length === 0) throw new Error("pickPlausible() needs at least one candidate");
  if (candidates.length === 1) return candidates[0]!.candidate;

  const best = candidates.reduce((high, { score }) => Math.max(high, score), -Infinity);
  const loose = band.slip !== undefined && random() < band.slip.chance;
  const tolerance = Math.max(0, loose ? band.slip!.tolerance : band.tolerance);
  const temperature = Math.max(MIN_TEMPERATURE, band.temperature ?? tolerance / 2);
  const eligible = candidates.filter(({ score }) => score >= best - tolerance);
  if (eligible.length === 1) return eligible[0]!.candidate;

  const weights = eligible.map(({ score }) => Math.exp((score - best) / temperature));
  let left = random() * weights.reduce((sum, weight) => sum + weight, 0);
  const picked = weights.findIndex((weight) => {
    left -= weight;
    return left <= 0;
  });
  return eligible.at(picked)!.candidate;
}

export function scaleBand(base: PlausibleBand, factors: BandFactors = {}): PlausibleBand {
  const band: PlausibleBand = {
    tolerance: Math.max(0, base.tolerance * (factors.tolerance ?? 1)),
  };
  if (base.temperature !== undefined) {
    const factor = factors.temperature ?? factors.tolerance ?? 1;
    band.temperature = Math.max(MIN_TEMPERATURE, base.temperature * factor);
  }
  const slip = base.slip
    ? {
        chance: base.slip.chance * (factors.slipChance ?? 1),
        tolerance: base.slip.tolerance * (factors.slipTolerance ?? 1),
      }
    : factors.addSlip;
  if (slip) {
    band.slip = {
      chance: clamp(slip.chance, 0, 1),
      tolerance: Math.max(0, slip.tolerance),
    };
  }
  return band;
}

/** Draws no number if the outcome is certain. */
export function rollChance(random: () => number, p: number): boolean {
  if (p <= 0) return false;
  return p >= 1 || random() < p;
}
