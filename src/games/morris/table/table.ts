/*
 * Connects the game's state with the scene, the targets for keyboard and screen reader, and the
 * texts around the board. Taps and drags both go through tapPoint, whose result is a new
 * selection, possibly with a move or an error, and take carries it out. The selection lives here
 * alone: hints and status are derived from it, and a state that isn't a repeat clears it.
 */
import type { ShellConfig, StateMeta, TablePresentation } from "@/runtime/contract";
import type { BoardTarget } from "@/runtime/scene/boardTargets";
import { BoardModule } from "@/runtime/table/boardModule";
import { soundFiles } from "@/runtime/table/gamePackage";
import type { StateChange } from "@/runtime/table/turns";
import { type Color, colorOf, POINTS, type Point } from "../board";
import type { MorrisState } from "../rules";
import { BOARD_SIZE, POINT_GRID, pointCenter, REACH } from "./layout";
import { describeBoard, present } from "./presentation";
import { MorrisScene } from "./scene";
import { SIDES } from "./sides";
import { STYLES } from "./styles";
import { hintsOf, NO_HINTS, type Step, type TableHints, tapPoint } from "./taps";

export class MorrisModule extends BoardModule<MorrisState, MorrisScene> {
  /** The selected man. */
  private selected: Point | null = null;
  /** Colours for which the notice about flying was already shown. */
  private readonly knownFlying = new Set<Color>();

  shellConfig(): ShellConfig {
    const { w, b } = SIDES;
    return {
      boardWidth: BOARD_SIZE,
      boardHeight: BOARD_SIZE,
      boardLabelKey: "ui.a11y.board",
      sfxFiles: soundFiles("place", "move", "mill", "remove", "win", "lose", "tie", "urgent"),
      seatColors: [w.seat, b.seat],
      seatDark: [w.seatDark, b.seatDark],
      urgentMs: 10_000,
      toastMs: 2500,
      extraCss: STYLES,
    };
  }

  createScene(): MorrisScene {
    return new MorrisScene({
      onPointTap: (point) => this.onPointTap(point),
      onPick: (point) => this.onPick(point),
      onDrop: (point) => this.onDrop(point),
    });
  }

  override afterLayout(): void {
    this.addTargets("ui.a11y.points", (row, col) =>
      this.onPointTap(POINT_GRID.findIndex((place) => place.row === row && place.col === col)),
    );
  }

  onPointTap(point: Point): void {
    const { state } = this;
    if (state && this.guardTap(state)) this.take(tapPoint(state, this.selected, point));
  }

  /** Dragging a man also selects it. */
  onPick(point: Point): boolean {
    const { state } = this;
    if (!state || !this.guardTap(state)) return false;
    // Passing no selection makes the answer depend on this point alone, whichever man was selected
    // before.
    const { selected } = tapPoint(state, null, point);
    // Without a move, this only stores the selection and repaints, so the goals show while the man
    // is dragged.
    if (selected !== null) this.take({ selected });
    return selected !== null;
  }

  private onDrop(point: Point): boolean {
    const { state, selected } = this;
    if (!state || !this.guardTap(state)) return false;
    const step = tapPoint(state, selected, point);
    // Returns before take, so a failed drop shows no error and leaves the man selected.
    if (!step.move) return false;
    this.take(step);
    return true;
  }

  private take({ selected, move, error }: Step): void {
    // Set before anything is drawn, because hintsFor reads it.
    this.selected = selected;
    const { state } = this;
    if (move && state?.turn) {
      // Fixed now, for the turn in which the move is made, and handed to the scene for the
      // provisional man.
      const color = colorOf(state, state.turn);
      this.play(move, (scene) => scene.showPending(move, color));
    } else this.repaint();
    if (error) this.showError(error);
  }

  override handleState(state: MorrisState, meta: StateMeta): void {
    // A repeated state keeps the selection, so the player doesn't lose it when the same position
    // arrives again. Clear it before the base class gets the state, or hints could be made for a
    // man that has moved.
    if (this.changeTo(state, meta) !== "repeated") this.selected = null;
    super.handleState(state, meta);
  }

  override hintsFor(state: MorrisState): TableHints {
    // A viewer who may not act gets no hints, whatever is selected.
    return this.mayAct(state) ? hintsOf(state, this.selected) : NO_HINTS;
  }

  show(state: MorrisState, change: StateChange, before: MorrisState | null): void {
    const hints = this.hintsFor(state);
    this.targets?.update(POINTS.map((point) => this.pointTarget(state, hints, point)));
    const { turn } = state;
    // Black is 1 and white is 0. Without a turn the first value is 0 as well, and the second one
    // tells the two apart.
    this.setTurnColor(turn !== null && colorOf(state, turn) === "b" ? 1 : 0, turn !== null);
    this.setBoardLabel(() => describeBoard(this, state));
    if (change !== "repeated") this.announceFlying(state, before === null);
  }

  describe(): TablePresentation<MorrisState> {
    return present(this, () => this.selected);
  }

  private pointTarget(
    { board }: MorrisState,
    { selected, removable, targets, selectable, placeable }: TableHints,
    point: Point,
  ): BoardTarget {
    const man = board[point];
    const content = this.text(`ui.a11y.${man === "w" ? "white" : man === "b" ? "black" : "empty"}`);
    // The first match wins: a selected man that could also be moved is announced as selected.
    const status =
      (point === selected && "selected") ||
      (removable.includes(point) && "removable") ||
      (targets.includes(point) && "landing") ||
      (selectable.includes(point) && "movable") ||
      (placeable.includes(point) && "placeable");
    const what = status
      ? this.text("ui.a11y.withStatus", {
          what: content,
          status: this.text(`ui.a11y.${status}`),
        })
      : content;
    const { x, y } = pointCenter(point);
    // The centre becomes a square: with x at 250 and a reach of 30, it would run from 220 to 280.
    return {
      ...POINT_GRID[point]!,
      x: x - REACH,
      y: y - REACH,
      width: 2 * REACH,
      height: 2 * REACH,
      label: this.cellText("ui.a11y.point", POINT_GRID[point]!, { content: what }),
      available: !!status,
    };
  }

  /** Shows a notice when the viewer's men can fly for the first time. */
  private announceFlying(state: MorrisState, isFirst: boolean): void {
    const { flying, phase, players } = state;
    const flown = (["w", "b"] as const).filter((color) => flying[color]);
    // On the first state, colours that already fly are just noted, so someone who joins late gets
    // no notice about old news.
    if (isFirst) {
      for (const color of flown) this.knownFlying.add(color);
      return;
    }
    const player = this.actingSeat(state.turn);
    if (phase === "finished" || player === null || !players.includes(player)) return;
    const color = colorOf(state, player);
    // The notice is for the viewer's own colour, and noting the colour keeps it from appearing
    // again on later moves.
    if (!flying[color] || this.knownFlying.has(color)) return;
    this.knownFlying.add(color);
    this.showNotice(this.text("ui.flying"), "flight", "mill");
  }
}
