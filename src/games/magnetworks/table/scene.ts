/*
 * Draws the room with stamps and turns presses into cell numbers. `renderState` stores the new
 * state with its layout, starts or stops the slide and redraws; `fit` does the same for new
 * margins without touching the slide. `draw` paints the whole room from three shared fields:
 * `drawn`, `marks` and `slide`. The state is already final while a move is animated, and only the
 * offsets in `slide` make robot and crate appear on their way.
 */
import { DIRECTIONS, type Direction, STEPS } from "@/runtime/grid/directions";
import { BoardScene } from "@/runtime/scene/boardScene";
import { tweenTo } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { createStamps, paintStampSheet, type Stamps, showStampFiles } from "@/runtime/scene/stamps";
import type { BoardMargins } from "@/runtime/solo/boardMargins";
import { pullDirections } from "../puzzle";
import type { WorkshopRoom } from "../room";
import { currentRoom, type WorkshopState } from "../session";
import { cellAtPoint, cellMiddle, type WorkshopLayout, workshopBoardLayout } from "./layout";
import { MARKS, type Mark } from "./marks";

/** `direction` is null until the player asks a second time. */
export interface ShownHint {
  crate: number;
  dock: number;
  direction: Direction | null;
}

export interface WorkshopMarks {
  hint: ShownHint | null;
  /** The room was just finished and is still visible. */
  isFinale: boolean;
}

const SLIDE_MS = 100;

interface Point {
  x: number;
  y: number;
}

export class WorkshopScene extends BoardScene<WorkshopState, WorkshopMarks> {
  /** Called after the images have loaded or failed, with the number of failures. */
  onFiles: ((missing: number) => void) | null = null;
  /**
   * Set in `createBoard`, which must run before the first `draw`.
   */
  private stamps!: Stamps<Mark>;
  private margins: BoardMargins = { top: 60, bottom: 180, unit: 1.2 };
  /**
   * Null until the first state arrives. Presses are tested against this room and layout, so they
   * match what is on screen.
   */
  private drawn: { state: WorkshopState; room: WorkshopRoom; layout: WorkshopLayout } | null = null;
  private marks: WorkshopMarks = { hint: null, isFinale: false };
  /**
   * Animation offsets from the cells that robot and crate have reached in the state. `left` runs
   * from 1 to 0.
   */
  private readonly slide = { left: 0, robot: { x: 0, y: 0 }, crate: { x: 0, y: 0 }, cell: -1 };

  constructor(private readonly onTap: (cell: number) => void) {
    super("magnetworks");
  }

  protected createBoard(): void {
    const sheet = paintStampSheet(this, "magnetworks", MARKS);
    this.stamps = createStamps(this, sheet, 1);
    // `onFiles` is read only when loading ends, so it can be assigned after the scene has been
    // created.
    void showStampFiles(this, sheet).then((missing) => this.onFiles?.(missing));
    bindPressCommit<number>(this, {
      hitTest: (pointer) => {
        const { drawn } = this;
        return drawn && cellAtPoint(drawn.layout, drawn.room, pointer);
      },
      onCommit: this.onTap,
    });
  }

  fit(margins: BoardMargins): void {
    this.margins = margins;
    // Before the first state only the margins are kept, and `renderState` uses them later.
    if (!this.drawn) return;
    this.place(this.drawn.state);
    this.draw();
  }

  private place(state: WorkshopState): void {
    const room = currentRoom(state);
    const layout = workshopBoardLayout(room, this.scale.height, this.margins);
    this.drawn = { state, room, layout };
  }

  protected renderState(state: WorkshopState, animate: boolean, marks?: WorkshopMarks): void {
    // Must be read before `place`, which overwrites `drawn`.
    const before = this.drawn;
    this.place(state);
    // Stops the tween but keeps `slide.left`, which `startSlide` needs to find the current
    // position.
    this.tweens.killTweensOf(this.slide);
    // Only one additional move slides. From 5 moves to 6 the robot glides, while a change from 5
    // to 4 or to 0 appears at once.
    const isMove =
      before !== null && animate && state.puzzle.moves === before.state.puzzle.moves + 1;
    if (isMove) this.startSlide(before.state);
    else this.slide.left = 0;
    this.renderHints(marks);
  }

