import type { Engine } from "@/runtime/engine/engine";
import type { StillScene } from "@/runtime/engine/rest";
import { BoardScene } from "@/runtime/scene/boardScene";
import { wait } from "@/runtime/scene/motion";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import { LAST_TICK, SAFE_TICKS } from "../count";
import type { BalloonState } from "../rules";
import { BURST_MS, createBurst } from "./burst";
import {
  ANCHOR,
  BOARD,
  dialPoint,
  LAMP_RADIUS,
  PIN,
  PIN_RADIUS,
  paintBalloon,
  paintLamp,
  paintPin,
  paintPressure,
  paintRibbon,
  paintShards,
  paintSky,
  paintSpark,
} from "./painting";

export interface BalloonStage {
  /** The tick to show. Called in each frame while `runs` is true. */
  tick(): number;
  runs: boolean;
  /** The balloon trembles, more and more towards the end. */
  trembles: boolean;
  /** The heartbeat can be heard, faster and faster. */
  beats: boolean;
  /** The tick of the player's own stop. */
  marker: number | null;
  replay: RoundReplay | null;
}

export interface RoundReplay {
  round: number;
  burst: number;
  /** By seat. */
  stops: readonly number[];
  winner: number | null;
  isAnnounced: boolean;
  /** The result of the match follows. */
  isLast: boolean;
  /**
   * The round ended before the player opened the table, so it is shown without sounds and
   * animations.
   */
  isQuiet: boolean;
}

/** The length of a frame on a slow phone. */
const LAST_FRAME_MS = 60;

/** A running animation. `share` is how much of its time has passed, 0 to 1. */
interface Motion {
  begun: number;
  ms: number;
  draw(share: number): void;
}

export interface BalloonCallbacks {
  /** Called for each frame of a count or a replay. */
  shown(tick: number): void;
  beat(): void;
}

const ink = (name: keyof typeof GAME_COLORS) => hexColorToInt(GAME_COLORS[name]);
const LAMPS = LAST_TICK / 10;
const SMALL_LAMP = 3 / LAMP_RADIUS;
const FIRST_BEAT = 55;
const SWAY_MS = 2 * Math.PI * 485;
/** At rest, the balloon sways this often and then stops, so that the board can rest. */
const IDLE_SWAYS = 2;
export const IDLE_STAGE: BalloonStage = {
  tick: () => 0,
  runs: false,
  trembles: false,
  beats: false,
  marker: null,
  replay: null,
};

/** 0 during the safe time, then growing to 1. */
const dangerAt = (tick: number) => Math.max(0, (tick - SAFE_TICKS) / (LAST_TICK - SAFE_TICKS));

/** The balloon, and around it the seven seconds as a dial of lamps. */
export class BalloonScene extends BoardScene<BalloonState, BalloonStage> implements StillScene {
  private stage = IDLE_STAGE;
  private since = 0;
  /** When the balloon stops swaying, unless it runs. */
  private calmAt = 0;
  /** The player prefers reduced motion. */
  private still = false;
  private lit = -1;
  private nextBeat = FIRST_BEAT;
  private shownEffects = { round: -1, pins: new Set<number>(), burst: false, winner: false };
  private lamps: Engine.GameObjects.Image[] = [];
  private pins: Engine.GameObjects.Image[] = [];
  private body!: Engine.GameObjects.Image;
  private pressure!: Engine.GameObjects.Image;
  private ribbon!: Engine.GameObjects.Image;
  private shards!: Engine.GameObjects.Image;
  private spark!: Engine.GameObjects.Image;
  private burst!: (share: number) => void;
  /** Replaces the engine's tweens, which take too much of the frame in which they begin. */
  private readonly motions = new Set<Motion>();

  constructor(private readonly callbacks: BalloonCallbacks) {
    super("balloon");
  }

  isStill(): boolean {
    return !this.isSwaying() && this.motions.size === 0;
  }

  private isSwaying(): boolean {
    const { runs, replay } = this.stage;
    return runs || (!replay && !this.still && performance.now() < this.calmAt);
  }

