import { forLevel } from "@/runtime/bots/levels";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { aimOf } from "../cue/approach";
import type { PlaceMove } from "../cue/placement";
import { potPlans } from "../cue/planning";
import { bestStrike, type Steadiness, shake, withWavers, wrapAim } from "../cue/wavers";
import rules, { applySnookerMove } from "./rules";
import { cueInHandGrid, snookerSight } from "./sight";
import { putBall, snookerTable } from "./snookerTable";
import type { ChoiceMove, ShotMove, SnookerChoice, SnookerState } from "./state";

type Move = PlaceMove | ShotMove | ChoiceMove;

interface Tuning extends Steadiness {
  /** How many ways to pot a ball it looks at, and how many of the nearest balls it plays at otherwise. */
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

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: { ...SHARED, wavers: [0, -12, 12, -31, 31], pots: 3, nearest: 1, averaged: 3 },
  medium: { ...SHARED, wavers: [0, -7, 7, -18, 18], pots: 6, nearest: 2, averaged: 5 },
  expert: { ...SHARED, wavers: [0, -3, 3, -8, 8], pots: 10, nearest: 3, averaged: 8 },
};

const DIRECT_POWER = 50;
const KICK_POWER = 58;
const THIN_POWERS = [30, 44];
/** A thin contact is aimed so many diameters beside a ball's middle. */
const THIN_SIDE = 0.75;
const PLACES = 15;

const WIN_SCORE = 1_000_000;
const POINT = 1000;
const PENALTY = 1500;
const OWN_LEAVE = 250;
const RIVAL_LEAVE = 450;
const SNOOKERED = 150;
const LEAVE_SCALE = 90_000;

/** The bot plays its best strikes through, with the hand that it has. */
export const strategy: BotStrategy<SnookerState, Move> = {
  gameId: rules.gameId,
  levels,
  readState: rules.readState,
  actionDomain: ({ state, playerId }) => rules.legalActions(state, playerId),
  actions: (context) => candidates(context, forLevel(levels, context)),

  choose(context, actions, budget) {
    if (actions[0]!.type !== "shot") return actions[0]!;
    return chooseShot(context, actions, budget, forLevel(levels, context));
  },
};

function candidates({ state, playerId }: BotContext<SnookerState>, tuning: Tuning): Move[] {
  const { turn, phase, choices } = state;
  if (turn !== playerId) return [];
  if (phase === "choice") return [{ type: "choice", option: choiceFor(state) }];
  if (choices.includes("claim")) return [{ type: "choice", option: "claim" }];
  return phase === "place" ? [bestPlace(state)] : withWavers(strikes(state, tuning), tuning.wavers);
}

/** What it wants after a foul: the position as it lies, unless the same stroke would bring more. */
function choiceFor({ choices, misses, fullMisses }: SnookerState): SnookerChoice {
  const isMissAgain = fullMisses >= 2 || (misses > 0 && fullMisses === 0);
  if (choices.includes("first")) return "first";
  if (choices.includes("anywhere")) return "anywhere";
  return choices.includes("restore") && isMissAgain ? "restore" : "accept";
}

/** Of some places all over where the white may go, the one with the easiest pot. */
function bestPlace({ balls, hand, targets }: SnookerState): PlaceMove {
  const { count, at } = cueInHandGrid(balls, hand);
  let best = at(0);
  let least = Number.POSITIVE_INFINITY;
  for (let sample = 0; sample < PLACES; sample += 1) {
    const place = at(Math.floor(((count - 1) * sample) / (PLACES - 1)));
    const placed = putBall(balls, [0, place.x, place.y]);
    const [plan] = potPlans(snookerTable, placed, targets);
    if (!plan || plan.cost >= least) continue;
    least = plan.cost;
    best = place;
  }
  return best;
}

const wantedIn = ({ targets, nominations }: SnookerState) => [
  ...new Set([...targets, ...nominations]),
];

/** Ways to pot a ball; else ways to touch the nearest ones, full, thin and by way of a cushion. */
function strikes(state: SnookerState, { pots, nearest }: Tuning): ShotMove[] {
  const { balls, nominations } = state;
  const wanted = wantedIn(state);
  const [, x, y] = balls.find(([id]) => id === 0)!;
  const strikeAt = (id: number, aim: number, power: number): ShotMove => ({
    type: "shot",
    aim: wrapAim(aim),
    power,
    follow: 0,
    side: 0,
    nominate: nominations.includes(id) ? id : null,
  });
  const plans = potPlans(snookerTable, balls, wanted).slice(0, pots);
  const ways = balls
    .filter(([id]) => wanted.includes(id))
    .map(([id, ballX, ballY]) => {
      const [dx, dy] = [ballX - x, ballY - y];
      return { id, ballX, dx, dy, way: Math.hypot(dx, dy) || 1 };
    })
    .sort((one, other) => one.way - other.way || one.id - other.id);
  const { radius, width } = snookerTable;
  const mirror = 2 * (x < width / 2 ? radius : width - radius);
  return [
    ...plans.map(({ target, aim, power }) => strikeAt(target, aim, power)),
    ...ways.slice(0, nearest).flatMap(({ id, ballX, dx, dy, way }) => {
      const aside = (THIN_SIDE * 2 * radius) / way;
      const thin = [-aside, aside].map((side) => aimOf(dx - dy * side, dy + dx * side));
      return [
        strikeAt(id, aimOf(dx, dy), DIRECT_POWER),
        strikeAt(id, aimOf(mirror - ballX - x, dy), KICK_POWER),
        ...thin.flatMap((aim) => THIN_POWERS.map((power) => strikeAt(id, aim, power))),
      ];
    }),
  ];
}

/** How easy the next pot is, 0 to 1. */
function rateLeave(state: SnookerState): number {
  const [easiest] = potPlans(snookerTable, state.balls, wantedIn(state));
  return easiest ? 1 - Math.min(1, easiest.cost / LEAVE_SCALE) : 0;
}

function scoreOutcome(after: SnookerState, player: PlayerId): number {
  const { winner, lastShot, phase, balls, targets, turn } = after;
  if (winner !== null) return winner === player ? WIN_SCORE : -WIN_SCORE;
  const { points, penalty } = lastShot!;
  const base = points * POINT - penalty * PENALTY;
  const white = balls.find(([id]) => id === 0);
  if (penalty > 0 || phase === "choice" || !white) return base;
  if (turn === player) return base + OWN_LEAVE * rateLeave(after);
  const isHidden = targets.length > 0 && snookerSight(balls, targets, white[1], white[2]).snookered;
  return base - RIVAL_LEAVE * rateLeave(after) + (isHidden ? SNOOKERED : 0);
}

function chooseShot(
  { state, playerId }: BotContext<SnookerState>,
  actions: readonly Move[],
  budget: BotBudget,
  tuning: Tuning,
): Move {
  const base = bestStrike(actions.length, budget, tuning, (place) =>
    scoreOutcome(applySnookerMove(state, playerId, actions[place]!), playerId),
  );
  if (base === null) return actions[0]!;
  return actions[base + shake(tuning.wavers, budget)] ?? actions[base]!;
}
