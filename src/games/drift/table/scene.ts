/*
 * Draws the race from its state in every frame and keeps the looping sounds in step with it.
 * renderState first moves the shared view, then puts all stamps from the ground up, since later
 * ones cover earlier ones. Cars are drawn slightly ahead of the state by their speed, which keeps
 * motion smooth between updates. The scene itself remembers only what the state doesn't hold, such
 * as skid marks and camera position. With reduced motion, smoke, streaks and pulsing are left out.
 */
import { clamp } from "@/core/numbers";
import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { createLoopingSound, type LoopingSound } from "@/runtime/scene/loopingSound";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, type Stamps, showStampFiles } from "@/runtime/scene/stamps";
import { MovingScene } from "@/runtime/solo/movingScene";
import { GAME_COLORS, GAME_FONT_FAMILY, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { DRIFT_READY, type DriftCar, isRunning, slipOf } from "../car";
import { sampleGhost } from "../rivals";
import { sampleRoad } from "../road";
import { PASS_SECONDS } from "../session";
import { carsOf, type DriftState } from "../state";
import { putFinish, putGround, putProps, putRoad } from "./ground";
import { MARKS, type Mark } from "./marks";
import { type DriftView, screenX, screenY, WIDTH } from "./view";

const [ACTION, AMBER, IVORY, SHADOW, BRASS, DANGER] = [
  GAME_COLORS.action,
  SEAT_PALETTE[3].color,
  GAME_COLORS.tileIvory,
  GAME_COLORS.frameShadow,
  GAME_COLORS.brass,
  GAME_COLORS.danger,
].map(hexColorToInt) as [number, number, number, number, number, number];
/** The player's colour first. */
const PAINTS = [SEAT_PALETTE[0].color, SEAT_PALETTE[2].color, SEAT_PALETTE[3].color].map(
  hexColorToInt,
);
/**
 * By index in carsOf, with the player first. The order agrees with PAINTS, so a pointer has the
 * colour of the car it stands for.
 */
const CARS = ["car1", "car0", "car2"] as const;
const SIZE = { width: 39, height: 72 };
/**
 * Counted in points; the list of skids holds two numbers for each.
 */
const MAX_MARKS = 70;
const RING_DOTS = 24;

export class DriftScene extends MovingScene<DriftState> {
  private stamps!: Stamps<Mark>;
  /**
   * One object, changed in place at the start of each frame and then read by all drawing
   * functions.
   */
  private readonly view: DriftView = { height: 490, cameraX: 0, distance: 0 };
  private readonly road = { center: 0, curvature: 0 };
  private loops!: { engine: LoopingSound; skid: LoopingSound; rivals: LoopingSound[] };
  private isCalm = false;
  /** Positions of the skid marks: x and distance alternate. */
  private skids: number[] = [];
  /**
   * Runs on outside the race as well, unlike the elapsed time of the state.
   */
  private clock = 0;
  /**
   * Differs from a run count of 0 or more, so the first frame places the camera without a glide.
   */
  private drawnRun = -1;

  /** The points for overtaking, shown above the player's car. */
  private callout: Engine.GameObjects.Text | null = null;

  constructor(private readonly passLabel: string) {
    super("drift");
  }

  protected createBoard(): void {
    // A text from an earlier board must not be used again; showPass makes a new one when it needs
    // it.
    this.callout = null;
    const stop = watchReducedMotion(document, (reduced) => {
      this.isCalm = reduced;
    });
    this.stamps = createStamps(this, this.sheet(), 1);
    const engine = () => createLoopingSound(this, "sfx-engine");
    const skid = createLoopingSound(this, "sfx-skid");
    this.loops = { engine: engine(), skid, rivals: [engine(), engine()] };
    // The watcher and the sounds would otherwise outlast the scene.
    onSceneEnd(this, () => {
      stop();
      for (const loop of this.allLoops()) loop.destroy();
    });
  }

  /**
   * createBoard and showFiles both come through here, so the image files go to the same sheet that
   * was drawn in code.
   */
  private sheet() {
    return paintStampSheet(this, "drift-marks", MARKS);
  }

  protected override showFiles(): Promise<number> {
    return showStampFiles(this, this.sheet());
  }

  private allLoops(): LoopingSound[] {
    const { engine, skid, rivals } = this.loops;
    return [engine, skid, ...rivals];
  }

  stopLoops(): void {
    // The loops don't exist before the board is ready, so an early call does nothing.
    if (this.boardReady) for (const loop of this.allLoops()) loop.stop();
  }

  protected renderState(state: DriftState): void {
    const { stamps, view, frame, road } = this;
    const isDriving = state.phase === "driving";
    // Zero outside the race, which stops the camera and adds no skid marks.
    const seconds = isDriving ? frame.seconds : 0;
    const ahead = isDriving ? frame.ahead : 0;
    this.updateSounds(state, isDriving && frame.seconds > 0, 1000 * frame.seconds);
    this.clock += frame.seconds;
    view.height = this.scale.height;
    // Uses the same step ahead as putCar, so the player's car keeps its height on the screen. At
    // speed 300 and 0.01 seconds ahead, heading straight, both move by 3.
    view.distance = state.distance + Math.cos(state.velocityHeading) * state.speed * ahead;
    const { center } = sampleRoad(state.seed, state.distance + 130, road);
    // Looks mostly at the road 130 units ahead, so a bend comes into view early. With the car at
    // 50 and the road at 100, the target is 85.
    const target = 0.3 * state.x + 0.7 * center;
    // The camera jumps to the start of a new race, and stands still during a pause and after the
    // end.
    const isNew = state.phase === "garage" || state.runs !== this.drawnRun;
    this.drawnRun = state.runs;
    // The exponential makes the glide independent of the frame rate: about 6% of the way in a
    // frame of 1/60 second, and 98% after a full second. Zero seconds give 0, so the camera stands
    // still.
    const follows = isNew ? 1 : 1 - Math.exp(-4 * seconds);
    view.cameraX += (target - view.cameraX) * follows;

    stamps.begin();
    putGround(stamps, view, state);
    putRoad(stamps, view, state.seed);
    this.putSkids(state, seconds);
    putFinish(stamps, view, state.seed);
    putProps(stamps, view, state);
    this.putGhost(state);
    // Index 0 is the player; putCar relies on this to tell the player's car from the rivals.
    for (const [index, car] of carsOf(state).entries()) this.putCar(state, car, index, ahead);
    this.putEffects(state);
    stamps.end();
    this.showPass(state);
  }

  private showPass({ phase, passFlash, x }: DriftState): void {
    const { view } = this;
    if (phase !== "driving" || passFlash === 0) {
      this.callout?.setVisible(false);
      return;
    }
    this.callout ??= this.add
      .text(0, 0, this.passLabel, {
        fontFamily: GAME_FONT_FAMILY,
        fontSize: "22px",
        fontStyle: "900",
        color: GAME_COLORS.action,
        stroke: GAME_COLORS.frameShadow,
        strokeThickness: 5,
      })
      .setOrigin(0.5)
      .setDepth(6);
    // passFlash counts down, so the text starts just above the car and rises as time runs out.
    const rise = this.isCalm ? 0 : 28 * (PASS_SECONDS - passFlash);
    this.callout
      .setVisible(true)
      .setAlpha(Math.min(1, passFlash / 0.4))
      .setPosition(screenX(view, x), screenY(view, view.distance) - 58 - rise);
  }

  private updateSounds(state: DriftState, isActive: boolean, elapsedMs: number): void {
    const { engine, skid, rivals } = this.loops;
    const { speed, distance } = state;
    const slip = slipOf(state);
    engine.update(isActive, 0.2 + speed / 1700, 0.72 + speed / 220, elapsedMs);
    const squeals = isActive && slip > 0.035;
    // Grows with the slip up to a cap, which is reached at a slip of 0.3.
    skid.update(squeals, Math.min(0.24, 0.8 * slip), 0.85 + speed / 600, elapsedMs);
    for (const [index, loop] of rivals.entries()) {
      const rival = state.rivals[index]!;
      // Falls from 1 beside the player to 0 at 150 units; a gap of 75 gives 0.5. It works the same
      // ahead and behind.
      const near = Math.max(0, 1 - Math.abs(rival.distance - distance) / 150);
      // The small addition by index keeps the two rivals from sounding identical at the same
      // speed.
      const rate = 0.75 + rival.speed / 240 + 0.035 * index;
      loop.update(isActive && isRunning(rival), 0.065 * near, rate, elapsedMs);
    }
  }

  private putSkids(state: DriftState, seconds: number): void {
    const { stamps, view, skids } = this;
    const last = skids.at(-1) ?? 0;
    // A distance below the last mark means that a new race has begun, so the old marks go.
    if (state.phase === "garage" || state.distance < last) skids.length = 0;
    const isSlipping = slipOf(state) > 0.035;
    // Marks lie more than 5 units apart. The fallback of -9 lets the first one through even at
    // distance 0.
    if (isSlipping && seconds > 0 && state.distance - (skids.at(-1) ?? -9) > 5) {
      skids.push(state.x, state.distance);
      // Drops the oldest point, both its numbers at once, so that x and distance stay paired.
      if (skids.length > 2 * MAX_MARKS) skids.splice(0, 2);
    }
    for (let at = 2; at < skids.length; at += 2) {
      const [fromX, from, toX, to] = [skids[at - 2]!, skids[at - 1]!, skids[at]!, skids[at + 1]!];
      // Such a gap means the tyres gripped in between, so the two skids are not joined.
      if (to - from > 15) continue;
      const turn = Math.atan2(toX - fromX, to - from);
      // The tracks lie 20 units behind the recorded point, under the rear of the car.
      const y = screenY(view, (from + to) / 2 - 20);
      for (const wheel of [-8, 8]) {
        const x = screenX(view, (fromX + toX) / 2 + wheel);
        stamps.put("bar", x, y, 3, 1.28 * (to - from) + 1, SHADOW, 0.3, turn);
      }
      // Age of the mark, with 1 for the newest. Smoke grows and fades with it: the newest puff has
      // size 8.6 and alpha 0.28, the eighth 26.8 and 0.035.
      const puff = (skids.length - at) / 2;
      if (this.isCalm || !isSlipping || puff > 8) continue;
      const size = 2 * (3 + 1.3 * puff);
      const x = screenX(view, toX + 10 * Math.sin(puff));
      stamps.put("dot", x, screenY(view, to - 28), size, size, IVORY, 0.035 * (9 - puff));
    }
  }

  private putGhost({ phase, route, routeGhosts, elapsed }: DriftState): void {
    const ghost = route === null ? null : routeGhosts[route];
    const now = ghost && phase === "driving" ? sampleGhost(ghost, elapsed) : null;
    if (!ghost || !now || now.finished) return;
    // The heading comes from the movement over the last 0.12 seconds. At the very start both
    // samples are the same, and the minimum of 1 below then gives an angle of 0.
    const before = sampleGhost(ghost, Math.max(0, elapsed - 0.12)) ?? now;
    const turn = Math.atan2(now.x - before.x, Math.max(1, now.distance - before.distance));
    const [x, y] = [screenX(this.view, now.x), screenY(this.view, now.distance)];
    if (this.isSeen(y)) {
      this.stamps.put("ghost", x, y, SIZE.width, SIZE.height, IVORY, 0.35, clamp(turn, -1.1, 1.1));
    } else {
      this.putPointer(x, y, IVORY, 0.6);
    }
  }

  private isSeen(y: number): boolean {
    // The margin is larger than a car, so a car stays drawn until all of it has left the screen.
    return y > -90 && y < this.view.height + 90;
  }

  /** Points to a car that is beyond the edge of the screen. */
  private putPointer(x: number, y: number, tint: number, alpha: number): void {
    // Smaller y is further ahead. The pointer is drawn pointing up and gets half a turn for a car
    // behind.
    const isAhead = y < 0;
    const at = isAhead ? 18 : this.view.height - 16;
    const turn = isAhead ? 0 : Math.PI;
    this.stamps.put("pointer", clamp(x, 12, WIDTH - 12), at, 14, 14, tint, alpha, turn);
  }

  private putCar(state: DriftState, car: DriftCar, index: number, ahead: number): void {
    const { stamps, view } = this;
    const isMoving = isRunning(car);
    const step = isMoving ? car.speed * ahead : 0;
    const x = screenX(view, car.x + Math.sin(car.velocityHeading) * step);
    const y = screenY(view, car.distance + Math.cos(car.velocityHeading) * step);
    if (!this.isSeen(y)) {
      // The player's own car never gets a pointer.
      if (index > 0) this.putPointer(x, y, PAINTS[index]!, 0.9);
      return;
    }
    const { heading } = car;
    if (car.boostSeconds > 0) this.putBoost(state, x, y, heading);
    else if (car.draftCharge > 0) {
      // The lines in front of the car grow clearer with the draft charge: 0.5 gives alpha 0.3.
      for (const side of [-20, 20]) {
        stamps.put("bar", x + side, y - 54, 2, 24, BRASS, 0.6 * car.draftCharge);
      }
    }
    // The player's smoke comes from putSkids, so this is for rivals only.
    if (index > 0 && !this.isCalm && slipOf(car) > 0.055) {
      for (const side of [-7, 7]) stamps.put("dot", x + side, y + 30, 10, 10, IVORY, 0.15);
    }
    stamps.put("dot", x + 3, y + 4, 42, 74, SHADOW, 0.32, heading);
    // Cars that have stopped turn pale, but in the garage none is running and all must look solid.
    const alpha = isMoving || state.phase === "garage" ? 1 : 0.4;
    stamps.put(CARS[index]!, x, y, SIZE.width, SIZE.height, undefined, alpha, heading);
    if (index === 0) this.putCharge(car, x, y);
  }

  private putBoost({ elapsed }: DriftState, x: number, y: number, heading: number): void {
    const { stamps } = this;
    // Pulses between 13 and 21, following race time, so it stands still in a pause.
    const length = this.isCalm ? 17 : 17 + 4 * Math.sin(30 * elapsed);
    const [sine, cosine] = [Math.sin(heading), Math.cos(heading)];
    stamps.put("dot", x, y + 8, 56, 86, ACTION, 0.18);
    for (const side of [-9, 9]) {
      // Turns the point 9 to the side and 32 behind the middle along with the car. At heading 0
      // this is x ± 9 and y + 32.
      const [atX, atY] = [x + side * cosine - 32 * sine, y + side * sine + 32 * cosine];
      stamps.put("flame", atX, atY, 9, length, AMBER, 0.9, heading);
    }
  }

  /**
   * Dots form a ring around the car as the drift charges. The full ring means that the boost is
   * ready.
   */
  private putCharge(
    { driftHeld, driftCharge, boostSeconds }: DriftCar,
    x: number,
    y: number,
  ): void {
    if (!driftHeld || driftCharge === 0 || boostSeconds > 0) return;
    const { stamps } = this;
    const isReady = driftCharge >= DRIFT_READY;
    if (isReady) {
      // At size 90 the ring has a radius of about 41, close to the 42 of the dots it replaces.
      const size = this.isCalm ? 90 : 90 + 4 * Math.sin(16 * this.clock);
      stamps.put("ring", x, y + 4, size, size, ACTION);
      return;
    }
    // Half of the needed charge gives 12 of the 24 dots; a very small charge rounds to none.
    const dots = Math.round((RING_DOTS * driftCharge) / DRIFT_READY);
    for (let dot = 0; dot < dots; dot++) {
      // Starts above the car and runs clockwise, so dot 6 is at its right side.
      const angle = (2 * Math.PI * dot) / RING_DOTS;
      stamps.put("dot", x + 42 * Math.sin(angle), y + 4 - 42 * Math.cos(angle), 5, 5, IVORY, 0.8);
    }
  }

  private putEffects({ phase, contactCooldown, boostSeconds, elapsed }: DriftState): void {
    const { stamps, view } = this;
    const [middle, height] = [view.height / 2, view.height];
    const flash = (tint: number, alpha: number) =>
      stamps.put("bar", WIDTH / 2, middle, WIDTH, height, tint, alpha);
    // Comes before the check for reduced motion, because this tint is steady and shows that the
    // race was lost.
    if (phase === "crashed") flash(DANGER, 0.1);
    if (this.isCalm) return;
    if (contactCooldown > 0) flash(IVORY, 0.12 * contactCooldown);
    if (boostSeconds === 0) return;
    for (let streak = 0; streak < 6; streak++) {
      // Streaks run down the screen and start again at the top. With a height of 490, streak 5
      // after one second is at 565 and so appears at 75.
      const y = (150 * elapsed + 83 * streak) % height;
      stamps.put("bar", streak % 2 === 0 ? 8 : WIDTH - 8, y, 2, 30, IVORY, 0.3);
    }
  }
}
