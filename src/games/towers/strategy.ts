/*
 * Picks moves for a computer player on a two-seat board of towers and rates single moves.
 * `actions` lists the legal placements in rank order, and `choose` expects that list: it takes an
 * immediate connection, or else scores the cells by search and draws one from those close to the
 * best. Scores are seen from the side to move, so they change sign with each block. `choose` also
 * leaves a number in `context.analysis`, which `effort` reads afterwards.
 */
import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { deepenRoot, scoreRoot } from "@/runtime/bots/deepening";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import { createSearch } from "@/runtime/bots/search";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  CELLS,
  type Cell,
  connectDistance,
  type Floors,
  floorsOf,
  indexOf,
  influenceOf,
  largestNetwork,
  moveKind,
  placeBlock,
  type Seat,
  targetsOf,
  towerOf,
} from "./board";
import type { TowersState } from "./rules";

type Place = { type: "place" } & Cell;
type Context = BotContext<View, number>;

type View = Pick<TowersState, "players" | "turn" | "phase" | "board" | "reserves">;

interface Tuning {
  /** Lookahead depth in blocks. */
  plies: number;
  /**
   * With this many blocks left in both reserves together, or fewer, search to the end of the game.
   */
  finish: number;
  /**
   * How far below the best score a pick may lie. `choose` replaces it with a tolerance of 0 once
   * the result is decided.
   */
  play: PlausibleBand;
  /** Chances to overlook the rival's threats to connect, and the bot's own wins. */
  lapses: { threat: number; win: number };
  /** Enables iterative deepening, with this limit on the total number of positions. */
  allowance?: number;
}

const ATTENTIVE = { threat: 0, win: 0 };

/**
 * With one ply, a move is judged by the position right after it, without trying a reply. Only
 * expert sets `allowance`, so only expert deepens step by step; the others search once at full
 * depth.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    plies: 1,
    finish: 2,
    lapses: DEFAULT_LAPSES,
    play: { tolerance: 180, slip: { chance: 0.16, tolerance: 450 } },
  },
  medium: {
    plies: 2,
    finish: 4,
    lapses: ATTENTIVE,
    play: { tolerance: 60, slip: { chance: 0.06, tolerance: 150 } },
  },
  expert: {
    plies: 4,
    finish: 8,
    lapses: ATTENTIVE,
    allowance: 10_000,
    play: { tolerance: 18 },
  },
};

export const strategy: BotStrategy<View, Place, number> = {
  gameId: "towers",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId, seat }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return orderedTargets(floorsOf(state), seat as Seat).map(placeOn);
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    // A missed win removes the winning cells from the choice below. A missed threat matters only
    // if the rival really is one block from connecting.
    const misses = {
      win: rollChance(budget.random, tuning.lapses.win),
      threat: rollChance(budget.random, tuning.lapses.threat),
    };
    const root = rootOf(context);
    const cells = actions.map(({ q, r }) => indexOf(q, r));
    const wins = cells.filter((cell) => isJoined(placeBlock(root.floors, root.me, cell), root.me));
    if (wins.length > 0 && !misses.win) {
      context.analysis = 0;
      return placeOn(wins[0]!);
    }
    // If each legal cell wins, there is nothing else to play, so the full list stays in use even
    // after a missed win.
    const others = cells.filter((cell) => !wins.includes(cell));
    const seen = others.length > 0 ? others : cells;
    const rival = rivalOf(root);
    const threatened = root.reserves[rival] > 0 && connectDistance(root.floors, rival) === 1;
    const scored =
      misses.threat && threatened
        ? seen.map((candidate) => ({ candidate, score: carelessValue(childOf(root, candidate)) }))
        : search(root, seen, budget, tuning);
    if (scored.length === 0) return actions[0]!;
    context.analysis = effortOf(scored, root);
    // No slack in decided positions: a small slip there could give away a forced win or speed up a
    // loss.
    const isDecided = Math.abs(bestOf(scored)) >= DECIDED_SCORE;
    return placeOn(
      pickPlausible(scored, budget.random, isDecided ? { tolerance: 0 } : tuning.play),
    );
  },

  effort: (context) => context.analysis,

  assess(context, { q, r }) {
    const { floors, me } = rootOf(context);
    const cell = indexOf(q, r);
    const kind = moveKind(floors, me, cell);
    if (kind === null) return null;
    const after = placeBlock(floors, me, cell);
    const lead = influenceOf(after, me) - influenceOf(after, rivalOf({ me }));
    // A lead of 7 after the move gives 7 / 28 = 0.25.
    const standing = clamp(lead / ALL_BLOCKS, -1, 1);
    return kind === "capture" ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  board: listOf(towerOf(isCount)),
  reserves: entriesOf(isCount),
});

const WIN_SCORE = 1_000_000;
/**
 * Separates positional scores from forced results, which lie near a million in either direction.
 */
