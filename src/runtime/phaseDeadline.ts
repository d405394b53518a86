import { fields, isText } from "@/core/checks";
import { isCount } from "@/core/numbers";
/** The clock of a timed phase: open from `opensAtMs` up to, not including, `closesAtMs`. */
export interface PhaseDeadline {
  /** Names the phase and its clock revision: another key is another countdown. */
  key: string;
  /** Epoch milliseconds on the referee's clock. */
  opensAtMs: number;
  closesAtMs: number;
}

export const isPhaseDeadline = fields({ key: isText, opensAtMs: isCount, closesAtMs: isCount });
