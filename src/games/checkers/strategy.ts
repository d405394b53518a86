/*
 * Chooses moves for the checkers bot. `choose` turns the offered actions into candidates, scores
 * them by one of three methods depending on level and lapses, and picks among the plausible ones.
 * The scores are kept in `context.analysis`, from which `effort` later works out how long the bot
 * should seem to think. Searching runs on nodes that hold a board and the colour to move; each
 * score is from the view of that colour, so it changes sign between a node and its child.
 */
import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { deepenRoot, type RootSearch, scoreRoot } from "@/runtime/bots/deepening";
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
  applyCheckersMove,
  type Board,
  type CheckersMove,
  type Color,
  checkersMoves,
  isPiece,
  otherColor,
  SIZE,
} from "./board";
import { checkersEval } from "./evaluation";
import type { CheckersState } from "./rules";

type Move = { type: "move"; from: Spot; path: Spot[] };
type Context = BotContext<View, number[]>;

/**
 * The part of the state the bot reads; legal moves are worked out again from the board.
 */
type View = Pick<CheckersState, "players" | "turn" | "phase" | "moveNumber" | "redSeat" | "board">;

interface Tuning {
  /** Search depth in plies, including the bot's own move. */
  depth: number;
  /** Extends the search until all captures are played out. */
  settles: boolean;
  band: PlausibleBand;
  /** Probabilities of ignoring the opponent's replies, and of missing a win. */
  lapses: { threat: number; win: number };
  /** Searches deeper step by step, up to this many positions. */
  deepening?: { nodes: number };
}

const CHECKERS_BAND: PlausibleBand = { tolerance: 8, slip: { chance: 0.06, tolerance: 20 } };
/** When the game is decided, play the quickest win or the slowest loss. */
const DECIDED_BAND: PlausibleBand = { tolerance: 0 };
const ATTENTIVE = { threat: 0, win: 0 };

/**
 * Easy looks one ply ahead but still plays out captures; medium looks two plies ahead and stops
 * there; expert deepens towards ten within a limit on positions.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    depth: 1,
    settles: true,
    band: scaleBand(CHECKERS_BAND, { tolerance: 3, slipChance: 2, slipTolerance: 3 }),
    lapses: DEFAULT_LAPSES,
  },
  medium: { depth: 2, settles: false, band: CHECKERS_BAND, lapses: ATTENTIVE },
  expert: {
    depth: 10,
    settles: true,
    band: { tolerance: 2 },
    lapses: ATTENTIVE,
    deepening: { nodes: 25_000 },
  },
};

export const strategy: BotStrategy<View, Move, number[]> = {
  gameId: "checkers",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions(context) {
    const { phase, turn } = context.state;
    // Returns nothing when the bot isn't on turn, so `choose` must not be called with that list.
    if (phase === FINISHED_PHASE || turn !== context.playerId) return [];
    return movesOf(rootOf(context)).map(({ from, path }) => ({ type: "move", from, path }));
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    // Both chances are rolled before any branch, so each decision draws them in the same order.
    const missesWin = rollChance(budget.random, tuning.lapses.win);
    const missesThreat = rollChance(budget.random, tuning.lapses.threat);
    const candidates = candidatesOf(context, actions);
    // A missed threat skips the search altogether. `missesWin` matters here and in
    // `settledScores`, not in the fixed-depth search.
    const scored = missesThreat
      ? candidates.map((candidate) => ({ candidate, score: carelessScore(candidate, missesWin) }))
      : tuning.settles
        ? settledScores(candidates, budget, tuning, missesWin)
        : shallowScores(candidates, budget, tuning);
    // `effort` reads this, so it has to be called after `choose` on the same context.
    context.analysis = scored.map(({ score }) => score);
    // With nothing scored, `Math.max` would give -Infinity and there would be nothing to pick
    // from.
    if (scored.length === 0) return actions[0]!;
    const best = Math.max(...scored.map(({ score }) => score));
    // The absolute value covers lost positions too: the narrow band then holds out for the slowest
    // loss.
    const band = Math.abs(best) >= DECIDED_SCORE ? DECIDED_BAND : tuning.band;
    return pickPlausible(scored, budget.random, band).action;
  },

  effort: (context) => effortOf(context.analysis ?? [], context),

  assess(context, chosen) {
    const root = rootOf(context);
    const move = movesOf(root).find((legal) => moveKey(legal) === moveKey(chosen));
    if (!move) return null;
    const after = applyCheckersMove(root.board, move);
    // Squeezes the lead into the range -1 to 1: one man ahead, about 100 points, gives tanh(0.25),
    // roughly 0.24.
    const standing = Math.tanh(checkersEval(after, root.me) / STANDING_SCALE);
    return move.captures.length > 0 ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  moveNumber: isCount,
  redSeat: oneOf(0, 1),
  board: boardOf(SIZE, SIZE, isPiece),
});

const WIN_SCORE = 1_000_000;
/**
 * Static scores stay far below this: twelve kings are worth less than 2,000. Any score beyond it
 * therefore comes from a win or loss that was found.
 */
