/*
 * Draws the Othello board and keeps it in step with the game state. `renderState` compares the
 * discs on screen with the new board and animates only the squares that differ. Pointer input
 * previews legal moves from the offered placements, and a tap goes out through a callback. After a
 * move is sent, a ghost disc stays on its square and blocks new previews until the pending move is
 * cleared, which each new state does.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, cellRect } from "@/runtime/grid/gridLayout";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { floatText } from "@/runtime/scene/floatText";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { type Placement, SPOTS } from "../board";
import type { OthelloState } from "../rules";
import { colorOf, colorOnTurn, DISC_COLORS, type DiscColor } from "./discs";
import { BOARD_SIZE, CELL_SIZE, GRID } from "./layout";
import { HIGHLIGHT, LAST_MOVE, paintBoard, paintDisc, paintLegal } from "./painting";

/** Inset of the frame around a pressed square. */
const FRAME_INSET = 3;
/**
 * Last-move marks lie under the discs, while the preview lies above them, because it draws dots on
 * the discs that would flip.
 */
const DEPTHS = { board: 0, lastMove: 1, legal: 2, discs: 3, preview: 4, count: 6 };

/** This colour is readable on white and on black discs. */
const COUNT = { size: 36, color: "#ffd76a" };
const GHOST = { scale: 0.82, hoverAlpha: 0.45, sentAlpha: 0.5 };
const LANDING = { ms: 260, ease: "Back.easeOut", scale: 0.25, alpha: 0.4 };
/**
 * A whole flip takes 260 ms, as long as the landing of a new disc.
 */
const HALF_FLIP_MS = 130;
/** Discs flip in rings around the new disc; the sounds of outer rings are later and quieter. */
const RING = { delayMs: 45, heard: 4, volume: 0.42, fading: 0.07 };
const PLACE_VOLUME = 0.5;
const LEGAL_PULSE = { alpha: 0.8, ms: 750 };
/**
 * About 28 units against a disc radius of 25.6, so the ring stays visible around the disc.
 */
const RING_RADIUS = 0.44 * CELL_SIZE;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

export class OthelloScene extends BoardScene<OthelloState, readonly Placement[]> {
  /**
   * One entry for each occupied square, by cell key. The colour is the one the disc has or is
   * turning to.
   */
  private readonly discs = new Map<string, { color: DiscColor; image: Image }>();
  private lastMarks!: Graphics;
  private legalMarks!: Engine.GameObjects.Container;
  private previewMarks!: Graphics;
  private ghost!: Image;
  /**
   * Does nothing at first, so it can be called before any pulse has started.
   */
  private stopPulse = () => {};
  /** The square of the move that was sent. */
  private pendingSpot: Spot | null = null;
  /**
   * The legal moves by cell key, each with the discs it would flip.
   */
  private offered = new Map<string, Placement>();
  /**
   * The colour of the side to move, used for the ghost and the preview. Null after the end, when
   * neither is drawn.
   */
  private nextColor: DiscColor | null = null;

  constructor(
    private readonly callbacks: {
      onCellTap(spot: Spot): void;
      formatNumber(value: number): string;
    },
  ) {
    super("othello-board");
  }

  /** Shows the sent disc until the server answers. */
  showPending(spot: Spot): void {
    // The marks and the ghost exist only once the board has been created.
    if (!this.isReady) return;
    this.pendingSpot = spot;
    // Removes the hover frame and the flip dots, leaving only the ghost on the sent square.
    this.previewMarks.clear();
    this.showGhost(spot, GHOST.sentAlpha);
  }

