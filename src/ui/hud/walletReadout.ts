export type ReadoutState = "loading" | "failed" | "debt" | "ready";

/** How a balance shows; an unknown one is only a failure where the player can try again. */
export function readoutState(amount: number | null, canRetry: boolean): ReadoutState {
  if (amount === null) return canRetry ? "failed" : "loading";
  return amount < 0 ? "debt" : "ready";
}
