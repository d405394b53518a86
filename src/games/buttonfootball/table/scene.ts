import { afterPaint } from "@/core/defer/afterPaint";
import type { Engine } from "@/runtime/engine/engine";
import type { StillScene } from "@/runtime/engine/rest";
import { wakeBoard } from "@/runtime/engine/wake";
import { BoardScene } from "@/runtime/scene/boardScene";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps } from "@/runtime/scene/stamps";
import { GAME_FONT_FAMILY } from "@/runtime/tokens";
import type { FlickContact, Places } from "../flick";
import { BALL, kickoffLayout, type Point, TEAM_SIZE, teamOf } from "../pitch";
import type { ButtonFootballState } from "../rules";
import { putGuide, putHalo, putPull } from "./aids";
import { INKS, PITCH_COLORS, TEAM_INKS } from "./look";
import { type Marks, paintMarks, putLine, putMark } from "./marks";
import { GOALS, paintPitch } from "./painting";
import { bindPull, type FlickPlan, type Pull, type PullCallbacks } from "./pull";
import {
  foreseeFlick,
  isSameFlick,
  type Playback,
  playbackMs,
  replayFlick,
  type ShownFlick,
} from "./replay";
import { createScoreBand, type ScoreBand } from "./scoreBand";
import { BOARD, PITCH, toBoard, UNITS_PER_PX } from "./view";

export interface PitchHints {
  /** The second seat sees the pitch from its own side. */
  isTurned: boolean;
  mover: 0 | 1 | null;
  /** Formatted for the locale. `scoresBefore` are those before the last flick. */
  scores: readonly string[];
  scoresBefore: readonly string[];
  goalText(isOwn: boolean): string;
  flickable: readonly number[];
  selected: number | null;
  /** The flick that is set up in the fine aim. */
  preview: FlickPlan | null;
  /** Areas where the ball should stop, in pitch units. */
  targets?: readonly { x: number; y: number; width: number; height: number }[];
}

export interface SceneCallbacks extends PullCallbacks {
  ready(): void;
}

interface Spark {
  at: number;
  x: number;
  y: number;
  size: number;
  color: number;
}

interface Playing {
  flick: ShownFlick;
  playback: Playback;
  /**
   * The flick was played on this device and isn't confirmed yet. Until then the animation doesn't
   * end.
   */
  isAwaited: boolean;
  stage: "motion" | "goal" | "lineup";
  stageAt: number;
  motionMs: number;
  heard: number;
  sparks: Spark[];
  lineFrom: Places;
  end(): void;
}

const DEPTHS = { pitch: 0, zones: 1, guide: 2, pieces: 3, pull: 5, band: 7, plate: 9 };
/** The drawing for each piece, by its index. */
const PIECES = Array.from({ length: BALL + 1 }, (_, body) => {
  const seat = teamOf(body);
  return seat === null ? "ball" : (`${body % TEAM_SIZE === 0 ? "keeper" : "disc"}${seat}` as const);
});
const GOAL_MS = 1150;
const LINEUP_MS = 520;
const REPLAY_SLOWNESS = 1.6;
/** The same sound isn't repeated within this time, because this would only make it louder. */
const SOUND_GAP_MS = 55;
const SOUNDS: Record<FlickContact["kind"], string> = {
  disc: "sfx-clack",
  ball: "sfx-kick",
  board: "sfx-board",
  post: "sfx-post",
  net: "sfx-net",
};
/** The distance in board pixels for which the ball turns by one radian. */
const ROLL_PX = 25;
const TRAIL_TICKS = 6;
const SPARK_MS = 260;
/** The length of the pull in `warmUp`, in screen pixels. It is too short for haptic feedback. */
const WARM_UP_PX = 40;

