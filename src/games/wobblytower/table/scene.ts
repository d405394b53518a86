import { clamp } from "@/core/numbers";
import type { Engine } from "@/runtime/engine/engine";
import { GameEngine } from "@/runtime/engine/engine";
import { BoardScene } from "@/runtime/scene/boardScene";
import { loadImage } from "@/runtime/scene/canvasDrawing";
import { wait } from "@/runtime/scene/motion";
import { isOpen, onSceneEnd } from "@/runtime/scene/sceneEnd";
import type { TowerFloor, WobblyTowerState } from "../rules";
import { type CollapseRecord, drawnSwingOffset, TOWER_FLOORS, topCentreOf } from "../tower";
import { type Camera, follow, START_VIEW } from "./camera";
import { drawBreak, FALLING_MS, poseOf } from "./collapse";
import { createGauge } from "./gauge";
import { drawGuides, drawMarks } from "./guides";
import { BASE, COLORS, floorTopY, hangY, jointY, SEAT_INTS, STOREY, toScene } from "./layout";
import { FACADES, floorTexture, movingTexture, paintTower } from "./painting";
import { createWreck, SETTLING_MS } from "./wreck";

export interface TowerHints {
  mover: 0 | 1 | null;
  /** Whether this player can drop it. */
  mine: boolean;
  /** The number of floors, as text. */
  count: string;
}

export interface TowerClocks {
  /** The referee's time. */
  now(): number;
  /**
   * The time that determines the visible swing. For this player's own floor, it is ahead of `now`.
   */
  swing(): number;
}

/** A floor dropped on this device that isn't confirmed yet. */
interface Release {
  offset: number;
  /** From `performance.now()`, because the estimate of the referee's time can go back. */
  at: number;
  seat: number;
  floors: number;
  top: number;
}

interface Landing {
  state: WobblyTowerState;
  floor: number;
  from: Point;
  to: Point;
  startAt: number;
  fallMs: number;
  /** The steps of the animation that have been reached. */
  done: Set<"touch" | "collapse" | "crash">;
  end(): void;
}

interface Point {
  x: number;
  y: number;
}

const FALL_MS = 420;
const SQUASH_MS = 230;
/** The floor rests this long before the tower collapses. */
const GROAN_MS = 380;
/** The time from the start of the collapse until the falling floors break apart. */
const CRASH_MS = 0.7 * FALLING_MS;
/** Tints the standing part, as if its lights had gone out. */
const UNLIT = 0x8d95b4;
/** The tower creaks if a floor lands this far from the centre, but holds. */
const CREAK_OFFSET = 360;
const FADE_IN_MS = 260;
/** Limits the time step after a pause, so that the camera doesn't jump. */
const MAX_FRAME_MS = 100;
const NO_HINTS: TowerHints = { mover: null, mine: false, count: "" };

export class WobblyTowerScene extends BoardScene<WobblyTowerState, TowerHints> {
  /** Called on `pointerdown`, not on click, because the floor moves on quickly. */
  onPress: () => void = () => {};
  private hasFacades = false;
  private state: WobblyTowerState | null = null;
  private hints = NO_HINTS;
  private still = false;
  private view: Camera = START_VIEW;
  /** The time of the last frame, on the engine's clock. */
  private drawnAt = 0;
  private landing: Landing | null = null;
  private released: Release | null = null;
  /** The last drawn position of the hanging floor, and the `moveSeq` at that time. */
  private lastSwing: (Point & { seq: number }) | null = null;
  private world!: Engine.GameObjects.Container;
  private street!: Engine.GameObjects.Image;
  private base!: Engine.GameObjects.Image;
  private wreck!: ReturnType<typeof createWreck>;
  /** A fallen tower whose dust hasn't settled yet. */
  private settling: { collapse: CollapseRecord; since: number } | null = null;
  private floors: Engine.GameObjects.Image[] = [];
  private hanging!: Engine.GameObjects.Image;
  private guides!: Engine.GameObjects.Graphics;
  private marks!: Engine.GameObjects.Graphics;
  private showGauge!: ReturnType<typeof createGauge>;

  constructor(private readonly clocks: TowerClocks) {
    super("wobblytower-board");
  }

