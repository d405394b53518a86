/*
 * Draws the position from the viewer's side and turns pointer input into callbacks about slots. A
 * new state arrives in `renderState`: with a last move to animate, the checker is lifted off its
 * old stack, flown across and followed by a drawing of the new position; otherwise the stacks are
 * redrawn if they differ. `stacks` and `tops` record what is on screen, and marks and dragging
 * rely on them. While `flying` is set, no checker can be picked up and no marks are shown.
 * Rendering has to wait until the checker pictures are loaded.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { loadImage } from "@/runtime/scene/canvasDrawing";
import { ensureCanvasTexture, repaintCanvasTexture } from "@/runtime/scene/canvasTexture";
import { bindDrag } from "@/runtime/scene/drag";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet } from "@/runtime/scene/stamps";
import {
  GAME_COLORS,
  GAME_FONT_FAMILY,
  hexColorToInt,
  MOTION_TOKENS,
  milliseconds,
  SEAT_PALETTE,
} from "@/runtime/tokens";
import { type BackgammonBoard, CHECKERS, type Seat, seatPoint } from "../board";
import type { BackgammonState } from "../state";
import {
  BOARD,
  CHECKER_RADIUS,
  MIDDLE,
  type Slot,
  shownOf,
  stackSpot,
  TRAY_X,
  tappedSlot,
  topSpot,
} from "./layout";
import { MARKS, type Marks, markLast, markOff, markPlayable, type Playable } from "./marks";
import { CHECKER_SIZE, paintBoard, paintChecker } from "./painting";
import { countAt, type Stack, stacksOf, viewerSlot, withoutChecker } from "./stacks";

/**
 * Slots passed to these callbacks are in the viewer's numbering, so the receiver has to convert
 * them before comparing them with moves.
 */
export interface SceneCallbacks {
  onTap(slot: Slot): void;
  /** A drag of the top checker starts; returns false when it may not move. */
  onPick(slot: Slot): boolean;
  /** Returns false when the dragged checker can't be played there. */
  onDrop(slot: Slot): boolean;
  /** `seat` is the one that made the hit. */
  onHit(seat: Seat): void;
  /** The game was won by a gammon or backgammon. */
  onGammon(): void;
  formatNumber(value: number): string;
}

const ASSETS = "/game-assets/backgammon/";

/** Back to front. */
const DEPTHS = { board: 0, trays: 1, checkers: 2, glow: 3, flight: 4 };

/**
 * `lift` is added to a scale of 1, both in flight and while a checker is dragged.
 */
const FLIGHT = { ms: milliseconds(MOTION_TOKENS.base), lift: 0.2 };
/**
 * `swell` is the peak scale itself, unlike `lift`, so `animateHit` subtracts 1 before using it.
 */
const HIT = { ms: milliseconds(MOTION_TOKENS.slow), swell: 1.28 };
const WIN_BURST = { count: 36, reach: 190, size: 16, ms: 1500 };
const MIDDLE_OF_BOARD = { x: BOARD.width / 2, y: BOARD.height / 2 };
const GLOW_PULSE = { alpha: 0.55, ms: 780 };
const VOLUME = 0.5;

type Image = Engine.GameObjects.Image;
type Text = Engine.GameObjects.Text;

/** How long to wait for the lining before drawing the board without it. */
const LINING_PATIENCE_MS = 300;
/**
 * Patience for the second attempt, two minutes, when the board is already visible without its
 * lining.
 */
const LATE_LINING_MS = 120_000;

