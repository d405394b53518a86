import type { TablePresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { SeatView } from "./seatView";

export type SeatLayout = "row" | "stack" | "corner";

interface SeatRows {
  top: SeatView[];
  bottom: SeatView[];
  topLayout: SeatLayout;
  bottomLayout: SeatLayout;
}

const CORNERS = 4;

/**
 * Who sits above the board and who below, in reading order. Boards never mirror, so where a seat
 * belongs to a place at the board, the order turns with the reading direction.
 */
export function placeSeats(
  seats: readonly SeatView[],
  seating: TablePresentation["seating"],
  anchor: PlayerId | null,
  rightToLeft: boolean,
): SeatRows {
  if (seating === "corners" && seats.length === CORNERS) {
    const clockwise = [seats.slice(0, 2), seats.slice(2).reverse()] as const;
    const [top, bottom] = clockwise.map((row) => (rightToLeft ? row.reverse() : row));
    return { top: top!, bottom: bottom!, topLayout: "corner", bottomLayout: "corner" };
  }
  const anchored = seats.find((seat) => seat.playerId === anchor);
  const others = seats.filter((seat) => seat !== anchored);
  return {
    top:
      seating === "around" && anchored
        ? orderAround(others, anchored.seat, seats.length, rightToLeft)
        : others,
    bottom: anchored ? [anchored] : [],
    topLayout: others.length === 1 ? "row" : "stack",
    bottomLayout: "row",
  };
}

/** The others as they follow on the anchored seat, from the left to the right of the table. */
function orderAround(
  others: readonly SeatView[],
  anchor: number,
  count: number,
  rightToLeft: boolean,
): SeatView[] {
  const distance = ({ seat }: SeatView) => (seat - anchor + count) % count;
  const ordered = [...others].sort((a, b) => distance(a) - distance(b));
  return rightToLeft ? ordered.reverse() : ordered;
}
