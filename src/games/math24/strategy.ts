/*
 * Plays math24 for a bot by trying every answer code on the hand and scoring the correct ones by
 * how natural they look. The number of solutions gives a hardness from 0 to 1, which sets both the
 * chance to pass and the thinking time. `choose` stores that result in `context.analysis`, so it
 * must run before `effort` and `thinkMs` have anything to report.
 */
import { entriesOf, fields, isFlag, listOf, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { firstAction } from "@/runtime/bots/canonicalJson";
import { forLevel } from "@/runtime/bots/levels";
import { pickPlausible } from "@/runtime/bots/plausible";
import type { BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  decodeProgram,
  evaluateTokens,
  type Fraction,
  type Hand,
  isSolution,
  PROGRAM_COUNT,
} from "./arithmetic";
import { isHand } from "./hands";
import type { Math24State } from "./rules";

type Submit = { type: "pass"; round: number } | { type: "answer"; round: number; program: number };

type View = Pick<Math24State, "players" | "phase" | "round" | "numbers" | "submitted" | "scores">;

interface Tuning {
  /** The chance to pass is `base + scale * hardness ** power`. */
  giveUp: { base: number; scale: number; power: number };
  /**
   * `base + span * hardness ** curve`, before the random factor. At the easy level, hardness 0.5
   * gives about 21,000 ms.
   */
  answerMs: { base: number; span: number; curve: number };
  /**
   * Grows evenly with the hardness, unlike the time for an answer.
   */
  passMs: { base: number; span: number };
  /** Random factor on the thinking time. */
  spread: { low: number; width: number };
  /**
   * Applied after the random factor: the longest easy pass would be 34,000 * 1.3 = 44,200 ms and
   * is cut to 38,000.
   */
  ceilingMs: number;
}

/**
 * A higher power keeps the chance to pass low until a hand is really hard. At hardness 0.5 it is
 * 0.23 for easy, 0.09 for medium and 0.02 for expert; at 1 it is 0.68, 0.48 and 0.16.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    giveUp: { base: 0.08, scale: 0.6, power: 2 },
    answerMs: { base: 7000, span: 30_000, curve: 1.1 },
    passMs: { base: 24_000, span: 10_000 },
    spread: { low: 0.8, width: 0.5 },
    ceilingMs: 38_000,
  },
  medium: {
    giveUp: { base: 0.03, scale: 0.45, power: 3 },
    answerMs: { base: 4500, span: 24_000, curve: 1.2 },
    passMs: { base: 22_000, span: 10_000 },
    spread: { low: 0.8, width: 0.45 },
    ceilingMs: 38_000,
  },
  expert: {
    giveUp: { base: 0.01, scale: 0.15, power: 4 },
    answerMs: { base: 3000, span: 15_000, curve: 1.2 },
    passMs: { base: 15_000, span: 8000 },
    spread: { low: 0.85, width: 0.35 },
    ceilingMs: 30_000,
  },
};

/** Results of `choose` that `effort` and `thinkMs` reuse. */
interface Analysis {
  /** From 0 to 1. */
  hardness: number;
  /**
   * Kept because a pass and an answer take their thinking time from different settings.
   */
  passes: boolean;
}
/** Finds all solutions, then passes or delays its answer as often as a human player would. */
export const strategy: BotStrategy<View, Submit, Analysis> = {
  gameId: "math24",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  // Offers every code, right or wrong, without looking at the hand. Finding the correct ones is
  // left to `choose`, where the budget limits the work.
  actions({ state, playerId }) {
    const { phase, players, submitted, round } = state;
    if (phase === FINISHED_PHASE || !players.includes(playerId) || submitted[playerId]) return [];
    const answers = Array.from(
      { length: PROGRAM_COUNT },
      (_, program) => ({ type: "answer", round, program }) as const,
    );
    return [{ type: "pass", round }, ...answers];
  },

  choose(context, actions, budget) {
    const { numbers } = context.state;
    // Looks up actions by code, so an answer missing from `actions` can't be chosen again.
    const offered = new Map(
      actions.flatMap((action) => (action.type === "answer" ? [[action.program, action]] : [])),
    );
    const candidates: { candidate: Submit; score: number }[] = [];
    let whole = 0;
    // An exhausted budget ends the search but keeps the solutions found so far. The hardness then
    // rests on those alone, and a hand may seem harder than it is.
    for (let code = 0; code < PROGRAM_COUNT && !budget.spend() && !budget.expired(); code++) {
      const action = offered.get(code);
      if (!action || !isSolution(numbers, code)) continue;
      const isWhole = isWholeRoute(numbers, code);
      if (isWhole) whole += 1;
      candidates.push({ candidate: action, score: naturalness(code, isWhole) });
    }
    const hardness = handHardness(candidates.length, whole);
    const { base, scale, power } = forLevel(levels, context).giveUp;
    // Without a solution there is nothing to submit, so it passes without drawing a random number.
    const passes = candidates.length === 0 || budget.random() < base + scale * hardness ** power;
    // Stored before either return, because `thinkMs` needs it for passes and answers alike.
    context.analysis = { hardness, passes };
    if (!passes) return pickPlausible(candidates, budget.random, { tolerance: 1 });
    // The fallback covers a list of actions that has no pass.
    return actions.find(({ type }) => type === "pass") ?? firstAction(actions);
  },

  effort: (context) => context.analysis?.hardness,

  thinkMs(context, _actions, _chosen, random) {
    const analysis = context.analysis;
    if (!analysis) return undefined;
    const { hardness, passes } = analysis;
    const { answerMs, passMs, spread, ceilingMs } = forLevel(levels, context);
    const usual = passes
      ? passMs.base + passMs.span * hardness
      : answerMs.base + answerMs.span * hardness ** answerMs.curve;
    return Math.min(ceilingMs, usual * (spread.low + random() * spread.width));
  },

  assess({ state, playerId }) {
    const { phase, players, scores } = state;
    const rival = players.find((player) => player !== playerId);
    if (phase === FINISHED_PHASE || rival === undefined) return null;
    // The lead in points, divided by 9: three points ahead gives 0.33, and nine or more give 1.
    return { standing: clamp((scores[playerId]! - scores[rival]!) / 9, -1, 1) };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  phase: oneOf("solve", FINISHED_PHASE),
  round: isCount,
  numbers: isHand,
  submitted: entriesOf(isFlag),
  scores: entriesOf(isCount),
});

/** True if every intermediate value is a whole number of at least zero. */
function isWholeRoute(hand: Hand, code: number): boolean {
  // Expects fractions in lowest terms, since 4/2 would not count as whole.
  const isWhole = ([numerator, denominator]: Fraction) => denominator === 1 && numerator >= 0;
  return evaluateTokens(hand, decodeProgram(code), (...step) => isWhole(step[3])) !== null;
}

/**
 * Estimates how hard the hand is, from 0 to 1. `whole` counts the solutions without fractions or
 * negative values, which people find first.
 */
export function handHardness(solutions: number, whole: number): number {
  if (solutions === 0) return 1;
  // Only routes through fractions or negative values: 4 solutions give 0.925, and 16 or more give
  // 0.85. This stays above the 0.8 limit for hands with a whole route.
  if (whole === 0) return Math.min(1, 0.85 + 0.1 * (1 - Math.min(1, solutions / 16)));
  // Falls with the logarithm, so the first few solutions matter most: 1 gives 0.8 after clamping,
  // 13 give about 0.5, and 200 or more give 0.
  return clamp(1 - Math.log(1 + whole) / Math.log(201), 0, 0.8);
}

/** Prefers solutions that people find first: many additions and multiplications, few divisions. */
function naturalness(code: number, isWhole: boolean): number {
  const tokens = decodeProgram(code);
  const count = (...operators: readonly unknown[]) =>
    tokens.filter((token) => operators.includes(token)).length;
  // 1 * 2 * 3 * 4 scores 3 + 3 * 0.4 = 4.2, while 6 / (1 - 3 / 4) scores -1.2. Subtractions count
  // neither way.
  return (isWhole ? 3 : 0) + 0.4 * count("+", "*") - 0.6 * count("/");
}