export class BackgammonScene extends BoardScene<BackgammonState, Playable | null> {
  protected override readonly animatesEveryState = true;
  /**
   * Becomes true when the checker pictures are loaded; `canRender` refuses until then.
   */
  private hasPieces = false;
  private checkers!: Engine.GameObjects.Container;
  /** Checker images by seat, and the labels of tall stacks. Both are reused. */
  private readonly pieces: [Image[], Image[]] = [[], []];
  private readonly counts: Text[] = [];
  private trays!: Marks;
  private glow!: Marks;
  /** Holds the `glow` marks, so that one tween pulses them all. */
  private glowLayer!: Engine.GameObjects.Container;
  private lastMark!: Marks;
  private offCounts: Text[] = [];
  /**
   * Ends the running glow tween. It starts as a no-op so that `drawMarks` can call it without a
   * check.
   */
  private stopPulse = () => {};
  /**
   * The latest hints. While this is null, `pieceAt` finds no image and dragging is off.
   */
  private playable: Playable | null = null;
  /** The stacks as drawn, and the top checker of each. */
  private stacks: Stack[] = [];
  private tops = new Map<string, Image>();
  /** Where a dragged checker was dropped; its move starts from there. */
  private droppedAt: { x: number; y: number } | null = null;
  /**
   * True from just before the moved checker leaves its stack until its flight, and that of a hit
   * checker, is over.
   */
  private flying = false;
  /**
   * Kept so that the mark of the last move can be drawn again when just the hints change.
   */
  private lastMove: BackgammonState["lastMove"] = null;

  constructor(
    private readonly viewer: Seat,
    private readonly callbacks: SceneCallbacks,
  ) {
    super("board");
  }

  protected override canRender(): boolean {
    return this.hasPieces;
  }

  protected createBoard(): void {
    const sheet = paintStampSheet(this, "bg-marks", MARKS);
    this.trays = createStamps(this, sheet, DEPTHS.trays);
    this.checkers = this.add.container().setDepth(DEPTHS.checkers);
    this.lastMark = createStamps(this, sheet, DEPTHS.glow);
    this.glowLayer = this.add.container().setDepth(DEPTHS.glow);
    this.glow = createStamps(this, sheet, this.glowLayer);
    // The index is the seat, as `drawTrays` expects. The viewer's count sits 20 below the middle
    // line and the other one 20 above it.
    this.offCounts = ([0, 1] as const).map((seat) => {
      const y = MIDDLE + (seat === this.viewer ? 20 : -20);
      return this.label(20, SEAT_PALETTE[seat].soft).setPosition(TRAY_X, y).setDepth(DEPTHS.trays);
    });
    this.bindInput();
  }

  protected override async onBoardReady(): Promise<void> {
    const size = { width: CHECKER_SIZE, height: CHECKER_SIZE };
    const pictures = ([0, 1] as const).map((seat) => ({
      key: checkerKey(seat),
      address: `${ASSETS}checker-${seat}.webp`,
      ...size,
      paint: (context: CanvasRenderingContext2D) => paintChecker(context, seat),
    }));
    // Not awaited, so a slow lining doesn't hold up the checkers.
    void this.layBoard();
    if (!(await loadPictures(this, pictures))) return;
    // Must be set before the flush, because `canRender` reads it.
    this.hasPieces = true;
    this.flushBufferedState();
  }

  /**
   * Painting the board is slow, so it first waits briefly for the lining to avoid painting twice.
   */
  private async layBoard(): Promise<void> {
    const address = `${ASSETS}table-lining-v1.webp`;
    const { width, height } = BOARD;
    const lining = await loadImage(address, LINING_PATIENCE_MS);
    // The scene may have closed during the wait, and nothing may be added to it then.
    if (!isOpen(this)) return;
    ensureCanvasTexture(this, "bg-board", width, height, { paint: this.boardPainter(lining) });
    this.add.image(width / 2, height / 2, "bg-board").setDepth(DEPTHS.board);
    if (lining) return;
    // The first painting stays if this attempt brings nothing. Otherwise the same texture is
    // repainted, so the image placed above needs no replacement.
    const late = await loadImage(address, LATE_LINING_MS);
    if (late && isOpen(this)) repaintCanvasTexture(this, "bg-board", this.boardPainter(late));
  }

  private boardPainter(lining: HTMLImageElement | null) {
    // Slots are in the viewer's numbering. Applying `seatPoint` a second time gives back the
    // board's number, which is the one printed.
    const labelOf = (slot: number) => this.callbacks.formatNumber(seatPoint(this.viewer, slot));
    return (context: CanvasRenderingContext2D) =>
      paintBoard(context, labelOf, GAME_FONT_FAMILY, lining);
  }

