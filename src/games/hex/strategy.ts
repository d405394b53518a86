import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import { createSearch, type SearchSpec } from "@/runtime/bots/search";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  type Cells,
  cellsOf,
  connectionNeed,
  EMPTY,
  edgeDistances,
  indexOf,
  type Seat,
  SIZE,
  SPOTS,
} from "./board";
import type { HexState } from "./rules";

type Place = { type: "place" } & Spot;
type Context = BotContext<View, Analysis>;

type View = Pick<HexState, "turn" | "phase" | "moveNumber" | "board">;

interface Tuning {
  /** Number of cells searched at the root and at deeper levels. */
  rootBeam: number;
  beam: number;
  /** Search depth in plies. */
  depth: number;
  /** Skips exact scores for cells far below the best one. */
  prunes: boolean;
  play: PlausibleBand;
  /** Probabilities of missing the opponent's winning cell, and the bot's own. */
  overlook: { threat: number; win: number };
}

const BASE_BAND: PlausibleBand = { tolerance: 30, slip: { chance: 0.06, tolerance: 90 } };
const NO_LAPSES = { threat: 0, win: 0 };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    rootBeam: 8,
    beam: 0,
    depth: 1,
    prunes: false,
    play: scaleBand(BASE_BAND, { tolerance: 2, slipChance: 3, slipTolerance: 1.5 }),
    overlook: DEFAULT_LAPSES,
  },
  medium: {
    rootBeam: 8,
    beam: 6,
    depth: 2,
    prunes: false,
    play: BASE_BAND,
    overlook: NO_LAPSES,
  },
  expert: {
    rootBeam: 10,
    beam: 7,
    depth: 3,
    prunes: true,
    overlook: NO_LAPSES,
    play: scaleBand(BASE_BAND, { tolerance: 0.5, slipChance: 0 }),
  },
};

/** Compares how many stones each side still needs to connect its edges. */
export const strategy: BotStrategy<View, Place, Analysis> = {
  gameId: "hex",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    const cells = cellsOf(state.board);
    return CENTRE_ORDER.filter((cell) => cells[cell] === EMPTY).map(placeIntent);
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const lapses = {
      win: rollChance(budget.random, tuning.overlook.win),
      threat: rollChance(budget.random, tuning.overlook.threat),
    };
    const analysis = searchRoot(context, actions.map(indexOf), budget, tuning, lapses);
    context.analysis = analysis;
    if (analysis.forced !== null) return placeIntent(analysis.forced);
    if (analysis.scored.length === 0) return actions[0]!;
    return placeIntent(pickPlausible(analysis.scored, budget.random, tuning.play));
  },

  weighed(context, actions) {
    const analysis = context.analysis;
    if (!analysis) return actions.length;
    return analysis.forced !== null ? 1 : analysis.scored.length;
  },

  effort(context) {
    const analysis = context.analysis;
    if (!analysis) return undefined;
    if (analysis.forced !== null) return 0;
    const scores = analysis.scored.map(({ score }) => score);
    const best = Math.max(...scores);
    if (scores.length === 0) return undefined;
    if (Math.abs(best) >= WIN_SCORE / 2) return EFFORTS.decided;
    if (context.state.moveNumber < OPENING_STONES) return EFFORTS.opening;
    const close = scores.filter((score) => score >= best - CLOSE_CALL).length;
    return EFFORTS.least + ((1 - EFFORTS.least) * (close - 1)) / Math.max(1, scores.length - 1);
  },

  assess({ state, seat }, chosen) {
    const cells = cellsOf(state.board);
    const [me, rival] = [seat, 1 - seat] as [Seat, Seat];
    const before = needOf(cells, rival);
    const after = withStone(cells, indexOf(chosen), me);
    const [mine, theirs] = [needOf(after, me), needOf(after, rival)];
    const standing = mine + theirs === 0 ? 0 : (theirs - mine) / (theirs + mine);
    return theirs - before >= 2 || mine === 0 ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  moveNumber: isCount,
  size: oneOf(SIZE),
  board: boardOf(SIZE, SIZE, oneOf(0, 1)),
});

const WIN_SCORE = 1_000_000;
const SEARCH_INFINITY = 4 * WIN_SCORE;
/** Score for each stone that a side needs less, and for stones near the centre. */
const NEED_WEIGHT = 100;
const SPREAD_WEIGHT = 3;
/** Used for a side that can no longer connect its edges. */
const BLOCKED_NEED = 50;

const EFFORTS = { decided: 0.2, opening: 0.15, least: 0.25 };
const OPENING_STONES = 2;
const CLOSE_CALL = 50;

interface Analysis {
  /** An immediate win or block, which needs no search. */
  forced: number | null;
  scored: ScoredCandidate<number>[];
}

const fromCentre = (cell: number) => {
  const { row, col } = SPOTS[cell]!;
  return Math.abs(row - (SIZE - 1) / 2) + Math.abs(col - (SIZE - 1) / 2);
};
/** Central cells first. */
const CENTRE_ORDER = SPOTS.map(indexOf).sort((a, b) => fromCentre(a) - fromCentre(b));

function placeIntent(cell: number): Place {
  return { type: "place", ...SPOTS[cell]! };
}

