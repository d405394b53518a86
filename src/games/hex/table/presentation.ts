/*
 * Turns the state of a game into the texts and marks shown around the board. `present` extends the
 * table's base presentation with functions that take the state on each call, and `describeBoard`
 * puts the same facts into one sentence for screen readers. Wording comes from text keys, many of
 * them completed by `sideKey`, while the table tells who is watching and whose turn it is.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { SEAT_PALETTE } from "@/runtime/tokens";
import type { HexState } from "../rules";

export interface HexTable extends BaseGameModule<HexState> {
  readonly isAimed: boolean;
}

/** Red (seat 0) connects the rows, blue the columns; text keys use these names. */
export const sideKey = (seat: number) => (seat === 0 ? "rows" : "cols");

export function present(table: HexTable): TablePresentation<HexState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        // Only a completed chain counts as decided. After any other end the seats keep their side
        // names and the metric.
        const decided = state.endReason === "connected";
        const won = decided && state.winner === playerId;
        const line = won ? "ui.connected" : `ui.sides.${sideKey(seat)}`;
        const detail = table.joined(table.text(`ui.colour.${sideKey(seat)}`), table.text(line));
        const need = table.seatMetric("ui.unit.toConnect", state.toConnect[seat] ?? 0);
        return {
          seat,
          playerId,
          detail,
          mark: { kind: "disc", color: SEAT_PALETTE[seat]!.color },
          ...(!decided && { metric: need }),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    // The own-turn check comes first, so `turn` is used only when it names a player.
    guidance: ({ phase, turn, players }) =>
      table.isOwnTurn({ phase, turn }) ? table.playTip(sideKey(players.indexOf(turn!))) : null,
    lastMove: (state) => lastMoveText(table, state),
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "connected"}`)),
  };
}

/**
 * The first matching case wins, so the order sets the priority. A move being sent hides all hints,
 * and an aimed cell asks for confirmation before anything else is advised. If both players need
 * one more stone, `toConnect` is [1, 1] and the player on turn reads "connect now" rather than the
 * threat, because that move ends the game.
 */
function statusOf(
  table: HexTable,
  state: HexState,
): ReturnType<TablePresentation<HexState>["status"]> {
  const { turn, players, toConnect } = state;
  if (turn === null) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.placing") };
  if (table.spectating()) return null;
  if (!table.isOwnTurn(state)) return { tone: "waits", text: table.text("ui.waitingHint") };
  if (table.isAimed) return { tone: "active", text: table.text("ui.confirmHint") };
  const seat = players.indexOf(turn);
  if (toConnect[seat] === 1) return { tone: "active", text: table.text("ui.connectNow") };
  // `1 - seat` is the opponent, which holds only for seats 0 and 1.
  if (toConnect[1 - seat] === 1) {
    const text = table.text("ui.threat", table.about(players[1 - seat]!));
    return { tone: "alert", text };
  }
  return { tone: "active", text: table.text(`ui.goal.${sideKey(seat)}`) };
}

function lastMoveText(table: HexTable, { lastMove }: HexState): string | null {
  if (!lastMove) return null;
  return table.cellText("ui.a11y.lastMove", lastMove, table.about(lastMove.player));
}

/** The accessible name of the board. */
export function describeBoard(table: HexTable, state: HexState): string {
  const { players, toConnect, endReason, winner } = state;
  if (endReason === "connected") {
    return table.joined(
      table.turnTitle(state),
      table.isolatedName(Number(winner)),
      table.text("ui.connected"),
      lastMoveText(table, state),
    );
  }
  const number = table.fmt();
  // The viewer's own side comes first.
  const first = table.about(players[1]!).you ? 1 : 0;
  // A viewer who isn't in seat 1 gets seat 0 first, spectators included.
  const second = 1 - first;
  const summary = table.text("ui.a11y.summary", {
    ...table.about(players[first]!),
    turn: table.turnTitle(state),
    first: table.isolatedName(players[first]!),
    firstSides: table.text(`ui.sides.${sideKey(first)}`),
    firstLeft: number(toConnect[first]!),
    second: table.isolatedName(players[second]!),
    secondSides: table.text(`ui.sides.${sideKey(second)}`),
    secondLeft: number(toConnect[second]!),
  });
  // Before the first move there is nothing to append, so the summary stands alone.
  const last = lastMoveText(table, state);
  return last ? `${summary}. ${last}` : summary;
}
