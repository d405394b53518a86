import { fields, isText } from "@/core/checks";
import { isCount } from "@/core/numbers";

/** A phase is open from `opensAtMs` up to, but not including, `closesAtMs`. */
export interface PhaseDeadline {
  /** Identifies the phase and its clock; a new key starts a new countdown. */
  key: string;
  /** Epoch milliseconds on the referee's clock. */
  opensAtMs: number;
  closesAtMs: number;
}

export const isPhaseDeadline = fields({ key: isText, opensAtMs: isCount, closesAtMs: isCount });
