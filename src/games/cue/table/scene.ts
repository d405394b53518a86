import type { Engine } from "@/runtime/engine/engine";
import type { StillScene } from "@/runtime/engine/rest";
import { wakeBoard } from "@/runtime/engine/wake";
import { BoardScene } from "@/runtime/scene/boardScene";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import { mixColors } from "@/runtime/scene/mixColors";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import type { BallPath } from "../recording";
import { aimOf, type BallPosition } from "../tablePhysics";
import { paintAids, paintCalledPocket } from "./aids";
import { aimByHand, type HandAiming, type TableCallbacks } from "./aimByHand";
import {
  type Balls,
  createBalls,
  hideBall,
  paintBall,
  placeBall,
  repaintRolling,
  rollingFaces,
  rollTo,
  settleFaces,
  showBall,
} from "./balls";
import type { CueState, PlayedShot } from "./cueState";
import { type CueStick, createCueStick, hideCue, showCue } from "./cueStick";
import { paintEffects, potEffect, type TableEffect, touchEffect } from "./effects";
import type { TableLook } from "./look";
import { createLoupe, hideLoupe, type Loupe, showLoupe } from "./loupe";
import { openPlayback, type Playback, pathOf, playOn, type ShotEvent } from "./playback";
import { upright } from "./pose";
import { launchSpeed, powerForSpeed } from "./speeds";
import {
  type CueStroke,
  cueStrokeFrame,
  pullDistance,
  TIP_GAP,
  thrustMs,
  windupMs,
} from "./stroke";
import { paintTable } from "./surface";
import { paintTrails, type Trails } from "./trails";
import { boardHeightPx, boardWidthPx, type Place, toBoardPx } from "./units";
import { type TableView, WATCH_VIEW } from "./view";

export interface SceneCallbacks extends TableCallbacks {
  ready(): void;
}

const DEPTHS = { table: 0, under: 1, marks: 2, trails: 3, balls: 5, effects: 6, cue: 7, over: 8 };

const MAX_PLAYBACK_MS = 3600;
/** If a strike has had no result for this long, the cue returns to its rest position. */
const STROKE_WAIT_MS = 4000;
const BREAK_POWER = 80;
const CLACK_STRENGTH = 45;
const CALLED_BALL = 8;
/** Pitch changes in cents, so that successive contacts sound different. */
const DETUNES = [0, -40, 25, -15, 45, -30];
/** From this many board pixels per screen pixel on, aiming by finger needs the magnifier. */
const SMALL_SCALE = 2;

