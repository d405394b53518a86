/*
 * Turns the game state into the texts, colours and seat details that the table shows around the
 * board, and into a description for screen readers. Most callbacks get the state as an argument,
 * so they describe that state and not the table's current one. The skipped-turn line and the
 * last-move line are built by helpers, which return null when there is nothing to say.
 */
import type { TablePresentation } from "@/runtime/contract";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { squareName } from "../board";
import type { OthelloState } from "../rules";
import { colorForSeat, DISC_COLORS } from "./discs";

type Table = BaseGameModule<OthelloState>;

/** `wasSkipped`: the player's turn was skipped and they haven't tapped the board since. */
export function present(table: Table, wasSkipped: boolean): TablePresentation<OthelloState> {
  const number = table.fmt();
  // These colours are fixed when `present` is called; without a state, seat 0 counts as black.
  const colors = [0, 1].map((seat) => DISC_COLORS[colorForSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: colors.map(({ seat }) => seat),
    seatDark: colors.map(({ seatDark }) => seatDark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const color = colorForSeat(state, seat);
        return {
          seat,
          playerId,
          detail: table.text(`ui.${color}`),
          mark: { kind: "disc", color: DISC_COLORS[color].face },
          metric: table.seatMetric("ui.unit.discs", state.counts[playerId] ?? 0),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      if (state.turn === null) return null;
      const passed = passLine(table, state);
      if (!table.isOwnTurn(state)) {
        // If the viewer's own turn was skipped, the line is an alert; for others it stays quiet.
        const isMine = state.lastPass?.player === table.host?.match.myPlayerId;
        return passed ? { tone: isMine ? "alert" : "idle", text: passed } : null;
      }
      const left = table.counted("ui.remaining", state.emptyCount);
      // A skipped turn in the state has priority over the `wasSkipped` hint, and the general
      // prompt comes last.
      const news = passed ?? table.text(wasSkipped ? "ui.skipped" : "ui.moveChoices");
      return { tone: "active", text: table.joined(news, left) };
    },
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(state.lastPass ? "pass" : "flip") : null,
    lastMove(state) {
      const lines = [lastMoveText(table, state), passLine(table, state)];
      // Drops missing lines, and turns an empty result into null.
      return lines.filter(Boolean).join(". ") || null;
    },
    outcome(state) {
      const counts = { black: number(state.blackCount), white: number(state.whiteCount) };
      const reason = table.text(`ui.reason.${state.endReason ?? "complete"}`);
      return table.outcomeOf(state, table.joined(table.text("ui.finalScore", counts), reason));
    },
  };
}

/** Says whose turn was skipped, from the viewer's perspective. */
function passLine(table: Table, state: OthelloState): string | null {
  // After the end there is no turn, so an earlier skip is no longer reported.
  if (!state.lastPass || state.turn === null) return null;
  const { player } = state.lastPass;
  const name = table.isolatedName(player);
  // Checked first: the viewer moves again because the other player had to pass.
  if (table.controls(state.turn)) return table.text("ui.passAgain", { name });
  const isMine = player === table.host?.match.myPlayerId;
  return isMine ? table.text("ui.yourPass") : table.text("ui.pass", { name });
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: OthelloState): string {
  const number = table.fmt();
  const { blackCount, whiteCount } = state;
  const facts = [
    table.text("ui.a11y.board"),
    `${table.text("ui.black")} ${number(blackCount)}`,
    `${table.text("ui.white")} ${number(whiteCount)}`,
    table.turnTitle(state),
  ];
  const last = lastMoveText(table, state);
  if (last) facts.push(last);
  return facts.join(". ");
}

function lastMoveText(table: Table, { lastMove, lastFlipped }: OthelloState): string | null {
  // Before the first move there is nothing to describe, and callers leave the line out.
  if (!lastMove) return null;
  const placed = `${table.text("ui.a11y.lastMove")} ${squareName(lastMove)}`;
  return `${placed}. ${table.counted("ui.a11y.flipped", lastFlipped.length)}`;
}