  private bindInput(): void {
    const { callbacks } = this;
    // Reads `playable` when called, so handlers bound once follow the current hints.
    const isPlayable = (slot: Slot) => {
      const { origins = [], goals = [] } = this.playable ?? {};
      return origins.includes(slot) || goals.includes(slot);
    };
    const pieceAt = (slot: Slot) =>
      this.playable ? this.tops.get(topKey(slot, this.playable.seat)) : undefined;
    bindDrag<Slot>(this, {
      hitTest: (point) => tappedSlot(point, isPlayable),
      // The callback comes last because it selects the checker. It must not run during a flight or
      // for a slot without a checker of the playing seat.
      onPick: (from) => !this.flying && !!pieceAt(from) && callbacks.onPick(from),
      onMove: ({ x, y }, _over, from) => {
        const piece = pieceAt(from);
        if (!piece) return;
        this.checkers.bringToTop(piece);
        piece.setPosition(x, y).setScale(1 + FLIGHT.lift);
      },
      onDrop: (from, over) => {
        const piece = pieceAt(from);
        // Stored before the callback, which may lead to a new state. `animateMove` then starts
        // where the checker was let go instead of at its old stack.
        this.droppedAt = piece ? { x: piece.x, y: piece.y } : null;
        if (!callbacks.onDrop(over)) this.clearPending();
      },
      onCancel: () => this.clearPending(),
      onTap: callbacks.onTap,
      lift: 1.4 * CHECKER_RADIUS,
    });
    this.input.on("pointermove", (pointer: Engine.Input.Pointer) => {
      const slot = tappedSlot(pointer, isPlayable);
      this.input.setDefaultCursor(slot !== null && isPlayable(slot) ? "grab" : "default");
    });
  }

  /** Returns a dragged checker to its stack. */
  override clearPending(): void {
    this.droppedAt = null;
    // Skipped during a flight: `shownState` is then still the position before the move, and
    // drawing it would put the flying checker back on its old stack.
    if (this.isReady && this.shownState && !this.flying) this.drawPosition(this.shownState);
  }

  protected override renderHints(playable: Playable | null = null): void {
    this.playable = playable;
    this.drawMarks();
  }

  /**
   * Stores the hints and the last move first, because the marks drawn during and after an
   * animation are based on them. A promise is returned just for an animated move; other states are
   * drawn at once.
   */
  protected renderState(
    state: BackgammonState,
    animate: boolean,
    playable?: Playable | null,
  ): Promise<void> | void {
    this.playable = playable ?? null;
    this.lastMove = state.lastMove;
    if (animate && state.lastMove) return this.animateMove(state);
    // After a roll no checker has moved, so nothing is redrawn.
    const isSame = JSON.stringify(stacksOf(state, this.viewer)) === JSON.stringify(this.stacks);
    // A pending drop forces a redraw even when the stacks are equal, since the dragged image still
    // lies away from its stack.
    if (!isSame || this.droppedAt) this.drawPosition(state);
    this.droppedAt = null;
    this.drawMarks();
  }

  /**
   * Plays one move in a fixed order: old position without the mover, flight, flight of a hit
   * checker, new position. If a flight doesn't arrive, the method ends without drawing the new
   * position, and `finally` still clears `flying`.
   */
  private async animateMove(state: BackgammonState): Promise<void> {
    const before = this.shownState!;
    const { move, seat } = state.lastMove!;
    const [from, to] = [viewerSlot(this.viewer, move.from), viewerSlot(this.viewer, move.to)];
    const mine = seat === this.viewer;
    // The count comes from the position before the move, so it includes the checker that leaves:
    // from a stack of 5 the flight starts at the fifth checker's spot.
    const start =
      this.droppedAt ?? topSpot(from, countAt(stacksOf(before, this.viewer), from, seat), mine);
    this.droppedAt = null;
    this.flying = true;
    try {
      // `flying` is already true, so this call takes the marks away.
      this.drawMarks();
      this.drawPosition(withoutChecker(before, state.players[seat]!, move.from));
      this.playSfx(to === "off" ? "sfx-off" : "sfx-move", VOLUME);
      // The count comes from the new state and includes the arriving checker: a move to an empty
      // point ends at the spot for a stack of 1.
      const goal = topSpot(to, countAt(stacksOf(state, this.viewer), to, seat), mine);
      if (!(await this.fly(seat, start, goal))) return;
      if (move.hit && !(await this.animateHit(state, seat, to))) return;
    } finally {
      this.flying = false;
    }
    this.drawPosition(state);
    this.drawMarks();
    // The celebration follows a checker borne off with a win type other than "normal". A missing
    // `winType` counts as normal, so ordinary bearing off ends here too.
    if (to !== "off" || (state.winType ?? "normal") === "normal") return;
    this.callbacks.onGammon();
    const colors = [SEAT_PALETTE[seat].soft, GAME_COLORS.brass].map(hexColorToInt);
    // Not awaited here: the result screen waits for `whenStill`.
    void burst(this, MIDDLE_OF_BOARD, { colors, depth: DEPTHS.flight, ...WIN_BURST });
  }

