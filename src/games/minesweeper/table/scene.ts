/*
 * Draws the field as one image per cell and turns pointer input into cell numbers for the
 * handlers. `renderState` and `renderHints` store the latest hints, from which the cell pictures,
 * the hover mark and the input checks are derived. `renderState` also looks at the previous hints
 * to choose effects such as rings of opening cells or the final wave. `createBoard` has to run
 * first, because it creates the images and the press binding that rendering uses. During the final
 * wave, `hidden` keeps cells from being redrawn, and `waves` invalidates the timers of an
 * abandoned wave.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, type Point } from "@/runtime/grid/gridLayout";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import type { PressBinding } from "@/runtime/scene/heldPointer";
import { pulse, tweenTo, wait } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { CELLS, type Cell, type CellView, cellOf, ringDistance, SPOTS } from "../board";
import type { MinesweeperState } from "../state";
import { type CellLook, cellLook, type MinesweeperFinale, WAVE, waveReachesMs } from "./finale";
import { BOARD_SIZE, CELL_SIZE, GRID, PANEL } from "./layout";
import { paintBackground, paintCell, paintHover, paintPanel } from "./painting";
import { bindSweep, HOLD_MS } from "./press";

export interface FieldHints {
  /** Empty for spectators, who see all cells covered. */
  board: readonly CellView[];
  /** Tapped cells that are waiting for the server's answer. */
  sent: ReadonlySet<Cell>;
  canAct: boolean;
  /** A tap places a flag instead of opening the cell. */
  flagMode: boolean;
  /** The viewer is waiting for the end of a penalty. */
  recovering: boolean;
  /**
   * Null during the game. The change from null to a finale starts the uncovering wave if the
   * render is animated; otherwise the final field is drawn at once.
   */
  finale: MinesweeperFinale | null;
}

export interface FieldHandlers {
  onTap(cell: Cell): void;
  onFlag(cell: Cell): void;
  formatDigit(count: number): string;
}

type Image = Engine.GameObjects.Image;

/** From back to front. */
const DEPTHS = { background: 0, chart: 1, panel: 2, cells: 3, marks: 5 };

const CHART = { key: "ms-chart", width: BOARD_SIZE, height: 0.5625 * BOARD_SIZE };
const CHART_ALPHA = 0.58;
const HOLD_RING = { radius: 25, width: 4, color: 0xffd98a };
const PENALTY = { color: 0xff806d, wash: 0.12, frame: 0.68, width: 4 };
const SENT_ALPHA = 0.55;

const TAPPED = { from: 0.5, ms: 220 };
/**
 * Cells that open together are animated ring by ring; all rings from `mostRings` on start at the
 * same time.
 */
const OPENED = { from: 0.6, ms: 160, ringMs: 30, mostRings: 6 };
const UNCOVERED = { from: 0.55, ms: WAVE.popMs };
const FLAGGED = { scale: 1.09, ms: 120 };
const HIT = { alpha: 0.35, ms: 95, beats: 3, shakeMs: 260, shake: 0.008 };
const VOLUMES = { play: 0.42, hit: 0.65 };

export class MinesweeperBoardScene extends BoardScene<MinesweeperState, FieldHints> {
  private cells: Image[] = [];
  private hover!: Image;
  private ring!: Engine.GameObjects.Graphics;
  private penalty!: Engine.GameObjects.Graphics;
  private press!: PressBinding;
  private hints: FieldHints | null = null;
  private hovered: Cell | null = null;
  /** The flags at the moment when the game ended. */
  private flags: readonly Cell[] = [];
  /** Cells that the uncovering animation hasn't reached yet. */
  private readonly hidden = new Set<Cell>();
  /**
   * Identifies the current wave. A waiting `uncoverAfter` remembers the number and gives up if it
   * has changed.
   */
  private waves = 0;

  constructor(private readonly handlers: FieldHandlers) {
    super("minesweeper-board");
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const size = [BOARD_SIZE, BOARD_SIZE] as const;
    const background = ensureCanvasTexture(this, "ms-background", ...size, {
      paint: paintBackground,
    });
    const panel = ensureCanvasTexture(this, "ms-panel", ...size, { paint: paintPanel });
    this.add.image(half, half, background).setDepth(DEPTHS.background);
    this.add.image(half, half, panel).setDepth(DEPTHS.panel);
    // The images are in the order of SPOTS, so a cell's number is also its index in `cells`.
    this.cells = SPOTS.map((spot) => {
      const { x, y } = cellCentre(GRID, spot);
      return this.add.image(x, y, this.textureOf("covered", false)).setDepth(DEPTHS.cells);
    });
    const light = ensureCanvasTexture(this, "ms-hover", CELL_SIZE, CELL_SIZE, {
      paint: paintHover,
    });
    this.hover = this.add.image(0, 0, light).setDepth(DEPTHS.marks).setVisible(false);
    this.penalty = this.add.graphics().setDepth(DEPTHS.marks);
    const { radius, width, color } = HOLD_RING;
    this.ring = this.add.graphics().setDepth(DEPTHS.marks).setVisible(false);
    this.ring.lineStyle(width, color).strokeCircle(0, 0, radius);
    this.bindInput();
  }

