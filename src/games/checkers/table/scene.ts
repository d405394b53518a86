/*
 * Keeps the sprites of the board in step with the match and turns taps and drags into callbacks. A
 * new state goes through `renderState`, which updates the sprite map at once and then animates the
 * last move if its piece is on show; hints are drawn when that is over. Between states, a chosen
 * but unconfirmed landing is shown by moving the image alone, recorded in `ahead`, while the map
 * keeps the piece on its real square. Squares are in board terms throughout and are turned only
 * when converted to or from screen positions.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre } from "@/runtime/grid/gridLayout";
import { cellAt, cellKey, type Spot } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { bindDrag } from "@/runtime/scene/drag";
import type { PressBinding } from "@/runtime/scene/heldPointer";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { DARK_SQUARES, isSameSpot, type Piece, pieceColor } from "../board";
import type { CheckersState, LastMove } from "../rules";
import { BOARD_SIZE, CELL_SIZE, GRID, turned } from "./layout";
import { drawAim, drawLanding, drawLastMove, drawMarks } from "./marks";
import { paintBoard } from "./painting";
import {
  crownPiece,
  JUMP_MS,
  movePiece,
  PIECE_PICTURES,
  popPiece,
  type Sprite,
  textureOf,
} from "./pieces";
import type { TableHints } from "./selection";

interface Callbacks {
  /** The board is rotated because the viewer plays black. */
  isTurned(): boolean;
  onSquareTap(spot: Spot): void;
  /** Returns false when the piece there can't be moved. */
  onPick(spot: Spot): boolean;
  /** Returns false when the dragged piece can't land there. */
  onDrop(spot: Spot): boolean;
}

/** Back to front. */
const DEPTHS = { board: 0, lastMove: 1, marks: 2, pieces: 3, moving: 4, sparks: 5 };

const SETTLE_MS = 60;
const AHEAD_MS = 120;
const HOME_MS = 180;
const HELD_SCALE = 1.16;
const JUMPED_ALPHA = 0.35;
const SENT_ALPHA = 0.6;
const LANDING_PULSE = { alpha: 0.55, ms: 750 };
const MOVE_VOLUME = 0.55;

type Graphics = Engine.GameObjects.Graphics;

export class CheckersScene extends BoardScene<CheckersState, TableHints> {
  /**
   * Keyed by the real square of the piece, even while its image is held or shown ahead elsewhere.
   */
  private readonly sprites = new Map<string, Sprite>();
  private hasPictures = false;
  private isTurned = false;
  private board!: Engine.GameObjects.Image;
  private lastMarks!: Graphics;
  private marks!: Graphics;
  private landings!: Graphics;
  private aim!: Graphics;
  private drag!: PressBinding;
  /**
   * Starts as a no-op so that the marks can be cleared before a pulse has ever run.
   */
  private stopPulse = () => {};
  /**
   * Kept because the drag handlers consult it and because the marks are redrawn from it once a
   * move has finished.
   */
  private hints: TableHints | null = null;
  private held: Sprite | null = null;
  /** A piece shown on a landing square before its move is confirmed. `from` is its real square. */
  private ahead: { from: Spot; at: Spot } | null = null;

  constructor(private readonly callbacks: Callbacks) {
    super("checkers-board");
  }

  protected override canRender(): boolean {
    return this.hasPictures;
  }

  protected override async onBoardReady(): Promise<void> {
    if (!(await loadPictures(this, PIECE_PICTURES))) return;
    // Must be set before the flush, since `canRender` refuses to draw until then. If loading
    // returns false, the scene stays unable to render.
    this.hasPictures = true;
    this.flushBufferedState();
  }

