/*
 * Draws the Hex board and turns pointer input into cell callbacks. A new state passes through
 * `renderState`, which updates the stones, the hints and the winning chain, then plays the
 * animations of the last move. Input goes the other way: `pressDown`, `pointerMoved` and `release`
 * track one pointer in `press` and report cells, but change neither the state nor the hints
 * themselves. They read the latest `hints` to know which cell is aimed at, so the receiver of the
 * callbacks has to send new hints before a second touch can confirm.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { hexCorners } from "@/runtime/grid/hexagons";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { meansPlace } from "@/runtime/scene/fingertip";
import { tweenTo } from "@/runtime/scene/motion";
import { isUncanceled } from "@/runtime/scene/pointerTravel";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { NEIGHBOURS, type Seat, SPOTS } from "../board";
import type { HexState } from "../rules";
import { type ChainWalk, chainWalk } from "./chain";
import { BOARD, cellAt, cellCentre, edgeLines } from "./layout";
import { createLoupe, type Loupe } from "./loupe";
import { paintBoard, paintStone, STONE_RADIUS, STONE_SIZE } from "./painting";

export interface BoardHints {
  /** The player at this device may place a stone now. */
  interactive: boolean;
  /** Gives the preview its colour. */
  seat: Seat;
  /** The cell under the mouse, or the one selected by touch (`aimed`). */
  hover: Spot | null;
  /**
   * Separates a touch selection from a mouse preview; only a selection gets the aim marks and the
   * magnifier.
   */
  aimed: boolean;
  /** Cell of a move that isn't confirmed yet. */
  placing: Spot | null;
}

export interface CellCallbacks {
  onCellHover(spot: Spot | null): void;
  /** A touch selected this cell; a second tap places the stone. */
  onCellAim(spot: Spot): void;
  /**
   * Sent when the pointer is lifted, not when it goes down.
   */
  onCellTap(spot: Spot): void;
}

/** Back to front. */
const DEPTHS = { board: 0, edges: 0.5, chain: 1, stones: 2, overlay: 3, rings: 4, loupe: 5 };

const BRASS = hexColorToInt(GAME_COLORS.brass);
const LIGHT = hexColorToInt(GAME_COLORS.textHi);
const PLACE_VOLUME = 0.5;
const DROP = { from: 1.35, ms: 200, ease: "Back.easeOut" };
const OTHERS_ALPHA = 0.4;
const STEP_BACK = { ms: 260, ease: "Sine.easeOut" };
const RIPPLE = { scale: 1.8, ms: 320 };
const WALK_DELAY_MS = 180;
const EDGE_GLOW_MS = 220;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;
type Pointer = Engine.Input.Pointer;

/**
 * Used whenever a state arrives without hints.
 */
const NO_HINTS: BoardHints = {
  interactive: false,
  seat: 0,
  hover: null,
  aimed: false,
  placing: null,
};

export class HexScene extends BoardScene<HexState, BoardHints> {
  /**
   * By cell key. The seat is kept so that `setStone` can leave unchanged stones alone.
   */
  private readonly stones = new Map<string, { seat: Seat; image: Image }>();
  private chain!: Graphics;
  private overlay!: Graphics;
  private ring!: Graphics;
  private ripple!: Graphics;
  private edgeGlow!: Graphics;
  private loupe!: Loupe;
  private hints = NO_HINTS;
  /**
   * Key of the cell last reported to `onCellHover`, which is not always the one in `hints.hover`.
   */
  private hover: string | null = null;
  /**
   * The pointer being held down; others are ignored until it is lifted. `confirming` means that
   * lifting it may place a stone.
   */
  private press: { id: number; touch: boolean; cell: string | null; confirming: boolean } | null =
    null;

  constructor(private readonly callbacks: CellCallbacks) {
    super("hex-board");
  }

