import { clamp } from "@/core/numbers";
import type { GameHost } from "@/runtime/contract";

/*
 * On its way to the server a drop takes a while, in which the floor swings on. So whoever is to drop sees
 * it as it will hang when the drop arrives; how long that takes is learned from each own drop.
 */

const DEFAULT_LEAD_MS = 180;
const MAX_LEAD_MS = 600;
const FIRST_WEIGHT = 0.75;
const WEIGHT = 0.5;

export interface ReleaseLead {
  ms(): number;
  /** A drop was stamped so long after its press. */
  learn(sampleMs: number): void;
  /** The referee's clock turns out to be so much further on than it was thought to be. */
  clockMoved(byMs: number): void;
}

const isLead = (ms: number | null | undefined): ms is number =>
  typeof ms === "number" && ms >= 0 && ms <= MAX_LEAD_MS;

export function createReleaseLead(timing: GameHost["releaseTiming"]): ReleaseLead {
  const remembered = timing?.read();
  let lead = isLead(remembered) ? remembered : DEFAULT_LEAD_MS;
  let weight = FIRST_WEIGHT;
  let wasTooLong = false;
  return {
    ms: () => lead,
    learn(sampleMs) {
      // Once it is an accident, twice in a row it is the line.
      const isSlowLine = wasTooLong && sampleMs > MAX_LEAD_MS;
      wasTooLong = sampleMs > MAX_LEAD_MS;
      if (isSlowLine) lead = MAX_LEAD_MS;
      else if (isLead(sampleMs)) lead += (sampleMs - lead) * weight;
      else return;
      weight = WEIGHT;
      timing?.remember(lead);
    },
    clockMoved(byMs) {
      // What was learned has made up for it already.
      if (weight === WEIGHT) lead = clamp(lead - byMs, 0, MAX_LEAD_MS);
    },
  };
}
