/*
 * Draws the board and keeps its images in step with the game state. Each render compares the
 * wanted owner of every line and box with what is already drawn, so only changes create images,
 * and only new images are animated. Pointer input is matched against the open lines of the latest
 * state; a tap on one goes to the callback, and the caller can show that line as pending until the
 * next state arrives. Hints control the preview, the ghost lines and the frames around a run.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { BOX_SPOTS, drawerOf, LINES, type Line, undrawnEdges } from "../board";
import type { DotsBoxesState } from "../rules";
import { BOARD_SIZE, boxCentre, edgeRect, nearestLine } from "./layout";
import { CLAIM_SIZE, paintBoard, paintClaim, paintDots, paintLine, STROKE } from "./painting";
import { type SeatIndex, seatOf } from "./seats";

export interface TableHints {
  /** The player at this device may draw a line now. */
  interactive: boolean;
  /** Gives the preview its colour. */
  seat: SeatIndex;
  /** Boxes completed so far in the current turn. */
  run: readonly Spot[];
}

/** Back to front. */
const DEPTHS = { board: 0, ghosts: 1, claims: 2, halo: 2, run: 2.5, lines: 3, preview: 4, dots: 5 };

const GOLD = hexColorToInt("#f5cc70");
const GHOST = { color: hexColorToInt("#c9bdf5"), width: 3, gap: 14 };
const GHOST_ALPHA = { idle: 0.2, open: 0.62, highlighted: 0.95 };
const HIGHLIGHT_MS = 450;
const PREVIEW_ALPHA = { hover: 0.5, sent: 0.75 };
const GROW = { ms: 150, from: 0.1, ease: "Quad.easeOut" };
/**
 * The delay lets the new line grow for 130 of its 150 ms before the box appears.
 */
const POP = { delay: 130, ms: 260, from: 0.3, ease: "Back.easeOut" };
const LIFT = { delay: 430, ms: 170, scale: 1.14, ease: "Sine.easeOut" };
const VOLUMES = { line: 0.5, box: 0.55 };
/** Each box in a turn sounds a semitone higher, up to this limit. */
const CENTS_PER_BOX = 100;
/**
 * Reached with the ninth box of a turn, which has 8 before it: 8 * 100 = 800.
 */
const MAX_CENTS = 800;

type Image = Engine.GameObjects.Image;

export class DotsBoxesScene extends BoardScene<DotsBoxesState, TableHints> {
  /**
   * What is on screen now, by line key; `place` keeps the map and the images in step.
   */
  private readonly lines = new Map<string, { seat: SeatIndex; image: Image }>();
  private readonly claims = new Map<string, { seat: SeatIndex; image: Image }>();
  private ghosts!: Engine.GameObjects.Graphics;
  private halo!: Engine.GameObjects.Graphics;
  private runFrames!: Engine.GameObjects.Graphics;
  private preview!: Image;
  /**
   * Lines that can still be drawn, as of the last rendered state. Hit tests and ghost lines both
   * read it.
   */
  private open: readonly Line[] = [];
  private hints: TableHints = { interactive: false, seat: 0, run: [] };
  /**
   * True while the preview shows a sent line. Hovering must not move or hide it during that time.
   */
  private sent = false;
  private nudged = false;

  constructor(private readonly onEdgeTap: (line: Line) => void) {
    super("dotsboxes-board");
  }

  /** Shows a line that isn't confirmed yet. */
  showPending(line: Line): void {
    if (!this.isReady) return;
    this.showLine(line, PREVIEW_ALPHA.sent);
    this.sent = true;
  }

  /**
   * Can run before `createBoard` has made the preview, hence the optional access.
   */
  override clearPending(): void {
    this.sent = false;
    this.preview?.setVisible(false);
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const texture = (
      key: string,
      width: number,
      height: number,
      paint: (context: CanvasRenderingContext2D) => void,
    ) => ensureCanvasTexture(this, key, width, height, { paint });
    const whole = [BOARD_SIZE, BOARD_SIZE] as const;
    this.add.image(half, half, texture("dbx-board", ...whole, paintBoard)).setDepth(DEPTHS.board);
    this.add.image(half, half, texture("dbx-dots", ...whole, paintDots)).setDepth(DEPTHS.dots);
    for (const seat of [0, 1] as const) {
      // The textures of both seats have to exist before the preview and later images refer to them
      // by key.
      texture(lineTexture(seat), STROKE.length, STROKE.breadth, (context) =>
        paintLine(context, seat),
      );
      texture(claimTexture(seat), CLAIM_SIZE, CLAIM_SIZE, (context) => paintClaim(context, seat));
    }
    this.ghosts = this.add.graphics().setDepth(DEPTHS.ghosts);
    this.halo = this.add.graphics().setDepth(DEPTHS.halo);
    this.runFrames = this.add.graphics().setDepth(DEPTHS.run);
    this.preview = this.add.image(0, 0, lineTexture(0)).setDepth(DEPTHS.preview).setVisible(false);
    // Reads `open` at the time of each call, so the input needs no new binding when the state
    // changes.
    const hitTest = (point: { x: number; y: number }) => nearestLine(this.open, point);
    bindBoardInput<Line>(this, {
      hitTest,
      onPreview: (line) => this.previewLine(line),
      onTap: this.onEdgeTap,
    });
    this.input.on(GameEngine.Input.Events.POINTER_DOWN, (pointer: Engine.Input.Pointer) => {
      if (hitTest(pointer) === null) this.highlightOpenLines();
    });
  }

