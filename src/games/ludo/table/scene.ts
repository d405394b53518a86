/*
 * Shows the game on the board and reports taps on pawns. The first state, or one without
 * animation, is placed directly; later ones wait for the die, move the changed pawns one by one,
 * and then let shared squares settle. The marks for possible moves are removed before pawns move
 * and drawn again at the end. `drawn` holds the newest state and serves rendering as well as hit
 * testing, while the pawn images are created once and reused.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { cornerOf, YARD } from "../board";
import type { LudoState } from "../rules";
import { BOARD_SIZE, CELL_SIZE, type Point, pieceSpot, shownPositions } from "./layout";
import { type MoveMarks, showMoves } from "./moveMarks";
import { paintBoard } from "./painting";
import {
  advance,
  PAWN_PICTURES,
  type Pawn,
  type PawnMove,
  pawnTexture,
  seatColor,
  sendBack,
  standingOn,
} from "./pawns";

/**
 * What the scene needs from its owner; it reports taps but does not decide or send moves.
 */
interface Callbacks {
  onPawnTap(player: PlayerId, piece: number): void;
  /** Called when a captured pawn starts to move back to its yard. */
  onCapture(mover: PlayerId, victim: PlayerId, heights: readonly number[]): void;
  /** Whether this device moves the player's pawns. */
  controls(player: PlayerId): boolean;
  pieceLabel(piece: number): string;
}

export interface TableHints {
  /** Resolves when the die has landed: pawns wait for it. */
  landing: Promise<unknown> | null;
  /** A move has been sent: no other pawn can be chosen. */
  sent: boolean;
  /** Whether this device celebrates the winner. */
  celebrates: boolean;
}

/** From back to front. Pawns further down the board are drawn over the others. */
const DEPTHS = { board: 0, ghosts: 8, pawns: 10, moving: 20, marks: 21, sparks: 30 };

/** In board units. Larger than a pawn, so that it is easy to tap. */
const TAP_REACH = 44;
/** Smaller than the depth difference between two rows. */
const IN_FRONT = 0.01;
const PRESSED_ALPHA = 0.7;
/**
 * When a pawn shares a start square with its owner's pawn, both are drawn smaller, side by side.
 */
const PAIR = { scale: 0.82, apart: 0.21 * CELL_SIZE };
const SETTLE_MS = 90;
const CONFETTI = { count: 40, reach: 150, ms: 1400, size: 14, fall: 260 };
const CONFETTI_SPOTS = [
  [150, 160],
  [470, 130],
  [310, 90],
  [220, 200],
  [420, 210],
] as const;

/**
 * A pawn's image together with the player and piece it belongs to.
 */
interface Placed {
  pawn: Pawn;
  player: PlayerId;
  piece: number;
}

/**
 * Where and how a pawn should rest once its movements are over.
 */
interface Stand {
  pawn: Pawn;
  spot: Point;
  depth: number;
  scale: number;
}

export class LudoScene extends BoardScene<LudoState, TableHints> {
  protected override readonly animatesEveryState = true;
  /**
   * Keyed by `player:piece`, filled by setUp on the first placement.
   */
  private readonly pawns = new Map<string, Placed>();
  private hasPictures = false;
  /**
   * Set as soon as rendering starts, so during an animation it is already ahead of what is on
   * screen.
   */
  private drawn: LudoState | null = null;
  private marks: MoveMarks | null = null;

  constructor(private readonly callbacks: Callbacks) {
    super("ludo-board");
  }

  protected override canRender(): boolean {
    return this.hasPictures;
  }

  protected override async onBoardReady(): Promise<void> {
    if (!(await loadPictures(this, PAWN_PICTURES))) return;
    // canRender returns this flag, so it has to be set before the buffered state is flushed. If
    // loading fails it stays false.
    this.hasPictures = true;
    this.flushBufferedState();
  }

  /**
   * Connects the input only. The board's picture depends on the seats and is made by setUp.
   */
  protected createBoard(): void {
    bindPressCommit<Placed>(this, {
      hitTest: (point) => this.pawnAt(point),
      onPress: ({ pawn }) => pawn.setAlpha(PRESSED_ALPHA),
      onCancel: ({ pawn }) => pawn.setAlpha(1),
      // Reports movable and immovable pawns alike; the callback has to tell them apart.
      onCommit: ({ pawn, player, piece }) => {
        pawn.setAlpha(1);
        this.callbacks.onPawnTap(player, piece);
      },
    });
    this.input.on("pointermove", (pointer: Point) => {
      const placed = this.pawnAt(pointer);
      const isPlayable = placed && this.isMovable(placed) && this.callbacks.controls(placed.player);
      this.input.setDefaultCursor(isPlayable ? "pointer" : "default");
    });
  }

