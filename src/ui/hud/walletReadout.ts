export type ReadoutState = "loading" | "failed" | "debt" | "ready";

/** An unknown balance is shown as failed only if the player can retry. */
export function readoutState(amount: number | null, canRetry: boolean): ReadoutState {
  if (amount === null) return canRetry ? "failed" : "loading";
  return amount < 0 ? "debt" : "ready";
}
