import { createContext, useContext } from "react";
import type { SeatView } from "./seats/seatView";

/** What leads from a player at the table to more about them, over the table. */
export interface TablePlayers {
  openProfile: (publicId: string) => void;
  /** What can be done about them. */
  openActions: (player: Pick<SeatView, "publicId" | "name">) => void;
}

/** Null at tables whose players have no profile. */
export const TablePlayersContext = createContext<TablePlayers | null>(null);

/** Null too where there is nothing to open: about a bot, a guest or the viewer. */
export function useTablePlayer(seat: SeatView): TablePlayers | null {
  const players = useContext(TablePlayersContext);
  return seat.publicId !== null && !seat.isBot && !seat.isYou ? players : null;
}
