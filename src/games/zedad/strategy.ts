/*
 * Chooses the bot's tile by scoring each legal placement and picking among the plausible ones.
 * `choose` rolls the lapses, lets `weigh` score the candidates, and at expert level replaces these
 * estimates by exact endgame values when few tiles are left. The estimates also stay in
 * `context.analysis`, where `effort` reuses them to set the thinking time. The helpers share one
 * mutable `canals` array: they lay a tile into it, measure, and clear the cell again before going
 * on.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  armsOf,
  GARDEN_POINTS,
  gardenOf,
  type Placement,
  SIZE,
  TILE_POINTS,
  tileOf,
} from "./board";
import {
  anyFits,
  type Canals,
  canalsOf,
  cellOf,
  EMPTY,
  GATE_CELLS,
  type Gates,
  gatesOf,
  isGateOpen,
  legalPlacements,
  openEnds,
  VARIANT_ARMS,
  wateringAt,
} from "./canals";
import { playOf, solveEnding } from "./ending";
import type { ZedadState } from "./rules";

type Place = { type: "place" } & Placement;
type Context = BotContext<View, Scored[]>;
type Scored = ScoredCandidate<Place>;

/**
 * The part of the state that the bot reads. `isView` checks the same fields at run time, so code
 * that needs another field has to add it in both places.
 */
type View = Pick<
  ZedadState,
  | "players"
  | "turn"
  | "phase"
  | "moveNumber"
  | "maxMoves"
  | "board"
  | "gardens"
  | "scores"
  | "remainingGardens"
>;

interface Tuning {
  band: PlausibleBand;
  /**
   * Chances to overlook a garden that the bot can water, and one that the rival could water next.
   */
  overlooks: { win: number; threat: number };
  /** With this many tiles left or fewer, the bot searches to the end of the game. */
  ending: { tiles: number; positions: number } | null;
}

const BASE_BAND: PlausibleBand = {
  tolerance: 30,
  temperature: 12,
  slip: { chance: 0.06, tolerance: 80 },
};
const NO_LAPSES = { win: 0, threat: 0 };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    band: scaleBand(BASE_BAND, { tolerance: 3, slipChance: 3, slipTolerance: 3 }),
    overlooks: DEFAULT_LAPSES,
    ending: null,
  },
  medium: { band: BASE_BAND, overlooks: NO_LAPSES, ending: null },
  expert: {
    band: { tolerance: 0 },
    overlooks: NO_LAPSES,
    ending: { tiles: 11, positions: 400_000 },
  },
};

export const strategy: BotStrategy<View, Place, Scored[]> = {
  gameId: "zedad",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return legalPlacements(canalsOf(state.board)).map((place) => ({ type: "place", ...place }));
  },

  choose(context, actions, budget) {
    const { band, overlooks, ending } = forLevel(levels, context);
    // Rolled once per choice and not per candidate, so a lapse hides gardens or replies for the
    // whole move.
    const sees = {
      gardens: !rollChance(budget.random, overlooks.win),
      replies: !rollChance(budget.random, overlooks.threat),
    };
    const scored = weigh(context, actions, sees);
    context.analysis = scored;
    const candidates = ending ? withExactScores(context, scored, ending, budget) : scored;
    return pickPlausible(candidates, budget.random, band);
  },

  // Counts cells, not placements: several tiles or rotations on one cell count once.
  weighed: (_context, actions) => new Set(actions.map(cellOf)).size,

  /** Longer thinking time if more cells are nearly as good as the best one. */
  effort(context, actions) {
    const scored = context.analysis ?? weigh(context, actions, SEES_ALL);
    const best = new Map<number, number>();
    for (const { candidate, score } of scored) {
      const cell = cellOf(candidate);
      // A cell is worth as much as its best placement.
      best.set(cell, Math.max(score, best.get(cell) ?? -Infinity));
    }
    const top = Math.max(...best.values());
    const close = [...best.values()].filter((score) => score >= top - CLOSE_CALL).length;
    // One outstanding cell gives 0.15, three close cells give 0.15 + 0.7 * 2/4 = 0.5, and five or
    // more reach the ceiling of 0.85.
    return EFFORT.least + EFFORT.range * Math.min(1, (close - 1) / EFFORT.manyCells);
  },

  assess({ state, playerId }, chosen) {
    const { players, scores, remainingGardens, maxMoves, moveNumber } = state;
    const mine = scores[playerId] ?? 0;
    const theirs = scores[players.find((player) => player !== playerId)!] ?? 0;
    const tilesLeft = Math.max(0, maxMoves - moveNumber);
    const atStake = GARDEN_POINTS * remainingGardens + TILE_POINTS * tilesLeft;
    // The points still to be won are part of the divisor, so the same lead counts for little early
    // and for more towards the end. The lower limit of 1 prevents a division by zero.
    const standing = (mine - theirs) / Math.max(1, mine + theirs + atStake);
    const { gates } = networkOf(state);
    // Both values are bit sets of sides; a common bit means that an arm of the tile points at a
    // dry garden.
    return gates[cellOf(chosen)]! & armsOf(chosen) ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  moveNumber: isCount,
  maxMoves: isCount,
  board: boardOf(SIZE, SIZE, tileOf(isCount)),
  gardens: listOf(gardenOf(isCount)),
  scores: entriesOf(isCount),
  remainingGardens: isCount,
});