/** The board of both cue games: shows the balls, animates shots, and lets players aim. */
export class CueTableScene<State extends CueState = CueState>
  extends BoardScene<State, TableView>
  implements StillScene
{
  private view: TableView = WATCH_VIEW;
  private layout: readonly BallPosition[] = [];
  private balls!: Balls;
  private stick!: CueStick;
  private loupe!: Loupe;
  private hand!: HandAiming;
  private under!: Engine.GameObjects.Graphics;
  private marks!: Engine.GameObjects.Graphics;
  private trailLayer!: Engine.GameObjects.Graphics;
  private over!: Engine.GameObjects.Graphics;
  private effectLayer!: Engine.GameObjects.Graphics;
  private effects: TableEffect[] = [];
  private trails: Trails = new Map();
  private stroke: CueStroke | null = null;
  private playback: (Playback & { power: number; call: number | null }) | null = null;
  /**
   * Set in the frame in which a shot arrives. Preparing the shot takes most of that frame, so the
   * animation begins in the next one.
   */
  private hasShotCome = false;
  /** Resolves the promise that `renderState` returned for the running shot. */
  private endMotion: () => void = () => {};

  constructor(
    private readonly look: TableLook,
    private readonly callbacks: SceneCallbacks,
  ) {
    super(look.key);
  }

  /** A newer state ends the animation of the running shot. */
  override applyState(state: State, animate = false, view?: TableView): void {
    this.playback = null;
    this.endMotion();
    super.applyState(state, animate, view);
  }

  /**
   * Runs the drawing code of aims and shots once, so that the first ones aren't slower. Only the
   * last result becomes visible, and it equals what was there before. This doesn't wake the board:
   * drawing at the full frame rate would leave a slow phone no idle time.
   */
  warmUp(view: TableView): void {
    if (!this.isReady || this.playback || this.stroke) return;
    const { balls, layout, game } = this;
    this.renderHints({ ...view, magnify: true });
    game.loop.tick();
    // All balls roll sideways, without any sound.
    const now = performance.now();
    const aside = layout.map(
      ([id, x, y]): BallPath => [
        id,
        [
          [0, x, y],
          [90, x + 9000, y],
        ],
      ],
    );
    const shot = openPlayback({ ticks: 90, pots: [], paths: aside }, now - 100, MAX_PLAYBACK_MS);
    const playback = { ...shot, tick: 0, power: 0, call: null };
    for (const later of [0, 16, 32]) this.play(playback, now + later);
    repaintRolling(balls, now);
    this.settle();
    for (const ball of rollingFaces(balls)) paintBall(balls, ball, upright());
    this.renderHints(view);
    game.loop.tick();
  }

  /** Starts the cue's animation at once, before the result of the strike is known. */
  release(power: number): void {
    const { cue, mode, aim } = this.view;
    if (!cue || mode === "watch" || !this.isReady) return;
    this.stroke = {
      power,
      aim,
      cue: [toBoardPx(cue[0]), toBoardPx(cue[1])],
      windup: 0,
      thrust: this.prefersStillness() ? 0 : thrustMs(power),
      pull: pullDistance(power),
      started: performance.now(),
      contact: null,
    };
    this.paintView();
    wakeBoard(this.game);
  }

  override clearPending(): void {
    if (!this.isReady || this.playback) return;
    this.stroke = null;
    this.paintView();
  }

  isStill(): boolean {
    if (!this.isReady) return true;
    const moves = this.playback ?? this.stroke ?? this.effects[0] ?? rollingFaces(this.balls)[0];
    return moves === undefined;
  }

  protected createBoard(): void {
    // Input is handled on the whole page, so the engine needn't search for objects under the
    // pointer.
    this.input.enabled = false;
    this.input.manager.enabled = false;
    const { table } = this.look;
    const [width, height] = [boardWidthPx(table), boardHeightPx(table)];
    // The texture is large, and phones can't show more detail than one pixel per board pixel.
    const picture = ensureCanvasTexture(this, `${this.look.key}-cloth`, width, height, {
      paint: (context) => paintTable(context, this.look),
      soft: true,
    });
    this.add.image(width / 2, height / 2, picture).setDepth(DEPTHS.table);
    const layer = (depth: number) => this.add.graphics().setDepth(depth);
    this.under = layer(DEPTHS.under);
    this.marks = layer(DEPTHS.marks);
    this.trailLayer = layer(DEPTHS.trails);
    this.effectLayer = layer(DEPTHS.effects);
    this.over = layer(DEPTHS.over);
    this.balls = createBalls(this, this.look, DEPTHS.balls);
    this.stick = createCueStick(this);
    const { wood, shadow } = this.stick;
    this.loupe = createLoupe(this, DEPTHS.over, [this.under, this.over, wood, shadow]);
    this.hand = aimByHand(this, this.look, this.callbacks, () => ({
      view: this.view,
      balls: this.layout,
      isRolling: this.playback !== null,
    }));
  }

  protected override onBoardReady(): void {
    this.callbacks.ready();
  }

  protected override renderHints(view: TableView = WATCH_VIEW): void {
    if (view.mode !== this.view.mode) this.hand.drop();
    this.view = view;
    if (this.playback) return;
    // The strike was rejected, and the player aims again.
    if (view.mode !== "watch") this.stroke = null;
    this.paintView();
  }

  protected renderState(
    state: State,
    animate: boolean,
    view: TableView = WATCH_VIEW,
  ): Promise<void> | void {
    const { lastShot, moveSeq, balls } = state;
    this.hand.drop();
    // If the previous state was never drawn, only the new layout shows where the other balls are.
    const before = this.shownState?.moveSeq === moveSeq - 1 ? this.layout : balls;
    this.layout = balls;
    this.view = view;
    const shot = animate && lastShot?.seq === moveSeq ? lastShot : null;
    if (!shot) {
      // If a strike is waiting, this state may be the placement before it: keep the cue.
      if (this.stroke?.contact !== null) this.stroke = null;
      this.settle();
      return;
    }
    const power = this.powerOf(shot);
    if (this.prefersStillness()) {
      this.stroke = null;
      this.playStrike(power);
      const [first] = shot.contacts ?? [];
      if (shot.pots.length > 0) this.playSfx("sfx-pocket", 0.7);
      else if (first) this.playTouch(first[1], 0);
      this.settle();
      return;
    }
    this.begin(shot, power, before);
    return new Promise((resolve) => {
      this.endMotion = resolve;
    });
  }

  /** Uses the page's clock, because the scene's clock stops while the board sleeps. */
  override update(): void {
    if (!this.isReady) return;
    const now = performance.now();
    const { playback } = this;
    if (this.hasShotCome) this.hasShotCome = false;
    else if (playback && now >= playback.started) this.play(playback, now);
    // The shot has just ended. Handling its result already takes most of this frame.
    if (playback !== this.playback) return;
    if (this.stroke) this.paintStroke(this.stroke, now);
    if (this.effects.length > 0) {
      this.effects = paintEffects(this.effectLayer, this.effects, now);
    }
    repaintRolling(this.balls, now);
  }

  /** The exact power of this player's strike; for others, an estimate from the recording. */
  private powerOf({ paths, contacts = [] }: PlayedShot): number {
    if (this.stroke?.contact === null) return this.stroke.power;
    const speed = launchSpeed(pathOf(paths, 0));
    if (speed !== null) return powerForSpeed(speed);
    const [first] = contacts;
    return first?.[0] === 0 ? Math.abs(first[1]) : 50;
  }

  private begin(
    shot: NonNullable<CueState["lastShot"]>,
    power: number,
    before: readonly BallPosition[],
  ): void {
    const now = performance.now();
    let started = now;
    if (this.stroke?.contact === null) {
      const { windup, thrust, started: struck } = this.stroke;
      started = Math.max(now, struck + windup + thrust);
      this.stroke.contact = started;
    } else {
      this.stroke = this.strokeFor(shot, power, now);
      started = this.stroke?.contact ?? now;
    }
    const budget = Math.max(MAX_PLAYBACK_MS / 2, MAX_PLAYBACK_MS - (started - now));
    const call = shot.pocket ?? null;
    this.playback = { ...openPlayback(shot, started, budget), power, call };
    this.hasShotCome = true;
    this.clearAids();
    // This shot may have interrupted the previous one.
    this.clearTraces();
    if (call !== null) paintCalledPocket(this.marks, this.look.table, call);
    // Puts all balls where they were before the shot: a new rack is shown only when all balls rest.
    for (const ball of this.balls.all) {
      hideBall(ball);
      ball.paintedAt = started;
    }
    for (const [id, x, y] of before) placeBall(this.balls, this.balls.all[id]!, x, y);
    for (const [id, [from]] of shot.paths) {
      placeBall(this.balls, this.balls.all[id]!, from![1], from![2]);
    }
  }

  /** The cue of another player. */
  private strokeFor({ paths }: PlayedShot, power: number, now: number): CueStroke | null {
    const [from, to] = pathOf(paths, 0);
    if (!from || !to || launchSpeed([from, to]) === null) return null;
    const [windup, thrust] = [windupMs(power), thrustMs(power)];
    return {
      power,
      aim: aimOf(to[1] - from[1], to[2] - from[2]),
      cue: [toBoardPx(from[1]), toBoardPx(from[2])],
      windup,
      thrust,
      pull: pullDistance(power),
      started: now,
      contact: now + windup + thrust,
    };
  }

  private play(playback: NonNullable<typeof this.playback>, now: number): void {
    const { balls, look } = this;
    if (playback.tick < 0) this.playStrike(playback.power);
    const { events, isOver } = playOn(
      playback,
      now,
      look.table.pocketRadius,
      (id, x, y, settled, sink) => {
        const ball = balls.all[id]!;
        if (sink === 0) rollTo(balls, ball, x, y, settled);
        showBall(balls, ball, x, y, sink);
        this.trace(id, x, y, sink, now);
      },
    );
    for (const event of events) this.showEvent(event, playback.call, now);
    if (isOver) {
      this.playback = null;
      this.settle();
      this.endMotion();
    } else {
      paintTrails(this.trailLayer, this.trails, balls.diameter, now);
    }
  }

  private trace(id: number, x: number, y: number, sink: number, now: number): void {
    const places = this.trails.get(id) ?? { color: this.trailColor(id), places: [] };
    if (sink > 0) places.places = [];
    else places.places.push({ x: toBoardPx(x), y: toBoardPx(y), time: now });
    this.trails.set(id, places);
  }

  private trailColor(id: number): number {
    const ivory = hexColorToInt(GAME_COLORS.tileIvory);
    return id === 0 ? ivory : mixColors(this.colorOf(id), ivory, 30);
  }

  private colorOf(id: number): number {
    return hexColorToInt(this.look.ball(id).color);
  }

  /** Plays the sound and the effect of a contact or a pot. */
  private showEvent(event: ShotEvent, call: number | null, now: number): void {
    const { table, cloth } = this.look;
    if ("pot" in event) {
      const [id, pocket] = event.pot;
      const isCalled = call !== null && id === CALLED_BALL;
      const isGood = isCalled && pocket === call;
      const loud = 0.45 + 0.4 * Math.min(1, event.speed / 900) + (isGood ? 0.1 : 0);
      this.playSfx("sfx-pocket", loud);
      const color = isCalled
        ? hexColorToInt(isGood ? GAME_COLORS.brass : GAME_COLORS.danger)
        : mixColors(this.colorOf(id), hexColorToInt(GAME_COLORS.tileIvory), 45);
      this.effects.push(potEffect(table, pocket, color, now, isCalled));
      return;
    }
    this.playTouch(event.strength, event.order);
    const effect = touchEffect(this, table, cloth, event.strength, event.at, now);
    if (effect) this.effects.push(effect);
  }

  private playStrike(power: number): void {
    const key = power >= BREAK_POWER ? "sfx-break" : "sfx-strike";
    this.playSfx(key, 0.3 + (0.5 * power) / 100);
  }

  private playTouch(strength: number, order: number): void {
    const force = Math.abs(strength) / 100;
    const detune = DETUNES[order % DETUNES.length];
    if (strength < 0) this.playSfx("sfx-cushion", 0.2 + 0.6 * force, detune);
    else {
      const key = strength >= CLACK_STRENGTH ? "sfx-clack" : "sfx-click";
      this.playSfx(key, 0.16 + 0.62 * force, detune);
    }
  }

  private settle(): void {
    const { balls } = this;
    settleFaces(balls);
    this.clearTraces();
    const lying = new Map(this.layout.map(([id, x, y]) => [id, [x, y] as const]));
    for (const [id, ball] of balls.all.entries()) {
      const at = lying.get(id);
      if (at) placeBall(balls, ball, ...at);
      else hideBall(ball);
    }
    this.paintView();
  }

  /** Removes what the running shot has drawn on the cloth. */
  private clearTraces(): void {
    this.trails.clear();
    this.trailLayer.clear();
    this.marks.clear();
  }

  private clearAids(): void {
    this.under.clear();
    this.over.clear();
    hideLoupe(this.loupe);
    if (!this.stroke) hideCue(this.stick);
  }

  private paintView(): void {
    const { view, balls, stroke } = this;
    this.clearAids();
    const white = balls.all[0]!;
    const at = this.whiteAt();
    if (at) placeBall(balls, white, ...at);
    else hideBall(white);
    if (stroke || view.mode === "watch" || !view.cue) return;
    paintAids(this.under, this.over, this.look.table, this.layout, view);
    const pull = pullDistance(view.draw * 100);
    const place: Place = [toBoardPx(view.cue[0]), toBoardPx(view.cue[1])];
    showCue(this.stick, place, view.aim, balls.diameter / 2 + TIP_GAP + pull, DEPTHS.under);
    this.magnify(view);
  }

  /**
   * While the player places the cue ball, or a strike is waiting for its result, the view has its
   * position.
   */
  private whiteAt(): Place | null {
    const { cue, mode } = this.view;
    if (mode === "place" || this.stroke?.contact === null) return cue;
    const lying = this.layout.find(([id]) => id === 0);
    return lying ? [lying[1], lying[2]] : null;
  }

  private magnify(view: TableView): void {
    const { guide, cue } = view;
    const scale = this.scale.displayScale.x;
    const finger = this.hand.finger();
    if (!guide?.hit || !cue || !(view.magnify || (finger && scale >= SMALL_SCALE))) return;
    const { table } = this.look;
    showLoupe(this.loupe, { table, scale, cue, guide: { ...guide, hit: guide.hit }, finger });
  }

  private paintStroke(stroke: CueStroke, now: number): void {
    const { started, windup, thrust, contact, cue, aim } = stroke;
    const full = windup + thrust;
    if (contact === null && now - started > STROKE_WAIT_MS) {
      this.clearPending();
      return;
    }
    const elapsed =
      contact === null || now < contact ? Math.min(now - started, full) : full + now - contact;
    const frame = thrust === 0 ? null : cueStrokeFrame(stroke, elapsed);
    if (frame) {
      const gap = this.balls.diameter / 2 + frame.reach;
      showCue(this.stick, cue, aim, gap, DEPTHS.cue, frame.alpha);
    } else {
      hideCue(this.stick);
      if (contact === null) return;
      this.stroke = null;
      if (!this.playback) this.paintView();
    }
  }
}
