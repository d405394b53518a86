/*
 * Shows the board and animates moves on it. `renderState` brings the images in line with a state
 * and then, for an animated move, drops the tile, runs the water and opens the gardens in turn.
 * `renderHints` redraws the previews and frames of legal cells whenever the hints, the state or
 * the hovered cell change. Both rely on `current` and `hints`, which also decide through `fits`
 * which cells react to the pointer. Tile and garden images are kept in maps and reused between
 * renders.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellCentre } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot, cellAt as tileAt } from "@/runtime/grid/spots";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { hexColorToInt } from "@/runtime/tokens";
import {
  GARDEN_POINTS,
  type Garden,
  type Placement,
  type Seat,
  type Selection,
  SPOTS,
  type ZedadTile,
} from "../board";
import { SEATS, WATER } from "../pictures";
import type { ZedadState } from "../rules";
import { bloom, runWater } from "./effects";
import { BOARD_SIZE, cellAt, GARDEN_SIZE, GRID, gardenCentre, PITCH } from "./layout";
import { paintBoard, paintCanals, paintGarden, paintTile } from "./painting";
import { fitsAt } from "./selection";

/**
 * What the board needs besides the state. If `interactive` is false, no cell fits, so neither
 * frames nor previews of legal cells appear.
 */
export interface BoardHints {
  interactive: boolean;
  /** The seat whose colour is used for legal cells. */
  seat: Seat;
  selection: Selection;
  /** The tile that was sent and not acknowledged yet. */
  placing: Placement | null;
}

export interface BoardCallbacks {
  onCellTap(spot: Spot): void;
  formatNumber(value: number): string;
}

/** From back to front. */
const DEPTHS = {
  board: 0,
  gates: 0.5,
  gardens: 1,
  tiles: 2,
  targets: 3,
  flow: 4,
  last: 5,
  bloom: 6,
};

const LIGHT = hexColorToInt(WATER.light);
const BODY = hexColorToInt(WATER.body);
const VOLUMES = { place: 0.5, garden: 0.58 };
const DROP = { from: 1.18, ms: 130, ease: "Quad.easeIn" };
const GLOW = { start: 1, rest: 0.62, ms: 600 };
const GHOST_ALPHA = 0.75;
const SENT_ALPHA = 0.66;

type Image = Engine.GameObjects.Image;
type Graphics = Engine.GameObjects.Graphics;

export class ZedadScene extends BoardScene<ZedadState, BoardHints> {
  /**
   * Keyed by cell, while `gardens` is keyed by garden id. An image stays in its map as long as it
   * is shown.
   */
  private readonly tiles = new Map<string, Image>();
  private readonly gardens = new Map<string, Image>();
  /** Previews of the selected tile on legal cells. */
  private ghosts: Image[] = [];
  /** Water between the edge cells and the gardens. */
  private gates!: Graphics;
  private targets!: Graphics;
  private flow!: Graphics;
  private last!: Graphics;
  /**
   * One layer for the ring, which `bloom` moves to the garden and scales; the other layers stay at
   * the origin and use board coordinates.
   */
  private ripple!: Graphics;
  /**
   * The state rendered last. Until there is one, no cell fits and the hints draw nothing.
   */
  private current: ZedadState | null = null;
  private hints: BoardHints | undefined;
  /** The hovered or pressed cell. */
  private hover: Spot | null = null;

  constructor(private readonly callbacks: BoardCallbacks) {
    super("zedad-board");
  }

  protected createBoard(): void {
    const half = BOARD_SIZE / 2;
    const board = ensureCanvasTexture(this, "zedad-board", BOARD_SIZE, BOARD_SIZE, {
      paint: paintBoard,
    });
    this.add.image(half, half, board).setDepth(DEPTHS.board);
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.gates = layer(DEPTHS.gates);
    this.targets = layer(DEPTHS.targets);
    this.flow = layer(DEPTHS.flow);
    this.last = layer(DEPTHS.last);
    this.ripple = layer(DEPTHS.bloom);
    bindBoardInput<Spot>(this, {
      // The test for fitting cells lets a tap close to a legal cell count for that cell.
      hitTest: (point) => cellAt(point, (spot) => this.fits(spot)),
      onPreview: (spot) => this.hoverOver(spot),
      onTap: (spot) => this.callbacks.onCellTap(spot),
    });
  }

