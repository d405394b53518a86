/*
 * Shows the board as a scene and animates new blocks and the winning chain. `createBoard` prepares
 * the textures and layers; after that, `renderState` brings the towers in line with a state, drops
 * the latest block and traces a finished chain. `renderHints` redraws targets, badges and the
 * preview from scratch, and hovering, sending a move and landing a block lead back to it. These
 * paths share `current`, `hints`, `aimed`, `sent` and `isFalling`, so a field has to be set before
 * the redraw that depends on it.
 */
import { type Engine, GameEngine } from "@/runtime/engine/engine";
import type { Point } from "@/runtime/grid/gridLayout";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { burst } from "@/runtime/scene/burst";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { tweenTo } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { CELLS, type Cell, type PlacementKind, type Seat } from "../board";
import type { LastPlacement, TargetCell, TowersState } from "../rules";
import { GLYPHS } from "./glyphs";
import { BOARD, cellAt, cellCentre, cellCorners, sideLines } from "./layout";
import { FLOOR_RISE, FLOOR_SIZE, paintBoard, paintFloor } from "./painting";
import { SIDES } from "./sides";

export interface BoardHints {
  interactive: boolean;
  /** The seat whose colour is used for targets and previews. */
  seat: Seat;
}

/** From back to front. Towers in lower rows are drawn over those behind them. */
const DEPTHS = { board: 0, route: 1, marks: 2, towers: 3, falling: 4, badges: 5 };

const DARK = hexColorToInt(GAME_COLORS.surface);
const WHITE = hexColorToInt(GAME_COLORS.textHi);
const NO_HINTS: BoardHints = { interactive: false, seat: 0 };
/** A block that was already shown as pending falls from a lower height. */
const FALL_HEIGHTS = { seen: 14, new: 46 };
const FALL = { ms: 200, ease: "Quad.easeIn" };
const SENT_ALPHA = 0.7;
const SETTLE = { ms: 200, ease: "Back.easeOut" };
const SWELL = { expand: 1.08, build: 1.08, capture: 1.18 };
const SOUNDS: Record<PlacementKind, [key: string, volume: number]> = {
  expand: ["sfx-place", 0.5],
  build: ["sfx-build", 0.5],
  capture: ["sfx-capture", 0.62],
};
const TRACE = { cellMs: 70, delay: 120 };
/** Tint for towers that aren't part of the winning chain. */
const BESIDE_ROUTE = 0x8d92a8;
const HOP = { height: 12, ms: 110, ease: "Sine.easeOut" };
const BADGE = { radius: 15, right: 31, above: 33 };

type Graphics = Engine.GameObjects.Graphics;
type Image = Engine.GameObjects.Image;

const keyOf = ({ q, r }: Cell) => `${q}:${r}`;
const colorOf = (seat: Seat) => hexColorToInt(SIDES[seat].light);
/**
 * Two nulls count as the same, a null and a cell don't.
 */
const isSame = (one: Cell | null, other: Cell | null) => one?.q === other?.q && one?.r === other?.r;

export class TowersScene extends BoardScene<TowersState, BoardHints> {
  /** Images of each tower's floors, from bottom to top. */
  private readonly towers = new Map<string, Image[]>();
  /**
   * The layers and the ghost are created in `createBoard`, so they can't be used before it has
   * run.
   */
  private route!: Graphics;
  private marks!: Graphics;
  private badges!: Graphics;
  private ghost!: Image;
  /**
   * Null until the first state arrives; until then `renderHints` only stores the hints.
   */
  private current: TowersState | null = null;
  private hints = NO_HINTS;
  /** The hovered or pressed cell. */
  private aimed: Cell | null = null;
  /** The cell of the move that was sent. */
  private sent: Cell | null = null;
  /** While the last block is falling, its cell isn't marked yet. */
  private isFalling = false;

  constructor(private readonly onCellTap: (cell: Cell) => void) {
    super("towers-board");
  }

  /** Shows the sent move until the server answers. */
  showPending(cell: Cell): void {
    this.sent = cell;
    this.renderHints(this.hints);
  }

