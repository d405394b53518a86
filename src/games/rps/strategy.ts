import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible } from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { RpsState } from "./rules";
import { BEATS, beaterOf, isThrow, RPS_THROWS, type Throw } from "./throws";

type Choose = { type: "choose"; choice: Throw };
type View = Pick<
  RpsState,
  "players" | "phase" | "round" | "totalRounds" | "secret" | "scores" | "rounds" | "lastRound"
>;

/** The probability of each throw. */
type Prediction = Record<Throw, number>;

interface Tuning {
  /** Also looks for patterns in the order of throws, not only for favourites. */
  readsPatterns: boolean;
  /**
   * The weight of a throw relative to the one in the next round; below 1, older throws count less.
   */
  recency: number;
  /** The initial weight of each throw. Higher values need more evidence before a habit counts. */
  prior: number;
  play: PlausibleBand;
}

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    readsPatterns: false,
    recency: 0.75,
    prior: 3,
    play: { tolerance: 2, temperature: 1.5 },
  },
  medium: {
    readsPatterns: false,
    recency: 0.75,
    prior: 1,
    play: { tolerance: 2, temperature: 0.5 },
  },
  expert: {
    readsPatterns: true,
    recency: 1,
    prior: 0.5,
    play: { tolerance: 2, temperature: 0.2 },
  },
};

/** The bot doesn't know the rival's pending throw. It predicts it from earlier rounds. */
export const strategy: BotStrategy<View, Choose> = {
  gameId: "rps",
  levels,

  // Rejects states that contain the rival's throw, so that the bot cannot cheat.
  readState: (raw) => (isView(raw) && Object.keys(raw.secret).length <= 1 ? raw : null),

  actions({ state, playerId }) {
    const { phase, players, secret } = state;
    const owes = phase !== FINISHED_PHASE && players.includes(playerId) && !secret[playerId];
    return owes ? RPS_THROWS.map((choice) => ({ type: "choose", choice })) : [];
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const chances = predict(context, tuning);
    const candidates = actions.map((candidate) => {
      const { choice } = candidate;
      return { candidate, score: chances[BEATS[choice]] - chances[beaterOf(choice)] };
    });
    return pickPlausible(candidates, budget.random, tuning.play);
  },

  /** Thinks longer when the score is close in late rounds. */
  effort({ state, playerId }) {
    const { round, totalRounds } = state;
    const left = totalRounds - round + 1;
    const difference = Math.abs(leadOf(state, playerId));
    const closeness = difference <= left ? 1 - difference / Math.max(1, left) : 0;
    return 0.15 + (0.55 * closeness * (round - 1)) / Math.max(1, totalRounds - 1);
  },

  assess({ state, playerId }) {
    const toWin = Math.floor(state.totalRounds / 2) + 1;
    const standing = clamp(leadOf(state, playerId) / toWin, -1, 1);
    return state.lastRound?.winner === playerId ? { standing, gain: true } : { standing };
  },
};

const isRound = fields({
  round: isCount,
  choices: entriesOf(isThrow),
  winner: nullOr(isCount),
});
const isView = fields({
  players: listOf(isCount, 2),
  phase: oneOf("choose", FINISHED_PHASE),
  round: isCount,
  totalRounds: isCount,
  secret: entriesOf(isThrow),
  scores: entriesOf(isCount),
  rounds: listOf(isRound),
  lastRound: nullOr(isRound),
});

function leadOf({ players, scores }: View, player: PlayerId): number {
  const rival = players.find((other) => other !== player)!;
  return (scores[player] ?? 0) - (scores[rival] ?? 0);
}

function predict({ state, playerId }: BotContext<View>, tuning: Tuning): Prediction {
  const rival = state.players.find((player) => player !== playerId)!;
  const theirs = state.rounds.map(({ choices }) => choices[rival]!);
  const mine = state.rounds.map(({ choices }) => choices[playerId]!);
  const { prior, recency, readsPatterns } = tuning;
  const weights: Prediction = { rock: prior, paper: prior, scissors: prior };
  for (const [index, choice] of theirs.entries()) {
    weights[choice] += recency ** (theirs.length - 1 - index);
  }
  if (readsPatterns && theirs.length > 0) {
    for (const predictor of PREDICTORS) {
      const next = predictor(theirs, mine);
      const trust = trustIn(predictor, theirs, mine, recency);
      if (next && trust > 0) weights[next] += trust;
    }
  }
  const total = weights.rock + weights.paper + weights.scissors;
  return {
    rock: weights.rock / total,
    paper: weights.paper / total,
    scissors: weights.scissors / total,
  };
}

/** Predicts the rival's next throw from earlier rounds; null for no prediction. */
type Predictor = (theirs: readonly Throw[], mine: readonly Throw[]) => Throw | null;

const PREDICTORS: readonly Predictor[] = [
  (theirs) => theirs.at(-1)!,
  (theirs) => beaterOf(theirs.at(-1)!),
  (theirs) => BEATS[theirs.at(-1)!],
  (_theirs, mine) => beaterOf(mine.at(-1)!),
  (_theirs, mine) => mine.at(-1)!,
  (_theirs, mine) => BEATS[mine.at(-1)!],
  favouriteOf,
];

function favouriteOf(throws: readonly Throw[]): Throw | null {
  const counts = RPS_THROWS.map((choice) => throws.filter((other) => other === choice).length);
  const most = Math.max(...counts);
  const [favourite, ...others] = RPS_THROWS.filter((_, index) => counts[index] === most);
  return others.length > 0 ? null : favourite!;
}

const MISS_COST = 0.5;

/** Scores how well the predictor would have predicted the earlier throws. */
function trustIn(
  predictor: Predictor,
  theirs: readonly Throw[],
  mine: readonly Throw[],
  recency: number,
): number {
  let trust = 0;
  for (let round = 1; round < theirs.length; round++) {
    const guess = predictor(theirs.slice(0, round), mine.slice(0, round));
    trust *= recency;
    if (guess) trust += guess === theirs[round] ? 1 : -MISS_COST;
  }
  return trust;
}