  protected override renderHints(hints?: TableHints): void {
    this.hints = hints ?? { interactive: false, seat: 0, run: [] };
    // Hints can turn non-interactive while a sent line awaits its confirmation; its preview then
    // stays, and only a hover preview is removed.
    if (!this.hints.interactive && !this.sent) this.clearPending();
    this.drawGhosts();
  }

  protected async renderState(
    state: DotsBoxesState,
    animate: boolean,
    hints?: TableHints,
  ): Promise<void> {
    const { lastMove, lastClosed } = state;
    this.open = undrawnEdges(state);
    // Resets `sent` before the hints are applied, and `open` is already up to date, so the ghost
    // lines match the new state.
    this.clearPending();
    this.renderHints(hints);
    const fresh = new Set(animate ? lastClosed.map(cellKey) : []);
    const motions: Promise<unknown>[] = [];
    for (const line of LINES) {
      const drawer = drawerOf(state, line);
      const image = this.setLine(line, drawer === null ? null : seatOf(state, drawer));
      // The image is null if the line was already drawn, so rendering the same state again doesn't
      // repeat the animation.
      if (image && animate && lastMove && lineKey(line) === lineKey(lastMove)) {
        motions.push(this.grow(image));
      }
    }
    for (const box of BOX_SPOTS) {
      const owner = cellAt(state.boxes, box.row, box.col);
      const image = this.setClaim(box, owner === null ? null : seatOf(state, owner));
      if (image && fresh.has(cellKey(box))) motions.push(this.pop(image));
    }
    this.drawHalo(lastMove);
    // Old frames go at once, but new ones are drawn only after the motions, so that they don't
    // surround boxes still popping up.
    this.runFrames.clear();
    if (animate && lastMove) this.playLineSounds(lastClosed.length);
    await Promise.all(motions);
    if (state.phase !== FINISHED_PHASE) this.drawRun();
    else if (animate && state.endReason === "complete") this.liftClaims(state);
  }

  private grow(image: Image): Promise<boolean> {
    this.playSfx("sfx-line", VOLUMES.line);
    // Only the length is scaled. The texture is horizontal and turned afterwards, so this works
    // for vertical lines too.
    image.setScale(GROW.from, 1);
    return tweenTo(this, image, { scaleX: 1 }, { ms: GROW.ms, ease: GROW.ease });
  }

  private pop(image: Image): Promise<boolean> {
    // Invisible at first, because the motion starts only after its delay.
    image.setScale(POP.from).setAlpha(0);
    return tweenTo(this, image, { scaleX: 1, scaleY: 1, alpha: 1 }, POP);
  }

  private playLineSounds(closed: number): void {
    if (closed === 0) return;
    // The run already includes the boxes just closed. With 3 in the run and 1 closed, 2 came
    // before, so the sound is 200 cents higher. An empty run gives -1, which is raised to 0 below.
    const before = this.hints.run.length - closed;
    const cents = Math.min(Math.max(before, 0) * CENTS_PER_BOX, MAX_CENTS);
    const key = closed === 2 ? "sfx-chain" : "sfx-box";
    const delay = this.prefersStillness() ? 0 : POP.delay;
    this.time.delayedCall(delay, () => this.playSfx(key, VOLUMES.box, cents));
  }

  /** Raises the winner's boxes at the end of the game. */
  private liftClaims(state: DotsBoxesState): void {
    // Only a player's id is a number; a draw or a missing winner raises nothing.
    if (this.prefersStillness() || typeof state.winner !== "number") return;
    const winner = seatOf(state, state.winner);
    const images = [...this.claims.values()].filter(({ seat }) => seat === winner);
    const { scale, ...timing } = LIFT;
    // Thanks to `yoyo` the boxes return to their normal size.
    tweenTo(
      this,
      images.map(({ image }) => image),
      { scaleX: scale, scaleY: scale },
      { ...timing, yoyo: true },
    );
  }

