/*
 * Draws the chain on the felt, animates a newly placed tile and reports taps on the ends that are
 * open to the selected tile. Each new state is laid out first; tile images are then reused, added
 * or removed to match, and the connecting path and the outline of the last tile follow. The
 * current layout and hints are kept because taps and glows are both measured from them. Images are
 * tracked by tile key, which also tells a new tile from one already lying there.
 */
import type { Engine } from "@/runtime/engine/engine";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { hexColorToInt, seatColors } from "@/runtime/tokens";
import type { DominoesState } from "../rules";
import { type ChainEnd, type DominoTile, ENDS, isSameTile, tileKey } from "../tiles";
import { type ChainLayout, type LaidTile, layoutChain, TABLE } from "./layout";
import { paintFelt, paintTile, TILE_SIZE } from "./painting";

/** Ends where the selected tile can be placed. */
export type EndHints = readonly ChainEnd[];

/** Back to front. */
const DEPTHS = { felt: -10, path: -1, tiles: 0, mark: 4, glows: 5 };

const GOLD = hexColorToInt("#f5cc70");
/** Leaves a small gap between tiles. */
const TILE_SHARE = 0.94;
const LANDING = { from: 1.3, alpha: 0.4, ms: 260, ease: "Back.easeOut" };
/** Time for the other tiles to move when a new one is added. */
const SHIFT_MS = 200;
const GLOW = { radius: 1.1, pulse: { alpha: 0.55 } };
/** Maximum distance of a tap from an end: in tile units, but at least `least` board units. */
const REACH = { units: 1.3, least: 44 };

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

export class DominoesChainScene extends BoardScene<DominoesState, EndHints> {
  /**
   * One image for each tile on the table. Whether a key is present decides if a tile counts as
   * new, so entries must be removed along with their images.
   */
  private readonly tiles = new Map<string, Image>();
  private path!: Graphics;
  private mark!: Graphics;
  private glows!: Graphics;
  /**
   * Does nothing at first, so that renderHints can call it before any pulse has started.
   */
  private stopPulses = () => {};
  private layout: ChainLayout = layoutChain([]);
  /**
   * Kept for endAt, which accepts taps only at these ends.
   */
  private hints: EndHints = [];
  /** The last placed tile and its player. Drawing a tile doesn't change it. */
  private marked: { tile: DominoTile; player: number } | null = null;

  constructor(private readonly onEndTap: (end: ChainEnd) => void) {
    super("dominoes-chain");
  }

  protected createBoard(): void {
    const { width, height } = TABLE;
    const felt = ensureCanvasTexture(this, "dominoes-felt", width, height, { paint: paintFelt });
    this.add.image(width / 2, height / 2, felt).setDepth(DEPTHS.felt);
    this.path = this.add.graphics().setDepth(DEPTHS.path);
    this.mark = this.add.graphics().setDepth(DEPTHS.mark);
    this.glows = this.add.graphics().setDepth(DEPTHS.glows);
    bindBoardInput<ChainEnd>(this, {
      hitTest: (point) => this.endAt(point),
      onPreview: (end) => this.input.setDefaultCursor(end === null ? "default" : "pointer"),
      onTap: this.onEndTap,
    });
  }

  /** The table is playable on the painted felt; the picture replaces it when it has loaded. */
  protected override async onBoardReady(): Promise<void> {
    const { width, height } = TABLE;
    const key = "dominoes-table-felt";
    const address = `${this.sounds?.base}table-felt-v1.webp`;
    await loadPictures(this, [{ key, address, width, height, paint: paintFelt }]);
    // The scene may have been closed during the wait, or the picture may be missing; the painted
    // felt then stays.
    if (this.sys?.game && this.textures.exists(key)) {
      // Shares the felt's depth, so the path, tiles, mark and glows stay in front.
      this.add.image(width / 2, height / 2, key).setDepth(DEPTHS.felt);
    }
  }

  protected override renderHints(hints: EndHints = []): void {
    this.hints = hints;
    // The old pulse ends before the glows are redrawn, so pulses don't pile up on the same
    // graphics.
    this.stopPulses();
    this.glows.clear();
    for (const end of hints) {
      const anchor = this.anchorOf(end);
      // An empty chain has no anchors, so there is nothing to highlight.
      if (!anchor) continue;
      const radius = GLOW.radius * this.layout.unit;
      this.glows.fillStyle(GOLD, 0.22).fillCircle(anchor.x, anchor.y, radius);
      this.glows.lineStyle(3, GOLD, 0.85).strokeCircle(anchor.x, anchor.y, radius);
    }
    if (hints.length > 0) this.stopPulses = pulse(this, this.glows, GLOW.pulse, { ms: 700 });
  }

  protected async renderState(
    state: DominoesState,
    animate: boolean,
    hints?: EndHints,
  ): Promise<void> {
    const { chain, lastMove } = state;
    // Comes first, because the hints, tiles, path and mark all read this layout.
    this.layout = layoutChain(chain);
    const placed = lastMove?.type === "place" ? lastMove : null;
    // Reads the images of the previous state. Both uses below must come before layTile, which
    // registers the new tiles and would make them all look already drawn.
    const isDrawn = (tile: DominoTile) => this.tiles.has(tileKey(tile));
    if (placed) this.marked = { tile: placed.tile, player: placed.player };
    // Other moves were missed: the state doesn't tell which tile was placed last.
    else if (!chain.every(isDrawn)) this.marked = null;
    // After a draw or a resignation the chain hasn't changed, although `lastMove` may still name a
    // tile.
    const grows = animate && placed !== null && !isDrawn(placed.tile);
    // Before the animation, so that the player can already choose a tile.
    this.renderHints(hints);
    this.dropMissing(chain);
    // The chain is about to shift, so the old outline would be left in the wrong place. The new
    // one is drawn after the tiles have arrived.
    if (grows) this.mark.clear();
    const motions = this.layout.tiles.map((laid) =>
      this.layTile(laid, grows, grows && isSameTile(laid.tile, placed.tile)),
    );
    this.drawPath();
    if (grows) await Promise.all(motions);
    this.drawMark(state, grows);
  }