const DECIDED_SCORE = WIN_SCORE / 2;
const INFINITE_SCORE = 4 * WIN_SCORE;
const STANDING_SCALE = 400;

interface Node {
  board: Board;
  /** The colour to move. */
  me: Color;
  /** Cached by `movesOf`. */
  moves?: CheckersMove[];
}

interface Candidate {
  action: Move;
  /** The position after `action`. */
  child: Node;
}

/**
 * Makes a new node each time, so moves cached on one root aren't shared with the next.
 */
function rootOf({ state, playerId }: Context): Node {
  return { board: state.board, me: playerId === state.players[state.redSeat] ? "r" : "w" };
}

function childOf({ board, me }: Node, move: CheckersMove): Node {
  return { board: applyCheckersMove(board, move), me: otherColor(me) };
}

/**
 * Keeps the order of `movesOf`, not that of `actions`, and drops legal moves that weren't offered.
 */
function candidatesOf(context: Context, actions: readonly Move[]): Candidate[] {
  const root = rootOf(context);
  const offered = new Map(actions.map((action) => [moveKey(action), action]));
  return movesOf(root).flatMap((move) => {
    const action = offered.get(moveKey(move));
    return action ? [{ action, child: childOf(root, move) }] : [];
  });
}

/**
 * Joins square numbers, so a3-b4 gives "40,33". The whole path is needed, as chains may share
 * their first squares.
 */
function moveKey({ from, path }: Pick<Move, "from" | "path">): string {
  return [from, ...path].map(squareIndex).join();
}

/** Sorted so that alpha-beta prunes early: long captures first, then new kings. */
function movesOf(node: Node): CheckersMove[] {
  // Sorting in place is fine here, because `checkersMoves` builds a new array on each call.
  node.moves ??= checkersMoves(node.board, node.me).sort(
    (a, b) =>
      b.captures.length - a.captures.length ||
      Number(b.promotes) - Number(a.promotes) ||
      moveOrderKey(a) - moveOrderKey(b),
  );
  return node.moves;
}

/**
 * Square numbers stay below 64, so a factor of 100 keeps the two parts apart: c3-b4 gives 42 * 100
 * + 33 = 4233. This makes the order repeatable.
 */
function moveOrderKey({ from, path }: CheckersMove): number {
  return squareIndex(from) * 100 + squareIndex(path[0]!);
}

function squareIndex({ row, col }: Spot): number {
  return row * SIZE + col;
}

/**
 * The side to move loses when stuck, which also covers having no pieces left.
 */
const isStuck = (node: Node) => movesOf(node).length === 0;
const scoreNode = ({ board, me }: Node) => checkersEval(board, me);

/** Score for a bot that ignores the opponent's replies. */
function carelessScore({ child }: Candidate, missesWin: boolean): number {
  // The child is scored for the opponent, hence the minus sign. A missed win is judged like any
  // other position.
  return isStuck(child) && !missesWin ? WIN_SCORE : -scoreNode(child);
}

const SEARCH: SearchSpec<Node, CheckersMove> = {
  moves: movesOf,
  child: childOf,
  evaluate: scoreNode,
  // A quicker win scores higher.
  noMovesScore: (_node, depth) => -(WIN_SCORE + Math.max(depth, 0)),
  infinity: INFINITE_SCORE,
};

/** Fixed-depth search without extensions. */
function shallowScores(
  candidates: readonly Candidate[],
  budget: BotBudget,
  { depth }: Tuning,
): ScoredCandidate<Candidate>[] {
  const { negamax } = createSearch(SEARCH, budget);
  const { scored } = scoreRoot(candidates, depth, {
    // The bot's move has used one ply. The full window makes every score exact, which picking
    // among near-equal moves relies on.
    scoreOf: ({ child }, plies) => -negamax(child, plies - 1, -INFINITE_SCORE, INFINITE_SCORE),
    margin: INFINITE_SCORE,
    isSpent: budget.expired,
  });
  return scored;
}

/** Searches up to this depth ignore the limit on positions. */
const SHALLOW_DEPTH = 2;
/** Scores within this distance of the best must be exact. */
const MIN_MARGIN = 100;

/**
 * Extends the search while a capture is possible: it is mandatory, so a static score would mislead.
 */
