/*
 * Chooses the bot's moves by trying them out. `candidates` proposes a few placements or strikes,
 * the real rules simulate them, and `scoreOutcome` rates the resulting states for the bot. While a
 * rack is still to be broken, `chooseBreak` runs this itself; after that the shared cue strategy
 * does, with the tuning of the bot's level. Moves must satisfy the rules' checks, above all that a
 * pocket is called only for the eight.
 */
import { pickPlausible, type ScoredCandidate } from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { firstLegalAction } from "@/runtime/rules/legalActions";
import type { PlayerId } from "@/runtime/rules/state";
import { cueStrategy } from "../cue/cueStrategy";
import type { PlaceMove } from "../cue/placement";
import { aimBeside, pathBlocked, potPlans, rateLeave, waysTo } from "../cue/planning";
import { aimOf, type BallPosition } from "../cue/tablePhysics";
import { type BotAccuracy, plainStrike, withWavers } from "../cue/wavers";
import { isOnEight } from "./judgement";
import { poolPlacementLegal, poolTable } from "./poolTable";
import rules, { applyPoolMove } from "./rules";
import type { PoolState, ShotMove } from "./state";

type Move = PlaceMove | ShotMove;

interface Tuning extends BotAccuracy {
  /** How many ways to pot a ball are considered. */
  pots: number;
  safeties: boolean;
}

/**
 * At each level the second numbers in `samples` add up to 1, for expert 0.4 + 4 * 0.15.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    wavers: [0, 27, -27, 58, -58, 100, -100],
    samples: [
      [0, 0.5],
      [3, 0.25],
      [4, 0.25],
    ],
    pots: 3,
    safeties: false,
    averaged: 3,
    tolerance: 2,
  },
  medium: {
    wavers: [0, 12, -12, 26, -26, 45, -45],
    samples: [
      [0, 0.5],
      [3, 0.25],
      [4, 0.25],
    ],
    pots: 6,
    safeties: true,
    averaged: 6,
    tolerance: 0.6,
  },
  expert: {
    wavers: [0, 5, -5, 11, -11, 19, -19],
    samples: [
      [0, 0.4],
      [1, 0.15],
      [2, 0.15],
      [3, 0.15],
      [4, 0.15],
    ],
    pots: 10,
    safeties: true,
    averaged: 10,
    tolerance: 0.6,
  },
};

/**
 * Spots that aren't legal are dropped silently by `candidates`, so new ones must lie behind the
 * head string and clear of the balls.
 */
const BREAK_SPOTS = [
  [11400, 55000],
  [14700, 55000],
  [18000, 55000],
  [21300, 55000],
  [24600, 55000],
  [18000, 58000],
] as const;
/**
 * With the two offsets below, which are played at full power, this makes five strikes for a break.
 */
const BREAK_POWERS = [86, 93, 100];
const BREAK_AIM_OFFSETS = [-24, 24];
const BREAK_TOLERANCE = 1.5;

/** How far behind its target the cue ball is placed. */
const HAND_DISTANCE = 6000;
/**
 * Safety shots: how far beside the target's centre they aim, in ball diameters, and their powers.
 */
const SAFETY_SIDES = [-0.7, 0, 0.7];
const SAFETY_POWERS = [28, 42];
const SAFETY_TARGETS = 2;

const WIN_SCORE = 1000;
/** The weight of the next player's chance to pot a ball. */
const LEAVE = 3;

const cueBot = cueStrategy({
  rules,
  levels,
  candidates,
  play: applyPoolMove,
  rate: scoreOutcome,
});

export const strategy: BotStrategy<PoolState, Move> = {
  ...cueBot,
  // The first action is the fallback when no time was left to simulate even one, so `actions` must
  // not be empty during a break.
  choose: (context, actions, budget) =>
    context.state.breaking
      ? (chooseBreak(context, actions, budget) ?? actions[0]!)
      : cueBot.choose(context, actions, budget),
};

const strikeAt = (aim: number, power: number, pocket: number | null = null): ShotMove => ({
  type: "shot",
  ...plainStrike(aim, power),
  pocket,
});

const placeAt = ([x, y]: readonly [number, number]): PlaceMove => ({ type: "place", x, y });

function candidates({ state, playerId }: BotContext<PoolState>, tuning: Tuning): Move[] {
  const { phase, breaking, balls, targets, turn } = state;
  if (turn !== playerId) return [];
  if (phase === "place") {
    return breaking
      ? BREAK_SPOTS.filter(([x, y]) => poolPlacementLegal(balls, true, x, y)).map(placeAt)
      : placeBehindTarget(state, playerId);
  }
  const cue = balls.find(([id]) => id === 0);
  if (!cue) return [];
  if (breaking) return breakStrikes(balls, cue);
  const onEight = isOnEight(targets);
  // Each plan knows its pocket, but it is passed on only for the eight. The rules refuse a call
  // for any other ball.
  const pots = potPlans(poolTable, balls, targets)
    .slice(0, tuning.pots)
    .map(({ aim, power, pocket }) => strikeAt(aim, power, onEight ? pocket : null));
  // Safety shots call no pocket, which would make them illegal on the eight.
  const safeties = tuning.safeties && !onEight ? safetyStrikes(balls, cue, targets) : [];
  return withWavers([...pots, ...safeties], tuning.wavers);
}