  protected override renderHints(hints?: BoardHints): void {
    // Stored before the early return, because `fits` reads it, and without hints it must reject
    // the cells.
    this.hints = hints;
    const { current, hover } = this;
    this.targets.clear();
    // `splice(0)` empties the list while handing out its images, so no destroyed image stays in
    // it.
    for (const ghost of this.ghosts.splice(0)) ghost.destroy();
    if (!current || !hints) return;
    const { interactive, seat, selection, placing } = hints;
    // The sent tile shows as a preview until a state with a tile on that cell arrives; from then
    // on the real image stands there.
    if (placing && !tileAt(current.board, placing.row, placing.col)) {
      this.showGhost(placing, this.tileTexture(placing, seat), SENT_ALPHA);
    }
    if (!interactive) return;
    const color = hexColorToInt(SEATS[seat].color);
    for (const spot of SPOTS) {
      if (!this.fits(spot)) continue;
      const isHovered = hover !== null && cellKey(hover) === cellKey(spot);
      // The hovered cell previews the whole tile at full strength, the other legal cells just its
      // canals.
      if (isHovered) this.showGhost(spot, this.tileTexture(selection, seat), 1);
      else this.showGhost(spot, this.canalTexture(selection), GHOST_ALPHA);
      const { x, y } = cellCentre(GRID, spot);
      const side = isHovered ? 66 : 58;
      // The frames lie above the tiles, so the hovered cell gets no fill, which would tint its
      // preview.
      this.targets.fillStyle(color, isHovered ? 0 : 0.14).lineStyle(3, color, isHovered ? 1 : 0.8);
      this.targets.fillRoundedRect(x - side / 2, y - side / 2, side, side, 11);
      this.targets.strokeRoundedRect(x - side / 2, y - side / 2, side, side, 11);
    }
  }

  protected async renderState(
    state: ZedadState,
    animate: boolean,
    hints?: BoardHints,
  ): Promise<void> {
    const { board, gardens, lastMove } = state;
    this.current = state;
    // Cleared before the hints are drawn, so a cell hovered on the previous board is not
    // highlighted on the new one.
    this.hover = null;
    const moved = animate ? lastMove : null;
    for (const spot of SPOTS) {
      const isMoved = moved !== null && cellKey(moved) === cellKey(spot);
      // A tile about to be animated starts dry and turns wet after the water has run; the others
      // are wet at once.
      this.setTile(spot, tileAt(board, spot.row, spot.col), state, !isMoved);
    }
    // Empty without an animated move, so gardens then show their final look straight away.
    const watered = gardens.filter(({ id }) => moved?.claimedGardens.includes(id));
    // `setGarden` adds its lines to this layer and relies on the style set here, also for the
    // gardens that open later.
    this.gates.clear().lineStyle(12, BODY);
    for (const garden of gardens) this.setGarden(garden, state, watered.includes(garden));
    // Comes after `current` is set, since the legal cells are worked out from it.
    this.renderHints(hints);
    this.flow.clear();
    this.drawLast(lastMove, animate);
    if (!moved) return;

    this.playSfx("sfx-place", VOLUMES.place);
    const tile = this.tiles.get(cellKey(moved))!;
    tile.setScale(DROP.from);
    // Here and in the next step, a result of `false` ends the method, so the remaining effects and
    // sounds are left out.
    if (!(await tweenTo(this, tile, { scaleX: 1, scaleY: 1 }, DROP))) return;
    if (!(await runWater(this, this.flow, board, moved))) return;
    // The wet picture replaces the dry one before the flow layer is cleared, so the canals do not
    // look empty in between.
    this.setTile(moved, tileAt(board, moved.row, moved.col), state, true);
    this.flow.clear();
    if (watered.length > 0) this.playSfx("sfx-garden", VOLUMES.garden);
    for (const garden of watered) {
      this.setGarden(garden, state, false);
      // Not awaited: several gardens open together, and `renderState` finishes without waiting for
      // their labels.
      bloom(this, {
        garden,
        picture: this.gardens.get(garden.id)!,
        ripple: this.ripple,
        seat: seatOf(state, moved.player),
        points: `+${this.callbacks.formatNumber(GARDEN_POINTS)}`,
      });
    }
  }

  private fits(spot: Spot): boolean {
    const { current, hints } = this;
    return current !== null && !!hints?.interactive && fitsAt(current, spot, hints.selection);
  }

