/*
 * Draws the four cards and animates the step from the last view to the next one. Both renderState
 * and renderHints end in paint, which compares the two views, puts each card in its final place if
 * the cards changed, and then lets deal, take or move animate towards that place. The scene keeps
 * no game logic: a press is reported through `onPick`, and its effect comes back as a new view.
 * Card ids are fixed slot numbers from 0 to 3, so a combined card stays in the slot whose id it
 * kept.
 */
import type { Engine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import {
  GAME_COLORS,
  GAME_FONT_FAMILY,
  hexColorToInt,
  MOTION_TOKENS,
  milliseconds,
} from "@/runtime/tokens";
import { type DraftPiece, finishedPiece, formatFraction, type Hand, TARGET } from "../arithmetic";
import type { Math24State } from "../rules";
import { ARENA, PLATE, slotAt, slotCentre } from "./layout";
import { BADGE, CARD_TEXTURE, paintArena, paintBadge, paintCard } from "./painting";

/** What the scene draws besides the state. */
export interface ArenaView {
  /**
   * A change in these numbers is what makes the scene deal the cards anew.
   */
  hand: Hand;
  /**
   * Compared by reference. Pass on the same array while the cards are unchanged, because a copy
   * would count as a change and stop running animations.
   */
  tiles: readonly DraftPiece[];
  /** Up to two card ids, in the order chosen. */
  selected: readonly number[];
  /** Cards can be selected now. */
  isOpen: boolean;
}

const MERGE_MS = milliseconds(MOTION_TOKENS.slow);
/**
 * Cards start 45 ms apart, so the last of the four begins after 3 * 45 = 135 ms.
 */
const DEAL = { scale: 0.8, nextMs: 45 };
/**
 * Here, as in DEAL and FINISHED, `scale` is where the animation starts, and it ends at 1. In TAKEN
 * it is the scale at the end.
 */
const MERGED = { scale: 0.92, ms: MERGE_MS };
const FINISHED = { scale: 1.14, ms: 1.4 * MERGE_MS };
const TAKEN = { scale: 0.75, ms: 0.6 * MERGE_MS };
/**
 * A taken card lies below the others, so it slides under the card that absorbs it.
 */
const DEPTHS = { arena: 0, taken: 1, card: 2, sparks: 3 };
const INK = "#1d2f63";
/** Smaller fonts for longer texts, such as fractions. */
const VALUE_SIZES = [
  { mostCharacters: 3, size: 56 },
  { mostCharacters: 5, size: 44 },
  { mostCharacters: Number.POSITIVE_INFINITY, size: 32 },
];
const VALUE_Y = -3;

type Text = Engine.GameObjects.Text;

/**
 * The other objects are children of `box`, so moving, scaling or fading the box carries them
 * along.
 */
interface Tile {
  box: Engine.GameObjects.Container;
  face: Engine.GameObjects.Image;
  value: Text;
  badge: Engine.GameObjects.Image;
  mark: Text;
}

export class Math24ArenaScene extends BoardScene<Math24State, ArenaView> {
  /**
   * The index in this array is the card id.
   */
  private tiles: Tile[] = [];
  /**
   * The view painted last, or null before the first. Presses are checked against it, so they
   * follow what is on screen.
   */
  private view: ArenaView | null = null;

  constructor(
    private readonly onPick: (id: number) => void,
    private readonly format: (value: number) => string,
  ) {
    super("math24-arena");
  }

  protected createBoard(): void {
    const { width, height } = ARENA;
    const arena = ensureCanvasTexture(this, "math24-arena", width, height, { paint: paintArena });
    this.add.image(width / 2, height / 2, arena).setDepth(DEPTHS.arena);
    this.addText(PLATE.x, PLATE.y, 51, GAME_COLORS.boardHighlight).setText(this.format(TARGET));
    for (const isLit of [false, true]) {
      const paint = (context: CanvasRenderingContext2D) => paintCard(context, isLit);
      const { width, height } = CARD_TEXTURE;
      ensureCanvasTexture(this, faceKey(isLit), width, height, { paint });
    }
    const size = 2 * BADGE.radius + 2;
    ensureCanvasTexture(this, "math24-badge", size, size, { paint: paintBadge });
    // Comes after the textures, because addTile creates images that refer to the card face and the
    // badge by key.
    this.tiles = [0, 1, 2, 3].map((id) => this.addTile(id));
    bindPressCommit<number>(this, {
      hitTest: (point) => {
        // Card 0 is a valid hit, so the id is compared with null and not tested for truth. Slots
        // whose card was combined away give null, too.
        const id = this.view?.isOpen ? slotAt(point) : null;
        return id !== null && this.view!.tiles.some((tile) => tile.id === id) ? id : null;
      },
      onCommit: this.onPick,
    });
  }

  protected renderState(_state: Math24State, animate: boolean, view?: ArenaView): void {
    if (view) this.paint(view, animate);
  }

  /** Cards also change without a new state: after each step of the draft. */
  protected override renderHints(view?: ArenaView): void {
    if (view) this.paint(view, true);
  }

  /**
   * Without `animate`, the cards are simply placed and drawn in their final look.
   */
  private paint(view: ArenaView, animate: boolean): void {
    const before = this.view;
    this.view = view;
    const finished = finishedPiece(view.tiles);
    // On the first paint `before` is null, so the comparison is with undefined and the cards are
    // dealt. Later, hands are compared by content, such as "1,3,4,6".
    const isDealt = before?.hand.join() !== view.hand.join();
    const hasChanged = isDealt || before?.tiles !== view.tiles;
    for (const [id, tile] of this.tiles.entries()) {
      const piece = view.tiles.find((candidate) => candidate.id === id);
      const order = view.selected.indexOf(id);
      // Must precede the animations, which start from the resting place. A change of selection
      // alone skips this, so a card still in motion goes on undisturbed.
      if (hasChanged) this.rest(tile, id, piece !== undefined);
      const isTaken = !piece && !isDealt && before?.tiles.some((card) => card.id === id);
      // Runs even if the cards are the same, because the selection marks may have changed.
      if (piece) this.draw(tile, piece, order, piece === finished);
      if (!animate || !hasChanged) continue;
      // A new hand goes first, so that a card which returns with it is dealt and doesn't slide out
      // of an old combination.
      if (isDealt) this.deal(tile, id);
      else if (isTaken) this.take(tile, holderOf(view.tiles, id));
      else if (piece) this.move(tile, piece, before!.tiles, piece === finished);
    }
  }

  private draw(tile: Tile, { value }: DraftPiece, order: number, isFinished: boolean): void {
    const text = formatFraction(value, this.format);
    // The first row that fits wins: a text of 3 characters gets 56, one of 4 gets 44, one of 6
    // gets 32. The last row has no limit, so a size is always found.
    const { size } = VALUE_SIZES.find(({ mostCharacters }) => text.length <= mostCharacters)!;
    tile.face.setTexture(faceKey(isFinished || order >= 0));
    tile.value.setText(text).setFontSize(size);
    // The check mark outranks the selection number. A card selected first has order 0 and shows 1,
    // and an empty mark hides the badge as well.
    const mark = isFinished ? "✓" : order >= 0 ? this.format(order + 1) : "";
    tile.badge.setVisible(mark !== "");
    tile.mark.setText(mark);
  }

  /** Stops the card's animations and puts it in its final place. */
  private rest({ box }: Tile, id: number, isThere: boolean): void {
    this.tweens.killTweensOf(box);
    const { x, y } = slotCentre(id);
    box.setPosition(x, y).setScale(1).setAlpha(1).setDepth(DEPTHS.card).setVisible(isThere);
  }

  private deal({ box }: Tile, id: number): void {
    const end = { scaleX: 1, scaleY: 1, alpha: 1 };
    box.setScale(DEAL.scale).setAlpha(0);
    void tweenTo(this, box, end, { ms: MERGE_MS, delay: id * DEAL.nextMs, ease: "Back.easeOut" });
  }

  /** Slides the card under the one it was combined into, then hides it. */
  private async take({ box }: Tile, holder: number): Promise<void> {
    const { scale, ms } = TAKEN;
    // The rest call just before has hidden this card and raised it, so both are reversed for the
    // slide.
    box.setVisible(true).setDepth(DEPTHS.taken);
    const end = { ...slotCentre(holder), scaleX: scale, scaleY: scale };
    // Hiding depends on the result: without the check, a slide cut short by rest could hide a card
    // that an undo had just brought back.
    if (await tweenTo(this, box, end, { ms, ease: "Sine.easeIn" })) box.setVisible(false);
  }

  /** Animates a card whose value changed, or one that an undo restored. */
  private move(
    { box }: Tile,
    piece: DraftPiece,
    before: readonly DraftPiece[],
    isFinished: boolean,
  ): void {
    const earlier = before.find(({ id }) => id === piece.id);
    // Combining lengthens the token list and undoing shortens it, so equal length means an
    // untouched card. A restored card has no earlier piece, so the comparison fails and it is
    // animated.
    if (earlier?.tokens.length === piece.tokens.length) return;
    // Read before the box is moved below, while it still stands in its resting place.
    const end = { x: box.x, y: box.y, scaleX: 1, scaleY: 1 };
    const { scale, ms } = isFinished ? FINISHED : MERGED;
    if (!earlier) {
      // An undo that gives card 2 back from card 1 starts it in slot 1, under that card, and
      // slides it to slot 2.
      const from = slotCentre(holderOf(before, piece.id));
      box.setPosition(from.x, from.y).setDepth(DEPTHS.taken);
    }
    box.setScale(scale);
    void tweenTo(this, box, end, { ms, ease: "Back.easeOut" });
    if (!isFinished) return;
    const colors = [GAME_COLORS.boardHighlight, GAME_COLORS.action].map(hexColorToInt);
    void burst(this, end, { colors, depth: DEPTHS.sparks, reach: 120, count: 26 });
  }

  private addTile(id: number): Tile {
    const { x, y } = slotCentre(id);
    // The order of these properties is the drawing order, because a container draws its children
    // in list order. The value must follow the face, and the mark must follow the badge.
    const tile = {
      face: this.add.image(0, 0, faceKey(false)),
      value: this.addText(0, VALUE_Y, VALUE_SIZES[0]!.size, INK),
      badge: this.add.image(BADGE.x, BADGE.y, "math24-badge"),
      mark: this.addText(BADGE.x, BADGE.y, 17, GAME_COLORS.boardHighlight),
    };
    const box = this.add.container(x, y, Object.values(tile)).setDepth(DEPTHS.card);
    return { box: box.setVisible(false), ...tile };
  }

  private addText(x: number, y: number, size: number, color: string): Text {
    const style = { fontFamily: GAME_FONT_FAMILY, fontStyle: "bold", fontSize: `${size}px`, color };
    return this.add.text(x, y, "", style).setOrigin(0.5);
  }
}

/**
 * Used both to create the textures and to look them up, so the two can't drift apart.
 */
const faceKey = (isLit: boolean) => `math24-card-${isLit ? "lit" : "plain"}`;

/** The id of the card that this one was combined into. */
function holderOf(tiles: readonly DraftPiece[], id: number): number {
  // Tokens contain the ids of the cards they were built from. If no card holds this id, the id
  // itself is returned and the card stays in its own slot.
  return tiles.find(({ tokens }) => tokens.includes(id))?.id ?? id;
}
