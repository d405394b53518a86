import { clamp } from "@/core/numbers";
import type { GameHost } from "@/runtime/contract";

/*
 * The floor keeps swinging while a drop is being sent. So the player sees the floor
 * where it will be when the drop arrives. This delay is measured with each drop.
 */

const DEFAULT_LEAD_MS = 180;
const MAX_LEAD_MS = 1200;
/** A drop that takes this much longer than usual is ignored, unless it happens twice in a row. */
const ACCIDENT_MS = 350;
const FIRST_WEIGHT = 0.75;
const WEIGHT = 0.5;

export interface ReleaseLead {
  ms(): number;
  /** Sets half of an answer's round trip as the delay, until a drop has been measured. */
  expect(wayMs: number): void;
  /** Called with the time from the press to the server's timestamp. */
  learn(sampleMs: number): void;
  /** Called when the estimate of the server's clock has changed by this amount. */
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
      // The second slow drop in a row: the connection has become slower.
      else if (before !== null) lead = Math.min(before, sampleMs, MAX_LEAD_MS);
      else return;
      isKnown = true;
      weight = WEIGHT;
      timing?.remember(lead);
    },
    clockMoved(byMs) {
      // The measured delay already includes the clock's error.
      if (weight === WEIGHT) lead = clamp(lead - byMs, 0, MAX_LEAD_MS);
    },
  };
}
