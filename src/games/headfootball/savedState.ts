import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import { RIVAL_PROFILES, RIVAL_TACTICS } from "./brain";
import { FOOTBALL_CUES, FOOTBALL_FIELD, FOOTBALL_TUNING, newInput, PLAYER_EDGE } from "./field";
import {
  createFootballState,
  FOOTBALL_CHARACTERS,
  FOOTBALL_PHASES,
  type FootballState,
  KICKOFF_REASONS,
  WINNING_GOALS,
} from "./state";

type Saved = Record<string, unknown>;
/** What a field may hold. */
type Rule = (value: unknown) => boolean;

const BILLION = 1_000_000_000;
const { width: WIDTH, floor: FLOOR } = FOOTBALL_FIELD;
const TUNING = FOOTBALL_TUNING;
/** Speeds are cut to a limit, which leaves a last digit over. */
const ROUNDING = 1e-6;

const between =
  (low: number, high: number): Rule =>
  (value) =>
    typeof value === "number" && value >= low && value <= high;
const whole = (low = 0, high = BILLION): Rule => {
  const isWithin = between(low, high);
  return (value) => Number.isSafeInteger(value) && isWithin(value);
};
const among =
  (...known: readonly unknown[]): Rule =>
  (value) =>
    known.includes(value);
const flag: Rule = (value) => typeof value === "boolean";
const pair =
  (rule: Rule): Rule =>
  (value) =>
    Array.isArray(value) && value.length === 2 && value.every(rule);
/** Exactly these fields, each by its rule. */
const fields = (rules: Record<string, Rule>): Rule => {
  const names = Object.keys(rules);
  return (value) =>
    isRecord(value) &&
    Object.keys(value).length === names.length &&
    names.every((name) => name in value && rules[name]!(value[name]));
};
const named = (names: readonly string[], rule: Rule) =>
  fields(Object.fromEntries(names.map((name) => [name, rule])));

const speed = between(-TUNING.ballSpeed - ROUNDING, TUNING.ballSpeed + ROUNDING);
const ballFields = fields({
  x: between(0, WIDTH),
  y: between(0, FLOOR),
  vx: speed,
  vy: speed,
  spin: between(-1e12, 1e12),
});
const isBall: Rule = (value) => {
  if (!ballFields(value)) return false;
  const { vx, vy } = value as { vx: number; vy: number };
  return Math.hypot(vx, vy) <= TUNING.ballSpeed + ROUNDING;
};

const BODY = {
  x: between(PLAYER_EDGE, WIDTH - PLAYER_EDGE),
  y: between(234, FLOOR),
  vx: between(-TUNING.speed, TUNING.speed),
  vy: between(-TUNING.jump, 500),
  facing: among(-1, 1),
};
const playerFields = fields({
  ...BODY,
  ground: between(0, TUNING.forgiveness),
  buffer: between(0, TUNING.forgiveness),
  charge: between(0, TUNING.charge),
  cooldown: between(0, TUNING.cooldown),
  swing: between(0, TUNING.swing),
  charging: flag,
  input: named(Object.keys(newInput()), flag),
});
const isPlayer: Rule = (value) =>
  playerFields(value) && ((value as Saved).charging === true || (value as Saved).charge === 0);

const recordFields = named(Object.keys(createFootballState().records), whole());
const cueFields = named(FOOTBALL_CUES, whole());

function areRecords(value: unknown): boolean {
  if (!recordFields(value)) return false;
  const { matches, wins, streak, bestStreak, bestMargin } = value as FootballState["records"];
  const isOrdered = wins <= matches && streak <= bestStreak && bestStreak <= wins;
  return isOrdered && bestMargin <= WINNING_GOALS;
}

/** The rules that follow the game's time. */
function brainRule(time: number): Rule {
  const past = between(0, time);
  const isSight = fields({
    at: between(Math.max(0, time - 2.1), time),
    ball: isBall,
    players: pair(fields(BODY)),
  });
  const areSights: Rule = (value) =>
    Array.isArray(value) &&
    value.length <= 12 &&
    value.every(
      (sight, index) => isSight(sight) && (index === 0 || value[index - 1].at <= sight.at),
    );
  return fields({
    rng: whole(0, 2 ** 32 - 1),
    next: between(0, time + 0.35),
    release: between(0, time + 0.51),
    pressedAt: past,
    facing: among(-1, 1),
    reaction: between(0.18, 0.35),
    tactic: among(...RIVAL_TACTICS),
    target: between(46, 314),
    observations: areSights,
    observedAt: past,
    decisions: whole(),
    commitUntil: between(0, time + 0.63),
    moving: whole(-1, 1),
  });
}

const STATE: Record<string, Rule> = {
  schema: among(1),
  phase: among(...FOOTBALL_PHASES),
  kickoffReason: among(...KICKOFF_REASONS),
  pinX: between(0, WIDTH),
  pinY: between(0, FLOOR),
  character: among(...FOOTBALL_CHARACTERS),
  arena: whole(0, 2),
  profile: among(...RIVAL_PROFILES),
  seed: whole(1, 2 ** 32 - 1),
  time: between(0, 1e10),
  players: pair(isPlayer),
  ball: isBall,
  scorer: among(null, 0, 1),
  resultCommitted: flag,
  records: areRecords,
  tutorialDone: flag,
  tutorialStep: whole(0, 4),
  tutorialOrigin: between(PLAYER_EDGE, WIDTH - PLAYER_EDGE),
  cues: cueFields,
  stuck: between(0, 8.1),
  recoveries: whole(),
  kicks: pair(isCount),
  misses: pair(isCount),
};

export function isFootballState(value: unknown): value is FootballState {
  if (!isRecord(value) || !between(0, 1e10)(value.time)) return false;
  const time = value.time as number;
  const { drill = null, ...rest } = value;
  const isSound = fields({
    ...STATE,
    phaseTime: between(0, time + 1),
    scoreline: pair(whole(0, value.phase === "practice" ? BILLION : WINNING_GOALS)),
    contactUntil: between(0, time + 0.11),
    brain: brainRule(time),
  })(rest);
  return isSound && isPossible({ ...(rest as unknown as FootballState), drill: drill as never });
}

/** The fields agree with one another. */
function isPossible(state: FootballState): boolean {
  const { phase, drill, scoreline, scorer, records, resultCommitted, kicks, misses } = state;
  const phases: Readonly<Record<string, readonly string[]>> = {
    comeback: ["kickoff", "playing", "goal", "result"],
    header: ["practice"],
    volley: ["practice"],
  };
  if (drill !== null && !(Object.hasOwn(phases, drill) && phases[drill]!.includes(phase))) {
    return false;
  }
  if (misses.some((count, index) => count > kicks[index]!)) return false;
  const isWon = scorer !== null && scoreline[scorer] === WINNING_GOALS;
  if (phase !== "result") {
    const isOpen = phase === "practice" || Math.max(...scoreline) < WINNING_GOALS;
    const hasScored = phase !== "goal" || (scorer !== null && scoreline[scorer] > 0);
    return !resultCommitted && isOpen && hasScored;
  }
  if (!resultCommitted || !isWon || scoreline[scorer === 0 ? 1 : 0] >= WINNING_GOALS) return false;
  if (drill === "comeback") return true;
  const { matches, wins, streak, bestMargin } = records;
  if (scorer === 1) return matches > 0 && streak === 0;
  return wins > 0 && streak > 0 && bestMargin >= WINNING_GOALS - scoreline[1];
}
