/*
 * Plays dominoes for a bot: checks a raw view of the game, lists the possible moves, picks one and
 * judges it. Both choosing and estimating effort rank placements through the same scoring helper,
 * which looks at the bot's hand, the chain and a weight for unseen tiles. Where a level simulates
 * deals, the playouts decide first and a random pick among plausible scores is the fallback. The
 * view has to pass readState first, because the other methods read its fields without checking
 * them again.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance, scaleBand } from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { scorePlacement, setOf, UNSEEN_WEIGHT } from "./evaluation";
import { bestByPlayouts, type Placement, type SeatView } from "./playout";
import {
  type ChainEnd,
  canonical,
  type DominoTile,
  endsOf,
  fittingEnds,
  isTile,
  tileKey,
} from "./tiles";

type DominoesMove = { type: "place"; tile: DominoTile; end: ChainEnd } | { type: "draw" };
type Context = BotContext<SeatView>;

interface Tuning {
  band: PlausibleBand;
  /** Probability of ignoring the tiles that the opponents may hold. */
  blind: number;
  /** Number of random deals to simulate; 0 turns playouts off. */
  deals: number;
}

const BASE_BAND: PlausibleBand = {
  tolerance: 10,
  temperature: 5,
  slip: { chance: 0.05, tolerance: 25 },
};

/**
 * Medium and expert share one band and differ only in the 512 simulated deals, so expert plays
 * like medium whenever the playouts give no result.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    band: scaleBand(BASE_BAND, { tolerance: 3, slipChance: 2, slipTolerance: 3 }),
    blind: 2 / 3,
    deals: 0,
  },
  medium: { band: BASE_BAND, blind: 0, deals: 0 },
  expert: { band: BASE_BAND, blind: 0, deals: 512 },
};

export const strategy: BotStrategy<SeatView, DominoesMove> = {
  gameId: "dominoes",
  levels,

  readState(raw) {
    if (!isView(raw)) return null;
    // Rejects a running game that shows the bot more than its own hand.
    const isHidden = Object.keys(raw.secret).length <= 1 && raw.boneyard.length === 0;
    // A finished game is accepted even if it reveals several hands or the boneyard.
    return raw.phase === FINISHED_PHASE || isHidden ? raw : null;
  },

  actions({ state, playerId }) {
    const { phase, turn, openingTile, boneyardCount } = state;
    if (phase === FINISHED_PHASE || turn !== playerId) return [];
    const ends = endsOf(state.chain);
    if (!ends) {
      // With an empty chain there is no end to match, so only the prescribed opening tile may be
      // placed, nominally at the left.
      return openingTile ? [{ type: "place", tile: canonical(openingTile), end: "left" }] : [];
    }
    const places = (state.secret[playerId] ?? []).flatMap((tile) =>
      fittingEnds(tile, ends).map((end) => ({
        type: "place" as const,
        tile: canonical(tile),
        end,
      })),
    );
    // Drawing is offered only when nothing fits. With no fitting tile and an empty boneyard the
    // list is empty.
    return places.length > 0 ? places : boneyardCount > 0 ? [{ type: "draw" }] : [];
  },

  choose(context, actions, budget) {
    const { band, blind, deals } = forLevel(levels, context);
    // At a `blind` of 2/3, about two choices in three score with weight 0, as if unseen tiles
    // didn't matter.
    const weight = rollChance(budget.random, blind) ? 0 : UNSEEN_WEIGHT;
    const placements = scored(context, actions, weight);
    // The opening has one possible tile, and without placements only a draw is left, so the first
    // action is taken. `actions` must not be empty.
    if (context.state.chain.length === 0 || placements.length === 0) return actions[0]!;
    const played =
      deals > 0 ? bestByPlayouts(context.state, context.playerId, placements, deals, budget) : null;
    const candidates = placements.map((candidate) => ({ candidate, score: candidate.score }));
    const { tile, end } = played ?? pickPlausible(candidates, budget.random, band);
    return { type: "place", tile, end };
  },

  // Counts different tiles, not moves: a tile that fits both ends counts once, and a draw counts
  // as one entry.
  weighed: (_context, actions) =>
    new Set(actions.map((action) => (action.type === "place" ? tileKey(action.tile) : ""))).size,

  effort(context, actions) {
    const scores = scored(context, actions, UNSEEN_WEIGHT).map(({ score }) => score);
    const [best, second] = scores.sort((a, b) => b - a);
    if (best === undefined || second === undefined) return MIN_EFFORT;
    // Close scores mean a hard choice: equal scores give 1, a gap of half of UNSEEN_WEIGHT gives
    // 0.5, and a gap of the whole weight or more gives MIN_EFFORT.
    return clamp(1 - (best - second) / UNSEEN_WEIGHT, MIN_EFFORT, 1);
  },

  assess({ state, playerId }, chosen) {
    const { phase, players, handCounts } = state;
    if (phase === FINISHED_PHASE) return null;
    const own = handCounts[playerId] ?? 0;
    const rivals = players.filter((player) => player !== playerId);
    const fewest = Math.min(...rivals.map((player) => handCounts[player] ?? 0));
    const left = own + (chosen.type === "draw" ? 1 : -1);
    // Example: with 3 own tiles and 4 for the best rival, placing leaves 2, so the standing is (4
    // - 2) / 4 = 0.5; drawing leaves 4 and gives 0.
    const standing = clamp((fewest - left) / Math.max(1, own, fewest), -1, 1);
    return chosen.type === "place" && left < fewest ? { standing, gain: true } : { standing };
  },
};

const areTiles = listOf(isTile);
const isView = fields({
  players: listOf(isCount, 2, 4),
  turn: nullOr(isCount),
  phase: oneOf("playing", FINISHED_PHASE),
  secret: entriesOf(areTiles),
  boneyard: areTiles,
  chain: areTiles,
  openingTile: nullOr(isTile),
  passed: listOf(isCount),
  handCounts: entriesOf(isCount),
  boneyardCount: isCount,
});

const MIN_EFFORT = 0.15;

function scored(
  { state, playerId }: Context,
  actions: readonly DominoesMove[],
  unseenWeight: number,
): Placement[] {
  const ends = endsOf(state.chain);
  const hand = setOf(state.secret[playerId] ?? []);
  const chain = setOf(state.chain);
  return actions.flatMap((action) => {
    if (action.type === "draw") return [];
    const { tile, end } = action;
    return [{ tile, end, score: scorePlacement(tile, end, ends, hand, chain, unseenWeight) }];
  });
}