  override clearPending(): void {
    this.sent = null;
    this.renderHints(this.hints);
  }

  protected createBoard(): void {
    const { width, height } = BOARD;
    const board = ensureCanvasTexture(this, "towers-board", width, height, { paint: paintBoard });
    this.add.image(width / 2, height / 2, board).setDepth(DEPTHS.board);
    for (const seat of [0, 1] as const) {
      // Three levels per seat, stored under the names that `floorTexture` builds. A higher level
      // would have no texture.
      for (const floor of [0, 1, 2]) {
        ensureCanvasTexture(this, floorTexture(seat, floor), FLOOR_SIZE, FLOOR_SIZE, {
          paint: (context) => paintFloor(context, seat, floor),
        });
      }
    }
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.route = layer(DEPTHS.route);
    this.marks = layer(DEPTHS.marks);
    this.badges = layer(DEPTHS.badges);
    this.ghost = this.add.image(0, 0, floorTexture(0, 0)).setVisible(false);
    bindBoardInput<Cell>(this, {
      hitTest: cellAt,
      onPreview: (cell) => this.aimAt(cell),
      onTap: this.onCellTap,
    });
  }

  /**
   * A call without hints falls back to a board that offers no targets.
   */
  protected override renderHints(hints = NO_HINTS): void {
    this.hints = hints;
    const { current } = this;
    if (!current) return;
    this.marks.clear();
    this.badges.clear();
    this.ghost.setVisible(false);
    // There is only one ghost image. If an aimed target is drawn afterwards, its preview replaces
    // the sent move.
    if (this.sent) this.showGhost(this.sent, SENT_ALPHA);
    if (hints.interactive) for (const target of current.legalTargets) this.drawTarget(target);
    if (current.lastMove && !this.isFalling) this.drawLastMove(current, current.lastMove);
  }

  protected async renderState(
    state: TowersState,
    animate: boolean,
    hints?: BoardHints,
  ): Promise<void> {
    const { board, players, lastMove, winningRoute } = state;
    // Has to be read before `sent` is reset below. It tells whether the player has already seen
    // this block as a preview.
    const isSeen = lastMove !== null && isSame(lastMove, this.sent);
    this.current = state;
    this.sent = null;
    this.route.clear();
    const standing = new Map(board.map((tower) => [keyOf(tower), tower]));
    for (const cell of CELLS) {
      const tower = standing.get(keyOf(cell));
      // The cell of an animated move is skipped, so its old tower stays until `dropBlock` replaces
      // it.
      const isNew = animate && isSame(cell, lastMove);
      // Empty cells are included with height 0, which removes towers left from an earlier state.
      // The seat doesn't matter there.
      if (!isNew)
        this.showTower(cell, tower ? seatOf(players, tower.owner) : 0, tower?.height ?? 0);
    }
    // Set before the hints are drawn, so that the mark for the last move waits for the landing.
    this.isFalling = animate && lastMove !== null;
    this.renderHints(hints);
    if (animate && lastMove) {
      // If the animation reports false, the rest is skipped, the winning chain included.
      // `isFalling` then stays set until the next state assigns it anew.
      if (!(await this.dropBlock(state, lastMove, isSeen))) return;
      this.isFalling = false;
      // Uses the stored hints, because they may have changed during the fall.
      this.renderHints(this.hints);
    }
    if (winningRoute.length > 0) await this.traceRoute(state, animate);
  }

  /** Animates the new block. A captured tower keeps its colour until the block lands. */
  private async dropBlock(
    { players }: TowersState,
    placement: LastPlacement,
    isSeen: boolean,
  ): Promise<boolean> {
    const { kind, player, previousHeight, height } = placement;
    const seat = seatOf(players, player);
    // Levels count from 0, so the old height is the level on which the new block lands.
    const { x, y } = floorPlace(placement, previousHeight);
    const from = y - FALL_HEIGHTS[isSeen ? "seen" : "new"];
    const block = this.add.image(x, from, floorTexture(seat, previousHeight));
    block.setDepth(DEPTHS.falling).setAlpha(SENT_ALPHA);
    if (!(await tweenTo(this, block, { y, alpha: 1 }, FALL))) return false;
    block.destroy();
    this.showTower(placement, seat, height);
    this.playSfx(...SOUNDS[kind]);
    if (kind === "capture") {
      const colors = [SIDES[seat].light, SIDES[seat].color].map(hexColorToInt);
      burst(this, { x, y }, { colors, depth: DEPTHS.badges, count: 14, reach: 62, ms: 480 });
    }
    const floors = this.towers.get(keyOf(placement))!;
    // The whole tower swells at once and then eases back to its normal size.
    for (const floor of floors) floor.setScale(SWELL[kind]);
    return tweenTo(this, floors, { scale: 1 }, SETTLE);
  }

