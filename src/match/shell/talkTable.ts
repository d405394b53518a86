import type { TableOutcome } from "@/runtime/contract";
import type { SeatHolder } from "./seats/seatView";

/** What chat and reactions need to know about their table. */
export interface TalkTable {
  seats: readonly SeatHolder[];
  seatColors: readonly string[];
  /** The player in the bottom row. */
  anchor: SeatHolder | null;
  /** Null until the game is over. */
  outcome: TableOutcome | null;
  /** Reports a message sent after the end, to be shown beside the result. */
  onLastWord(word: LastWord): void;
}

export interface LastWord {
  name: string;
  emoji?: string;
  text: string;
}
