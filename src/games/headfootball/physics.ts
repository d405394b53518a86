import { clamp } from "@/core/numbers";
import { capBallSpeed, countCue, hitSomething, moveBall } from "./ball";
import { createRivalBrain } from "./brain";
import {
  FOOTBALL_FIELD,
  FOOTBALL_TUNING,
  type FootballControl,
  kickoffPlayers,
  newInput,
  PLAYER_EDGE,
  restingBall,
  STRONG_CHARGE,
} from "./field";
import { type FootballState, WINNING_GOALS } from "./state";

/**
 * Controls the second player. Its plans are simulated with the same `stepFootball`, without a
 * driver.
 */
export interface RivalDriver {
  play(state: FootballState): void;
  /** Called during the kick-off, while nobody can move. */
  watch(state: FootballState): void;
  /** Called when play starts. */
  begin(state: FootballState): void;
}

const MAX_STEP = 1 / 120 + 1e-9;
const KICKOFF_SECONDS = 0.65;
const GOAL_SECONDS = 0.85;
const MEMORY_SECONDS = 2;
const PIN = { reach: 26, seconds: 8 };
/** Balls further away can't be kicked. */
const FOOT_REACH = 47;
const DROP_HEIGHT = 250;
const { width: WIDTH, floor: FLOOR, ballRadius: RADIUS, goalTop: GOAL_TOP } = FOOTBALL_FIELD;
const UNDER_BAR = GOAL_TOP + 3;

export const isLive = ({ phase }: FootballState) =>
  phase === "playing" || phase === "practice" || phase === "tutorial";
const isAlone = ({ phase }: FootballState) => phase === "practice" || phase === "tutorial";

/** Must stay fast: the rival's planning calls this thousands of times per second. */
export function stepFootball(
  state: FootballState,
  seconds: number,
  rival: RivalDriver | null = null,
): void {
  const isFrozen = state.phase === "ready" || state.phase === "result";
  if (isFrozen || !(seconds > 0 && seconds <= MAX_STEP)) return;
  if (state.phase === "playing") rival?.play(state);
  state.time += seconds;
  state.phaseTime += seconds;
  const { observations } = state.brain;
  while (observations.length > 0 && observations[0]!.at < state.time - MEMORY_SECONDS) {
    observations.shift();
  }
  if (state.phase === "kickoff") waitForKickoff(state, seconds, rival);
  else if (state.phase === "goal") {
    if (state.phaseTime < GOAL_SECONDS) return;
    resetForKickoff(state);
    enter(state, "kickoff");
  } else {
    play(state, seconds / FOOTBALL_TUNING.substeps);
    if (state.phase === "tutorial") updateTutorial(state);
    freeStuckBall(state, seconds);
  }
}

function enter(state: FootballState, phase: FootballState["phase"]): void {
  state.phase = phase;
  state.phaseTime = 0;
}

function waitForKickoff(state: FootballState, seconds: number, rival: RivalDriver | null): void {
  rival?.watch(state);
  for (const player of state.players) {
    if (!player.input.jump) player.buffer = Math.max(0, player.buffer - seconds);
  }
  if (state.phaseTime < KICKOFF_SECONDS) return;
  enter(state, "playing");
  rival?.begin(state);
}

function play(state: FootballState, moment: number): void {
  const alone = isAlone(state);
  for (let part = 0; part < FOOTBALL_TUNING.substeps; part++) {
    movePlayer(state, 0, moment);
    if (!alone) {
      movePlayer(state, 1, moment);
      separatePlayers(state);
    }
    moveBall(state.ball, moment);
    // Repeats while there are collisions, because resolving one can cause another.
    for (let pass = 0; pass < 3 && hitSomething(state, alone); pass++);
    if (crossLine(state)) return;
  }
}

/**
 * It is a goal if the whole ball is behind the line and below the bar. Returns whether a goal was
 * scored.
 */
function crossLine(state: FootballState): boolean {
  const { ball } = state;
  const isHigh = ball.y - RADIUS < UNDER_BAR;
  const isOutside = ball.x < RADIUS || ball.x > WIDTH - RADIUS;
  // In the tutorial, walls close the goals.
  const isWall = isHigh || state.phase === "tutorial";
  if (isOutside && isWall) {
    ball.x = clamp(ball.x, RADIUS, WIDTH - RADIUS);
    ball.vx *= -0.78;
  }
  if (!isWall && ball.y + RADIUS <= FLOOR + 0.001) {
    const isInLeft = ball.x + RADIUS < FOOTBALL_FIELD.goalLeft;
    if (isInLeft || ball.x - RADIUS > FOOTBALL_FIELD.goalRight) {
      scoreGoal(state, isInLeft ? 1 : 0);
      return true;
    }
  }
  ball.x = clamp(ball.x, RADIUS, WIDTH - RADIUS);
  capBallSpeed(ball);
  return false;
}

