import { clamp } from "@/core/numbers";
import { capBallSpeed } from "./ball";
import type { FieldObservation, RivalBrain, RivalTactic, SeenPlayer } from "./brain";
import {
  FOOTBALL_FIELD,
  FOOTBALL_TUNING,
  type FootballBall,
  type FootballPlayer,
  PLAYER_EDGE,
  restingBall,
} from "./field";
import { type RivalDriver, setControl } from "./physics";
import { choosePlan, FORWARD, hold, RIVAL, STEP, simulateSlice } from "./plans";
import type { FootballState } from "./state";

/*
 * The rival sees the field with a delay of one reaction time, predicts the ball, and uses the same
 * controls as the player.
 */

const OBSERVATION_SECONDS = 0.05 - 1e-9;
const MAX_OBSERVATIONS = 12;
const NEAR = 1e-9;
const { width: WIDTH, floor: FLOOR, ballRadius: RADIUS } = FOOTBALL_FIELD;

/** Simulates plans if the ball is nearer than this. */
const REACH = 100;

/** From 0 (inclusive) to 1 (exclusive). */
export function nextRivalRandom(brain: RivalBrain): number {
  brain.rng = (Math.imul(1664525, brain.rng) + 1013904223) >>> 0;
  return brain.rng / 2 ** 32;
}

const bodyOf = ({ x, y, vx, vy, facing }: FootballPlayer): SeenPlayer => ({ x, y, vx, vy, facing });

function captureObservation({ time, ball, players }: FootballState): FieldObservation {
  return { at: time, ball: { ...ball }, players: [bodyOf(players[0]), bodyOf(players[1])] };
}

function recordObservation(state: FootballState): void {
  const { observations } = state.brain;
  const last = observations.at(-1);
  if (last && state.time - last.at < OBSERVATION_SECONDS) return;
  observations.push(captureObservation(state));
  if (observations.length > MAX_OBSERVATIONS) observations.shift();
}

function delayAfterKickoff({ brain, time }: FootballState): void {
  brain.next = Math.max(brain.next, time + brain.reaction);
}

/** Ignores the players. */
function predictBall(ball: FootballBall, seconds: number, seen: FootballBall): void {
  Object.assign(seen, ball);
  const steps = Math.ceil(clamp(seconds, 0, 0.4) / STEP);
  for (let step = 0; step < steps; step++) {
    seen.vy += FOOTBALL_TUNING.gravity * STEP;
    seen.vx *= AIR;
    capBallSpeed(seen);
    seen.x += seen.vx * STEP;
    seen.y += seen.vy * STEP;
    if (seen.y > FLOOR - RADIUS) {
      seen.y = FLOOR - RADIUS;
      seen.vy = -0.68 * Math.abs(seen.vy);
      seen.vx *= 0.91;
    }
    if (seen.x >= RADIUS && seen.x <= WIDTH - RADIUS) continue;
    seen.x = clamp(seen.x, RADIUS, WIDTH - RADIUS);
    seen.vx *= -0.78;
  }
}

const AIR = Math.exp(-0.12 * STEP);

function runRivalBrain(state: FootballState): void {
  const { brain, time } = state;
  recordObservation(state);
  const sight = observationAt(brain, time);
  if (!sight) return;
  if (brain.release > 0 && time >= brain.release) {
    setControl(state, RIVAL, "kick", false);
    brain.release = 0;
    brain.pressedAt = 0;
  }
  if (time < nextDecision(brain)) simulateAhead(state);
  else decide(state, sight);
}

const nextDecision = ({ next, release, commitUntil }: RivalBrain) =>
  Math.max(next, release, commitUntil);

function observationAt(
  { observations, reaction }: RivalBrain,
  time: number,
): FieldObservation | null {
  for (let last = observations.length - 1; last >= 0; last--) {
    const sight = observations[last]!;
    if (sight.at <= time - reaction + NEAR) return sight;
  }
  return null;
}

/** Starts to simulate plans as soon as the observation for the next decision is available. */
function simulateAhead({ brain, time }: FootballState): void {
  const due = nextDecision(brain);
  // Adds up steps like the game clock does. Otherwise rounding could select a different
  // observation.
  for (let then = time; then <= time + brain.reaction; then += STEP) {
    if (then < due) continue;
    const sight = observationAt(brain, then);
    if (sight && estimateReach(sight, brain).toBall < REACH) simulateSlice(sight, brain);
    return;
  }
}

