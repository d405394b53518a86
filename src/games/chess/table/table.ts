/*
 * Turns a chess state into what the table shows, and turns taps, drags and clicks into moves. Both
 * ways of moving a piece look up an entry of `legalMoves` and meet in `playGoal`, which sends the
 * move at once or first asks for a promotion piece. The selection, the side at the bottom and the
 * open promotion choice are kept here, not in the chess state. `handleState` adjusts the first two
 * for an incoming state, and `show` then paints from `hintsFor`, so the scene, the targets and the
 * rail agree on what is selected.
 */
import "@/runtime/table/styles/dock.css";
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { type SideLetter, squareOfSpot } from "../board";
import type { ChessLegalMove, ChessState } from "../state";
import { chessBoardSummary, chessPositionText, squareText } from "./describe";
import { BOARD_SIZE, GRID } from "./layout";
import { fallBackToDrawing } from "./pieceArt";
import { present, SIDE_COLORS, sideOfPlayer } from "./presentation";
import { CLOSE_PROMOTION, openPromotion, PROMOTION_LAYER } from "./promotion";
import { updateRail } from "./rail";
import { type ChessHints, ChessScene } from "./scene";
import { STYLES } from "./styles";

/**
 * Loaded separately from the table, so `get` may have nothing to return yet; `ruleExamples` allows
 * for that.
 */
const figures = lateModule(() => import("./figures"));

/** Endings announced on the board before the result screen opens. */
const BOARD_ENDINGS = [
  "checkmate",
  "stalemate",
  "threefold",
  "fifty_move",
  "insufficient_material",
];

export class ChessModule extends BoardModule<ChessState, ChessScene> {
  override ruleDrawings = figures;
  /** Square of the selected piece. */
  selected: string | null = null;
  /** The side at the bottom, set by the first state and never changed. */
  facing: SideLetter | null = null;
  /** A pawn has reached the last rank and the promotion piece is being chosen. */
  private promoting = false;

