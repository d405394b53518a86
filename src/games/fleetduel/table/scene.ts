/*
 * Draws one sea with its ships, marks and targets, and plays the shots at it. A picture of the sea
 * is the only source for drawing: each render stores it and rebuilds the hulls, marks and targets
 * from it. An animated shot renders twice, first with `falling` set, which hides the result, and
 * again after the flight, when it is revealed. `aimed` covers the time before that, from the
 * player's press to the answer. Ships need loaded pictures, so they may join a sea that is already
 * visible.
 */
import type { Engine } from "@/runtime/engine/engine";
import type { Spot } from "@/runtime/grid/spots";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { pulse, tweenTo, wait } from "@/runtime/scene/motion";
import { loadPictures } from "@/runtime/scene/pictures";
import { covers, FLEET_LENGTHS, type FleetShip, SEA_SPOTS } from "../board";
import type { FleetState, LastShot } from "../rules";
import { hullTexture, placeHull, type Stage, sink, sinkingMs, splash, sweep } from "./effects";
import { bindSeaInput, type SeaCallbacks, type SeaInput } from "./input";
import { BOARD_SIZE, CELL, cellPoint, shipBox } from "./layout";
import {
  CLASH,
  drawBerth,
  drawCorners,
  drawCross,
  drawKnob,
  drawSight,
  drawTargets,
  GOLD,
} from "./marks";
import {
  paintHit,
  paintHull,
  paintMiss,
  paintRing,
  paintSea,
  paintSmoke,
  type SeaSide,
} from "./painting";
import type { SeaPicture, StagingPicture } from "./picture";

/**
 * Higher values lie on top. The fading sea sits between the new sea and everything else, and
 * `below` and `over` enclose the hulls, for shading under them and outlines above them.
 */
const DEPTHS = {
  sea: 0,
  lastSea: 0.5,
  below: 1,
  hulls: 2,
  over: 3,
  marks: 4,
  targets: 5,
  aim: 6,
  effects: 8,
};
const SUNK_TINT = 0xd2452f;

const MIDDLE = { x: BOARD_SIZE / 2, y: BOARD_SIZE / 2 };
/** The time until the shot lands, and from then until the board may show the other sea. */
const FLIGHT_MS = 150;
/**
 * Applies to misses. The shorter time is for players who prefer less motion.
 */
const LANDING_MS = { moving: 500, still: 300 };
/** After a hit, the player can shoot again before the animation has ended. */
const HIT_MS = 180;
const FADE_MS = 240;

type Graphics = Engine.GameObjects.Graphics;
type Container = Engine.GameObjects.Container;

/** Shows one sea at a time. Each state comes with the sea to show. */
export class FleetDuelSeaScene extends BoardScene<FleetState, SeaPicture> {
  /** Two quick hits must both be shown. */
  protected override readonly animatesEveryState = true;
  private sea!: Engine.GameObjects.Image;
  /** The previous sea, which fades out below the ships of the new one. */
  private lastSea!: Engine.GameObjects.Image;
  private hulls!: Container;
  private marks!: Container;
  private effects!: Container;
  private below!: Graphics;
  private over!: Graphics;
  private dots!: Graphics;
  private aim!: Graphics;
  /**
   * The latest picture. Input reads it, and it is drawn again once the ships have loaded.
   */
  private picture: SeaPicture | null = null;
  /**
   * Until this is true, hulls are skipped, while outlines, marks and targets are drawn as usual.
   */
  private hasHulls = false;
  /** A shot that hasn't landed yet. */
  private falling: LastShot | null = null;
  /** The player's own shot while its answer is pending. Its sound has already been played. */
  private aimed: Spot | null = null;
  /**
   * The number of targets in the previous picture, which tells when shooting becomes possible.
   */
  private targetCount = 0;
  private taps!: SeaInput;

  constructor(private readonly callbacks: SeaCallbacks) {
    super("fleetduel-board");
  }

  protected createBoard(): void {
    const sea = (depth: number) =>
      this.add.image(MIDDLE.x, MIDDLE.y, this.seaTexture("mine")).setDepth(depth);
    this.sea = sea(DEPTHS.sea);
    this.lastSea = sea(DEPTHS.lastSea).setAlpha(0);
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
    this.taps = bindSeaInput(this, this.callbacks, {
      picture: () => this.picture,
      showSight: (spot) => {
        // The sight stays on the chosen cell while a shot is pending or in flight, instead of
        // following the pointer.
        if (!this.aimed && !this.falling) drawSight(this.aim, spot);
      },
    });
  }