export function setControl(
  state: FootballState,
  index: 0 | 1,
  control: FootballControl,
  isHeld: boolean,
): void {
  const player = state.players[index];
  const live = isLive(state);
  if (!(live || state.phase === "kickoff") || player.input[control] === isHeld) return;
  player.input[control] = isHeld;
  if (control === "jump" && isHeld) player.buffer = FOOTBALL_TUNING.forgiveness;
  if (control !== "kick") return;
  if (isHeld) {
    if (player.cooldown === 0) player.charging = true;
    player.charge = 0;
  } else if (player.charging) {
    if (live) kickBall(state, index);
    player.charging = false;
    player.charge = 0;
  }
}

function kickBall(state: FootballState, index: 0 | 1): void {
  const { ball, players } = state;
  const player = players[index];
  const { x, y, vx, vy, facing } = player;
  if (player.cooldown > 0) return;
  const charge = clamp(player.charge / FOOTBALL_TUNING.charge, 0, 1);
  player.cooldown = FOOTBALL_TUNING.cooldown;
  player.swing = FOOTBALL_TUNING.swing;
  state.kicks[index] += 1;
  const [aside, above] = [ball.x - (x + 22 * facing), ball.y - (y - 15)];
  const isHit = aside * aside + above * above <= 625 && (ball.x - x) * facing >= -3;
  if (!isHit) {
    state.misses[index] += 1;
    countCue(state, "whiff");
    return;
  }
  ball.vx = facing * (305 - 25 * charge) + 0.15 * vx;
  ball.vy = -230 - 200 * charge + 0.2 * Math.min(0, vy);
  capBallSpeed(ball);
  countCue(state, charge > STRONG_CHARGE ? "charged" : "kick");
  if (state.phase !== "tutorial" || index === 1) return;
  if (state.tutorialStep === 2 && charge < STRONG_CHARGE) state.tutorialStep = 3;
  else if (state.tutorialStep === 3 && charge >= STRONG_CHARGE) {
    state.tutorialStep = 4;
    state.tutorialDone = true;
  }
}

function movePlayer(state: FootballState, index: 0 | 1, moment: number): void {
  const { speed, acceleration, braking, airControl, gravity, jump, forgiveness, charge } =
    FOOTBALL_TUNING;
  const player = state.players[index];
  const { left, right } = player.input;
  const isDown = player.y >= FLOOR - 0.01;
  player.ground = isDown ? forgiveness : Math.max(0, player.ground - moment);
  if (player.buffer > 0 && player.ground > 0) {
    player.vy = -jump;
    player.buffer = 0;
    player.ground = 0;
    countCue(state, "jump");
    if (index === 0 && state.phase === "tutorial" && state.tutorialStep === 1) {
      state.tutorialStep = 2;
    }
  }
  player.buffer = Math.max(0, player.buffer - moment);
  if (left === right) {
    const loss = (isDown ? braking : braking / 4) * moment;
    player.vx = player.vx > 0 ? Math.max(0, player.vx - loss) : Math.min(0, player.vx + loss);
  } else {
    const direction = right ? 1 : -1;
    const gain = acceleration * moment * (isDown ? 1 : airControl);
    player.vx = clamp(player.vx + direction * gain, -speed, speed);
    player.facing = direction;
  }
  player.vy = Math.min(500, player.vy + gravity * moment);
  player.x += player.vx * moment;
  player.y += player.vy * moment;
  if (player.y >= FLOOR - 0.01) {
    if (!isDown && player.vy > 100) countCue(state, "land");
    player.y = FLOOR;
    player.vy = 0;
  }
  if (player.x < PLAYER_EDGE || player.x > WIDTH - PLAYER_EDGE) {
    player.x = clamp(player.x, PLAYER_EDGE, WIDTH - PLAYER_EDGE);
    player.vx = 0;
  }
  player.cooldown = Math.max(0, player.cooldown - moment);
  player.swing = Math.max(0, player.swing - moment);
  if (player.charging) player.charge = Math.min(charge, player.charge + moment);
}

