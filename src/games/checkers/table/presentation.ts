/*
 * Turns the state of a match into the texts, colours and seat details shown around the board, and
 * into descriptions for screen readers. `present` returns callbacks that receive a state and work
 * out their answer afresh; what the state doesn't hold, the selection and the crowning notice, is
 * asked from `facts` at that moment. Nothing here changes the match or the selection.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import type { Spot } from "@/runtime/grid/spots";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { DARK_SQUARES, NO_PROGRESS_LIMIT, type Piece, pieceColor, squareName } from "../board";
import type { CheckersState } from "../rules";
import type { Selection } from "./selection";
import { SIDES, type Side, sideOf, sideOfSeat } from "./sides";

type Table = BaseGameModule<CheckersState>;

/** State of the table that isn't part of the match. */
interface TableFacts {
  selection(): Selection | null;
  /** Whether the new king of this state is still being announced. */
  isCrowningAnnounced(state: CheckersState): boolean;
}

/** Players are warned from this many moves before a draw on. */
const DRAW_WARNING_MOVES = 20;
export function present(table: Table, facts: TableFacts): TablePresentation<CheckersState> {
  // The seat colours are read once, from the table's state when `present` is called. The callbacks
  // below use the state that they are given instead.
  const sides = [0, 1].map((seat) => SIDES[sideOfSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: sides.map(({ seat }) => seat),
    seatDark: sides.map(({ seatDark }) => seatDark),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        const side = sideOf(state, playerId);
        // The number of kings is shown only above zero; otherwise the spread adds no `detail`
        // field at all.
        const kings = side === "red" ? state.redKings : state.whiteKings;
        return {
          seat,
          playerId,
          mark: { kind: "disc", color: SIDES[side].face },
          metric: table.seatMetric("ui.unit.pieces", state.counts[playerId] ?? 0),
          ...(kings > 0 && { detail: table.counted("ui.kings", kings) }),
        };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state, facts),
    lastMove: (state) => lastMoveText(table, state),
    // The most specific tip wins. A chain in progress asks for the next jump, even though
    // `mustCapture` may hold too; then come the two capture tips, and last the tips for a plain
    // move, both chosen by whether a piece is selected.
    guidance(state) {
      if (!table.isOwnTurn(state)) return null;
      const selection = facts.selection();
      if (selection && selection.chain.length > 0) return table.playTip("jump");
      if (state.mustCapture) return table.playTip(selection ? "land" : "take");
      return table.playTip(selection ? "to" : "move");
    },
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "captured_all"}`)),
  };
}

/**
 * The order of the checks is the priority of the messages. The crowning notice comes first, for
 * both players. A viewer who isn't on turn sees at most the draw warning. On the viewer's own turn
 * a forced capture hides that warning, and the warning in turn replaces the ordinary move hint.
 */
function statusOf(table: Table, state: CheckersState, facts: TableFacts): TableStatus | null {
  if (state.turn === null) return null;
  if (facts.isCrowningAnnounced(state)) return { tone: "idle", text: crownText(table, state) };
  const warning = drawWarning(table, state);
  if (!table.isOwnTurn(state)) return warning;
  const selection = facts.selection();
  if (state.mustCapture) {
    const isJumping = selection !== null && selection.chain.length > 0;
    return { tone: "alert", text: table.text(isJumping ? "ui.chainHint" : "ui.mustCapture") };
  }
  const hint = selection ? "ui.moveChoices" : "ui.moveHint";
  return warning ?? { tone: "idle", text: table.text(hint) };
}

function drawWarning(table: Table, { noProgress }: CheckersState): TableStatus | null {
  // The warning shows while 1 to 20 moves are left. At 21 it is too early, and at 0 the limit has
  // been reached, so both give null.
  const left = NO_PROGRESS_LIMIT - noProgress;
  if (left < 1 || left > DRAW_WARNING_MOVES) return null;
  return { tone: "alert", text: table.counted("ui.drawNear", left) };
}

function crownText(table: Table, state: CheckersState): string {
  // Relies on the state having a last move, so `isCrowningAnnounced` may return true only for a
  // state that has one.
  const { player } = state.lastMove!;
  const isOwn = player === table.host?.match.myPlayerId;
  return isOwn
    ? table.text("ui.crownedYou")
    : table.text("ui.crownedSide", { side: table.text(`ui.${sideOf(state, player)}`) });
}

function lastMoveText(table: Table, state: CheckersState): string | null {
  const { lastMove } = state;
  if (!lastMove) return null;
  const { from, path, captures, player, promoted } = lastMove;
  const side = table.text(`ui.${sideOf(state, player)}`);
  // The goal is the final landing of the path, so a chain of jumps reads as one move from start to
  // end. The path must not be empty.
  const [start, goal] = [from, path.at(-1)!].map(squareName);
  // Conditions that fail pass `false` to `joined` in place of a sentence.
  return table.joined(
    table.text("ui.a11y.lastMove", { side, from: start, to: goal }),
    captures.length > 0 && table.counted("ui.a11y.taken", captures.length),
    promoted && table.text("ui.a11y.crowned"),
  );
}

export function pieceLabel(table: Table, piece: Piece): string {
  const color = pieceColor(piece) === "r" ? "red" : "white";
  // `pieceColor` gives the lower-case letter for kings too, so a piece equal to its colour is a
  // man. "R" differs from "r" and becomes `redKing`.
  return table.text(`ui.a11y.${color}${piece === pieceColor(piece) ? "Man" : "King"}`);
}

/** The accessible name of the board. */
export function describeBoard(table: Table, state: CheckersState): string {
  const number = table.fmt();
  const summary = table.text("ui.a11y.summary", {
    board: table.text("ui.a11y.board"),
    red: table.text("ui.red"),
    white: table.text("ui.white"),
    redCount: number(state.redCount),
    whiteCount: number(state.whiteCount),
  });
  if (state.turn === null) return summary;
  const side = table.text(`ui.${sideOf(state, state.turn)}`);
  return `${summary} ${table.text("ui.turn", { name: side })}`;
}

/** Lists every piece, for screen readers. */
export function positionText(table: Table, state: CheckersState): string {
  return (["red", "white"] as const).map((side) => sideText(table, state, side)).join(". ");
}

function sideText(table: Table, { board }: CheckersState, side: Side): string {
  const color = side === "red" ? "r" : "w";
  // Squares that are empty or hold the other colour return an empty list, which `flatMap` drops.
  // The pieces are therefore read out in the order of `DARK_SQUARES`.
  const pieces = DARK_SQUARES.flatMap((spot: Spot) => {
    const piece = board[spot.row]![spot.col]!;
    if (!piece || pieceColor(piece) !== color) return [];
    return [
      table.text("ui.a11y.at", { piece: pieceLabel(table, piece), square: squareName(spot) }),
    ];
  });
  const list = pieces.length > 0 ? table.listed(pieces) : table.text("ui.a11y.empty");
  return table.text("ui.a11y.side", { name: table.text(`ui.${side}`), pieces: list });
}
