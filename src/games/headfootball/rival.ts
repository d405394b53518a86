import { clamp } from "@/core/numbers";
import type { FieldObservation, RivalBrain, RivalTactic, SeenPlayer } from "./brain";
import {
  FOOTBALL_FIELD,
  FOOTBALL_TUNING,
  type FootballBall,
  type FootballPlayer,
  PLAYER_EDGE,
} from "./field";
import { type RivalDriver, setControl, stepFootball } from "./physics";
import { createFootballState, type FootballState } from "./state";

/*
 * The rival sees the field as it was one reaction time ago, guesses where the ball will be, and holds the
 * same controls as the person. Near the ball it tries a few short plans in the game's own physics.
 */

/** The rival's index, and the way in which it attacks. */
const RIVAL = 1;
const FORWARD = -1;
const STEP = 1 / 120;
const PLAN_STEPS = 108;
const SIGHT_EVERY = 0.05 - 1e-9;
const MOST_SIGHTS = 12;
const NEAR = 1e-9;
const { width: WIDTH, floor: FLOOR, ballRadius: RADIUS } = FOOTBALL_FIELD;

interface RivalPlan {
  direction: number;
  jump: boolean;
  /** A kick is let go after so many seconds; 0 for none. */
  shot: number;
  /** So long it runs before anything else is thought of. */
  hold: number;
}

const PLANS: readonly RivalPlan[] = [
  { direction: 0, jump: false, shot: 0.08, hold: 0.16 },
  { direction: 0, jump: false, shot: 0.46, hold: 0.5 },
  { direction: FORWARD, jump: true, shot: 0, hold: 0.62 },
  { direction: -FORWARD, jump: true, shot: 0, hold: 0.5 },
  { direction: FORWARD, jump: true, shot: 0.08, hold: 0.6 },
];

/** From 0 up to 1. */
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
  if (last && state.time - last.at < SIGHT_EVERY) return;
  observations.push(captureObservation(state));
  if (observations.length > MOST_SIGHTS) observations.shift();
}

function delayAfterKickoff({ brain, time }: FootballState): void {
  brain.next = Math.max(brain.next, time + brain.reaction);
}