  /** The sea is visible from the start. The ships appear when their pictures have loaded. */
  protected override async onBoardReady(): Promise<void> {
    // Ships of equal length share one texture, so the set requests each length once.
    const isOpen = await loadPictures(
      this,
      [...new Set(FLEET_LENGTHS)].map((length) => ({
        key: hullTexture(length),
        address: `${this.sounds?.base}ship-${length}.svg`,
        width: length * CELL,
        height: CELL,
        paint: (context) => paintHull(context, length),
      })),
    );
    if (!isOpen) return;
    this.hasHulls = true;
    // Draws the last picture again, this time with hulls. If no picture has come yet, the first
    // one will include them.
    this.applyHints(this.picture ?? undefined);
    // Painted in advance, because it would delay the first shot.
    this.seaTexture("enemy");
  }

  protected renderState(
    { lastShot, phase }: FleetState,
    animate: boolean,
    picture?: SeaPicture,
  ): Promise<void> | void {
    if (animate && lastShot && picture) {
      return this.showShot(lastShot, picture, phase === "finished");
    }
    // Must be reset before rendering, or the cell of an interrupted shot would stay hidden.
    this.falling = null;
    this.clearPending();
    this.renderHints(picture);
  }

  protected override renderHints(picture?: SeaPicture): void {
    // Without a picture, the board keeps what it shows.
    if (!picture) return;
    this.picture = picture;
    // The order matters: turning the sea removes the old effects, and `drawShips` clears the
    // `over` layer, to which `drawMarks` then adds the corners of the last shot.
    this.showSea(picture.side);
    this.drawShips(picture);
    this.drawMarks(picture);
    this.drawTargets(picture);
  }

  /** Plays the sound at once. The rest follows with the referee's answer. */
  aimAt(spot: Spot): void {
    this.aimed = spot;
    this.playSfx("sfx-fire", 0.45);
    drawSight(this.aim, spot);
  }

  override clearPending(): void {
    this.aimed = null;
    drawSight(this.aim, null);
  }

  sweepSea(): void {
    if (this.isReady) sweep(this.stage, MIDDLE);
  }

  private get stage(): Stage {
    return { scene: this, layer: this.effects, depth: DEPTHS.effects };
  }

  /** Shows the shot, then its result. Resolves when the board may show the other sea. */
  private async showShot(shot: LastShot, picture: SeaPicture, isLast: boolean): Promise<void> {
    // False if the shot went to the sea that isn't shown. Then there is no sight or splash, but
    // the sounds and waiting times stay the same.
    const isSeen = picture.lastShot !== null;
    const isStill = this.prefersStillness();
    // For the player's own shot, `aimAt` has already played this sound.
    if (!this.aimed) this.playSfx("sfx-fire", 0.45);
    this.aimed = null;
    this.falling = isSeen ? shot : null;
    this.renderHints(picture);
    drawSight(this.aim, isSeen ? shot : null);
    if (!(await wait(this, FLIGHT_MS))) return;
    // Cleared before the second render, which would otherwise hide the result again.
    this.falling = null;
    drawSight(this.aim, null);
    // Hints may have brought a newer picture during the flight, and drawing the older one would
    // undo it.
    this.renderHints(this.picture ?? picture);
    if (shot.sunk) this.playSfx("sfx-sunk", 0.65);
    else this.playSfx(shot.hit ? "sfx-hit" : "sfx-miss", 0.55);
    const wreck = picture.wrecks.find((ship) => covers(ship, shot.row, shot.col));
    // The index of the hit cell within the ship, where the sinking starts. For cells in columns 4,
    // 5 and 6, a hit in column 6 gives 2.
    const struck = wreck?.cells.findIndex(([r, c]) => r === shot.row && c === shot.col) ?? 0;
    if (isSeen) {
      if (wreck) sink(this.stage, wreck, struck, isStill);
      splash(this.stage, cellPoint([shot.row, shot.col]), shot.hit);
    }
    // A miss holds the board for 500 ms, or 300 ms with less motion, and a hit for just 180 ms. If
    // the final shot sinks a ship, the wait lasts as long as the sinking, so that the end of the
    // match doesn't cut it off.
    if (!shot.hit) await wait(this, LANDING_MS[isStill ? "still" : "moving"]);
    else if (isLast && wreck && !isStill) await wait(this, sinkingMs(wreck.len, struck));
    else await wait(this, HIT_MS);
  }

  private seaTexture(side: SeaSide): string {
    return ensureCanvasTexture(this, `fd-sea-${side}`, BOARD_SIZE, BOARD_SIZE, {
      paint: (context) => paintSea(context, side),
    });
  }

