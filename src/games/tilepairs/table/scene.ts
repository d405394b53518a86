/*
 * Shows a board of tiles, animates its changes and reports taps through onPick. A new state passes
 * through renderState, which compares it with the tiles shown before and animates the differences.
 * A change of the view alone, such as a selection or a hint, needs just renderHints. Both rely on
 * the remembered tiles, shown and view, so these must be updated in the given order. Animations
 * can be interrupted by newer ones, and each new one therefore starts by stopping the old and
 * setting a known position or scale.
 */
import type { Engine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo, wait } from "@/runtime/scene/motion";
import { bindPressCommit } from "@/runtime/scene/pressCommit";
import { isOpen } from "@/runtime/scene/sceneEnd";
import { GAME_COLORS, hexColorToInt, seatColors } from "@/runtime/tokens";
import {
  gapsOf,
  isFreeTile,
  isOpenSide,
  POSITIONS,
  type TilePair,
  type Tiles,
  withoutPair,
} from "../board";
import type { TilePairsState } from "../state";
import { BOARD, positionAt, TILE, tileCentre } from "./layout";
import { paintBoard, paintLock, paintOpenSides, paintRing, paintTile, type Ring } from "./painting";

const LIFT = { y: -5, scale: 1.05, ms: 110, ease: "Back.easeOut" };
const PRESS_SCALE = 0.95;
const TAKE_MS = 160;
const APPEAR = { from: 0.7, ms: 180 };
const TURN_MS = 90;
const GLINT_MS = 600;
const NUDGE = { reach: 5, ms: 55 };
const LIFTED_ALPHA = 0.45;
const WAITING_TINT = 0xc4cbd4;
const SPARKS = [GAME_COLORS.boardHighlight, GAME_COLORS.tileIvory].map(hexColorToInt);
const CELEBRATION = { count: 48, reach: 250, ms: 1100, size: 15, fall: 90 };
/**
 * The depth also records whether a tile is raised: raise and press read it back from the
 * container.
 */
const DEPTHS = { still: 1, raised: 2, sparks: 3 };

export interface TileBoardView {
  selected: number | null;
  /** Whether a tap selects a tile now. */
  interactive: boolean;
  pending: boolean;
  /** Tiles that the player has taken, but that aren't confirmed yet. */
  lifting: readonly number[];
  hint: TilePair | null;
  /** The tiles are face down while the game is paused, so that nobody can look for pairs. */
  covered: boolean;
}

type Image = Engine.GameObjects.Image;

/**
 * The container moves, scales and fades the whole tile. The images inside can be changed on their
 * own, for instance when a press shrinks the face alone.
 */
interface Stone {
  place: Engine.GameObjects.Container;
  face: Image;
  mark: Image;
  ring: Image;
  glint: Image;
}

/**
 * Stands for a board that isn't known yet, and in renderHints also for a covered one, so that no
 * marks appear.
 */
const NO_TILES: Tiles = [];

/** A player's tiles. They are face down for spectators. */
export class TilePairsScene extends BoardScene<TilePairsState, TileBoardView> {
  /**
   * The index in this list is the board position. Gaps keep their stone, which is just hidden, so
   * a tile can come back after an undo.
   */
  private stones: Stone[] = [];
  private tiles: Tiles = NO_TILES;
  /** The visible kinds. Null for gaps, undefined for tiles that are face down. */
  private shown: readonly (number | null | undefined)[] = [];
  /**
   * The view drawn last. Taps read it, so without a view nothing can be pressed.
   */
  private view: TileBoardView | null = null;
  private pressed: number | null = null;

  constructor(private readonly onPick: (index: number) => void) {
    super("tilepairs-table");
  }

  protected createBoard(): void {
    const { width, height } = BOARD;
    const felt = ensureCanvasTexture(this, "tp-felt", width, height, { paint: paintBoard });
    this.add.image(width / 2, height / 2, felt);
    this.stones = Array.from({ length: POSITIONS }, (_, index) => this.addStone(index));
    bindPressCommit<number>(this, {
      // positionAt finds a tile for every point, so the gaps between tiles react to taps as well.
      hitTest: (pointer) => (this.view?.interactive ? positionAt(pointer) : null),
      onPress: (index) => this.press(index),
      onCancel: () => this.press(null),
      onCommit: (index) => {
        // The press must end before the pick is reported. A pick can raise the tile, and press
        // skips raised tiles, so the face would stay at 0.95 of its size.
        this.press(null);
        this.onPick(index);
      },
    });
  }

  private addStone(index: number): Stone {
    const { x, y } = tileCentre(index);
    const [face, glint, mark, ring] = [
      this.add.image(0, 0, this.faceOf(null)),
      this.add.image(0, 0, this.ringOf("glint")).setVisible(false),
      this.add.image(0, 0, this.lock()).setVisible(false),
      this.add.image(0, 0, this.ringOf("selected")).setVisible(false),
    ] as const;
    // The order in the list is the order of drawing: marks lie on the face, and the ring lies
    // above everything.
    const place = this.add.container(x, y, [face, mark, glint, ring]).setDepth(DEPTHS.still);
    return { place, face, mark, ring, glint };
  }

