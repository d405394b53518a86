/*
 * Draws the board from the session's view and turns swipes into calls to the table. For each
 * state, `renderState` compares a signature with the last one drawn and does nothing if the
 * picture would be the same. Otherwise it computes the layout first, because the ground and all
 * stamps are placed from it, and then puts the stamps between `begin` and `end`. The table sets
 * `margins` from outside and asks for the place of a crash so that its panel can avoid it.
 */
import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { type Direction, STEPS } from "@/runtime/grid/directions";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, type Stamps } from "@/runtime/scene/stamps";
import { bindSwipes } from "@/runtime/scene/swipes";
import { MovingScene } from "@/runtime/solo/movingScene";
import { type Cell, COLS, isWrapping, nextCell, ROWS, WALLS } from "../arena";
import type { SnakeView } from "../session";
import { type BoardLayout, boardLayout, cellMiddle, type Margins } from "./layout";
import { MARKS, type Mark } from "./marks";
import { PALETTES } from "./palette";

/** A wrong turn ends the run, so swipes must be straighter here than in other games. */
const CLEAR_TURN = { moving: 2.5, lifted: 1.4 };
/**
 * Duration of the ring after a bite. The timer also starts at this value, so no ring is shown at
 * first.
 */
const BITE_SECONDS = 0.26;
/**
 * Distance by which the ground extends beyond the grid on each side, in board units. The frame
 * lines run inside this strip, 5 units outside the grid.
 */
const FRAME_MARGIN = 6;

/**
 * What the scene needs from its owner. The functions are taken off the object and passed on, so
 * they must not depend on `this`.
 */
export interface SnakeInput {
  turn(direction: Direction): void;
  isPlaying(): boolean;
  pause(): void;
}

export class SnakeScene extends MovingScene<SnakeView> {
  /** Set by the table. */
  margins: Margins = { top: 48, bottom: 134, side: 12 };
  private marks!: Stamps<Mark>;
  private ground!: Engine.GameObjects.Image;
  private layout: BoardLayout = { cell: 1, x: 0, y: 0 };
  /**
   * Signature of the last picture. A real signature contains commas, so the empty start value
   * makes the first state draw.
   */
  private drawn = "";
  /**
   * Food count of the previous state; -1 before the first one, so that a restored run doesn't open
   * with a bite.
   */
  private foods = -1;
  /** Seconds since the last bite. */
  private bite = BITE_SECONDS;
  private isStillPreferred = false;

  constructor(private readonly player: SnakeInput) {
    super("snake-board");
  }

  protected createBoard(): void {
    // The watcher is attached to the document, which outlives the scene, so it is stopped when the
    // scene ends.
    const stop = watchReducedMotion(document, (reduced) => {
      this.isStillPreferred = reduced;
    });
    onSceneEnd(this, stop);
    this.marks = createStamps(this, paintStampSheet(this, "snake-marks", MARKS), 1);
    // Uses the marks texture only until `showGround` sets a painted grid.
    this.ground = this.add.image(0, 0, "snake-marks").setOrigin(0);
    const { turn, isPlaying, pause } = this.player;
    bindSwipes(this, { turn, clear: CLEAR_TURN, live: isPlaying, onCancel: pause });
  }

  protected renderState(view: SnakeView): void {
    const { scale, margins, frame } = this;
    const { moves, phase, food, appearance, arena, foods } = view;
    // Only a rising count starts the ring. When a new run sets the count back to 0, nothing
    // happens.
    if (foods > this.foods && this.foods >= 0) this.bite = 0;
    this.foods = foods;
    // Read before the time is added, so the frame in which the ring expires is still drawn and
    // removes it. At 0.25 s plus a frame of 0.016 s the timer passes 0.26, `isBiting` is still
    // true, and `putBite` is skipped.
    const isBiting = this.bite < BITE_SECONDS;
    this.bite += frame.seconds;
    const looks = [scale.width, scale.height, margins.top, margins.bottom, appearance, arena];
    // Body and heading are not part of the signature. Outside a bite, a change in them is drawn
    // only if a listed value such as `moves` changes too.
    const signature = [...looks, moves, phase, food?.x, food?.y].join();
    if (signature === this.drawn && !isBiting) return;
    this.drawn = signature;

    this.layout = boardLayout(scale.width, scale.height, margins);
    this.showGround(view);
    const { marks } = this;
    // The stamps go from back to front: arena, snake, food, then the effects that must stay
    // visible above them.
    marks.begin();
    this.putArena(view);
    this.putSnake(view);
    if (food) this.putFood(view, food);
    if (phase === "lost") this.putCrash(view);
    if (this.bite < BITE_SECONDS) this.putBite(view);
    marks.end();
  }