/** Places the cue ball behind the target that is nearest to a free pocket. */
function placeBehindTarget(state: PoolState, player: PlayerId): PlaceMove[] {
  const { balls, targets, hand } = state;
  let best = Number.POSITIVE_INFINITY;
  let found: PlaceMove | null = null;
  for (const [id, x, y] of balls.filter(([ball]) => targets.includes(ball))) {
    for (const [px, py] of poolTable.pockets) {
      // At least 1, so that a ball right at a pocket's point doesn't lead to a division by zero.
      const way = Math.max(1, Math.hypot(px - x, py - y));
      // Skips pairs that can't beat the best one before the costlier tests for free paths.
      if (way >= best) continue;
      // Extends the line from the pocket through the ball by `HAND_DISTANCE`, rounded to hundreds.
      // A ball at x 9000, level with a pocket at x 0, gives 9000 + 6000 = 15000.
      const behind = (at: number, pocket: number) =>
        Math.round((at - (HAND_DISTANCE * (pocket - at)) / way) / 100) * 100;
      const place = placeAt([behind(x, px), behind(y, py)]);
      // The spot must be legal, and both paths must be clear: the ball's to the pocket and the cue
      // ball's to the ball.
      const isFree =
        poolPlacementLegal(balls, hand === "head", place.x, place.y) &&
        !pathBlocked(poolTable, balls, x, y, px, py, id) &&
        !pathBlocked(poolTable, balls, place.x, place.y, x, y, id);
      if (!isFree) continue;
      best = way;
      found = place;
    }
  }
  // If no ball has a free line, the bot still needs a move and takes the first legal placement.
  const place = found ?? (firstLegalAction(rules.legalActions(state, player)) as PlaceMove | null);
  return place ? [place] : [];
}

function aimAtRack(balls: readonly BallPosition[], [, x, y]: BallPosition): number {
  const [first, ...others] = balls.filter(([id]) => id !== 0);
  if (!first) return 0;
  // The cue ball breaks from the end with the larger y, so the ball with the largest y faces it.
  const foremost = others.reduce((front, ball) => (ball[2] > front[2] ? ball : front), first);
  return aimOf(foremost[1] - x, foremost[2] - y);
}

function breakStrikes(balls: readonly BallPosition[], cue: BallPosition): ShotMove[] {
  const aim = aimAtRack(balls, cue);
  return [
    ...BREAK_POWERS.map((power) => strikeAt(aim, power)),
    ...BREAK_AIM_OFFSETS.map((off) => strikeAt(aim + off, 100)),
  ];
}

/**
 * Up to two ways, three sides and two powers make at most 12 strikes, before `withWavers` is
 * applied.
 */
const safetyStrikes = (
  balls: readonly BallPosition[],
  cue: BallPosition,
  targets: readonly number[],
): ShotMove[] =>
  waysTo(balls, targets, cue)
    .slice(0, SAFETY_TARGETS)
    .flatMap((way) =>
      SAFETY_SIDES.flatMap((side) => {
        const aim = aimBeside(poolTable, way, side);
        return SAFETY_POWERS.map((power) => strikeAt(aim, power));
      }),
    );

function scoreOutcome(after: PoolState, player: PlayerId): number {
  if (after.winner !== null) return after.winner === player ? WIN_SCORE : -WIN_SCORE;
  // A function, so that the leave is rated only for the outcomes that need it. After "continue"
  // the bot shoots next and a good leave adds to the score; after "pass" it helps the opponent and
  // is subtracted. With a rating of 1 the scores are 13 and 0.
  const leave = () => LEAVE * rateLeave(poolTable, after.balls, after.targets);
  switch (after.lastShot?.next) {
    case "continue":
      return 10 + leave();
    case "pass":
      return 3 - leave();
    case "rerack":
      return -3;
    default:
      return -6;
  }
}

/**
 * Simulates each placement or break. The chosen one is played exactly, without the bot's usual
 * inaccuracy. Returns null if the time has already run out.
 */
function chooseBreak(
  { state, playerId }: BotContext<PoolState>,
  actions: readonly Move[],
  budget: BotBudget,
): Move | null {
  const scored: ScoredCandidate<Move>[] = [];
  for (const action of actions) {
    // Time is checked before each simulation and spent after it, so a budget that isn't expired at
    // the start yields at least one score.
    if (budget.expired()) break;
    let after = applyPoolMove(state, playerId, action);
    // A placement alone says little, so it is rated by a full-power break from that spot. Placing
    // keeps the turn, which lets the same player strike.
    if (action.type === "place") {
      const aim = aimAtRack(after.balls, [0, action.x, action.y]);
      after = applyPoolMove(after, playerId, strikeAt(aim, 100));
    }
    scored.push({ candidate: action, score: scoreOutcome(after, playerId) });
    if (budget.spend()) break;
  }
  if (scored.length === 0) return null;
  return pickPlausible(scored, budget.random, { tolerance: BREAK_TOLERANCE });
}
