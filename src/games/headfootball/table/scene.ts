import { clamp } from "@/core/numbers";
import { watchReducedMotion } from "@/core/reducedMotion";
import type { Engine } from "@/runtime/engine/engine";
import { ensureCanvasTexture } from "@/runtime/scene/canvasTexture";
import type { BoardPicture } from "@/runtime/scene/pictures";
import { onSceneEnd } from "@/runtime/scene/sceneEnd";
import { createStamps, paintStampSheet, type Stamps, showStampFiles } from "@/runtime/scene/stamps";
import { MovingScene } from "@/runtime/solo/movingScene";
import { GAME_COLORS, hexColorToInt } from "@/runtime/tokens";
import {
  FOOTBALL_CUES,
  FOOTBALL_FIELD,
  FOOTBALL_TUNING,
  type FootballCue,
  type FootballPlayer,
  STRONG_CHARGE,
} from "../field";
import { FOOTBALL_CHARACTERS, type FootballState } from "../state";
import { ARENA_VIEW, ARENAS, type BodyPart, MARKS, type Mark, paintPitch } from "./marks";

const { width: WIDTH, height: HEIGHT, floor: FLOOR, goalTop: GOAL_TOP } = FOOTBALL_FIELD;
const [LIGHT, INK, GOLD, PALE, MINT, SHADOW] = [
  GAME_COLORS.textHi,
  GAME_COLORS.frameOuter,
  GAME_COLORS.brass,
  GAME_COLORS.textMid,
  GAME_COLORS.action,
  GAME_COLORS.frameShadow,
].map(hexColorToInt) as [number, number, number, number, number, number];
const TEAR = 0x8fd3ff;
/**
 * Pixels that players fall in the first second after a goal, and the height of the scorer's hops.
 */
const FALL = 420;
const HOP = 20;
const SPARKS = 18;
const SPARK_SECONDS = 0.8;
const RING_DOTS = 24;
const SQUASH_SECONDS = 0.12;
const WHIFF_SECONDS = 0.18;
/** Frequent sounds are quieter than goals and whistles. */
const VOLUMES: Partial<Record<FootballCue, number>> = {
  kick: 0.5,
  charged: 0.56,
  contact: 0.45,
  jump: 0.42,
  land: 0.42,
  whiff: 0.42,
};
const LOUD = 0.7;
/** How long the net shakes after the last goal. */
const FINALE_SECONDS = 1.4;

export class HeadFootballScene extends MovingScene<FootballState> {
  private stamps!: Stamps<Mark>;
  private arena!: Engine.GameObjects.Image;
  private pitch!: Engine.GameObjects.Image;
  private isCalm = false;
  private margins = { top: 104, bottom: 128 };
  /** Position of the field on the board. */
  private readonly view = { x: 0, y: 0, scale: 1 };
  private heard: number[] | null = null;
  private misses = Infinity;
  private whiffUntil = 0;
  private sinceEnd = 0;
  private readonly landings = [
    { wasUp: false, until: 0 },
    { wasUp: false, until: 0 },
  ];
  /** Drawn positions of the feet in this frame. */
  private readonly feet = [
    { x: 0, y: 0 },
    { x: 0, y: 0 },
  ] as const;

  constructor() {
    super("head-football");
  }

  protected override pictures(): readonly BoardPicture[] {
    return ARENAS;
  }

  protected createBoard(): void {
    const stop = watchReducedMotion(document, (reduced) => {
      this.isCalm = reduced;
    });
    onSceneEnd(this, stop);
    this.drawPictures();
    this.arena = this.add.image(0, 0, ARENAS[0]!.key).setOrigin(0);
    const pitch = ensureCanvasTexture(this, "football-pitch", WIDTH, HEIGHT, { paint: paintPitch });
    this.pitch = this.add.image(0, 0, pitch).setOrigin(0);
    this.stamps = createStamps(this, this.sheet(), 1);
  }

  private sheet() {
    return paintStampSheet(this, "football-marks", MARKS);
  }

  protected override async showFiles(): Promise<number> {
    const missing = await showStampFiles(this, this.sheet());
    return missing + (await super.showFiles());
  }

  /** Space covered by texts above and pads below. */
  fit(margins: { top: number; bottom: number }): void {
    this.margins = margins;
  }