  protected createBoard(): void {
    this.still = this.prefersStillness();
    this.input.on(GameEngine.Input.Events.POINTER_DOWN, (pointer: Engine.Input.Pointer) => {
      if (pointer.button === 0) this.onPress();
    });
  }

  protected override canRender(): boolean {
    return this.hasFacades;
  }

  protected override async onBoardReady(): Promise<void> {
    const [storey, gold, shop] = await Promise.all(
      [FACADES.storey, FACADES.gold, FACADES.shop].map((address) => loadImage(address, 2500)),
    );
    if (!isOpen(this)) return;
    paintTower(this, { storey: storey ?? null, gold: gold ?? null, shop: shop ?? null });
    this.buildTower();
    this.hasFacades = true;
    this.flushBufferedState();
  }

  private buildTower(): void {
    const hung = (x: number, y: number, key: string) => this.add.image(x, y, key).setOrigin(0.5, 0);
    this.street = hung(0, 0, "wt-street");
    this.base = hung(0, -BASE.height, "wt-base");
    this.floors = Array.from({ length: TOWER_FLOORS }, () =>
      hung(0, 0, floorTexture(0)).setVisible(false),
    );
    this.hanging = hung(0, 0, movingTexture(0)).setVisible(false);
    this.wreck = createWreck(this);
    this.guides = this.add.graphics();
    this.marks = this.add.graphics();
    this.world = this.add.container(START_VIEW.x, START_VIEW.y, [
      this.street,
      this.base,
      ...this.floors,
      ...this.wreck.parts,
      this.marks,
      this.guides,
      this.hanging,
    ]);
    this.showGauge = createGauge(this);
  }

  /** While this is true, the engine can reduce the frame rate. */
  isStill(): boolean {
    const swings = this.state?.phase === "play" && this.hints.mover !== null;
    return !swings && !this.landing && !this.settling && this.view.isThere;
  }

  protected renderState(
    state: WobblyTowerState,
    animate: boolean,
    hints = NO_HINTS,
  ): Promise<void> | void {
    const before = this.state;
    const { lastDrop, floors, moveSeq } = state;
    const lands = animate && lastDrop?.seq === moveSeq && floors.length > 0;
    const release = this.released;
    const from = lands ? this.fallingFrom(before, floors.length - 1, lastDrop!.x) : null;
    this.released = null;
    this.state = state;
    this.hints = hints;
    this.settling = null;
    this.marks.clear();
    if (!lands || !from) {
      this.layFloors(floors.length);
      if (state.collapse) {
        drawBreak(this.marks, centresOf(floors), state.collapse);
        this.tip(state.collapse, 1);
        this.crash(state.collapse, 1);
      }
      if (before === null) this.lookAt(floors.length, null);
      this.renderHints(hints);
      return;
    }

    const { x, atMs } = lastDrop!;
    const now = performance.now();
    // `atMs` may not match the estimate of the referee's time, so the rest of the fall is limited.
    const left = FALL_MS - (release ? now - release.at : this.clocks.now() - atMs);
    const fallMs = clamp(left, release ? 120 : 160, FALL_MS);
    if (!release) this.playSfx("sfx-release", 0.45);
    const floor = floors.length - 1;
    this.layFloors(floor);
    return new Promise((end) => {
      const to = { x: toScene(x), y: floorTopY(floor) };
      this.landing = { state, floor, from, to, startAt: now, fallMs, done: new Set(), end };
      onSceneEnd(this, end);
    });
  }

  protected override renderHints(hints = NO_HINTS): void {
    this.hints = hints;
    // A floor counts only after it has landed.
    if (this.state && !this.landing) this.showGauge(this.state, hints.count);
  }

  /** Starts the fall at once, from where the player saw the floor. */
  release(offset: number, seat: number): void {
    const { state } = this;
    if (!state || !this.hasFacades) return;
    const floors = state.floors.length;
    const top = topCentreOf(centresOf(state.floors));
    this.released = { offset, seat, floors, top, at: performance.now() };
    this.playSfx("sfx-release", 0.45);
  }

  /** The drop was rejected, so the floor continues to swing. */
  override clearPending(): void {
    this.released = null;
  }