  /** The background image is decorative, so the board appears without waiting for it. */
  protected override async onBoardReady(): Promise<void> {
    const address = `${this.sounds?.base}field-atmosphere.webp`;
    if (!(await loadPictures(this, [{ ...CHART, address, paint() {} }]))) return;
    const half = BOARD_SIZE / 2;
    this.add.image(half, half, CHART.key).setDepth(DEPTHS.chart).setAlpha(CHART_ALPHA);
  }

  protected override renderHints(hints?: FieldHints): void {
    if (!hints) return;
    this.hints = hints;
    const { board, canAct, recovering, finale } = hints;
    // Flags are recorded only before the end, because `lookOf` then needs those of the running
    // game. If the first render already has a finale, the list is empty and the board alone
    // decides.
    if (!finale) {
      this.endWave();
      this.flags = CELLS.filter((cell) => board[cell] === "flag");
    }
    if (!canAct) this.press.cancel();
    for (const cell of CELLS) if (!this.hidden.has(cell)) this.show(cell, this.lookOf(cell));
    // Checks the hovered cell again: it may have opened, or input may have been blocked, while the
    // pointer stood still.
    this.preview(this.hovered);
    this.penalty.clear();
    if (recovering) this.drawPenalty();
  }

  protected renderState(state: MinesweeperState, animate: boolean, hints?: FieldHints): void {
    const before = this.hints;
    const moves = animate && !this.prefersStillness();
    // Must come before `renderHints`: the cells have to be in `hidden` before the redraw, or the
    // mines would show at once and the wave would uncover what is already visible.
    if (moves && hints?.finale && !before?.finale) this.startWave(hints.finale);
    this.renderHints(hints);
    const { row, col, outcome } = state.lastMove ?? { row: null, col: null, outcome: null };
    if (!animate || row === null || col === null) return;
    const cell = cellOf({ row, col });
    if (outcome === "mine") this.explode(cell, moves);
    else if (outcome === "safe") this.open(cell, moves ? (before?.board ?? []) : null);
    else this.swell(cell, moves);
  }

  /** `before` is the previous board, or null to skip the animation. */
  private open(tapped: Cell, before: readonly CellView[] | null): void {
    this.playSfx("sfx-reveal", VOLUMES.play);
    if (!before) return;
    for (const cell of CELLS) {
      const wasClosed = typeof before[cell] !== "number";
      // Animates cells that turned from covered or flagged into a number. If there was no earlier
      // board, each numbered cell counts as new.
      if (!wasClosed || typeof this.hints!.board[cell] !== "number") continue;
      // The tapped cell starts at once, ring 2 after 60 ms, and rings 6 and 9 both after 180 ms,
      // so even a large opening ends after 340 ms.
      const rings = Math.min(ringDistance(tapped, cell), OPENED.mostRings);
      this.pop(cell, rings === 0 ? TAPPED : { ...OPENED, delay: rings * OPENED.ringMs });
    }
  }

  private swell(cell: Cell, moves: boolean): void {
    this.playSfx("sfx-flag", VOLUMES.play);
    if (!moves) return;
    const { scale, ms } = FLAGGED;
    const image = this.atRest(cell);
    void tweenTo(this, image, { scale }, { ms, ease: "Sine.easeOut", yoyo: true });
  }

  private explode(cell: Cell, moves: boolean): void {
    this.playSfx("sfx-deny", VOLUMES.hit);
    if (!moves) return;
    const { alpha, ms, beats, shakeMs, shake } = HIT;
    pulse(this, this.atRest(cell), { alpha }, { ms, beats });
    this.cameras.main.shake(shakeMs, shake);
  }

  private pop(cell: Cell, { from, ms, delay = 0 }: { from: number; ms: number; delay?: number }) {
    const image = this.atRest(cell).setScale(from);
    void tweenTo(this, image, { scale: 1 }, { ms, delay, ease: "Back.easeOut" });
  }

  /** Returns the cell's image after stopping its animations. */
  private atRest(cell: Cell): Image {
    const image = this.cells[cell]!;
    // A stopped tween leaves the image partly scaled or faded. Without the reset, quick repeats
    // would start from there, and a swell would return to the wrong size.
    this.tweens.killTweensOf(image);
    return image.setScale(1).setAlpha(1);
  }

  /** Uncovers the mines ring by ring. Exploded mines are already visible. */
  private startWave(finale: MinesweeperFinale): void {
    for (const cell of CELLS) {
      // Asks how the cell would look at the end if it had stayed covered. If the answer is still
      // `covered`, there is nothing to uncover, unless a flag stood there without a mine.
      const look = cellLook(cell, "covered", finale);
      const isWrongFlag = this.flags.includes(cell) && !finale.mines.includes(cell);
      if (look === "mine" || (look === "covered" && !isWrongFlag)) continue;
      this.hidden.add(cell);
      void this.uncoverAfter(waveReachesMs(finale, cell), cell);
    }
  }