  protected createBoard(): void {
    // Must come before `boardTexture`, which picks the painting by this flag.
    this.isTurned = this.callbacks.isTurned();
    const half = BOARD_SIZE / 2;
    this.board = this.add.image(half, half, this.boardTexture()).setDepth(DEPTHS.board);
    this.lastMarks = this.add.graphics().setDepth(DEPTHS.lastMove);
    this.aim = this.add.graphics().setDepth(DEPTHS.marks);
    this.marks = this.add.graphics().setDepth(DEPTHS.marks);
    // A layer of its own, because the pulse changes the opacity of the whole layer.
    this.landings = this.add.graphics().setDepth(DEPTHS.marks);
    this.drag = bindDrag<Spot>(this, {
      hitTest: (point) => {
        const cell = cellAtPoint(GRID, point);
        // `turned` is its own inverse, so the same call that places a piece on the screen turns a
        // touched cell back into a board square. A point outside the grid passes its empty result
        // through.
        return cell && turned(cell, this.isTurned);
      },
      onPick: (spot) => this.pickUp(spot),
      onMove: (point, over) => this.dragPiece(point, over),
      onDrop: (from, over) => this.drop(from, over),
      onCancel: () => this.releasePiece(),
      onTap: this.callbacks.onSquareTap,
      lift: 0.6 * CELL_SIZE,
    });
  }

  override clearPending(): void {
    this.takeBack();
  }

  protected override renderHints(hints?: TableHints): void {
    this.hints = hints ?? null;
    this.drawHints();
  }

  protected renderState(
    state: CheckersState,
    animate: boolean,
    hints?: TableHints,
  ): Promise<void> | void {
    // A drag is ended first, while the old hints still tell where the held piece belongs.
    this.drag.cancel();
    this.turnBoard();
    this.hints = hints ?? null;
    this.clearMarks();
    const { lastMove, board } = state;
    const mover = animate && lastMove ? this.sprites.get(cellKey(lastMove.from)) : undefined;
    // Above 0 when the piece already stands on a landing of this very move, so it continues from
    // there. At 0 it is put back on its real square at once, and the animation starts from that
    // square.
    const jumped = lastMove && mover ? this.landingsShown(lastMove) : 0;
    if (jumped === 0) this.takeBack(true);
    this.ahead = null;

    const goal = lastMove?.path.at(-1);
    // Victims leave the map but keep their images, so they stay visible until the jump reaches
    // them. `animateMove` then takes care of them.
    const victims = mover ? lastMove!.captures.map((spot) => this.removeSprite(spot)) : [];
    if (mover && goal) {
      // The mover leaves the map before the goal is emptied. In a capture that ends where it
      // began, the two squares are the same, and the other order would destroy the mover itself.
      this.sprites.delete(cellKey(lastMove!.from));
      this.removeSprite(goal)?.image.destroy();
      this.sprites.set(cellKey(goal), mover);
    }
    for (const spot of DARK_SQUARES) {
      const piece = cellAt(board, spot.row, spot.col);
      // A man becomes a king only when it arrives.
      const isArriving = mover && lastMove!.promoted && isSameSpot(spot, goal!);
      // The promoted piece is placed under its man's letter, "r" for "R"; `crownPiece` changes it
      // at the end of the move.
      this.place(spot, isArriving ? pieceColor(piece!) : piece);
    }
    drawLastMove(this.lastMarks, lastMove ? this.centresOf(lastMove.from, lastMove.path) : []);
    if (!mover || !goal) {
      this.drawHints();
      return;
    }
    return this.animateMove(mover, lastMove!, victims, jumped);
  }

  /** Animates only the landings that the piece hasn't been shown on yet. */
  private async animateMove(
    mover: Sprite,
    { path, promoted }: LastMove,
    victims: readonly (Sprite | undefined)[],
    jumped: number,
  ): Promise<void> {
    const { image } = mover;
    this.tweens.killTweensOf(image);
    image.setDepth(DEPTHS.moving).setAlpha(1).setScale(1);
    if (victims.length === 0) this.playSfx("sfx-move", MOVE_VOLUME);
    // Captures run parallel to the landings. With three landings and `jumped` at 1, the first
    // victim pops immediately, two hops remain, and hop 0 pops the victim at index 1. Half the
    // time of a jump is the delay, when the piece is at its highest.
    for (const victim of victims.slice(0, jumped)) popPiece(this, victim, DEPTHS.sparks);
    const points = path.map((spot) => this.centreOf(spot));
    const arrived = await movePiece(this, image, points.slice(jumped), (hop) => {
      popPiece(this, victims[jumped + hop], DEPTHS.sparks, JUMP_MS / 2);
      return victims.length > 0;
    });
    // A dropped piece may lie off-centre: align it with the square.
    if (!arrived || !(await tweenTo(this, image, points.at(-1)!, { ms: SETTLE_MS }))) return;
    if (promoted && !(await crownPiece(this, mover, DEPTHS.sparks))) return;
    image.setDepth(DEPTHS.pieces);
    this.drawHints();
  }