  override update(time: number): void {
    const { state, landing } = this;
    const seconds = Math.min(time - this.drawnAt, MAX_FRAME_MS) / 1000;
    this.drawnAt = time;
    if (!state || !this.hasFacades) return;
    this.guides.clear();
    let shown = state.floors.length;
    if (landing) {
      const since = performance.now() - landing.startAt;
      if (since < landing.fallMs) shown = landing.floor;
      this.playLanding(landing, since);
    }
    if (this.settling) this.drawWreck(this.settling);
    this.lookAt(shown, this.still ? null : seconds);
    if (!this.landing) this.drawSwing(state);
  }

  private lookAt(shown: number, seconds: number | null): void {
    const { state, landing } = this;
    const falls = landing && performance.now() < landing.startAt + landing.fallMs + GROAN_MS;
    const isWhole = state!.phase === "finished" && !falls;
    const top = topCentreOf(centresOf(state!.floors.slice(0, shown)));
    this.view = follow(this.view, shown, top, isWhole, seconds);
    this.world.setPosition(this.view.x, this.view.y).setScale(this.view.zoom);
    // Extends the street to the bottom of the board when the view is zoomed out.
    this.street.scaleY = 1 / this.view.zoom;
  }

  private drawSwing(state: WobblyTowerState): void {
    const { hints, released, still } = this;
    const { floors, readyAtMs, moveSeq } = state;
    const now = this.clocks.now();
    const shown = released ? 1 : (now - (readyAtMs ?? 0) + FADE_IN_MS) / FADE_IN_MS;
    const alpha = Math.min(1, shown);
    if (state.phase !== "play" || hints.mover === null || alpha <= 0) {
      this.hanging.setVisible(false);
      return;
    }
    const centres = centresOf(floors);
    const top = topCentreOf(centres);
    const at = released ? fallingAt(released) : this.hangingAt(state, top);
    const lift = still ? 0 : (1 - alpha) * 36;
    this.hang(released?.seat ?? hints.mover)
      .setPosition(at.x, at.y - lift)
      .setAlpha(alpha);
    drawGuides(this.guides, toScene(top), floors.length, at);
    if (released) return;
    this.lastSwing = { ...at, seq: moveSeq };
    drawMarks(this.guides, toScene(top), jointY(floors.length), { x: at.x, y: at.y - lift });
    if (!hints.mine) return;
    const glow = still ? 0.8 : 0.55 + 0.35 * Math.sin(now / 160);
    this.guides
      .lineStyle(4, SEAT_INTS[hints.mover]!, glow)
      .strokeRoundedRect(
        at.x - STOREY.width / 2 - 5,
        at.y - lift - 5,
        STOREY.width + 10,
        STOREY.height + 10,
        10,
      );
  }

  private hangingAt({ phaseMs, floors }: WobblyTowerState, top: number): Point {
    const offset = drawnSwingOffset(this.clocks.swing(), phaseMs, floors.length);
    return { x: toScene(top + offset), y: hangY(floors.length) };
  }

  /** The position of the floor when the answer arrives. */
  private fallingFrom(before: WobblyTowerState | null, floor: number, x: number): Point {
    if (this.released) return fallingAt(this.released);
    if (before && this.lastSwing?.seq === before.moveSeq) return this.lastSwing;
    if (before) return this.hangingAt(before, topCentreOf(centresOf(before.floors)));
    return { x: toScene(x), y: hangY(floor) };
  }

  private playLanding(landing: Landing, since: number): void {
    const { state, floor, from, to, fallMs, done } = landing;
    const { collapse, floors, lastDrop } = state;
    if (since < fallMs) {
      const share = since / fallMs;
      this.hang(floors[floor]!.seat)
        .setPosition(
          from.x + (to.x - from.x) * Math.min(1, 1.6 * share),
          from.y + (to.y - from.y) * share ** 2,
        )
        .setAlpha(1);
      return;
    }
    const after = since - fallMs;
    if (!done.has("touch")) {
      done.add("touch");
      const creaks = lastDrop!.stood && Math.abs(lastDrop!.offset) >= CREAK_OFFSET;
      this.playSfx(creaks ? "sfx-creak" : "sfx-land", 0.5);
      this.hanging.setVisible(false);
      this.layFloors(floor + 1);
      if (collapse) drawBreak(this.marks, centresOf(floors), collapse);
    } else {
      // In a separate frame, because it repaints the number's texture.
      this.showGauge(state, this.hints.count);
    }
    if (collapse) {
      if (after >= GROAN_MS && !done.has("collapse")) {
        done.add("collapse");
        this.playSfx("sfx-collapse", 0.6);
      }
      this.tip(collapse, this.still ? 1 : clamp((after - GROAN_MS) / FALLING_MS, 0, 1));
      if (after >= GROAN_MS + CRASH_MS && !done.has("crash")) {
        done.add("crash");
        this.settle(collapse);
      }
    } else {
      const squash = this.still ? 0 : Math.sin(Math.min(1, after / SQUASH_MS) * Math.PI) * 0.06;
      const image = this.floors[floor]!;
      image.setScale(1 + squash, 1 - squash).setY(to.y + STOREY.height * squash);
    }
    if (after < (collapse ? GROAN_MS + FALLING_MS : SQUASH_MS)) return;
    this.landing = null;
    this.showGauge(state, this.hints.count);
    landing.end();
  }

