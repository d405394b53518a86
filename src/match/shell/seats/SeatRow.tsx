import { memo } from "react";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { readsSame } from "@/ui/foundations/readsSame";
import type { SeatLayout } from "./placeSeats";
import { SeatCard } from "./SeatCard";
import type { SeatView } from "./seatView";

interface SeatRowProps {
  seats: readonly SeatView[];
  layout: SeatLayout;
  colors: readonly string[];
  darkColors: readonly string[];
  deadline: number | null;
  stopped: boolean;
  turnSeconds: number;
  showPresence: boolean;
  concurrent: boolean;
  race: boolean;
  className: string;
}

export const SeatRow = memo(function SeatRow({
  seats,
  colors,
  darkColors,
  deadline,
  className,
  ...card
}: SeatRowProps) {
  return (
    <div className={joinClasses("game-seats", className)} data-seat-count={seats.length}>
      {seats.map((view, place) => (
        // Keyed by position: on a shared phone, players change places with each turn, and updating
        // a card is much cheaper than mounting a new one.
        <SeatCard
          // biome-ignore lint/suspicious/noArrayIndexKey: a card belongs to a position, not to a player
          key={place}
          {...card}
          view={view}
          color={colors[view.seat] ?? "var(--ds-special)"}
          colorDark={darkColors[view.seat] ?? "var(--ds-special-edge)"}
          deadline={view.active ? deadline : null}
        />
      ))}
    </div>
  );
}, readsSame);