  /** How many landings of the move have already been shown. */
  private landingsShown({ from, path }: LastMove): number {
    const { ahead } = this;
    if (!ahead || !isSameSpot(ahead.from, from)) return 0;
    // A landing that isn't on the path gives -1 + 1 = 0, which means nothing was shown. Being on
    // the second landing gives 2.
    return path.findIndex((spot) => isSameSpot(spot, ahead.at)) + 1;
  }

  /** Updates, creates or removes the sprite of a square. */
  private place(spot: Spot, piece: Piece | null): void {
    const key = cellKey(spot);
    const sprite = this.sprites.get(key);
    if (!piece) {
      this.removeSprite(spot)?.image.destroy();
    } else if (sprite) {
      // An existing sprite is kept and only changes its texture when the letter differs. This also
      // corrects a sprite that a move has just put here but that doesn't match the state.
      if (sprite.piece !== piece) sprite.image.setTexture(textureOf(piece));
      sprite.piece = piece;
    } else {
      const { x, y } = this.centreOf(spot);
      const image = this.add.image(x, y, textureOf(piece)).setDepth(DEPTHS.pieces);
      this.sprites.set(key, { piece, image });
    }
  }

  /** Removes the sprite from the map without destroying it. */
  private removeSprite(spot: Spot): Sprite | undefined {
    // The caller takes over the image and has to destroy it or animate it away.
    const sprite = this.sprites.get(cellKey(spot));
    this.sprites.delete(cellKey(spot));
    return sprite;
  }

  private turnBoard(): void {
    const isTurned = this.callbacks.isTurned();
    if (isTurned === this.isTurned) return;
    this.isTurned = isTurned;
    this.board.setTexture(this.boardTexture());
    for (const spot of DARK_SQUARES) {
      const { x, y } = this.centreOf(spot);
      // Images move but their keys stay, as the map doesn't depend on the rotation.
      this.sprites.get(cellKey(spot))?.image.setPosition(x, y);
    }
  }

  private boardTexture(): string {
    const { isTurned } = this;
    const key = isTurned ? "checkers-board-turned" : "checkers-board";
    const paint = (context: CanvasRenderingContext2D) => paintBoard(context, isTurned);
    return ensureCanvasTexture(this, key, BOARD_SIZE, BOARD_SIZE, { paint });
  }

  private centreOf(spot: Spot) {
    return cellCentre(GRID, turned(spot, this.isTurned));
  }

  private centresOf(from: Spot, path: readonly Spot[]) {
    return [from, ...path].map((spot) => this.centreOf(spot));
  }

  private clearMarks(): void {
    this.stopPulse();
    for (const marks of [this.lastMarks, this.marks, this.landings, this.aim]) marks.clear();
  }

  private drawHints(): void {
    const { hints, marks, landings } = this;
    this.stopPulse();
    marks.clear();
    landings.clear();
    // Runs even without hints, since it also restores full opacity. It must come before the fading
    // of a sent piece below, which it would otherwise undo.
    this.showTaken(hints?.taken ?? []);
    if (!hints) return;
    drawMarks(marks, hints, (spot) => this.centreOf(spot));
    const { selected, chain, hops, sent } = hints;
    for (const spot of hops) drawLanding(landings, this.centreOf(spot));
    const { alpha, ms } = LANDING_PULSE;
    if (hops.length > 0) this.stopPulse = pulse(this, landings, { alpha }, { ms });

    if (!selected) this.takeBack();
    else if (!sent) this.moveAhead(selected, chain.at(-1) ?? null);
    else if (!this.ahead) this.sprites.get(cellKey(selected))?.image.setAlpha(SENT_ALPHA);
  }