  private hoverOver(spot: Spot | null): void {
    // Compares keys because equal cells may be different objects; two nulls also match. Movement
    // within one cell therefore causes no redraw.
    if ((spot && cellKey(spot)) === (this.hover && cellKey(this.hover))) return;
    this.hover = spot;
    this.renderHints(this.hints);
  }

  private setTile(spot: Spot, tile: ZedadTile | null, state: ZedadState, isWet: boolean): void {
    const key = cellKey(spot);
    const shown = this.tiles.get(key);
    // A cell that has become empty, for example after going to an earlier state, loses its image.
    if (!tile) {
      shown?.destroy();
      this.tiles.delete(key);
      return;
    }
    const seat = tile.owner === null ? null : seatOf(state, tile.owner);
    const texture = this.tileTexture(tile, seat, isWet);
    const { x, y } = cellCentre(GRID, spot);
    const image = shown ?? this.add.image(x, y, texture).setDepth(DEPTHS.tiles);
    if (image.texture.key !== texture) image.setTexture(texture);
    this.tiles.set(key, image);
  }

  private setGarden(garden: Garden, state: ZedadState, waits: boolean): void {
    const { id, owner } = garden;
    const isLost = state.deadGardens.includes(id);
    // A garden that `waits` already has an owner in the state but keeps its old look until the
    // water arrives. An owned, opened garden gets a seat number, the others a word.
    const look = owner !== null && !waits ? seatOf(state, owner) : isLost ? "lost" : "dry";
    const texture = ensureCanvasTexture(this, `zedad-garden-${look}`, GARDEN_SIZE, GARDEN_SIZE, {
      paint: (context) => paintGarden(context, look),
    });
    const { x, y } = gardenCentre(garden);
    const image = this.gardens.get(id) ?? this.add.image(x, y, texture).setDepth(DEPTHS.gardens);
    if (image.texture.key !== texture) image.setTexture(texture);
    this.gardens.set(id, image);
    // Seat 0 is falsy, so the type tells whether the garden is watered. Otherwise no water is
    // drawn in its channel.
    if (typeof look !== "number") return;
    const gate = cellCentre(GRID, garden);
    // Ends halfway to the cell's centre, like the channel that `paintBoard` paints underneath.
    this.gates.lineBetween(x, y, (x + gate.x) / 2, (y + gate.y) / 2);
  }

  private showGhost(spot: Spot, texture: string, alpha: number): void {
    const { x, y } = cellCentre(GRID, spot);
    this.ghosts.push(this.add.image(x, y, texture).setDepth(DEPTHS.tiles).setAlpha(alpha));
  }

  private tileTexture(tile: TileLook, seat: Seat | null, isWet = true): string {
    // The key names whatever changes the picture: kind, rotation, seat and water. A further input
    // to `paintTile` would have to go in here too, or different looks would share a key.
    const key = `zedad-${tile.tile}-${tile.rotation}-${seat}-${isWet ? "wet" : "dry"}`;
    return ensureCanvasTexture(this, key, PITCH, PITCH, {
      paint: (context) => paintTile(context, tile, seat, isWet),
    });
  }

  private canalTexture(tile: TileLook): string {
    return ensureCanvasTexture(this, `zedad-canals-${tile.tile}-${tile.rotation}`, PITCH, PITCH, {
      paint: (context) => paintCanals(context, tile),
    });
  }

  private drawLast(lastMove: ZedadState["lastMove"], animate: boolean): void {
    this.last.clear();
    if (!lastMove) return;
    const { x, y } = cellCentre(GRID, lastMove);
    this.last.lineStyle(4, LIGHT, 0.9).strokeRoundedRect(x - 33, y - 33, 66, 66, 11);
    this.last.setAlpha(animate ? GLOW.start : GLOW.rest);
    // An animated move starts at full strength and fades to 0.62 in 600 ms; otherwise the frame
    // begins at 0.62.
    if (animate) tweenTo(this, this.last, { alpha: GLOW.rest }, { ms: GLOW.ms });
  }
}

type TileLook = Pick<ZedadTile, "tile" | "rotation">;

/**
 * Compares with the second player alone, so an id that is not in `players` also gives seat 0.
 */
export function seatOf({ players }: Pick<ZedadState, "players">, player: number): Seat {
  return players[1] === player ? 1 : 0;
}