  protected override renderHints(hints?: TableHints): void {
    // While busy, the marks are left to renderState, which ends by drawing them.
    if (!this.busy) this.markMoves(hints);
  }

  protected async renderState(
    state: LudoState,
    animate: boolean,
    hints?: TableHints,
  ): Promise<void> {
    const before = this.drawn;
    this.drawn = state;
    // The old marks would stay behind at the places the pawns are about to leave.
    this.marks?.clear();
    if (before === null || !animate) {
      this.placeAll(state);
    } else {
      await hints?.landing;
      // The scene may have been closed during the wait, so this check comes before any pawn is
      // touched. An interrupted drawing ends here without marks or confetti.
      if (!isOpen(this) || !(await this.movePawns(before, state))) return;
      this.settlePairs(state);
    }
    this.markMoves(hints);
    // A finished game that is placed without animation gets no confetti.
    if (animate && state.winner !== null && hints?.celebrates) this.celebrate();
  }

  private placeAll(state: LudoState): void {
    if (this.pawns.size === 0) this.setUp(state);
    for (const { pawn, spot, scale, depth } of this.stands(state)) {
      // A running tween would overwrite the values set below. The angle is reset too, as a
      // captured pawn may be stopped in the middle of its spin.
      this.tweens.killTweensOf(pawn);
      pawn.setPosition(spot.x, spot.y).setScale(scale).setAngle(0).setDepth(depth);
    }
  }

