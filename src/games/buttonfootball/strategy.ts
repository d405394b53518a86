/*
 * Chooses the bot's flicks. `actions` lists each candidate followed by its deviations, in blocks
 * of seven, and `choose` relies on that order to find the intended flicks and to turn its pick
 * back into an action. `rankFlicks` simulates the intended flicks within the budget and, on levels
 * with reply checks, lowers the scores of the best ones by the danger they leave behind. A goal is
 * preferred to a merely plausible flick, and the random deviation comes last. `choose` leaves the
 * score in the context, where `effort` reads it.
 */
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { FlickResult } from "./flick";
import type { FlickMove } from "./flickMoves";
import type { PitchLayout } from "./pitch";
import rules, { type ButtonFootballState } from "./rules";
import { flickCandidates, flickOf, GOAL_SCORE, playFrom, rateResult, shotsAtGoal } from "./shots";

/** A deviation from the intended flick, in heading steps and power. */
type Waver = readonly [aim: number, power: number];

interface Tuning {
  /** The possible deviations: none first, then ever larger ones. */
  wavers: readonly Waver[];
  /** For how many flicks the bot considers the opponent's reply. */
  replyChecks: number;
  /** The deviations that it also considers then, as indices of `wavers`. */
  replySlips: readonly number[];
  band: PlausibleBand;
  /** The chance to overlook all goals. */
  overlooksGoal: number;
}

/**
 * Used twice: as the wider tolerance of a slip, and in `rankFlicks` as the distance from the best
 * score at which the search ends. Changing it affects both.
 */
const SLIP_TOLERANCE = 45;
const slip = (chance: number) => ({ chance, tolerance: SLIP_TOLERANCE });

/**
 * Each list needs exactly `WAVER_COUNT` deviations with [0, 0] first, since `choose` finds the
 * intended flicks by their position.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    wavers: [
      [0, 0],
      [22, 3],
      [-22, -3],
      [44, -4],
      [-44, 4],
      [64, 6],
      [-64, -6],
    ],
    replyChecks: 0,
    replySlips: [],
    band: { tolerance: 20, slip: slip(0.12) },
    overlooksGoal: 1 / 6,
  },
  medium: {
    wavers: [
      [0, 0],
      [14, 2],
      [-14, -2],
      [28, -3],
      [-28, 3],
      [40, 4],
      [-40, -4],
    ],
    replyChecks: 2,
    replySlips: [],
    band: { tolerance: 14, slip: slip(0.08) },
    overlooksGoal: 0,
  },
  expert: {
    wavers: [
      [0, 0],
      [4, 1],
      [-4, -1],
      [8, -2],
      [-8, 2],
      [12, 2],
      [-12, -2],
    ],
    replyChecks: 8,
    replySlips: [3, 4],
    band: { tolerance: 10, slip: slip(0.04) },
    overlooksGoal: 0,
  },
};

/** Each flick is in the list of actions once for each deviation. */
const WAVER_COUNT = 7;
/**
 * The index whose aim limits the random deviation: 64 heading steps for easy, 40 for medium and 12
 * for expert.
 */
const FARTHEST_WAVER = 5;

const THREAT_POWER = 90;
const THREAT_BASE = 300;
const THREAT_STEP = 40;
const MAX_THREATS = 5;

/** The score of the chosen flick. */
type Analysis = number;
type Context = BotContext<ButtonFootballState, Analysis>;

/** The bot simulates all flicks worth considering, then the opponent's possible replies. */
export const strategy: BotStrategy<ButtonFootballState, FlickMove, Analysis> = {
  gameId: rules.gameId,
  levels,
  readState: rules.readState,
  actionDomain: ({ state, playerId }) => rules.legalActions(state, playerId),

  actions(context) {
    const { state, playerId } = context;
    // Out of turn there is nothing to play.
    if (state.turn !== playerId) return [];
    const { wavers } = forLevel(levels, context);
    return flickCandidates(state.bodies, sideOf(context)).flatMap(({ move }) =>
      wavers.map(([aim, power]) => flickOf(move.piece, move.aim + aim, move.power + power)),
    );
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    // Indices 0, 7, 14 and so on hold the flicks without deviation.
    const flicks = actions.filter((_, index) => index % WAVER_COUNT === 0);
    const ranked = rankFlicks(context.state.bodies, sideOf(context), flicks, budget, tuning);
    if (ranked.length === 0) return actions[0]!;
    const overlooks = rollChance(budget.random, tuning.overlooksGoal);
    // Takes the first goal in the order of the candidates, even if a later one has a higher score.
    const goal = overlooks ? undefined : ranked.find(({ score }) => score >= GOAL_SCORE);
    const chosen =
      goal?.candidate ?? pickPlausible(worthPlaying(ranked, overlooks), budget.random, tuning.band);
    context.analysis = ranked.find(({ candidate }) => candidate === chosen)!.score;
    // With flick 3 chosen and deviation 2, this plays action 7 * 3 + 2 = 23.
    return actions[WAVER_COUNT * chosen + waverFrom(tuning.wavers, budget)] ?? flicks[chosen]!;
  },

  // Before a choice there is no score, which gives the middle value. A goal takes the least
  // effort.
  effort: ({ analysis }) => (analysis === undefined ? 0.5 : analysis >= GOAL_SCORE ? 0.35 : 0.6),
};

