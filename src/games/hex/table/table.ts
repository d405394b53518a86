/*
 * Turns touches on the Hex board into moves, and each game state into hints for the scene and
 * labels for the cells. The scene reports through callbacks: aiming only stores a cell, tapping
 * sends the move. Hover, aim and the cell being placed exist only in this view; they reach the
 * scene through `hintsFor`, and a new move or turn discards the last two. Wording and status come
 * from the presentation functions, which read the module.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellAt, isOnBoard, type Spot } from "@/runtime/grid/spots";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { type Seat, SIZE, SPOTS } from "../board";
import type { HexState } from "../rules";
import { BOARD, cellBox } from "./layout";
import { describeBoard, present } from "./presentation";
import { type BoardHints, HexScene } from "./scene";

/**
 * Loaded by a dynamic import, so `get()` can come up empty at first; `ruleExamples` then returns
 * no examples.
 */
const figures = lateModule(() => import("./figures"));

/**
 * Cells are too small to hit reliably, so the first touch only selects one and the second places
 * the stone.
 */
export class HexModule extends BoardModule<HexState, HexScene> {
  override ruleDrawings = figures;
  private hover: Spot | null = null;
  /**
   * Takes precedence over `hover` in the hints, so a moving pointer doesn't shift the selected
   * cell.
   */
  private aim: Spot | null = null;
  /**
   * The cell of the move just sent. The hints show it only while `pending` is set.
   */
  private placing: Spot | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD.width,
      boardHeight: BOARD.height,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "win", "lose", "tie", "urgent"),
      seatColors: seatColors(),
      seatDark: seatDarkColors(),
      urgentMs: 8000,
      toastMs: 2500,
    };
  }

  createScene(): HexScene {
    return new HexScene({
      onCellHover: (spot) => this.onCellHover(spot),
      onCellAim: (spot) => this.onCellAim(spot),
      onCellTap: (spot) => this.onCellTap(spot),
    });
  }

  /**
   * These targets call `onCellTap` directly, so activating one places a stone without a selection
   * first.
   */
  override afterLayout(): void {
    this.addTargets("ui.a11y.cells", (row, col) => this.onCellTap({ row, col }));
  }

  get isAimed(): boolean {
    return this.aim !== null;
  }

  /**
   * A taken cell only shows an error and leaves an earlier selection as it was.
   */
  onCellAim(spot: Spot): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    if (cellAt(state.board, spot.row, spot.col) !== null) {
      this.showError("errors.cell_occupied");
      return;
    }
    this.aim = spot;
    this.host?.haptic("light");
    this.repaint();
  }

  /**
   * Doesn't check for an aim: whoever calls this has already decided that the touch means placing.
   */
  onCellTap(spot: Spot): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    if (!isOnBoard(SIZE, SIZE, spot.row, spot.col)) this.showError("errors.out_of_bounds");
    else if (cellAt(state.board, spot.row, spot.col) !== null) {
      this.showError("errors.cell_occupied");
    } else {
      this.hover = null;
      this.aim = null;
      // Set before the move goes out, so that hints computed while it is pending include the cell.
      this.placing = spot;
      this.play({ type: "place", ...spot });
    }
  }

  /**
   * Updates only the hints instead of repainting. Before the first state arrives, the cell is just
   * remembered.
   */
  onCellHover(spot: Spot | null): void {
    this.hover = spot;
    if (this.state) this.scene?.applyHints(this.hintsFor(this.state));
  }

  override handleState(state: HexState, meta: StateMeta): void {
    // Needs the previous state, so it runs before `super.handleState`. A repeated state with the
    // same `moveSeq` and turn keeps the selection; the first state always counts as a change.
    if (state.moveSeq !== this.state?.moveSeq || state.turn !== this.state.turn) {
      this.aim = null;
      this.placing = null;
    }
    super.handleState(state, meta);
  }

  override takeBackMove(): void {
    this.placing = null;
    this.repaint();
  }

  override hintsFor(state: HexState): BoardHints {
    const interactive = this.mayAct(state);
    const player = this.actingSeat(state.turn) ?? state.turn;
    // Without the right to act, hover and aim are withheld from the scene, but the fields keep
    // their values.
    return {
      interactive,
      seat: state.players[1] === player ? 1 : 0,
      hover: interactive ? (this.aim ?? this.hover) : null,
      aimed: interactive && this.isAimed,
      placing: this.pending ? this.placing : null,
    };
  }

  show(state: HexState): void {
    const mayPlace = this.mayAct(state);
    this.targets?.update(
      SPOTS.map((spot) => {
        // Compare with null, not by truthiness: seat 0 is a stone too.
        const seat = cellAt(state.board, spot.row, spot.col);
        const content =
          seat === null
            ? this.text("ui.a11y.empty")
            : this.text("ui.a11y.stone", this.about(state.players[seat]!));
        return {
          ...spot,
          ...cellBox(spot),
          label: this.cellText("ui.a11y.cell", spot, { content }),
          available: mayPlace && seat === null,
        };
      }),
    );
    // `turn` holds a player, not a seat: with players [1, 2], turn 2 gives seat 1. Without a turn,
    // seat 0 only fills the argument and the second one is false.
    const seat = state.turn === null ? 0 : (state.players.indexOf(state.turn) as Seat);
    this.setTurnColor(seat, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<HexState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    const drawings = figures.get();
    if (!drawings) return [];
    // Each name selects both a drawing and the text `ui.lessons.<name>`, so a new lesson needs
    // both.
    return (["neighbours", "chain"] as const).map((lesson) => ({
      figure: drawings.lessonFigure(lesson),
      caption: this.text(`ui.lessons.${lesson}`),
    }));
  }
}
