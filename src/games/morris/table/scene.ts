/*
 * Draws the morris board and its men, and turns presses and drags into calls to its owner. A new
 * state first settles what was pending, then the last move starts to animate, and the remaining
 * men and marks are brought in line with the state. The map of men is the shared ground:
 * animations move its entries at once, while the images catch up later. Sent moves are shown
 * provisionally until a state arrives or the pending display is cleared.
 */
import type { Engine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { bindDrag } from "@/runtime/scene/drag";
import type { PressBinding } from "@/runtime/scene/heldPointer";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import { type Color, type Mill, POINTS, type Point } from "../board";
import type { MorrisLastMove, MorrisMove, MorrisState } from "../rules";
import { BOARD_SIZE, MAN_RADIUS, pointAt, pointCenter } from "./layout";
import {
  drawAim,
  drawBlocked,
  drawGoals,
  drawLastMove,
  drawMill,
  drawMovable,
  drawRemovable,
} from "./marks";
import { flashMills } from "./millFlash";
import { MAN_SIZE, paintBoard, paintMan } from "./painting";
import { SIDES } from "./sides";
import { NO_HINTS, type TableHints } from "./taps";

/**
 * onDrop gets just the target, so the owner has to remember the man from the onPick before it.
 */
interface Callbacks {
  onPointTap(point: Point): void;
  /** Returns false if the man can't be picked up. */
  onPick(point: Point): boolean;
  /** Returns false if the dragged man can't move there. */
  onDrop(point: Point): boolean;
}

/** From back to front. */
const DEPTHS = { board: 0, marks: 1, flash: 2, men: 3, removable: 4, moving: 5 };

/**
 * The duration here and in SLIDE matches the pause before a mill's highlight in millFlash.ts.
 * Change them together, or the line starts before the man has arrived or too long after.
 */
const ARRIVAL = { ms: 220, ease: "Back.easeOut", scale: 0.3 };
const SLIDE = { ms: 220, ease: "Sine.easeInOut" };
const REMOVAL = { ms: 240, ease: "Back.easeIn" };
/**
 * Shorter than a slide, because a dropped man is already close to its point.
 */
const SETTLE_MS = 60;
const HOME_MS = 180;
const HELD_SCALE = 1.16;
/**
 * Shared by the ghost of a placed man and, for the alpha, by men whose move or removal has been
 * sent.
 */
const SENT = { alpha: 0.55, scale: 0.85 };
const GOAL_PULSE = { alpha: 0.5, ms: 750 };
/**
 * The delay lets the last slide of 220 ms finish before the marks appear.
 */
const BLOCKED_FADE = { ms: 250, delay: 240, ease: "Sine.easeOut" };
const VOLUMES = { place: 0.55, move: 0.55, remove: 0.6 };

interface Man {
  color: Color;
  image: Engine.GameObjects.Image;
}
type Graphics = Engine.GameObjects.Graphics;

export class MorrisScene extends BoardScene<MorrisState, TableHints> {
  /**
   * Keyed by the point a man belongs to, even while its image is dragged or still sliding there.
   */
  private readonly men = new Map<Point, Man>();
  /** The lines of complete mills. */
  private mills!: Graphics;
  private lastMarks!: Graphics;
  private blocked!: Graphics;
  private movable!: Graphics;
  private goals!: Graphics;
  private removable!: Graphics;
  private aim!: Graphics;
  private ghost!: Engine.GameObjects.Image;
  private drag!: PressBinding;
  /**
   * Does nothing at first, so that renderHints can call it without a check.
   */
  private stopPulse = () => {};
  private hints = NO_HINTS;
  private held: Man | null = null;
  /** Where a dragged man was dropped. It stays there until the server answers. */
  private dropped: { from: Point; at: Point } | null = null;
  /**
   * Holds the lines as text, such as "0,1,2", because a set would compare arrays by identity and
   * not by content.
   */
  private readonly flashing = new Set<string>();
  /** The mills of the latest state, even while its move is still animated. */
  private closed: MorrisState["mills"] = [];

  constructor(private readonly callbacks: Callbacks) {
    super("morris-board");
  }

  /** Shows the sent move until the server answers. */
  showPending(move: MorrisMove, color: Color): void {
    if (!this.isReady) return;
    if (move.type === "place") {
      const { x, y } = pointCenter(move.point);
      // No man stands on the point yet, so the ghost takes its place.
      this.ghost.setTexture(manTexture(color)).setPosition(x, y).setVisible(true);
    } else if (!this.dropped) {
      // A dropped man is skipped here, as it already shows the move by lying at its target.
      // Otherwise the man that moves or is to be removed turns pale.
      const point = move.type === "move" ? move.from : move.point;
      this.men.get(point)?.image.setAlpha(SENT.alpha);
      if (move.type === "move") drawAim(this.aim, move.to);
    }
  }

  override clearPending(): void {
    // The optional calls allow for a scene whose board hasn't been created yet.
    this.ghost?.setVisible(false);
    this.aim?.clear();
    for (const { image } of this.men.values()) image.setAlpha(1);
    const { dropped } = this;
    // A drop that is still pending here wasn't confirmed, so its man slides back to where it came
    // from.
    this.dropped = null;
    const man = dropped && this.men.get(dropped.from);
    if (man) this.bringHome(man, dropped.from);
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const board = ensureCanvasTexture(this, "morris-board", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    for (const color of ["w", "b"] as const) {
      const paint = (context: CanvasRenderingContext2D) => paintMan(context, SIDES[color]);
      ensureCanvasTexture(this, manTexture(color), MAN_SIZE, MAN_SIZE, { paint });
    }
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.mills = layer(DEPTHS.marks);
    this.lastMarks = layer(DEPTHS.marks);
    this.goals = layer(DEPTHS.marks);
    this.movable = layer(DEPTHS.marks);
    this.aim = layer(DEPTHS.marks);
    this.removable = layer(DEPTHS.removable);
    this.blocked = layer(DEPTHS.removable);
    // The white texture is just a start value: showPending sets the right one before the ghost
    // becomes visible.
    this.ghost = this.add.image(0, 0, manTexture("w")).setDepth(DEPTHS.men).setVisible(false);
    this.ghost.setAlpha(SENT.alpha).setScale(SENT.scale);
    this.drag = bindDrag<Point>(this, {
      hitTest: pointAt,
      onPick: (point) => this.pickUp(point),
      onMove: ({ x, y }, over) => {
        // The man is drawn above the finger: keep it on the board at the top edge.
        this.held?.image.setPosition(x, Math.max(y, MAN_RADIUS));
        this.aim.clear();
        // Aims only at points the man may go to, so the mark disappears as soon as the pointer
        // leaves them.
        if (over !== null && this.hints.targets.includes(over)) drawAim(this.aim, over);
      },
      onDrop: (from, over) => this.drop(from, over),
      onCancel: (from) => this.letGo(from),
      onTap: this.callbacks.onPointTap,
      lift: 1.4 * MAN_RADIUS,
    });
  }

  protected override renderHints(hints: TableHints = NO_HINTS): void {
    this.hints = hints;
    // The old pulse has to end before its layer is redrawn and another may start, or it would go
    // on beside the new one.
    this.stopPulse();
    for (const marks of [this.movable, this.goals, this.removable]) marks.clear();
    drawMovable(this.movable, hints);
    drawGoals(this.goals, hints);
    drawRemovable(this.removable, hints.removable);
    const { alpha, ms } = GOAL_PULSE;
    const layer = hints.removable.length > 0 ? this.removable : this.goals;
    // Men that can merely be selected don't count: without a selection, a removal or a placement
    // to make, nothing pulses.
    const isAsked = hints.removable.length + hints.targets.length + hints.placeable.length > 0;
    if (isAsked) this.stopPulse = pulse(this, layer, { alpha }, { ms });
  }

  protected async renderState(
    state: MorrisState,
    animate: boolean,
    hints?: TableHints,
  ): Promise<void> {
    // End the drag before men are moved or replaced, because the held man refers to one of these
    // images.
    this.drag.cancel();
    const last = animate ? state.lastMove : null;
    const { dropped } = this;
    // If a man was dropped from 4 and the state's last move also starts at 4, the drop is
    // confirmed. Forgetting it before clearPending keeps the man from sliding home first.
    const isDropped = last?.type === "move" && last.from === dropped?.from;
    if (isDropped) this.dropped = null;
    this.clearPending();
    // This must come before the loop below. For a move from 4 to 1 it rekeys the man at once, so
    // the loop finds both points correct and keeps the sliding image instead of making a new one.
    const motion = last && this.animate(state, last, isDropped);

    for (const point of POINTS) this.place(point, state.board[point]!);
    this.closed = state.mills;
    this.drawMills();
    this.lastMarks.clear();
    if (state.lastMove) drawLastMove(this.lastMarks, state.lastMove);
    this.showBlocked(state, last !== null);
    this.renderHints(hints);
    // Waits only now, so that the marks appear while the man is still moving.
    await motion;
  }

  /** Animates the last move and moves the images to their new points. */
  private animate(state: MorrisState, last: MorrisLastMove, isDropped: boolean) {
    this.playSfx(`sfx-${last.type}`, VOLUMES[last.type]);
    if (last.type === "remove") return this.takeOff(last.point);
    const at = last.type === "move" ? last.to : last.point;
    // Not awaited, so the highlight doesn't hold up the state. It still registers its mills before
    // its first pause, and drawMills in renderState therefore leaves them out.
    this.flash(last.mills, at);
    if (last.type === "place") {
      this.place(at, state.board[at]!);
      const image = this.men.get(at)?.image.setScale(ARRIVAL.scale);
      return image && tweenTo(this, image, { scale: 1 }, ARRIVAL);
    }
    const man = this.men.get(last.from);
    if (!man) return null;
    // Removes an image that is still at the target, since the map can hold just one man there.
    this.men.get(at)?.image.destroy();
    this.men.delete(last.from);
    this.men.set(at, man);
    return this.slide(man, at, isDropped ? { ms: SETTLE_MS } : SLIDE);
  }

  private async slide({ image }: Man, to: Point, how: { ms: number }): Promise<boolean> {
    const { x, y } = pointCenter(to);
    // Stops an earlier slide or swell, which would pull the image elsewhere at the same time.
    this.tweens.killTweensOf(image);
    image.setDepth(DEPTHS.moving);
    const arrived = await tweenTo(this, image, { x, y, scale: 1 }, how);
    // If the tween didn't finish, the depth is left alone: a newer animation may be using the
    // image.
    if (arrived) image.setDepth(DEPTHS.men);
    return arrived;
  }

  private async takeOff(point: Point): Promise<void> {
    const man = this.men.get(point);
    // Taken out of the map before the first wait, so renderState finds the point empty and doesn't
    // destroy the image while it shrinks.
    this.men.delete(point);
    if (!man) return;
    const { light, groove } = SIDES[man.color];
    const colors = [light, groove].map(hexColorToInt);
    burst(this, man.image, { colors, depth: DEPTHS.moving, count: 12, reach: 46, ms: 450 });
    if (await tweenTo(this, man.image, { scale: 0, alpha: 0 }, REMOVAL)) man.image.destroy();
  }

  /** Creates, replaces or removes the man's image at a point. */
  private place(point: Point, color: Color | null): void {
    const man = this.men.get(point);
    // Keeps an image that is already right, along with its running tween. The second test is
    // needed because a missing man gives undefined, while an empty point is null.
    if (man?.color === color || (!man && !color)) return;
    man?.image.destroy();
    this.men.delete(point);
    if (!color) return;
    const { x, y } = pointCenter(point);
    const image = this.add.image(x, y, manTexture(color)).setDepth(DEPTHS.men);
    this.men.set(point, { color, image });
  }

  private async flash(mills: readonly Mill[], origin: Point): Promise<void> {
    if (mills.length === 0) return;
    const keys = mills.map((mill) => mill.join());
    for (const key of keys) this.flashing.add(key);
    // Looks the men up when called, after the line has grown, so a man that has left by then isn't
    // included.
    const menOn = (points: readonly Point[]) =>
      points.flatMap((point) => this.men.get(point)?.image ?? []);
    await flashMills(this, { mills, origin, menOn, depth: DEPTHS.flash });
    for (const key of keys) this.flashing.delete(key);
    // The scene may have closed in the meantime. Otherwise the lasting lines are drawn from the
    // latest state, so a mill that was opened during the highlight stays unmarked.
    if (this.mills.active) this.drawMills();
  }

  private drawMills(): void {
    this.mills.clear();
    for (const { line } of this.closed) {
      if (!this.flashing.has(line.join())) drawMill(this.mills, line);
    }
  }

  /** Marks the loser's blocked men if the game ended because of them. */
  private showBlocked({ board, endReason, winner, white }: MorrisState, isNew: boolean): void {
    this.blocked.clear().setAlpha(1);
    if (endReason !== "no_moves") return;
    const loser = winner === white ? "b" : "w";
    drawBlocked(
      this.blocked,
      POINTS.filter((point) => board[point] === loser),
    );
    if (isNew) tweenTo(this, this.blocked.setAlpha(0), { alpha: 1 }, BLOCKED_FADE);
  }

  private pickUp(point: Point): boolean {
    // Ask first: the owner also selects the man, which redraws the hints before the man is lifted.
    if (!this.callbacks.onPick(point)) return false;
    this.held = this.men.get(point) ?? null;
    if (!this.held) return false;
    // A slide that is still running would drag the man away from the pointer.
    this.tweens.killTweensOf(this.held.image);
    this.held.image.setDepth(DEPTHS.moving).setScale(HELD_SCALE);
    return true;
  }

  private drop(from: Point, over: Point): void {
    this.aim.clear();
    // Set this before the callback: the answer can arrive synchronously.
    this.dropped = { from, at: over };
    // Letting go on the starting point isn't a move: the man goes home without the owner being
    // asked.
    if (from !== over && this.callbacks.onDrop(over)) {
      this.held = null;
      return;
    }
    this.dropped = null;
    this.letGo(from);
  }

  private letGo(from: Point): void {
    this.aim.clear();
    // Does nothing after an accepted drop, which has already cleared the held man.
    if (this.held) this.bringHome(this.held, from);
    this.held = null;
  }

  private bringHome(man: Man, to: Point): void {
    this.slide(man, to, { ms: HOME_MS });
  }
}

function manTexture(color: Color): string {
  return `morris-man-${color}`;
}
