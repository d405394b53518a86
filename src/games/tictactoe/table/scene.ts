/*
 * Shows the game state as images on the board and reports tapped cells. `createBoard` prepares the
 * textures and two reusable images; after that, each `renderState` compares the state with `marks`
 * and touches only the cells that differ. The hover preview and the sent move share one ghost
 * image, and `pendingCell` keeps the preview from taking it over while a move is under way. Taps
 * go straight to `onCellTap`, and the next rendered state ends the pending move.
 */
import { lateModule } from "@/core/defer/lateModule";
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre } from "@/runtime/grid/gridLayout";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { SPOTS } from "../board";
import { type Mark, markOfPlayer, markOnTurn } from "../marks";
import type { TicTacToeState } from "../rules";
import { BOARD_SIZE, CELL_SIZE, GRID } from "./layout";
import { paintBoard, paintLastMove, paintMark } from "./painting";
import type { WinningLine } from "./winningLine";

/** Loaded after the board, because it is needed only at the end of a game. */
const winningLines = lateModule(() => import("./winningLine"));

/** From back to front. */
const DEPTHS = { board: 0, litCells: 1, lastMove: 2, ghost: 3, marks: 4, line: 6 };

const GHOST = { scale: 0.9, hoverAlpha: 0.3, sentAlpha: 0.55 };
const LANDING_SCALE = 0.3;
/**
 * This ease overshoots its target, so the mark grows slightly past full size before it settles.
 */
const LANDING = { ms: 240, ease: "Back.easeOut" };
const LEAP_SCALE = 1.15;
/**
 * `yoyo` plays the tween backwards as well, which returns the mark to its former scale.
 */
const LEAP = { ms: 140, ease: "Sine.easeOut", yoyo: true };
const PLACE_VOLUME = 0.5;

type Image = Engine.GameObjects.Image;

/** The hint passed with each state says whether the viewer can move now. */
export class TicTacToeScene extends BoardScene<TicTacToeState, boolean> {
  /**
   * Records what is on the board now, by `cellKey`. It must change together with the images,
   * because `setMark` compares with it and `leap` finds its image here.
   */
  private readonly marks = new Map<string, { mark: Mark; image: Image }>();
  private ghost!: Image;
  private lastMove!: Image;
  private winningLine: WinningLine | null = null;
  /** The cell of the move that was sent. */
  private pendingCell: Spot | null = null;
  /**
   * Restricts only the preview. Taps are passed on without consulting it, so the receiver has to
   * judge whether a move is legal.
   */
  private legalCells = new Set<string>();
  /** Whether the viewer can move now. */
  private interactive = false;
  private nextMark: Mark = "x";

  constructor(private readonly onCellTap: (spot: Spot) => void) {
    super("ttt-board");
  }

  /** Shows the sent move until the server answers. */
  showPending(spot: Spot): void {
    // The ghost is made in `createBoard`, so there is nothing to show before the scene is ready.
    if (!this.isReady) return;
    this.pendingCell = spot;
    this.showGhost(spot, GHOST.sentAlpha);
  }

