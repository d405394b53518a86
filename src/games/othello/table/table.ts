import { lateModule } from "@/core/defer/lateModule";
import type { ShellConfig, TablePresentation } from "@/runtime/contract";
import { cellAt, cellKey, isOnBoard, type Spot } from "@/runtime/grid/spots";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { columnLetter, type Placement, SIZE } from "../board";
import type { OthelloState } from "../rules";
import { colorOf, colorOnTurn, DISC_COLORS } from "./discs";
import { BOARD_SIZE, GRID } from "./layout";
import { describeBoard, present } from "./presentation";
import { OthelloScene } from "./scene";

const figures = lateModule(() => import("./figures"));

const PASS_VOLUME = 0.45;

export class OthelloModule extends BoardModule<OthelloState, OthelloScene> {
  override ruleDrawings = figures;
  /** Keeps the message about a skipped turn visible until the player taps the board. */
  private wasSkipped = false;

  shellConfig(): ShellConfig {
    const { black, white } = DISC_COLORS;
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "flip", "pass", "win", "lose", "tie", "urgent"),
      seatColors: [black.seat, white.seat],
      seatDark: [black.seatDark, white.seatDark],
      urgentMs: 10_000,
      toastMs: 2500,
    };
  }

  createScene(): OthelloScene {
    return new OthelloScene({
      onCellTap: (spot) => this.onCellTap(spot),
      formatNumber: this.fmt(),
    });
  }

  override afterLayout(): void {
    this.addTargets("ui.a11y.squares", (row, col) => this.onCellTap({ row, col }));
  }

  onCellTap({ row, col }: Spot): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    this.wasSkipped = false;
    const isLegal = state.legalMoves.some((spot) => spot.row === row && spot.col === col);
    if (isLegal) this.play({ type: "move", row, col }, (scene) => scene.showPending({ row, col }));
    else if (!isOnBoard(SIZE, SIZE, row, col)) this.showError("errors.out_of_bounds");
    else if (cellAt(state.board, row, col) !== null) this.showError("errors.cell_occupied");
    else this.showError("errors.no_flips");
  }

  override hintsFor(state: OthelloState): readonly Placement[] {
    return this.mayAct(state) ? state.legalMoves : [];
  }

  show(state: OthelloState, change: StateChange): void {
    const open = new Set(this.hintsFor(state).map(cellKey));
    const number = this.fmt();
    const cells = () =>
      cellTargets(GRID, (spot) => {
        const owner = cellAt(state.board, spot.row, spot.col);
        const available = open.has(cellKey(spot));
        const empty = available ? "a11y.playable" : "a11y.empty";
        const content = this.text(`ui.${owner === null ? empty : colorOf(state, owner)}`);
        const name = { col: columnLetter(spot.col), row: number(spot.row + 1) };
        return { label: this.text("ui.a11y.square", { ...name, content }), available };
      });
    this.targets?.update(cells);
    this.setTurnColor(colorOnTurn(state) === "white" ? 1 : 0, state.turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    if (change === "repeated" || !state.lastPass) return;
    if (change === "moved") this.cueSfx("sfx-pass", PASS_VOLUME);
    this.wasSkipped ||= state.lastPass.player === this.host?.match.myPlayerId;
  }

  describe(): TablePresentation<OthelloState> {
    return present(this, this.wasSkipped);
  }

  override ruleExamples(): RuleExample[] {
    const drawings = figures.get();
    if (!drawings) return [];
    const { lessonFigure, OTHELLO_LESSONS } = drawings;
    return (["corner", "pass"] as const).map((lesson) => ({
      figure: lessonFigure(OTHELLO_LESSONS[lesson]),
      caption: this.text(`ui.lessons.${lesson}`),
    }));
  }
}
