import type { ReactNode } from "react";
import type { PlayerId } from "@/runtime/rules/state";

export type ResultMode = "ranked" | "friendly" | "bot" | "local" | "watch";

/** What the screen around a table offers beside the result. */
export interface ResultSlots {
  mode: ResultMode;
  /** The way on that is offered first. */
  next?: ReactNode;
  /** Whether `next` is the main thing to do; it is when left out. */
  primary?: boolean;
  exits?: ReactNode;
  /** What the match earned, or why it earned nothing. */
  receipts?: ReactNode;
  /** A control beside the face of a single opponent. */
  seatAction?: { playerId: PlayerId; node: ReactNode };
}
