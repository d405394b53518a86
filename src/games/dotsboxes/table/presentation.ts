/*
 * Turns a game state into the seats, status, tips and results shown around the table, and into
 * spoken descriptions of the board. Everything is derived from the state passed in, and the table
 * supplies translated texts and number formats. The description of the last move is built once and
 * serves both the presentation and the accessible name of the board.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Line } from "../board";
import type { DotsBoxesState } from "../rules";
import { markOfSeat, SEATS, seatOf } from "./seats";

type Table = BaseGameModule<DotsBoxesState>;

/** `runLength` returns the number of boxes completed in the turn of a state. */
export function present(
  table: Table,
  runLength: (state: DotsBoxesState) => number,
): TablePresentation<DotsBoxesState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        mark: markOfSeat(seatOf(state, playerId)),
        metric: table.seatMetric("ui.unit.boxes", state.scores[playerId] ?? 0),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      // Without a player on turn there is no status to show.
      if (state.turn === null) return null;
      const mine = table.isOwnTurn(state);
      const tone = mine ? "active" : "idle";
      // A chain is reported only if the latest line closed a box; otherwise the status shows how
      // many boxes remain.
      if (state.chain > 0 && state.lastMove && state.lastClosed.length > 0) {
        // The count never falls below what the last line closed: if `runLength` gives 1 after a
        // line that closed 2 boxes, the text says 2.
        const boxes = Math.max(runLength(state), state.lastClosed.length);
        const name = table.isolatedName(state.lastMove.player);
        return { tone, text: table.counted(mine ? "ui.yourChain" : "ui.chain", boxes, { name }) };
      }
      const left = table.counted("ui.remaining", state.remaining);
      return { tone, text: mine ? table.joined(table.text("ui.moveHint"), left) : left };
    },
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(state.chain > 0 ? "again" : "edge") : null,
    lastMove: (state) => lastMoveText(table, state),
    // The rules know no draw. A match that the server ended without a winner has no result.
    outcome: (state) =>
      state.winner === "draw"
        ? null
        : table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "complete"}`)),
  };
}

/**
 * Indexed by seat, like `SEATS` itself.
 */
export const SEAT_COLORS = SEATS.map(({ color }) => color);
export const SEAT_DARK = SEATS.map(({ dark }) => dark);

/** Text parameters for a line; row and column start at 1. */
export function lineFacts(table: Table, { orientation, row, col }: Line) {
  const number = table.fmt();
  const way = orientation === "h" ? "ui.a11y.horizontal" : "ui.a11y.vertical";
  // The first row and column are 0 in the state, so row 0, column 4 is read out as row 1, column
  // 5.
  return { orientation: table.text(way), row: number(row + 1), col: number(col + 1) };
}

/** The accessible name of the board. */
export function describeBoard(table: Table, state: DotsBoxesState): string {
  const number = table.fmt();
  const { players, scores, remaining } = state;
  // Follows the order of `players`, not of the score. A player without an entry counts as 0.
  const [first, second] = players.map((player) => number(scores[player] ?? 0));
  const left = table.counted("ui.remaining", remaining);
  const facts = [
    table.text("ui.a11y.board"),
    table.text("ui.a11y.counts", { first, second, remaining: left }),
    table.turnTitle(state),
  ];
  // Before the first move there is no such text, and leaving it out avoids an empty sentence at
  // the end.
  const last = lastMoveText(table, state);
  if (last) facts.push(last);
  return facts.join(". ");
}

function lastMoveText(table: Table, { lastMove, lastClosed }: DotsBoxesState): string | null {
  if (!lastMove) return null;
  const line = table.text("ui.a11y.lastMove", lineFacts(table, lastMove));
  return lastClosed.length > 0
    ? `${line}. ${table.counted("ui.a11y.closed", lastClosed.length)}`
    : line;
}
