/*
 * Connects the game's state with the table: taps and arrow-key targets become line moves, and a
 * new state updates the scene's hints, the targets, the turn colour and the board label. Both ways
 * of choosing a line end in `onEdgeTap`, which checks it before it is played. `handleState` works
 * out the run of closed boxes before the base class handles the state, because hints and the chain
 * notice read that run. The presentation asks for the run's length by `moveSeq` instead.
 */
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import { isOnBoard, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { drawerOf, EXTENTS, LINES, type Line } from "../board";
import type { DotsBoxesState } from "../rules";
import { BOARD_SIZE, edgeHitRect } from "./layout";
import { describeBoard, lineFacts, present, SEAT_COLORS, SEAT_DARK } from "./presentation";
import { DotsBoxesScene, type TableHints } from "./scene";
import { seatOf } from "./seats";

export class DotsBoxesModule extends BoardModule<DotsBoxesState, DotsBoxesScene> {
  /** Boxes completed in the current turn, in order. */
  private run: readonly Spot[] = [];
  /**
   * Length of `run` by `moveSeq`: the presentation may still show an older state than the newest
   * one.
   */
  private readonly runLengths = new Map<number, number>();

  shellConfig(): ShellConfig {
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("line", "box", "chain", "win", "lose", "tie", "urgent"),
      seatColors: SEAT_COLORS,
      seatDark: SEAT_DARK,
      urgentMs: 10_000,
      toastMs: 2500,
    };
  }

  createScene(): DotsBoxesScene {
    return new DotsBoxesScene((line) => this.onEdgeTap(line));
  }

  override afterLayout(): void {
    // Targets are known by their place in the grid, so the place is turned back into a line first.
    this.addTargets("ui.a11y.lines", (row, col) => this.onEdgeTap(lineAtTarget(row, col)));
  }

  onEdgeTap(line: Line): void {
    const { state } = this;
    if (!state || !this.guardTap(state)) return;
    const [rows, cols] = EXTENTS[line.orientation];
    // The bounds are checked before `drawerOf`, so a line off the board is never looked up in the
    // state.
    if (!isOnBoard(rows, cols, line.row, line.col)) this.showError("errors.out_of_bounds", "boxes");
    else if (drawerOf(state, line) !== null) this.showError("errors.line_taken", "boxes");
    else this.play({ type: "line", ...line }, (scene) => scene.showPending(line));
  }

  override handleState(state: DotsBoxesState, meta: StateMeta): void {
    // Has to run before `super.handleState`, while `this.state` is still the state before this
    // one.
    this.run = runAfter(this.run, this.state, state);
    this.runLengths.set(state.moveSeq, this.run.length);
    super.handleState(state, meta);
  }

  override hintsFor(state: DotsBoxesState): TableHints {
    // With nobody on turn this passes -1, and `seatOf` falls back to seat 0.
    const seat = seatOf(state, this.actingSeat(state.turn) ?? state.turn ?? -1);
    return { interactive: this.mayAct(state), seat, run: this.run };
  }

  show(state: DotsBoxesState, change: StateChange): void {
    this.targets?.update(LINES.map((line) => this.lineTarget(state, line)));
    const { turn } = state;
    this.setTurnColor(turn === null ? 0 : seatOf(state, turn), turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    // The notice says that the player draws again, so there is none once nobody is on turn.
    if (change === "moved" && turn !== null) this.announceChain(state);
  }

  describe(): TablePresentation<DotsBoxesState> {
    return present(this, ({ moveSeq }) => this.runLengths.get(moveSeq) ?? 0);
  }

  /** Only without the platform's frame around the board, whose status line says the same. */
  private announceChain({ lastMove, lastClosed }: DotsBoxesState): void {
    if (!this.standalone || !lastMove || lastClosed.length === 0) return;
    const mine = lastMove.player === this.host?.match.myPlayerId;
    const name = this.isolatedName(lastMove.player);
    // Counts the whole run, not just the last line: one box and then two are announced as 3.
    const text = this.counted(mine ? "ui.yourChain" : "ui.chain", this.run.length, { name });
    this.showNotice(text, "boxes", "chain");
  }

  /**
   * A drawn line keeps its target, and its label tells who drew it; it just isn't available.
   */
  private lineTarget(state: DotsBoxesState, line: Line): BoardTarget {
    const drawer = drawerOf(state, line);
    const content =
      drawer === null ? this.text("ui.a11y.open") : this.text("ui.a11y.drawn", this.about(drawer));
    return {
      ...targetOfLine(line),
      ...edgeHitRect(line),
      label: this.text("ui.a11y.line", { ...lineFacts(this, line), content }),
      available: drawer === null && this.mayAct(state),
    };
  }
}

/**
 * Maps lines to a grid for the arrow keys: horizontal lines are in the even rows, vertical ones in
 * the odd rows.
 */
function targetOfLine({ orientation, row, col }: Line): Spot {
  // `h12` goes to (2, 5) and `v12` to (3, 4). The row and column of a line never have the same
  // parity, so no two lines share a place.
  return orientation === "h"
    ? { row: 2 * row, col: 2 * col + 1 }
    : { row: 2 * row + 1, col: 2 * col };
}

/**
 * Reverses `targetOfLine`: (3, 4) gives `v12` again. Works only for places that hold a line; (2,
 * 4) would give column 1.5.
 */
function lineAtTarget(row: number, col: number): Line {
  return row % 2 === 0
    ? { orientation: "h", row: row / 2, col: (col - 1) / 2 }
    : { orientation: "v", row: (row - 1) / 2, col: col / 2 };
}

/**
 * The completed boxes of the current turn after the new state. The last line of the game still
 * counts.
 */
function runAfter(
  run: readonly Spot[],
  before: DotsBoxesState | null,
  { lastMove, lastClosed, chain, phase, moveSeq }: DotsBoxesState,
): readonly Spot[] {
  if (!lastMove || lastClosed.length === 0) return [];
  if (chain === 0 && phase !== FINISHED_PHASE) return [];
  // The same state can be delivered again; adding its boxes once more would count them twice.
  if (before?.moveSeq === moveSeq) return run;
  // The run goes on only if the same player was already in a chain. With no earlier state, it
  // starts with the boxes of the last line alone.
  const goesOn = before !== null && before.chain > 0 && before.turn === lastMove.player;
  return [...(goesOn ? run : []), ...lastClosed];
}
