/** The clock of a timed phase; times are epoch milliseconds on the referee's clock. */
export interface PhaseDeadline {
  /** Names the phase and its clock revision: another key is another countdown. */
  key: string;
  opensAtMs: number;
  closesAtMs: number;
}
