import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { createLoopingSound, type LoopingSound } from "@/runtime/scene/loopingSound";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, type Stamps, showStampFiles } from "@/runtime/scene/stamps";
import { MovingScene } from "@/runtime/solo/movingScene";
import { GAME_COLORS, hexColorToInt, SEAT_PALETTE } from "@/runtime/tokens";
import { CLIMB } from "../flight";
import {
  gustBlowing,
  gustSecondsLeft,
  type KiteEnvironment,
  type KiteLevel,
  type WindZone,
  WORLD_WIDTH,
  windForce,
} from "../levels";
import { isInMenu, type KiteState, levelOfState } from "../session";
import { BLOCK, KITE_ASSETS, MARKS, type Mark } from "./marks";

const SKY_HEIGHT = 780;
const SKIES: Readonly<Record<KiteEnvironment, string>> = {
  courtyard: SEAT_PALETTE[1].soft,
  garden: SEAT_PALETTE[2].soft,
  sunset: SEAT_PALETTE[0].soft,
};
const [INK, GOLD, MINT, RED, LIGHT] = [
  GAME_COLORS.boardDark,
  GAME_COLORS.brass,
  GAME_COLORS.action,
  SEAT_PALETTE[0].color,
  GAME_COLORS.tileIvory,
].map(hexColorToInt) as [number, number, number, number, number];
/** Parallax speeds, relative to the course. */
const SKY_PACE = 0.16;
const CLOUD_PACE = 0.45;
const STREAK_PACE = 1.7;
const CLOUD_GAP = 340;
const STREAK_GAP = 150;
const TAIL_STEPS = 9;
const RING_SECONDS = 0.42;
const BURST_SECONDS = 0.22;
const VOLUMES = { gate: 0.42, marker: 0.45, end: 0.5 };

/** Distance of the kite from the top of the screen. */
export const kiteScreenY = (height: number) => Math.max(240, height - 190);

/** The kite stays at a fixed height on the screen, and the course scrolls down. */
export class KiteFlightScene extends MovingScene<KiteState> {
  private stamps!: Stamps<Mark>;
  private sky: Engine.GameObjects.Image[] = [];
  private wind!: LoopingSound;
  private isCalm = false;
  private lean = 0;
  /** State of the previous frame, to detect events that need a sound. */
  private seen: { phase: KiteState["phase"]; gates: number; markers: number } | null = null;
  /** Seconds since the last marker was collected, and since the flight ended. */
  private since = { marker: RING_SECONDS, end: 0 };

  constructor() {
    super("kite-flight");
  }

  protected override pictures(): BoardPicture[] {
    return (Object.keys(SKIES) as KiteEnvironment[]).map((environment) => ({
      key: `kite-${environment}`,
      address: `${KITE_ASSETS}${environment}.webp`,
      width: WORLD_WIDTH,
      height: SKY_HEIGHT,
      isSoft: true,
      paint(context) {
        context.fillStyle = SKIES[environment];
        context.fillRect(0, 0, WORLD_WIDTH, SKY_HEIGHT);
      },
    }));
  }

  protected createBoard(): void {
    const stop = watchReducedMotion(document, (reduced) => {
      this.isCalm = reduced;
    });
    this.drawPictures();
    this.sky = [0, 1, 2].map(() => this.add.image(0, 0, "kite-courtyard").setOrigin(0));
    const sheet = paintStampSheet(this, "kite-marks", MARKS);
    this.stamps = createStamps(this, sheet, 1);
    this.wind = createLoopingSound(this, "sfx-wind");
    onSceneEnd(this, () => {
      stop();
      this.wind.destroy();
    });
  }

  protected override async showFiles(): Promise<number> {
    const missing = await showStampFiles(this, paintStampSheet(this, "kite-marks", MARKS));
    return missing + (await super.showFiles());
  }

  protected renderState(state: KiteState): void {
    const { seconds } = this.frame;
    const level = levelOfState(state);
    this.playSounds(state, level, seconds);
    this.since.marker += seconds;
    this.since.end += seconds;
    const { flight, phase, steering } = state;
    const isFlying = phase === "flying";
    const target = isFlying && !this.isCalm ? steering * 0.22 + flight.vx * 0.0014 : 0;
    this.lean += (clamp(target, 0.4) - this.lean) * (1 - Math.exp(-25 * seconds));
    if (!isInMenu(state)) this.draw(state, level);
  }