  /**
   * Seat colours are listed white first, so index 0 is white and index 1 is black. `show` uses the
   * same numbering when it calls `setTurnColor`.
   */
  shellConfig(): ShellConfig {
    const { w, b } = SIDE_COLORS;
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardClass: "chs-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles(
        "move",
        "capture",
        "check",
        "castle",
        "promote",
        "win",
        "lose",
        "tie",
        "urgent",
      ),
      seatColors: [w.color, b.color],
      seatDark: [w.dark, b.dark],
      dockHtml: '<div class="chs-position-rail" data-el="position-rail"></div>',
      urgentMs: 10_000,
      toastMs: 2500,
      extraCss: STYLES,
    };
  }

  createScene(): ChessScene {
    return new ChessScene({
      onTap: (square) => this.onSquareTap(square),
      onPick: (square) => this.startDrag(square),
      onDrop: (from, to) => this.dropPiece(from, to),
    });
  }

  /**
   * The square behind a target is worked out at the moment of the tap, because `facing` is still
   * null until the first state arrives. With the board turned, the same row and column mean a
   * different square.
   */
  override afterLayout(): void {
    this.addOverlayLayer(PROMOTION_LAYER);
    this.hudSingleColumn();
    this.els.hud?.classList.add("chs-hud");
    this.addTargets("ui.a11y.squares", (row, col) =>
      this.onSquareTap(squareOfSpot({ row, col }, this.turned)),
    );
    // Error events of images don't bubble, so the listener on the root has to run in the capture
    // phase to notice them.
    this.root?.addEventListener("error", fallBackToDrawing, true);
  }

  /**
   * Tries the tap as a destination of the selected piece first, then as a new selection, and
   * otherwise clears the selection. From the starting position with e2 selected, e4 plays the
   * move, d2 selects the other pawn, e2 only deselects, and e5 deselects with an error message.
   */
  onSquareTap(square: string): void {
    const { state, selected } = this;
    if (!state || !this.guardTap(state)) return;
    this.clearNotice();
    // The first match is enough even for a promotion, because the chosen piece is later read from
    // the clicked button and not from this entry.
    const goal = selected && movesFrom(state, selected).find(({ to }) => to === square);
    if (goal) {
      this.playGoal(goal);
    } else if (square !== selected && movesFrom(state, square).length > 0) {
      this.select(square);
    } else {
      // The local `selected` still holds the previous square after this call, and the checks below
      // depend on that.
      this.select(null);
      if (square === selected) return;
      const side = state.turn === state.white ? "w" : "b";
      // The first character of a board entry is its side letter. An empty square gives undefined
      // and so counts as not the player's own.
      const isOwn = state.board[square]?.[0] === side;
      if (selected) this.showError("ui.chooseLegalSquare");
      else this.showError(isOwn ? "ui.noMovesForPiece" : "ui.selectOwnPiece");
    }
  }

  /** Selects the piece; returns false when it can't move. */
  startDrag(square: string): boolean {
    const { state } = this;
    if (!state || !this.guardTap(state) || movesFrom(state, square).length === 0) return false;
    this.clearNotice();
    // `dropPiece` accepts a piece only from the selected square, so a drag has to select it here
    // first.
    this.select(square);
    return true;
  }

  /** Returns false when the piece can't stay there; it remains selected. */
  dropPiece(from: string, to: string): boolean {
    const { state } = this;
    const goal = state && movesFrom(state, from).find((move) => move.to === to);
    // The selection may have been cleared by a new state during the drag, and then the drop is
    // refused. `guardTap` comes last, so it is only asked about a drop that matches a legal move.
    if (!goal || from !== this.selected || !this.guardTap(state)) return false;
    return this.playGoal(goal);
  }

  private select(square: string | null): void {
    this.selected = square;
    this.repaint();
  }

  /**
   * Clears the selection before anything is sent or painted. A promotion returns true although no
   * move has been sent yet, so that a dropped pawn stays on its target while the player chooses.
   */
  private playGoal(goal: ChessLegalMove): boolean {
    this.selected = null;
    if (!goal.promotion) return this.sendMove(goal.from, goal.to, null);
    const { state, turned } = this;
    this.promoting = true;
    this.repaint();
    this.scene?.showPending(goal.from, goal.to);
    openPromotion(this, state?.turn === state?.white ? "w" : "b", goal, turned);
    return true;
  }

  /**
   * Hands the move to `play` with a callback that shows the piece on its target square. The result
   * goes back through `playGoal` to tell `dropPiece` whether the piece may stay.
   */
  private sendMove(from: string, to: string, promotion: string | null): boolean {
    const move = { type: "move", from, to, promotion };
    const sent = this.play(move, (scene) => scene.showPending(from, to));
    this.refreshPresentation();
    return sent;
  }

  /**
   * Does nothing when no choice is open, so `show` can call it for each changed state. It leaves
   * the pending pawn where it is; cancelling has to clear that separately.
   */
  private closePromotion(): void {
    if (!this.promoting) return;
    this.promoting = false;
    this.closeOverlay(PROMOTION_LAYER);
  }

  /**
   * A click counts as beside the choice only when the layer element itself is the target, not
   * something inside it. Choosing a piece keeps the pawn on its target and sends the move, while
   * cancelling puts the pending display back. Other clicks go to the base class.
   */
  override handleClick(target: Element): void {
    const choice = target.closest<HTMLElement>("[data-promo]");
    const isBeside = target === this.els[PROMOTION_LAYER];
    if (choice) {
      const { from = "", to = "", promo = null } = choice.dataset;
      this.closePromotion();
      this.sendMove(from, to, promo);
    } else if (isBeside || target.closest(`[data-action="${CLOSE_PROMOTION}"]`)) {
      this.closePromotion();
      this.scene?.clearPending();
    } else super.handleClick(target);
  }

  /**
   * The selection belongs to one position, so it is dropped before the base class handles a
   * changed state. A repeated delivery of the same state keeps it, so the player doesn't lose a
   * selection for no visible reason.
   */
  override handleState(state: ChessState, meta: StateMeta): void {
    this.facing ??= sideOfPlayer(this.host?.match.myPlayerId, state.black);
    if (this.changeTo(state, meta) !== "repeated") this.selected = null;
    super.handleState(state, meta);
  }

  /**
   * While the player may not act, the selection is left out of the hints but not erased from the
   * module.
   */
  override hintsFor(state: ChessState): ChessHints {
    const selected = this.mayAct(state) ? this.selected : null;
    return { turned: this.turned, selected, goals: selected ? movesFrom(state, selected) : [] };
  }

  show(state: ChessState, change: StateChange): void {
    // The open choice belongs to a move in the previous position, so a real change closes it.
    if (change !== "repeated") this.closePromotion();
    const { selected, goals } = this.hintsFor(state);
    // Without a selection, pieces with legal moves are "movable". With one, only the selected
    // square and its destinations get a status: with e2 selected, e4 is "landing" and d2 has none.
    // The selected square is tested before the destinations.
    const statusOf = (square: string): string | null => {
      if (!this.mayAct(state)) return null;
      if (!selected) return movesFrom(state, square).length > 0 ? "movable" : null;
      const goal = goals.find(({ to }) => to === square);
      return square === selected
        ? "selected"
        : goal
          ? goal.capture
            ? "capture"
            : "landing"
          : null;
    };
    const cells = () =>
      cellTargets(GRID, (spot) => {
        const square = squareOfSpot(spot, this.turned);
        const status = statusOf(square);
        return { label: squareText(this, state, square, status), available: status !== null };
      });
    this.targets?.update(cells);
    updateRail(this, state, selected, goals);
    this.els.hud?.classList.toggle("qeb-hud--ready", this.isOwnTurn(state));
    this.setTurnColor(state.turn === state.black ? 1 : 0, state.turn !== null);
    this.setBoardLabel(() => chessBoardSummary(this, state));
    this.setPositionText("chs", chessPositionText(this, state));
    // Only a move leads to an announcement, so a repeated state can't start a second one.
    if (change !== "moved") return;
    // Notices about the previous position are outdated.
    this.clearNotice();
    void this.announce(state);
  }

  /** Announces a check or the end of the game after the move's animation. */
  private async announce(state: ChessState): Promise<void> {
    // A check is announced only when the side to move isn't controlled here, that is, to the
    // player who gave it. Endings outside `BOARD_ENDINGS` get no notice on the board.
    const { check, turn, phase, endReason, winner } = state;
    const checksOther = check && !this.controls(turn);
    const ends = phase === FINISHED_PHASE && BOARD_ENDINGS.includes(endReason ?? "");
    if (!checksOther && !ends) return;
    // Compare `moveSeq`, not the state object: online, the same state often arrives twice.
    if (!(await this.scene?.whenSettled()) || this.state?.moveSeq !== state.moveSeq) return;
    if (checksOther) this.showNotice(this.text("ui.check"), "king", "danger");
    else {
      const isMate = endReason === "checkmate";
      const tone = isMate ? this.toneOfMate(winner) : undefined;
      this.showNotice(this.text(`ui.ending.${endReason}`), isMate ? "king" : "finish", tone);
    }
  }

  /**
   * The tone depends on the viewer: for player 1, a win by player 1 gives "six" and a win by
   * player 2 gives "danger". Without a player of one's own there is no side to take, so the tone
   * is left undefined.
   */
  private toneOfMate(winner: PlayerId | "draw" | null): string | undefined {
    const me = this.host?.match.myPlayerId ?? null;
    if (me === null) return undefined;
    return me === winner ? "six" : "danger";
  }

  describe(): TablePresentation<ChessState> {
    return present(this);
  }

  /**
   * Returns no examples until the drawings have loaded, so an empty list can be temporary.
   */
  override ruleExamples(): RuleExample[] {
    const drawings = figures.get();
    if (!drawings) return [];
    const { lessonFigure, CHESS_LESSONS } = drawings;
    return (["backRank", "fork", "stalemate"] as const).map((lesson) => ({
      figure: lessonFigure(CHESS_LESSONS[lesson]),
      caption: this.text(`ui.lessons.${lesson}`),
    }));
  }

  /**
   * False while `facing` is null, so white is at the bottom before the first state.
   */
  private get turned(): boolean {
    return this.facing === "b";
  }
}

/**
 * Gives an empty list for an empty square or a piece that can't move; callers use the length to
 * test whether a piece is movable.
 */
function movesFrom({ legalMoves }: ChessState, square: string): ChessLegalMove[] {
  return legalMoves.filter(({ from }) => from === square);
}