const DECIDED_SCORE = WIN_SCORE / 2;
/**
 * Must exceed any real score. Even a win with 28 plies to spare stays near 1,028,000.
 */
const SEARCH_INFINITY = 4 * WIN_SCORE;
/** Bonus for each block by which a game is won earlier. */
const SOONER = 1000;
const INFLUENCE_WEIGHT = 120;
const NETWORK_WEIGHT = 18;
const RACE_WEIGHT = 600;
/** Distances from this value on don't count in the evaluation. */
const FAR_APART = 7;
/** Blocks in both reserves at the start. */
const ALL_BLOCKS = 28;

/** A position in the search; `me` is the side to move. */
interface Node {
  floors: Floors;
  me: Seat;
  /** Blocks left, by seat. */
  reserves: readonly [number, number];
}

/**
 * The state keys reserves by player, while a node keys them by seat, so the order of `players`
 * decides the mapping. A player without an entry has no blocks.
 */
function rootOf({ state, seat }: Context): Node {
  const [first, second] = state.players.map((player) => state.reserves[player] ?? 0);
  return { floors: floorsOf(state), me: seat as Seat, reserves: [first!, second!] };
}

const rivalOf = ({ me }: Pick<Node, "me">) => (1 - me) as Seat;
const placeOn = (cell: number): Place => ({ type: "place", ...CELLS[cell]! });
const isJoined = (floors: Floors, seat: Seat) => connectDistance(floors, seat) === 0;

/**
 * The mover pays one block and the turn passes, so in the result `me` is the opponent of the side
 * that just played.
 */
function childOf({ floors, me, reserves: [first, second] }: Node, cell: number): Node {
  return {
    floors: placeBlock(floors, me, cell),
    me: rivalOf({ me }),
    reserves: me === 0 ? [first - 1, second] : [first, second - 1],
  };
}

/**
 * Steps of 4 keep the kinds apart while target towers are lower than four floors: a build on two
 * floors ranks 6, a capture of one floor 9.
 */
const KIND_RANKS = { expand: 0, build: 4, capture: 8 };

/**
 * Sorts captures first, then builds, then new towers, and taller ones first: trying forcing moves
 * first helps pruning. Ties begin at the seat's first edge.
 */
function orderedTargets(floors: Floors, seat: Seat): number[] {
  const rankOf = (cell: number) =>
    KIND_RANKS[moveKind(floors, seat, cell)!] + Math.abs(floors[cell]!);
  const ranked = targetsOf(floors, seat).map((cell) => ({ cell, rank: rankOf(cell) }));
  // `CELLS` is already sorted from seat 0's first edge.
  const rowOf = (cell: number) => (seat === 0 ? 0 : CELLS[cell]!.r);
  return ranked
    .sort((a, b) => b.rank - a.rank || rowOf(a.cell) - rowOf(b.cell))
    .map(({ cell }) => cell);
}

function search(
  root: Node,
  cells: readonly number[],
  budget: BotBudget,
  { plies, finish, play, allowance = Infinity }: Tuning,
): ScoredCandidate<number>[] {
  let nodes = 0;
  const { negamax } = createSearch<Node, number>(
    {
      moves: ({ floors, me }) => orderedTargets(floors, me),
      child: childOf,
      evaluate: staticValue,
      cutoff(node, depth) {
        // Only the side that just moved can have connected, so this is a loss for `me`. `depth`
        // counts the plies left: a loss with 3 left scores −1,003,000, one with 1 left −1,001,000,
        // so the loser holds out and the winner hurries.
        if (isJoined(node.floors, rivalOf(node))) return -(WIN_SCORE + depth * SOONER);
        if (node.reserves[node.me] === 0) return finalValue(node, depth);
        nodes += 1;
        // `spend` comes first so that it runs for each position that gets here, even when another
        // condition would stop the search anyway.
        return budget.spend() || nodes > allowance || depth <= 0 ? staticValue(node) : null;
      },
      noMovesScore: finalValue,
      infinity: SEARCH_INFINITY,
    },
    budget,
  );
  const left = root.reserves[0] + root.reserves[1];
  // For expert, 8 blocks left mean a search of 8 plies to the end, while 9 left mean the usual 4.
  const depth = left <= finish ? left : plies;
  const look = {
    // The child is scored for the rival, hence the negated result and bounds. The cap turns a
    // floor of −Infinity into a finite bound.
    scoreOf: (cell: number, depth: number, floor: number) =>
      -negamax(childOf(root, cell), depth - 1, -SEARCH_INFINITY, Math.min(-floor, SEARCH_INFINITY)),
    margin: allowance === Infinity ? SEARCH_INFINITY : Math.max(play.tolerance, CLOSE_CALL) + 1,
    isSpent: () => nodes > allowance || budget.expired(),
  };
  if (allowance === Infinity) return scoreRoot(cells, depth, look).scored;
  return deepenRoot(cells, look, { from: 1, to: depth, mayBegin: () => true });
}

