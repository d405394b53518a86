/*
 * Picks a bot's move from what one seat can see. `readState` checks the incoming view, then
 * `choose` rolls which things the level overlooks and scores each legal action. With playouts
 * turned on, `sampleBest` may decide by simulating random deals; otherwise, or when it returns
 * null, `pickPlausible` chooses from the scores. `choose` and `effort` share the scores without
 * lapses, which `plainScores` keeps in `context.analysis`.
 */
import {
  allDiffer,
  entriesOf,
  fields,
  integer,
  listOf,
  nullOr,
  oneOf,
  recordOf,
  where,
} from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { bestOverDeals } from "@/runtime/bots/deals";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { DECK_SIZE, isCardCode, isSuit, rankOf } from "../cards/identity";
import { type Action, haftKhabisActions, SEVEN, TWO } from "./actions";
import { type Lapse, NEARLY_OUT_SCORE, OUT_SCORE, scoreAction } from "./evaluation";
import { isMoveRecord } from "./moveRecord";
import { dealUnseen, knowledgeOf, playOut, playoutMove, type SeatView } from "./playouts";

type Context = BotContext<SeatView, Scored>;
type Scored = ScoredCandidate<Action>[];

interface Tuning {
  band: PlausibleBand;
  /** Probabilities of missing each thing. Their order determines the order of the random draws. */
  lapses: Record<Lapse, number>;
  /** Number of random deals to simulate; 0 turns playouts off. */
  deals: number;
}

const BASE_BAND: PlausibleBand = {
  tolerance: 4,
  temperature: 2,
  slip: { chance: 0.05, tolerance: 9 },
};
/**
 * Kept apart because the expert spreads it: the two levels differ only in the number of deals.
 */
const medium: Tuning = {
  band: BASE_BAND,
  lapses: { threat: 0, finish: 0, call: 0, catch: 0 },
  deals: 0,
};

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    band: scaleBand(BASE_BAND, { tolerance: 3, slipChance: 2, slipTolerance: 2 }),
    lapses: {
      threat: DEFAULT_LAPSES.threat,
      finish: DEFAULT_LAPSES.win,
      call: 1 / 6,
      catch: 1 / 3,
    },
    deals: 0,
  },
  medium,
  expert: { ...medium, deals: 192 },
};

/** Heuristic scores for every level; the expert also simulates the rest of the game. */
export const strategy: BotStrategy<SeatView, Action, Scored> = {
  gameId: "haftkhabis",
  levels,
  readState,
  actions: ({ state, playerId }) => haftKhabisActions(state, playerId),

  // The lapses are rolled first, and playouts and the final pick use the same `budget.random`
  // afterwards. Another order would change what a seed leads to.
  choose(context, actions, budget) {
    const { band, lapses, deals } = forLevel(levels, context);
    const { state, playerId } = context;
    const missed = new Set(
      (Object.keys(lapses) as Lapse[]).filter((lapse) => rollChance(budget.random, lapses[lapse])),
    );
    // Scores with lapses are worked out afresh and not stored, because `effort` reads the stored
    // ones and expects them without lapses.
    const scored =
      missed.size === 0
        ? plainScores(context, actions)
        : actions.map((candidate) => ({
            candidate,
            score: scoreAction(state, playerId, candidate, missed),
          }));
    const sampled = deals > 0 ? sampleBest(context, scored, deals, budget) : null;
    return sampled ?? pickPlausible(scored, budget.random, band);
  },

  /** Plays of one card with different suits, targets or announcements count as one choice. */
  weighed: (_context, actions) =>
    new Set(actions.map((action) => (action.type === "play" ? action.card : action.type))).size,

  // Tells how hard the choice is, from the lead of the best score over the second. A lead of 6
  // gives 1 - 6 / 15 = 0.6; from 12.75 on, the result stays at 0.15. A single action or a winning
  // one gets the minimum at once. `map` makes a new array, so sorting doesn't disturb the stored
  // scores.
  effort(context, actions) {
    const [best, second] = plainScores(context, actions)
      .map(({ score }) => score)
      .sort((a, b) => b - a);
    if (second === undefined || best! >= OUT_SCORE) return MIN_EFFORT;
    return clamp(1 - (best! - second) / CLEAR_LEAD, MIN_EFFORT, 1);
  },

  // Compares the hand size expected after the move with the smallest other hand. With four cards
  // against five, a play gives (5 - 3) / 5 = 0.4 and counts as a gain; an ordinary draw gives (5 -
  // 5) / 5 = 0 and doesn't. A two or a seven counts as a gain in any case, because it makes
  // someone else draw.
  assess({ state, playerId }, chosen) {
    const { phase, players, handCounts, pendingDraw } = state;
    if (phase === FINISHED_PHASE) return null;
    const own = handCounts[playerId]!;
    const others = players.filter((player) => player !== playerId);
    const least = Math.min(...others.map((player) => handCounts[player]!));
    // Without an open penalty a draw still takes one card.
    const drawn = chosen.type === "draw" ? Math.max(1, pendingDraw) : 0;
    const projected = chosen.type === "play" ? own - 1 : own + drawn;
    const standing = clamp((least - projected) / Math.max(1, own, least), -1, 1);
    const isAttack = chosen.type === "play" && [TWO, SEVEN].includes(rankOf(chosen.card));
    return projected < least || isAttack ? { standing, gain: true } : { standing };
  },
};

