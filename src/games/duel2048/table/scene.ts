import type { Engine } from "@/runtime/engine/engine";
import { type Direction, STEPS } from "@/runtime/grid/directions";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { bindSwipes } from "@/runtime/scene/swipes";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import {
  type Board,
  CELLS,
  emptyBoard,
  isSameBoard,
  slideMoves,
  spawnIndexOf,
  type TileMove,
} from "../board";
import type { Duel2048State } from "../state";
import { BOARD_SIZE, CELL, cellCentre, TILE } from "./layout";
import { paintBoard, paintRing, paintTile } from "./painting";

const SLIDE = { ms: 170, ease: "Cubic.easeOut" };
const MERGE = { from: 1.14, ms: 180, ease: "Back.easeOut" };
const SPAWN = { from: 0.2, ms: 180, ease: "Sine.easeOut" };
const APPEAR = { from: 0.82, ms: 210, ease: "Back.easeOut" };
const RING = { scale: 1.25, ms: 360, ease: "Cubic.easeOut" };
const SPARKS = [GAME_COLORS.brass, GAME_COLORS.textHi].map(hexColorToInt);
const NUDGE = { reach: 8, ms: 70, ease: "Sine.easeOut", yoyo: true };
const DEPTHS = { tiles: 1, sliding: 2, ring: 3 };
const VOLUME = 0.48;

type Image = Engine.GameObjects.Image;

export interface BoardOptions {
  onSwipe(direction: Direction): void;
  label(value: number): string;
  /** The smallest merged tile that gets a ring. */
  bigMerge: number;
}

/**
 * A player's board. Slides are animated as soon as they are made, and a new slide ends the
 * animation of the previous one.
 */
export class Duel2048BoardScene extends BoardScene<Duel2048State> {
  /** The resting tiles, one for each cell. */
  private tiles: Image[] = [];
  private sliding: Image[] = [];
  private ring!: Image;
  private shown: Board = emptyBoard();
  /** The board shows a slide that isn't confirmed yet. */
  private isAhead = false;
  /** The cell of the tile that appears after the current slide. */
  private spawnCell: number | null = null;
  /** Counts the slides, so that an interrupted one can detect it. */
  private slides = 0;
  private isSliding = false;

  constructor(private readonly options: BoardOptions) {
    super("duel2048-board");
  }

  protected createBoard(): void {
    const frame = ensureCanvasTexture(this, "d48-frame", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, frame);
    this.tiles = Array.from({ length: CELLS }, () => this.addTile(DEPTHS.tiles));
    const ring = ensureCanvasTexture(this, "d48-ring", CELL, CELL, { paint: paintRing });
    this.ring = this.add.image(0, 0, ring).setDepth(DEPTHS.ring).setVisible(false);
    bindSwipes(this, { turn: this.options.onSwipe });
    this.input.setDefaultCursor("grab");
  }

  private addTile(depth: number): Image {
    const tile = this.add.image(0, 0, this.textureOf(2)).setDepth(depth).setVisible(false);
    // The tile's edge and shadow are below its cell, so the origin isn't the texture's centre.
    return tile.setOrigin(0.5, CELL / 2 / TILE.height);
  }

  private textureOf(value: number): string {
    const label = this.options.label(value);
    const paint = (context: CanvasRenderingContext2D) => paintTile(context, value, label);
    return ensureCanvasTexture(this, `d48-tile-${label}`, TILE.width, TILE.height, { paint });
  }

  protected renderState({ privateBoard, lastMove, myPlayer }: Duel2048State, moved: boolean): void {
    const board = privateBoard.length === CELLS ? privateBoard : emptyBoard();
    if (this.isAhead) {
      this.isAhead = false;
      this.confirm(board);
    } else if (moved && lastMove?.type === "slide" && lastMove.player === myPlayer) {
      const { direction, merges = 0, spawnedAt = null } = lastMove;
      this.slideTiles(this.shown, board, direction!, merges, spawnedAt);
    } else if (!isSameBoard(board, this.shown)) {
      // Unchanged tiles aren't touched, because they may be moving when the opponent's slide
      // arrives.
      this.snap(board, moved);
    }
  }

  /** Shows the player's slide before the referee answers. The new tile isn't known yet. */
  preview(from: Board, board: Board, direction: Direction, merges: number): void {
    if (!this.isReady) return;
    this.isAhead = true;
    this.slideTiles(from, board, direction, merges, null);
  }

  /** The slide was rejected. */
  override clearPending(): void {
    if (!this.isAhead) return;
    this.isAhead = false;
    this.snap(this.shownState?.privateBoard ?? emptyBoard(), false);
  }

