/*
 * Draws the board, the pieces and their marks, animates moves and handles dragging. A new state
 * goes through `renderState`, which resets the marks, animates the last move if asked, and ends in
 * `placeAll`, where the images are made to match the board exactly. Input runs the other way:
 * gestures reach the callbacks, which decide whether a piece may be lifted or dropped. An
 * unconfirmed move is shown by `showPending` and ends with `clearPending` or the next state. The
 * map of images by square, the `dropped` square and the `turned` flag link these paths.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre } from "@/runtime/grid/gridLayout";
import { BoardScene } from "@/runtime/scene/boardScene";
import { loadImage } from "@/runtime/scene/canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { bindDrag } from "@/runtime/scene/drag";
import type { PressBinding } from "@/runtime/scene/heldPointer";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { PIECE_CODES, type PieceCode, spotOfSquare, squareOfSpot } from "../board";
import type { ChessLastMove, ChessState } from "../state";
import { BOARD_SIZE, CELL_SIZE, GRID, PIECE_SIZE } from "./layout";
import { type Goal, markCheck, markGoals, markLastMove, markSelected, markTarget } from "./marks";
import { paintBoard, paintNames } from "./painting";
import { paintPiece, pieceArtUrl } from "./pieceArt";

export interface ChessHints {
  /** Black is at the bottom. */
  turned: boolean;
  selected: string | null;
  /** Destinations of the selected piece. */
  goals: readonly Goal[];
}

interface Callbacks {
  onTap(square: string): void;
  /** Returns false when the piece can't be moved. */
  onPick(square: string): boolean;
  /** Returns false when the piece can't stay there; true while the move awaits confirmation. */
  onDrop(from: string, to: string): boolean;
}

/** Back to front. */
const DEPTHS = {
  board: 0,
  marks: 1,
  selection: 2,
  taken: 2,
  pieces: 3,
  moving: 4,
  goals: 5,
  held: 6,
};

/**
 * Time of an ordinary move. The fade of a captured piece and the swell of the moving one are
 * derived from it, so they change along with it.
 */
const MOVE_MS = 260;
/** Shorter than `MOVE_MS`, because a dropped piece is already close. */
const DROP_MS = 110;
const RETURN_MS = 200;
/**
 * Starts after 182 ms and lasts 78 ms, so the captured piece disappears just as the other one
 * arrives at 260 ms.
 */
const TAKEN = { delay: 0.7 * MOVE_MS, ms: 0.3 * MOVE_MS, ease: "Sine.easeIn" };
/**
 * Half the time up and, through `yoyo`, half back: 130 + 130 ms, the length of the move.
 */
const SWELL = { ms: MOVE_MS / 2, ease: "Sine.easeOut", yoyo: true };
const CROWNED = { ms: 180, ease: "Back.easeOut" };
/** A dragged piece is enlarged and shown above the finger, which would cover it. */
const HELD = { scale: 1.35, lift: 0.35 * CELL_SIZE };
const SENT_ALPHA = 0.55;
const CHECK_PULSE = { ms: 650, beats: 3 };
const CHECK_SOUND_DELAY_MS = 140;
const WOOD = "/game-assets/chess/walnut-frame-v1.webp";

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

export class ChessScene extends BoardScene<ChessState, ChessHints> {
  /**
   * One image per occupied square, keyed by the square. A piece being dragged, or shown on its
   * target before confirmation, keeps the key of the square it came from.
   */
  private readonly pieces = new Map<string, Image>();
  /**
   * Set once the piece textures are loaded; until then `canRender` refuses to draw states.
   */
  private hasPictures = false;
  private turned = false;
  private names: Image | null = null;
  private drag!: PressBinding;
  private lastMarks!: Graphics;
  private checkMarks!: Graphics;
  private selectedMarks!: Graphics;
  private goalMarks!: Graphics;
  private targetMarks!: Graphics;
  /**
   * Kept from the last hints so that `dragPiece` can tell which squares to mark.
   */
  private goals: readonly Goal[] = [];
  /**
   * Starts as an empty function, so `showCheck` can call it without a test.
   */
  private stopPulse = () => {};
  /** A move that awaits confirmation or the choice of the promotion piece. */
  private pending: { from: string; to: string } | null = null;
  /** Square from which a piece was just dragged and dropped. */
  private dropped: string | null = null;

