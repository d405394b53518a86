/*
 * Fills the strip that describes the position in words. `updateRail` asks `railText` for the
 * content, then replaces all children of the strip, so nothing from the previous state remains.
 * `railText` takes the first case that fits: a selected piece, a player's welcome before their
 * first move, the last move, or a general text before the game begins.
 */
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { PieceCode, SideLetter } from "../board";
import type { ChessState } from "../state";
import type { Goal } from "./marks";
import { pieceArtHtml } from "./pieceArt";
import { pieceNameKey, sideOfPlayer } from "./presentation";

type Table = BaseGameModule<ChessState>;

const ART_SIZE = 40;

interface RailText {
  art: PieceCode;
  title: string;
  /** A square or move, always shown left to right. */
  chip?: string;
  note: string;
  /**
   * Set only for the last move; without it the strip has no from-and-to part.
   */
  path?: { from: string; to: string };
}

/** The strip below the board: the selected piece or the last move, and the move number. */
export function updateRail(
  table: Table,
  state: ChessState,
  selected: string | null,
  goals: readonly Goal[],
): void {
  const rail = table.els["position-rail"];
  if (!rail) return;
  const { art, title, chip, note, path } = railText(table, state, selected, goals);
  const text = (className: string, content: string) =>
    table.el("span", { className, text: content });
  // Squares and moves such as "e2 → e4" would be reordered inside right-to-left text, so they get
  // an isolated element with its own direction.
  const ltr = (className: string, children: (Node | string)[]) =>
    table.el("bdi", { className, attrs: { dir: "ltr" }, children });
  const titleLine = table.el("span", {
    className: "chs-rail-title",
    children: [table.txt(title), ...(chip ? [ltr("chs-rail-route", [chip])] : [])],
  });
  const move = table.el("span", {
    className: "chs-rail-move",
    children: [
      text("chs-rail-label", table.text("ui.position.move")),
      text("chs-rail-number", table.fmt()(moveNumberOf(state))),
    ],
  });
  // The stylesheet colours the chip differently while this attribute is present.
  rail.toggleAttribute("data-selected", selected !== null);
  rail.replaceChildren(
    table.el("span", { className: "chs-rail-art", html: pieceArtHtml(art, ART_SIZE) }),
    table.el("span", {
      className: "chs-rail-body",
      children: [titleLine, text("chs-rail-note", note)],
    }),
    ...(path ? [ltr("chs-rail-path", [`${path.from} → `, table.el("b", { text: path.to })])] : []),
    move,
  );
}

function railText(
  table: Table,
  state: ChessState,
  selected: string | null,
  goals: readonly Goal[],
): RailText {
  const { lastMove, board, phase, moveSeq, black } = state;
  const me = table.host?.match.myPlayerId ?? null;
  const side: SideLetter = sideOfPlayer(me, black);
  const ownKing: PieceCode = `${side}K`;
  const text = (key: string, options?: Record<string, unknown>) =>
    table.text(`ui.position.${key}`, options);

  // A selected square that has no piece on the current board is ignored, and the cases below
  // apply.
  const piece = selected && board[selected];
  if (piece) {
    const note = table.counted("ui.position.destinations", goals.length);
    return { art: piece, title: table.text(pieceNameKey(piece)), chip: selected, note };
  }
  const isPlayer = me !== null && !table.spectating();
  // White has moved once `moveSeq` is 1, black once it is 2. After e2e4 the count is 1, so black
  // still sees the welcome instead of white's last move.
  const hasNotMoved = moveSeq < (side === "w" ? 1 : 2);
  if (isPlayer && phase !== FINISHED_PHASE && hasNotMoved) {
    const title = text(side === "w" ? "youWhite" : "youBlack");
    // Black gets one of two notes: "youAnswer" while white hasn't moved (`moveSeq` 0), and
    // "youReply" once white has (`moveSeq` 1).
    const note = text(side === "w" ? "youOpen" : moveSeq > 0 ? "youReply" : "youAnswer");
    return { art: ownKing, title, note };
  }
  if (lastMove) {
    const note = text("played", { piece: table.text(pieceNameKey(lastMove.piece)) });
    const { san, piece: art, from, to } = lastMove;
    return { art, title: text("lastMove"), chip: san, note, path: { from, to } };
  }
  // Reached by spectators and shared devices before the first move, with white's king as the
  // picture.
  return { art: ownKing, title: text("ready"), note: text("whiteFirst") };
}

/** One number for a move of each side. */
function moveNumberOf({ fen, moveSeq }: ChessState): number {
  // The sixth field of a FEN is the full move number. If it is absent, `Number(undefined)` is NaN
  // and the number is derived from the plies: 0 and 1 give move 1, 2 and 3 give move 2.
  const written = Number(fen.split(" ")[5]);
  return Number.isInteger(written) && written > 0 ? written : Math.floor(moveSeq / 2) + 1;
}