  private playSounds(state: KiteState, level: KiteLevel, seconds: number): void {
    const { flight, phase } = state;
    const { x, y, elapsed, gates, collected } = flight;
    const isFlying = phase === "flying" && seconds > 0;
    const force = Math.abs(windForce(level, x, y, elapsed));
    this.wind.update(isFlying, 0.065 + force / 1500, 1, 1000 * seconds);
    const { seen } = this;
    if (seen?.phase === "flying") {
      if (isFlying && gates > seen.gates) this.playSfx("sfx-gate", VOLUMES.gate);
      if (collected.length > seen.markers) {
        this.playSfx("sfx-marker", VOLUMES.marker);
        this.since.marker = 0;
      }
      if (phase === "crashed" || phase === "finished") {
        this.playSfx(phase === "crashed" ? "sfx-crash" : "sfx-end", VOLUMES.end);
        this.since.end = 0;
      }
    }
    this.seen = { phase, gates, markers: collected.length };
  }

  stopWind(): void {
    if (this.boardReady) this.wind.stop();
  }

  private draw(state: KiteState, level: KiteLevel): void {
    const { stamps, frame } = this;
    const { height } = this.scale;
    const { flight, phase } = state;
    const isFlying = phase === "flying";
    const ahead = isFlying ? frame.ahead : 0;
    const kiteX = flight.x + flight.vx * ahead;
    const climbed = flight.y + (isFlying ? CLIMB * ahead : 0);
    const kiteY = kiteScreenY(height);
    const toScreen = (y: number) => kiteY - y + climbed;
    const isSeen = (y: number) => toScreen(y) > -150 && toScreen(y) < height + 150;

    const drift = this.isCalm ? 0 : (climbed * SKY_PACE) % SKY_HEIGHT;
    this.sky.forEach((image, index) => {
      image.setTexture(`kite-${level.environment}`);
      image.y = drift + (index - 1) * SKY_HEIGHT;
    });
    stamps.begin();
    // A haze keeps the clouds behind the course.
    const haze = hexColorToInt(SKIES[level.environment]);
    // Wider than the board, because stretched stamps fade at their edges.
    stamps.put("line", WORLD_WIDTH / 2, height / 2, 1.1 * WORLD_WIDTH, 1.1 * height, haze, 0.45);
    if (!this.isCalm) this.putClouds(climbed, height);
    for (const zone of level.winds) this.putWind(zone, flight.elapsed, toScreen, height);
    for (const { x, y, width, height: high, kind } of level.obstacles) {
      if (!isSeen(y)) continue;
      const at = toScreen(y + high / 2);
      // A negative width mirrors the picture for obstacles on the right.
      if (x === 0) stamps.put(kind, width, at, BLOCK.width, BLOCK.height);
      else stamps.put(kind, x, at, -BLOCK.width, BLOCK.height);
    }
    for (const [index, gate] of level.gates.entries()) {
      if (!isSeen(gate.y)) continue;
      const isMissed = flight.crash === "gate" && index === flight.gates;
      const alpha = index < flight.gates ? 0.28 : 1;
      const [at, half] = [toScreen(gate.y), gate.width / 2];
      stamps.put("line", gate.x, at, gate.width, 4, isMissed ? RED : MINT, alpha);
      stamps.put("flag", gate.x - half, at, 40, 60, isMissed ? RED : GOLD, alpha);
      stamps.put("flag", gate.x + half, at, 40, 60, isMissed ? RED : GOLD, alpha);
    }
    if (isSeen(level.finish)) this.putFinish(toScreen(level.finish));
    for (const { id, x, y } of level.markers) {
      if (isSeen(y) && !flight.collected.includes(id)) stamps.put("marker", x, toScreen(y), 28, 28);
    }
    this.putKite(state, kiteX, kiteY);
    stamps.end();
  }

