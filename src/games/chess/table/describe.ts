/*
 * Puts the chess board into words for screen readers: a summary, a full list of pieces and a text
 * for a single square. The functions only read the state and build their sentences from the
 * table's translated texts, nesting smaller texts in larger ones. They rely on piece codes with
 * the side first and the kind second, such as `wK`.
 */
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { PieceCode, SideLetter } from "../board";
import type { ChessState } from "../state";
import { pieceNameKey } from "./presentation";

type Table = BaseGameModule<ChessState>;

const SIDES = [
  ["w", "ui.white"],
  ["b", "ui.black"],
] as const;
/**
 * The position in this string is the rank in the reading order.
 */
const KINDS_READ = "KQRBNP";

/** The accessible name of the board. */
export function chessBoardSummary(table: Table, state: ChessState): string {
  const count = (side: SideLetter) => {
    const pieces = Object.values(state.board).filter((code) => code[0] === side);
    return table.counted("ui.a11y.pieceCount", pieces.length);
  };
  const sentences = [
    table.text("ui.a11y.summary", {
      board: table.text("ui.a11y.board"),
      white: table.text("ui.white"),
      whitePieces: count("w"),
      black: table.text("ui.black"),
      blackPieces: count("b"),
    }),
  ];
  // A finished game gets the piece counts only, without turn or check.
  if (state.phase !== FINISHED_PHASE && state.turn !== null) {
    const side = state.turn === state.white ? "ui.white" : "ui.black";
    sentences.push(table.text("ui.turn", { name: table.text(side) }));
    if (state.check) sentences.push(table.text("ui.a11y.check", { square: state.checkSquare }));
  }
  return sentences.join(" ");
}

/** Lists every piece for screen readers, kings first. */
export function chessPositionText(table: Table, { board }: ChessState): string {
  // Sorts by kind, then by square: `wK` on e1 becomes `0e1`, `wQ` on d1 `1d1`, `wP` on a2 `5a2`.
  // Comparing as text works because the index has one digit.
  const order = ([square, code]: [string, PieceCode]) => `${KINDS_READ.indexOf(code[1]!)}${square}`;
  return SIDES.map(([side, name]) => {
    const pieces = Object.entries(board)
      .filter(([, code]) => code[0] === side)
      .sort((a, b) => (order(a) < order(b) ? -1 : 1))
      .map(([square, code]) =>
        table.text("ui.a11y.at", { piece: table.text(pieceNameKey(code)), square }),
      );
    return table.text("ui.a11y.side", {
      name: table.text(name),
      pieces: pieces.length > 0 ? table.listed(pieces) : table.text("ui.a11y.empty"),
    });
  }).join(". ");
}

/** The accessible name of a square: its piece and what can be done with it. */
export function squareText(
  table: Table,
  { board }: ChessState,
  square: string,
  status: string | null,
): string {
  // Empty squares have no entry in `board`.
  const code = board[square];
  const content = code
    ? table.text("ui.a11y.piece", {
        color: table.text(code[0] === "w" ? "ui.white" : "ui.black"),
        piece: table.text(pieceNameKey(code)),
      })
    : table.text("ui.a11y.emptySquare");
  const what = table.text("ui.a11y.square", { square, content });
  if (!status) return what;
  // The status is the last part of a text key, so a new status needs a text of that name.
  return table.text("ui.a11y.withStatus", { what, status: table.text(`ui.a11y.${status}`) });
}