  protected renderState(state: FootballState): void {
    this.playCues(state);
    this.sinceEnd = state.phase === "result" ? this.sinceEnd + this.frame.seconds : 0;
    if (state.misses[0] > this.misses) this.whiffUntil = state.time + WHIFF_SECONDS;
    this.misses = state.misses[0];
    const isAlone = state.phase === "practice" || state.phase === "tutorial";
    this.layOut(state.arena, isAlone);
    this.stamps.begin();
    this.putNet(state);
    this.putHint(state);
    this.putPlayer(state, 0);
    if (!isAlone) this.putPlayer(state, 1);
    this.putBall(state);
    this.putSparks(state);
    this.putSigns(state, isAlone);
    this.stamps.end();
  }

  private playCues({ cues }: FootballState): void {
    const { heard } = this;
    const counts = FOOTBALL_CUES.map((cue) => cues[cue]);
    this.heard = counts;
    if (!heard) return;
    for (const [index, cue] of FOOTBALL_CUES.entries()) {
      if (counts[index]! <= heard[index]!) continue;
      this.playSfx(`sfx-${cue}`, VOLUMES[cue] ?? LOUD);
      if (cue === "win" || cue === "lose") this.playSfx("sfx-end", 0.2);
    }
  }

  /** Fits the field between texts and pads, and aligns the floor of the arena image with it. */
  private layOut(arena: number, isAlone: boolean): void {
    const { view, margins, arena: image, pitch } = this;
    const { height } = this.scale;
    const free = Math.max(1, height - margins.top - margins.bottom);
    // Without a rival, texts may cover the ground in front of the player.
    const tall = isAlone ? FLOOR + 8 : HEIGHT;
    view.scale = Math.min(1, free / tall);
    view.x = (WIDTH * (1 - view.scale)) / 2;
    view.y = margins.top + Math.max(0, free - tall * view.scale) / 2;
    const floor = view.y + FLOOR * view.scale;
    const below = ARENA_VIEW.height - ARENA_VIEW.floor;
    const zoom = Math.max(1, floor / ARENA_VIEW.floor, (height - floor) / below);
    const key = ARENAS[arena]!.key;
    if (image.texture.key !== key) image.setTexture(key);
    image.setDisplaySize(WIDTH * zoom, ARENA_VIEW.height * zoom);
    image.x = (WIDTH * (1 - zoom)) / 2;
    image.y = floor - ARENA_VIEW.floor * zoom;
    pitch.setDisplaySize(WIDTH * view.scale, HEIGHT * view.scale);
    pitch.x = view.x;
    pitch.y = view.y;
  }

  /** Places a mark in field coordinates. */
  private put(
    mark: Mark,
    x: number,
    y: number,
    width: number,
    height: number,
    tint?: number,
    alpha?: number,
    turn?: number,
  ): void {
    const { x: left, y: top, scale } = this.view;
    const [wide, high] = [width * scale, height * scale];
    this.stamps.put(mark, left + x * scale, top + y * scale, wide, high, tint, alpha, turn);
  }

  /** Shakes the net of the goal that was just scored in. */
  private putNet({ phase, phaseTime, scorer }: FootballState): void {
    const isLast = phase === "result" && this.isFinale && this.sinceEnd < FINALE_SECONDS;
    if (scorer === null || !(phase === "goal" || isLast)) return;
    const since = isLast ? this.sinceEnd : phaseTime;
    const swing = this.isCalm ? 0 : 3 * Math.sin(28 * since) * (1 - Math.min(1, since / 0.85));
    const left = scorer === 0 ? WIDTH - 28 : 0;
    const middle = (GOAL_TOP + FLOOR) / 2;
    for (const at of [7, 14, 21]) {
      const x = left + at + swing / 2;
      this.put("bar", x, middle, 2, FLOOR - GOAL_TOP, GOLD, 0.8, -swing / (FLOOR - GOAL_TOP));
    }
  }

  private putSparks(state: FootballState): void {
    const since = this.sinceGoal(state);
    if (since === null || since > SPARK_SECONDS || this.isCalm) return;
    const inRight = state.scorer === 0;
    const [x, y] = [inRight ? WIDTH - 20 : 20, clamp(state.ball.y, GOAL_TOP + 20, FLOOR - 20)];
    const share = since / SPARK_SECONDS;
    for (let spark = 0; spark < SPARKS; spark++) {
      const angle = Math.PI * (0.5 + (spark + 0.5) / SPARKS);
      const reach = (60 + 45 * (spark % 3)) * share * (2 - share);
      const [aside, above] = [
        Math.cos(angle) * reach,
        Math.sin(angle) * reach - 90 * share * share,
      ];
      const size = (spark % 2 === 0 ? 7 : 5) * (1 - share);
      const tint = [GOLD, LIGHT, MINT][spark % 3];
      const height = Math.min(FLOOR - size / 2, y - above);
      this.put("dot", x + (inRight ? aside : -aside), height, size, size, tint);
    }
  }