  /** If the previous slide is still running, the new one starts from the current position. */
  private startSlide(before: WorkshopState): void {
    const { slide } = this;
    const { state, room, layout } = this.drawn!;
    const { robot, crates } = state.puzzle;
    // Where something is on screen now: the middle of its cell plus the rest of its offset.
    const shown = (cell: number, offset: Point): Point => {
      const at = cellMiddle(layout, room, cell);
      return { x: at.x + slide.left * offset.x, y: at.y + slide.left * offset.y };
    };
    const away = (from: Point, cell: number): Point => {
      const at = cellMiddle(layout, room, cell);
      return { x: from.x - at.x, y: from.y - at.y };
    };
    // Crates are known only by their cells, so the cell that was left and the one that was entered
    // identify the crate that moved.
    const left = before.puzzle.crates.find((cell) => !crates.includes(cell));
    const entered = crates.find((cell) => !before.puzzle.crates.includes(cell));
    // Both start points must be computed before `slide` changes below. With cells 60 wide, a robot
    // halfway through a step to the right is still 30 short. If it steps right again, its new
    // offset is -90, so it doesn't jump.
    const robotFrom = shown(before.puzzle.robot, slide.robot);
    const still = { x: 0, y: 0 };
    // Only the crate that was still sliding continues from its offset; another one starts in the
    // middle of its cell. If no crate moved, the fallback cell 0 has no effect, because
    // `slide.crate` becomes `still`.
    const crateFrom = shown(left ?? 0, left === slide.cell ? slide.crate : still);
    slide.robot = away(robotFrom, robot);
    // No crate has cell -1, so `draw` then moves none of them.
    slide.cell = entered ?? -1;
    slide.crate = entered === undefined ? still : away(crateFrom, entered);
    slide.left = 1;
    void tweenTo(
      this,
      slide,
      { left: 0 },
      { ms: SLIDE_MS, ease: "Sine.easeOut", onFrame: () => this.draw() },
    );
  }

  protected override renderHints(marks?: WorkshopMarks): void {
    // Without new marks the previous ones stay, including a visible hint.
    if (marks) this.marks = marks;
    this.draw();
  }

  private draw(): void {
    if (!this.drawn) return;
    const { stamps, slide } = this;
    const { state, room, layout } = this.drawn;
    const { puzzle } = state;
    const { cell: side } = layout;
    const put = (mark: Mark, cell: number, size: number, turn = 0, offset = { x: 0, y: 0 }) => {
      const { x, y } = cellMiddle(layout, room, cell);
      // `size` is a share of the cell side. The robot at 0.88 in a cell of 60 is 52.8 wide and,
      // with its height of 107, about 56.5 high.
      const [width, height] = [size * side, (size * side * MARKS[mark].height) / 100];
      stamps.put(mark, x + offset.x, y + offset.y, width, height, undefined, 1, turn);
    };
    const away = ({ x, y }: Point) => ({ x: x * slide.left, y: y * slide.left });

    stamps.begin();
    for (let cell = 0; cell < room.width * room.height; cell++) {
      put(room.walls.includes(cell) ? "wall" : "floor", cell, 1);
    }
    for (const dock of room.docks) {
      put("dock", dock, 0.82);
      // Follows the state and not the animation, so the frame disappears as soon as a crate starts
      // sliding onto the dock.
      if (!puzzle.crates.includes(dock)) put("frame", dock, 0.62);
    }
    // `collected` holds positions in `room.parts`, not cells.
    for (const [part, cell] of room.parts.entries()) {
      if (!puzzle.collected.includes(part)) put("part", cell, 0.56);
    }
    for (const crate of puzzle.crates) {
      const offset = away(crate === slide.cell ? slide.crate : { x: 0, y: 0 });
      put("crate", crate, 0.8, 0, offset);
      // Includes the crate's offset, so that the check mark travels with it, 0.28 of a cell right
      // of and below its middle.
      const corner = { x: offset.x + 0.28 * side, y: offset.y + 0.28 * side };
      if (room.docks.includes(crate)) put("check", crate, 0.3, 0, corner);
    }
    put("robot", puzzle.robot, 0.88, 0, away(slide.robot));
    this.putMarks(put);
    stamps.end();
  }

  private putMarks(put: (mark: Mark, cell: number, size: number, turn?: number) => void): void {
    const { state, room } = this.drawn!;
    const { puzzle, armed } = state;
    const { hint, isFinale } = this.marks;
    // A step down adds a whole row: in a room 7 wide, `y` = 1 leads from cell 16 to 23. The room's
    // edge isn't checked, so the direction must lead to a cell inside.
    const beside = (direction: Direction) => {
      const { x, y } = STEPS[direction];
      return puzzle.robot + y * room.width + x;
    };
    // Quarter turns by position in `DIRECTIONS`: index 1 is 90 degrees. Since the marks point up,
    // that order has to begin with up and go clockwise.
    const turn = (direction: Direction) => (DIRECTIONS.indexOf(direction) * Math.PI) / 2;
    if (armed) {
      for (const direction of pullDirections(room, puzzle)) {
        put("pull", beside(direction), 0.78, turn(direction));
      }
    }
    if (isFinale) for (const dock of room.docks) put("ring", dock, 1.04);
    // A hint goes stale once its crate has left the cell, and then neither rings nor arrow are
    // drawn.
    if (!hint || !puzzle.crates.includes(hint.crate)) return;
    put("ring", hint.crate, 1);
    put("ring", hint.dock, 1);
    if (hint.direction) put("arrow", beside(hint.direction), 0.66, turn(hint.direction));
  }
}