function withStone(cells: Cells, cell: number, seat: Seat): Cells {
  const after = cells.slice();
  after[cell] = seat;
  return after;
}

const needOf = (cells: Cells, seat: Seat) => connectionNeed(cells, seat) ?? BLOCKED_NEED;

/** `me` is the side to move. */
interface Node {
  cells: Cells;
  me: Seat;
}

const rivalOf = ({ me }: Node) => (1 - me) as Seat;
const childOf = (node: Node, cell: number): Node => ({
  cells: withStone(node.cells, cell, node.me),
  me: rivalOf(node),
});

function searchRoot(
  { state, seat }: Context,
  legal: readonly number[],
  budget: BotBudget,
  { rootBeam, beam, depth, prunes, play }: Tuning,
  misses: { win: boolean; threat: boolean },
): Analysis {
  const node: Node = { cells: cellsOf(state.board), me: seat as Seat };
  const completes = (side: Seat) => {
    if (connectionNeed(node.cells, side) !== 1) return [];
    return legal.filter((cell) => connectionNeed(withStone(node.cells, cell, side), side) === 0);
  };
  const wins = completes(node.me);
  if (wins.length > 0 && !misses.win) return { forced: wins[0]!, scored: [] };
  const blocks = misses.threat ? [] : completes(rivalOf(node));
  if (blocks.length > 0) return { forced: blocks[0]!, scored: [] };

  if (depth === 1) {
    const others = legal.filter((cell) => !wins.includes(cell));
    const seen = others.length > 0 ? others : legal;
    return {
      forced: null,
      scored: scoreCells(node, seen, budget, !misses.threat).slice(0, rootBeam),
    };
  }
  const { negamax } = createSearch(searchSpec(beam, budget), budget);
  const margin = Math.max(play.tolerance, play.slip?.chance ? play.slip.tolerance : 0) + 1;
  const scored: ScoredCandidate<number>[] = [];
  let best = -SEARCH_INFINITY;
  for (const cell of beamCells(node, rootBeam, budget).filter((cell) => legal.includes(cell))) {
    const alpha = prunes && scored.length > 0 ? best - margin : -SEARCH_INFINITY;
    const score = -negamax(childOf(node, cell), depth - 1, -SEARCH_INFINITY, -alpha);
    if (budget.expired()) break;
    scored.push({ candidate: cell, score });
    best = Math.max(best, score);
  }
  return { forced: null, scored };
}

function searchSpec(beam: number, budget: BotBudget): SearchSpec<Node, number> {
  return {
    moves: (node) => beamCells(node, beam, budget),
    child: childOf,
    evaluate: evaluateNode,
    cutoff(node, depth) {
      // An earlier win scores higher.
      if (connectionNeed(node.cells, rivalOf(node)) === 0) return -(WIN_SCORE + depth);
      return budget.spend() || depth <= 0 ? evaluateNode(node) : null;
    },
    noMovesScore: evaluateNode,
    infinity: SEARCH_INFINITY,
  };
}

function evaluateNode(node: Node): number {
  const { cells, me } = node;
  const rival = rivalOf(node);
  const theirs = needOf(cells, rival);
  if (theirs === 0) return -WIN_SCORE;
  const mine = needOf(cells, me);
  if (mine === 0) return WIN_SCORE;
  let spread = 0;
  for (let cell = 0; cell < cells.length; cell++) {
    if (cells[cell] !== EMPTY) spread += (cells[cell] === me ? 1 : -1) * fromCentre(cell);
  }
  return NEED_WEIGHT * (theirs - mine) - SPREAD_WEIGHT * spread;
}

function beamCells(node: Node, width: number, budget: BotBudget): number[] {
  const open = CENTRE_ORDER.filter((cell) => node.cells[cell] === EMPTY);
  if (open.length <= width) return open;
  return scoreCells(node, open, budget, true)
    .slice(0, width)
    .map(({ candidate }) => candidate);
}

/**
 * Scores cells by how much a stone there shortens the own connection and lengthens the opponent's.
 * Four distance maps cover all cells at once; only cells on the opponent's shortest path need a
 * separate calculation.
 */
function scoreCells(
  node: Node,
  open: readonly number[],
  budget: BotBudget,
  hinders: boolean,
): ScoredCandidate<number>[] {
  const { cells, me } = node;
  const rival = rivalOf(node);
  const mine = needOf(cells, me);
  const theirs = connectionNeed(cells, rival);
  const own = [edgeDistances(cells, me, "near"), edgeDistances(cells, me, "far")] as const;
  const others = [edgeDistances(cells, rival, "near"), edgeDistances(cells, rival, "far")] as const;
  return open
    .map((cell) => {
      budget.spend();
      const mineAfter = Math.min(mine, own[0][cell]! + own[1][cell]! - 2);
      const onWay = theirs !== null && others[0][cell]! + others[1][cell]! - 1 <= theirs;
      const theirsAfter =
        hinders && onWay ? needOf(withStone(cells, cell, me), rival) : (theirs ?? BLOCKED_NEED);
      const score = mine - mineAfter + theirsAfter - (theirs ?? BLOCKED_NEED);
      return { candidate: cell, score: NEED_WEIGHT * score };
    })
    .sort((a, b) => b.score - a.score);
}