  // Textures

  private paint(key: string, paint: (context: CanvasRenderingContext2D) => void): string {
    // The key has to name everything that changes the picture, as with open-true-false, or two
    // different pictures would share one texture.
    return ensureCanvasTexture(this, `tp-${key}`, TILE.width, TILE.height, { paint });
  }

  private faceOf(kind: number | null): string {
    return this.paint(`tile-${kind}`, (context) => paintTile(context, kind));
  }

  private ringOf(ring: Ring): string {
    return this.paint(ring, (context) => paintRing(context, ring));
  }

  private lock(): string {
    return this.paint("lock", paintLock);
  }

  private openSides(left: boolean, right: boolean): string {
    const paint = (context: CanvasRenderingContext2D) => paintOpenSides(context, left, right);
    return this.paint(`open-${left}-${right}`, paint);
  }

  // Tiles

  protected renderState(
    { privateBoard }: TilePairsState,
    animate: boolean,
    view?: TileBoardView,
  ): void {
    // Kept for glintOpened, which needs the board from before this state.
    const before = this.tiles;
    this.tiles = privateBoard;
    this.showTiles(view?.covered === true, animate);
    this.renderHints(view);
    // On the first board there is nothing to compare with, so no tile lights up as newly freed.
    if (!animate || before.length === 0) return;
    this.glintOpened(before);
    if (gapsOf(privateBoard) === POSITIONS) this.celebrate();
  }

  private showTiles(covered: boolean, animate: boolean): void {
    const before = this.shown;
    this.shown = this.stones.map((_, index) => {
      const kind = this.tiles[index];
      // Gaps stay visible as gaps while the board is covered: kinds 3 and null become undefined
      // and null.
      return covered && kind !== null ? undefined : kind;
    });
    for (const [index, kind] of this.shown.entries()) {
      // Unchanged tiles are left alone, so calling this twice with the same data doesn't restart
      // an animation.
      if (before[index] !== kind) this.changeTile(index, before[index], animate);
    }
  }

  private celebrate(): void {
    const centre = { x: BOARD.width / 2, y: BOARD.height / 2 };
    const colors = seatColors().map(hexColorToInt);
    void burst(this, centre, { colors, depth: DEPTHS.sparks, ...CELEBRATION });
  }

  private changeTile(index: number, was: number | null | undefined, animate: boolean): void {
    const { place, face } = this.stones[index]!;
    const is = this.shown[index];
    // Stopped first and reset next, because an interrupted animation may have left the tile faint,
    // narrow or out of place. The depth is reset too, and renderHints raises the tile again if it
    // is still selected.
    this.tweens.killTweensOf([place, face]);
    const { x, y } = tileCentre(index);
    place.setPosition(x, y).setScale(1).setAlpha(1).setVisible(true).setDepth(DEPTHS.still);
    if (is === null) {
      if (animate) void this.takeTile(index);
      else place.setVisible(false);
    } else if (animate && was !== null && (was === undefined || is === undefined)) {
      void this.turnOver(index);
    } else {
      // Reached without animation, or when a tile fills a gap or changes its kind. Undefined
      // becomes null here, which is the key of the face-down picture.
      face.setTexture(this.faceOf(is ?? null));
      if (!animate) return;
      place.setScale(APPEAR.from);
      void tweenTo(this, place, { scale: 1 }, { ms: APPEAR.ms, ease: "Back.easeOut" });
    }
  }

  private async takeTile(index: number): Promise<void> {
    const { place } = this.stones[index]!;
    void burst(this, tileCentre(index), {
      colors: SPARKS,
      depth: DEPTHS.sparks,
      count: 10,
      reach: 54,
    });
    const gone = await tweenTo(this, place, { alpha: 0, scale: 1.12 }, { ms: TAKE_MS });
    // After an interruption the tile belongs to the newer change. Hiding it here could remove a
    // tile that has just come back.
    if (gone) place.setVisible(false).setAlpha(1).setScale(1);
  }

  private async turnOver(index: number): Promise<void> {
    const { place, face } = this.stones[index]!;
    const turn = (scaleX: number) => tweenTo(this, place, { scaleX }, { ms: TURN_MS });
    // At 0.05 of its width the tile is almost edge-on, so the new picture can replace the old one
    // unnoticed. Both halves together take 180 ms.
    const isHalfway = await turn(0.05);
    // Even if the animation was interrupted, the tile must show its current face.
    if (isOpen(this)) face.setTexture(this.faceOf(this.shown[index] ?? null));
    if (isHalfway) await turn(1);
  }