  private showSea(side: SeaSide): void {
    const shown = this.sea.texture.key;
    const texture = this.seaTexture(side);
    // The same sea again means no fade, and running effects go on.
    if (texture === shown) return;
    this.sea.setTexture(texture);
    this.taps.seaTurned();
    // The tweens end before their targets are destroyed, because they would otherwise go on
    // changing destroyed objects.
    this.tweens.killTweensOf(this.effects.list);
    this.effects.removeAll(true);
    // An earlier fade may still be running, and it would compete with the new one for the same
    // alpha.
    this.tweens.killTweensOf(this.lastSea);
    this.lastSea.setTexture(shown).setAlpha(1);
    tweenTo(this, this.lastSea, { alpha: 0 }, { ms: FADE_MS });
  }

  private drawShips({ side, ships, wrecks, staging }: SeaPicture): void {
    this.hulls.removeAll(true);
    this.below.clear();
    this.over.clear();
    const { falling } = this;
    const isFalling = (ship: FleetShip) => !!falling && covers(ship, falling.row, falling.col);
    // A ship sunk by the falling shot is already among the wrecks. Until the shot lands, the
    // player's own sea shows it intact and the enemy sea doesn't show it at all.
    const known = side === "mine" ? [...ships, ...wrecks.filter(isFalling)] : ships;
    if (staging?.ghost) drawBerth(this.below, staging.ghost, staging.isClear);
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
    // The same hull is added twice. The dark copy comes first, so it lies under the real one as a
    // shadow.
    const shadow = add().setTint(0x02080f).setAlpha(0.45);
    shadow.setPosition(shadow.x + 3, shadow.y + 6);
    add();
  }

  private addWreck(ship: FleetShip): void {
    const { x, y, width, height } = shipBox(ship);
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
      // An overlap outranks the selection, so a selected ship that clashes gets the clash colour
      // but keeps the thick line.
      const color = conflicts.has(ship.id) ? CLASH : isActive ? GOLD : 0xffffff;
      this.over.lineStyle(isActive ? 3 : 1.5, color, isActive ? 1 : 0.35);
      this.over.strokeRoundedRect(x + 3, y + 3, width - 6, height - 6, 14);
      if (conflicts.has(ship.id)) for (const cell of ship.cells) drawCross(this.over, cell);
    }
    // A dragged ship that is already staged was drawn above, so only a ship that isn't placed yet
    // appears as a pale preview.
    if (ghost && !staged.includes(ghost) && this.hasHulls) {
      const hull = placeHull(this.add.image(0, 0, hullTexture(ghost.len)), ghost);
      this.hulls.add(hull.setAlpha(0.62));
    }
    if (active && active !== ghost) drawKnob(this.over, active);
  }

  private drawMarks({ grid, wrecks, lastShot }: SeaPicture): void {
    this.marks.removeAll(true);
    const { falling } = this;
    if (lastShot && !falling) drawCorners(this.over, lastShot);
    for (const { row, col } of SEA_SPOTS) {
      const mark = grid[row]![col];
      const isFalling = falling?.row === row && falling.col === col;
      if (!mark || isFalling) continue;
      const wreck = wrecks.find((ship) => covers(ship, row, col));
      // Until the sinking shot lands, earlier hits on that ship keep burning as ordinary hits.
      // Then they all turn to ash together, so the result isn't given away early.
      const isWreck = wreck && !(falling && covers(wreck, falling.row, falling.col));
      const texture = mark === "miss" ? "fd-miss" : isWreck ? "fd-ash" : "fd-hit";
      const { x, y } = cellPoint([row, col]);
      const image = this.add.image(x, y, texture);
      // Rotated, so that neighbouring fires look different.
      this.marks.add(image.setRotation(mark === "hit" ? 0.17 * (row + col) : 0));
    }
  }

  private drawTargets({ targets }: SeaPicture): void {
    // Pulses when targets appear after there were none. Going from 40 targets to 39 doesn't pulse.
    const isNew = targets.size > 0 && this.targetCount === 0;
    this.targetCount = targets.size;
    drawTargets(this.dots, targets);
    if (isNew) pulse(this, this.dots, { alpha: 0.42 }, { ms: 700, beats: 2 });
  }
}

/**
 * Defined below the class, which works because it is read only when the board is created, after
 * the module has loaded.
 */
const MARKS: Record<string, (context: CanvasRenderingContext2D) => void> = {
  miss: paintMiss,
  hit: (context) => paintHit(context, false),
  ash: (context) => paintHit(context, true),
  ring: paintRing,
  smoke: paintSmoke,
};
