/*
 * Draws the board and one image per player, and brings the pawns to the positions of each state it
 * is given. An animated state first waits for the die, then for the ride of the moved pawn; after
 * that, or at once without animation, the pawns are set on their spots and the last move is
 * outlined. The ring around the pawn that can roll takes its position from `places`, so the spots
 * must be updated before the ring is shown again.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { PlayerId } from "@/runtime/rules/state";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { FINAL_SQUARE } from "../board";
import type { LastMove, SnakesLaddersState } from "../rules";
import { BOARD, linkPath, type Point, pawnSpot, squareCentre } from "./layout";
import { paintBoard } from "./painting";
import { PAWN_SIZE, paintPawn } from "./pawns";
import { rideMove } from "./ride";

interface Labels {
  square(square: number): string;
  start: string;
}

export interface TableHints {
  /** Resolves when the die has landed: pawns wait for it. */
  landing: Promise<unknown> | null;
  /** The player whose pawn is marked because they can roll now, or null. */
  ready: PlayerId | null;
}

/** From back to front. */
const DEPTHS = { board: 0, lastMove: 4, ring: 5, pawns: 6, moving: 7, sparks: 8 };

const GOLD = 0xffec9d;
const LAST_MOVE_COLORS = { walk: 0x8ff4dc, ladder: GOLD, snake: 0xff9fb0 };
const RING = { radius: 23, width: 4 };
const LEAP = { scale: 1.3, ms: 170, ease: "Sine.easeOut", yoyo: true };

type Pawn = Engine.GameObjects.Image;

export class SnakesLaddersScene extends BoardScene<SnakesLaddersState, TableHints> {
  private readonly pawns = new Map<PlayerId, Pawn>();
  /** The target position of each pawn; animations may still be running. */
  private places = new Map<PlayerId, Point>();
  private lastMove!: Engine.GameObjects.Graphics;
  private ring!: Engine.GameObjects.Arc;
  private stopPulse = () => {};
  private ready: PlayerId | null = null;

  constructor(private readonly labels: Labels) {
    super("snakesladders-board");
  }

  protected createBoard(): void {
    const { width, height } = BOARD;
    const key = ensureCanvasTexture(this, "snl-board", width, height, {
      paint: (context) => paintBoard(context, this.labels),
    });
    this.add.image(width / 2, height / 2, key).setDepth(DEPTHS.board);
    this.lastMove = this.add.graphics().setDepth(DEPTHS.lastMove);
    this.ring = this.add.circle(0, 0, RING.radius).setDepth(DEPTHS.ring).setVisible(false);
    this.ring.setStrokeStyle(RING.width, 0xffffff, 0.95);
  }

  protected override renderHints(hints?: TableHints): void {
    // While the scene is busy, the ring is left alone; `renderState` sets it at its end from its
    // own hints.
    if (!this.busy) this.showReady(hints?.ready ?? null);
  }

  protected async renderState(
    state: SnakesLaddersState,
    animate: boolean,
    hints?: TableHints,
  ): Promise<void> {
    const { lastMove } = state;
    this.showReady(null);
    const moves = animate && lastMove !== null;
    if (moves) {
      // The result of the landing isn't looked at, and without a landing the ride simply starts.
      await hints?.landing;
      // After an interrupted ride, nothing more of this state is drawn, so it can't overwrite what
      // a later state has placed.
      if (!(await this.animateMove(state, lastMove))) return;
    }
    this.places = this.spots(state);
    // The loop covers all pawns, not just the moved one: a pawn that joins or leaves a square also
    // changes the spots of the others there.
    for (const [player, spot] of this.places) {
      const pawn = this.pawnOf(state, player);
      // A leftover tween, such as a ride or the winner's leap, would otherwise go on changing the
      // pawn after it has been placed. It can also stop in mid-hop, which is why direct placement
      // resets the scale to 1.
      this.tweens.killTweensOf(pawn);
      if (moves) tweenTo(this, pawn, { ...spot }, { ms: 90 });
      else pawn.setPosition(spot.x, spot.y).setScale(1);
      pawn.setDepth(DEPTHS.pawns);
    }
    this.drawLastMove(lastMove);
    this.showReady(hints?.ready ?? null);
    // This has to follow the loop, whose `killTweensOf` would stop the leap.
    if (moves && lastMove.to === FINAL_SQUARE) this.celebrate(this.pawns.get(lastMove.player)!);
  }

  private animateMove(state: SnakesLaddersState, move: LastMove): Promise<boolean> {
    const pawn = this.pawnOf(state, move.player).setDepth(DEPTHS.moving);
    this.lastMove.clear();
    // The goal is the spot in the new state, so it already allows for other pawns on the square.
    return rideMove(this, pawn, move, this.spots(state).get(move.player)!);
  }

  private pawnOf({ players }: SnakesLaddersState, player: PlayerId): Pawn {
    const known = this.pawns.get(player);
    if (known) return known;
    const seat = players.indexOf(player);
    const key = ensureCanvasTexture(this, `snl-pawn-${seat}`, PAWN_SIZE, PAWN_SIZE, {
      paint: (context) => paintPawn(context, seat),
    });
    // A new pawn lies at 0, 0 until a caller moves it.
    const pawn = this.add.image(0, 0, key);
    this.pawns.set(player, pawn);
    return pawn;
  }

  private spots({ players, positions }: SnakesLaddersState): Map<PlayerId, Point> {
    // The count includes the player's own pawn, so a pawn standing alone gets 1.
    const pawnsOn = (square: number) =>
      players.filter((player) => positions[player] === square).length;
    return new Map(
      players.map((player, seat) => {
        const square = positions[player]!;
        return [player, pawnSpot(square, seat, pawnsOn(square))];
      }),
    );
  }

  private drawLastMove(move: LastMove | null): void {
    this.lastMove.clear();
    if (!move) return;
    const { landed, to, transition } = move;
    const mark = (square: number, color: number) => {
      const { x, y } = squareCentre(square);
      this.lastMove.lineStyle(3.5, color, 0.95).strokeRoundedRect(x - 25, y - 25, 50, 50, 9);
    };
    // Squares count from 1, so a `landed` of 0 is outlined on square 1.
    mark(Math.max(landed, 1), LAST_MOVE_COLORS.walk);
    if (!transition) return;
    const color = LAST_MOVE_COLORS[transition];
    mark(to, color);
    this.lastMove.lineStyle(3, color, 0.6).beginPath();
    for (const { x, y } of linkPath(landed, to, transition, 40)) this.lastMove.lineTo(x, y);
    this.lastMove.strokePath();
  }

  private showReady(player: PlayerId | null): void {
    const place = player === null ? undefined : this.places.get(player);
    // Repeated hints for the same player don't restart the pulse. This test ignores a changed
    // place, so `renderState` first passes null: a player who rolls again then gets the ring at
    // the new spot. A player without a stored place gets no ring.
    if (player === this.ready && this.ring.visible === !!place) return;
    this.ready = player;
    this.stopPulse();
    this.ring.setVisible(!!place);
    if (!place) return;
    this.ring.setPosition(place.x, place.y).setAlpha(1);
    this.stopPulse = pulse(this, this.ring, { alpha: 0.35 }, { ms: 700, beats: 4 });
  }

  private celebrate(pawn: Pawn): void {
    const colors = [GOLD, ...SEAT_PALETTE.map(({ color }) => hexColorToInt(color))];
    const sparks = { colors, depth: DEPTHS.sparks, count: 40, reach: 150, ms: 1000, fall: 120 };
    burst(this, pawn, sparks);
    tweenTo(this, pawn, { scale: LEAP.scale }, LEAP);
  }
}