  private showTower(cell: Cell, seat: Seat, height: number): void {
    const floors = this.towers.get(keyOf(cell)) ?? [];
    // `splice` cuts off the floors above the new height and returns them, so their images are
    // destroyed here.
    for (const floor of floors.splice(height)) floor.destroy();
    for (const [index, floor] of floors.entries()) {
      // Floors that remain may have a new owner. Clearing the tint also undoes the shading from an
      // earlier winning chain.
      floor.setTexture(floorTexture(seat, index)).clearTint();
    }
    while (floors.length < height) {
      const { x, y } = floorPlace(cell, floors.length);
      const image = this.add.image(x, y, floorTexture(seat, floors.length));
      // Higher floors of a tower lie above lower ones. The additions stay below 0.1, so towers
      // never reach the layer of falling blocks at 4.
      floors.push(image.setDepth(DEPTHS.towers + y / 10_000 + floors.length / 100));
    }
    this.towers.set(keyOf(cell), floors);
  }

  /**
   * Highlights the winning chain from edge to edge; each tower hops when the highlight reaches it.
   */
  private async traceRoute({ players, winner, winningRoute }: TowersState, animate: boolean) {
    const seat = seatOf(players, winner as number);
    const color = colorOf(seat);
    const centres = vectors(winningRoute.map(cellCentre));
    let reached = 0;
    // Runs on each frame, but redraws only when the highlight gets to another cell. The layer is
    // cleared each time, so the chain is drawn again from its start.
    const reach = (count: number) => {
      if (count === reached) return;
      // Only the newly reached towers hop, and none do without animation.
      for (const cell of animate ? winningRoute.slice(reached, count) : []) this.hop(cell);
      reached = count;
      this.route.clear().fillStyle(color, 0.4).lineStyle(5, color, 0.95);
      for (const cell of winningRoute.slice(0, reached)) {
        const corners = outlineOf(cell, 0.93);
        this.route.fillPoints(corners, true).strokePoints(corners, true, true);
      }
      this.route.lineStyle(14, color, 0.9).strokePoints(centres.slice(0, reached));
      this.route.lineStyle(9, color);
      // The line along the first edge appears at once, the one along the second edge when the
      // chain is complete.
      const edges = sideLines(seat).slice(0, reached === winningRoute.length ? 2 : 1);
      for (const [from, to] of edges) this.route.lineBetween(from.x, from.y, to.x, to.y);
    };
    const onRoute = new Set(winningRoute.map(keyOf));
    for (const [key, floors] of this.towers) {
      if (!onRoute.has(key)) for (const floor of floors) floor.setTint(BESIDE_ROUTE);
    }
    if (!animate) return reach(winningRoute.length);
    // Rounds up and starts at 1: with seven cells, a share of 0 gives one cell and 0.5 gives four.
    const onFrame = (share: number) => reach(Math.max(1, Math.ceil(share * winningRoute.length)));
    // The time grows with the chain: seven cells take 490 ms after a delay of 120 ms.
    const traced = { ms: winningRoute.length * TRACE.cellMs, delay: TRACE.delay, ease: "Linear" };
    if (!(await tweenTo(this, { share: 0 }, { share: 1 }, { ...traced, onFrame }))) return;
    const colors = [color, WHITE];
    for (const end of [centres[0]!, centres.at(-1)!]) {
      burst(this, end, { colors, depth: DEPTHS.badges, count: 16, reach: 90, ms: 700 });
    }
  }

