import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, cellRect, type GridLayout } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot, spotsOf } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { meansPlace } from "@/runtime/scene/fingertip";
import { tweenTo } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import type { Cell } from "../pieces";
import type { CornersState } from "../rules";
import { BOARD_SIZE, gridOf } from "./layout";
import { paintBoard, paintTile } from "./painting";
import type { CornersGhost } from "./selection";

export interface CornersHints {
  /** The player at this device may place a piece now. */
  interactive: boolean;
  /** Gives previews their colour. */
  seat: number;
  anchors: readonly Cell[];
  ghost: CornersGhost | null;
  /** A placement that awaits confirmation. */
  submitted: CornersGhost | null;
}

/** Back to front. */
const DEPTHS = { board: 0, tiles: 2, overlay: 3, glow: 4 };

const LANDING = { from: 1.35, ms: 170, each: 30, ease: "Back.easeOut" };
const GLOW = { alpha: 0.55, ms: 320, ease: "Sine.easeOut" };
const PLACE_VOLUME = 0.5;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;
type Pointer = Engine.Input.Pointer;

const NO_HINTS: CornersHints = {
  interactive: false,
  seat: 0,
  anchors: [],
  ghost: null,
  submitted: null,
};

/**
 * Squares are too small to hit reliably, so the first tap shows a preview and the second places it.
 */
export class CornersScene extends BoardScene<CornersState, CornersHints> {
  private grid: GridLayout | null = null;
  private boardImage: Image | null = null;
  /** The current press has placed a piece, and must not preview the next player's piece. */
  private hasPlaced = false;
  private readonly tiles = new Map<string, { seat: number; image: Image }>();
  private marks!: Graphics;
  private overlay!: Graphics;
  private glow!: Graphics;
  private hover: string | null = null;
  /** Square of the current preview. */
  private previewed: Spot | null = null;

  constructor(
    /** Returns true if the tap has placed a piece. */
    private readonly onCellTap: (cell: Cell) => boolean,
    private readonly onCellHover: (cell: Cell | null) => void,
  ) {
    super("corners-board");
  }

  protected createBoard(): void {
    this.marks = this.add.graphics().setDepth(DEPTHS.tiles);
    this.overlay = this.add.graphics().setDepth(DEPTHS.overlay);
    this.glow = this.add.graphics().setDepth(DEPTHS.glow);
    const { POINTER_DOWN, POINTER_MOVE, GAME_OUT } = GameEngine.Input.Events;
    this.input.on(POINTER_DOWN, (pointer: Pointer) => {
      if (pointer.button > 0) return;
      const spot = this.spotUnder(pointer);
      this.hover = spot && cellKey(spot);
      this.hasPlaced = spot !== null && this.onCellTap([spot.row, spot.col]);
    });
    this.input.on(POINTER_MOVE, (pointer: Pointer) => {
      if (!pointer.isDown || !this.hasPlaced) this.hoverOver(this.spotUnder(pointer));
    });
    // Lifting a finger also fires this event, but the preview must stay for the second tap.
    this.input.on(GAME_OUT, () => {
      if (!this.input.activePointer.wasTouch) this.hoverOver(null);
    });
  }

  protected override renderHints(hints: CornersHints = NO_HINTS): void {
    const { grid } = this;
    if (!grid) return;
    const color = hexColorToInt(SEAT_PALETTE[hints.seat]!.color);
    const origin = hints.interactive && hints.ghost?.origin;
    this.previewed = origin ? { row: origin[0], col: origin[1] } : null;
    this.overlay.clear();
    if (hints.submitted) this.drawCells(hints.submitted.cells, color, 0.3);
    if (!hints.interactive) return;
    this.overlay.fillStyle(color, 1);
    for (const [row, col] of hints.anchors) {
      const { x, y } = cellCentre(grid, { row, col });
      this.overlay.fillCircle(x, y, Math.max(3, grid.cell / 7));
    }
    const { ghost } = hints;
    if (!ghost) return;
    if (ghost.fault === null) this.drawCells(ghost.cells, color, 0.55);
    else this.drawCells(ghost.cells, hexColorToInt(GAME_COLORS.danger), 0.4);
  }