  constructor(private readonly callbacks: Callbacks) {
    super("chess-board");
  }

  /**
   * Shows a move that isn't confirmed yet: a dropped piece moves to its target, a tapped one fades.
   */
  showPending(from: string, to: string): void {
    if (!this.isReady) return;
    // Remembered so that `clearPending` knows which piece to return.
    this.pending = { from, to };
    markTarget(this.targetMarks, to, this.turned, "sent");
    const piece = this.pieces.get(from);
    if (!piece) return;
    // A dropped piece is already near its target, so it settles there. The map isn't changed,
    // because the move may still be refused.
    if (this.dropped === from)
      tweenTo(this, piece, { ...this.centreOf(to), scale: 1 }, { ms: DROP_MS });
    else piece.setAlpha(SENT_ALPHA);
  }

  /**
   * Reads the square before forgetting the move, and then sends the piece home. The optional call
   * on `targetMarks` allows for a call before `createBoard` has made the graphics.
   */
  override clearPending(): void {
    const from = this.pending?.from;
    this.pending = null;
    this.targetMarks?.clear();
    if (from) this.putBack(from);
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    // Painted without wood at first, so the board doesn't have to wait for that picture.
    const board = ensureCanvasTexture(this, "chess-board", BOARD_SIZE, BOARD_SIZE, {
      paint: (context) => paintBoard(context, null),
    });
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    this.lastMarks = this.add.graphics().setDepth(DEPTHS.marks);
    this.checkMarks = this.add.graphics().setDepth(DEPTHS.marks);
    this.selectedMarks = this.add.graphics().setDepth(DEPTHS.selection);
    this.targetMarks = this.add.graphics().setDepth(DEPTHS.selection);
    this.goalMarks = this.add.graphics().setDepth(DEPTHS.goals);
    // The value carried through a drag is the square where it began, which is also the key of the
    // image in `pieces`.
    this.drag = bindDrag<string>(this, {
      hitTest: (point) => this.squareAt(point),
      onPick: (from) => this.pickUp(from),
      onMove: (point, over, from) => this.dragPiece(from, point, over),
      onDrop: (from, over) => this.drop(from, over),
      onCancel: (from) => this.putBack(from),
      onTap: this.callbacks.onTap,
      lift: HELD.lift,
    });
  }

  protected override canRender(): boolean {
    return this.hasPictures;
  }

  /**
   * Loads the piece textures first, since states can't be drawn without them, and the wood
   * afterwards. The scene may be closed during either wait, hence the check after each.
   */
  protected override async onBoardReady(): Promise<void> {
    const size = { width: PIECE_SIZE, height: PIECE_SIZE };
    await loadPictures(
      this,
      PIECE_CODES.map((code) => ({
        key: code,
        address: pieceArtUrl(code),
        ...size,
        paint: (context) => paintPiece(context, code, PIECE_SIZE),
      })),
    );
    if (!isOpen(this)) return;
    // Must precede the flush: `canRender` returns this flag.
    this.hasPictures = true;
    this.flushBufferedState();
    const wood = await loadImage(WOOD);
    if (!wood || !isOpen(this)) return;
    // The texture keeps its key, so the board image needn't be replaced.
    repaintCanvasTexture(this, "chess-board", (context) => paintBoard(context, wood));
  }

  /**
   * Missing hints clear the selection and the goals.
   */
  protected override renderHints(hints?: ChessHints): void {
    const { selected = null, goals = [] } = hints ?? {};
    this.goals = goals;
    markSelected(this.selectedMarks, selected, this.turned);
    markGoals(this.goalMarks, goals, this.turned);
  }

