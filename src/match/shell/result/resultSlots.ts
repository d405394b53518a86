import type { ReactNode } from "react";
import type { PlayerId } from "@/runtime/rules/state";

export type ResultMode = "ranked" | "friendly" | "bot" | "local" | "watch";

/** What the screen around a table adds to the result panel. */
export interface ResultSlots {
  mode: ResultMode;
  /** The suggested next step. */
  next?: ReactNode;
  /** Whether `next` is the primary action. Default: true. */
  primary?: boolean;
  exits?: ReactNode;
  /** The rewards of the match, or the reason why there are none. */
  receipts?: ReactNode;
  /** A button beside the avatar of a single opponent. */
  seatAction?: { playerId: PlayerId; node: ReactNode };
}