  /** Adds the new tile to a slide that is already shown. */
  private confirm(board: Board): void {
    const cell = spawnIndexOf(this.shown, board);
    if (cell === null) {
      this.snap(board, false);
      return;
    }
    this.shown = board;
    this.paint(cell, board[cell]!);
    if (this.isSliding) {
      this.tiles[cell]!.setVisible(false);
      this.spawnCell = cell;
    } else {
      this.pop(cell);
    }
  }

  private slideTiles(
    from: Board,
    to: Board,
    direction: Direction,
    merges: number,
    spawnCell: number | null,
  ): void {
    this.playSfx(merges > 0 ? "sfx-merge" : "sfx-slide", VOLUME);
    this.snap(to, false);
    if (this.prefersStillness()) return;
    const moves = slideMoves(from, direction);
    for (const tile of this.tiles) tile.setVisible(false);
    this.spawnCell = spawnCell;
    void this.run(moves);
  }

  private async run(moves: readonly TileMove[]): Promise<void> {
    this.slides += 1;
    const slide = this.slides;
    this.isSliding = true;
    const arrivals = moves.map(({ from, to, value }, index) => {
      this.sliding[index] ??= this.addTile(DEPTHS.sliding);
      const tile = this.sliding[index];
      const { x, y } = cellCentre(from);
      tile.setTexture(this.textureOf(value)).setPosition(x, y).setVisible(true);
      return tweenTo(this, tile, cellCentre(to), SLIDE);
    });
    await Promise.all(arrivals);
    if (slide !== this.slides || !this.isSliding) return;
    this.isSliding = false;
    for (const tile of this.sliding) tile.setVisible(false);
    for (const [cell, value] of this.shown.entries()) this.tiles[cell]!.setVisible(value > 0);
    this.landMerges(moves);
    if (this.spawnCell !== null) this.pop(this.spawnCell);
    this.spawnCell = null;
  }

  /**
   * Merged tiles grow for a moment. The largest one gets a ring and sparks, if it is big enough.
   */
  private landMerges(moves: readonly TileMove[]): void {
    const merged = moves.flatMap(({ to }, index) => (to === moves[index - 1]?.to ? [to] : []));
    for (const cell of merged) this.grow(this.tiles[cell]!, MERGE);
    const values = merged.map((cell) => this.shown[cell]!);
    const largest = Math.max(0, ...values);
    if (largest < this.options.bigMerge) return;
    const { x, y } = cellCentre(merged[values.indexOf(largest)]!);
    this.ring.setPosition(x, y).setScale(1).setAlpha(1).setVisible(true);
    const { scale, ...timing } = RING;
    void tweenTo(this, this.ring, { scale, alpha: 0 }, timing);
    void burst(this, { x, y }, { colors: SPARKS, depth: DEPTHS.ring, reach: CELL });
  }

  private pop(cell: number): void {
    const tile = this.tiles[cell]!.setVisible(true);
    this.grow(tile, SPAWN);
  }

  private grow(tile: Image, { from, ...timing }: typeof SPAWN): void {
    this.tweens.killTweensOf(tile);
    tile.setScale(from);
    void tweenTo(this, tile, { scale: 1 }, timing);
  }

  /** Shows a board without a slide. With `animate`, new tiles grow into place. */
  private snap(board: Board, animate: boolean): void {
    this.stopMotion();
    const before = this.shown;
    this.shown = [...board];
    for (const [cell, value] of board.entries()) {
      this.paint(cell, value);
      if (animate && value > 0 && value !== before[cell]) this.grow(this.tiles[cell]!, APPEAR);
    }
  }

  private paint(cell: number, value: number): void {
    const tile = this.tiles[cell]!.setVisible(value > 0);
    if (value > 0) tile.setTexture(this.textureOf(value));
  }

  nudge(direction: Direction): void {
    if (!this.isReady || this.isSliding) return;
    this.stopMotion();
    const { reach, ...timing } = NUDGE;
    for (const tile of this.tiles.filter(({ visible }) => visible)) {
      const x = tile.x + reach * STEPS[direction].x;
      const y = tile.y + reach * STEPS[direction].y;
      void tweenTo(this, tile, { x, y }, timing);
    }
  }

  private stopMotion(): void {
    this.isSliding = false;
    this.spawnCell = null;
    this.tweens.killTweensOf([...this.tiles, ...this.sliding, this.ring]);
    this.ring.setVisible(false);
    for (const tile of this.sliding) tile.setVisible(false);
    for (const [cell, tile] of this.tiles.entries()) {
      const { x, y } = cellCentre(cell);
      tile.setPosition(x, y).setScale(1);
    }
  }
}
