/*
 * Lets a bot play snooker by supplying `cueStrategy` with possible moves, a way to play them and a
 * score for the result. `candidates` settles choices and cue ball placement with a single move,
 * and offers many only when there is a shot to play. `scoreOutcome` then rates the state after a
 * move from the bot's point of view, so that scored points, fouls and the position left behind can
 * be weighed against each other.
 */
import type { BotContext, BotLevel } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { cueStrategy } from "../cue/cueStrategy";
import type { PlaceMove } from "../cue/placement";
import { aimBeside, potPlans, rateLeave, waysTo } from "../cue/planning";
import { aimOf } from "../cue/tablePhysics";
import { type BotAccuracy, plainStrike, withWavers } from "../cue/wavers";
import rules, { applySnookerMove } from "./rules";
import { cueInHandGrid, snookerSight } from "./sight";
import { putBall, snookerTable } from "./snookerTable";
import type { ChoiceMove, ShotMove, SnookerChoice, SnookerState } from "./state";

type Move = PlaceMove | ShotMove | ChoiceMove;

interface Tuning extends BotAccuracy {
  /**
   * `pots`: how many ways to pot a ball are considered. `nearest`: how many of the nearest balls
   * are considered for other shots.
   */
  pots: number;
  nearest: number;
}

const SHARED = {
  samples: [
    [0, 0.4],
    [1, 0.2],
    [2, 0.2],
    [3, 0.1],
    [4, 0.1],
  ],
  tolerance: 60,
} as const;

/**
 * Before wavers are added, a level has at most `pots` shots plus six for each of the `nearest`
 * balls: 3 + 6 = 9 for easy, 10 + 18 = 28 for expert.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: { ...SHARED, wavers: [0, -12, 12, -31, 31], pots: 3, nearest: 1, averaged: 3 },
  medium: { ...SHARED, wavers: [0, -7, 7, -18, 18], pots: 6, nearest: 2, averaged: 5 },
  expert: { ...SHARED, wavers: [0, -3, 3, -8, 8], pots: 10, nearest: 3, averaged: 8 },
};

const DIRECT_POWER = 50;
const KICK_POWER = 58;
const THIN_POWERS = [30, 44];
/** Thin shots aim this far beside the ball's centre, in ball diameters. */
const THIN_SIDE = 0.75;
const PLACES = 15;

const WIN_SCORE = 1_000_000;
const POINT = 1000;
/**
 * A penalty point weighs more than a scored one: a foul of 4 gives -6000, while 7 points give
 * 7000.
 */
const PENALTY = 1500;
const OWN_LEAVE = 250;
const RIVAL_LEAVE = 450;
const SNOOKERED = 150;

export const strategy = cueStrategy({
  rules,
  levels,
  candidates,
  play: applySnookerMove,
  rate: scoreOutcome,
});

function candidates({ state, playerId }: BotContext<SnookerState>, tuning: Tuning): Move[] {
  const { turn, phase, choices } = state;
  if (turn !== playerId) return [];
  if (phase === "choice") return [{ type: "choice", option: choiceFor(state) }];
  // This must come before the phase test, since a claim is offered during the play phase, where
  // the bot would otherwise go on to shoot.
  if (choices.includes("claim")) return [{ type: "choice", option: "claim" }];
  return phase === "place" ? [bestPlace(state)] : withWavers(strikes(state, tuning), tuning.wavers);
}

/** After a foul, accepts the position, unless repeating the missed shot promises more. */
function choiceFor({ choices, misses, fullMisses }: SnookerState): SnookerChoice {
  // Exactly one full miss leads to accepting. So 3 misses with no full one restore the position, 2
  // misses with one full one don't, and 2 full ones do again.
  const isMissAgain = fullMisses >= 2 || (misses > 0 && fullMisses === 0);
  if (choices.includes("first")) return "first";
  if (choices.includes("anywhere")) return "anywhere";
  return choices.includes("restore") && isMissAgain ? "restore" : "accept";
}