  protected createBoard(): void {
    const { width, height } = BOARD;
    const board = ensureCanvasTexture(this, "hex-board", width, height, { paint: paintBoard });
    this.add.image(width / 2, height / 2, board).setDepth(DEPTHS.board);
    for (const seat of [0, 1] as const) {
      // `setStone` refers to these textures by name only, so both must exist before the first
      // state is drawn.
      ensureCanvasTexture(this, stoneTexture(seat), STONE_SIZE, STONE_SIZE, {
        paint: (context) => paintStone(context, seat),
      });
    }
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.edgeGlow = layer(DEPTHS.edges);
    this.chain = layer(DEPTHS.chain);
    this.overlay = layer(DEPTHS.overlay);
    this.ring = layer(DEPTHS.rings);
    this.ripple = layer(DEPTHS.rings);
    this.loupe = createLoupe(this, DEPTHS.loupe);
    const { POINTER_DOWN, POINTER_MOVE, POINTER_UP, POINTER_UP_OUTSIDE, GAME_OUT } =
      GameEngine.Input.Events;
    this.input.on(POINTER_DOWN, (pointer: Pointer) => this.pressDown(pointer));
    this.input.on(POINTER_MOVE, (pointer: Pointer) => this.pointerMoved(pointer));
    // A pointer lifted outside must also end its press, or `pressDown` would refuse every later
    // one.
    for (const lifted of [POINTER_UP, POINTER_UP_OUTSIDE]) {
      this.input.on(lifted, (pointer: Pointer) => this.release(pointer));
    }
    this.input.on(GAME_OUT, () => this.hoverOver(null));
  }

  protected override renderHints(hints = NO_HINTS): void {
    this.hints = hints;
    const { interactive, hover, aimed, placing } = hints;
    const color = hexColorToInt(SEAT_PALETTE[hints.seat].color);
    this.overlay.clear();
    const ghost = (spot: Spot, alpha: number) => {
      const { x, y } = cellCentre(spot);
      this.overlay.fillStyle(color, alpha).fillCircle(x, y, STONE_RADIUS - 1);
    };
    // Once the stone is on the board, its ghost would only cover it.
    if (placing && !this.stones.has(cellKey(placing))) ghost(placing, 0.7);
    if (interactive && hover && !this.stones.has(cellKey(hover))) {
      ghost(hover, aimed ? 0.62 : 0.45);
      if (aimed) this.drawAim(hover);
    }
    // The magnifier depends on `press` as well as on the hints, which is why pressing and lifting
    // redraw the hints too.
    const magnified = this.press?.touch && interactive && aimed ? hover : null;
    this.loupe.show(magnified && cellCentre(magnified));
  }

  protected async renderState(
    state: HexState,
    animate: boolean,
    hints?: BoardHints,
  ): Promise<void> {
    const { board, lastMove } = state;
    // Stones come before the hints, because `renderHints` checks `stones` to decide which ghosts
    // to leave out.
    for (const spot of SPOTS) this.setStone(spot, board[spot.row]![spot.col] ?? null);
    this.renderHints(hints);
    this.ring.clear();
    this.chain.clear();
    this.edgeGlow.clear();
    const walk = chainWalk(state);
    if (lastMove) this.drawRing(lastMove, animate);
    this.dimOthers(state, animate);
    if (walk && !animate) this.drawChain(state.winningChain.map(([row, col]) => ({ row, col })));
    // `chainWalk` gives null without a last move, so `lastMove` is set here. When animated, the
    // glow starts invisible and `walkChain` fades it in.
    if (walk) this.drawEdgeGlow(lastMove!.seat, animate ? 0 : 1);
    if (!animate || !lastMove) return;
    this.playSfx("sfx-place", PLACE_VOLUME);
    this.spreadRipple(lastMove);
    const { image } = this.stones.get(cellKey(lastMove))!;
    image.setScale(DROP.from);
    // Awaited so that the chain starts only after the stone has landed.
    await tweenTo(this, image, { scaleX: 1, scaleY: 1 }, DROP);
    if (walk) await this.walkChain(state, walk);
  }

  /** Fades the stones outside the winning chain. */
  private dimOthers({ winningChain }: HexState, animate: boolean): void {
    const chain = new Set(winningChain.map(([row, col]) => cellKey({ row, col })));
    // Without a winning chain nothing is faded; the size check keeps an empty set from matching
    // every stone.
    const others = [...this.stones].filter(([key]) => chain.size > 0 && !chain.has(key));
    // Images outlive a single render, so a stone faded by an earlier chain must get its full
    // opacity back.
    for (const { image } of this.stones.values()) image.setAlpha(1);
    const images = others.map(([, { image }]) => image);
    if (animate && images.length > 0) tweenTo(this, images, { alpha: OTHERS_ALPHA }, STEP_BACK);
    else for (const image of images) image.setAlpha(OTHERS_ALPHA);
  }