  protected async renderState(
    state: CornersState,
    animate: boolean,
    hints?: CornersHints,
  ): Promise<void> {
    const grid = this.grid?.rows === state.size ? this.grid : this.drawBoard(state.size);
    this.drawStarts(state, grid);
    this.syncTiles(state, grid);
    this.renderHints(hints);
    this.glow.clear();
    const { lastMove } = state;
    if (!lastMove) return;
    this.drawGlow(lastMove.cells, grid);
    if (!animate) return;
    this.playSfx("sfx-place", PLACE_VOLUME);
    const landings = lastMove.cells.map((cell, index) => this.land(cell, index * LANDING.each));
    this.glow.setAlpha(1);
    await Promise.all([...landings, tweenTo(this, this.glow, { alpha: GLOW.alpha }, GLOW)]);
  }

  private drawBoard(size: number): GridLayout {
    const grid = gridOf(size);
    const half = BOARD_SIZE / 2;
    const key = ensureCanvasTexture(this, `corners-board-${size}`, BOARD_SIZE, BOARD_SIZE, {
      paint: (context) => paintBoard(context, grid),
    });
    this.boardImage?.destroy();
    this.boardImage = this.add.image(half, half, key).setDepth(DEPTHS.board);
    for (const { image } of this.tiles.values()) image.destroy();
    this.tiles.clear();
    this.grid = grid;
    return grid;
  }

  /** Rings the start squares that are still free. */
  private drawStarts({ starts, board }: CornersState, grid: GridLayout): void {
    this.marks.clear();
    for (const [seat, [row, col]] of starts.entries()) {
      if (board[row]![col] !== null) continue;
      const color = hexColorToInt(SEAT_PALETTE[seat]!.color);
      const { x, y } = cellCentre(grid, { row, col });
      this.marks.lineStyle(3, color, 0.9).strokeCircle(x, y, 0.32 * grid.cell);
      this.marks.fillStyle(color, 0.45).fillCircle(x, y, 0.15 * grid.cell);
    }
  }

  private syncTiles({ board, size }: CornersState, grid: GridLayout): void {
    for (const spot of spotsOf(size, size)) {
      const seat = board[spot.row]![spot.col]!;
      const key = cellKey(spot);
      const drawn = this.tiles.get(key);
      if ((drawn?.seat ?? null) === seat) continue;
      drawn?.image.destroy();
      this.tiles.delete(key);
      if (seat === null) continue;
      const { cell } = grid;
      const texture = ensureCanvasTexture(this, `corners-tile-${size}-${seat}`, cell, cell, {
        paint: (context) => paintTile(context, seat, cell),
      });
      const { x, y } = cellCentre(grid, spot);
      this.tiles.set(key, { seat, image: this.add.image(x, y, texture).setDepth(DEPTHS.tiles) });
    }
  }

  private drawGlow(cells: readonly Cell[], grid: GridLayout): void {
    this.glow.setAlpha(GLOW.alpha).lineStyle(2.5, hexColorToInt(GAME_COLORS.textHi), 0.9);
    for (const [row, col] of cells) {
      const { x, y, width } = cellRect(grid, { row, col });
      const radius = Math.max(3, width / 6);
      this.glow.strokeRoundedRect(x + 1.5, y + 1.5, width - 3, width - 3, radius);
    }
  }

  private land([row, col]: Cell, delay: number): Promise<boolean> {
    const { image } = this.tiles.get(cellKey({ row, col }))!;
    image.setScale(LANDING.from).setAlpha(0);
    return tweenTo(this, image, { scaleX: 1, scaleY: 1, alpha: 1 }, { ...LANDING, delay });
  }

  /** Cells outside the board get a fainter outline. */
  private drawCells(cells: readonly Cell[], color: number, alpha: number): void {
    const grid = this.grid!;
    const radius = Math.max(3, grid.cell / 6);
    for (const [row, col] of cells) {
      const { x, y, width } = cellRect(grid, { row, col });
      const inside = row >= 0 && col >= 0 && row < grid.rows && col < grid.cols;
      const box = [x + 2, y + 2, width - 4, width - 4, radius] as const;
      this.overlay.fillStyle(color, alpha).fillRoundedRect(...box);
      this.overlay.lineStyle(2, color, inside ? 0.95 : 0.4).strokeRoundedRect(...box);
    }
  }

  private spotUnder(pointer: Pointer): Spot | null {
    const { grid, previewed } = this;
    if (!grid) return null;
    const confirms = previewed && meansPlace(this, pointer, cellCentre(grid, previewed));
    return confirms ? previewed : cellAtPoint(grid, pointer);
  }

  private hoverOver(spot: Spot | null): void {
    const key = spot && cellKey(spot);
    if (key === this.hover) return;
    this.hover = key;
    this.onCellHover(spot && [spot.row, spot.col]);
  }
}
