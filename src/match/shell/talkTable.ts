import type { TableOutcome } from "@/runtime/contract";
import type { SeatHolder } from "./seats/seatView";

/** What those who talk at a table know of it. */
export interface TalkTable {
  seats: readonly SeatHolder[];
  seatColors: readonly string[];
  /** The player in the bottom row. */
  anchor: SeatHolder | null;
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