  /** Seconds since the goal that the players are reacting to; null during play. */
  private sinceGoal({ phase, phaseTime, scorer }: FootballState): number | null {
    if (scorer === null) return null;
    if (phase === "goal") return phaseTime;
    return phase === "result" ? this.sinceEnd : null;
  }

  /** During the kick-off, shows the player which goal to attack. */
  private putHint({ phase, phaseTime }: FootballState): void {
    if (phase !== "kickoff") return;
    const pulse = this.isCalm ? 0.85 : 0.55 + 0.4 * Math.abs(Math.sin(6 * phaseTime));
    this.put("bar", WIDTH - 14, (GOAL_TOP + 3 + FLOOR) / 2, 28, FLOOR - GOAL_TOP - 3, GOLD, 0.16);
    for (const [index, x] of [302, 313, 324].entries()) {
      this.put("chevron", x, 257, 14, 20, GOLD, pulse * (0.55 + 0.2 * index));
    }
  }

  private putPlayer(state: FootballState, index: 0 | 1): void {
    const { time, phase, scorer, character, arena, ball, contactUntil } = state;
    const player = state.players[index];
    const isMoving = this.frame.seconds > 0 && phase !== "goal" && phase !== "result";
    const ahead = isMoving && phase !== "kickoff" ? this.frame.ahead : 0;
    const x = player.x + player.vx * ahead;
    const since = this.sinceGoal(state);
    const isOver = since !== null;
    const cheers = isOver && scorer === index;
    const isSad = isOver && !cheers;
    let y = Math.min(FLOOR, player.y + player.vy * ahead);
    if (isOver) {
      // The physics are paused, so players in the air must fall here.
      y = Math.min(FLOOR, player.y + FALL * since * since);
      if (cheers && !this.isCalm) y -= HOP * Math.abs(Math.sin(9 * since));
    }
    Object.assign(this.feet[index], { x, y });
    const isDown = player.y === FLOOR;
    const { isCalm } = this;
    const squash = this.squashOf(player, time, index) ? 0.96 : 1;
    const own = FOOTBALL_CHARACTERS.indexOf(character);
    const look = (index === 0 ? own : (own + 1 + (arena % 2)) % 3) as 0 | 1 | 2;
    const { facing, charging, swing, vx } = player;

    const runs = isDown && Math.abs(vx) > 20 && phase !== "goal";
    const stride = runs ? Math.sin(19 * time) : 0;
    const heads = time < contactUntil && Math.hypot(ball.x - x, ball.y - y + 40) < 55;
    const share = swing / FOOTBALL_TUNING.swing;

    const put = (part: BodyPart, at: readonly number[], size: readonly number[], turn: number) => {
      const [atX, atY] = [x + facing * at[0]!, y + squash * at[1]!];
      const mark = `${part}${look}` as const;
      this.put(mark, atX, atY, facing * size[0]!, squash * size[1]!, undefined, 1, facing * turn);
    };
    const shade = 1 - (FLOOR - y) / 220;
    this.put("dot", x, FLOOR, 35 * shade, 7 * shade, SHADOW, 0.25);
    const arm = isSad ? -0.15 : isDown ? 0.5 * stride : 0.8;
    if (!cheers) {
      put("arm", [-15, -28], [16, 21], arm);
      put("arm", [15, -28], [16, 21], -arm);
    }
    put("body", [0, -27], [32, 34], charging ? -0.13 : swing > 0 ? 0.12 : isSad ? 0.1 : 0);
    put("boot", [-9, -10], [21, 21], 0.45 * stride);
    const kick = swing > 0 ? -1.05 * share : charging ? 0.35 : -0.45 * stride;
    put("boot", [9 + 16 * share, -10], [21, 21], kick);
    const nod = isSad ? 0.28 : isCalm ? 0 : heads ? -0.16 : 0.06 * stride;
    const bob = isSad ? -4 : isCalm ? 0 : 1.2 * Math.abs(stride);
    put("head", [0, -50 - bob], [48, 48], nod);
    if (cheers) {
      // Starts above the head, which is wider than the shoulders.
      const wave = isCalm ? 0 : 0.25 * Math.sin(18 * since);
      put("arm", [-24, -68], [19, 32], 2.7 + wave);
      put("arm", [24, -68], [19, 32], -2.7 + wave);
    }
    if (isSad && !isCalm) {
      for (const side of [-1, 1]) {
        const fall = (since * 34 + 8 * side) % 20;
        this.put("dot", x + 11 * side, y - 44 + fall, 4, 6, TEAR, 0.9 - fall / 28);
      }
    }
  }

