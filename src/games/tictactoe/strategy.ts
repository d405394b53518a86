import { fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import { createSearch, type SearchSpec } from "@/runtime/bots/search";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf, cellAt, type Spot } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { SIZE } from "./board";
import { evaluateBoard, WIN_SCORE } from "./evaluation";
import {
  ALL_CELLS,
  CENTRE_ORDER,
  type Cells,
  cellBit,
  cellsOf,
  countCells,
  hasFullLine,
  threatCells,
} from "./lines";
import type { TicTacToeState } from "./rules";

type Place = { type: "move" } & Spot;
type Context = BotContext<View, Analysis>;

type View = Pick<TicTacToeState, "players" | "turn" | "phase" | "board">;

interface Tuning {
  /**
   * Lookahead depth in plies; the first entry whose `from` is at most the number of empty cells
   * applies.
   */
  ladder: readonly { from: number; plies: number }[];
  play: PlausibleBand;
  /** Chances to overlook the rival's threats, and the bot's own wins. */
  lapses: { threat: number; win: number };
  /** Detects wins one move earlier, and searches only the blocking move when there is a threat. */
  sharp: boolean;
  /** This depth is searched first; its result is used if the deeper search runs out of time. */
  backstop: number | null;
}

const NO_LAPSES = { threat: 0, win: 0 };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    ladder: [{ from: 0, plies: 2 }],
    play: { tolerance: 40, slip: { chance: 0.25, tolerance: 130 } },
    lapses: DEFAULT_LAPSES,
    sharp: false,
    backstop: null,
  },
  medium: {
    ladder: [{ from: 0, plies: 4 }],
    play: { tolerance: 14, slip: { chance: 0.08, tolerance: 30 } },
    lapses: NO_LAPSES,
    sharp: false,
    backstop: null,
  },
  expert: {
    ladder: [
      { from: 12, plies: 4 },
      { from: 10, plies: 5 },
      { from: 7, plies: 6 },
      { from: 0, plies: SIZE * SIZE },
    ],
    play: { tolerance: 2 },
    lapses: NO_LAPSES,
    sharp: true,
    backstop: 2,
  },
};

/** Wins if possible, else blocks a threat, else searches for one of the best moves. */
export const strategy: BotStrategy<View, Place, Analysis> = {
  gameId: "tictactoe",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return CENTRE_ORDER.filter(({ row, col }) => cellAt(state.board, row, col) === null).map(
      (spot) => ({ type: "move", ...spot }),
    );
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const analysis = think(context, actions, budget, tuning);
    context.analysis = analysis;
    if (analysis.forced) return analysis.forced;
    if (analysis.scored.length === 0) return actions[0]!;
    return pickPlausible(analysis.scored, budget.random, tuning.play);
  },

  effort: (context) => effortOf(context.analysis, positionOf(context)),

  assess(context, action) {
    const { own, rival } = positionOf(context);
    const after = own | cellBit(action);
    if (hasFullLine(after)) return { standing: 1, gain: true };
    const threats = countCells(threatCells(after, rival)) - countCells(threatCells(own, rival));
    const standing = Math.tanh(evaluateBoard(after, rival) / STANDING_SCALE);
    return threats > 0 ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  board: boardOf(SIZE, SIZE, isCount),
});

/** Maps scores to the range -1 to 1, so that two open lines of three give 0.9. */
const STANDING_SCALE = (2 * 100) / Math.atanh(0.9);

/** `own` are the marks of the side to move. */
interface Position {
  own: Cells;
  rival: Cells;
}

interface Analysis {
  /** A winning or blocking move; nothing was searched then. */
  forced: Place | null;
  scored: ScoredCandidate<Place>[];
}

function positionOf({ state, playerId }: Context): Position {
  const rival = state.players.find((player) => player !== playerId)!;
  return { own: cellsOf(state.board, playerId), rival: cellsOf(state.board, rival) };
}

function place({ own, rival }: Position, cell: Cells): Position {
  return { own: rival, rival: own | cell };
}

/** Moves whose scores differ by less count as equally good. */
const CLOSE_CALL = levels.medium.play.tolerance;
const INFINITE_SCORE = 4 * WIN_SCORE;