  /** Repainted only when size or appearance change. */
  private showGround({ appearance }: SnakeView): void {
    const { cell, x, y } = this.layout;
    const { ground, lines } = PALETTES[appearance];
    const [width, height] = [COLS * cell + 2 * FRAME_MARGIN, ROWS * cell + 2 * FRAME_MARGIN];
    // The cell size is rounded to two decimals, so tiny differences share a texture.
    const key = `snake-grid:${cell.toFixed(2)}:${appearance}`;
    if (!this.textures.exists(key)) {
      // Remembered before the image changes, since the old texture may be removed only once the
      // image no longer uses it.
      const old = this.ground.texture.key;
      ensureCanvasTexture(this, key, width, height, {
        paint(context) {
          context.beginPath();
          context.roundRect(0, 0, width, height, 7);
          context.fillStyle = ground;
          context.fill();
          // Moves the origin to the corner of the grid, so the lines below can use plain cell
          // coordinates.
          context.translate(FRAME_MARGIN, FRAME_MARGIN);
          context.fillStyle = lines;
          // Runs up to and including COLS, because the last column needs a line on its far side
          // too. The offset of 0.5 centres the line on the cell border.
          for (let column = 0; column <= COLS; column++) {
            context.fillRect(column * cell - 0.5, 0, 1, ROWS * cell);
          }
          for (let row = 0; row <= ROWS; row++) {
            context.fillRect(0, row * cell - 0.5, COLS * cell, 1);
          }
        },
      });
      this.ground.setTexture(key);
      // The prefix check keeps the marks texture, which the image shows at first and all stamps
      // still need.
      if (old.startsWith("snake-grid:")) this.textures.remove(old);
    }
    // Set on every draw, because new margins can move the grid without changing its cell size.
    this.ground.setPosition(x - FRAME_MARGIN, y - FRAME_MARGIN);
  }

  private putArena({ arena, appearance }: SnakeView): void {
    const { marks } = this;
    const { cell, x, y } = this.layout;
    const { frame, wall, wallLight } = PALETTES[appearance];
    const [width, height] = [COLS * cell, ROWS * cell];
    const [middleX, middleY] = [x + width / 2, y + height / 2];
    const isOpen = isWrapping(arena);
    // Open edges are drawn faintly, with a gate in the middle.
    const alpha = isOpen ? 0.22 : 0.65;
    // Each pass places two edges: -1 gives top and left, 1 gives bottom and right.
    for (const side of [-1, 1]) {
      const [farX, farY] = [width / 2 + FRAME_MARGIN - 1, height / 2 + FRAME_MARGIN - 1];
      marks.put("block", middleX, middleY + side * farY, width + 10, 2, frame, alpha);
      marks.put("block", middleX + side * farX, middleY, 2, height + 10, frame, alpha);
      if (!isOpen) continue;
      const size = 0.6 * cell;
      // The stamp points up, so a turn of 0 at the top and half a turn at the bottom make both
      // gates point outwards. The quarter turns below do the same for left and right.
      marks.put(
        "gate",
        middleX,
        middleY + side * farY,
        size,
        size,
        frame,
        0.7,
        side > 0 ? Math.PI : 0,
      );
      marks.put(
        "gate",
        middleX + side * farX,
        middleY,
        size,
        size,
        frame,
        0.7,
        (side * Math.PI) / 2,
      );
    }
    for (const block of WALLS[arena]) {
      const at = cellMiddle(this.layout, block);
      marks.put("block", at.x, at.y, cell, cell, wall, 0.9);
      // A light strip in the upper part of the block, a quarter cell above its middle.
      marks.put("block", at.x, at.y - 0.25 * cell, 0.64 * cell, 0.14 * cell, wallLight, 0.6);
    }
  }