  /** Fades the pieces that the unfinished chain has jumped. */
  private showTaken(taken: readonly Spot[]): void {
    for (const [key, { image }] of this.sprites) {
      image.setAlpha(taken.some((spot) => cellKey(spot) === key) ? JUMPED_ALPHA : 1);
    }
  }

  /** Shows the selected piece on the last chosen landing of its chain. */
  private moveAhead(from: Spot, at: Spot | null): void {
    // Sends the piece home when the chain is empty, or when a different piece was shown ahead, so
    // that at most one piece is away from its square.
    if (!at || (this.ahead && !isSameSpot(this.ahead.from, from))) this.takeBack();
    const sprite = this.sprites.get(cellKey(from));
    if (!at || !sprite) return;
    this.ahead = { from, at };
    sprite.image.setDepth(DEPTHS.moving).setScale(1);
    this.glide(sprite, at, AHEAD_MS);
  }

  /** Returns a piece that was shown ahead to its real square. */
  private takeBack(atOnce = false): void {
    const { ahead } = this;
    // Cleared before the glide, so a second call finds nothing to return.
    this.ahead = null;
    const sprite = ahead && this.sprites.get(cellKey(ahead.from));
    if (!sprite) return;
    this.glide(sprite, ahead.from, atOnce ? 0 : HOME_MS);
  }

  private async glide({ image }: Sprite, to: Spot, ms: number): Promise<void> {
    // Stops the earlier tween so that two don't pull the image to different places. The depth
    // drops back only on arrival, which keeps a moving piece above the others.
    this.tweens.killTweensOf(image);
    const { x, y } = this.centreOf(to);
    if (ms === 0) image.setPosition(x, y).setScale(1).setDepth(DEPTHS.pieces);
    else if (await tweenTo(this, image, { x, y, scale: 1 }, { ms })) image.setDepth(DEPTHS.pieces);
  }

  private pickUp(spot: Spot): boolean {
    // The hints are read right after `onPick`, so the new selection must have been rendered by the
    // time it returns.
    if (!this.callbacks.onPick(spot) || !this.hints?.selected) return false;
    // Looked up by the selected square rather than by `spot`, because a piece shown ahead is
    // touched on its landing but is stored under its real square.
    this.held = this.sprites.get(cellKey(this.hints.selected)) ?? null;
    if (!this.held) return false;
    this.tweens.killTweensOf(this.held.image);
    this.held.image.setDepth(DEPTHS.moving).setScale(HELD_SCALE);
    return true;
  }

  private dragPiece({ x, y }: { x: number; y: number }, over: Spot | null): void {
    // The piece is drawn above the finger; keep it on the board.
    this.held?.image.setPosition(x, Math.max(y, CELL_SIZE / 2));
    this.aim.clear();
    // The square is marked only if it is one of the next landings in the hints.
    const isLanding = over && this.hints?.hops.some((hop) => isSameSpot(hop, over));
    if (isLanding) drawAim(this.aim, this.centreOf(over));
  }

  private drop(from: Spot, over: Spot): void {
    const { ahead, hints } = this;
    const selected = hints?.selected;
    if (!selected || isSameSpot(from, over)) {
      this.releasePiece();
      return;
    }
    this.aim.clear();
    // Set before `onDrop`, because the move may be confirmed synchronously.
    this.ahead = { from: selected, at: over };
    if (this.callbacks.onDrop(over)) {
      // The image stays where it was let go. Clearing `held` keeps a later release from sending it
      // back.
      this.held?.image.setScale(1);
      this.held = null;
      return;
    }
    // A refused drop restores the earlier value, so a piece that was already ahead in its chain
    // returns to that landing and not to its real square.
    this.ahead = ahead;
    this.releasePiece();
  }

  /** Returns the dragged piece to where it was picked up. */
  private releasePiece(): void {
    // `held` is copied before it is cleared, so a repeated call does nothing more than clear the
    // aim.
    const { held, ahead, hints } = this;
    this.aim.clear();
    this.held = null;
    if (held && hints?.selected) this.glide(held, ahead?.at ?? hints.selected, HOME_MS);
  }
}
