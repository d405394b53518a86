/*
 * Chooses a move for one seat from a view that shows no other hand. Each legal action gets a
 * heuristic score; a weaker level may ignore threats or overlook captures, and a level with
 * `deals` compares the plays by simulation. If the simulation gives no answer, a plausible action
 * is picked from the scores. `choose` and `effort` share those scores through `context.analysis`.
 */
import { allDiffer, fields, integer, listOf, nullOr, oneOf, optional, where } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { DECK_SIZE, isCardCode } from "../cards/identity";
import { listActions, otherSide, type Play, projectedTotal, sideOfSeat, TARGET } from "./actions";
import { CLAIM_SCORE, carelessScore, moveScore } from "./evaluation";
import { bestByPlayouts, type SeatView } from "./playouts";

type Action = ReturnType<typeof listActions>[number];
type Context = BotContext<SeatView, Scored>;
type Scored = ScoredCandidate<Action>[];

interface Tuning {
  band: PlausibleBand;
  /** Probabilities of ignoring what a play offers to the opponents, and of missing a capture. */
  lapses: { threat: number; capture: number };
  /** Number of random deals to simulate; 0 turns playouts off. */
  deals: number;
}

const BASE_BAND: PlausibleBand = {
  tolerance: 3,
  temperature: 1.5,
  slip: { chance: 0.04, tolerance: 8 },
};
const medium: Tuning = { band: BASE_BAND, lapses: { threat: 0, capture: 0 }, deals: 0 };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    band: scaleBand(BASE_BAND, { tolerance: 3, slipChance: 2, slipTolerance: 2 }),
    lapses: { threat: DEFAULT_LAPSES.threat, capture: DEFAULT_LAPSES.win },
    deals: 0,
  },
  medium,
  expert: { ...medium, deals: 64 },
};

/** Heuristic scores for every level; the expert also simulates the rest of the deal. */
export const strategy: BotStrategy<SeatView, Action, Scored> = {
  gameId: "chaharbarg",
  levels,
  readState,
  actions: ({ state, playerId }) => listActions(state, playerId),

  choose(context, actions, budget) {
    const { band, lapses, deals } = forLevel(levels, context);
    // Scores that ignore threats are built separately below and not stored in `context.analysis`,
    // so `effort` doesn't pick them up.
    const missesThreat = rollChance(budget.random, lapses.threat);
    const missesCapture = rollChance(budget.random, lapses.capture);
    const { state, seat } = context;
    let scored: Scored = missesThreat
      ? actions.map((candidate) => ({
          candidate,
          score: carelessScore(state, seat, candidate),
        }))
      : scoresOf(context, actions);
    if (missesCapture) {
      // Overlooking a capture leaves only cards laid on the table, which removes a claim as well.
      // If no card can be laid, the full list stays, so there is always something to choose from.
      const lays = scored.filter(({ candidate }) => isPlay(candidate) && !candidate.capture.length);
      if (lays.length > 0) scored = lays;
    }
    const sampled = deals > 0 ? sampleBestPlay(context, scored, deals, budget) : null;
    return sampled ?? pickPlausible(scored, budget.random, band);
  },

  /** Different captures with one card count as one choice. */
  weighed: (_context, actions) =>
    new Set(actions.map((action) => (isPlay(action) ? action.card : action.type))).size,

  effort(context, actions) {
    // The closer the two best scores, the more effort: equal scores give 1, a lead of 12 gives 1 -
    // 12 / 30 = 0.6, and from 25.5 upwards the result stays at 0.15. A single action needs no
    // thought and gets the minimum.
    const [best, second] = scoresOf(context, actions)
      .map(({ score }) => score)
      .sort((a, b) => b - a);
    if (second === undefined) return MIN_EFFORT;
    return clamp(1 - (best! - second) / CLEAR_LEAD, MIN_EFFORT, 1);
  },

  assess({ state, playerId }, chosen) {
    const seat = state.players.indexOf(playerId);
    if (state.phase === FINISHED_PHASE || seat < 0) return null;
    const side = sideOfSeat(seat);
    // Compares projected totals rather than `scores`, so captures of the running round count. A
    // lead of half of `TARGET` gives 0.5; a viewer without a seat gets null above.
    const lead = projectedTotal(state, side) - projectedTotal(state, otherSide(side));
    const standing = clamp(lead / TARGET, -1, 1);
    return isPlay(chosen) && chosen.capture.length > 0 ? { standing, gain: true } : { standing };
  },
};

const MIN_EFFORT = 0.15;
const CLEAR_LEAD = 30;

function isPlay(action: Action): action is Play {
  return action.type === "play";
}

function scoresOf(context: Context, actions: readonly Action[]): Scored {
  const { state, seat } = context;
  const scored =
    context.analysis ??
    actions.map((candidate) => ({ candidate, score: moveScore(state, seat, candidate) }));
  // Kept for the whole context: later calls return these scores whatever `actions` they pass, so
  // callers must use the same list.
  context.analysis = scored;
  return scored;
}

/** Null when a claim wins at once or there is only one play. */
function sampleBestPlay(
  { state, seat }: Context,
  scored: Scored,
  deals: number,
  budget: BotBudget,
): Play | null {
  // The caller then picks from the scores, where the winning claim is still included.
  if (scored.some(({ score }) => score >= CLAIM_SCORE)) return null;
  // Claims are left out, since only plays can be simulated.
  const plays = scored.flatMap(({ candidate, score }) =>
    isPlay(candidate) ? [{ candidate, score }] : [],
  );
  return plays.length < 2 ? null : bestByPlayouts(state, seat, plays, deals, budget);
}

const MAX_IN_HAND = 4;
/**
 * With 52 cards and two players, 8 cards in the hands and 4 on the table leave 40.
 */
const MAX_IN_STOCK = 40;

/** Rejects a state that shows more than one hand. */
function readState(raw: unknown): SeatView | null {
  if (!isView(raw)) return null;
  const { players, turn, phase, hands, table, captured, deckCount } = raw;
  // The visible cards must all differ. Together with the stock they may fall short of the deck,
  // because the other hands are hidden, but may not exceed it.
  const cards = [...hands, table, ...captured].flat();
  // A null turn gives -1, which is accepted only in a finished match.
  const onTurn = players.indexOf(turn!);
  const isValid =
    players.length !== 3 &&
    hands.length === players.length &&
    (phase === FINISHED_PHASE || (onTurn >= 0 && hands[onTurn]!.length > 0)) &&
    hands.filter((hand) => hand.length > 0).length <= 1 &&
    allDiffer(cards) &&
    cards.length + deckCount <= DECK_SIZE;
  // Gives later code a single form for "no capture yet", as the field may be absent.
  return isValid ? { ...raw, lastCaptureTeam: raw.lastCaptureTeam ?? null } : null;
}

const isView = fields({
  players: where(listOf(isCount, 2, 4), allDiffer),
  turn: nullOr(isCount),
  phase: oneOf("playing", FINISHED_PHASE),
  hands: listOf(listOf(isCardCode, 0, MAX_IN_HAND), 2, 4),
  table: listOf(isCardCode),
  captured: listOf(listOf(isCardCode), 2),
  scores: listOf(isCount, 2),
  surs: listOf(isCount, 2),
  deck: optional(listOf(isCardCode, 0)),
  deckCount: integer(0, MAX_IN_STOCK),
  lastCaptureTeam: optional(oneOf(null, 0, 1)),
});
