/*
 * Connects the checkers rules to the board on screen: input becomes moves, and states become
 * highlights and spoken labels. Taps, picks and drops are turned into a step by the functions in
 * `selection`, and `take` stores its selection, then either sends the finished move or repaints.
 * An incoming state that isn't a repeat discards the selection before the base class handles it.
 * Highlights, cell labels and status text all read that one selection together with the pending
 * flag, so they stay in agreement. A separate marker, keyed by `moveSeq`, controls the temporary
 * notice about a new king.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellAt, type Spot } from "@/runtime/grid/spots";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { isDark, isSameSpot, squareName } from "../board";
import type { CheckersState } from "../rules";
import { BOARD_SIZE, GRID, turned } from "./layout";
import { describeBoard, pieceLabel, positionText, present } from "./presentation";
import { CheckersScene } from "./scene";
import {
  dropPiece,
  hintsOf,
  pickPiece,
  type Selection,
  type Step,
  type TableHints,
  tapSquare,
} from "./selection";
import { SIDES, sideOf, sideOfSeat } from "./sides";

/**
 * Loaded on demand, so `get()` can come back empty and `ruleExamples` then offers no figure.
 */
const figures = lateModule(() => import("./figures"));

const CROWNING_NOTICE_MS = 2400;

export class CheckersModule extends BoardModule<CheckersState, CheckersScene> {
  override ruleDrawings = figures;
  private selection: Selection | null = null;
  /** The `moveSeq` of the move whose new king is being announced. */
  private crowning: number | null = null;
  /**
   * Starts as a no-op so that `announceCrowning` can call it without checking whether a timer
   * exists.
   */
  private cancelCrowningEnd = () => {};