  private squashOf({ y }: FootballPlayer, time: number, index: number): boolean {
    const landing = this.landings[index]!;
    if (y === FLOOR && landing.wasUp) landing.until = time + SQUASH_SECONDS;
    landing.wasUp = y < FLOOR;
    return !this.isCalm && time < landing.until && landing.until - time <= SQUASH_SECONDS;
  }

  private putBall({ ball, time, contactUntil, phase }: FootballState): void {
    const isFlying = phase === "playing" || phase === "practice" || phase === "tutorial";
    const ahead = isFlying ? this.frame.ahead : 0;
    const x = ball.x + ball.vx * ahead;
    const y = Math.min(FLOOR - FOOTBALL_FIELD.ballRadius, ball.y + ball.vy * ahead);
    const shade = Math.max(0.35, 1 - (FLOOR - y) / 350);
    this.put("dot", x, FLOOR, 21 * shade, 5 * shade, SHADOW, 0.25);
    if (!this.isCalm && Math.hypot(ball.vx, ball.vy) > 350) {
      for (const [index, back] of [0.036, 0.024, 0.012].entries()) {
        const size = 10 + 4 * index;
        const alpha = [0.08, 0.12, 0.2][index]!;
        this.put("dot", x - ball.vx * back, y - ball.vy * back, size, size, LIGHT, alpha);
      }
    }
    this.put("ball", x, y, 24, 24, undefined, 1, ball.spin % (2 * Math.PI));
    if (this.isCalm || time >= contactUntil) return;
    for (let ray = 0; ray < 6; ray++) {
      const angle = (ray * Math.PI) / 3;
      const [atX, atY] = [x + 19.5 * Math.cos(angle), y + 19.5 * Math.sin(angle)];
      this.put("bar", atX, atY, 7, 2, GOLD, 0.75, angle);
    }
  }

  /** Markers for both players, the charge of the kick, and missed kicks. */
  private putSigns(state: FootballState, isAlone: boolean): void {
    const [person, rival] = this.feet;
    this.put("pointer", person.x, person.y - 84, 9, 7, LIGHT);
    if (!isAlone) {
      this.put("ring", rival.x, rival.y - 84, 15, 15, INK);
      this.put("ring", rival.x, rival.y - 84, 12, 12, LIGHT);
    }
    const { charging, charge, cooldown, facing } = state.players[0];
    if (charging) {
      const share = clamp(charge / FOOTBALL_TUNING.charge, 0, 1);
      this.putRing(person, share, 6, share > STRONG_CHARGE ? MINT : GOLD, 1);
    } else if (cooldown > 0) {
      this.putRing(person, 1 - cooldown / FOOTBALL_TUNING.cooldown, 3, PALE, 0.7);
    }
    if (state.time >= this.whiffUntil || this.whiffUntil - state.time > WHIFF_SECONDS) return;
    for (const angle of [-0.9, -0.5, -0.1]) {
      const [x, y] = [26 + 18 * Math.cos(angle), -12 + 18 * Math.sin(angle)];
      this.put("bar", person.x + facing * x, person.y + y, 8, 3, LIGHT, 0.8, facing * angle);
    }
  }

  private putRing(
    { x, y }: { x: number; y: number },
    share: number,
    size: number,
    tint: number,
    alpha: number,
  ) {
    const dots = Math.round(RING_DOTS * share);
    for (let dot = 0; dot < dots; dot++) {
      const angle = (2 * Math.PI * dot) / RING_DOTS;
      const [aside, above] = [30 * Math.sin(angle), -50 - 30 * Math.cos(angle)];
      this.put("dot", x + aside, y + above, size, size, tint, alpha);
    }
  }
}