  /** Highlights the tiles that the last pair has freed. */
  private glintOpened(before: Tiles): void {
    for (const [index, { glint }] of this.stones.entries()) {
      // All three conditions are needed: there was a tile, it is free now, and it wasn't before.
      // Tiles that were free all along don't light up.
      const isOpened =
        typeof before[index] === "number" &&
        isFreeTile(this.tiles, index) &&
        !isFreeTile(before, index);
      if (!isOpened) continue;
      this.tweens.killTweensOf(glint);
      glint.setAlpha(1).setVisible(true);
      void this.fadeGlint(glint);
    }
  }

  /**
   * With reduced motion the highlight stays still for 600 ms and then goes, instead of fading over
   * the same time.
   */
  private async fadeGlint(glint: Image): Promise<void> {
    const faded = this.prefersStillness()
      ? await wait(this, GLINT_MS)
      : await tweenTo(this, glint, { alpha: 0 }, { ms: GLINT_MS, ease: "Quad.easeIn" });
    if (faded) glint.setVisible(false);
  }

  // Input and hints

  protected override renderHints(view: TileBoardView | undefined): void {
    if (!view) return;
    // Covers or uncovers the tiles when only the view changes. After renderState this finds no
    // difference, since the tiles have been updated already.
    if (this.view && view.covered !== this.view.covered) this.showTiles(view.covered, true);
    this.view = view;
    const { lifting, pending, interactive, covered } = view;
    // Marks are worked out as if the lifted pair were gone, so the neighbors look open before the
    // move is confirmed.
    const left = this.tiles.length > 0 && !covered ? withoutPair(this.tiles, lifting) : NO_TILES;
    for (const [index, stone] of this.stones.entries()) {
      const isLifted = lifting.includes(index);
      stone.face.setAlpha(isLifted ? LIFTED_ALPHA : 1);
      if (pending && !interactive) stone.face.setTint(WAITING_TINT);
      else stone.face.clearTint();
      this.markStone(stone, left, index);
      const ring = this.ringAt(view, index);
      stone.ring.setVisible(ring !== null);
      if (ring) stone.ring.setTexture(this.ringOf(ring));
      this.raise(index, view.selected === index);
    }
  }

  private markStone({ mark }: Stone, tiles: Tiles, index: number): void {
    const hasTile = typeof tiles[index] === "number";
    mark.setVisible(hasTile);
    if (!hasTile) return;
    const [left, right] = [isOpenSide(tiles, index, -1), isOpenSide(tiles, index, 1)];
    // The lock appears when both sides are closed. With one open side the tile gets the line for
    // that side instead.
    mark.setTexture(left || right ? this.openSides(left, right) : this.lock());
  }

  /**
   * The order decides when several apply: a tile on its way out shows as lifted even if it is also
   * selected or part of the hint.
   */
  private ringAt({ selected, lifting, hint, covered }: TileBoardView, index: number): Ring | null {
    if (covered) return null;
    if (lifting.includes(index)) return "lifted";
    if (selected === index) return "selected";
    return hint?.includes(index) ? "hinted" : null;
  }

  private raise(index: number, isRaised: boolean): void {
    const { place } = this.stones[index]!;
    const depth = isRaised ? DEPTHS.raised : DEPTHS.still;
    // Without this return, each call of renderHints would stop whatever animation the tile is in,
    // including the fade of a taken tile.
    if (place.depth === depth) return;
    place.setDepth(depth);
    this.tweens.killTweensOf(place);
    const { ms, ease, scale } = LIFT;
    const { y } = tileCentre(index);
    const end = isRaised ? { scale, y: y + LIFT.y } : { scale: 1, y };
    void tweenTo(this, place, end, { ms, ease });
  }

  private press(index: number | null): void {
    // Looks at the old and the new tile together, so moving from tile 3 to tile 4 releases 3 and
    // presses 4 in one call.
    for (const at of [this.pressed, index]) {
      const stone = at === null ? undefined : this.stones[at];
      if (stone && stone.place.depth === DEPTHS.still) {
        stone.face.setScale(at === index ? PRESS_SCALE : 1);
      }
    }
    this.pressed = index;
  }

  /** Shows that this tile can't be taken yet. */
  nudge(index: number): void {
    if (!this.isReady) return;
    const { place } = this.stones[index]!;
    this.tweens.killTweensOf(place);
    const { x, y } = tileCentre(index);
    // The movement returns to where it began, so it must begin at the resting place. Otherwise
    // repeated taps would push the tile further to the right.
    place.setPosition(x, y).setScale(1);
    void tweenTo(this, place, { x: x + NUDGE.reach }, { ms: NUDGE.ms, yoyo: true });
  }

  pointOut(pair: TilePair): void {
    if (!this.isReady) return;
    for (const index of pair) {
      const { place } = this.stones[index]!;
      this.tweens.killTweensOf(place);
      place.setScale(1);
      // Grows and shrinks back in 2 × 160 ms, starting from the normal size set above.
      void tweenTo(this, place, { scale: 1.08 }, { ms: 160, yoyo: true });
    }
  }
}
