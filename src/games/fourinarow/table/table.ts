/*
 * Connects the rules state, the scene and the column buttons into one playable table. A tap on the
 * canvas or on a button ends in `onColumnTap`, which either shows an error or sends a drop and
 * lets the scene display it as pending. `show` goes the other way: it takes a state and refreshes
 * the buttons, the turn colour and the board's label.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, TablePresentation } from "@/runtime/contract";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { COLUMNS, fourInBounds, ROWS } from "../board";
import type { FourInARowState } from "../rules";
import { colorOnTurn, DISC_COLORS } from "./discs";
import { BOARD_HEIGHT, BOARD_WIDTH, CELL_SIZE, GRID } from "./layout";
import { describeBoard, present } from "./presentation";
import { FourInARowScene } from "./scene";
import { STYLES } from "./styles";

const figures = lateModule(() => import("./figures"));

export class FourInARowModule extends BoardModule<FourInARowState, FourInARowScene> {
  override ruleDrawings = figures;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_WIDTH,
      boardHeight: BOARD_HEIGHT,
      boardClass: "fourinarow-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("drop", "win", "lose", "tie", "urgent"),
      seatColors: [DISC_COLORS.red.face, DISC_COLORS.gold.face],
      seatDark: [DISC_COLORS.red.dark, DISC_COLORS.gold.dark],
      urgentMs: 6000,
      toastMs: 2500,
      extraCss: STYLES,
    };
  }

  createScene(): FourInARowScene {
    return new FourInARowScene((column) => this.onColumnTap(column));
  }

  override afterLayout(): void {
    // There is just one row of targets, one per column, so the row is ignored.
    this.addTargets("ui.a11y.columns", (_row, column) => this.onColumnTap(column));
  }

  onColumnTap(column: number): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    // Checked first, because a column off the board has no legal move either and would be reported
    // as full.
    if (!fourInBounds(0, column)) this.showError("errors.column_out_of_bounds");
    else if (!hasRoom(state, column)) this.showError("errors.column_full");
    else this.play({ type: "drop", column }, (scene) => scene.showPending(column));
  }

  override hintsFor(state: FourInARowState): boolean {
    return this.isOwnTurn(state);
  }

  show(state: FourInARowState): void {
    this.targets?.update(
      Array.from({ length: COLUMNS }, (_, col) => this.columnTarget(state, col)),
    );
    this.setTurnColor(colorOnTurn(state) === "red" ? 0 : 1, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<FourInARowState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    // Undefined until the late module has loaded; the list is then empty rather than holding a
    // blank figure.
    const figure = figures.get()?.doubleThreatFigure();
    return figure ? [{ figure, caption: this.text("ui.lessons.doubleThreat") }] : [];
  }

  private columnTarget(state: FourInARowState, col: number): BoardTarget {
    // Counted from the board, not from `legalMoves`, so two discs in a column give 6 − 2 = 4 free
    // spaces whoever is on turn.
    const discs = state.board.filter((cells) => cells[col] !== null).length;
    const free = ROWS - discs;
    const room = free > 0 ? this.counted("ui.a11y.free", free) : this.text("ui.a11y.full");
    const column = this.fmt()(col + 1);
    return {
      row: 0,
      col,
      x: GRID.x + col * CELL_SIZE,
      y: 0,
      width: CELL_SIZE,
      height: BOARD_HEIGHT,
      label: this.text("ui.a11y.column", { column, room }),
      text: column,
      available: this.isOwnTurn(state) && free > 0,
    };
  }
}

/**
 * A column has room if the state lists a legal move in it, the same source that the scene uses for
 * its landing rows.
 */
function hasRoom({ legalMoves }: FourInARowState, column: number): boolean {
  return legalMoves.some((place) => place.column === column);
}
