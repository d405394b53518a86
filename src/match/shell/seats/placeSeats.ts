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
  const sense = seating === "around" ? 1 : seating === "anticlockwise" ? -1 : 0;
  if (anchored && sense) {
    const count = seats.length;
    const place = ({ seat }: SeatView) =>
      (sense * (rightToLeft ? anchored.seat - seat : seat - anchored.seat) + count) % count;
    others.sort((a, b) => place(a) - place(b));
  }
  return {
    top: others,
    bottom: anchored ? [anchored] : [],
    topLayout: others.length === 1 ? "row" : "stack",
    bottomLayout: "row",
  };
}