/** Result of `estimateReach`, reused to avoid allocations. */
const reach = { ball: restingBall(), lead: 0, toBall: 0 };

/** Estimates where the ball and the rival are now, and their distance. */
function estimateReach(
  { ball, players }: FieldObservation,
  { reaction }: RivalBrain,
): typeof reach {
  const { x, vx } = players[RIVAL];
  predictBall(ball, reaction + 0.08, reach.ball);
  reach.lead = clamp(x + 0.6 * vx * reaction, PLAYER_EDGE, WIDTH - PLAYER_EDGE);
  reach.toBall = Math.abs(reach.ball.x - reach.lead);
  return reach;
}

function decide(state: FootballState, sight: FieldObservation): void {
  const { brain, time, profile } = state;
  const isBalanced = profile === "balanced";
  const noise = () => (nextRivalRandom(brain) - 0.5) * (isBalanced ? 24 : 16);
  brain.observedAt = sight.at;
  brain.decisions += 1;
  brain.next = time + 0.16 + 0.09 * nextRivalRandom(brain);

  const { ball, lead, toBall } = estimateReach(sight, brain);
  const { tactic, place } = chooseTactic(state, sight, ball);
  brain.tactic = tactic;
  brain.target = WIDTH - clamp(place + noise(), 48, 312);

  const gap = brain.target - lead;
  const isLow = ball.y > sight.players[RIVAL].y - 54;
  const isNear = toBall < 56 && isLow && (ball.x - lead) * FORWARD > -8;
  let move = Math.abs(gap) < 14 ? 0 : Math.sign(gap);
  if (isNear) move = brain.facing === FORWARD ? 0 : FORWARD;
  hold(state, move, false);
  if (toBall < REACH && nextRivalRandom(brain) > (isBalanced ? 0.22 : 0.16)) {
    const plan = choosePlan(sight, brain, move, noise);
    if (plan.shot === 0 || brain.facing === FORWARD) {
      move = plan.direction;
      hold(state, move, plan.jump);
      brain.commitUntil = time + plan.hold;
      if (plan.shot > 0) {
        setControl(state, RIVAL, "kick", true);
        brain.pressedAt = time;
        brain.release = time + plan.shot;
      }
    }
  }
  brain.moving = move;
  if (move !== 0) brain.facing = move;
}

/** `place` is the distance from the rival's own goal. */
function chooseTactic(
  { profile }: FootballState,
  { ball, players }: FieldObservation,
  predicted: FootballBall,
): { tactic: RivalTactic; place: number } {
  const at = WIDTH - predicted.x;
  const comesNear = WIDTH - ball.x < 185 && ball.vx * FORWARD < -75;
  if (at < 125 || comesNear) return { tactic: "defend", place: clamp(at - 20, 52, 155) };
  const bolder = profile === "attacking" ? 5 : 0;
  if (profile === "defensive" && at > 195 && Math.hypot(ball.vx, ball.vy) > 20) {
    return { tactic: "intercept", place: 110 + 0.25 * (at - 195) };
  }
  if (WIDTH - players[RIVAL].x > at + 28) return { tactic: "retreat", place: at - 40 + bolder };
  if (at > 288 && profile !== "attacking") return { tactic: "recover", place: 260 };
  return { tactic: "attack", place: at - 35 + bolder };
}

/**
 * The first simulations are slow until the browser has optimised the code, so some run during the
 * kick-off.
 */
let warmUpsLeft = 60;
/** Delay in seconds, so that the screen can first update after the press that started the game. */
const WARM_UP_AFTER = 0.15;

export const computerRival: RivalDriver = {
  play: runRivalBrain,
  watch(state) {
    recordObservation(state);
    if (warmUpsLeft <= 0 || state.phaseTime < WARM_UP_AFTER) return;
    warmUpsLeft -= 1;
    simulateSlice(state.brain.observations.at(-1)!, state.brain);
  },
  begin: delayAfterKickoff,
};
