/*
 * Turns a backgammon state into the figures, texts and tips shown around the board. The entries
 * are functions of the state passed to them and keep nothing between calls. The chosen checker
 * isn't part of the state, so the caller supplies `chosen`, which is asked again whenever a tip is
 * needed.
 */
import type { PlayTip, TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { type BarOrPoint, CHECKERS } from "../board";
import type { BackgammonState } from "../state";
import { mustEnter } from "./choice";
import { endLine, lastMoveLine } from "./words";

type Table = BaseGameModule<BackgammonState>;

/** `status` is null because the dock shows whose turn it is. */
export function present(
  table: Table,
  chosen: (state: BackgammonState) => BarOrPoint | null,
): TablePresentation<BackgammonState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        metric: table.seatMetric("ui.unit.borneOff", state.borneOff[playerId]!, CHECKERS),
        detail: table.counted("ui.pipsLeft", state.pips[playerId]!),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: () => null,
    lastMove: (state) => lastMoveLine(table, state),
    guidance: (state) => tipFor(table, state, chosen(state)),
    outcome: (state) => table.outcomeOf(state, endLine(table, state)),
  };
}

function tipFor(table: Table, state: BackgammonState, from: BarOrPoint | null): PlayTip | null {
  const { phase, allowedMoves } = state;
  if (!table.isOwnTurn(state)) return null;
  if (phase !== "move") return table.playTip(phase);
  if (allowedMoves.length === 0) return null;
  // When `mustEnter` holds, the tip is "bar" whether or not a checker is chosen. Otherwise null
  // asks for an origin and a chosen checker for its destination.
  return table.playTip(mustEnter(allowedMoves) ? "bar" : from === null ? "from" : "to");
}