/** Pushes players apart, unless one jumps high enough to clear the other. */
function separatePlayers({ players: [person, rival] }: FootballState): void {
  const apart = rival.x - person.x;
  const above = Math.abs(person.y - rival.y);
  if (above >= 71 || Math.abs(apart) >= 62) return;
  const reach = Math.max(
    0,
    1600 - above * above,
    1024 - (above - 23) ** 2,
    1024 - (above - 39) ** 2,
    576 - (above - 16) ** 2,
  );
  const least = Math.sqrt(reach) + 22 * Math.max(0, 1 - above / 12);
  if (Math.abs(apart) >= least) return;
  const side = apart < 0 ? -1 : 1;
  const half = (side * (least - Math.abs(apart))) / 2;
  person.x = clamp(person.x - half, PLAYER_EDGE, WIDTH - PLAYER_EDGE);
  rival.x = clamp(rival.x + half, PLAYER_EDGE, WIDTH - PLAYER_EDGE);
  if (person.vx * side > 0) person.vx = 0;
  if (rival.vx * side < 0) rival.vx = 0;
}

export function scoreGoal(state: FootballState, scorer: 0 | 1): void {
  if (state.phase !== "playing" && state.phase !== "practice") return;
  state.scoreline[scorer] += 1;
  state.scorer = scorer;
  clearInputs(state);
  countCue(state, "goal");
  if (state.phase === "practice") {
    state.phaseTime = 0;
    resetForKickoff(state);
    placeDrillBall(state);
  } else if (state.scoreline[scorer] < WINNING_GOALS) enter(state, "goal");
  else {
    enter(state, "result");
    endMatch(state, scorer);
  }
}

function endMatch(state: FootballState, scorer: 0 | 1): void {
  if (state.resultCommitted) return;
  state.resultCommitted = true;
  countCue(state, scorer === 0 ? "win" : "lose");
  if (state.drill === "comeback") return;
  const { records, scoreline } = state;
  records.matches += 1;
  if (scorer === 1) {
    records.streak = 0;
    return;
  }
  records.wins += 1;
  records.streak += 1;
  records.bestStreak = Math.max(records.bestStreak, records.streak);
  records.bestMargin = Math.max(records.bestMargin, WINNING_GOALS - scoreline[1]);
}

/**
 * The tutorial: move, jump, kick, kick hard. When a shot has landed or the ball is out of reach, a
 * new ball drops at the player's feet for another try.
 */
function updateTutorial(state: FootballState): void {
  const { ball, players, tutorialOrigin, stuck } = state;
  const [{ x, facing, cooldown }] = players;
  if (state.tutorialStep === 0 && Math.abs(x - tutorialOrigin) > 24) state.tutorialStep = 1;
  // The ball can also get stuck on a crossbar.
  const hasLanded = ball.y > FLOOR - 2 * RADIUS || stuck > 1;
  const isAway = Math.abs(ball.x - x) > FOOT_REACH;
  if (state.tutorialStep >= 2 && cooldown === 0 && hasLanded && isAway) {
    state.ball = restingBall(clamp(x + 35 * facing, 62, 298), DROP_HEIGHT);
  }
}

function freeStuckBall(state: FootballState, seconds: number): void {
  const { x, y } = state.ball;
  const [aside, above] = [x - state.pinX, y - state.pinY];
  if (aside * aside + above * above > PIN.reach ** 2) {
    state.pinX = x;
    state.pinY = y;
    state.stuck = 0;
  } else state.stuck = Math.min(PIN.seconds + 0.1, state.stuck + seconds);
  if (state.stuck <= PIN.seconds || state.phase !== "playing") return;
  state.recoveries += 1;
  countCue(state, "recover");
  resetForKickoff(state);
  state.kickoffReason = "pin";
  enter(state, "kickoff");
}

/** Releases all controls without kicking. */
export function clearInputs(state: FootballState, onlyPerson = false): void {
  for (const player of onlyPerson ? [state.players[0]] : state.players) {
    player.input = newInput();
    player.charging = false;
    player.charge = 0;
    player.buffer = 0;
  }
  if (!onlyPerson) state.brain.release = 0;
}

export function resetForKickoff(state: FootballState): void {
  state.players = kickoffPlayers();
  state.ball = restingBall();
  state.brain = createRivalBrain(state.brain.rng, state.profile);
  state.stuck = 0;
  state.pinX = state.ball.x;
  state.pinY = state.ball.y;
  state.kickoffReason = "goal";
  state.contactUntil = 0;
}

export function placeDrillBall(state: FootballState): void {
  const { phase, drill } = state;
  if (phase !== "practice" || (drill !== "header" && drill !== "volley")) return;
  state.ball =
    drill === "header" ? restingBall(200, 90) : { ...restingBall(250, 170), vx: -50, vy: -220 };
  state.pinX = state.ball.x;
  state.pinY = state.ball.y;
}