function settledScores(
  candidates: readonly Candidate[],
  budget: BotBudget,
  { depth, band, deepening }: Tuning,
  missesWin: boolean,
): ScoredCandidate<Candidate>[] {
  // These two are shared by the callbacks below: `cutoff` counts, `mayBegin` sets the limit, and
  // the count carries over from one depth to the next.
  let nodes = 0;
  let limit = Infinity;
  const { negamax } = createSearch(
    {
      ...SEARCH,
      // A score ends the search at this node; null lets it go on.
      cutoff(node) {
        nodes += 1;
        return budget.spend() || nodes > limit ? scoreNode(node) : null;
      },
      // Replaces the usual step of one ply, so that pending captures can hold the depth open.
      scoreMove(node, move, plies, alpha, beta, search) {
        const child = childOf(node, move);
        return -search(child, pliesAfter(child, plies), -beta, -alpha);
      },
    },
    budget,
  );
  const root: RootSearch<Candidate> = {
    scoreOf(candidate, plies, floor) {
      const { child } = candidate;
      if (missesWin && isStuck(child)) return carelessScore(candidate, missesWin);
      // The floor is seen from the bot's side, so it becomes the child's upper bound with its sign
      // changed: a floor of 50 gives -50. The cap keeps an infinite floor within the search's
      // range.
      const beta = Math.min(-floor, INFINITE_SCORE);
      return -negamax(child, pliesAfter(child, plies), -INFINITE_SCORE, beta);
    },
    margin: 1 + Math.max(band.tolerance, band.slip?.tolerance ?? 0, MIN_MARGIN),
    isSpent: () => nodes > limit || budget.expired(),
  };
  // Without deepening, `from` equals `to` and a single pass runs at the full depth.
  return deepenRoot(candidates, root, {
    from: deepening ? 1 : depth,
    to: depth,
    mayBegin(plies) {
      const deep = plies > SHALLOW_DEPTH;
      // A deeper pass starts only while at most a quarter of the limit is used, here 6,250 of
      // 25,000 positions, as it is likely to cost far more than the one before.
      if (deep && deepening && nodes > deepening.nodes / 4) return false;
      limit = deep && deepening ? deepening.nodes : Infinity;
      return true;
    },
  });
}

/**
 * On the last ply a possible capture keeps one ply in hand, so the search continues until the
 * position is quiet; otherwise 3 becomes 2 and 1 becomes 0. This ends because every capture
 * removes a piece.
 */
function pliesAfter(child: Node, plies: number): number {
  const captures = movesOf(child)[0]?.captures.length ?? 0;
  return plies <= 1 && captures > 0 ? 1 : plies - 1;
}

const CLOSE_CALL = CHECKERS_BAND.tolerance;
const WIDE_SPREAD = 100;
const CROWD = 6;
/**
 * All but `decided` add up to 1, the highest effort before the factors below.
 */
const EFFORTS = { decided: 0.2, least: 0.05, choice: 0.45, closeness: 0.25, spread: 0.25 };
/** Captures and the first moves take the bot less time. */
const CAPTURE_FACTOR = 0.6;
const OPENING = { moves: 4, factor: 0.4 };

/**
 * Many equally good moves and large score differences make the bot take longer, as a person would.
 */
function effortOf(found: readonly number[], context: Context): number | undefined {
  const distinct = [...new Set(found)].sort((a, b) => b - a);
  const [best, second] = distinct;
  if (best === undefined) return undefined;
  if (Math.abs(best) >= DECIDED_SCORE) return EFFORTS.decided;
  // A lone score counts as a full gap, so it adds nothing for closeness. A gap of 2 out of 8 gives
  // 0.75.
  const gap = second === undefined ? CLOSE_CALL : best - second;
  const closeness = 1 - Math.min(1, gap / CLOSE_CALL);
  // Leaves out moves that lose by force, which would stretch the spread to its maximum. The list
  // can't be empty, since `best` is known to be undecided here.
  const lowest = Math.min(...distinct.filter((score) => score > -DECIDED_SCORE));
  const spread = Math.min(1, (best - lowest) / WIDE_SPREAD);
  // Includes the best score itself, so the logarithm below is never negative: 1 gives 0, 3 gives
  // about 0.61, and 6 or more give 1.
  const crowd = distinct.filter((score) => best - score <= CLOSE_CALL).length;
  const choice = Math.min(1, Math.log(crowd) / Math.log(CROWD));
  const effort =
    EFFORTS.least +
    EFFORTS.choice * choice +
    EFFORTS.closeness * closeness +
    EFFORTS.spread * spread;
  // Scores exist at this point, so there is a first legal move; being sorted first, it is a
  // capture if any move is.
  const captures = movesOf(rootOf(context))[0]!.captures.length > 0 ? CAPTURE_FACTOR : 1;
  return effort * captures * (context.state.moveNumber < OPENING.moves ? OPENING.factor : 1);
}