  /** Clouds and streaks scroll at their own speeds, which makes the kite's speed visible. */
  private putClouds(climbed: number, height: number): void {
    const { stamps } = this;
    const each = (gap: number, pace: number, put: (row: number, y: number) => void) => {
      const passed = climbed * pace;
      const first = Math.floor((passed - 100) / gap);
      for (let row = first; row * gap < passed + height + 100; row += 1) {
        put(row, height - (row * gap - passed));
      }
    };
    each(CLOUD_GAP, CLOUD_PACE, (row, y) => {
      const size = 150 + 60 * scatter(row);
      stamps.put("cloud", WORLD_WIDTH * scatter(row + 0.5), y, size, 0.47 * size, undefined, 0.5);
    });
    each(STREAK_GAP, STREAK_PACE, (row, y) => {
      stamps.put("line", WORLD_WIDTH * scatter(row + 0.3), y, 2, 60, LIGHT, 0.28);
    });
  }

  private putFinish(y: number): void {
    const { stamps } = this;
    stamps.put("line", WORLD_WIDTH / 2, y, 450, 5, GOLD);
    stamps.put("wreath", WORLD_WIDTH / 2, y - 42, 104, 104);
    for (const x of [51, WORLD_WIDTH - 51]) stamps.put("checkers", x, y - 36, 72, 72);
  }

  private putWind(
    zone: WindZone,
    time: number,
    toScreen: (y: number) => number,
    height: number,
  ): void {
    const { x, y, width, height: high, force } = zone;
    const [top, bottom] = [toScreen(y + high), toScreen(y)];
    if (bottom < 0 || top > height) return;
    const { arrows, field } = windPulse(zone, time, this.isCalm);
    const { stamps } = this;
    stamps.put("field", x + width / 2, (top + bottom) / 2, width, high, LIGHT, 0.3 * field);
    const turn = force < 0 ? Math.PI : 0;
    for (let at = y + 50; at < y + high; at += 95) {
      for (const aside of [-90, 0, 90]) {
        const across = x + width / 2 + aside;
        stamps.put("arrow", across, toScreen(at + aside / 3), 46, 35, INK, arrows, turn);
      }
    }
  }

  private putKite({ phase, flight }: KiteState, x: number, y: number): void {
    const { stamps, since } = this;
    const wave = this.isCalm ? 0 : 3 * flight.elapsed;
    let [fromX, fromY] = [x, y + 18];
    for (let step = 1; step <= TAIL_STEPS; step++) {
      const toX = x + Math.sin(0.65 * step + wave) * 1.2 * step - 0.04 * flight.vx;
      const toY = y + 18 + 8 * step;
      const length = Math.hypot(toX - fromX, toY - fromY) + 1;
      const turn = Math.atan2(toY - fromY, toX - fromX);
      stamps.put("line", (fromX + toX) / 2, (fromY + toY) / 2, length, 2, INK, 0.8, turn);
      if (step % 2 === 0) stamps.put("bow", toX, toY, 14, 10, step % 4 === 2 ? RED : GOLD);
      [fromX, fromY] = [toX, toY];
    }
    const isDown = phase === "crashed";
    const fallen = flight.x < WORLD_WIDTH / 2 ? -0.5 : 0.5;
    stamps.put("kite", x, y, 40, 56, undefined, 1, isDown ? fallen : this.lean);
    if (since.marker < RING_SECONDS) {
      const share = since.marker / RING_SECONDS;
      const size = 40 * (this.isCalm ? 1 : 1 + 1.4 * share);
      stamps.put("ring", x, y, size, size, GOLD, 1 - share);
    }
    if (!isDown && phase !== "finished") return;
    const grown = this.isCalm ? 1 : Math.min(1, since.end / BURST_SECONDS);
    const size = (isDown ? 92 : 76) * (0.5 + 0.5 * grown * (3 - 2 * grown));
    stamps.put(isDown ? "burst" : "ring", x, y, size, size, isDown ? undefined : GOLD);
  }
}

/** Arrows and field brighten during the last second before a gust. */
function windPulse(zone: WindZone, time: number, isCalm: boolean) {
  if (!zone.gust) return { arrows: 0.3, field: 1 };
  if (gustBlowing(zone, time)) return { arrows: 0.65, field: 1.4 };
  const left = gustSecondsLeft(zone, time) ?? 0;
  const near = left >= 1 ? 0 : isCalm ? 1 : 1 - left;
  return { arrows: 0.08 + 0.32 * near, field: 0.35 + 0.3 * near };
}

/** Pseudo-random number from 0 to 1, always the same for the same row. */
const scatter = (row: number) => Math.abs(Math.sin(12.9898 * row) * 43_758.5453) % 1;

const clamp = (value: number, most: number) => Math.min(Math.max(value, -most), most);
