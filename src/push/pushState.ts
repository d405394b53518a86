import type { PushError } from "./pushDevice";

/** How push messages stand on this device. */
export interface PushState {
  status: PushStatus;
  error: PushError | null;
  /** The player may be asked now. */
  offer: boolean;
  /** They have just saved a game. */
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
