import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellCentre, type Point } from "@/runtime/grid/gridLayout";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { isStill, tweenTo, wait } from "@/runtime/scene/motion";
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

/** From the back to the front. */
const DEPTHS = { board: 0, lamps: 1, cards: 2, sparks: 3 };

/** A card turns on its upright axis: until it stands on edge, then open. */
const ON_EDGE = 0.06;
const FOLD = { ms: 110, ease: "Sine.easeIn" };
const UNFOLD = { ms: 150, ease: "Back.easeOut" };
/** Under the finger or the mouse. */
const LIFT = 4;
const HOP = { by: 10, ms: 140, ease: "Sine.easeOut", yoyo: true };
const FLASH = { alpha: 0.9, ms: 660 };
const PAIR_SOUND_MS = 320;
const WAVE = { afterMs: 420, stepMs: 50 };

interface Card {
  /** Where it rests. */
  place: Point;
  body: Engine.GameObjects.Container;
  picture: Engine.GameObjects.Image;
  rim: Engine.GameObjects.Image;
  flash: Engine.GameObjects.Image;
  /** What lies up; null for the back. */
  face: number | null;
  /** Until then it opens: nobody can remember what was never seen. */
  opening: Promise<unknown>;
}

/** The drawn cards. With each state comes whether the viewer may turn one now. */
export class MemoryMatchScene extends BoardScene<MemoryMatchState, boolean> {
  protected override readonly animatesEveryState = true;
  private cards: Card[] = [];
  private lamps!: Engine.GameObjects.Graphics;
  private state: MemoryMatchState | null = null;
  private interactive = false;
  /** Cards whose flip is on its way to the referee, or waits for the one before. */
  private readonly turning = new Set<number>();
  private lifted: Card | null = null;
  /** Ends once the last pair has been heard; false when the table was closed before that. */
  private celebration: Promise<boolean> = Promise.resolve(true);

  constructor(private readonly onCardTap: (index: number) => void) {
    super("memorymatch-board");
  }

  /** The card begins to turn while its flip is sent; what it shows comes with the answer. */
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

  /** What the table has to sound waits until a pair has been heard. */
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

  /** Has ended once the turned card shows its face: whoever plays on needn't wait until it lies flat. */
  private async playFlip(state: MemoryMatchState, move: MemoryLastMove): Promise<void> {
    const { index, pair, matched } = move;
    if (!this.turning.delete(index)) this.cancelTurn();
    if (!matched || !isStill(this)) this.playSfx("sfx-flip", 0.55);
    const card = this.cards[index]!;
    // A card of the last missed pair is open already.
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

  /** Both cards light up in the colour of whoever found them. */
  private async celebrate(pair: CardPair): Promise<boolean> {
    const cards = pair.map((index) => this.cards[index]!);
    await Promise.all(cards.map(({ opening }) => opening));
    // Meanwhile more may have happened.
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

  /** The last pair is found: every card hops, from the upper left on. */
  private wave(): void {
    for (const [index, card] of this.cards.entries()) {
      const { row, col } = spotOf(index);
      this.hop(card, WAVE.afterMs + (row + col) * WAVE.stepMs);
    }
  }

  private hop(card: Card, delay = 0): void {
    void tweenTo(this, card.body, { y: card.place.y - HOP.by }, { ...HOP, delay });
  }

  /** Frames the first card of the turn and every found pair, and lights one lamp a pair. */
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

  /** Faces are painted when they are first seen: the table opens sooner. */
  private showFace(card: Card, face: number | null): void {
    card.face = face;
    const texture =
      face === null
        ? this.cardTexture("back", paintBack)
        : this.cardTexture(`face-${face}`, (context) => paintFace(context, face));
    card.picture.setTexture(texture);
  }

  /** Ends whatever moves the card, where it rests. */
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

  /** The card under the pointer that can be turned: a second tap on an open one means nothing. */
  private cardAt(point: Point): number | null {
    const spot = cellAtPoint(GRID, point);
    const index = spot && indexOf(spot);
    return index !== null && this.state && canTurn(this.state, index) ? index : null;
  }

  private cardTexture(name: string, paint: (context: CanvasRenderingContext2D) => void): string {
    return ensureCanvasTexture(this, `mem-${name}`, CARD.width, CARD.height, { paint });
  }
}