  protected renderState(
    state: ChessState,
    animate: boolean,
    hints?: ChessHints,
  ): Promise<void> | void {
    const { lastMove, checkSquare, board } = state;
    // A new state ends any drag before images are moved.
    this.drag.cancel();
    // Only the record is dropped here. `clearPending` would also send the piece home and reset
    // `dropped`, which `animateMove` still needs to shorten the way of a dropped piece.
    this.pending = null;
    this.targetMarks.clear();
    // Comes before the marks, which are placed according to `this.turned`. Without hints the board
    // keeps its direction.
    this.turnBoard(hints?.turned ?? this.turned);
    this.renderHints(hints);
    markLastMove(this.lastMarks, lastMove, this.turned);
    this.showCheck(checkSquare, animate);
    // Without animation, or without a last move to animate, the pieces are put in place at once.
    if (!animate || !lastMove) return this.placeAll(board);
    this.voiceMove(lastMove, state.check);
    // The animation covers only the last move. `placeAll` then corrects whatever differs from the
    // board, for example after a state that was never drawn.
    return this.animateMove(lastMove).then(() => {
      if (isOpen(this)) this.placeAll(board);
    });
  }

  private turnBoard(turned: boolean): void {
    // The test for `names` lets the first call through even though `turned` already has its
    // starting value.
    if (this.names && turned === this.turned) return;
    this.turned = turned;
    const key = ensureCanvasTexture(this, `chess-names-${turned}`, BOARD_SIZE, BOARD_SIZE, {
      paint: (context) => paintNames(context, turned),
    });
    this.names ??= this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, key).setDepth(DEPTHS.marks);
    this.names.setTexture(key);
  }

  /**
   * Makes the images match the board: removes those on empty squares, reuses the others and
   * creates what is missing.
   */
  private placeAll(board: Readonly<Record<string, PieceCode>>): void {
    this.dropped = null;
    for (const [square, piece] of this.pieces) {
      if (board[square]) continue;
      piece.destroy();
      // Deleting the current entry while iterating over a Map is allowed and skips no other entry.
      this.pieces.delete(square);
    }
    for (const [square, code] of Object.entries(board)) {
      const piece = this.pieces.get(square) ?? this.add.image(0, 0, code);
      this.pieces.set(square, piece);
      // A tween still running would pull the piece away from the position set below.
      this.tweens.killTweensOf(piece);
      const { x, y } = this.centreOf(square);
      // Resets everything that a drag, a fade or a promotion may have changed. The piece code is
      // also the key of its texture.
      piece.setTexture(code).setPosition(x, y).setScale(1).setAlpha(1).setDepth(DEPTHS.pieces);
    }
  }

  private async animateMove(move: ChessLastMove): Promise<void> {
    const { from, to, capturedSquare, castle, piece, promotion } = move;
    const mover = this.pieces.get(from);
    // With no image on the starting square there is nothing to animate, and `placeAll` draws the
    // result.
    if (!mover) return;
    const isDropped = this.dropped === from;
    const ms = isDropped ? DROP_MS : MOVE_MS;
    const motions: Promise<unknown>[] = [];
    // `capturedSquare` isn't always the target: when a pawn on e5 takes en passant on d6, the
    // captured pawn stands on d5.
    const taken = capturedSquare && this.pieces.get(capturedSquare);
    if (taken) {
      // Has to happen before the mover glides in. `glide` destroys whatever the map holds on the
      // target, which would cut off the fade.
      this.pieces.delete(capturedSquare);
      motions.push(this.removeCaptured(taken, isDropped));
    }
    if (castle) {
      // The king's target gives the rank: castling to g1 moves the rook from h1 to f1, castling to
      // c8 from a8 to d8.
      const rank = to[1];
      const rook = castle === "K" ? `h${rank}` : `a${rank}`;
      motions.push(this.glide(rook, castle === "K" ? `f${rank}` : `d${rank}`, MOVE_MS));
    }
    // Stops a leftover motion, such as the one from `showPending`, and the next line undoes its
    // fading.
    this.tweens.killTweensOf(mover);
    mover.setAlpha(1);
    if (!isDropped && !promotion) motions.push(tweenTo(this, mover, { scale: 1.04 }, SWELL));
    motions.push(this.glide(from, to, ms));
    await Promise.all(motions);
    if (!promotion || !isOpen(this)) return;
    // The pawn changes only after it has arrived. The new piece starts at 0.6 of its size and
    // grows to full size.
    mover.setTexture(`${piece[0]}${promotion.toUpperCase()}`).setScale(0.6);
    await tweenTo(this, mover, { scale: 1 }, CROWNED);
  }

  private async glide(from: string, to: string, ms: number): Promise<void> {
    const piece = this.pieces.get(from);
    if (!piece) return;
    // The map is updated before the tween ends, so a later move finds the piece on its new square
    // even while it is still on the way.
    this.pieces.delete(from);
    // If a move wasn't drawn, the piece that it took away from here is still shown.
    this.pieces.get(to)?.destroy();
    this.pieces.set(to, piece.setDepth(DEPTHS.moving));
    // Only an enlarged piece, such as one just dropped, is scaled back. For others a scale target
    // here would compete with the swell that `animateMove` has started.
    const lands = piece.scale > 1 ? { scale: 1 } : {};
    await tweenTo(this, piece, { ...this.centreOf(to), ...lands }, { ms });
  }

  private async removeCaptured(piece: Image, atOnce: boolean): Promise<void> {
    piece.setDepth(DEPTHS.taken);
    // A dropped piece is already there, so the captured one fades at once.
    const delay = atOnce ? 0 : TAKEN.delay;
    if (await tweenTo(this, piece, { alpha: 0, scale: 0.75 }, { ...TAKEN, delay })) piece.destroy();
  }

  /**
   * One sound per move, the rarest event first: a capture that promotes sounds like a promotion.
   * Check adds its own sound a little later.
   */
  private voiceMove({ promotion, castle, captured }: ChessLastMove, check: boolean): void {
    if (promotion) this.playSfx("sfx-promote", 0.5);
    else if (castle) this.playSfx("sfx-castle", 0.55);
    else if (captured) this.playSfx("sfx-capture", 0.6);
    else this.playSfx("sfx-move", 0.55);
    if (check) this.time.delayedCall(CHECK_SOUND_DELAY_MS, () => this.playSfx("sfx-check", 0.5));
  }

  private showCheck(square: string | null, animate: boolean): void {
    // The previous pulse has to end first, or it would go on changing the same graphics.
    this.stopPulse();
    markCheck(this.checkMarks, square, this.turned);
    if (square && animate) {
      this.stopPulse = pulse(this, this.checkMarks, { alpha: 0.55 }, CHECK_PULSE);
    }
  }

  private pickUp(from: string): boolean {
    // The callback is asked last, so it isn't called for an empty square or while the scene is
    // busy.
    if (this.busy || !this.pieces.has(from) || !this.callbacks.onPick(from)) return false;
    const piece = this.pieces.get(from)!;
    this.tweens.killTweensOf(piece);
    piece.setDepth(DEPTHS.held).setScale(HELD.scale);
    return true;
  }

  private dragPiece(from: string, { x, y }: { x: number; y: number }, over: string | null): void {
    this.pieces.get(from)?.setPosition(x, y);
    // Outside the board `over` is null, which matches no goal and so clears the mark.
    const isGoal = this.goals.some(({ to }) => to === over);
    markTarget(this.targetMarks, isGoal ? over : null, this.turned, "held");
  }

  private drop(from: string, to: string): void {
    this.targetMarks.clear();
    // Set before the callback, because `showPending` reads it to tell a drop from a tap. A refusal
    // resets it through `putBack`.
    this.dropped = from;
    if (!this.callbacks.onDrop(from, to)) this.putBack(from);
  }

  /** Returns a piece to its square. */
  private async putBack(from: string): Promise<void> {
    this.targetMarks.clear();
    this.dropped = null;
    const piece = this.pieces.get(from);
    if (!piece) return;
    this.tweens.killTweensOf(piece);
    // Raised so that it passes above the other pieces on its way, and lowered again below when the
    // tween reports success.
    piece.setAlpha(1).setDepth(DEPTHS.moving);
    const home = { ...this.centreOf(from), scale: 1 };
    if (await tweenTo(this, piece, home, { ms: RETURN_MS })) piece.setDepth(DEPTHS.pieces);
  }

  private squareAt(point: { x: number; y: number }): string | null {
    const spot = cellAtPoint(GRID, point);
    // Null off the board; otherwise the cell is translated for the side at the bottom.
    return spot && squareOfSpot(spot, this.turned);
  }

  private centreOf(square: string): { x: number; y: number } {
    return cellCentre(GRID, spotOfSquare(square, this.turned));
  }
}