const SEES_ALL = { gardens: true, replies: true };

/**
 * The steps between the weights set the priorities: an open end (24) is worth almost five cells of
 * distance, a garden (1000) beats both, and a point of the final result (10,000) beats a garden.
 */
const WEIGHTS = { garden: 1000, openEnd: 24, distance: 5, replyDistance: 3, finalPoint: 10_000 };
/** The distance used when no garden can be watered any more. */
const NO_GARDEN = 2 * SIZE;
/** Exact values from the endgame search outweigh all estimates. */
const EXACT_WEIGHT = 1_000_000;

/**
 * Half of 30 is 15: cells that differ by three steps of distance are still close, those that
 * differ by one open end (24) are not.
 */
const CLOSE_CALL = BASE_BAND.tolerance / 2;
const EFFORT = { least: 0.15, range: 0.7, manyCells: 4 };

interface Network {
  canals: Canals;
  /** Gates of gardens that nobody has watered yet. */
  gates: Gates;
}

function networkOf({ board, gardens }: View): Network {
  const dry = gardens.filter(({ owner }) => owner === null);
  return { canals: canalsOf(board), gates: gatesOf(dry) };
}

function weigh({ state, playerId }: Context, actions: readonly Place[], sees: typeof SEES_ALL) {
  const { canals, gates } = networkOf(state);
  const { scores, players, moveNumber, maxMoves } = state;
  const rival = players.find((player) => player !== playerId)!;
  const lead = scores[playerId]! - scores[rival]!;
  const dryGardens = gates.filter(Boolean).length;
  return actions.map((candidate): Scored => {
    const [cell, arms] = [cellOf(candidate), armsOf(candidate)];
    const watered = gates[cell]! & arms ? 1 : 0;
    // The measurements below need the tile in place. Candidates lie on empty cells, so writing
    // `EMPTY` afterwards restores the shared array for the next candidate.
    canals[cell] = arms;
    let score =
      WEIGHTS.openEnd * openEnds(canals, cell) -
      WEIGHTS.distance * nearestGarden(canals, gates, cell);
    if (sees.gardens) score += WEIGHTS.garden * watered;
    // The game ends with this tile if no dry garden remains, the tiles are used up or nothing fits
    // any more.
    const isLast = dryGardens === watered || moveNumber + 1 >= maxMoves || !anyFits(canals);
    if (isLast) {
      // No reply follows, so the final difference is known: the present lead plus the points of
      // this tile and its garden.
      score += WEIGHTS.finalPoint * (lead + TILE_POINTS + GARDEN_POINTS * watered);
    } else if (sees.replies) score -= worstReply({ canals, gates });
    canals[cell] = EMPTY;
    return { candidate, score };
  });
}

/** The distance to the nearest garden that can still be watered. */
function nearestGarden(canals: Canals, gates: Gates, cell: number): number {
  // A gate counts while its garden is dry and `isGateOpen` still accepts it with the tiles now in
  // `canals`.
  const open = GATE_CELLS.filter((gate) => gates[gate] && isGateOpen(canals, gate));
  const rowOf = (at: number) => Math.floor(at / SIZE);
  const distances = open.map(
    (gate) => Math.abs(rowOf(gate) - rowOf(cell)) + Math.abs((gate % SIZE) - (cell % SIZE)),
  );
  // Without an open gate the list is empty and the result is `NO_GARDEN`, which is more than two
  // cells of the board can be apart.
  return Math.min(NO_GARDEN, ...distances);
}

/** The value of the best garden that the rival could water next, or 0. */
function worstReply({ canals, gates }: Network): number {
  let worst = 0;
  for (const cell of GATE_CELLS) {
    // Bit i of `watering` stands for the tile variant at index i of `VARIANT_ARMS`.
    const watering = wateringAt(canals, gates, cell);
    for (const [bit, arms] of VARIANT_ARMS.entries()) {
      if (!(watering & (1 << bit))) continue;
      canals[cell] = arms;
      const distance = nearestGarden(canals, gates, cell);
      canals[cell] = EMPTY;
      // A reply that leaves the next garden close is worse for the bot: at distance 4 it costs
      // 1000 - 3 * 4 = 988, at distance 1 it costs 997.
      worst = Math.max(worst, WEIGHTS.garden - WEIGHTS.replyDistance * distance);
    }
  }
  return worst;
}

/**
 * Replaces the scores by exact results near the end of the game, unless the search takes too long.
 */
function withExactScores(
  { state }: Context,
  scored: Scored[],
  ending: NonNullable<Tuning["ending"]>,
  budget: BotBudget,
): Scored[] {
  const tilesLeft = state.maxMoves - state.moveNumber;
  if (tilesLeft > ending.tiles) return scored;
  const sorted = scored.toSorted((a, b) => b.score - a.score);
  // The search gets the best estimates first. Its values are matched to the candidates by index,
  // so `sorted`, `plays` and `values` must keep one order.
  const plays = sorted.map(({ candidate }) => playOf(cellOf(candidate), armsOf(candidate)));
  const values = solveEnding({ ...networkOf(state), tilesLeft }, plays, budget, ending.positions);
  if (!values) return scored;
  // The estimate stays in the sum to decide between moves with the same exact value.
  return sorted.map(({ candidate, score }, index) => ({
    candidate,
    score: EXACT_WEIGHT * values[index]! + score,
  }));
}