const sideOf = ({ state, playerId }: Context) => state.players.indexOf(playerId);

/** Removes overlooked goals and own goals, unless nothing else is left. */
function worthPlaying(ranked: ScoredCandidate<number>[], overlooks: boolean) {
  const without = (
    list: ScoredCandidate<number>[],
    isOut: (each: ScoredCandidate<number>) => boolean,
  ) => {
    // An empty rest gives the full list back, so that there is still something to pick from.
    const rest = list.filter((each) => !isOut(each));
    return rest.length > 0 ? rest : list;
  };
  const seen = overlooks ? without(ranked, ({ score }) => score >= GOAL_SCORE) : ranked;
  return without(seen, ({ score }) => score <= -GOAL_SCORE);
}

/** Picks a random deviation. Small ones are the most likely. */
function waverFrom(wavers: readonly Waver[], { random }: BotBudget): number {
  // The sum of two draws peaks in the middle. On the easy level, draws of 0.5 and 0.7 give 0.2 *
  // 64 = 12.8, which is nearer to 22 than to 0, so deviation 1 is played.
  const off = (random() + random() - 1) * wavers[FARTHEST_WAVER]![0];
  const misses = wavers.map(([aim]) => Math.abs(aim - off));
  return misses.indexOf(Math.min(...misses));
}

/** Scores of flicks, by index. Flicks that can't catch up with better ones are left out. */
function rankFlicks(
  layout: PitchLayout,
  side: number,
  flicks: readonly FlickMove[],
  budget: BotBudget,
  { replyChecks, replySlips, wavers }: Tuning,
): ScoredCandidate<number>[] {
  const rated: (ScoredCandidate<number> & { result: FlickResult })[] = [];
  for (const [candidate, flick] of flicks.entries()) {
    // The first flick is simulated even with a spent budget, so that there is a score to choose
    // by.
    if (candidate > 0 && budget.expired()) break;
    budget.spend();
    const result = playFrom(layout, side, flick);
    rated.push({ candidate, result, score: rateResult(side, result) });
  }
  if (replyChecks === 0) return rated;

  const slips = replySlips.flatMap((waver) => (wavers[waver] ? [wavers[waver]] : []));
  const answered: ScoredCandidate<number>[] = [];
  let best = Number.NEGATIVE_INFINITY;
  let checks = 0;
  // Going from the best score downwards allows the loop to stop at the first flick that is too
  // weak, as the later ones score no higher.
  for (const { candidate, result, score } of [...rated].sort((a, b) => b.score - a.score)) {
    let final = score;
    // Goals and own goals end the attack, so their scores stand without a look at replies.
    if (Math.abs(score) < GOAL_SCORE) {
      const isSpent = answered.length > 0 && budget.expired();
      // The risk only lowers a score. With a best final score of 100, a flick rated 54 before its
      // risk ends the loop, while one rated 55 is still checked.
      if (score < best - SLIP_TOLERANCE || checks === replyChecks || isSpent) break;
      checks += 1;
      final -= replyRisk(layout, side, flicks[candidate]!, result.layout, slips, budget);
    }
    answered.push({ candidate, score: final });
    best = Math.max(best, final);
  }
  // Restores the candidates' order, on which the search for the first goal depends.
  return answered.sort((one, other) => one.candidate - other.candidate);
}

/** The opponent's chances after a flick, averaged over its possible deviations. */
function replyRisk(
  layout: PitchLayout,
  side: number,
  { piece, aim, power }: FlickMove,
  after: PitchLayout,
  slips: readonly Waver[],
  budget: BotBudget,
): number {
  const rival = 1 - side;
  // Starts with the intended flick, whose result is already known, so only the deviations are
  // simulated again.
  let risk = threatScore(after, rival, budget);
  for (const [offAim, offPower] of slips) {
    budget.spend();
    const slipped = playFrom(layout, side, flickOf(piece, aim + offAim, power + offPower));
    // A deviation that scores for the bot adds no risk, but it still counts in the average. Risks
    // of 300, 340 and 0 give 640 / 3, about 213.
    if (slipped.goal === null) risk += threatScore(slipped.layout, rival, budget);
    else if (slipped.goal === rival) risk += GOAL_SCORE;
  }
  return risk / (1 + slips.length);
}

function threatScore(layout: PitchLayout, side: number, budget: BotBudget): number {
  let goals = 0;
  for (const { piece, aim } of shotsAtGoal(layout, side)) {
    budget.spend();
    if (playFrom(layout, side, flickOf(piece, aim, THREAT_POWER)).goal === side) goals += 1;
  }
  // One scoring shot gives 300, two give 340, and five or more give 460.
  return goals === 0 ? 0 : THREAT_BASE + THREAT_STEP * (Math.min(goals, MAX_THREATS) - 1);
}
