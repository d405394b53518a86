import type { SeatView } from "./seats/seatView";

/** What those who talk at a table know of it. */
export interface TalkTable {
  seats: readonly SeatView[];
  seatColors: readonly string[];
  /** The player in the bottom row. */
  anchor: SeatView | null;
  finished: boolean;
}