  /**
   * Creates four pawns for each player and the board's picture. The pawns start at 0, 0 and are
   * positioned by placeAll straight afterwards.
   */
  private setUp({ players }: LudoState): void {
    const seatAt: (number | null)[] = [null, null, null, null];
    for (const [seat, player] of players.entries()) {
      seatAt[cornerOf(seat, players.length)] = seat;
      for (const piece of [0, 1, 2, 3]) {
        const pawn = this.add.image(0, 0, pawnTexture(seat));
        this.pawns.set(`${player}:${piece}`, { pawn, player, piece });
      }
    }
    const paint = (context: CanvasRenderingContext2D) => paintBoard(context, seatAt);
    const key = ensureCanvasTexture(this, "ludo-board", BOARD_SIZE, BOARD_SIZE, { paint });
    this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, key).setDepth(DEPTHS.board);
  }

  /**
   * Animates all moved pawns one after the other, the mover's first. Resolves to false if
   * interrupted.
   */
  private async movePawns(before: LudoState, state: LudoState): Promise<boolean> {
    // Taken from the old state, since the turn may have passed on in the new one.
    const mover = before.turn;
    const moves = this.movesBetween(before, state);
    // Moving first, the capturing pawn reaches the square before its victim leaves it.
    for (const { player, ...move } of [
      ...moves.filter(({ player }) => player === mover),
      ...moves.filter(({ player }) => player !== mover),
    ]) {
      const { pawn, corner, piece, from } = move;
      pawn.setDepth(DEPTHS.moving);
      // A pawn whose new position is the yard has been captured.
      if (move.to === YARD && mover !== null) {
        const heights = [from, YARD].map((at) => pieceSpot(corner, at, piece).y / BOARD_SIZE);
        this.callbacks.onCapture(mover, player, heights);
      }
      // More than one changed pawn means a capture; advance then leaves the sound to sendBack.
      const isHitting = moves.length > 1;
      const arrived = await (move.to === YARD
        ? sendBack(this, move)
        : advance(this, move, isHitting));
      if (!arrived) return false;
      pawn.setDepth(depthAt(pawn));
    }
    return true;
  }

  /**
   * Compares positions pawn by pawn. A pawn at home that is merely drawn on another square is not
   * listed, as its position is unchanged; settlePairs shifts it.
   */
  private movesBetween(before: LudoState, state: LudoState): (PawnMove & { player: PlayerId })[] {
    const { players } = state;
    return players.flatMap((player, seat) => {
      const now = state.pieces[player]!;
      const shown = shownPositions(now);
      return before.pieces[player]!.flatMap((from, piece) => {
        const to = now[piece]!;
        if (to === from) return [];
        const { pawn } = this.pawns.get(`${player}:${piece}`)!;
        const corner = cornerOf(seat, players.length);
        return [{ player, pawn, seat, corner, piece, from, to, shownAt: shown[piece]! }];
      });
    });
  }

  /** Moves pawns that share a square apart, and back when one of them has left. */
  private settlePairs(state: LudoState): void {
    for (const { pawn, spot, scale, depth } of this.stands(state)) {
      pawn.setDepth(depth);
      // Compares `scaleX` only: the landing squash changes `scaleY`, so a pawn alone on its square
      // may finish it.
      if (pawn.x === spot.x && pawn.y === spot.y && pawn.scaleX === scale) continue;
      // The pawn that has just landed is still being squashed.
      this.tweens.killTweensOf(pawn);
      // `scale` sets both axes, which also undoes a squash that was cut short.
      tweenTo(this, pawn, { ...spot, scale }, { ms: SETTLE_MS, ease: "Sine.easeOut" });
    }
  }

  /** Where to draw each pawn. If two share a square, the current player's is in front. */
  private stands({ players, pieces, turn }: LudoState): Stand[] {
    const stands = [...this.pawns.values()].map(({ pawn, player, piece }) => {
      const corner = cornerOf(players.indexOf(player), players.length);
      const position = shownPositions(pieces[player]!)[piece]!;
      const spot = standingOn(pieceSpot(corner, position, piece));
      // Taking the depth before pairs are set apart is fine, as they differ in x alone.
      return { pawn, spot, depth: depthAt(spot) + (player === turn ? IN_FRONT : 0) };
    });
    return stands.map(({ pawn, spot, depth }) => {
      // Exact comparison works because track squares have whole cell numbers, so the same square
      // reached from two corners gives equal coordinates.
      const here = stands.filter((other) => other.spot.x === spot.x && other.spot.y === spot.y);
      if (here.length === 1) return { pawn, spot, depth, scale: 1 };
      // The pawn that comes first in the map goes left. Each moves 0.21 × 52 = 10.92 units, so
      // their centres are about 22 apart.
      const side = here[0]!.pawn === pawn ? -1 : 1;
      const aside = { x: spot.x + side * PAIR.apart, y: spot.y };
      return { pawn, spot: aside, depth, scale: PAIR.scale };
    });
  }

  private markMoves(hints?: TableHints): void {
    this.marks?.clear();
    this.marks = null;
    const { drawn } = this;
    // Once a move has been sent, the old marks are gone and no new ones appear.
    if (!drawn || hints?.sent) return;
    this.marks = showMoves(this, drawn, {
      depths: DEPTHS,
      pawnOf: (player, piece) => this.pawns.get(`${player}:${piece}`)!.pawn,
      pieceLabel: this.callbacks.pieceLabel,
    });
  }

  /** Returns the nearest pawn within reach; movable pawns are preferred. */
  private pawnAt(point: Point): Placed | null {
    let best: Placed | null = null;
    let least = TAP_REACH;
    for (const placed of this.pawns.values()) {
      const { pawn } = placed;
      const distance =
        Math.hypot(pawn.x - point.x, pawn.y - point.y) +
        (this.isMovable(placed) ? 0 : CELL_SIZE / 4);
      if (distance < least) [best, least] = [placed, distance];
    }
    return best;
  }

  private isMovable({ player, piece }: Placed): boolean {
    // `legalMoves` holds piece numbers of the player on turn, so the player has to match as well.
    // Before the first state nothing is movable.
    return player === this.drawn?.turn && this.drawn.legalMoves.includes(piece);
  }

  private celebrate(): void {
    const colors = [0, 1, 2, 3].map(seatColor);
    for (const [x, y] of CONFETTI_SPOTS)
      burst(this, { x, y }, { ...CONFETTI, colors, depth: DEPTHS.sparks });
  }
}

/**
 * Ranges from 10 to 11 on the board, for example 10.5 at half height, and so stays below the depth
 * of moving pawns. One row makes a difference of 52 / 620, about 0.08.
 */
const depthAt = ({ y }: Point) => DEPTHS.pawns + y / BOARD_SIZE;
