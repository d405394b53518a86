import type { PushError } from "./pushDevice";

/** State of the push messages on this device. */
export interface PushState {
  status: PushStatus;
  error: PushError | null;
  /** True while the offer may be shown. */
  offer: boolean;
  /** True if the player has just pinned a game. The offer then has other texts. */
  savedGameOffer: boolean;
}

export type PushStatus =
  | "unsupported"
  | "checking"
  | "disabled"
  | "enabling"
  | "enabled"
  | "disabling"
  | "denied"
  | "unavailable"
  | "notConfigured"
  | "error";