/** Tries some of the allowed places, and returns the one with the easiest pot. */
function bestPlace({ balls, hand, targets }: SnookerState): PlaceMove {
  const { count, at } = cueInHandGrid(balls, hand);
  // The first place is the fallback if no sampled place offers a pot.
  let best = at(0);
  let least = Number.POSITIVE_INFINITY;
  for (let sample = 0; sample < PLACES; sample += 1) {
    // Spreads the samples evenly and includes both ends of the grid: with 29 places, the indexes
    // are 0, 2, 4 and so on up to 28.
    const place = at(Math.floor(((count - 1) * sample) / (PLACES - 1)));
    const placed = putBall(balls, [0, place.x, place.y]);
    const [plan] = potPlans(snookerTable, placed, targets);
    if (!plan || plan.cost >= least) continue;
    least = plan.cost;
    best = place;
  }
  return best;
}

/**
 * The set removes duplicates, because with a colour on, the targets and the nominations are the
 * same balls.
 */
const wantedIn = ({ targets, nominations }: SnookerState) => [
  ...new Set([...targets, ...nominations]),
];

/** Ways to pot a ball, and shots that only hit the nearest ones: full, thin and off a cushion. */
function strikes(state: SnookerState, { pots, nearest }: Tuning): ShotMove[] {
  const { balls, nominations } = state;
  const wanted = wantedIn(state);
  // The cue ball must be on the table here. `candidates` gets this far only in the play phase,
  // when it is no longer in hand.
  const cue = balls.find(([id]) => id === 0)!;
  const x = cue[1];
  const strikeAt = (id: number, aim: number, power: number): ShotMove => ({
    type: "shot",
    ...plainStrike(aim, power),
    nominate: nominations.includes(id) ? id : null,
  });
  const plans = potPlans(snookerTable, balls, wanted).slice(0, pots);
  const { radius, width } = snookerTable;
  // Mirrors a target in the side cushion nearer to the cue ball, at the line its centre can reach.
  // In the left half, with x 10000, dx 5000 and radius 530, the image lies at 1060 - 15000 =
  // -13940, so the kick shot aims -23940 sideways.
  const mirror = 2 * (x < width / 2 ? radius : width - radius);
  return [
    ...plans.map(({ target, aim, power }) => strikeAt(target, aim, power)),
    ...waysTo(balls, wanted, cue)
      .slice(0, nearest)
      .flatMap((way) => {
        const { id, dx, dy } = way;
        const thin = [-THIN_SIDE, THIN_SIDE].map((side) => aimBeside(snookerTable, way, side));
        return [
          strikeAt(id, aimOf(dx, dy), DIRECT_POWER),
          strikeAt(id, aimOf(mirror - dx - 2 * x, dy), KICK_POWER),
          ...thin.flatMap((aim) => THIN_POWERS.map((power) => strikeAt(id, aim, power))),
        ];
      }),
  ];
}

function scoreOutcome(after: SnookerState, player: PlayerId): number {
  const { winner, lastShot, phase, balls, targets, turn } = after;
  if (winner !== null) return winner === player ? WIN_SCORE : -WIN_SCORE;
  const { points, penalty } = lastShot!;
  const base = points * POINT - penalty * PENALTY;
  // A function, so that the leave is rated only for outcomes that use it.
  const leave = () => rateLeave(snookerTable, balls, wantedIn(after));
  const white = balls.find(([id]) => id === 0);
  // After a foul, during a choice or without a cue ball, the position left isn't rated.
  if (penalty > 0 || phase === "choice" || !white) return base;
  if (turn === player) return base + OWN_LEAVE * leave();
  // Without targets `snookerSight` reports a snooker, so the length test keeps an empty list from
  // earning the bonus.
  const isHidden = targets.length > 0 && snookerSight(balls, targets, white[1], white[2]).snookered;
  return base - RIVAL_LEAVE * leave() + (isHidden ? SNOOKERED : 0);
}
