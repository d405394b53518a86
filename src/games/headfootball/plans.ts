import type { FieldObservation, RivalBrain } from "./brain";
import { FOOTBALL_FIELD, FOOTBALL_TUNING } from "./field";
import { setControl, stepFootball } from "./physics";
import { createFootballState, type FootballState } from "./state";

/*
 * Near the ball, the rival simulates a few short plans with the real physics. Simulating them all
 * in one frame would be too slow. Decisions use observations that are one reaction time old, so the
 * simulation is spread over that time.
 */

/** Index of the rival, and the direction of its attack. */
export const RIVAL = 1;
export const FORWARD = -1;
export const STEP = 1 / 120;
/** Number of simulated steps per plan, and per game step. */
const PLAN_STEPS = 108;
const SLICE_STEPS = 36;

export interface RivalPlan {
  direction: number;
  jump: boolean;
  /** Seconds until the kick is released; 0 for no kick. */
  shot: number;
  /** Seconds before the next decision. */
  hold: number;
}

const PLANS: readonly RivalPlan[] = [
  { direction: 0, jump: false, shot: 0.08, hold: 0.16 },
  { direction: 0, jump: false, shot: 0.46, hold: 0.5 },
  { direction: FORWARD, jump: true, shot: 0, hold: 0.62 },
  { direction: -FORWARD, jump: true, shot: 0, hold: 0.5 },
  { direction: FORWARD, jump: true, shot: 0.08, hold: 0.6 },
];

/** Result of a simulated plan. */
interface PlanOutcome {
  /** The rival's goals minus the player's. */
  goals: number;
  ball: number;
  ballSpeed: number;
  place: number;
}

interface PlanSearch {
  sight: FieldObservation;
  moving: number;
  start: FootballState;
  /** One per completely simulated plan. */
  outcomes: PlanOutcome[];
  /** Each call of `next` simulates one slice. */
  slices: Iterator<void>;
}

/** Only the latest one is kept, because all share the `trial` state. */
let latestSearch: PlanSearch | null = null;
const trial = createFootballState(1);

/** Simulates one slice for the decision that will use this observation. */
export function simulateSlice(sight: FieldObservation, brain: RivalBrain): void {
  searchFor(sight, brain).slices.next();
}

/**
 * Returns the plan with the best score, finishing the simulation if necessary. Continuing the
 * current movement is also a candidate.
 */
export function choosePlan(
  sight: FieldObservation,
  brain: RivalBrain,
  move: number,
  noise: () => number,
): RivalPlan {
  const { start, outcomes, slices } = searchFor(sight, brain);
  while (!slices.next().done);
  const keepsOn: RivalPlan = { direction: move, jump: false, shot: 0, hold: 0.22 };
  beginPlan(start, keepsOn);
  followPlan(keepsOn, 0, PLAN_STEPS);
  let best = keepsOn;
  let most = scoreOutcome(outcomeOf(trial), sight, brain.target) + noise();
  for (const [index, plan] of PLANS.entries()) {
    const score = scoreOutcome(outcomes[index]!, sight, brain.target) + noise();
    if (score > most) [best, most] = [plan, score];
  }
  return best;
}

export function hold(state: FootballState, direction: number, jump: boolean): void {
  setControl(state, RIVAL, "left", direction < 0);
  setControl(state, RIVAL, "right", direction > 0);
  setControl(state, RIVAL, "jump", jump);
}

function searchFor(sight: FieldObservation, brain: RivalBrain): PlanSearch {
  const { moving } = brain;
  if (latestSearch?.sight !== sight || latestSearch.moving !== moving) {
    const start = extrapolate(sight, brain);
    const outcomes: PlanOutcome[] = [];
    latestSearch = { sight, moving, start, outcomes, slices: tryPlans(start, outcomes) };
  }
  return latestSearch;
}

function* tryPlans(start: FootballState, outcomes: PlanOutcome[]): Generator<void> {
  for (const plan of PLANS) {
    beginPlan(start, plan);
    for (let from = 0; from < PLAN_STEPS; from += SLICE_STEPS) {
      followPlan(plan, from, from + SLICE_STEPS);
      yield;
    }
    outcomes.push(outcomeOf(trial));
  }
}

/** Extrapolates the present state from an old observation. */
function extrapolate(sight: FieldObservation, { reaction, moving }: RivalBrain): FootballState {
  const state = createFootballState(1);
  state.phase = "playing";
  state.time = sight.at;
  state.ball = { ...sight.ball };
  for (const [index, player] of state.players.entries()) {
    Object.assign(player, sight.players[index]);
    player.ground = player.y >= FOOTBALL_FIELD.floor - 0.01 ? FOOTBALL_TUNING.forgiveness : 0;
    player.input.left = index === RIVAL ? moving < 0 : player.vx < -30;
    player.input.right = index === RIVAL ? moving > 0 : player.vx > 30;
  }
  const steps = Math.round(reaction / STEP);
  for (let step = 0; step < steps; step++) stepFootball(state, STEP);
  return state;
}

function beginPlan(start: FootballState, { direction, jump, shot }: RivalPlan): void {
  copyGame(start, trial);
  trial.players[RIVAL].facing = FORWARD;
  hold(trial, direction, jump);
  if (shot > 0) setControl(trial, RIVAL, "kick", true);
}

function followPlan({ jump, shot, hold: held }: RivalPlan, from: number, to: number): void {
  const kickAt = Math.round(shot / STEP);
  const stopAt = Math.round(held / STEP);
  for (let step = from; step < to; step++) {
    if (step === kickAt) setControl(trial, RIVAL, "kick", false);
    if (step === stopAt) hold(trial, 0, jump);
    stepFootball(trial, STEP);
  }
}

const outcomeOf = ({ ball, players, scoreline }: FootballState): PlanOutcome => ({
  goals: scoreline[RIVAL] - scoreline[0],
  ball: ball.x,
  ballSpeed: ball.vx,
  place: players[RIVAL].x,
});

function scoreOutcome(
  { goals, ball, ballSpeed, place }: PlanOutcome,
  sight: FieldObservation,
  target: number,
): number {
  return (
    2000 * goals +
    (ball - sight.ball.x) * FORWARD +
    0.12 * ballSpeed * FORWARD -
    0.35 * Math.max(0, (place - ball) * FORWARD) -
    0.08 * Math.abs(place - target)
  );
}

/**
 * Copies only what the simulation changes; creating a new state would cost more than simulating the
 * plan.
 */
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
