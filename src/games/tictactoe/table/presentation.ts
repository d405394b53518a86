/*
 * Turns the game state into the texts, colours and seat details that surround the board, and into
 * a spoken description of it. `present` returns mostly functions that take a state, so they can be
 * asked about any state and not just the table's current one. `hasMoved` switches both the status
 * and the tip from the goal of the game to the next move.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { MARK_COLORS, markOfSeat, SEAT_MARKS } from "../marks";
import type { TicTacToeState } from "../rules";

type Table = BaseGameModule<TicTacToeState>;

export function present(table: Table): TablePresentation<TicTacToeState> {
  // Unlike the functions below, the colours are read from the table's own state when `present`
  // runs.
  const colors = [0, 1].map((seat) => MARK_COLORS[markOfSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: colors.map(({ color }) => color),
    seatDark: colors.map(({ dark }) => dark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const mark = markOfSeat(state, seat);
        const detail = table.text("ui.mark", { mark: table.text(`ui.${mark}`) });
        return { seat, playerId, detail, mark: SEAT_MARKS[mark] };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      // After this check the player on turn is the viewer, so `hasMoved` below speaks about the
      // viewer's marks.
      if (!table.isOwnTurn(state)) return null;
      if (!hasMoved(state)) return { tone: "active", text: table.text("ui.firstMoveHint") };
      const left = table.counted("ui.emptyCells", state.emptyCount);
      return { tone: "active", text: table.joined(table.text("ui.moveHint"), left) };
    },
    lastMove: (state) => lastMoveText(table, state),
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(hasMoved(state) ? "line" : "four") : null,
    // Without an `endReason` the text for "connect" is used.
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "connect"}`)),
  };
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: TicTacToeState): string {
  const number = table.fmt();
  const { xCount, oCount } = state;
  const facts = [
    table.text("ui.a11y.board"),
    table.text("ui.a11y.counts", { x: number(xCount), o: number(oCount) }),
    table.turnTitle(state),
  ];
  const lastMove = lastMoveText(table, state);
  if (lastMove) facts.push(lastMove);
  return facts.join(". ");
}

/**
 * Gives null before the first move, and `describeBoard` then leaves the sentence out.
 */
function lastMoveText(table: Table, { lastMove }: TicTacToeState): string | null {
  return lastMove && table.cellText("ui.a11y.lastMove", lastMove);
}

/**
 * Asks about the player on turn. `counts` is looked up by player id, a missing entry counts as 0,
 * and nobody on turn gives false.
 */
function hasMoved({ turn, counts }: TicTacToeState): boolean {
  return turn !== null && (counts[turn] ?? 0) > 0;
}