  /**
   * Flies a temporary image above the stacks and resolves to false if it doesn't arrive. The half
   * sine makes it largest midway: the scale is 1 at share 0, 1.2 at 0.5 and 1 again at 1.
   */
  private async fly(
    seat: Seat,
    start: { x: number; y: number },
    goal: { x: number; y: number },
  ): Promise<boolean> {
    const flyer = this.flyer(seat, start);
    const lift = (share: number) => flyer.setScale(1 + FLIGHT.lift * Math.sin(Math.PI * share));
    const arrived = await tweenTo(this, flyer, goal, { ms: FLIGHT.ms, onFrame: lift });
    if (arrived) flyer.destroy();
    return arrived;
  }

  /**
   * Sends the hit checker to the bar once the hitter has landed. `state` is the position after the
   * move, so the hitter already stands on the point.
   */
  private async animateHit(state: BackgammonState, hitter: Seat, at: Slot): Promise<boolean> {
    const victim = (1 - hitter) as Seat;
    const mine = victim === this.viewer;
    // `state` also counts the hit checker on the bar, so one is left out there while it is in the
    // air.
    this.drawPosition(withoutChecker(state, state.players[victim]!, "bar"));
    // Only a single checker can be hit, hence the spot for a stack of 1.
    const start = topSpot(at, 1, mine);
    const flyer = this.flyer(victim, start);
    this.playSfx("sfx-hit", VOLUME);
    this.callbacks.onHit(hitter);
    const { color, soft } = SEAT_PALETTE[victim];
    const colors = [color, soft, GAME_COLORS.boardHighlight].map(hexColorToInt);
    const sparks = { colors, depth: DEPTHS.flight, reach: 75, ms: HIT.ms + 260 };
    void burst(this, start, sparks);
    const goal = topSpot("bar", countAt(stacksOf(state, this.viewer), "bar", victim), mine);
    const swell = (share: number) =>
      flyer.setScale(1 + (HIT.swell - 1) * Math.sin(Math.PI * share));
    const arrived = await tweenTo(this, flyer, goal, {
      ms: HIT.ms,
      ease: "Cubic.easeInOut",
      onFrame: swell,
    });
    if (arrived) flyer.destroy();
    return arrived;
  }

  private flyer(seat: Seat, { x, y }: { x: number; y: number }): Image {
    return this.add.image(x, y, checkerKey(seat)).setDepth(DEPTHS.flight);
  }

  /**
   * Draws a board by reassigning existing images. Those left in `spare` are hidden, not destroyed,
   * and serve again when a later position needs them. It also replaces `stacks` and `tops`, which
   * must match the screen for marks, dragging and the comparison in `renderState`.
   */
  private drawPosition(board: BackgammonBoard): void {
    this.stacks = stacksOf(board, this.viewer);
    for (const text of this.counts) text.setVisible(false);
    this.tops.clear();
    // Copies, because `drawStack` takes images out of `spare` while `pieces` has to keep them.
    const spare: [Image[], Image[]] = [[...this.pieces[0]], [...this.pieces[1]]];
    for (const stack of this.stacks) if (stack.slot !== "off") this.drawStack(stack, spare);
    for (const piece of spare.flat()) piece.setVisible(false);
    this.drawTrays();
  }