  private async layTile(laid: LaidTile, animate: boolean, isFresh: boolean): Promise<unknown> {
    const { x, y, vertical, reversed } = laid;
    // In a reversed row the halves swap, so that touching halves still match: [3, 5] is painted as
    // 5 and 3.
    const [a, b] = reversed ? [laid.tile[1], laid.tile[0]] : laid.tile;
    // Makes a tile slightly shorter than two units: at a unit of 46 it is 2 × 0.94 × 46 = 86.48
    // long, a scale of about 0.43.
    const scale = (2 * TILE_SHARE * this.layout.unit) / TILE_SIZE.width;
    const key = tileKey(laid.tile);
    const old = this.tiles.get(key);
    const image = old ?? this.add.image(x, y, textureOf(this, [a, b])).setDepth(DEPTHS.tiles);
    this.tiles.set(key, image);
    // Set for old images too, since a tile can change direction when a new layout moves it to
    // another row.
    image.setTexture(textureOf(this, [a, b])).setAngle(vertical ? 90 : 0);
    // Known tiles glide to their new place and size. The new one goes straight to its place and
    // lands there, shrinking from 1.3 times its size.
    if (old && animate) {
      return tweenTo(this, image, { x, y, scaleX: scale, scaleY: scale }, { ms: SHIFT_MS });
    }
    image.setPosition(x, y).setScale(scale);
    if (!isFresh) return;
    image.setScale(scale * LANDING.from).setAlpha(LANDING.alpha);
    return tweenTo(this, image, { scaleX: scale, scaleY: scale, alpha: 1 }, LANDING);
  }

  private dropMissing(chain: readonly DominoTile[]): void {
    const lying = new Set(chain.map(tileKey));
    for (const [key, image] of this.tiles) {
      if (lying.has(key)) continue;
      image.destroy();
      // Removing the current entry while looping over a Map doesn't make the loop skip others.
      this.tiles.delete(key);
    }
  }

  private drawPath(): void {
    const { tiles, unit } = this.layout;
    this.path.clear().lineStyle(0.55 * unit, 0xffffff, 0.06);
    for (const [index, to] of tiles.entries()) {
      const from = tiles[index - 1];
      if (from) this.path.lineBetween(from.x, from.y, to.x, to.y);
    }
  }

  /** Outlines the last tile in its player's colour, or in gold if it won the game. */
  private drawMark({ players, endReason }: DominoesState, animate: boolean): void {
    const { marked, layout } = this;
    this.mark.clear();
    const laid = marked && layout.tiles.find(({ tile }) => isSameTile(tile, marked.tile));
    // The marked tile can be absent from the chain; the old outline has been cleared by then.
    if (!laid) return;
    const { unit } = layout;
    // Adds 0.11 units on every side of the tile. At a unit of 46 the outline measures 96.6 by
    // 53.36.
    const [long, short] = [(2 * TILE_SHARE + 0.22) * unit, (TILE_SHARE + 0.22) * unit];
    const [width, height] = laid.vertical ? [short, long] : [long, short];
    const box = [laid.x - width / 2, laid.y - height / 2, width, height, 0.22 * unit] as const;
    const won = endReason === "domino";
    const seat = players.indexOf(marked!.player);
    // Gold also stands in if the player isn't among the seats.
    const color = won || seat < 0 ? GOLD : hexColorToInt(seatColors()[seat]!);
    // The minimum keeps thin lines visible: at a unit of 16 the plain width would be 1.6 and is
    // raised to 2. The alpha is reset because an earlier fade or pulse may have changed it.
    this.mark.setAlpha(1).lineStyle(Math.max(won ? 3 : 2, (won ? 0.16 : 0.1) * unit), color);
    if (won) this.mark.fillStyle(GOLD, 0.16).fillRoundedRect(...box);
    this.mark.strokeRoundedRect(...box);
    if (won) pulse(this, this.mark, { alpha: 0.55 }, { ms: 520 });
    else if (animate) tweenTo(this, this.mark.setAlpha(0), { alpha: 1 }, { ms: 180 });
  }

  private anchorOf(end: ChainEnd): { x: number; y: number } | null {
    return end === "left" ? this.layout.head : this.layout.tail;
  }

  private endAt(point: { x: number; y: number }): ChainEnd | null {
    const distance = (end: ChainEnd) => {
      const anchor = this.anchorOf(end);
      // With no anchor the distance is infinite, so the end is never within reach.
      return anchor ? Math.hypot(anchor.x - point.x, anchor.y - point.y) : Infinity;
    };
    // At a unit of 46 the reach is 59.8. At 16 it would be only 20.8, so the minimum of 44
    // applies.
    const reach = Math.max(REACH.units * this.layout.unit, REACH.least);
    // The areas of two ends can overlap, so the nearest one wins.
    const [near] = ENDS.filter((end) => this.hints.includes(end) && distance(end) <= reach).sort(
      (a, b) => distance(a) - distance(b),
    );
    return near ?? null;
  }
}

/**
 * The name keeps the order of the halves, so dt-3-5 and dt-5-3 are separate textures, one for each
 * direction.
 */
function textureOf(scene: Engine.Scene, tile: DominoTile): string {
  const { width, height } = TILE_SIZE;
  return ensureCanvasTexture(scene, `dt-${tile.join("-")}`, width, height, {
    paint: (context) => paintTile(context, tile),
  });
}
