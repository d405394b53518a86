/*
 * Turns the match state into what the surrounding table shows: seat colours, status, tips, last
 * move and outcome, plus a description of the board in words. `present` reads `table.state` once
 * for the two colour lists, while its callbacks work from the state they are given. The lists
 * therefore stay as they are until `present` is called again. `lastMoveText` serves both
 * `lastMove` and the board's label, so the two are worded alike.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { FourInARowState } from "../rules";
import { colorForSeat, colorOnTurn, DISC_COLORS } from "./discs";

type Table = BaseGameModule<FourInARowState>;

export function present(table: Table): TablePresentation<FourInARowState> {
  const colors = [0, 1].map((seat) => DISC_COLORS[colorForSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: colors.map(({ face }) => face),
    seatDark: colors.map(({ dark }) => dark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const color = colorForSeat(state, seat);
        const detail = table.text("ui.disc", { color: table.text(`ui.${color}`) });
        return { seat, playerId, detail, mark: { kind: "disc", color: DISC_COLORS[color].face } };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) =>
      table.isOwnTurn(state)
        ? { tone: "active", text: table.text(`ui.drop.${colorOnTurn(state)}`) }
        : null,
    // Below a `moveSeq` of 2 the tip explains dropping, from 2 on it explains lines.
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(state.moveSeq < 2 ? "drop" : "line") : null,
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "connect"}`)),
  };
}

/** The accessible name of the board. */
export function describeBoard(table: Table, state: FourInARowState): string {
  const number = table.fmt();
  const { redCount, goldCount } = state;
  const facts = [
    table.text("ui.a11y.board"),
    table.text("ui.a11y.counts", { red: number(redCount), gold: number(goldCount) }),
    table.turnTitle(state),
  ];
  const last = lastMoveText(table, state);
  if (last) facts.push(last);
  return facts.join(". ");
}

function lastMoveText(table: Table, { lastMove }: FourInARowState): string | null {
  if (!lastMove) return null;
  const number = table.fmt();
  // Rows count from the top starting at 0, so a disc on the bottom row 5 is announced as row 6.
  const place = { row: number(lastMove.row + 1), column: number(lastMove.column + 1) };
  return table.text("ui.a11y.lastMove", place);
}