  override clearPending(): void {
    this.pendingSpot = null;
    this.clearPreview();
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const board = ensureCanvasTexture(this, "othello-board", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    const cell = (key: string, paint: (context: CanvasRenderingContext2D) => void) =>
      ensureCanvasTexture(this, key, CELL_SIZE, CELL_SIZE, { paint });
    // Both textures must exist before the ghost and the discs refer to them by key.
    for (const color of ["black", "white"] as const) {
      cell(discTexture(color), (context) => paintDisc(context, color));
    }
    cell("othello-legal", paintLegal);
    this.lastMarks = this.add.graphics().setDepth(DEPTHS.lastMove);
    this.legalMarks = this.add.container().setDepth(DEPTHS.legal);
    this.previewMarks = this.add.graphics().setDepth(DEPTHS.preview);
    this.ghost = this.add.image(0, 0, discTexture("black")).setDepth(DEPTHS.preview);
    this.ghost.setScale(GHOST.scale).setVisible(false);
    bindBoardInput<Spot>(this, {
      hitTest: (point) => cellAtPoint(GRID, point),
      onPreview: (spot) => this.preview(spot),
      onTap: this.callbacks.onCellTap,
    });
  }

  protected override renderHints(legal: readonly Placement[] = []): void {
    // Compares squares only, not the discs they would flip. It must run before `offered` is
    // replaced.
    const same = legal.length === this.offered.size && legal.every((spot) => this.isOffered(spot));
    this.offered = new Map(legal.map((placement) => [cellKey(placement), placement]));
    // The map above is renewed in any case, since the same squares may now flip other discs. Only
    // the redraw is skipped, so the pulse isn't restarted.
    if (same) return;
    // The old pulse ends before its marks are destroyed and a new one begins.
    this.stopPulse();
    this.legalMarks.removeAll(true);
    for (const spot of legal) {
      const { x, y } = cellCentre(GRID, spot);
      this.legalMarks.add(this.add.image(x, y, "othello-legal"));
    }
    // While a move is pending, its ghost has to survive new hints.
    if (!this.pendingSpot) this.clearPreview();
    const { alpha, ms } = LEGAL_PULSE;
    if (legal.length > 0) this.stopPulse = pulse(this, this.legalMarks, { alpha }, { ms });
  }

  protected async renderState(
    state: OthelloState,
    animate: boolean,
    legal?: readonly Placement[],
  ): Promise<void> {
    const { board, lastMove, lastFlipped } = state;
    // Must come before the hints, which would otherwise keep the ghost of the answered move.
    this.clearPending();
    this.nextColor = colorOnTurn(state);
    this.renderHints(legal);
    this.drawLastMove(state);
    // Null without animation, which turns off the landing, the flip sounds and the floating count.
    const placed = animate && lastMove !== null ? lastMove : null;
    // Discs that changed colour for another reason, such as a state that was missed, get ring 0
    // and turn without delay.
    const turned = new Set(lastFlipped.map(cellKey));
    const ringOf = (spot: Spot) =>
      placed && turned.has(cellKey(spot)) ? distance(placed, spot) : 0;

    const motions: Promise<unknown>[] = [];
    for (const spot of SPOTS) {
      const owner = cellAt(board, spot.row, spot.col);
      const color = owner === null ? null : colorOf(state, owner);
      const disc = this.discs.get(cellKey(spot));
      // Equal colours, or an empty square on both sides, need no work.
      if ((disc?.color ?? null) === color) continue;
      const isPlaced = placed !== null && cellKey(placed) === cellKey(spot);
      // A disc that only changes colour keeps its image. The placed disc, and discs that appear or
      // vanish, are replaced.
      if (disc && color && !isPlaced) {
        // Recorded before the animation ends, so a later render compares with the target colour
        // and doesn't start the flip again.
        disc.color = color;
        if (animate) motions.push(this.flip(disc.image, color, ringOf(spot)));
        else disc.image.setTexture(discTexture(color));
      } else {
        const image = this.replaceDisc(spot, color);
        if (image && isPlaced) motions.push(this.land(image));
      }
    }
    if (placed && lastFlipped.length > 0) {
      const rings = lastFlipped.map(ringOf);
      // The set makes a ring sound once, however many discs it has.
      this.playFlips(new Set(rings));
      const text = `+${this.callbacks.formatNumber(lastFlipped.length)}`;
      // The number of flipped discs appears while the farthest disc flips.
      const delay = Math.max(...rings) * RING.delayMs + HALF_FLIP_MS;
      void floatText(this, cellCentre(GRID, placed), text, {
        ...COUNT,
        delay,
        depth: DEPTHS.count,
      });
    }
    // The caller waits for flips and landings, but not for the floating number.
    await Promise.all(motions);
  }

  private playFlips(rings: ReadonlySet<number>): void {
    if (this.prefersStillness()) return;
    for (const ring of rings) {
      if (ring > RING.heard) continue;
      // Ring 1 plays at once at 0.42; ring 4 plays after 135 ms at 0.42 - 3 * 0.07 = 0.21. Rings
      // further out are silent.
      const volume = RING.volume - (ring - 1) * RING.fading;
      this.time.delayedCall((ring - 1) * RING.delayMs, () => this.playSfx("sfx-flip", volume));
    }
  }

  private async flip(image: Image, color: DiscColor, ring: number): Promise<void> {
    // Rings 0 and 1 both start immediately.
    const delay = Math.max(ring - 1, 0) * RING.delayMs;
    const half = { ms: HALF_FLIP_MS };
    // If the first half doesn't report success, the image is left alone.
    if (!(await tweenTo(this, image, { scaleX: 0 }, { ...half, delay, ease: "Sine.easeIn" })))
      return;
    // The texture changes while the disc has no width, so the swap can't be seen.
    image.setTexture(discTexture(color));
    await tweenTo(this, image, { scaleX: 1 }, { ...half, ease: "Sine.easeOut" });
  }

  private land(image: Image): Promise<boolean> {
    const { ms, ease, scale, alpha } = LANDING;
    if (!this.prefersStillness()) this.playSfx("sfx-place", PLACE_VOLUME);
    // Starts small and faint; the tween must bring scale and alpha back to 1.
    image.setScale(scale).setAlpha(alpha);
    return tweenTo(this, image, { scaleX: 1, scaleY: 1, alpha: 1 }, { ms, ease });
  }

  private replaceDisc(spot: Spot, color: DiscColor | null): Image | null {
    const key = cellKey(spot);
    // The old image is destroyed before its entry goes, or it would stay on the board with nothing
    // referring to it.
    this.discs.get(key)?.image.destroy();
    this.discs.delete(key);
    if (!color) return null;
    const { x, y } = cellCentre(GRID, spot);
    const image = this.add.image(x, y, discTexture(color)).setDepth(DEPTHS.discs);
    this.discs.set(key, { color, image });
    return image;
  }

  /** Marks the last move's square and the discs it flipped. */
  private drawLastMove({ lastMove, lastFlipped }: OthelloState): void {
    const color = hexColorToInt(LAST_MOVE);
    // Comes before the early return, so a state without a last move also loses the old marks.
    this.lastMarks.clear();
    if (!lastMove) return;
    this.lastMarks.lineStyle(2.5, color, 0.72);
    for (const spot of lastFlipped) {
      const { x, y } = cellCentre(GRID, spot);
      this.lastMarks.strokeCircle(x, y, RING_RADIUS);
    }
    const { x, y } = cellRect(GRID, lastMove);
    this.lastMarks.fillStyle(color, 0.16).fillRect(x + 1, y + 1, CELL_SIZE - 2, CELL_SIZE - 2);
    this.lastMarks.fillStyle(color, 1).fillCircle(x + CELL_SIZE - 10, y + 10, 3.4);
  }

  private isOffered(spot: Spot): boolean {
    return this.offered.has(cellKey(spot));
  }

  /** Previews a move and the discs it would flip. A move already sent keeps its preview. */
  private preview(spot: Spot | null): void {
    if (this.pendingSpot) return;
    // Null when the pointer has left the board, undefined on a square that isn't a legal move.
    const placement = spot && this.offered.get(cellKey(spot));
    this.clearPreview();
    // The frame appears on any square under the pointer; the flips and the ghost need a legal one.
    if (spot) {
      const { x, y } = cellRect(GRID, spot);
      const size = CELL_SIZE - 2 * FRAME_INSET;
      this.previewMarks.lineStyle(3, hexColorToInt(HIGHLIGHT), 0.9);
      this.previewMarks.strokeRoundedRect(x + FRAME_INSET, y + FRAME_INSET, size, size, 12);
    }
    if (!placement || !this.nextColor) return;
    // The discs to be flipped still have the rival's colour.
    const now = this.nextColor === "black" ? "white" : "black";
    for (const { x, y } of placement.flipped.map((turned) => cellCentre(GRID, turned))) {
      this.previewMarks.lineStyle(2.5, hexColorToInt(HIGHLIGHT), 0.95);
      this.previewMarks.strokeCircle(x, y, RING_RADIUS);
      // A dot of radius 9 in the present colour lies under one of radius 7 in the new colour,
      // which leaves a rim of 2 units.
      this.previewMarks.fillStyle(hexColorToInt(DISC_COLORS[now].face), 0.9).fillCircle(x, y, 9);
      const next = hexColorToInt(DISC_COLORS[this.nextColor].face);
      this.previewMarks.fillStyle(next, 1).fillCircle(x, y, 7);
    }
    this.showGhost(placement, GHOST.hoverAlpha);
  }

  private clearPreview(): void {
    // The optional calls allow clearing before `createBoard` has made these objects.
    this.previewMarks?.clear();
    this.ghost?.setVisible(false);
  }

  private showGhost(spot: Spot, alpha: number): void {
    if (!this.nextColor) return;
    const { x, y } = cellCentre(GRID, spot);
    this.ghost.setPosition(x, y).setTexture(discTexture(this.nextColor)).setAlpha(alpha);
    this.ghost.setVisible(true);
  }
}

const discTexture = (color: DiscColor) => `othello-disc-${color}`;

function distance(a: Spot, b: Spot): number {
  // Counts diagonal steps as one, so it gives the place of a disc along its line: from 0, 0 to 2,
  // 2 the distance is 2.
  return Math.max(Math.abs(a.row - b.row), Math.abs(a.col - b.col));
}