/**
 * Declared below `strategy`, which works because `effort` reads it only when called.
 */
const MIN_EFFORT = 0.15;
/**
 * Lead in points at which the effort would reach zero if it had no minimum.
 */
const CLEAR_LEAD = 15;

/**
 * The stored list is returned without a look at `actions`, so one context must stay with one list
 * of legal actions.
 */
function plainScores(context: Context, actions: readonly Action[]): Scored {
  const { state, playerId } = context;
  const scored =
    context.analysis ??
    actions.map((candidate) => ({ candidate, score: scoreAction(state, playerId, candidate) }));
  context.analysis = scored;
  return scored;
}

/** Null when catching or finishing is possible, or when there is only one choice. */
function sampleBest(
  { state, playerId }: Context,
  scored: Scored,
  deals: number,
  budget: BotBudget,
): Action | null {
  if (scored.some(({ score }) => score >= NEARLY_OUT_SCORE)) return null;
  const known = knowledgeOf(state, playerId);
  // Drops plays that leave the last card unannounced, so a choice made by playouts never forgets
  // the call.
  const candidates = scored
    .filter(({ candidate }) => candidate.type !== "play" || candidate.lastCard !== false)
    .map((entry) => ({ ...entry, move: playoutMove(state.players, entry.candidate) }));
  if (!known || candidates.length < 2) return null;
  const { random } = budget;
  // Each call fills the hidden hands and the stock anew, within what `known` allows.
  const deal = () => dealUnseen(known, random);
  const best = bestOverDeals(candidates, deals, budget, deal, (dealt, { move }) =>
    playOut(state, known, dealt, move, random),
  );
  return best?.candidate ?? null;
}

/** Rejects a state that shows more than one hand. */
function readState(raw: unknown): SeatView | null {
  // The players are checked first, because `viewOf` builds its checks from their list.
  if (!isSeated(raw) || !viewOf(raw.players)(raw)) return null;
  const { phase, turn, topCard, secret, handCounts, discard } = raw;
  const hands = Object.entries(secret);
  // While the game runs, the hand of the player on turn must be there, since the bot moves for
  // that seat. Each hand shown must match its count, and keys of `secret` are strings, hence
  // `Number`.
  const isOwnView =
    (phase === FINISHED_PHASE || (turn !== null && secret[turn] !== undefined)) &&
    hands.every(([player, hand]) => hand.length === handCounts[Number(player)]) &&
    hands.filter(([, hand]) => hand.length > 0).length <= 1 &&
    discard.at(-1) === topCard;
  return isOwnView ? raw : null;
}

const isSeated = fields({ players: where(listOf(isCount, 2, 4), allDiffer) });
/**
 * No card may occur twice within a hand or within the discard pile.
 */
const isCardSet = where(listOf(isCardCode), allDiffer);

function viewOf(players: readonly PlayerId[]) {
  const isHandSize = integer(0, DECK_SIZE);
  return fields({
    phase: oneOf("playing", "drawn", FINISHED_PHASE),
    turn: oneOf(null, ...players),
    topCard: isCardCode,
    suit: isSuit,
    direction: oneOf(1, -1),
    pendingDraw: isCount,
    secret: entriesOf(isCardSet),
    handCounts: recordOf(players, isHandSize),
    lastMove: nullOr((move) => isMoveRecord(move, players)),
    discard: isCardSet,
    deckCount: isHandSize,
  });
}