  private putSnake({ appearance, body, heading }: SnakeView): void {
    const { marks, layout } = this;
    const { cell } = layout;
    const palette = PALETTES[appearance];
    const isRetro = appearance === "retro";
    // The segment covers 0.76 of a cell in retro and 0.82 in colour. The gaps between segments are
    // closed by the connecting blocks below.
    const size = cell * (1 - 2 * (isRetro ? 0.12 : 0.09));
    const shape = isRetro ? "block" : "round";
    // All shadows come before the first segment, so no shadow falls on a neighbouring part of the
    // body.
    if (!isRetro) {
      for (const part of body) {
        const at = cellMiddle(layout, part);
        marks.put("round", at.x + 1.5, at.y + 1.5, size, size, palette.shadow, 0.5);
      }
    }
    // Goes from tail to head, so the head lies on top where pieces overlap.
    for (let index = body.length - 1; index >= 0; index--) {
      const at = cellMiddle(layout, body[index]!);
      // The neighbour towards the tail; undefined for the last segment, which then gets no
      // connection.
      const next = body[index + 1] && cellMiddle(layout, body[index + 1]!);
      const tint = index === 0 ? palette.head : palette.body;
      // Don't connect segments across the board, where the snake wraps around.
      if (next && Math.abs(next.x - at.x) + Math.abs(next.y - at.y) < 1.5 * cell) {
        // The connection is centred on the border between both cells. With a retro cell of 20,
        // segments are 15.2 wide and leave a gap of 4.8, which a block 10 long and about 12.8 wide
        // covers.
        const [midX, midY] = [(at.x + next.x) / 2, (at.y + next.y) / 2];
        const [long, wide] = [cell * 0.5, size * 0.84];
        const isRow = Math.abs(next.x - at.x) > cell / 2;
        marks.put("block", midX, midY, isRow ? long : wide, isRow ? wide : long, palette.body);
      }
      marks.put(shape, at.x, at.y, size, size, tint);
      // The head gets no dot, since the eyes go there.
      if (palette.dot !== null && index > 0) {
        marks.put("disc", at.x, at.y, 0.2 * cell, 0.2 * cell, palette.dot, 0.55);
      }
    }
    this.putEyes(body[0]!, heading, appearance);
  }

  private putEyes(head: Cell, heading: Direction, appearance: SnakeView["appearance"]): void {
    const { marks, layout } = this;
    const { cell } = layout;
    const { eye, pupil } = PALETTES[appearance];
    const at = cellMiddle(layout, head);
    const ahead = STEPS[heading];
    // Swapping the x and y of the step gives the direction across the heading. For a step of (1,
    // 0) both eyes sit 0.2 cells ahead in x and 0.19 cells above and below the middle.
    for (const side of [-0.19, 0.19]) {
      const x = at.x + (0.2 * ahead.x + side * ahead.y) * cell;
      const y = at.y + (0.2 * ahead.y + side * ahead.x) * cell;
      marks.put("disc", x, y, 0.24 * cell, 0.24 * cell, eye);
      if (pupil === null) continue;
      // Shifts the pupils slightly forward, so that the snake looks where it is going.
      const look = 0.035 * cell;
      marks.put("disc", x + look * ahead.x, y + look * ahead.y, 0.13 * cell, 0.13 * cell, pupil);
    }
  }

