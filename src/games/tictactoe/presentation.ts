/*
 * Translates the game state into what surrounds the board: seat colours and marks, the status
 * line, tips, the outcome, and a description in words. `present` takes the host and colours once
 * and returns callbacks that work from the state passed to them. `hasMoved` steers both hint and
 * tip, so a player's first turn reads differently from later ones.
 */
import type { TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { outcomeOf } from "@/runtime/table/results";
import { seatsOnTurn, turnTitle } from "@/runtime/table/turns";
import { MARK_COLORS, markOfSeat, SEAT_MARKS } from "./marks";
import type { TicTacToeState } from "./rules";

type Table = BaseGameModule<TicTacToeState>;

/** The line is drawn and seen before the result covers it. */
const FINALE_MS = 1600;

/** What the shell shows around the board. */
export function present(table: Table): TablePresentation<TicTacToeState> {
  const host = table.requireHost("presentation");
  // In seat order, fixed when `present` runs: if `xSeat` is 1, the list holds the O colours and
  // then the X colours.
  const colors = [0, 1].map((seat) => MARK_COLORS[markOfSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: colors.map(({ color }) => color),
    seatDark: colors.map(({ dark }) => dark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const mark = markOfSeat(state, seat);
        const detail = host.t("ui.mark", { mark: host.t(`ui.${mark}`) });
        return { seat, playerId, detail, mark: SEAT_MARKS[mark] };
      }),
    activeSeats: seatsOnTurn,
    status(state) {
      if (!table.mayMove(state)) return null;
      const hint = moveHint(table, state);
      // The number of empty cells joins the hint once the player on turn has a mark on the board.
      const empty = table.counted("ui.emptyCells", state.emptyCount);
      return { tone: "active", text: hasMoved(state) ? table.joined(hint, empty) : hint };
    },
    guidance: (state) =>
      table.mayMove(state) ? table.playTip(hasMoved(state) ? "line" : "four") : null,
    // A draw or a resignation leaves `winningCells` empty, so there is no line to wait for.
    finaleMs: ({ phase, winningCells }) =>
      phase === FINISHED_PHASE && winningCells.length > 0 ? FINALE_MS : null,
    // Without an `endReason` the lookup falls back to `connect`, so the key never ends in `null`.
    outcome: (state) => outcomeOf(state, host.t(`ui.reason.${state.endReason ?? "connect"}`)),
  };
}

/** The board in words, for whoever cannot see it. */
export function describeBoard(table: Table, state: TicTacToeState): string {
  const host = table.requireHost("describeBoard");
  const number = table.fmt();
  const { xCount, oCount, lastMove } = state;
  const facts = [
    host.t("ui.a11y.board"),
    host.t("ui.a11y.counts", { x: number(xCount), o: number(oCount) }),
    turnTitle(table, state),
  ];
  if (lastMove) {
    // Cells count from 0 in the state and from 1 in the text: row 0, column 4 is read as row 1,
    // column 5.
    const [row, col] = [number(lastMove.row + 1), number(lastMove.col + 1)];
    facts.push(host.t("ui.a11y.lastMove", { row, col }));
  }
  return facts.join(". ");
}

export function moveHint(table: Table, state: TicTacToeState): string {
  const key = hasMoved(state) ? "ui.moveHint" : "ui.firstMoveHint";
  return table.requireHost("moveHint").t(key);
}

/** The player on turn has a mark on the board. */
function hasMoved({ turn, counts }: TicTacToeState): boolean {
  // This asks about the player on turn, not the board: after X's first mark it is still false for
  // O. It is also false once the game is over, when `turn` is null.
  return turn !== null && (counts[turn] ?? 0) > 0;
}