  /** Reuses the images in `spare`; creates new ones only when these run out. */
  private drawStack({ slot, seat, count }: Stack, spare: readonly [Image[], Image[]]): void {
    const shown = shownOf(slot, count);
    const mine = seat === this.viewer;
    for (let index = 0; index < shown; index++) {
      const { x, y } = stackSpot(slot, index, shown, mine);
      const image = spare[seat].shift() ?? this.add.image(0, 0, checkerKey(seat));
      // No parent means that the image was created just now. Adding it to `pieces` lets the next
      // redraw reuse it.
      if (!image.parentContainer) {
        this.checkers.add(image);
        this.pieces[seat].push(image);
      }
      // A dragged checker was moved to the top: restore the stacking order.
      this.checkers.bringToTop(image);
      image.setPosition(x, y).setScale(1).setVisible(true);
      // Overwritten with each checker, so the topmost one remains in the map.
      this.tops.set(topKey(slot, seat), image);
    }
    // `shownOf` may allow fewer checkers than the stack has. The top one then carries a label with
    // the full count.
    if (count === shown) return;
    const { x, y } = topSpot(slot, count, mine);
    const label = this.countLabel(this.callbacks.formatNumber(count), SEAT_PALETTE[seat].dark);
    this.checkers.bringToTop(label.setPosition(x, y).setVisible(true));
  }

  /** Setting the text of a label is slow, so labels are reused by their text. */
  private countLabel(text: string, stroke: string): Text {
    // A visible label is already taken in this drawing, since `drawPosition` hides the labels
    // first. Two stacks of the same seat and height therefore get a label each.
    const spare = this.counts.find(
      (label) => !label.visible && label.text === text && label.style.stroke === stroke,
    );
    if (spare) return spare;
    const label = this.label(22, GAME_COLORS.textHi, text, stroke);
    this.checkers.add(label);
    this.counts.push(label);
    return label;
  }

  private drawTrays(): void {
    this.trays.begin();
    for (const seat of [0, 1] as const) {
      // A seat that has borne nothing off has no "off" stack and counts as 0.
      const count = countAt(this.stacks, "off", seat);
      markOff(this.trays, seat, count, seat === this.viewer);
      const [off, all] = [count, CHECKERS].map(this.callbacks.formatNumber);
      this.offCounts[seat]!.setText(`${off}/${all}`);
    }
    this.trays.end();
  }

  /** No marks while a checker moves: `shownState` is still the previous position. */
  private drawMarks(): void {
    this.stopPulse();
    // `begin` and `end` run even if nothing is put between them, which removes the previous marks.
    for (const marks of [this.glow, this.lastMark]) marks.begin();
    if (!this.flying) this.putMarks();
    for (const marks of [this.glow, this.lastMark]) marks.end();
  }

  private putMarks(): void {
    const { playable, lastMove, stacks, viewer } = this;
    if (lastMove && lastMove.move.to !== "off") {
      const { move, seat } = lastMove;
      markLast(this.lastMark, viewerSlot(viewer, move.to), seat, stacks, seat === viewer);
    }
    // The last move is marked above regardless of hints, so it also shows when the viewer can't
    // act. Without an origin there is nothing to glow, and no tween is started.
    if (!playable || playable.origins.length === 0) return;
    markPlayable(this.glow, playable, stacks, playable.seat === viewer);
    const { alpha, ms } = GLOW_PULSE;
    this.stopPulse = pulse(this, this.glowLayer, { alpha }, { ms });
  }

  private label(size: number, color: string, text = "", stroke?: string): Text {
    const style = {
      fontFamily: GAME_FONT_FAMILY,
      fontSize: `${size}px`,
      fontStyle: "600",
      color,
      ...(stroke !== undefined && { stroke, strokeThickness: 5 }),
    };
    const label = new GameEngine.GameObjects.Text(this, 0, 0, text, style);
    this.add.existing(label);
    return label.setOrigin(0.5);
  }
}

const checkerKey = (seat: Seat) => `backgammon-checker-${seat}`;
/**
 * Both seats can have checkers on the bar at once, so the slot alone wouldn't be a unique key.
 */
const topKey = (slot: Slot, seat: Seat) => `${seat}:${slot}`;
