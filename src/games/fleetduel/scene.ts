/*
 * Draws one of the two seas with its ships, wrecks and shot marks, and turns pointer input into
 * callbacks. A new state either goes straight to the drawing methods or first plays its last shot,
 * and both ways end in renderHints, which stores the picture and redraws the layers from it. While
 * a shot is in flight, falling holds back its result, although the picture already contains it.
 * The input handlers read the same stored picture, along with the time of the last change of sea,
 * to decide whether a tap, hover or drag counts.
 */
import type { Engine } from "@/runtime/engine/engine";
import { cellAtPoint, cellRect, type Point } from "@/runtime/grid/gridLayout";
import { cellKey, type Spot } from "@/runtime/grid/spots";
import type { PlayerId } from "@/runtime/rules/state";
import { bindBoardInput } from "@/runtime/scene/boardInput";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo, wait } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { bindTableDrag } from "@/runtime/scene/tableDrag";
import { covers, FLEET_LENGTHS, type FleetShip, SEA_SPOTS, type ShotGrid } from "./board";
import { hullTexture, placeHull, type Stage, sink, sinkingMs, splash, sweep } from "./effects";
import { BOARD_SIZE, CELL, cellPoint, GRID, KNOB, knobPoint, shipBox } from "./layout";
import {
  paintHit,
  paintHull,
  paintMiss,
  paintRing,
  paintSea,
  paintSmoke,
  type SeaSide,
} from "./painting";
import type { FleetState, LastShot } from "./rules";

/** One of the two seas, as the player at this device may see it. */
export interface SeaPicture {
  side: SeaSide;
  /** Whose sea it is. */
  owner: PlayerId;
  /** Known ships that are afloat. */
  ships: readonly FleetShip[];
  wrecks: readonly FleetShip[];
  grid: ShotGrid;
  /** Where the last shot fell, if it was into this sea. */
  lastShot: Spot | null;
  /** Names of the cells that can be fired at now. */
  targets: ReadonlySet<string>;
  /** While a fleet is being laid out. */
  staging: StagingPicture | null;
}

export interface StagingPicture {
  staged: readonly FleetShip[];
  /**
   * Holds the ids of ships, not their places in staged.
   */
  conflicts: ReadonlySet<number>;
  /**
   * Compared by identity with the staged ships and the ghost, so it must be the same object and
   * not an equal copy.
   */
  active: FleetShip | null;
  /** The held ship, or what a press would lay. */
  ghost: FleetShip | null;
  /** The ghost lies clear of the others. */
  isClear: boolean;
}

export interface SeaCallbacks {
  /** A tap that can fire, or turn to the other sea. */
  onTap(spot: Spot): void;
  /** The finger goes down on a cell while a fleet is laid out. False when it takes up no ship. */
  onPress(spot: Spot): boolean;
  /**
   * Called when the pointer enters another cell of the grid, not for each movement.
   */
  onDrag(spot: Spot): void;
  onRelease(isCancelled: boolean): void;
  /** The mouse is over a cell, or has left the board. */
  onHover(spot: Spot | null): void;
  /**
   * A press on the knob of the active ship. It does not lead to onPress.
   */
  onTurn(): void;
}

interface Press extends Spot {
  side: SeaSide;
  /** The sea had been there long enough to be meant. */
  settled: boolean;
}

/** From the back to the front. */
const DEPTHS = { sea: 0, below: 1, hulls: 2, over: 3, marks: 4, targets: 5, aim: 6, effects: 8 };
const GOLD = 0xf5d794;
const VALID = 0x5fdca4;
const CLASH = 0xff6b74;
const SUNK_TINT = 0xd2452f;

/** From the gun to the water, and until the board may turn to the other sea. */
const FLIGHT_MS = 150;
const LANDING_MS = { moving: 500, still: 300 };
/** A quick player may fire again while the smoke still rises. */
const HIT_MS = 180;
/** A tap that follows a change of the sea was meant for the one before. */
const SETTLE_MS = 300;
const VEIL_MS = 240;