  /** Draws the chain from the last stone to both edges, then lights up the edges. */
  private async walkChain(state: HexState, { first, second, steps, stepMs }: ChainWalk) {
    // Both paths begin at the last stone and grow together. With 7 steps, a share of 0.5 shows
    // floor(3.5) + 1 = 4 cells of each, and a share of 1 shows all 8 of the longer one. The
    // shorter path just stays complete.
    const onFrame = (share: number) => {
      const reached = Math.floor(share * steps) + 1;
      const cells = [...first.slice(0, reached), ...second.slice(0, reached)];
      this.drawChain(cells.map((cell) => SPOTS[cell]!));
    };
    // Shows the last stone's circle during the delay, before the first frame of the tween.
    onFrame(0);
    const walked = { ms: steps * stepMs, delay: WALK_DELAY_MS, ease: "Linear", onFrame };
    // A falsy result ends the walk here, so neither the full chain nor the glow is drawn over what
    // is shown by then.
    if (!(await tweenTo(this, { share: 0 }, { share: 1 }, walked))) return;
    // Adds chain stones that lie on neither of the two shortest paths, if there are any.
    this.drawChain(state.winningChain.map(([row, col]) => ({ row, col })));
    await tweenTo(this, this.edgeGlow, { alpha: 1 }, { ms: EDGE_GLOW_MS, ease: "Sine.easeOut" });
  }

  private setStone(spot: Spot, seat: Seat | null): void {
    const key = cellKey(spot);
    const drawn = this.stones.get(key);
    // Covers both an empty cell that stays empty and a stone that stays the same. In any other
    // case the old image goes first, even if another seat takes the cell.
    if ((drawn?.seat ?? null) === seat) return;
    drawn?.image.destroy();
    this.stones.delete(key);
    if (seat === null) return;
    const { x, y } = cellCentre(spot);
    const image = this.add.image(x, y, stoneTexture(seat)).setDepth(DEPTHS.stones);
    this.stones.set(key, { seat, image });
  }

  /**
   * Joins all neighbours among the given cells, so their order doesn't matter and branches are
   * drawn as well.
   */
  private drawChain(cells: readonly Spot[]): void {
    const listed = new Map(cells.map((spot) => [cellKey(spot), cellCentre(spot)]));
    this.chain.clear().lineStyle(10, BRASS, 0.9);
    for (const { row, col } of cells) {
      const from = cellCentre({ row, col });
      // Must give the same numbering as `indexOf`, with 11 cells to a row: row 5, column 5 is 60.
      for (const next of NEIGHBOURS[row * 11 + col]!) {
        const to = listed.get(cellKey(SPOTS[next]!));
        if (to) this.chain.lineBetween(from.x, from.y, to.x, to.y);
      }
      this.chain.strokeCircle(from.x, from.y, STONE_RADIUS - 1);
    }
  }

  private drawEdgeGlow(seat: Seat, alpha: number): void {
    // The opacity belongs to the whole layer, so `walkChain` can fade it in without drawing the
    // lines again.
    this.edgeGlow.setAlpha(alpha).lineStyle(12, hexColorToInt(SEAT_PALETTE[seat].soft), 0.95);
    for (const [from, to] of edgeLines(seat)) {
      this.edgeGlow.lineBetween(from.x, from.y, to.x, to.y);
    }
  }

  private drawRing(spot: Spot, animate: boolean): void {
    const { x, y } = cellCentre(spot);
    this.ring.lineStyle(2.5, LIGHT, 0.9).strokeCircle(x, y, STONE_RADIUS + 3);
    this.ring.setAlpha(animate ? 1 : 0.55);
    if (animate) tweenTo(this, this.ring, { alpha: 0.55 }, { ms: 260, ease: "Sine.easeOut" });
  }

