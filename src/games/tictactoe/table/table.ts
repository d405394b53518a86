/*
 * Connects the tic-tac-toe state to the table on screen: it configures the shell, builds the
 * scene, turns taps into moves and describes each state for the accessible cell targets. Scene
 * taps and cell targets both end in `onCellTap`, which checks the spot before a move is played.
 * `show` uses the same check, `refusalOf`, to mark targets as available, so the two can't disagree
 * about a cell.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, TablePresentation } from "@/runtime/contract";
import { cellAt, type Spot } from "@/runtime/grid/spots";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import { inBounds } from "../board";
import { MARK_COLORS, markOfPlayer, markOnTurn } from "../marks";
import type { TicTacToeState } from "../rules";
import { BOARD_SIZE, GRID } from "./layout";
import { describeBoard, present } from "./presentation";
import { TicTacToeScene } from "./scene";
import { STYLES } from "./styles";

/**
 * `ruleExamples` copes with `get()` giving nothing: it then returns an empty list.
 */
const figures = lateModule(() => import("./figures"));

export class TicTacToeModule extends BoardModule<TicTacToeState, TicTacToeScene> {
  override ruleDrawings = figures;

  shellConfig(): ShellConfig {
    // In both colour lists X comes first and O second, the same numbering that `show` uses for
    // `setTurnColor`.
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "win", "lose", "tie", "urgent"),
      seatColors: [MARK_COLORS.x.color, MARK_COLORS.o.color],
      seatDark: [MARK_COLORS.x.dark, MARK_COLORS.o.dark],
      urgentMs: 6000,
      toastMs: 2500,
      extraCss: STYLES,
    };
  }

  createScene(): TicTacToeScene {
    return new TicTacToeScene((spot) => this.onCellTap(spot));
  }

  override afterLayout(): void {
    this.addTargets("ui.a11y.cells", (row, col) => this.onCellTap({ row, col }));
  }

  onCellTap(spot: Spot): void {
    const { state } = this;
    // The guard comes before the cell check, so a tap it rejects never leads to a message about
    // the cell.
    if (!state || !this.guardTap(state)) return;
    const refusal = refusalOf(state, spot);
    if (refusal) this.showError(refusal);
    else this.play({ type: "move", ...spot }, (scene) => scene.showPending(spot));
  }

  override hintsFor(state: TicTacToeState): boolean {
    return this.isOwnTurn(state);
  }

  show(state: TicTacToeState): void {
    const mine = this.isOwnTurn(state);
    const cells = cellTargets(GRID, (spot) => {
      const player = cellAt(state.board, spot.row, spot.col);
      const content = player === null ? "ui.a11y.empty" : `ui.${markOfPlayer(state, player)}`;
      return {
        label: this.cellText("ui.a11y.cell", spot, { content: this.text(content) }),
        available: mine && refusalOf(state, spot) === null,
      };
    });
    this.targets?.update(cells);
    this.setTurnColor(markOnTurn(state) === "o" ? 1 : 0, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
  }

  describe(): TablePresentation<TicTacToeState> {
    return present(this);
  }

  override ruleExamples(): RuleExample[] {
    const figure = figures.get()?.lessonFigure();
    return figure ? [{ figure, caption: this.text("ui.lessons.doubleThreat") }] : [];
  }
}

/** Returns the text key of the reason why this cell can't be played, or null. */
function refusalOf({ board, legalMoves }: TicTacToeState, { row, col }: Spot): string | null {
  // The order picks the message: bounds come first so that only real cells are looked up, and the
  // last check catches empty cells that aren't in `legalMoves`.
  if (!inBounds(row, col)) return "errors.out_of_bounds";
  if (cellAt(board, row, col) !== null) return "errors.cell_occupied";
  const legal = legalMoves.some((spot) => spot.row === row && spot.col === col);
  return legal ? null : "errors.unknown_move";
}