type Graphics = Engine.GameObjects.Graphics;
type Container = Engine.GameObjects.Container;

/** Shows one sea at a time; which one, and what is known of it, comes with each state. */
export class FleetDuelSeaScene extends BoardScene<FleetState, SeaPicture> {
  /** Two quick hits are both seen. */
  protected override readonly animatesEveryState = true;
  private seas!: Record<SeaSide, Engine.GameObjects.Image>;
  private hulls!: Container;
  private marks!: Container;
  private effects!: Container;
  private below!: Graphics;
  private over!: Graphics;
  private dots!: Graphics;
  private aim!: Graphics;
  private picture: SeaPicture | null = null;
  /**
   * False until the ship pictures have loaded. Until then hulls are left out, while outlines,
   * marks and the dark patches under wrecks are drawn.
   */
  private hasHulls = false;
  /** A shot that has been fired and not landed. */
  private falling: LastShot | null = null;
  /** The player's own shot on its way to the referee; its gun has been heard. */
  private aimed: Spot | null = null;
  /**
   * The time of the last change of sea, or of a later tap that came too soon.
   */
  private turnedAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly callbacks: SeaCallbacks) {
    super("fleetduel-board");
  }

  protected createBoard(): void {
    const middle = BOARD_SIZE / 2;
    // Both seas are made hidden, and showSea later picks one, so that a change of sea only
    // switches visibility.
    const sea = (side: SeaSide) => {
      const texture = ensureCanvasTexture(this, `fd-sea-${side}`, BOARD_SIZE, BOARD_SIZE, {
        paint: (context) => paintSea(context, side),
      });
      return this.add.image(middle, middle, texture).setDepth(DEPTHS.sea).setVisible(false);
    };
    this.seas = { mine: sea("mine"), enemy: sea("enemy") };
    // The name of each entry becomes part of its texture key, which drawMarks relies on.
    for (const [name, paint] of Object.entries(MARKS)) {
      ensureCanvasTexture(this, `fd-${name}`, CELL, CELL, { paint });
    }
    const graphics = (depth: number) => this.add.graphics().setDepth(depth);
    this.below = graphics(DEPTHS.below);
    this.hulls = this.add.container().setDepth(DEPTHS.hulls);
    this.over = graphics(DEPTHS.over);
    this.marks = this.add.container().setDepth(DEPTHS.marks);
    this.dots = graphics(DEPTHS.targets);
    this.aim = graphics(DEPTHS.aim);
    this.effects = this.add.container().setDepth(DEPTHS.effects);
    this.bindInput();
  }

  /** The sea is there from the start; ships follow with their pictures. */
  protected override async onBoardReady(): Promise<void> {
    // Ships of equal length share one picture, so each length is loaded once.
    const isOpen = await loadPictures(
      this,
      [...new Set(FLEET_LENGTHS)].map((length) => ({
        ...{ key: hullTexture(length), address: `${this.sounds?.base}ship-${length}.svg` },
        ...{ width: length * CELL, height: CELL },
        paint: (context) => paintHull(context, length),
      })),
    );
    // A picture may have been drawn before the hulls were there, so the stored one is applied
    // again to add them.
    this.hasHulls = isOpen;
    if (isOpen) this.applyHints(this.picture ?? undefined);
  }

  protected renderState(
    { lastShot, phase }: FleetState,
    animate: boolean,
    picture?: SeaPicture,
  ): Promise<void> | void {
    if (animate && lastShot && picture) {
      return this.showShot(lastShot, picture, phase === "finished");
    }
    // showShot can stop early and leave falling set. Without this reset the mark of that shot
    // would stay hidden.
    this.falling = null;
    this.renderHints(picture);
  }

  protected override renderHints(picture?: SeaPicture): void {
    // Without a new picture the last one stays on the board.
    if (!picture) return;
    this.picture = picture;
    this.showSea(picture.side);
    // Has to run before drawMarks: it clears the layer on which drawMarks then draws the corners
    // around the last shot.
    this.drawShips(picture);
    this.drawMarks(picture);
    this.drawTargets(picture);
  }

  /** The gun is heard at once; the referee's answer brings the rest. */
  aimAt(spot: Spot): void {
    // Tells showShot that the gun has been heard, and keeps hovering from moving the sight until
    // the answer arrives or the shot is taken back.
    this.aimed = spot;
    this.playSfx("sfx-fire", 0.45);
    this.drawAim(spot);
  }

  override clearPending(): void {
    this.aimed = null;
    this.drawAim(null);
  }

  /** The battle begins. */
  sweepSea(): void {
    // The effects layer doesn't exist before the board has been created.
    if (this.isReady) sweep(this.stage, { x: BOARD_SIZE / 2, y: BOARD_SIZE / 2 });
  }

  private get stage(): Stage {
    return { scene: this, layer: this.effects, depth: DEPTHS.effects };
  }

  /** The shot falls, then its mark stands; only then may the board turn to the other sea. */
  private async showShot(shot: LastShot, picture: SeaPicture, isLast: boolean): Promise<void> {
    // The shot may have gone into the sea that is not on show. Then its sounds and pauses remain,
    // but there is no sight, sinking or splash.
    const isSeen = shot.target === picture.owner;
    const isStill = this.prefersStillness();
    if (!this.aimed) this.playSfx("sfx-fire", 0.45);
    this.aimed = null;
    // Must be set before the redraw below. The new picture already has the mark and perhaps the
    // wreck, and both would show before the shot lands.
    this.falling = isSeen ? shot : null;
    this.renderHints(picture);
    this.drawAim(isSeen ? shot : null);
    if (!(await wait(this, FLIGHT_MS))) return;
    this.falling = null;
    this.drawAim(null);
    // Newer hints may have come in during the flight, so the stored picture is preferred to the
    // one this call began with.
    this.renderHints(this.picture ?? picture);
    if (shot.sunk) this.playSfx("sfx-sunk", 0.65);
    else this.playSfx(shot.hit ? "sfx-hit" : "sfx-miss", 0.55);
    const wreck = picture.wrecks.find((ship) => covers(ship, shot.row, shot.col));
    // The position of the struck cell along the ship: for cells in columns 3, 4 and 5 of a row, a
    // shot at column 4 gives 1.
    const struck = wreck?.cells.findIndex(([r, c]) => r === shot.row && c === shot.col) ?? 0;
    if (isSeen) {
      if (wreck) sink(this.stage, wreck, struck, isStill);
      splash(this.stage, cellPoint([shot.row, shot.col]), shot.hit);
    }
    // The length of this pause decides when the returned promise settles. A miss takes 150 + 500
    // ms in all, or 150 + 300 when stillness is preferred; a hit takes 150 + 180, except that the
    // last ship may sink to the end.
    if (!shot.hit) await wait(this, LANDING_MS[isStill ? "still" : "moving"]);
    else if (isLast && wreck && !isStill) await wait(this, sinkingMs(wreck.len, struck));
    else await wait(this, HIT_MS);
  }

  private showSea(side: SeaSide): void {
    const [shown, hidden] =
      side === "mine" ? (["mine", "enemy"] as const) : (["enemy", "mine"] as const);
    // Redrawing the same sea must not go further, or it would wipe running effects and restart the
    // settling time.
    if (this.seas[shown].visible) return;
    const isFirst = !this.seas[hidden].visible;
    this.seas[shown].setVisible(true);
    this.seas[hidden].setVisible(false);
    this.turnedAt = performance.now();
    // The effects belong to the old sea. Their tweens are stopped first, so that none goes on
    // working on a destroyed object.
    this.tweens.killTweensOf(this.effects.list);
    this.effects.removeAll(true);
    if (isFirst) return;
    // The old sea fades away over the new one.
    const veil = this.add.image(BOARD_SIZE / 2, BOARD_SIZE / 2, `fd-sea-${hidden}`);
    this.effects.add(veil);
    // If the sea changes again during the fade, the clean-up above removes this veil, so it is
    // destroyed here only after a full fade.
    tweenTo(this, veil, { alpha: 0 }, { ms: VEIL_MS }).then((faded) => {
      if (faded) veil.destroy();
    });
  }

  private drawShips({ side, ships, wrecks, staging }: SeaPicture): void {
    this.hulls.removeAll(true);
    this.below.clear();
    this.over.clear();
    const { falling } = this;
    const isFalling = (ship: FleetShip) => !!falling && covers(ship, falling.row, falling.col);
    // On the player's own sea, a ship sunk by the falling shot is drawn as still afloat. On the
    // enemy's it is left out altogether, since a hull there would give the result away.
    const known = side === "mine" ? [...ships, ...wrecks.filter(isFalling)] : ships;
    if (staging?.ghost) this.drawBerth(staging.ghost, staging.isClear);
    for (const ship of known) this.addHull(ship);
    for (const ship of wrecks.filter((wreck) => !isFalling(wreck))) this.addWreck(ship);
    if (staging) this.drawStaged(staging);
  }

  private addHull(ship: FleetShip): void {
    if (!this.hasHulls) return;
    const add = () => {
      const hull = placeHull(this.add.image(0, 0, hullTexture(ship.len)), ship);
      this.hulls.add(hull);
      return hull;
    };
    // The same picture, tinted dark and moved 3 to the right and 6 down, serves as the shadow. It
    // is added first so that the real hull lies over it.
    const shadow = add().setTint(0x02080f).setAlpha(0.45);
    shadow.setPosition(shadow.x + 3, shadow.y + 6);
    add();
  }

  private addWreck(ship: FleetShip): void {
    const { x, y, width, height } = shipBox(ship);
    // Drawn on the layer under the hulls and before the check for pictures, so a wreck can be seen
    // even without them.
    this.below.fillStyle(0x1b0709, 0.55).fillRoundedRect(x + 3, y + 3, width - 6, height - 6, 14);
    if (!this.hasHulls) return;
    const hull = placeHull(this.add.image(0, 0, hullTexture(ship.len)), ship);
    this.hulls.add(hull.setTint(SUNK_TINT).setAlpha(0.85));
  }

  private drawStaged({ staged, conflicts, active, ghost }: StagingPicture): void {
    for (const ship of staged) {
      this.addHull(ship);
      const { x, y, width, height } = shipBox(ship);
      const isActive = ship === active;
      // A conflict outranks being active: an active ship that clashes keeps its thick line but
      // turns red.
      const color = conflicts.has(ship.id) ? CLASH : isActive ? GOLD : 0xffffff;
      this.over.lineStyle(isActive ? 3 : 1.5, color, isActive ? 1 : 0.35);
      this.over.strokeRoundedRect(x + 3, y + 3, width - 6, height - 6, 14);
      if (conflicts.has(ship.id)) for (const cell of ship.cells) this.drawCross(cell);
    }
    // A ghost that is one of the staged ships already has its hull from the loop above. Any other
    // gets a translucent one.
    if (ghost && !staged.includes(ghost) && this.hasHulls) {
      const hull = placeHull(this.add.image(0, 0, hullTexture(ghost.len)), ghost);
      this.hulls.add(hull.setAlpha(0.62));
    }
    // While the active ship is itself the ghost, it has no knob.
    if (active && active !== ghost) this.drawKnob(active);
  }

  /** Where the ship would lie, cell by cell. */
  private drawBerth({ cells }: FleetShip, isClear: boolean): void {
    const color = isClear ? VALID : CLASH;
    for (const [row, col] of cells) {
      const { x, y } = cellRect(GRID, { row, col });
      // Leaves 3 free on each side of the cell, so neighbouring boxes don't touch.
      const box = [x + 3, y + 3, CELL - 6, CELL - 6, 10] as const;
      this.below.fillStyle(color, 0.4).fillRoundedRect(...box);
      this.below.lineStyle(2, color, 0.9).strokeRoundedRect(...box);
    }
  }

  private drawCross(cell: readonly [number, number]): void {
    const { x, y } = cellPoint(cell);
    const reach = 11;
    this.over.lineStyle(5, CLASH);
    this.over.lineBetween(x - reach, y - reach, x + reach, y + reach);
    this.over.lineBetween(x - reach, y + reach, x + reach, y - reach);
  }

  private drawKnob(ship: FleetShip): void {
    const { x, y } = knobPoint(ship);
    this.over.fillStyle(0x101b2e).fillCircle(x, y, KNOB.radius);
    this.over.lineStyle(2.5, GOLD).strokeCircle(x, y, KNOB.radius);
    // The arc runs from 36 to 315 degrees and leaves a gap on the right. As y grows downwards, 315
    // degrees points to the upper right, which is where the arrowhead below is placed.
    const radius = KNOB.radius / 2;
    this.over
      .beginPath()
      .arc(x, y, radius, Math.PI / 5, 1.75 * Math.PI)
      .strokePath();
    const [tipX, tipY] = [x + radius * 0.75, y - radius * 0.7];
    this.over.fillStyle(GOLD);
    this.over.fillTriangle(tipX - 5, tipY + 3, tipX + 4, tipY - 6, tipX + 5, tipY + 5);
  }

  private drawMarks({ grid, wrecks, lastShot }: SeaPicture): void {
    this.marks.removeAll(true);
    const { falling } = this;
    // The corners would point at the cell before the shot has landed, so they wait until nothing
    // is falling.
    if (lastShot && !falling) this.drawCorners(lastShot);
    for (const { row, col } of SEA_SPOTS) {
      const mark = grid[row]![col];
      const isFalling = falling?.row === row && falling.col === col;
      if (!mark || isFalling) continue;
      const wreck = wrecks.find((ship) => covers(ship, row, col));
      // Earlier hits on a ship keep burning until the shot that sinks it has landed; turning to
      // ash sooner would reveal the sinking.
      const isWreck = wreck && !(falling && covers(wreck, falling.row, falling.col));
      const texture = mark === "miss" ? "fd-miss" : isWreck ? "fd-ash" : "fd-hit";
      const { x, y } = cellPoint([row, col]);
      const image = this.add.image(x, y, texture);
      // Neighbouring fires differ a little.
      this.marks.add(image.setRotation(mark === "hit" ? 0.17 * (row + col) : 0));
    }
  }

  /** Around the cell of the last shot. */
  private drawCorners(spot: Spot): void {
    const { x, y } = cellPoint([spot.row, spot.col]);
    const [outer, inner] = [27, 18];
    this.over.lineStyle(2.5, GOLD, 0.9);
    // Each pass draws one angle with its elbow 27 from the centre on both axes and arms 9 long.
    // For -1, -1 the line goes from (x - 18, y - 27) through (x - 27, y - 27) to (x - 27, y - 18).
    for (const [dx, dy] of [
      [-1, -1],
      [1, -1],
      [1, 1],
      [-1, 1],
    ] as const) {
      this.over.beginPath().moveTo(x + inner * dx, y + outer * dy);
      this.over.lineTo(x + outer * dx, y + outer * dy);
      this.over.lineTo(x + outer * dx, y + inner * dy).strokePath();
    }
  }

  private drawTargets({ targets }: SeaPicture): void {
    // The previous number of targets is kept on the graphics object itself. The dots pulse when
    // targets appear after there were none, not at each redraw.
    const had = this.dots.getData("count") as number | undefined;
    this.dots.clear().setData("count", targets.size);
    for (const spot of SEA_SPOTS) {
      if (!targets.has(cellKey(spot))) continue;
      const { x, y } = cellPoint([spot.row, spot.col]);
      this.dots.fillStyle(GOLD, 0.85).fillCircle(x, y, 3.2);
      this.dots.lineStyle(1.2, GOLD, 0.4).strokeCircle(x, y, 8);
    }
    if (!had && targets.size > 0) pulse(this, this.dots, { alpha: 0.42 }, { ms: 700, beats: 2 });
  }

  /** A sight over the cell. */
  private drawAim(spot: Spot | null): void {
    this.aim.clear();
    if (!spot) return;
    const { x, y } = cellPoint([spot.row, spot.col]);
    this.aim.lineStyle(3, GOLD).strokeCircle(x, y, 19);
    // The four ticks run from 12 to 26 out of the centre and so cross the circle of radius 19.
    for (const [dx, dy] of [
      [0, 1],
      [1, 0],
      [0, -1],
      [-1, 0],
    ] as const) {
      this.aim.lineBetween(x + 12 * dx, y + 12 * dy, x + 26 * dx, y + 26 * dy);
    }
  }

  private bindInput(): void {
    const { callbacks } = this;
    const spotAt = (point: Point) => cellAtPoint(GRID, point);
    bindBoardInput<Press>(this, {
      hitTest: (point) => {
        const spot = spotAt(point);
        // Side and settled are recorded with the press itself, so onTap can tell whether the sea
        // has changed since.
        const settled = performance.now() - this.turnedAt >= SETTLE_MS;
        return spot && this.picture && { ...spot, side: this.picture.side, settled };
      },
      onPreview: (press) => {
        // During staging, hovering is passed on to the callbacks. Otherwise it moves the sight,
        // but not while a shot is pending or falling, as the sight then marks that shot.
        if (this.picture?.staging) callbacks.onHover(press && { row: press.row, col: press.col });
        else if (!this.aimed && !this.falling) {
          const isTarget = press?.settled && this.picture?.targets.has(cellKey(press));
          this.drawAim(isTarget ? press : null);
        }
      },
      onTap: ({ row, col, side, settled }) => {
        // Taps during staging are left to the drag handlers below, which would otherwise act on
        // the same press a second time.
        if (!this.picture || this.picture.staging || side !== this.picture.side) return;
        // An early tap starts the settling time anew: after a change at 0 ms and a tap at 200, a
        // tap counts from 500 on.
        if (settled) callbacks.onTap({ row, col });
        else this.turnedAt = performance.now();
      },
    });
    // The cell reported last, shared by down and move, so that a drag within one cell stays
    // silent. Leaving the grid and coming back to the same cell reports nothing either.
    let last = "";
    bindTableDrag(this, {
      down: (point, onCanvas) => {
        const staging = this.picture?.staging;
        const spot = spotAt(point);
        if (!staging || !onCanvas || !spot) return false;
        // The knob is tested before the cell beneath it, or turning the ship would also count as a
        // press on that cell.
        if (staging.active && isOnKnob(staging.active, point)) {
          callbacks.onTurn();
          return false;
        }
        last = cellKey(spot);
        return callbacks.onPress(spot);
      },
      move: (point) => {
        const spot = spotAt(point);
        if (!spot || cellKey(spot) === last) return;
        last = cellKey(spot);
        callbacks.onDrag(spot);
      },
      up: () => callbacks.onRelease(false),
      cancel: () => callbacks.onRelease(true),
    });
  }
}

const MARKS: Record<string, (context: CanvasRenderingContext2D) => void> = {
  miss: paintMiss,
  // Burning and burnt-out hits share one painter and differ in its flag.
  hit: (context) => paintHit(context, false),
  ash: (context) => paintHit(context, true),
  ring: paintRing,
  smoke: paintSmoke,
};

function isOnKnob(ship: FleetShip, { x, y }: Point): boolean {
  const knob = knobPoint(ship);
  // The touch area is a circle of its own size, set apart from the radius that drawKnob uses, and
  // its edge still counts.
  return Math.hypot(x - knob.x, y - knob.y) <= KNOB.reach;
}