function staticValue({ floors, me, reserves }: Node): number {
  const rival = rivalOf({ me });
  const mine = connectDistance(floors, me);
  // The side to move connects with its next block. At 999,000 this ranks just below a connection
  // already on the board.
  if (mine === 1) return WIN_SCORE - SOONER;
  const race =
    raceBonus(mine, reserves[me]) - raceBonus(connectDistance(floors, rival), reserves[rival]);
  return strengthOf(floors, me) - strengthOf(floors, rival) + race;
}

/** The evaluation of a player who overlooks the rival's threat to connect. */
function carelessValue({ floors, me, reserves }: Node): number {
  const mover = rivalOf({ me });
  const race = raceBonus(connectDistance(floors, mover), reserves[mover]);
  return strengthOf(floors, mover) - strengthOf(floors, me) + race;
}

function strengthOf(floors: Floors, seat: Seat): number {
  return (
    INFLUENCE_WEIGHT * influenceOf(floors, seat) + NETWORK_WEIGHT * largestNetwork(floors, seat)
  );
}

function raceBonus(distance: number | null, reserve: number): number {
  // A connection that needs more blocks than the seat has left is worth nothing. Distance 3 with 5
  // blocks left gives 600 × 4 = 2400, with 2 left it gives 0.
  if (distance === null || distance > reserve) return 0;
  return RACE_WEIGHT * Math.max(0, FAR_APART - distance);
}

/** The side to move can't place a block, so influence decides the game. */
function finalValue({ floors, me }: Node, depth: number): number {
  const lead = influenceOf(floors, me) - influenceOf(floors, rivalOf({ me }));
  // The lead is added so that bigger wins rank higher: a lead of 3 at depth 2 gives 1,002,003.
  // Equal influence gives 0.
  return Math.sign(lead) * (WIN_SCORE + depth * SOONER) + lead;
}

/**
 * Must stay below `levels`, which it reads on load. Changing medium's tolerance also shifts
 * expert's search margin and the thinking times.
 */
const CLOSE_CALL = levels.medium.play.tolerance;
const OPENING = { blocks: 2, factor: 0.4 };

const bestOf = (scored: readonly ScoredCandidate<number>[]) =>
  Math.max(...scored.map(({ score }) => score));

/**
 * Estimates a human player's thinking time: longer if more moves are nearly as good as the best
 * one.
 */
function effortOf(scored: readonly ScoredCandidate<number>[], { reserves }: Node): number {
  const best = bestOf(scored);
  if (Math.abs(best) >= DECIDED_SCORE) return 0.3;
  const behind = scored.map(({ score }) => best - score);
  // Distance to the nearest worse score, at most 60. Moves tied with the best are skipped here but
  // count as rivals below.
  const gap = Math.min(CLOSE_CALL, ...behind.filter((distance) => distance > 0));
  const rivals = behind.filter((distance) => distance <= CLOSE_CALL).length - 1;
  // Scores 100, 85, 70 and 0 give a gap of 15 and 2 rivals: 0.2 + 0.25 + 0.225 = 0.675. In the
  // opening, that shrinks to 0.27.
  const effort = 0.2 + 0.5 * Math.min(1, rivals / 4) + 0.3 * (1 - gap / CLOSE_CALL);
  const placed = ALL_BLOCKS - reserves[0] - reserves[1];
  return placed < OPENING.blocks ? effort * OPENING.factor : effort;
}