  private spreadRipple({ seat, ...spot }: Spot & { seat: Seat }): void {
    if (this.prefersStillness()) return;
    const { x, y } = cellCentre(spot);
    this.ripple.clear().lineStyle(3, hexColorToInt(SEAT_PALETTE[seat].color), 0.9);
    // The circle is drawn around the origin and then moved, so it grows around the stone. Drawn at
    // x = 291 instead, a scale of 1.8 would carry its centre to 523.8. Scale and opacity are reset
    // because the previous ripple left them at their final values.
    this.ripple
      .strokeCircle(0, 0, STONE_RADIUS - 1)
      .setPosition(x, y)
      .setScale(1)
      .setAlpha(1);
    const { scale, ms } = RIPPLE;
    tweenTo(this, this.ripple, { scaleX: scale, scaleY: scale, alpha: 0 }, { ms });
  }

  private drawAim(spot: Spot): void {
    const centre = cellCentre(spot);
    this.overlay.lineStyle(3, BRASS).strokeCircle(centre.x, centre.y, 25.8);
    this.overlay.lineStyle(2, LIGHT, 0.8);
    const corners = hexCorners(centre, 28);
    for (const [index, to] of corners.entries()) {
      // For index 0 this is the last corner, which closes the hexagon.
      const from = corners.at(index - 1)!;
      this.overlay.lineBetween(from.x, from.y, to.x, to.y);
    }
  }

  /**
   * The first touch selects a cell, a second one on the same cell places the stone. A mouse click
   * places it at once, because the cell is visible.
   */
  private pressDown(pointer: Pointer): void {
    // A second finger or a side button must not replace the press in progress.
    if (this.press || pointer.button > 0) return;
    const spot = this.cellUnder(pointer);
    const cell = spot && cellKey(spot);
    const touch = pointer.wasTouch;
    // With nothing aimed, a touch on 5,5 only selects it. Once the hints aim at 5,5, the next
    // touch there is confirming.
    const confirming = cell !== null && (!touch || cell === this.aimedCell());
    // Set before the callback and the redraw, since `renderHints` reads it to show the magnifier.
    this.press = { id: pointer.id, touch, cell, confirming };
    if (touch && spot && !confirming) this.callbacks.onCellAim(spot);
    else this.renderHints(this.hints);
  }

  private pointerMoved(pointer: Pointer): void {
    const spot = this.cellUnder(pointer);
    const { press } = this;
    // A mouse only previews here and leaves `press` as it is; `release` compares the cells later.
    if (!pointer.wasTouch) {
      this.hoverOver(spot);
    } else if (press?.id === pointer.id && spot && cellKey(spot) !== press.cell) {
      // Sliding selects another cell. Returning to the first one must not count as the second tap.
      this.press = { ...press, cell: cellKey(spot), confirming: false };
      this.callbacks.onCellAim(spot);
    }
  }

  private release(pointer: Pointer): void {
    const { press } = this;
    if (press?.id !== pointer.id) return;
    // Cleared before the redraw, so that the magnifier disappears.
    this.press = null;
    this.renderHints(this.hints);
    const spot = this.cellUnder(pointer);
    if (!spot || !isUncanceled(pointer) || !press.confirming) return;
    // The hints may have changed while the finger was down, so a touch must match the cell aimed
    // at now. A mouse must be lifted over the cell where it was pressed.
    const expected = press.touch ? this.aimedCell() : press.cell;
    if (cellKey(spot) === expected) this.callbacks.onCellTap(spot);
  }

  /**
   * The aimed cell has the first claim: a pointer slightly beyond its border still counts as on
   * it. Otherwise the nearest cell within reach is taken, or null.
   */
  private cellUnder(pointer: Pointer): Spot | null {
    const { aimed, hover } = this.hints;
    return aimed && hover && meansPlace(this, pointer, cellCentre(hover)) ? hover : cellAt(pointer);
  }

  private aimedCell(): string | null {
    const { aimed, hover } = this.hints;
    return aimed && hover ? cellKey(hover) : null;
  }

  private hoverOver(spot: Spot | null): void {
    const key = spot && cellKey(spot);
    // Moving within one cell reports nothing, and leaving the board reports null once.
    if (key === this.hover) return;
    this.hover = key;
    this.callbacks.onCellHover(spot);
  }
}

const stoneTexture = (seat: Seat) => `hex-stone-${seat}`;