  private async uncoverAfter(ms: number, cell: Cell): Promise<void> {
    const wave = this.waves;
    // The wait isn't cancelled when a wave is abandoned, so this check keeps an old wave from
    // uncovering cells in a new game.
    if (!(await wait(this, ms)) || wave !== this.waves) return;
    this.hidden.delete(cell);
    this.show(cell, this.lookOf(cell));
    this.pop(cell, UNCOVERED);
  }

  /**
   * Runs at each render without a finale. Emptying `hidden` lets that same render redraw the cells
   * that were still waiting.
   */
  private endWave(): void {
    this.waves += 1;
    this.hidden.clear();
  }

  private lookOf(cell: Cell): CellLook {
    const { board, finale } = this.hints!;
    // A flag from the end of the game outranks the board, so that `cellLook` can judge it against
    // the mines. A spectator's empty board gives undefined, which is treated as covered.
    const view = finale && this.flags.includes(cell) ? "flag" : (board[cell] ?? "covered");
    return cellLook(cell, view, finale);
  }

  private show(cell: Cell, look: CellLook): void {
    const image = this.cells[cell]!;
    image.setTexture(this.textureOf(look, this.hints?.flagMode === true));
    image.setAlpha(this.hints?.sent.has(cell) ? SENT_ALPHA : 1);
  }

  private textureOf(look: CellLook, flagMode: boolean): string {
    // An open 3 has the key `ms-cell-3-false` in both modes, while a covered cell changes to
    // `ms-cell-covered-true` in flag mode. Whatever alters the painting must be part of the key,
    // or different looks would share a texture.
    const marks = flagMode && (look === "covered" || look === "flag");
    const digit = typeof look === "number" ? this.handlers.formatDigit(look) : "";
    return ensureCanvasTexture(this, `ms-cell-${look}-${marks}`, CELL_SIZE, CELL_SIZE, {
      paint: (context) => paintCell(context, look, marks, digit),
    });
  }

  private drawPenalty(): void {
    const { x, y, size, radius } = PANEL;
    const { color, wash, frame, width } = PENALTY;
    this.penalty.fillStyle(color, wash).fillRoundedRect(x, y, size, size, radius);
    // A stroke lies half on each side of its path. With width 4, the frame moves in by 2 and is 4
    // smaller, so its outer edge meets the edge of the fill.
    const inner = size - width;
    const edge = [x + width / 2, y + width / 2, inner, inner, radius - 1] as const;
    this.penalty.lineStyle(width, color, frame).strokeRoundedRect(...edge);
  }

  private bindInput(): void {
    const { onTap, onFlag } = this.handlers;
    const hitTest = (point: Point) => this.playableAt(point);
    this.press = bindSweep(this, { hitTest, onTap, onFlag, onHold: (cell) => this.hold(cell) });
    const { POINTER_MOVE, GAME_OUT } = GameEngine.Input.Events;
    this.input.on(POINTER_MOVE, (pointer: Engine.Input.Pointer) => {
      if (!pointer.isDown) this.preview(hitTest(pointer));
    });
    this.input.on(GAME_OUT, () => this.preview(null));
  }

  private playableAt(point: Point): Cell | null {
    const spot = cellAtPoint(GRID, point);
    // Cell 0 is valid but falsy, so the next line compares with null.
    const cell = spot && cellOf(spot);
    return cell !== null && this.isPlayable(cell) ? cell : null;
  }

  private isPlayable(cell: Cell): boolean {
    const { canAct, board } = this.hints ?? {};
    // Before the first hints `canAct` is undefined, so nothing is playable and the board isn't
    // read.
    return canAct === true && (board![cell] === "covered" || board![cell] === "flag");
  }

  private preview(cell: Cell | null): void {
    this.hovered = cell !== null && this.isPlayable(cell) ? cell : null;
    this.hover.setVisible(this.hovered !== null);
    if (this.hovered !== null) this.place(this.hover, this.hovered);
  }

  /** Draws a ring that closes during a long press; the flag is placed when it is complete. */
  private hold(cell: Cell | null): void {
    this.tweens.killTweensOf(this.ring);
    this.ring.setVisible(cell !== null && !this.prefersStillness());
    if (cell === null) return;
    this.place(this.ring, cell);
    // The circle is complete from the start; what grows during HOLD_MS is its opacity.
    this.ring.setAlpha(0);
    void tweenTo(this, this.ring, { alpha: 1 }, { ms: HOLD_MS, ease: "Linear" });
  }

  private place(mark: Image | Engine.GameObjects.Graphics, cell: Cell): void {
    const { x, y } = cellCentre(GRID, SPOTS[cell]!);
    mark.setPosition(x, y);
  }
}
