/*
 * Connects the board scene with the rules, the accessible buttons and the host. Strokes and button
 * presses pass through `afterCascade`, which holds them back while gems move, and end in
 * `onGemTap` or `swap`. A swap that makes no line is refused here; another is sent through `play`
 * and previewed by the scene. The selected cell lives in this class and reaches the scene as its
 * hint, and a new state clears it. `show` updates the labels and the turn display for each state
 * it is given.
 */
import { afterPaint } from "@/core/defer/afterPaint";
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { cellTargets } from "@/runtime/scene/cellTargets";
import { goalFigure } from "@/runtime/solo/goalFigure";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { RuleExample } from "@/runtime/table/table";
import type { StateChange } from "@/runtime/table/turns";
import { seatColors, seatDarkColors } from "@/runtime/tokens";
import { areNeighbours, cellOf, SWAP_INTENT, swapValue } from "../board";
import { SOLO_GOALS } from "../goals";
import type { Match3State } from "../state";
import { BOARD_SIZE, GRID } from "./layout";
import { present } from "./presentation";
import { Match3Scene } from "./scene";
import { STYLES } from "./styles";

/** Used by both duels and solo runs. */
export class Match3Module extends BoardModule<Match3State, Match3Scene> {
  selected: number | null = null;

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardClass: "m3-board",
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("swap", "match", "chain", "win", "lose", "tie", "urgent"),
      seatColors: seatColors().slice(0, 2),
      seatDark: seatDarkColors().slice(0, 2),
      extraCss: STYLES,
      urgentMs: 8000,
      toastMs: 2500,
    };
  }

  createScene(): Match3Scene {
    return new Match3Scene({
      onTap: (cell) => this.afterCascade([cell], () => this.onGemTap(cell)),
      onSwap: (from, to) => this.afterCascade([from, to], () => this.swap(from, to)),
      pointsText: (points, multiplier) => this.pointsText(points, multiplier),
    });
  }

  override afterLayout(): void {
    // No touched cells are passed, so a press during a cascade is not dropped because its gem is
    // falling; it waits until the board has settled.
    this.addTargets("ui.a11y.gems", (row, col) =>
      this.afterCascade([], () => this.onGemTap(cellOf({ row, col }))),
    );
  }

  /** The isolates keep each sign in front of its number, also in right-to-left text. */
  private pointsText(points: number, multiplier: number): string {
    const number = this.fmt();
    // Multiplier 1 gives a single line such as +30; multiplier 2 adds a second line with ×2.
    const lines = [`+${number(points)}`, ...(multiplier > 1 ? [`×${number(multiplier)}`] : [])];
    return lines.map((line) => `\u2066${line}\u2069`).join("\n");
  }

  // Input

  /**
   * Waits for a running cascade, so that quick players can already touch the next gems. Ignores the
   * input if the touched gems are moving.
   */
  private async afterCascade(touched: readonly number[], act: () => void): Promise<void> {
    // Both are kept from the moment of the touch. After the wait, the move number of the current
    // state must still equal that of this one, so input meant for an older board lapses.
    const { state, scene } = this;
    if (state && scene?.busy) {
      if (!this.isOwnTurn(state)) return;
      // `state.board` already holds the result of the cascade, so a touched cell that shows
      // another kind has yet to change.
      const isFalling = touched.some((cell) => scene.kindAt(cell) !== state.board[cell]);
      if (isFalling || !(await scene.whenSettled())) return;
      // Drawing the settled board is enough work for one frame.
      this.later(afterPaint, () => this.state?.moveSeq === state.moveSeq && act());
      return;
    }
    act();
  }

  private onGemTap(cell: number): void {
    const { selected } = this;
    // `swap` makes its own check of whether the player may act; selecting needs it here. Tapping
    // the selected gem again clears the selection.
    if (selected !== null && areNeighbours(selected, cell)) this.swap(selected, cell);
    else if (this.maySwap()) this.select(cell === selected ? null : cell);
  }

  private swap(from: number, to: number): void {
    if (!this.maySwap()) return;
    // A value of 0 means that no line would form. The selection is kept in this case, so another
    // neighbour can be tried at once.
    if (swapValue(this.state!.board, from, to) === 0) {
      this.scene?.refuse(from, to);
      this.showError("errors.no_match");
      return;
    }
    this.selected = null;
    this.play({ type: SWAP_INTENT, from, to }, (scene) => scene.preview(from, to));
  }

  private maySwap(): boolean {
    return this.state !== null && this.guardTap(this.state);
  }

  private select(cell: number | null): void {
    this.selected = cell;
    this.repaint();
  }

  // Display

  override hintsFor(): number | null {
    return this.selected;
  }

  override changeTo(state: Match3State, meta: StateMeta): StateChange {
    const change = super.changeTo(state, meta);
    // A repeated state leaves the board as it was, so the selection stays. After any other change
    // the cell may hold a different gem.
    if (change !== "repeated") this.selected = null;
    return change;
  }

  show(state: Match3State): void {
    const available = this.mayAct(state);
    const cells = () =>
      cellTargets(GRID, (spot) => {
        const cell = cellOf(spot);
        const symbol = this.text(`ui.symbol.${state.board[cell]}`);
        const selected = cell === this.selected ? this.text("ui.a11y.selected") : "";
        return {
          label: this.cellText("ui.a11y.gem", spot, { symbol, selected }).trim(),
          available,
        };
      });
    this.targets?.update(cells);
    // With nobody to move, the lookup gives -1 and the second argument is false.
    this.setTurnColor(state.players.indexOf(state.turn!), state.turn !== null);
    this.setBoardLabel(() => this.text("ui.a11y.summary", { turn: this.turnTitle(state) }));
  }

  describe(): TablePresentation<Match3State> {
    return present(this);
  }

  /** The goals of solo runs. */
  override ruleExamples(): RuleExample[] {
    // A state without goals gives an empty list.
    const done = this.state?.goals?.done;
    if (!done) return [];
    return SOLO_GOALS.map((id) => {
      const isMet = done.includes(id);
      const goal = this.text(`ui.solo.goals.${id}`);
      const caption = this.text(isMet ? "ui.solo.goalMet" : "ui.solo.goalOpen", { goal });
      return { figure: goalFigure(isMet, "disc"), caption };
    });
  }
}