function think(
  context: Context,
  actions: readonly Place[],
  budget: BotBudget,
  { lapses, ladder, play, sharp, backstop }: Tuning,
): Analysis {
  const root = positionOf(context);
  const missesWin = rollChance(budget.random, lapses.win);
  const missesThreat = rollChance(budget.random, lapses.threat);
  const wins = threatCells(root.own, root.rival);
  const blocks = threatCells(root.rival, root.own);
  const firstIn = (cells: Cells) => actions.find((action) => cellBit(action) & cells);
  const forced = (!missesWin && firstIn(wins)) || (!missesThreat && firstIn(blocks));
  if (forced) return { forced, scored: [] };

  // The bot has overlooked these wins and blocks, so the search must not find them either.
  const seen = actions.filter((action) => !(cellBit(action) & (wins | blocks)));
  const candidates = seen.length > 0 ? seen : actions;
  const { negamax } = createSearch(searchSpec(budget, sharp), budget);
  const margin = Math.max(play.tolerance, play.slip?.tolerance ?? 0, CLOSE_CALL) + 1;

  function scoreAt(depth: number): ScoredCandidate<Place>[] {
    const scored: ScoredCandidate<Place>[] = [];
    let alpha = -INFINITE_SCORE;
    for (const candidate of candidates) {
      const next = place(root, cellBit(candidate));
      const score = -negamax(next, depth - 1, -INFINITE_SCORE, -alpha);
      if (budget.expired()) break;
      scored.push({ candidate, score });
      // Moves within the margin can still be chosen, so they need exact scores.
      alpha = Math.max(alpha, score - margin);
    }
    return scored;
  }

  const empty = SIZE * SIZE - countCells(root.own | root.rival);
  const depth = blocks ? 1 : ladder.find(({ from }) => from <= empty)!.plies;
  const shallow = backstop !== null && depth > backstop ? scoreAt(backstop) : null;
  const deep = scoreAt(depth);
  return { forced: null, scored: shallow && budget.expired() ? shallow : deep };
}

function searchSpec(budget: BotBudget, sharp: boolean): SearchSpec<Position, Cells> {
  const evaluate = ({ own, rival }: Position) => evaluateBoard(own, rival);
  return {
    child: place,
    evaluate,
    moves({ own, rival }) {
      // `cutoff` handles two or more threats, so there is at most one here, and it must be blocked.
      const threat = sharp ? threatCells(rival, own) : 0;
      if (threat) return [threat];
      return CENTRE_BITS.filter((cell) => !(cell & (own | rival)));
    },
    cutoff(position, depth) {
      const { own, rival } = position;
      // Prefers faster wins and slower losses.
      if (hasFullLine(rival)) return -(WIN_SCORE + depth);
      if ((own | rival) === ALL_CELLS) return 0;
      if (budget.spend()) return evaluate(position);
      if (sharp && threatCells(own, rival)) return WIN_SCORE + depth - 1;
      if (sharp && countCells(threatCells(rival, own)) > 1) return -(WIN_SCORE + depth - 2);
      return depth <= 0 ? evaluate(position) : null;
    },
  };
}

const CENTRE_BITS = CENTRE_ORDER.map(cellBit);

const DECIDED_EFFORT = 0.2;
const OPENING_MARKS = 2;
const OPENING_FACTOR = 0.4;

/** Estimates a human player's thinking time: longer if the two best scores are close. */
function effortOf(analysis: Analysis | undefined, { own, rival }: Position): number | undefined {
  if (!analysis) return undefined;
  if (analysis.forced) return 0;
  const scores = [...new Set(analysis.scored.map(({ score }) => score))].sort((a, b) => b - a);
  const [best, second] = scores;
  if (best === undefined) return undefined;
  if (Math.abs(best) >= WIN_SCORE / 2) return DECIDED_EFFORT;
  const gap = second === undefined ? CLOSE_CALL : best - second;
  const effort = DECIDED_EFFORT + (1 - DECIDED_EFFORT) * (1 - Math.min(1, gap / CLOSE_CALL));
  return countCells(own | rival) < OPENING_MARKS ? effort * OPENING_FACTOR : effort;
}
