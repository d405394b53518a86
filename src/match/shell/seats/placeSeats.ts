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
 * Divides the seats into a row above and a row below the board, in reading order. Boards aren't
 * mirrored in right-to-left languages, so the order is reversed there to match the board.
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
