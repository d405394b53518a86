/*
 * Translates a game state into what the surrounding table shows: seats, status, guidance, last
 * move and outcome. present returns functions of the state, but several of them also read the
 * table's current mode and pending flag, so the same state can give different texts. lastMoveText
 * is shared by the visible last move and the board description, which keeps their wording the
 * same.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { SEAT_PALETTE } from "@/runtime/tokens";
import type { QuoridorState } from "../rules";

export interface QuoridorTable extends BaseGameModule<QuoridorState> {
  readonly mode: "move" | "wall";
  wallMessage(state: QuoridorState): string;
}

/** Symbols with the shapes of the two pawns. */
const MARKS = [
  ["M21 17a11 11 0 1 0 22 0a11 11 0 1 0-22 0z", "M12 59c0-15 6-25 20-25s20 10 20 25z"],
  [
    "M23 6h18a5 5 0 0 1 5 5v15a5 5 0 0 1-5 5H23a5 5 0 0 1-5-5V11a5 5 0 0 1 5-5z",
    "M13 36h38a5 5 0 0 1 5 5v13a5 5 0 0 1-5 5H13a5 5 0 0 1-5-5V41a5 5 0 0 1 5-5z",
  ],
] as const;

export function present(table: QuoridorTable): TablePresentation<QuoridorState> {
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => ({
        seat,
        playerId,
        detail: table.text(seat === 0 ? "ui.goalNorth" : "ui.goalSouth"),
        mark: {
          kind: "vector",
          viewBox: "0 0 64 64",
          paths: MARKS[seat]!,
          color: SEAT_PALETTE[seat]!.color,
        },
        metric: table.seatMetric("ui.unit.walls", state.reserves[seat]!),
      })),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    guidance: (state) => (table.isOwnTurn(state) ? table.playTip(table.mode) : null),
    lastMove: (state) => lastMoveText(table, state),
    // A state without an end reason falls back to the text for reaching the goal.
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "reached_goal"}`)),
  };
}

function statusOf(
  table: QuoridorTable,
  state: QuoridorState,
): ReturnType<TablePresentation<QuoridorState>["status"]> {
  // The order of these checks matters: a move being sent is reported before the question of whose
  // turn it is, and nothing is shown to spectators or when nobody is on turn.
  if (state.turn === null || table.spectating()) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.sending") };
  if (!table.isOwnTurn(state)) return { tone: "waits", text: table.text("ui.waitingHint") };
  const text = table.mode === "wall" ? table.wallMessage(state) : table.text("ui.turnHint");
  return { tone: "active", text };
}

function lastMoveText(table: QuoridorTable, { lastMove, players }: QuoridorState): string | null {
  if (!lastMove) return null;
  const mover = table.about(players[lastMove.seat]!);
  if (lastMove.type === "move") return table.cellText("ui.a11y.stepped", lastMove, mover);
  // Moves have returned above, so the last move is a wall here and has an orientation.
  const orientation = table.text(`ui.orientation.${lastMove.orientation}`);
  return table.cellText("ui.a11y.built", lastMove, { ...mover, orientation });
}

/** Describes the board for screen readers. */
export function describeBoard(table: QuoridorTable, state: QuoridorState): string {
  const [first, second] = state.reserves.map(table.fmt());
  const summary = table.text("ui.a11y.summary", { turn: table.turnTitle(state), first, second });
  const last = lastMoveText(table, state);
  return last ? `${summary}. ${last}` : summary;
}