  private drawGhosts(): void {
    const { interactive } = this.hints;
    const alpha = GHOST_ALPHA[this.nudged ? "highlighted" : interactive ? "open" : "idle"];
    this.ghosts.clear().lineStyle(GHOST.width, GHOST.color, alpha);
    for (const line of this.open) {
      const { x, y, width, height } = edgeRect(line);
      const across = line.orientation === "h";
      // Stops 14 units short of each dot: 96 / 2 - 14 = 34 on either side of the centre, so 68 in
      // all.
      const [dx, dy] = across ? [width / 2 - GHOST.gap, 0] : [0, height / 2 - GHOST.gap];
      this.ghosts.lineBetween(x - dx, y - dy, x + dx, y + dy);
    }
  }

  /** Briefly highlights the open lines after a tap that hit none of them. */
  private highlightOpenLines(): void {
    // Further taps during a highlight are ignored and don't prolong it.
    if (this.nudged || !this.hints.interactive) return;
    this.nudged = true;
    this.drawGhosts();
    this.time.delayedCall(HIGHLIGHT_MS, () => {
      this.nudged = false;
      this.drawGhosts();
    });
  }

  private drawHalo(lastMove: Line | null): void {
    this.halo.clear();
    if (!lastMove) return;
    const { x, y, width, height } = edgeRect(lastMove);
    const [w, h] = [width + 10, height + 10];
    this.halo.fillStyle(GOLD, 0.4).fillRoundedRect(x - w / 2, y - h / 2, w, h, 8);
  }

  /** Outlines the boxes of a turn that completed several. */
  private drawRun(): void {
    const { run } = this.hints;
    // A single box needs no frame.
    if (run.length < 2) return;
    this.runFrames.lineStyle(3.5, GOLD, 0.95);
    for (const box of run) {
      const { x, y } = boxCentre(box);
      this.runFrames.strokeRoundedRect(x - 37, y - 37, 74, 74, 8);
    }
  }

  private previewLine(line: Line | null): void {
    if (this.sent) return;
    if (line && this.hints.interactive) this.showLine(line, PREVIEW_ALPHA.hover);
    else this.preview.setVisible(false);
  }

  private showLine(line: Line, alpha: number): void {
    this.preview.setTexture(lineTexture(this.hints.seat)).setAlpha(alpha).setVisible(true);
    layOn(this.preview, line);
  }

  /** Returns the image if the line is new, otherwise null. */
  private setLine(line: Line, seat: SeatIndex | null): Image | null {
    return this.place(this.lines, lineKey(line), seat, () => {
      const image = this.add.image(0, 0, lineTexture(seat!)).setDepth(DEPTHS.lines);
      return layOn(image, line);
    });
  }

  private setClaim(box: Spot, seat: SeatIndex | null): Image | null {
    return this.place(this.claims, cellKey(box), seat, () => {
      const { x, y } = boxCentre(box);
      return this.add.image(x, y, claimTexture(seat!)).setDepth(DEPTHS.claims);
    });
  }

  /**
   * Brings one line or box to the wanted owner. The same owner changes nothing, a different one
   * replaces the image, and null removes it. `create` runs only with a seat, on which the callers'
   * `seat!` relies.
   */
  private place(
    drawn: Map<string, { seat: SeatIndex; image: Image }>,
    key: string,
    seat: SeatIndex | null,
    create: () => Image,
  ): Image | null {
    const old = drawn.get(key);
    // Seat 0 is a real owner, so the fallback to null must apply only to a missing entry; `||`
    // would treat seat 0 as undrawn.
    if ((old?.seat ?? null) === seat) return null;
    old?.image.destroy();
    drawn.delete(key);
    if (seat === null) return null;
    const image = create();
    drawn.set(key, { seat, image });
    return image;
  }
}

function layOn(image: Image, line: Line): Image {
  const { x, y } = edgeRect(line);
  return image.setPosition(x, y).setRotation(line.orientation === "h" ? 0 : Math.PI / 2);
}

const lineTexture = (seat: SeatIndex) => `dbx-line-${seat}`;
const claimTexture = (seat: SeatIndex) => `dbx-claim-${seat}`;

function lineKey({ orientation, row, col }: Line): string {
  return `${orientation}${row},${col}`;
}
