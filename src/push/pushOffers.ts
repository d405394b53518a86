import type { PushMemory } from "./pushMemory";
import type { PushState, PushStatus } from "./pushState";

/**
 * What the player has just done: something social, such as inviting a friend, or pinning a game.
 */
export type OfferContext = "social" | "saved";

/** Decides when to offer push messages to a player who hasn't decided yet. */
export interface PushOffers {
  context: OfferContext | null;
  /** True if the browser would show its permission prompt. */
  undecided: boolean;
  /** True while a table is open. */
  paused: boolean;
}

export const noOffers = (): PushOffers => ({ context: null, undecided: false, paused: false });

export function mayOffer(
  status: PushStatus,
  context: OfferContext,
  memory: Pick<PushMemory, "choice" | "marker">,
): boolean {
  if (memory.choice() !== null) return false;
  const isRegistered = memory.marker() !== null;
  if (status === "enabled") return context === "saved" && isRegistered;
  // On a slow first visit the service worker comes late. The offer then waits for it.
  return !isRegistered && ["checking", "unavailable", "disabled"].includes(status);
}

export function shownOffer(
  { context, undecided, paused }: PushOffers,
  status: PushStatus,
): Pick<PushState, "offer" | "savedGameOffer"> {
  const fitsNew = undecided && status === "disabled";
  const fitsSaved = context === "saved" && status === "enabled";
  return {
    offer: context !== null && !paused && (fitsNew || fitsSaved),
    savedGameOffer: context === "saved",
  };
}