  private hop(cell: Cell): void {
    const floors = this.towers.get(keyOf(cell))!;
    // Moving the origin down within the image lifts the picture by up to 12 while its position
    // stays as it is. The floors share one texture size, so the value of the lowest one fits them
    // all.
    const displayOriginY = floors[0]!.displayOriginY + HOP.height;
    tweenTo(this, floors, { displayOriginY }, { ...HOP, yoyo: true });
  }

  private drawLastMove({ players }: TowersState, placement: LastPlacement): void {
    this.marks.lineStyle(4, WHITE, 0.85).strokePoints(outlineOf(placement, 0.93), true, true);
    this.drawBadge(placement, seatOf(players, placement.player));
  }

  private drawTarget(target: TargetCell): void {
    // Targets use the colour from the hints, not that of the tower standing there, which belongs
    // to the rival in a capture.
    const color = colorOf(this.hints.seat);
    const isAimed = isSame(target, this.aimed);
    // A tower covers most of the outline, so draw it larger than in an empty cell.
    const isStrong = isAimed || target.kind !== "expand";
    const corners = outlineOf(target, isStrong ? 0.93 : 0.82);
    this.marks.fillStyle(color, isAimed ? 0.32 : 0.13).fillPoints(corners, true);
    this.marks.lineStyle(isStrong ? 4 : 2.5, color, isStrong ? 1 : 0.7);
    this.marks.strokePoints(corners, true, true);
    if (isAimed) this.showGhost(target, 0.55);
    // Captures show their badge all the time, other targets only while aimed at.
    if (isAimed || target.kind === "capture") this.drawBadge(target);
  }

  private drawBadge(
    { kind, ...cell }: Cell & { kind: PlacementKind },
    seat = this.hints.seat,
  ): void {
    const centre = cellCentre(cell);
    const [x, y] = [centre.x + BADGE.right, centre.y - BADGE.above];
    // Symbol coordinates run from −1 to 1, so half the radius keeps the strokes inside the badge.
    const reach = 0.5 * BADGE.radius;
    this.badges.fillStyle(DARK, 0.95).fillCircle(x, y, BADGE.radius);
    this.badges.lineStyle(2.5, colorOf(seat)).strokeCircle(x, y, BADGE.radius);
    this.badges.lineStyle(3, WHITE);
    for (const [x1, y1, x2, y2] of GLYPHS[kind]) {
      this.badges.lineBetween(x + reach * x1, y + reach * y1, x + reach * x2, y + reach * y2);
    }
  }

  /** Previews the floor that a block would add. */
  private showGhost(cell: Cell, alpha: number): void {
    // Capped at level 2, the highest one with a texture.
    const height = Math.min(this.towers.get(keyOf(cell))?.length ?? 0, 2);
    const { x, y } = floorPlace(cell, height);
    this.ghost.setTexture(floorTexture(this.hints.seat, height)).setPosition(x, y);
    this.ghost.setDepth(DEPTHS.falling).setAlpha(alpha).setVisible(true);
  }

  private aimAt(cell: Cell | null): void {
    // Pointer moves within a cell, or outside the board, cause no redraw.
    if (isSame(cell, this.aimed)) return;
    this.aimed = cell;
    this.renderHints(this.hints);
  }
}

const vectors = (points: readonly Point[]) =>
  points.map(({ x, y }) => new GameEngine.Math.Vector2(x, y));
const outlineOf = (cell: Cell, size: number) => vectors(cellCorners(cell, size));

function floorPlace(cell: Cell, floor: number) {
  const { x, y } = cellCentre(cell);
  // Screen y grows downwards, so each floor is 11 units further up: level 2 lies 22 above the
  // cell's centre.
  return { x, y: y - floor * FLOOR_RISE };
}

const floorTexture = (seat: Seat, floor: number) => `towers-floor-${seat}-${floor}`;
/**
 * The player has to be in the list, since −1 isn't a seat. Callers pass both from the same state.
 */
const seatOf = (players: readonly number[], player: number) => players.indexOf(player) as Seat;
