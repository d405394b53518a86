import { clamp } from "@/core/numbers";
import type { GameHost } from "@/runtime/contract";

/*
 * On its way to the server a drop takes a while, in which the floor swings on. So whoever is to drop sees
 * it as it will hang when the drop arrives; how long that takes is learned from each own drop.
 */

const DEFAULT_LEAD_MS = 180;
const MAX_LEAD_MS = 1200;
/** A drop that takes so much longer than the ones before met an accident, */
const ACCIDENT_MS = 350;
const FIRST_WEIGHT = 0.75;
const WEIGHT = 0.5;

export interface ReleaseLead {
  ms(): number;
  /** Half of the time that an answer takes, which counts until an own drop tells better. */
  expect(wayMs: number): void;
  /** A drop was stamped so long after its press. */
  learn(sampleMs: number): void;
  /** The referee's clock turns out to be so much further on than it was thought to be. */
  clockMoved(byMs: number): void;
}

const isLead = (ms: number | null | undefined): ms is number =>
  typeof ms === "number" && ms >= 0 && ms <= MAX_LEAD_MS;

export function createReleaseLead(timing: GameHost["releaseTiming"]): ReleaseLead {
  const remembered = timing?.read();
  let isKnown = isLead(remembered);
  let lead = isLead(remembered) ? remembered : DEFAULT_LEAD_MS;
  let weight = FIRST_WEIGHT;
  let accidentMs: number | null = null;
  return {
    ms: () => lead,
    expect(wayMs) {
      if (!isKnown) lead = clamp(wayMs, 0, MAX_LEAD_MS);
    },
    learn(sampleMs) {
      if (sampleMs < 0) return;
      const before = accidentMs;
      accidentMs = sampleMs > lead + ACCIDENT_MS ? sampleMs : null;
      if (accidentMs === null) lead += (sampleMs - lead) * weight;
      // or, twice in a row, shows how the line is now.
      else if (before !== null) lead = Math.min(before, sampleMs, MAX_LEAD_MS);
      else return;
      isKnown = true;
      weight = WEIGHT;
      timing?.remember(lead);
    },
    clockMoved(byMs) {
      // What was learned has made up for it already.
      if (weight === WEIGHT) lead = clamp(lead - byMs, 0, MAX_LEAD_MS);
    },
  };
}
