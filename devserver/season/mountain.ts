import type { Mountain } from "../../src/domain/standing";
import type { AscentFactor, AscentReceipt } from "../../src/match/online/receipts/rewardRecords";
import type { ClimbGuide } from "../../src/season/seasonRecords";

export const MOUNTAIN = {
  campsCm: [100_000, 200_000, 300_000, 400_000, 500_000],
  summitCm: 561_000,
} as const satisfies Mountain;

/** Clients show these figures, so that players can check a result. */
export const GUIDE = {
  strengthPivot: 1000,
  bands: [
    { floorCm: 0, winCm: 15_000, lossRate: 0.06 },
    { floorCm: 100_000, winCm: 13_500, lossRate: 0.08 },
    { floorCm: 200_000, winCm: 12_000, lossRate: 0.1 },
    { floorCm: 300_000, winCm: 10_500, lossRate: 0.12 },
    { floorCm: 400_000, winCm: 9000, lossRate: 0.14 },
    { floorCm: 500_000, winCm: 7500, lossRate: 0.16 },
  ],
  breath: { floor: 0.4, winCost: 0.1, drawCost: 0.05 },
  pair: { fullMeetings: 3, factors: [0.6, 0.3, 0.1] },
  arrowLossRate: 0.1,
  lastArcherPlace: 10,
  minHonorClimbers: 20,
  alliance: { top: 10, tenureHours: 72 },
} as const satisfies ClimbGuide;

/** A climber's height. On the summit, `arrowCm` grows in its place. */
export interface Place {
  altitudeCm: number;
  arrowCm: number;
}

/** A result: the share of opponents beaten and lost to, and the factors that scale it. */
export interface Step {
  won: number;
  lost: number;
  /** 0 for players who often desert matches. */
  gate: 0 | 1;
  factors: Record<Exclude<AscentFactor, "air">, number>;
}

export function campAt(altitudeCm: number): number {
  return MOUNTAIN.campsCm.findLastIndex((height) => altitudeCm >= height) + 1;
}

/** Returns a climber's new height after a result. */
export function climb(from: Place, { won, lost, gate, factors }: Step): AscentReceipt {
  const { altitudeCm: beforeCm, arrowCm: arrowBeforeCm } = from;
  const onSummit = beforeCm >= MOUNTAIN.summitCm;
  const camp = campAt(beforeCm);
  const band = GUIDE.bands[camp]!;
  const air = band.winCm / GUIDE.bands[0].winCm;
  const { strength, breath, game, pair, relief } = factors;

  const gainCm = Math.round(band.winCm * won * gate * strength * breath * game * pair);
  const atRisk = onSummit
    ? GUIDE.arrowLossRate * arrowBeforeCm
    : band.lossRate * (beforeCm - band.floorCm);
  const lossCm = Math.round(atRisk * lost * relief);
  const step = gainCm - lossCm;
  // The rest of the step that reaches the summit is lost and doesn't count for the arrow.
  const afterCm = onSummit
    ? beforeCm
    : Math.min(MOUNTAIN.summitCm, Math.max(band.floorCm, beforeCm + step));
  const campAfter = campAt(afterCm);
  return {
    beforeCm,
    afterCm,
    deltaCm: afterCm - beforeCm,
    gainCm,
    lossCm,
    arrowBeforeCm,
    arrowAfterCm: onSummit ? Math.max(0, arrowBeforeCm + step) : arrowBeforeCm,
    onSummit,
    reachedSummit: !onSummit && afterCm === MOUNTAIN.summitCm,
    reachedCamp: campAfter > camp,
    campAfter,
    factors: { ...factors, air, gate },
  };
}