  /**
   * Rotates the falling part around the edge over which it tips. `share` is the progress of the
   * fall.
   */
  private tip({ joint, pivot, side }: CollapseRecord, share: number): void {
    const at = { x: toScene(pivot), y: jointY(joint) };
    const { x, y, rotation, alpha } = poseOf(share, side, this.still);
    const [cos, sin] = [Math.cos(rotation), Math.sin(rotation)];
    for (const [index, floor] of this.state!.floors.entries()) {
      if (index < joint) continue;
      const [dx, dy] = [toScene(floor.x) - at.x, floorTopY(index) - at.y];
      this.floors[index]!.setPosition(
        at.x + x + dx * cos - dy * sin,
        at.y + y + dx * sin + dy * cos,
      )
        .setRotation(rotation)
        .setAlpha(alpha);
    }
  }

  /** Not a tween of the engine, because creating one takes too much of a frame. */
  private settle(collapse: CollapseRecord): void {
    if (!this.still) {
      this.cameras.main.shake(320, 0.009);
      // The scene counts as moving until the dust has settled, which delays the result.
      void wait(this, SETTLING_MS + MAX_FRAME_MS);
    }
    this.settling = { collapse, since: performance.now() };
  }

  private drawWreck({ collapse, since }: NonNullable<typeof this.settling>): void {
    const share = this.still ? 1 : Math.min(1, (performance.now() - since) / SETTLING_MS);
    this.crash(collapse, share);
    if (share === 1) this.settling = null;
  }

  private crash({ joint }: CollapseRecord, share: number): void {
    const shown = this.floors.slice(0, this.state!.floors.length);
    const fallen = shown.splice(joint);
    for (const image of [this.street, this.base, ...shown]) image.setTint(UNLIT);
    // The fallen floors stay visible, in the colour of the marks.
    for (const image of fallen) image.setTint(COLORS.danger);
    // With reduced motion, the tower only leans.
    if (this.still) return;
    this.wreck.show(
      fallen.map((image) => {
        const { x, y } = image.getCenter();
        return { x, y };
      }),
      share,
    );
  }

  private hang(seat: number): Engine.GameObjects.Image {
    const { hanging } = this;
    const texture = movingTexture(seat);
    if (hanging.texture.key !== texture) hanging.setTexture(texture);
    return hanging.setVisible(true);
  }

  private layFloors(count: number): void {
    this.wreck.clear();
    for (const image of [this.street, this.base, ...this.floors]) image.clearTint();
    for (const [index, image] of this.floors.entries()) {
      const floor = this.state!.floors[index];
      image.setVisible(floor !== undefined && index < count);
      if (!floor) continue;
      image
        .setTexture(floorTexture(floor.seat))
        .setPosition(toScene(floor.x), floorTopY(index))
        .setScale(1)
        .setRotation(0)
        .setAlpha(1);
    }
  }
}

const centresOf = (floors: readonly TowerFloor[]) => floors.map(({ x }) => x);

/** The floor stops just above the roof until the referee has answered. */
function fallingAt({ offset, at, floors, top }: Release): Point {
  const share = Math.min(1, (performance.now() - at) / FALL_MS);
  const [from, to] = [hangY(floors), floorTopY(floors) - 8];
  return { x: toScene(top + offset), y: from + (to - from) * share ** 2 };
}
