import { entriesOf, fields, listOf, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
} from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf, cellAt, withMark } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  candidateGrid,
  cellUnits,
  emptyCells,
  type Fill,
  type Grid,
  isDigit,
  SIZE,
  SPOTS,
  unitCells,
  unitsClosedAt,
} from "./board";
import { distinctCells, nakedSingles, pairsDeductions, singlesInBoxes } from "./deduction";
import { endgameScores } from "./endgame";
import type { SudokuState } from "./state";

type FillMove = { type: "fill" } & Fill;
/** The number of cells for which the bot deduced a digit; 0 after a guess. */
type Deductions = number;
type View = Pick<SudokuState, "players" | "turn" | "phase" | "board" | "scores" | "emptyCount">;
type Context = BotContext<View, Deductions>;

interface Tuning {
  /**
   * The techniques used: `naked` singles, also hidden `singles` in boxes, or all singles after
   * excluding `pairs`.
   */
  sees: "naked" | "singles" | "pairs";
  /** The chance to guess a possible digit instead of deducing one. */
  hunch: number;
  /** The chance to look for hidden singles in boxes if there is no naked single. */
  secondLook: number;
  band: PlausibleBand;
  /** The weight of being the player who gets the next easy digit. */
  tempo: number;
  /** With this many empty cells or fewer, the bot plays perfectly. */
  endgame: number;
}

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    sees: "naked",
    hunch: 0.02,
    secondLook: 0.85,
    tempo: 0,
    endgame: 0,
    band: { tolerance: 6, temperature: 3 },
  },
  medium: {
    sees: "singles",
    hunch: 0,
    secondLook: 0,
    tempo: 0,
    endgame: 0,
    band: { tolerance: 1, temperature: 0.5 },
  },
  expert: {
    sees: "pairs",
    hunch: 0,
    secondLook: 0,
    tempo: 1,
    endgame: 16,
    band: { tolerance: 0 },
  },
};

/** The bot deduces digits as a human player would, without using the solution. */
export const strategy: BotStrategy<View, FillMove, Deductions> = {
  gameId: "sudoku",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    const grid = candidateGrid(state.board);
    return SPOTS.flatMap(({ row, col }) =>
      grid[row]![col]!.map((digit) => moveOf({ row, col, digit })),
    );
  },

  choose(context, actions, budget) {
    const { board } = context.state;
    const { random } = budget;
    const { hunch, secondLook, band, endgame } = forLevel(levels, context);
    // A digit that the server refused earlier may be missing from `actions`.
    const isOpen = (fill: Fill) => actions.some((action) => isSame(action, fill));
    context.analysis = 0;
    const hunchFill = rollChance(random, hunch) ? guessFewest(board, random, 2) : null;
    if (hunchFill && isOpen(hunchFill)) return moveOf(hunchFill);

    let deductions = deduce(context).filter(isOpen);
    if (deductions.length === 0 && rollChance(random, secondLook)) {
      deductions = singlesInBoxes(candidateGrid(board)).filter(isOpen);
    }
    context.analysis = distinctCells(deductions);
    if (deductions.length === 0) {
      const guess = guessFewest(board, random, 1);
      return guess && isOpen(guess) ? moveOf(guess) : actions[0]!;
    }
    const isEndgame = emptyCells(board).length <= endgame;
    const exact = isEndgame ? endgameScores(board, budget)?.filter((e) => isOpen(e.candidate)) : [];
    if (exact?.length) return moveOf(pickPlausible(exact, random, { tolerance: 0 }));
    return moveOf(pickPlausible(weigh(board, deductions, context), random, band));
  },

  weighed(context, actions) {
    return context.analysis || distinctCells(actions);
  },

  effort: (context) => (context.analysis ? EFFORT.found : EFFORT.guessed),

  thinkMs(context, _actions, _chosen, random) {
    const count = context.analysis ?? distinctCells(deduce(context));
    const pace = 0.75 + random() * 0.5;
    // People take longer to find a digit if there are fewer to find.
    const ms = count === 0 ? 9000 + random() * 6000 : 2500 + 5500 / Math.sqrt(count);
    return ms * pace;
  },

  assess({ state, playerId }, { row, col }) {
    if (state.phase === FINISHED_PHASE) return null;
    const { scores, players, emptyCount } = state;
    const own = scores[playerId]!;
    const others = players.reduce((sum, player) => sum + scores[player]!, 0) - own;
    const standing = (own - others) / Math.max(1, own + others + emptyCount);
    return { standing, gain: unitsClosedAt(state.board, row, col).length > 0 };
  },
};

const EFFORT = { found: 0.3, guessed: 0.9 };

const moveOf = ({ row, col, digit }: Fill): FillMove => ({ type: "fill", row, col, digit });

function isSame(one: Fill, other: Fill): boolean {
  return one.digit === other.digit && one.row === other.row && one.col === other.col;
}

function deduce(context: Context): Fill[] {
  const { board } = context.state;
  const { sees } = forLevel(levels, context);
  if (sees === "pairs") return pairsDeductions(board);
  const grid = candidateGrid(board);
  return sees === "naked" ? nakedSingles(grid) : singlesInBoxes(grid);
}

/** Guesses a digit in one of the cells with the fewest candidates, but at least `atLeast`. */
function guessFewest(board: Grid, random: () => number, atLeast: number): Fill | null {
  const grid = candidateGrid(board);
  const open = SPOTS.filter(({ row, col }) => grid[row]![col]!.length >= atLeast);
  const fewest = Math.min(...open.map(({ row, col }) => grid[row]![col]!.length));
  const tight = open.filter(({ row, col }) => grid[row]![col]!.length === fewest);
  const oneOf = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  if (tight.length === 0) return null;
  const { row, col } = oneOf(tight);
  return { row, col, digit: oneOf(grid[row]![col]!) };
}

const WEIGHTS = { closed: 3, leftForRival: -1.5 };

/**
 * Scores each digit by the units that it completes, minus those that the rival could complete next.
 */
function weigh(board: Grid, fills: readonly Fill[], context: Context): ScoredCandidate<Fill>[] {
  const { tempo } = forLevel(levels, context);
  const side = emptyCells(board).length % 2 === 1 ? tempo : -tempo;
  return fills.map((candidate) => {
    const { row, col, digit } = candidate;
    const missing = cellUnits(row, col).map(({ kind, index }) => emptyIn(board, kind, index));
    const closed = missing.filter((count) => count === 1).length;
    const left = missing.filter((count) => count === 2).length;
    let score = WEIGHTS.closed * closed + WEIGHTS.leftForRival * left;
    if (side !== 0) {
      const after = candidateGrid(withMark(board, row, col, digit));
      score += side * distinctCells(singlesInBoxes(after));
    }
    return { candidate, score };
  });
}

function emptyIn(board: Grid, ...unit: Parameters<typeof unitCells>): number {
  return unitCells(...unit).filter(({ row, col }) => cellAt(board, row, col) === null).length;
}

const isView = fields({
  players: listOf(isCount, 2),
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  board: boardOf(SIZE, SIZE, isDigit),
  scores: entriesOf(isCount),
  emptyCount: isCount,
});