  private putFood({ appearance }: SnakeView, food: Cell): void {
    const { marks, layout } = this;
    const { cell } = layout;
    const { x, y } = cellMiddle(layout, food);
    if (appearance === "color") {
      marks.put("apple", x, y, 1.12 * cell, 1.12 * cell);
      return;
    }
    // Pixel-style food: a block, a stalk and a light spot, in the retro colours.
    const { body, eye } = PALETTES.retro;
    marks.put("block", x, y + 0.06 * cell, 0.62 * cell, 0.62 * cell, body);
    marks.put("block", x + 0.08 * cell, y - 0.34 * cell, 0.14 * cell, 0.2 * cell, body);
    marks.put("block", x - 0.12 * cell, y - 0.08 * cell, 0.14 * cell, 0.14 * cell, eye);
  }

  private putCrash({ appearance, body, heading, reason, arena }: SnakeView): void {
    const { marks, layout } = this;
    const { cell } = layout;
    const { crash, eye } = PALETTES[appearance];
    const at = cellMiddle(layout, body[0]!);
    marks.put("ring", at.x, at.y, 1.4 * cell, 1.4 * cell, crash);
    // The head stays in its last cell, so the cell it ran into has to be computed, including a
    // step across an open edge. In retro the crash colour equals the body colour, so the cross
    // takes the light eye colour to be visible on the body.
    if (reason === "body") {
      const hit = cellMiddle(layout, nextCell(body[0]!, heading, arena));
      marks.put("cross", hit.x, hit.y, cell, cell, appearance === "retro" ? eye : crash);
      return;
    }
    // For other reasons a bar marks the obstacle, 0.55 cells from the middle of the head and thus
    // just past its cell border. It lies across the heading: wide when moving vertically, tall
    // when moving horizontally.
    const { x, y } = STEPS[heading];
    const [long, thin] = [1.4 * cell, 0.2 * cell];
    const [width, height] = x === 0 ? [long, thin] : [thin, long];
    marks.put("block", at.x + 0.55 * x * cell, at.y + 0.55 * y * cell, width, height, crash);
  }

  private putBite({ appearance, body }: SnakeView): void {
    // `renderState` calls this only while the timer is below BITE_SECONDS, so the share stays
    // under 1. Halfway, `eased` is 1 - 0.25 = 0.75: the ring measures about 2.3 cells and has an
    // opacity of 0.25.
    const share = this.bite / BITE_SECONDS;
    const eased = 1 - (1 - share) ** 2;
    // With reduced motion the ring keeps its size and only fades.
    const size = 1.4 * this.layout.cell * (this.isStillPreferred ? 1 : 1 + 0.9 * eased);
    const { x, y } = cellMiddle(this.layout, body[0]!);
    this.marks.put("ring", x, y, size, size, PALETTES[appearance].bite, 1 - eased);
  }

  /** Vertical extent of the crash in page coordinates, so that the panel doesn't cover it. */
  crashExtent({ body, heading, reason, arena }: SnakeView): { top: number; bottom: number } | null {
    // A run that was already over when it is opened asks before the scene is ready.
    if (!this.boardReady) return null;
    const { canvas } = this.game;
    const [head] = body;
    if (!canvas || !head || reason === null || reason === "cleared") return null;
    const next = nextCell(head, heading, arena);
    // First and last row to keep visible, starting with the row of the head.
    let [first, last] = [head.y, head.y];
    if (reason === "wall") {
      const { y } = STEPS[heading];
      // Includes half a row towards the wall. Heading down from row 4 gives 4 to 4.5, and with the
      // padding below the extent runs from 3.85 to 5.65, which contains the bar.
      [first, last] = [head.y + Math.min(0, y / 2), head.y + Math.max(0, y / 2)];
    } else if (Math.abs(next.y - head.y) <= 1) {
      // Covers the head and the cell it hit. If the step wrapped over the top or bottom edge, the
      // rows are far apart and only the head's row is kept.
      [first, last] = [Math.min(head.y, next.y), Math.max(head.y, next.y)];
    }
    const { top, height } = canvas.getBoundingClientRect();
    // Converts board units to page pixels, because the canvas can be shown at another size than
    // the scene uses.
    const pixels = height / this.scale.height;
    const { y, cell } = this.layout;
    return {
      top: top + (y + (first - 0.15) * cell) * pixels,
      bottom: top + (y + (last + 1.15) * cell) * pixels,
    };
  }
}
