import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, type Point } from "@/runtime/grid/gridLayout";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { isMotionReduced, tweenTo, wait } from "@/runtime/scene/motion";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { hexColorToInt } from "@/runtime/tokens";
import {
  CARDS,
  type CardPair,
  canTurn,
  type MemoryLastMove,
  type MemoryMatchState,
} from "../board";
import { BOARD_SIZE, CARD, GRID, indexOf, LAMP_RADIUS, LAMPS, spotOf } from "./layout";
import { paintBack, paintBoard, paintFace, paintFlash, paintRim } from "./painting";
import { OWNER_COLORS, ownerOf, pairOwners } from "./seatMarks";

/** From back to front. */
const DEPTHS = { board: 0, lamps: 1, cards: 2, sparks: 3 };

/** The horizontal scale at which a turning card shows only its edge, and its texture changes. */
const ON_EDGE = 0.06;
const FOLD = { ms: 110, ease: "Sine.easeIn" };
const UNFOLD = { ms: 150, ease: "Back.easeOut" };
/** How far a card rises on hover or press. */
const LIFT = 4;
const HOP = { by: 10, ms: 140, ease: "Sine.easeOut", yoyo: true };
const FLASH = { alpha: 0.9, ms: 660 };
const PAIR_SOUND_MS = 320;
const WAVE = { afterMs: 420, stepMs: 50 };

interface Card {
  /** The card's centre at rest. */
  place: Point;
  body: Engine.GameObjects.Container;
  picture: Engine.GameObjects.Image;
  rim: Engine.GameObjects.Image;
  flash: Engine.GameObjects.Image;
  /** The visible face; null for the back. */
  face: number | null;
  /** Resolves when the card has fully opened. It must not close earlier, or nobody could see it. */
  opening: Promise<unknown>;
}

/** The hint passed with each state says whether the viewer can turn a card now. */
export class MemoryMatchScene extends BoardScene<MemoryMatchState, boolean> {
  protected override readonly animatesEveryState = true;
  private cards: Card[] = [];
  private lamps!: Engine.GameObjects.Graphics;
  private state: MemoryMatchState | null = null;
  private interactive = false;
  /** Cards that the player tapped: their flips are sent, or queued behind an earlier one. */
  private readonly turning = new Set<number>();
  private lifted: Card | null = null;
  /** Resolves after the last pair's sound, or with false if the scene was closed first. */
  private celebration: Promise<boolean> = Promise.resolve(true);

  constructor(private readonly onCardTap: (index: number) => void) {
    super("memorymatch-board");
  }

  /** Starts turning the card at once; its face is known only when the server answers. */
  beginTurn(index: number): void {
    const card = this.cards[index];
    if (!card || card.face !== null || this.turning.has(index)) return;
    this.turning.add(index);
    void this.fold(card);
  }

  cancelTurn(): void {
    for (const index of this.turning) this.unfold(this.cards[index]!);
    this.turning.clear();
  }

