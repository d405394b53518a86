import type { TableOutcome } from "@/runtime/contract";
import type { SeatView } from "./seats/seatView";

/** What those who talk at a table know of it. */
export interface TalkTable {
  seats: readonly SeatView[];
  seatColors: readonly string[];
  /** The player in the bottom row. */
  anchor: SeatView | null;
  /** Null while the game runs. */
  outcome: TableOutcome | null;
  /** Something was said after the end; it stands beside the result. */
  onLastWord(word: LastWord): void;
}

export interface LastWord {
  name: string;
  emoji?: string;
  text: string;
}
