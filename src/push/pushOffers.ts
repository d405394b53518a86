import type { PushMemory } from "./pushMemory";
import type { PushState, PushStatus } from "./pushState";

/** What the player has just done: met somebody to play with, or saved a game. */
export type OfferContext = "social" | "saved";

/** When to offer push messages to a player who has never said what they want. */
export interface PushOffers {
  context: OfferContext | null;
  /** The browser would ask. */
  undecided: boolean;
  /** At a table nobody is asked anything. */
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
  return !isRegistered && ["checking", "disabled"].includes(status);
}

/** What of it shows now. */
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
