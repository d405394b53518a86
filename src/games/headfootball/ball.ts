import { clamp } from "@/core/numbers";
import {
  FOOTBALL_FIELD,
  FOOTBALL_TUNING,
  type FootballBall,
  type FootballCue,
  type FootballPlayer,
} from "./field";
import type { FootballState } from "./state";

const { width: WIDTH, floor: FLOOR, ballRadius: RADIUS, goalTop: GOAL_TOP } = FOOTBALL_FIELD;
const BALL_FLOOR = FLOOR - RADIUS;
const BALL_TOP = RADIUS + 5;

/** Damping factors, cached because the time step nearly never changes. */
const drag = { moment: 0, air: 1, grass: 1 };

export function moveBall(ball: FootballBall, moment: number): void {
  if (drag.moment !== moment) {
    drag.moment = moment;
    drag.air = Math.exp(-0.12 * moment);
    drag.grass = Math.exp(-3.4 * moment);
  }
  ball.vy += FOOTBALL_TUNING.gravity * moment;
  ball.vx *= drag.air;
  capBallSpeed(ball);
  ball.x += ball.vx * moment;
  ball.y += ball.vy * moment;
  ball.spin += (ball.vx * moment) / RADIUS;
  if (ball.y > BALL_FLOOR) {
    ball.y = BALL_FLOOR;
    ball.vy = ball.vy > 40 ? -0.68 * ball.vy : 0;
    ball.vx *= drag.grass;
  }
  if (ball.y < BALL_TOP) {
    ball.y = BALL_TOP;
    ball.vy = 0.72 * Math.abs(ball.vy);
  }
}

/**
 * Returns whether the ball touched anything. If so, moving it may have caused another collision.
 */
export function hitSomething(state: FootballState, alone: boolean): boolean {
  const { ball, players } = state;
  let isHit = hitPlayer(state, players[0]);
  if (!alone && hitPlayer(state, players[1])) isHit = true;
  // The walls above the goals, then the crossbars.
  if (ball.x < 40 || ball.x > WIDTH - 40) {
    if (bounceOffBox(state, 0, 0, 7, GOAL_TOP)) isHit = true;
    if (bounceOffBox(state, WIDTH - 7, 0, 7, GOAL_TOP)) isHit = true;
    if (bounceOffBox(state, 0, GOAL_TOP - 3, 28, 6)) isHit = true;
    if (bounceOffBox(state, WIDTH - 28, GOAL_TOP - 3, 28, 6)) isHit = true;
  }
  if (ball.y > BALL_FLOOR) {
    ball.y = BALL_FLOOR;
    if (ball.vy > 0) ball.vy *= -0.5;
  }
  return isHit;
}

function hitPlayer(state: FootballState, player: FootballPlayer): boolean {
  if (Math.abs(state.ball.x - player.x) > 31) return false;
  const head = bounceOffBody(state, player, player.y - 50, 20);
  const body = bounceOffBody(state, player, player.y - 27, 12);
  const foot = bounceOffBody(state, player, player.y - 11, 12);
  return head || body || foot;
}

function bounceOffBody(
  state: FootballState,
  { x, vx, vy }: FootballPlayer,
  middle: number,
  radius: number,
): boolean {
  const { ball } = state;
  let aside = ball.x - x;
  let above = ball.y - middle;
  const least = RADIUS + radius;
  const square = aside * aside + above * above;
  if (square >= least * least) return false;
  const distance = Math.sqrt(square);
  if (distance <= 1e-6) {
    aside = 0;
    above = -1;
  } else {
    aside /= distance;
    above /= distance;
  }
  ball.x = x + aside * (least + 0.01);
  ball.y = middle + above * (least + 0.01);
  const towards = (ball.vx - vx) * aside + (ball.vy - vy) * above;
  if (towards < 0) {
    ball.vx -= 1.66 * towards * aside;
    ball.vy -= 1.66 * towards * above;
    knock(state, "contact", -towards > 45);
  }
  capBallSpeed(ball);
  return true;
}

function bounceOffBox(
  state: FootballState,
  left: number,
  top: number,
  width: number,
  height: number,
): boolean {
  const { ball } = state;
  let aside = ball.x - clamp(ball.x, left, left + width);
  let above = ball.y - clamp(ball.y, top, top + height);
  const square = aside * aside + above * above;
  if (square >= RADIUS * RADIUS) return false;
  const distance = Math.sqrt(square);
  if (distance < 1e-8) {
    // The centre is inside the box, so push the ball out at the nearest side.
    const ways = [ball.x - left, left + width - ball.x, ball.y - top, top + height - ball.y];
    const way = ways.indexOf(Math.min(...ways));
    aside = [-1, 1, 0, 0][way]!;
    above = [0, 0, -1, 1][way]!;
    ball.x += aside * (RADIUS + ways[way]!);
    ball.y += above * (RADIUS + ways[way]!);
  } else {
    aside /= distance;
    above /= distance;
    ball.x += aside * (RADIUS + 0.001 - distance);
    ball.y += above * (RADIUS + 0.001 - distance);
  }
  const towards = ball.vx * aside + ball.vy * above;
  if (towards < 0) {
    ball.vx -= 1.78 * towards * aside;
    ball.vy -= 1.78 * towards * above;
    knock(state, "post", -towards > 70);
  }
  return true;
}

function knock(state: FootballState, cue: "contact" | "post", isLoud: boolean): void {
  if (!isLoud || state.time <= state.contactUntil) return;
  countCue(state, cue);
  state.contactUntil = state.time + 0.1;
}

export function countCue({ cues }: FootballState, cue: FootballCue): void {
  cues[cue] += 1;
}

export function capBallSpeed(ball: FootballBall): void {
  const { ballSpeed } = FOOTBALL_TUNING;
  const square = ball.vx * ball.vx + ball.vy * ball.vy;
  if (square <= ballSpeed * ballSpeed) return;
  const share = ballSpeed / Math.sqrt(square);
  ball.vx *= share;
  ball.vy *= share;
}
