/*
 * Turns a chess state into what the table shows and says: seat colours and details, the status
 * line, guidance, the outcome and the last move in words. `present` returns mostly functions that
 * receive the state when they are called, while the selected square, the pending move and the
 * locale are read from the table at that moment. The helpers for sides, piece names and moves rely
 * on piece codes of two characters, side first and kind second. No state is kept here.
 */
import { joinForLocale } from "@/core/joinForLocale";
import type { SeatPresentation, TablePresentation, TableStatus } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { GAME_COLORS } from "@/runtime/tokens";
import type { KindLetter, PieceCode, SideLetter } from "../board";
import type { ChessState } from "../state";

type Table = BaseGameModule<ChessState> & { readonly selected: string | null };

/** Delays the result screen, so that the mated king can be seen. */
const CHESS_FINALE_MS = 1600;

/** Players are warned from this many plies before the fifty-move rule on. */
const WARNED_HALF_MOVES = 20;

/**
 * The king counts 0, so it never affects the material lead.
 */
const PIECE_VALUES: Record<KindLetter, number> = { P: 1, N: 3, B: 3, R: 5, Q: 9, K: 0 };
const PIECE_NAMES: Record<KindLetter, string> = {
  K: "king",
  Q: "queen",
  R: "rook",
  B: "bishop",
  N: "knight",
  P: "pawn",
};

export const SIDE_COLORS: Record<SideLetter, { color: string; dark: string; sign: string }> = {
  w: { color: GAME_COLORS.tileIvory, dark: GAME_COLORS.tileEdge, sign: "♔" },
  b: { color: GAME_COLORS.textMid, dark: GAME_COLORS.frameOuter, sign: "♚" },
};

/** Before the match starts, seat 0 is shown as white. */
function sideOfSeat(state: Pick<ChessState, "whiteSeat"> | null, seat: number): SideLetter {
  // A missing state or an unset `whiteSeat` falls back to seat 0. Any other seat is black.
  return seat === (state?.whiteSeat ?? 0) ? "w" : "b";
}

/** Spectators and players on a shared device see white's side. */
export function sideOfPlayer(player: PlayerId | null | undefined, black: PlayerId): SideLetter {
  return player === black ? "b" : "w";
}

/**
 * Only the second character matters: "wN" and "bN" both give `ui.pieces.knight`.
 */
export function pieceNameKey(code: PieceCode): string {
  return `ui.pieces.${PIECE_NAMES[code[1] as KindLetter]}`;
}

export function present(table: Table): TablePresentation<ChessState> {
  // Computed once per call of `present`, from the state that the table has then. The functions
  // below use the state passed to them instead, so a change of seats reaches `seatColors` only
  // through a new call.
  const colors = [0, 1].map((seat) => SIDE_COLORS[sideOfSeat(table.state, seat)]);
  return {
    ...table.presentationBase(),
    seatColors: colors.map(({ color }) => color),
    seatDark: colors.map(({ dark }) => dark),
    seats: (state) =>
      state.players.map((playerId, seat): SeatPresentation => {
        const side = sideOfSeat(state, seat);
        const mark = { kind: "label", text: SIDE_COLORS[side].sign } as const;
        return { seat, playerId, detail: seatDetail(table, state, side), mark };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) => statusOf(table, state),
    lastMove: (state) => lastMoveText(table, state),
    guidance(state) {
      // Being in check outranks a selection, so the check tip stays even after a piece is chosen.
      if (!table.isOwnTurn(state)) return null;
      return table.playTip(state.check ? "check" : table.selected ? "target" : "piece");
    },
    // Other endings give null instead of a delay.
    finaleMs: ({ endReason }) => (endReason === "checkmate" ? CHESS_FINALE_MS : null),
    outcome: (state) =>
      table.outcomeOf(state, table.text(`ui.reason.${state.endReason ?? "forfeit"}`)),
  };
}

/**
 * The first match wins: a finished game, a move being sent, check, a selected piece, a near draw,
 * then the plain hint to move. Check and draw warnings are also shown to whoever isn't on turn;
 * the last hint isn't.
 */
function statusOf(table: Table, state: ChessState): TableStatus | null {
  if (state.phase === FINISHED_PHASE || state.turn === null) return null;
  if (table.pending) return { tone: "idle", text: table.text("ui.sendingMove") };
  const mine = table.isOwnTurn(state);
  if (state.check) return { tone: "alert", text: table.text(mine ? "ui.yourCheck" : "ui.check") };
  if (table.selected) return { tone: "active", text: table.text("ui.destinationHint") };
  const warning = drawProximity(table, state);
  if (warning) return { tone: "alert", text: warning };
  return mine ? { tone: "active", text: table.text("ui.moveHint") } : null;
}

/** Warns of a draw by the fifty-move rule or by repetition. */
function drawProximity(table: Table, { halfmoveClock, repetition }: ChessState): string | null {
  // The clock counts plies, and 100 of them are fifty moves. At 79, 21 are left and nothing is
  // said; at 80, 20 are left and the text counts 10 moves; at 81, 19 are left, which is rounded up
  // to 10 again.
  const left = 100 - halfmoveClock;
  if (left <= WARNED_HALF_MOVES) {
    return table.counted("ui.fiftyMoveNear", Math.ceil(Math.max(0, left) / 2));
  }
  // A count of 2 means that one more occurrence makes the position a threefold repetition.
  const isNear = Object.values(repetition).some((count) => count >= 2);
  return isNear ? table.text("ui.repetitionNear") : null;
}

/** Adds the lead in material, if any. */
function seatDetail(table: Table, { board }: ChessState, side: SideLetter): string {
  const name = table.text(side === "w" ? "ui.white" : "ui.black");
  // Own pieces add and rival pieces subtract. A rook and two pawns against one pawn give 5 + 2 - 1
  // = 6 for one side and -6 for the other, so at most one seat shows a lead.
  const lead = Object.values(board).reduce((sum, code) => {
    const value = PIECE_VALUES[code[1] as KindLetter];
    return sum + (code[0] === side ? value : -value);
  }, 0);
  // The two escapes isolate the number as left-to-right text, which keeps the plus sign in front
  // of it in a right-to-left language.
  return lead > 0 ? table.joined(name, `\u2066+${table.fmt()(lead)}\u2069`) : name;
}

export function lastMoveText(table: Table, { lastMove }: ChessState): string | null {
  if (!lastMove) return null;
  const { from, to, piece, captured, promotion, castle } = lastMove;
  const name = (code: PieceCode) => table.text(pieceNameKey(code));
  // The new piece takes its side from the pawn: "wP" with promotion "q" becomes "wQ".
  const becomes = promotion && (`${piece[0]}${promotion.toUpperCase()}` as PieceCode);
  // Castling can neither capture nor promote, so its text replaces both parts. A capturing
  // promotion gets both.
  const extra = castle
    ? table.text("ui.a11y.castled")
    : joinForLocale(table.host?.locale ?? "fa", [
        captured && table.text("ui.a11y.took", { piece: name(captured) }),
        becomes && table.text("ui.a11y.became", { piece: name(becomes) }),
      ]);
  return table.joined(table.text("ui.a11y.lastMove", { piece: name(piece), from, to }), extra);
}