/** The pitch from above. Animates the flicks, and handles pulls and taps. */
export class ButtonFootballScene
  extends BoardScene<ButtonFootballState, PitchHints>
  implements StillScene
{
  private state: ButtonFootballState | null = null;
  private hints: PitchHints | null = null;
  /** Where the pieces are drawn, in pitch units. */
  private readonly places = kickoffLayout(0).flat();
  /** How far the ball has rolled, in radians. */
  private roll = 0;
  private playing: Playing | null = null;
  private readonly lastHeard = new Map<string, number>();
  private pull!: Pull;
  private zones!: Engine.GameObjects.Graphics;
  /** Below the pieces: the aiming aids, or the ball's trail. */
  private ground!: Marks;
  private pieces!: Marks;
  private band!: Marks;
  private plate!: Engine.GameObjects.Graphics;
  private banner!: Engine.GameObjects.Text;
  private score!: ScoreBand;

  constructor(private readonly callbacks: SceneCallbacks) {
    super("buttonfootball-board");
  }

  /**
   * A state without a last flick, such as the next attempt at a drill, replaces a running
   * animation.
   */
  override applyState(state: ButtonFootballState, animate = false, hints?: PitchHints): void {
    if (!state.lastFlick) this.finish();
    super.applyState(state, animate, hints);
  }

  isStill(): boolean {
    const { playing } = this;
    return playing === null || (playing.isAwaited && progressOf(playing) === 1);
  }

  /** Starts the animation at once, without waiting for the referee. */
  release(plan: FlickPlan): void {
    const { state, hints, playing } = this;
    if (!state || !hints || playing || this.prefersStillness()) return;
    const { flick, playback } = foreseeFlick(state.bodies, plan);
    this.begin(flick, playback, hints.scores).isAwaited = true;
    // Plays the sound when the movement becomes visible.
    afterPaint(() => this.hearFlick(flick));
  }

  isAwaited(): boolean {
    return this.playing?.isAwaited === true;
  }

  /** The flick was rejected. */
  override clearPending(): void {
    if (this.playing?.isAwaited) this.finish();
  }

  /** Shows the last goal again. Returns false if this isn't possible now. */
  replayGoal(done: () => void): boolean {
    const { state, hints, playing } = this;
    const flick = state?.lastFlick;
    if (playing || !hints || !flick || flick.goal === null) return false;
    this.begin(flick, replayFlick(flick), hints.scoresBefore, REPLAY_SLOWNESS).end = done;
    this.hearFlick(flick);
    return true;
  }

  protected createBoard(): void {
    // Input is handled on the whole page, so the engine needn't search for objects under the
    // pointer.
    this.input.enabled = false;
    this.input.manager.enabled = false;
    const sheet = paintMarks(this);
    this.add.image(0, 0, paintPitch(this)).setOrigin(0).setDepth(DEPTHS.pitch);
    this.zones = this.add.graphics().setDepth(DEPTHS.zones);
    this.ground = createStamps(this, sheet, DEPTHS.guide);
    this.pieces = createStamps(this, sheet, DEPTHS.pieces);
    this.band = createStamps(this, sheet, DEPTHS.pull);
    this.plate = this.add.graphics().setDepth(DEPTHS.plate);
    this.score = createScoreBand(this, DEPTHS.band);
    this.banner = this.add
      .text(BOARD.width / 2, PITCH.y + PITCH.height / 2, "", {
        fontFamily: GAME_FONT_FAMILY,
        fontSize: "60px",
        fontStyle: "bold",
        color: PITCH_COLORS.chalk,
      })
      .setOrigin(0.5)
      .setDepth(DEPTHS.plate + 1)
      .setVisible(false);
    this.pull = bindPull(
      this,
      () => this.field(),
      this.callbacks,
      () => this.drawAids(),
    );
    onSceneEnd(this, () => this.playing?.end());
  }

  protected override onBoardReady(): void {
    this.callbacks.ready();
  }

  private field() {
    const { state, hints, playing } = this;
    if (!state || !hints || playing) return null;
    const { isTurned, flickable, selected, preview } = hints;
    return { layout: state.bodies, isTurned, flickable, selected, isFine: preview !== null };
  }

  protected renderState(
    state: ButtonFootballState,
    animate: boolean,
    hints?: PitchHints,
  ): Promise<void> | void {
    const { playing } = this;
    const { lastFlick, moveSeq } = state;
    // If other states were skipped, the last flick doesn't begin at the positions shown now.
    const isNext = animate && this.state?.moveSeq === moveSeq - 1;
    const flick = isNext && lastFlick?.seq === moveSeq ? lastFlick : null;
    const isReleased = flick !== null && playing?.isAwaited && isSameFlick(playing.flick, flick);
    // This may be a replay of the last goal.
    if (!isReleased) this.finish();
    this.pull.drop();
    this.state = state;
    this.hints = hints ?? this.hints;
    if (isReleased) playing.isAwaited = false;
    if (!flick || (flick.goal === null && this.prefersStillness())) {
      this.settle();
      return;
    }
    const shown = isReleased
      ? playing
      : this.begin(flick, replayFlick(flick), this.hints!.scoresBefore);
    if (!isReleased) this.hearFlick(flick);
    return new Promise((end) => {
      shown.end = end;
    });
  }

  protected override renderHints(hints?: PitchHints): void {
    if (hints) this.hints = hints;
    if (!this.playing) this.settle();
  }

  /**
   * Runs the code of a pull and a flick once, so that the first ones aren't slower. Everything is
   * undone within the same frame, so nothing becomes visible.
   */
  warmUp(): void {
    const { state, hints, playing, pull } = this;
    if (!state || !hints || playing || pull.held()) return;
    const body = hints.flickable.at(-1) ?? 0;
    const [downX, downY] = toBoard(hints.isTurned, state.bodies[body]!);
    const point = { x: downX, y: downY, downX, downY, time: 0 };
    pull.down(point, true);
    pull.move({ ...point, y: downY + WARM_UP_PX * this.scale.displayScale.y });
    pull.drop();
    const { flick, playback } = foreseeFlick(state.bodies, { body, aim: 0, power: 1 });
    // With reduced motion, the animation ends at once, and would play the sounds of its contacts.
    this.begin(flick, { ...playback, contacts: [] }, hints.scores);
    this.update();
    this.finish();
  }

  private settle(): void {
    const { state, hints } = this;
    if (!state || !hints) return;
    this.place(state.bodies.flat());
    this.zones.clear();
    for (const { x, y, width, height } of hints.targets ?? []) {
      const [left, top] = toBoard(hints.isTurned, [x, y]);
      const [w, h] = [width / UNITS_PER_PX, height / UNITS_PER_PX];
      this.zones.fillStyle(INKS.brass, 0.17).fillRect(left, top, w, h);
      this.zones.lineStyle(3, INKS.brass, 0.9).strokeRect(left, top, w, h);
    }
    this.score.show(hints.scores, hints.mover);
    this.drawAids();
  }

  private drawAids(): void {
    const { state, hints, playing } = this;
    if (!state || !hints || playing) return;
    const { isTurned, flickable, preview, selected } = hints;
    const { bodies } = state;
    const press = this.pull.held();
    this.clearPitch();
    putHalo(this.ground, bodies, isTurned, flickable, press?.body ?? preview?.body ?? selected);
    const plan = press?.plan ?? preview;
    if (plan) putGuide(this.ground, bodies, isTurned, plan, press !== null);
    if (press) putPull(this.band, bodies, isTurned, press, this.scale.displayScale.x);
    this.ground.end();
    this.band.end();
  }

  private clearPitch(): void {
    for (const marks of [this.ground, this.band]) {
      marks.begin();
      marks.end();
    }
  }

  /** Interpolates all pieces between two layouts. `share` is 0 to 1. */
  private place(from: Places, to = from, share = 0): void {
    const { places, pieces } = this;
    const isTurned = this.hints?.isTurned ?? false;
    const [ballX, ballY] = placeOf(places, BALL);
    for (let index = 0; index < places.length; index += 1) {
      places[index] = from[index]! + (to[index]! - from[index]!) * share;
    }
    const [toX, toY] = placeOf(places, BALL);
    this.roll += Math.hypot(toX - ballX, toY - ballY) / UNITS_PER_PX / ROLL_PX;
    pieces.begin();
    for (let body = 0; body <= BALL; body += 1) {
      const [x, y] = toBoard(isTurned, placeOf(places, body));
      putMark(pieces, PIECES[body]!, x, y, undefined, 1, body === BALL ? this.roll : 0);
    }
    pieces.end();
  }

  /** `scores` are those before the flick. */
  private begin(
    flick: ShownFlick,
    playback: Playback,
    scores: readonly string[],
    slowness = 1,
  ): Playing {
    const playing: Playing = {
      flick,
      playback,
      isAwaited: false,
      stage: "motion",
      stageAt: performance.now(),
      motionMs: this.prefersStillness() ? 0 : playbackMs(flick.ticks) * slowness,
      heard: 0,
      sparks: [],
      lineFrom: [],
      end() {},
    };
    this.playing = playing;
    this.clearPitch();
    this.score.show(scores, null);
    this.place(playback.frames[0]!);
    wakeBoard(this.game);
    return playing;
  }

  private hearFlick({ power }: ShownFlick): void {
    this.playSfx("sfx-flick", 0.3 + power / 250);
  }

  /** Uses the page's clock, because the scene's clock stops while the board sleeps. */
  override update(): void {
    const { playing, state } = this;
    if (!playing || !state) return;
    const now = performance.now();
    const passed = now - playing.stageAt;
    if (playing.stage === "motion") {
      this.move(playing, now);
    } else if (playing.stage === "goal") {
      if (passed < GOAL_MS) return;
      this.plate.clear();
      this.banner.setVisible(false);
      if (!state.kickOff) this.finish();
      else
        Object.assign(playing, {
          stage: "lineup",
          stageAt: now,
          lineFrom: [...this.places],
        });
    } else {
      const share = this.prefersStillness() ? 1 : Math.min(1, passed / LINEUP_MS);
      this.place(playing.lineFrom, state.bodies.flat(), 1 - (1 - share) ** 3);
      if (share === 1) this.finish();
    }
  }

  private move(playing: Playing, now: number): void {
    const { playback, motionMs, flick } = playing;
    const { frames, contacts, exact } = playback;
    const share = progressOf(playing);
    const tick = share * (frames.length - 1);
    const frame = Math.floor(tick);
    this.place(frames[frame]!, frames[frame + 1], tick - frame);
    if (exact && motionMs > 0) this.drawTrail(frames, frame);
    for (
      ;
      (contacts[playing.heard]?.tick ?? Number.POSITIVE_INFINITY) <= tick;
      playing.heard += 1
    ) {
      this.showContact(playing, contacts[playing.heard]!, now);
    }
    this.drawSparks(playing, now);
    if (share < 1 || playing.isAwaited) return;
    if (flick.goal === null) this.finish();
    else this.celebrate(playing, flick.goal, now);
  }

  private showContact(playing: Playing, { kind, strength, x, y }: FlickContact, now: number): void {
    const key = SOUNDS[kind];
    if (now - (this.lastHeard.get(key) ?? Number.NEGATIVE_INFINITY) < SOUND_GAP_MS) return;
    this.lastHeard.set(key, now);
    this.playSfx(key, Math.min(0.9, 0.14 + strength / 500));
    if (playing.motionMs === 0 || kind === "disc" || kind === "net") return;
    const [atX, atY] = toBoard(this.hints!.isTurned, [x, y]);
    const color = kind === "post" ? INKS.brass : INKS.text;
    const size = kind === "ball" ? 18 : 14;
    playing.sparks.push({ at: now, x: atX, y: atY, size, color });
  }

  private drawSparks({ sparks }: Playing, now: number): void {
    this.band.begin();
    for (const { at, x, y, size, color } of sparks) {
      const alpha = 0.55 * (1 - (now - at) / SPARK_MS);
      if (alpha > 0) this.band.put("spark", x, y, size, size, color, alpha);
    }
    this.band.end();
  }

  private drawTrail(frames: Playback["frames"], frame: number): void {
    const isTurned = this.hints!.isTurned;
    const first = Math.max(0, frame - TRAIL_TICKS);
    let from = toBoard(isTurned, placeOf(frames[first]!, BALL));
    this.ground.begin();
    for (let tick = first + 1; tick <= frame + 1; tick += 1) {
      const places = tick > frame ? this.places : frames[tick]!;
      const to = toBoard(isTurned, placeOf(places, BALL));
      const weight = 1 - (frame + 1 - tick) / (TRAIL_TICKS + 1);
      if (Math.hypot(to[0] - from[0], to[1] - from[1]) >= 1) {
        putLine(this.ground, from, to, 2 + 8 * weight, INKS.chalk, 0.09 + 0.29 * weight);
      }
      from = to;
    }
    this.ground.end();
  }

  private celebrate(playing: Playing, scorer: 0 | 1, now: number): void {
    const { hints, banner, plate } = this;
    const { isTurned, scores } = hints!;
    Object.assign(playing, { stage: "goal", stageAt: now });
    this.playSfx("sfx-goal", 0.7);
    this.clearPitch();
    banner.setText(hints!.goalText(scorer !== playing.flick.seat)).setVisible(true);
    const width = Math.min(560, Math.max(180, banner.width + 72));
    const { x, y } = banner;
    const net = GOALS[(scorer === 1) === isTurned ? 0 : 1]!;
    plate
      .fillStyle(INKS.brass, 0.3)
      .fillRect(net.x, net.y, net.width, net.height)
      .fillStyle(INKS.band, 0.96)
      .fillRoundedRect(x - width / 2, y - 44, width, 88, 18)
      .lineStyle(3, INKS.brass, 0.94)
      .strokeRoundedRect(x - width / 2, y - 44, width, 88, 18)
      .fillStyle(TEAM_INKS[scorer]!.color, 1)
      .fillRoundedRect(x - 33, y + 37, 66, 6, 3);
    this.score.show(scores, null);
  }

  /** Ends the animation at any stage. */
  private finish(): void {
    const { playing } = this;
    if (!playing) return;
    this.playing = null;
    this.plate.clear();
    this.clearPitch();
    this.banner.setVisible(false);
    this.settle();
    playing.end();
  }
}

/** How much of the movement has been shown, 0 to 1. */
function progressOf({ motionMs, stageAt }: Playing): number {
  return motionMs === 0 ? 1 : Math.min(1, (performance.now() - stageAt) / motionMs);
}

const placeOf = (places: Places, body: number): Point => [places[2 * body]!, places[2 * body + 1]!];
