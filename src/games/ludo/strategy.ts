/*
 * Chooses the bot's actions by scoring the position after each possible piece move. `choose` has
 * `scoresOf` play out the distinct moves and average over coming rolls through `expectation` and
 * `playGreedily`, then picks among the scores with the level's tolerance band. It leaves the
 * scores in `context.analysis`, from which `effort` tells how close the choice was, so `choose`
 * has to run first. A roll needs no scoring and is taken as it is.
 */
import { entriesOf, fields, integer, listOf, nullOr, oneOf, where } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { firstAction } from "@/runtime/bots/canonicalJson";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import type { PlayerId } from "@/runtime/rules/state";
import { HOME, PIECE_COUNT, YARD } from "./board";
import { BASIC_EVALUATION, type EvaluationOptions, evaluateRace, standingOf } from "./evaluation";
import {
  applyPieceMove,
  capturedBy,
  distinctMoves,
  movablePieces,
  nextPlayer,
  type Race,
} from "./race";

type Action = { type: "roll" } | { type: "move"; piece: number };
type Context = BotContext<Race, Scored>;
type Scored = ScoredCandidate<Action>[];

interface Tuning {
  /** Lookahead depth, in rolls. */
  rolls: number;
  /** How positions are evaluated. */
  reading: EvaluationOptions;
  band: PlausibleBand;
  /** Chance to overlook captures. */
  missCapture: number;
}

/**
 * In the units of the evaluation score. `effort` uses the same tolerance to count the moves that
 * are nearly as good as the best.
 */
const BASE_BAND = { tolerance: 4, slip: { chance: 0.06, tolerance: 8 } };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    rolls: 0,
    reading: BASIC_EVALUATION,
    band: scaleBand(BASE_BAND, { tolerance: 3, slipChance: 3, slipTolerance: 2 }),
    missCapture: DEFAULT_LAPSES.threat,
  },
  // Luck decides most games, so `medium` must choose less precisely to be weaker than `expert`.
  medium: {
    rolls: 1,
    reading: BASIC_EVALUATION,
    band: scaleBand(BASE_BAND, { tolerance: 2 }),
    missCapture: 0,
  },
  expert: {
    rolls: 2,
    reading: { round: true, pack: 0.4 },
    band: scaleBand(BASE_BAND, { tolerance: 0.25, slipChance: 0 }),
    missCapture: 0,
  },
};

export const strategy: BotStrategy<Race, Action, Scored> = {
  gameId: "ludo",
  levels,

  readState: (raw) => (isRace(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.finished.length > 0 || state.turn !== playerId) return [];
    if (state.phase === "roll") return [{ type: "roll" }];
    return movablePieces(state, playerId).map((piece) => ({ type: "move", piece }));
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const scored = scoresOf(context, actions, budget, tuning);
    context.analysis = scored;
    // There are no scores while the die is still to be thrown, since `distinctMoves` is empty
    // without a roll.
    return scored.length > 0
      ? pickPlausible(scored, budget.random, tuning.band)
      : firstAction(actions);
  },

  // Returns undefined without scores and 0 for a single one. With scores 10, 8 and 1, two lie
  // within 4 of the best and closeness is exp(-2 / 6) = 0.72, which gives 0.15 + 0.85 * 0.72 *
  // 0.85 = 0.67.
  effort(context) {
    const values = (context.analysis ?? []).map(({ score }) => score).sort((a, b) => b - a);
    const [best, second] = values;
    if (best === undefined) return undefined;
    if (second === undefined) return 0;
    const near = values.filter((score) => score >= best - BASE_BAND.tolerance).length;
    const closeness = Math.exp((second - best) / EFFORT_SCALE);
    return Math.min(1, 0.15 + 0.85 * closeness * (0.55 + 0.15 * near));
  },

  // Judges the move on the real state, so a capture counts as a gain even if the bot overlooked
  // it.
  assess({ state, playerId }, chosen) {
    if (chosen.type !== "move" || state.phase !== "move") return null;
    const standing = standingOf(applyPieceMove(state, playerId, chosen.piece), playerId);
    const gain = capturedBy(state, playerId, chosen.piece).length > 0;
    return gain ? { standing, gain } : { standing };
  },
};

const isRace = where(
  fields({
    players: listOf(isCount, 2, 4),
    turn: nullOr(isCount),
    phase: oneOf("roll", "move"),
    dice: nullOr(isCount),
    pieces: entriesOf(listOf(integer(YARD, HOME), PIECE_COUNT)),
    finished: listOf(isCount),
    winner: nullOr(isCount),
  }),
  ({ players, pieces }) => players.every((player) => player in pieces),
);

const EFFORT_SCALE = 6;
const ROLLS = [1, 2, 3, 4, 5, 6];

function scoresOf(
  { state, playerId }: Context,
  actions: readonly Action[],
  budget: BotBudget,
  { rolls, reading, missCapture }: Tuning,
): Scored {
  // Decided once per call, so the bot misses all captures of this roll or none.
  const overlooks = rollChance(budget.random, missCapture);
  // A roll is stored under `false`, which no piece index can match.
  const offered = new Map(
    actions.map((action) => [action.type === "move" && action.piece, action]),
  );
  const results = distinctMoves(state, playerId).flatMap((piece) => {
    const candidate = offered.get(piece);
    if (!candidate) return [];
    const after = applyPieceMove(state, playerId, piece);
    const own = { [playerId]: after.pieces[playerId]! };
    // An overlooked capture puts the rivals back where they stood, while the player's own piece
    // keeps its new square.
    const seen = overlooks ? { ...after, pieces: { ...state.pieces, ...own } } : after;
    return [{ candidate, race: seen }];
  });
  const expect = (race: Race) => expectation(race, playerId, rolls, reading, budget);
  const expected = results.map(({ candidate, race }) => ({ candidate, score: expect(race) }));
  // If the search ran out of time, some moves were searched less deeply: compare all of them
  // without lookahead.
  if (!budget.expired()) return expected;
  return results.map(({ candidate, race }) => ({
    candidate,
    score: evaluateRace(race, playerId, reading),
  }));
}

/**
 * Averages over the next `rolls` rolls, assuming that each player plays the best move for itself.
 */
function expectation(
  race: Race,
  player: PlayerId,
  rolls: number,
  evaluation: EvaluationOptions,
  budget: BotBudget,
): number {
  // The order matters: `spend` is reached only where the search would go deeper, not at depth 0 or
  // after the end of the game.
  if (rolls === 0 || race.turn === null || budget.spend()) {
    return evaluateRace(race, player, evaluation);
  }
  let sum = 0;
  for (const dice of ROLLS) {
    // Moves the player on turn, who may be a rival, while the score stays that of `player`. Two
    // rolls of lookahead lead to up to 36 positions for each move.
    const next = playGreedily({ ...race, dice }, race.turn, evaluation);
    sum += expectation(next, player, rolls - 1, evaluation, budget);
  }
  return sum / ROLLS.length;
}

function playGreedily(race: Race, player: PlayerId, evaluation: EvaluationOptions): Race {
  let best: Race | null = null;
  let most = -Infinity;
  for (const piece of distinctMoves(race, player)) {
    const after = applyPieceMove(race, player, piece);
    const score = evaluateRace(after, player, evaluation);
    // The strict comparison keeps the first of several equal moves.
    if (score > most) [best, most] = [after, score];
  }
  // Without a playable piece the turn passes, even after a six, as it does in the rules.
  return best ?? { ...race, dice: null, turn: nextPlayer(race) };
}