/** Where the ball will be, as far as one can tell at a glance: nobody is in its way. */
export function predictBall(ball: FootballBall, seconds: number): FootballBall {
  const seen = { ...ball };
  const steps = Math.ceil(clamp(seconds, 0, 0.4) / STEP);
  for (let step = 0; step < steps; step++) {
    seen.vy += FOOTBALL_TUNING.gravity * STEP;
    seen.vx *= AIR;
    const speed = Math.hypot(seen.vx, seen.vy);
    const share = Math.min(1, FOOTBALL_TUNING.ballSpeed / speed);
    seen.vx *= share;
    seen.vy *= share;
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
  return seen;
}

const AIR = Math.exp(-0.12 * STEP);

function runRivalBrain(state: FootballState): void {
  const { brain, time } = state;
  recordObservation(state);
  const sight = brain.observations.findLast(({ at }) => at <= time - brain.reaction + NEAR);
  if (!sight) return;
  if (brain.release > 0 && time >= brain.release) {
    setControl(state, RIVAL, "kick", false);
    brain.release = 0;
    brain.pressedAt = 0;
  }
  if (brain.release > 0 || time < brain.commitUntil || time < brain.next) return;
  decide(state, sight);
}

function decide(state: FootballState, sight: FieldObservation): void {
  const { brain, time, profile } = state;
  const isBalanced = profile === "balanced";
  const noise = () => (nextRivalRandom(brain) - 0.5) * (isBalanced ? 24 : 16);
  brain.observedAt = sight.at;
  brain.decisions += 1;
  brain.next = time + 0.16 + 0.09 * nextRivalRandom(brain);

  const me = sight.players[RIVAL];
  const ball = predictBall(sight.ball, brain.reaction + 0.08);
  const { tactic, place } = chooseTactic(state, sight, ball);
  brain.tactic = tactic;
  brain.target = WIDTH - clamp(place + noise(), 48, 312);

  const lead = clamp(me.x + 0.6 * me.vx * brain.reaction, PLAYER_EDGE, WIDTH - PLAYER_EDGE);
  const gap = brain.target - lead;
  const toBall = Math.abs(ball.x - lead);
  const isNear = toBall < 56 && ball.y > me.y - 54 && (ball.x - lead) * FORWARD > -8;
  let move = Math.abs(gap) < 14 ? 0 : Math.sign(gap);
  if (isNear) move = brain.facing === FORWARD ? 0 : FORWARD;
  hold(state, move, false);
  if (toBall < 100 && nextRivalRandom(brain) > (isBalanced ? 0.22 : 0.16)) {
    const plan = choosePlan(brain, sight, move, noise);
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

function hold(state: FootballState, direction: number, jump: boolean): void {
  setControl(state, RIVAL, "left", direction < 0);
  setControl(state, RIVAL, "right", direction > 0);
  setControl(state, RIVAL, "jump", jump);
}

/** Where to stand, counted from its own goal. */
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

/** The first of the best. */
function choosePlan(
  brain: RivalBrain,
  sight: FieldObservation,
  move: number,
  noise: () => number,
): RivalPlan {
  const start = imagine(sight, brain);
  const keepsOn: RivalPlan = { direction: move, jump: false, shot: 0, hold: 0.22 };
  let best = keepsOn;
  let most = -Infinity;
  for (const plan of [keepsOn, ...PLANS]) {
    const score = scorePlan(start, sight, plan, brain.target) + noise();
    if (score > most) [best, most] = [plan, score];
  }
  return best;
}

/** The game as it should stand now, from what was seen a moment ago. */
function imagine(sight: FieldObservation, { reaction, moving }: RivalBrain): FootballState {
  const state = createFootballState(1);
  state.phase = "playing";
  state.time = sight.at;
  state.ball = { ...sight.ball };
  for (const [index, player] of state.players.entries()) {
    Object.assign(player, sight.players[index]);
    player.ground = player.y >= FLOOR - 0.01 ? FOOTBALL_TUNING.forgiveness : 0;
    player.input.left = index === RIVAL ? moving < 0 : player.vx < -30;
    player.input.right = index === RIVAL ? moving > 0 : player.vx > 30;
  }
  const steps = Math.round(reaction / STEP);
  for (let step = 0; step < steps; step++) stepFootball(state, STEP);
  return state;
}

/** Each plan is tried in this one game, over and over. */
const trial = createFootballState(1);

function scorePlan(
  start: FootballState,
  sight: FieldObservation,
  { direction, jump, shot, hold: held }: RivalPlan,
  target: number,
): number {
  copyGame(start, trial);
  trial.players[RIVAL].facing = FORWARD;
  hold(trial, direction, jump);
  if (shot > 0) setControl(trial, RIVAL, "kick", true);
  const kickAt = Math.round(shot / STEP);
  const stopAt = Math.round(held / STEP);
  for (let step = 0; step < PLAN_STEPS; step++) {
    if (step === kickAt) setControl(trial, RIVAL, "kick", false);
    if (step === stopAt) hold(trial, 0, jump);
    stepFootball(trial, STEP);
  }
  const { ball, players, scoreline } = trial;
  const { x } = players[RIVAL];
  return (
    2000 * (scoreline[RIVAL] - scoreline[0]) +
    (ball.x - sight.ball.x) * FORWARD +
    0.12 * ball.vx * FORWARD -
    0.35 * Math.max(0, (x - ball.x) * FORWARD) -
    0.08 * Math.abs(x - target)
  );
}

/** Only what moves: a new state for each plan would cost more than the plan. */
function copyGame(from: FootballState, to: FootballState): void {
  to.phase = from.phase;
  to.time = from.time;
  to.phaseTime = from.phaseTime;
  to.scorer = from.scorer;
  to.contactUntil = from.contactUntil;
  to.stuck = 0;
  to.scoreline[0] = from.scoreline[0];
  to.scoreline[1] = from.scoreline[1];
  Object.assign(to.ball, from.ball);
  for (const [index, player] of to.players.entries()) {
    const { input } = player;
    const source = from.players[index]!;
    Object.assign(player, source);
    player.input = Object.assign(input, source.input);
  }
}

/** Plans are slow until the browser has seen some: it sees them while everybody stands still. */
const REHEARSALS = 12;
let rehearsed = 0;

function rehearse(state: FootballState): void {
  if (rehearsed >= REHEARSALS) return;
  const sight = captureObservation(state);
  scorePlan(imagine(sight, state.brain), sight, PLANS[rehearsed % PLANS.length]!, 180);
  rehearsed += 1;
}

export const computerRival: RivalDriver = {
  play: runRivalBrain,
  watch(state) {
    recordObservation(state);
    rehearse(state);
  },
  begin: delayAfterKickoff,
};