  protected createBoard(): void {
    const { x, y } = ANCHOR;
    const middle = BOARD / 2;
    this.add.image(middle, middle, paintSky(this));
    const light = paintLamp(this);
    this.lamps = Array.from({ length: LAMPS + 1 }, (_, lamp) => {
      const at = dialPoint(10 * lamp);
      const color = lamp <= 30 ? "action" : lamp <= 55 ? "boardHighlight" : "danger";
      return this.add.image(at.x, at.y, light).setTint(ink(color));
    });
    this.shards = this.add.image(middle, middle, paintShards(this)).setVisible(false);
    this.ribbon = this.add.image(x, y, paintRibbon(this)).setOrigin(0.5, 0);
    const balloon = (key: string) => this.add.image(x, y, key).setOrigin(0.5, 210 / 450);
    this.body = balloon(paintBalloon(this));
    this.pressure = balloon(paintPressure(this)).setAlpha(0);
    this.spark = this.add.image(x, y, paintSpark(this)).setVisible(false);
    this.pins = [0, 1].map((seat) =>
      this.add
        .image(0, 0, paintPin(this, seat))
        .setOrigin(0.5, PIN.middle / PIN.height)
        .setVisible(false),
    );
    this.burst = createBurst(this, this.shards);
    this.sway();
  }

  protected renderState(_state: BalloonState, _animate: boolean, stage?: BalloonStage): void {
    this.renderHints(stage);
  }

  protected override renderHints(stage = IDLE_STAGE): void {
    const { replay } = stage;
    this.still = this.prefersStillness();
    if (stage.beats && !this.stage.beats) this.nextBeat = FIRST_BEAT;
    const round = replay?.round ?? -1;
    if (stage.runs || this.stage.runs || this.stage.replay) this.sway();
    if (round !== this.shownEffects.round) {
      this.shownEffects = { round, pins: new Set(), burst: false, winner: false };
      for (const part of [...this.pins, this.spark, this.shards]) part.setVisible(false);
    }
    this.stage = stage;
    this.lit = -1;
    // While the stage runs, `update` draws it in the next frame.
    if (!stage.runs) this.draw();
  }

  /** Continues a sway that is under way. */
  private sway(): void {
    const now = performance.now();
    if (!this.isSwaying()) this.since = now;
    const sways = Math.ceil((now - this.since) / SWAY_MS) + IDLE_SWAYS;
    this.calmAt = this.since + sways * SWAY_MS;
  }

  override update(): void {
    if (this.isReady && this.isSwaying()) this.draw();
    for (const motion of this.motions) {
      const share = Math.min(1, (performance.now() - motion.begun) / motion.ms);
      motion.draw(share);
      if (share === 1) this.motions.delete(motion);
    }
  }

  private move(ms: number, draw: Motion["draw"], isAwaited = true): void {
    draw(0);
    this.motions.add({ begun: performance.now(), ms, draw });
    // The result must wait for the last frame, too.
    if (isAwaited) void wait(this, ms + LAST_FRAME_MS);
  }

  private draw(): void {
    const { stage } = this;
    const tick = stage.tick();
    if (stage.runs) {
      this.callbacks.shown(tick);
      // The callback may have ended the count.
      if (this.stage !== stage) return;
    }
    this.light(tick);
    if (stage.beats) this.beat(tick);
    const hasBurst = stage.replay !== null && this.replay(stage.replay, tick);
    this.blow(tick, hasBurst);
  }

  private light(tick: number): void {
    const lit = Math.floor(tick / 10);
    if (lit === this.lit) return;
    this.lit = lit;
    const { marker } = this.stage;
    const marked = marker === null ? -1 : Math.round(marker / 10);
    for (const [index, lamp] of this.lamps.entries()) {
      lamp.setAlpha(index <= lit || index === marked ? 1 : 0.24);
      const size = index % 10 === 0 ? 1 : SMALL_LAMP;
      lamp.setScale(size * (index === marked ? 2 : index === lit ? 1.55 : 1));
    }
  }