  /** Delays sounds of the table until the pair's sound has ended. */
  override async cue(key: string, volume?: number): Promise<void> {
    if ((await this.whenSettled()) && (await this.celebration)) this.playSfx(key, volume);
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const board = ensureCanvasTexture(this, "mem-board", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    this.lamps = this.add.graphics().setDepth(DEPTHS.lamps);
    this.cards = CARDS.map((index) => this.addCard(cellCentre(GRID, spotOf(index))));
    bindBoardInput<number>(this, {
      hitTest: (point) => this.cardAt(point),
      onPreview: (index) => this.lift(index),
      onTap: this.onCardTap,
    });
  }

  protected override renderHints(interactive = false): void {
    this.interactive = interactive;
    if (!interactive) this.lift(null);
  }

  protected renderState(
    state: MemoryMatchState,
    animate: boolean,
    interactive?: boolean,
  ): Promise<void> | void {
    this.state = state;
    this.renderHints(interactive);
    if (animate && state.lastMove) return this.playFlip(state, state.lastMove);
    this.turning.clear();
    for (const [index, card] of this.cards.entries()) {
      this.halt(card);
      card.body.scaleX = 1;
      this.showFace(card, state.cards[index] ?? null);
    }
    this.renderOwners(state);
  }

  /**
   * Resolves as soon as the card's face is visible, so that the next flip needn't wait for the
   * rest.
   */
  private async playFlip(state: MemoryMatchState, move: MemoryLastMove): Promise<void> {
    const { index, pair, matched } = move;
    if (!this.turning.delete(index)) this.cancelTurn();
    if (!matched || !isMotionReduced(this)) this.playSfx("sfx-flip", 0.55);
    const card = this.cards[index]!;
    // A card of the last mismatch is already open.
    if (card.face !== null) this.hop(card);
    const turns = this.cards.map((each, at) => this.turn(each, state.cards[at] ?? null));
    await Promise.all(turns);
    if (!isOpen(this)) return;
    if (pair && matched) this.celebration = this.celebrate(pair);
    else this.renderOwners(state);
  }

  private async turn(card: Card, face: number | null): Promise<void> {
    if (card.face === face) return;
    await card.opening;
    if (!isOpen(this) || !(await this.fold(card))) return;
    this.showFace(card, face);
    this.unfold(card);
  }

  private fold(card: Card): Promise<boolean> {
    this.halt(card);
    const left = (card.body.scaleX - ON_EDGE) / (1 - ON_EDGE);
    const ms = Math.max(1, FOLD.ms * left);
    return tweenTo(this, card.body, { scaleX: ON_EDGE }, { ...FOLD, ms });
  }

  private unfold(card: Card): void {
    this.halt(card);
    card.opening = tweenTo(this, card.body, { scaleX: 1 }, UNFOLD);
  }

  private async celebrate(pair: CardPair): Promise<boolean> {
    const cards = pair.map((index) => this.cards[index]!);
    await Promise.all(cards.map(({ opening }) => opening));
    // The state may have changed meanwhile.
    if (!isOpen(this) || !this.state) return false;
    this.renderOwners(this.state);
    this.playSfx("sfx-pair", 0.6);
    const owner = ownerOf(this.state, pair[0]) ?? "solo";
    const colors = [hexColorToInt(OWNER_COLORS[owner]), 0xffffff];
    for (const card of cards) {
      this.hop(card);
      card.flash.setAlpha(FLASH.alpha);
      void tweenTo(this, card.flash, { alpha: 0 }, { ms: FLASH.ms });
      void burst(this, card.place, { colors, depth: DEPTHS.sparks, count: 12, reach: 80 });
    }
    if (this.state.phase === FINISHED_PHASE) this.wave();
    return wait(this, PAIR_SOUND_MS);
  }

  /** Animates all cards diagonally from the upper left when the game is finished. */
  private wave(): void {
    for (const [index, card] of this.cards.entries()) {
      const { row, col } = spotOf(index);
      this.hop(card, WAVE.afterMs + (row + col) * WAVE.stepMs);
    }
  }

  private hop(card: Card, delay = 0): void {
    void tweenTo(this, card.body, { y: card.place.y - HOP.by }, { ...HOP, delay });
  }

  /** Draws the frames of the first card and the matched pairs, and lights one lamp per pair. */
  private renderOwners(state: MemoryMatchState): void {
    for (const [index, card] of this.cards.entries()) {
      const rim = index === state.first ? "first" : ownerOf(state, index);
      card.rim.setVisible(rim !== null);
      if (rim === null) continue;
      const texture = this.cardTexture(`rim-${rim}`, (context) => paintRim(context, rim));
      card.rim.setTexture(texture);
    }
    this.lamps.clear();
    for (const [place, owner] of pairOwners(state).entries()) {
      const { x, y } = LAMPS[place]!;
      const color = hexColorToInt(OWNER_COLORS[owner]);
      this.lamps.fillStyle(color, 0.3).fillCircle(x, y, LAMP_RADIUS + 3);
      this.lamps.fillStyle(color, 1).fillCircle(x, y, LAMP_RADIUS);
    }
  }

  private addCard(place: Point): Card {
    const back = this.cardTexture("back", paintBack);
    const picture = this.add.image(0, 0, back);
    const rim = this.add.image(0, 0, back).setVisible(false);
    const flash = this.add.image(0, 0, this.cardTexture("flash", paintFlash)).setAlpha(0);
    const body = this.add.container(place.x, place.y, [picture, rim, flash]);
    body.setDepth(DEPTHS.cards);
    return { place, body, picture, rim, flash, face: null, opening: Promise.resolve() };
  }

  /** Textures are painted on first use, so that the board appears sooner. */
  private showFace(card: Card, face: number | null): void {
    card.face = face;
    const texture =
      face === null
        ? this.cardTexture("back", paintBack)
        : this.cardTexture(`face-${face}`, (context) => paintFace(context, face));
    card.picture.setTexture(texture);
  }

  /** Stops the card's animations and resets its height. */
  private halt({ body, place }: Card): void {
    this.tweens.killTweensOf(body);
    body.y = place.y;
  }

  private lift(index: number | null): void {
    const card = index !== null && this.interactive ? this.cards[index]! : null;
    if (card === this.lifted) return;
    for (const [each, by] of [
      [this.lifted, 0],
      [card, LIFT],
    ] as const) {
      if (each && !this.tweens.isTweening(each.body)) each.body.y = each.place.y - by;
    }
    this.lifted = card;
  }

  /** Returns the card under the pointer if it can be turned. */
  private cardAt(point: Point): number | null {
    const spot = cellAtPoint(GRID, point);
    const index = spot && indexOf(spot);
    return index !== null && this.state && canTurn(this.state, index) ? index : null;
  }

  private cardTexture(name: string, paint: (context: CanvasRenderingContext2D) => void): string {
    return ensureCanvasTexture(this, `mem-${name}`, CARD.width, CARD.height, { paint });
  }
}
