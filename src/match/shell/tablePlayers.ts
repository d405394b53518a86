import { createContext, useContext } from "react";
import type { SeatView } from "./seats/seatView";

export interface TablePlayers {
  openProfile: (publicId: string) => void;
  /** Opens the menu of actions for a player. */
  openActions: (player: Pick<SeatView, "publicId" | "name">) => void;
}

/** Null at tables whose players have no profile. */
export const TablePlayersContext = createContext<TablePlayers | null>(null);

/** Also null for bots, guests and the viewer. */
export function useTablePlayer(seat: SeatView): TablePlayers | null {
  const players = useContext(TablePlayersContext);
  return seat.publicId !== null && !seat.isBot && !seat.isYou ? players : null;
}