  private beat(tick: number): void {
    if (tick < this.nextBeat || tick >= LAST_TICK) return;
    this.nextBeat = tick + Math.round(80 - tick / 14);
    this.playSfx("sfx-beat", 0.28 + tick / 1900, dangerAt(tick) * 260);
    if (tick > SAFE_TICKS) this.callbacks.beat();
  }

  /**
   * The balloon grows with the count, turns red after three seconds, and trembles more and more.
   */
  private blow(tick: number, hasBurst: boolean): void {
    const { trembles, replay } = this.stage;
    const { still } = this;
    const time = performance.now() - this.since;
    const danger = dangerAt(tick);
    const force = !still && (trembles || (replay !== null && !replay.isQuiet)) ? danger ** 2 : 0;
    const squash = 0.02 * force * Math.sin(time / 31);
    const sway = 4.5 * force;
    const bob = !still && this.isSwaying() ? Math.sin((2 * Math.PI * time) / SWAY_MS) : 0;
    const scale = 0.68 + (0.54 * tick) / LAST_TICK;
    const x = ANCHOR.x + sway * Math.sin(time / 17);
    const y = ANCHOR.y + 5 * bob + sway * Math.cos(time / 23);
    for (const layer of [this.body, this.pressure]) {
      layer
        .setVisible(!hasBurst)
        .setPosition(x, y)
        .setScale(scale + squash, scale - squash);
    }
    this.pressure.setAlpha(Math.min(1, 1.25 * danger));
    const top = y + 196 * scale;
    this.ribbon
      .setVisible(!hasBurst)
      .setPosition(x, top)
      .setRotation(0.14 * bob)
      .setScale(1, (BOARD - top - 8) / 210);
  }

  /**
   * Shows the stops and the burst when the replay reaches them. Returns whether the balloon has
   * burst.
   */
  private replay(replay: RoundReplay, tick: number): boolean {
    const { shownEffects } = this;
    const { burst, stops, winner, isAnnounced, isLast, isQuiet } = replay;
    const hasBurst = tick >= burst;
    for (const [seat, stop] of stops.entries()) {
      const isDue = stop < burst ? tick >= stop : hasBurst;
      if (!isDue || shownEffects.pins.has(seat)) continue;
      shownEffects.pins.add(seat);
      this.stickPin(seat, stop, stop < burst, isQuiet);
    }
    if (hasBurst && !shownEffects.burst) {
      shownEffects.burst = true;
      const { x, y } = dialPoint(burst);
      this.spark.setPosition(x, y).setVisible(true);
      this.shards.setVisible(true);
      if (!isQuiet) {
        this.playSfx("sfx-pop", 0.55);
        if (!this.still) {
          this.cameras.main.shake(140, 0.006);
          this.move(BURST_MS, this.burst);
        }
      }
    }
    if (isAnnounced && !shownEffects.winner) {
      shownEffects.winner = true;
      const pin = winner === null ? undefined : this.pins[winner];
      if (pin && !isQuiet && !this.still) {
        const swellTwice = (share: number) =>
          pin.setScale(1 + 0.45 * Math.sin(2 * Math.PI * share) ** 2);
        this.move(800, swellTwice, isLast);
      }
    }
    return hasBurst;
  }

  private stickPin(seat: number, stop: number, isSafe: boolean, isQuiet: boolean): void {
    const { x, y } = dialPoint(stop, PIN_RADIUS);
    const outwards = Math.atan2(y - ANCHOR.y, x - ANCHOR.x) - Math.PI / 2;
    const pin = this.pins[seat]!;
    pin
      .setPosition(x, y)
      .setRotation(outwards)
      .setAlpha(isSafe ? 1 : 0.55)
      .setScale(1)
      .setVisible(true);
    if (isQuiet) return;
    if (isSafe) this.playSfx("sfx-stop", 0.3, 200 + 150 * seat);
    if (!this.still) this.move(220, (share) => pin.setScale(0.2 + 0.8 * overshoot(share)));
  }
}

/** Goes a little too far, then comes back. */
const overshoot = (share: number) => 1 + 2.7 * (share - 1) ** 3 + 1.7 * (share - 1) ** 2;