  shellConfig(): ShellConfig {
    const { red, white } = SIDES;
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("move", "capture", "king", "win", "lose", "tie", "urgent"),
      seatColors: [red.seat, white.seat],
      seatDark: [red.seatDark, white.seatDark],
      urgentMs: 10_000,
      toastMs: 2500,
    };
  }

  createScene(): CheckersScene {
    return new CheckersScene({
      isTurned: () => this.isTurned(),
      onSquareTap: (spot) => this.onSquareTap(spot),
      onPick: (spot) => this.onPick(spot),
      onDrop: (spot) => this.onDrop(spot),
    });
  }

  override afterLayout(): void {
    // Targets report cells as they lie on screen, so they are converted to board squares here. The
    // scene receives `isTurned` instead, and its spots are used as they come.
    this.addTargets("ui.a11y.squares", (row, col) =>
      this.onSquareTap(turned({ row, col }, this.isTurned())),
    );
  }

  onSquareTap(spot: Spot): void {
    const { state } = this;
    if (state && this.guardTap(state)) this.take(tapSquare(state, this.selection, spot));
  }

  /** Dragging a piece also selects it. */
  onPick(spot: Spot): boolean {
    const { state } = this;
    // When nothing can be picked up, the current selection stays as it was, including a chain in
    // progress.
    const selection = state && this.guardTap(state) ? pickPiece(state, this.selection, spot) : null;
    if (selection) this.take({ selection });
    return selection !== null;
  }

  private onDrop(spot: Spot): boolean {
    const { state, selection } = this;
    if (!state || !selection || !this.guardTap(state)) return false;
    const step = dropPiece(state, selection, spot);
    // `dropPiece` hands back the same object when it refuses a drop, while an accepted one builds
    // a new selection. That is why this compares identity and not content.
    if (step.selection === selection && !step.move) return false;
    this.take(step);
    return true;
  }

  private take({ selection, move, error }: Step): void {
    this.selection = selection;
    // The selection is kept after sending, so `hintsOf` can go on showing the piece and its
    // landings while the move is pending.
    if (move) this.play({ type: "move", from: move.from, path: move.path });
    else this.repaint();
    // Among the keys a tap can produce, only `errors.incomplete_capture` has this ending.
    if (error) this.showError(error, error.endsWith("capture") ? "capture" : undefined);
  }

  override handleState(state: CheckersState, meta: StateMeta): void {
    // Chosen landings belong to the legal moves of the old position, so a changed state drops
    // them. A repeated one must not, or a player halfway through a chain would lose the jumps
    // already chosen.
    if (this.changeTo(state, meta) !== "repeated") this.selection = null;
    super.handleState(state, meta);
  }

  override hintsFor(state: CheckersState): TableHints {
    return hintsOf(state, this.selection, { isOpen: this.mayAct(state), isSent: this.pending });
  }

  show(state: CheckersState, change: StateChange): void {
    // Any change other than a move passes null, which withdraws a notice that is still showing.
    if (change !== "repeated") this.announceCrowning(change === "moved" ? state : null);
    const hints = this.hintsFor(state);
    const has = (spots: readonly Spot[], spot: Spot) =>
      spots.some((listed) => isSameSpot(listed, spot));
    const cells = cellTargets(GRID, (cell) => {
      // The loop runs over screen cells, but the board and the hints use board squares.
      const spot = turned(cell, this.isTurned());
      const piece = cellAt(state.board, spot.row, spot.col);
      const content = piece ? pieceLabel(this, piece) : this.text("ui.a11y.emptySquare");
      // The first match wins. `hintsOf` lists movable pieces until a chain starts, but they are
      // announced only while nothing is selected. A cell without a status is marked as
      // unavailable.
      const status =
        (!hints.sent && hints.selected && isSameSpot(hints.selected, spot) && "selected") ||
        (has(hints.hops, spot) && "landing") ||
        (!hints.selected && has(hints.movable, spot) && "movable");
      const what = status
        ? this.text("ui.a11y.withStatus", {
            what: content,
            status: this.text(`ui.a11y.${status}`),
          })
        : content;
      const label = this.text("ui.a11y.square", { square: squareName(spot), content: what });
      return { label, available: !!status };
    });
    this.targets?.update(cells.filter(isDark));
    const { turn } = state;
    // White is 1 and red is 0, the order in which `shellConfig` lists the colours. Without a turn,
    // the colour falls back to 0 and the flag is false.
    this.setTurnColor(turn !== null && sideOf(state, turn) === "white" ? 1 : 0, turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    this.setPositionText("ckr", positionText(this, state));
  }

  describe(): TablePresentation<CheckersState> {
    return present(this, {
      // A sent move stays highlighted but needs no more hints.
      selection: () => (this.pending ? null : this.selection),
      isCrowningAnnounced: ({ moveSeq }) => moveSeq === this.crowning,
    });
  }

  override ruleExamples(): RuleExample[] {
    const figure = figures.get()?.chainLessonFigure();
    return figure ? [{ figure, caption: this.text("ui.lessons.chain") }] : [];
  }

  override onLockExpired(): void {
    this.selection = null;
    super.onLockExpired();
  }

  /** The player with the black pieces sees the board rotated. */
  private isTurned(): boolean {
    const match = this.host?.match;
    // A viewer without a seat gets -1 and sees the board unturned. Before the first state, seat 0
    // counts as red, so the viewer in seat 1 already sees it turned.
    const seat = match?.players.findIndex(({ id }) => id === match.myPlayerId) ?? -1;
    return seat >= 0 && sideOfSeat(this.state, seat) === "white";
  }

  /** Announces a new king for `CROWNING_NOTICE_MS` after the move's animation. */
  private async announceCrowning(state: CheckersState | null): Promise<void> {
    // The previous timer has to go first, or it would end the new notice too early.
    this.cancelCrowningEnd();
    const crowning = state?.lastMove?.promoted ? state.moveSeq : null;
    this.crowning = crowning;
    // The marker is set before this wait, so the status can already show the notice during the
    // animation. If there is no scene, no timer starts and the notice lasts until the next change.
    if (crowning === null || !(await this.scene?.whenSettled())) return;
    // Another state may have arrived meanwhile. If move 7 crowned a man and move 8 didn't, the
    // marker is now null and the call for move 7 must not start a timer.
    if (this.crowning !== crowning) return;
    this.cancelCrowningEnd = this.later(CROWNING_NOTICE_MS, () => {
      this.crowning = null;
      this.refreshPresentation();
    });
  }
}