  override clearPending(): void {
    this.pendingCell = null;
    // This can run before `createBoard` has made the ghost, hence the `?.`.
    this.ghost?.setVisible(false);
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const board = ensureCanvasTexture(this, "ttt-board", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    // Images are positioned by their centre, so half the board size makes the board fill the scene
    // from the origin.
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    for (const mark of ["x", "o"] as const) {
      this.paintCell(inked(mark), (context) => paintMark(context, mark));
      // Starts empty. `land` repaints this texture frame by frame, which leaves the finished
      // marks, drawn from `inked`, untouched.
      this.paintCell(drawing(mark), () => {});
    }
    const frame = this.paintCell("ttt-last", paintLastMove);
    this.lastMove = this.add.image(0, 0, frame).setDepth(DEPTHS.lastMove).setVisible(false);
    this.ghost = this.add.image(0, 0, inked("x")).setDepth(DEPTHS.ghost).setVisible(false);
    this.ghost.setScale(GHOST.scale);
    bindBoardInput<Spot>(this, {
      hitTest: (point) => cellAtPoint(GRID, point),
      onPreview: (spot) => this.preview(spot),
      onTap: this.onCellTap,
    });
  }

  protected override renderHints(interactive = false): void {
    // A missing hint counts as false, so no preview appears until a state says that the viewer can
    // move.
    this.interactive = interactive;
  }

  protected renderState(state: TicTacToeState, animate: boolean, interactive?: boolean): void {
    const { board, lastMove, winningCells } = state;
    // Falls back to X when no mark is on turn, so that the ghost has a valid texture key.
    this.nextMark = markOnTurn(state) ?? "x";
    this.legalCells = new Set(state.legalMoves.map(cellKey));
    this.renderHints(interactive);
    for (const spot of SPOTS) {
      const player = cellAt(board, spot.row, spot.col);
      // True for the cell of the last move at most. Other marks that are new in the same state
      // appear finished and without a sound.
      const placed = animate && lastMove !== null && cellKey(lastMove) === cellKey(spot);
      this.setMark(spot, player === null ? null : markOfPlayer(state, player), placed);
    }
    // Once there is a winning line, it replaces the frame around the last move.
    const framed = lastMove !== null && winningCells.length === 0;
    if (framed) this.moveTo(this.lastMove, lastMove);
    this.lastMove.setVisible(framed);
    if (winningCells.length > 0) this.drawLine(winningCells, lastMove, animate);
    else this.winningLine?.show([], null, false);
    // Any rendered state ends the pending move, whether or not it contains that move.
    this.clearPending();
  }

  /** Previews the mark in a legal cell. A move already sent keeps its preview. */
  private preview(spot: Spot | null): void {
    if (this.pendingCell) return;
    if (spot && this.interactive && this.legalCells.has(cellKey(spot)))
      this.showGhost(spot, GHOST.hoverAlpha);
    else this.ghost.setVisible(false);
  }

  private showGhost(spot: Spot, alpha: number): void {
    this.moveTo(this.ghost, spot).setTexture(inked(this.nextMark)).setAlpha(alpha).setVisible(true);
  }

  /** Replaces the mark's image if it has changed. */
  private setMark(spot: Spot, mark: Mark | null, placed: boolean): void {
    const key = cellKey(spot);
    const drawn = this.marks.get(key);
    // An empty cell compares as null on both sides. Returning here for unchanged cells also lets a
    // landing that is still running continue when another state arrives.
    if ((drawn?.mark ?? null) === mark) return;
    if (drawn) {
      // A landing may still be running, and its tween must not go on changing a destroyed image.
      this.tweens.killTweensOf(drawn.image);
      drawn.image.destroy();
      this.marks.delete(key);
    }
    if (!mark) return;
    const image = this.moveTo(this.add.image(0, 0, inked(mark)), spot).setDepth(DEPTHS.marks);
    this.marks.set(key, { mark, image });
    if (!placed) return;
    this.playSfx("sfx-place", PLACE_VOLUME);
    this.land(image, mark);
  }

  /** Draws the mark stroke by stroke. */
  private async land(image: Image, mark: Mark): Promise<void> {
    const onFrame = (drawn: number) =>
      repaintCanvasTexture(this, drawing(mark), (context) => paintMark(context, mark, drawn));
    // The texture is shared by all landings of this mark, so it is set back to the start before
    // the image switches to it.
    onFrame(0);
    image.setTexture(drawing(mark)).setScale(LANDING_SCALE);
    const landed = await tweenTo(this, image, { scale: 1 }, { ...LANDING, onFrame });
    // Releases the shared texture, so that the next landing of this mark does not redraw this one.
    // If the tween did not finish, the image may already be destroyed and is left alone.
    if (landed) image.setTexture(inked(mark));
  }

  private drawLine(cells: readonly Spot[], lastMove: Spot | null, animate: boolean): void {
    winningLines.use(({ createWinningLine }) => {
      // The scene may have been closed while the module was loading.
      if (!this.sys.game) return;
      // Created at the first win and then kept; `renderState` empties it with `show([], null,
      // false)` when a state has no winning cells.
      this.winningLine ??= createWinningLine(this, {
        depths: { cells: DEPTHS.litCells, line: DEPTHS.line },
        onReach: (spot) => this.leap(spot),
      });
      this.winningLine.show(cells, lastMove, animate);
    });
  }

  private leap(spot: Spot): void {
    const image = this.marks.get(cellKey(spot))?.image;
    // The cell may hold no image by the time the line reaches it.
    if (image) tweenTo(this, image, { scale: LEAP_SCALE }, LEAP);
  }

  private moveTo(image: Image, spot: Spot): Image {
    const { x, y } = cellCentre(GRID, spot);
    return image.setPosition(x, y);
  }

  private paintCell(key: string, paint: (context: CanvasRenderingContext2D) => void): string {
    return ensureCanvasTexture(this, key, CELL_SIZE, CELL_SIZE, { paint });
  }
}

/** Texture keys for finished marks, and for the one being drawn. */
const inked = (mark: Mark) => `ttt-${mark}`;
const drawing = (mark: Mark) => `ttt-${mark}-drawing`;
