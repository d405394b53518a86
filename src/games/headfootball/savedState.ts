/*
 * Decides whether an unknown value can be resumed as a football game. The shape is checked first,
 * against limits that partly depend on the game time inside the value itself. A deep copy then
 * gets an empty drill if it has none, and the rules that span several fields run on that copy. A
 * failure at either stage gives null, so the caller gets a complete state or nothing.
 */
import {
  between,
  exactly,
  fields,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
  recordOf,
  where,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { RIVAL_PROFILES, RIVAL_TACTICS } from "./brain";
import { FOOTBALL_CUES, FOOTBALL_FIELD, FOOTBALL_TUNING, PLAYER_EDGE } from "./field";
import {
  FOOTBALL_CHARACTERS,
  FOOTBALL_DRILLS,
  FOOTBALL_PHASES,
  type FootballDrill,
  type FootballPhase,
  type FootballState,
  KICKOFF_REASONS,
  WINNING_GOALS,
} from "./state";

const { width: WIDTH, floor: FLOOR } = FOOTBALL_FIELD;
const TUNING = FOOTBALL_TUNING;
/** Limiting the ball's speed leaves rounding errors. */
const ROUNDING = 1e-6;
const TOP_SPEED = TUNING.ballSpeed + ROUNDING;

/**
 * The comeback passes through the match phases, while the other two drills stay in practice.
 * "ready" is missing from the lists because the session clears the drill when it goes there.
 */
const DRILL_PHASES: Readonly<Record<FootballDrill, readonly FootballPhase[]>> = {
  comeback: ["kickoff", "playing", "goal", "result"],
  header: ["practice"],
  volley: ["practice"],
};

/** Returns a copy of the saved game, or null if the rules can't produce it. */
export function readFootballState(value: unknown): FootballState | null {
  // The order matters: the time is read once `isTimed` has accepted it, and `stateAt` derives the
  // rival's limits from it.
  if (!isTimed(value) || !stateAt(value.time)(value)) return null;
  // Older saves have no drills.
  const state = { ...structuredClone(value), drill: value.drill ?? null };
  return isPossible(state) ? state : null;
}

const isTally = integer(0, 1_000_000_000);
const isSpeed = between(-TOP_SPEED, TOP_SPEED);
const isSide = oneOf(-1, 1);

const isTimed = fields({ time: between(0, 1e10) });

/**
 * Both components can be in range while the ball is too fast: with 0.8 of the top speed in x and
 * in y, the total is about 1.13 times the limit.
 */
const isBall = where(
  exactly({
    x: between(0, WIDTH),
    y: between(0, FLOOR),
    vx: isSpeed,
    vy: isSpeed,
    spin: between(-1e12, 1e12),
  }),
  ({ vx, vy }) => Math.hypot(vx, vy) <= TOP_SPEED,
);

const BODY = {
  x: between(PLAYER_EDGE, WIDTH - PLAYER_EDGE),
  y: between(234, FLOOR),
  vx: between(-TUNING.speed, TUNING.speed),
  vy: between(-TUNING.jump, 500),
  facing: isSide,
};

const isPlayer = where(
  exactly({
    ...BODY,
    ground: between(0, TUNING.forgiveness),
    buffer: between(0, TUNING.forgiveness),
    charge: between(0, TUNING.charge),
    cooldown: between(0, TUNING.cooldown),
    swing: between(0, TUNING.swing),
    charging: isFlag,
    input: exactly({ left: isFlag, right: isFlag, jump: isFlag, kick: isFlag }),
  }),
  ({ charging, charge }) => charging || charge === 0,
);

const areRecords = where(
  exactly({
    matches: isTally,
    wins: isTally,
    streak: isTally,
    bestStreak: isTally,
    bestMargin: integer(0, WINNING_GOALS),
  }),
  ({ matches, wins, streak, bestStreak }) =>
    wins <= matches && streak <= bestStreak && bestStreak <= wins,
);

/** Validates the rival's memory at this game time. */
function brainAt(time: number) {
  const isPast = between(0, time);
  // At 10 seconds, a sight may date from 7.9 to 10. Early in a game the lower limit stays at 0.
  const isSight = exactly({
    at: between(Math.max(0, time - 2.1), time),
    ball: isBall,
    players: listOf(exactly(BODY), 2),
  });
  // `next` may lie a whole reaction ahead, up to 0.35, because a kick-off delays the next decision
  // by that much. The sights must be in order of time, since the rival searches them from the
  // newest backwards and takes the first that is old enough.
  return exactly({
    rng: integer(0, 2 ** 32 - 1),
    next: between(0, time + 0.35),
    release: between(0, time + 0.51),
    pressedAt: isPast,
    facing: isSide,
    reaction: between(0.18, 0.35),
    tactic: oneOf(...RIVAL_TACTICS),
    target: between(46, 314),
    observations: where(listOf(isSight, 0, 12), (sights) =>
      sights.every(({ at }, index) => at >= (sights[index - 1]?.at ?? 0)),
    ),
    observedAt: isPast,
    decisions: isTally,
    commitUntil: between(0, time + 0.63),
    moving: oneOf(-1, 0, 1),
  });
}

/**
 * Unknown fields are refused, so a new field of the state must be added here too, as optional if
 * older saves lack it.
 */
function stateAt(time: number) {
  return exactly({
    schema: oneOf(1),
    time: oneOf(time),
    phase: oneOf(...FOOTBALL_PHASES),
    kickoffReason: oneOf(...KICKOFF_REASONS),
    pinX: between(0, WIDTH),
    pinY: between(0, FLOOR),
    character: oneOf(...FOOTBALL_CHARACTERS),
    arena: integer(0, 2),
    profile: oneOf(...RIVAL_PROFILES),
    seed: integer(1, 2 ** 32 - 1),
    phaseTime: between(0, time + 1),
    players: listOf(isPlayer, 2),
    ball: isBall,
    scoreline: listOf(isTally, 2),
    scorer: oneOf(null, 0, 1),
    resultCommitted: isFlag,
    records: areRecords,
    tutorialDone: isFlag,
    tutorialStep: integer(0, 4),
    tutorialOrigin: between(PLAYER_EDGE, WIDTH - PLAYER_EDGE),
    brain: brainAt(time),
    cues: recordOf(FOOTBALL_CUES, isTally),
    contactUntil: between(0, time + 0.11),
    stuck: between(0, 8.1),
    recoveries: isTally,
    kicks: listOf(isCount, 2),
    misses: listOf(isCount, 2),
    drill: optional(nullOr(oneOf(...FOOTBALL_DRILLS))),
  });
}

/** Checks that the fields are consistent with each other. */
function isPossible(state: FootballState): boolean {
  const { phase, drill, scoreline, scorer, records, resultCommitted, kicks, misses } = state;
  if (drill && !DRILL_PHASES[drill].includes(phase)) return false;
  if (misses.some((count, index) => count > kicks[index]!)) return false;
  if (phase !== "result") {
    // Practice is exempt from the score limit. In the other unfinished phases 4:4 passes, but a
    // side with 5 goals should already have led to a result.
    const isOpen = phase === "practice" || Math.max(...scoreline) < WINNING_GOALS;
    const hasScored = phase !== "goal" || (scorer !== null && scoreline[scorer] > 0);
    return !resultCommitted && isOpen && hasScored;
  }
  const isWon = scorer !== null && scoreline[scorer] === WINNING_GOALS;
  if (!resultCommitted || !isWon || scoreline[scorer === 0 ? 1 : 0] >= WINNING_GOALS) return false;
  // The comeback leaves the records alone, so they say nothing about its result.
  if (drill === "comeback") return true;
  const { matches, wins, streak, bestMargin } = records;
  if (scorer === 1) return matches > 0 && streak === 0;
  // A win by 5:2 needs a best margin of at least 3, as the records already include this match.
  return wins > 0 && streak > 0 && bestMargin >= WINNING_GOALS - scoreline[1];
}
