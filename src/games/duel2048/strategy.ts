/*
 * Chooses slides for a bot by rating the board that each possible slide leaves. A checked view of
 * the state yields the open directions, each slide gets a score, and pickPlausible selects one
 * within the band of the bot's level. The levels differ in that band and in whether they ignore
 * the order of the tiles or look ahead to the next tile. The shaped scores are kept in the
 * context, where effort and thinking time use them to tell how close the decision is.
 */
import { entriesOf, fields, isFlag, listOf, oneOf } from "@/core/checks";
import { clamp, isCount } from "@/core/numbers";
import { forLevel } from "@/runtime/bots/levels";
import {
  type PlausibleBand,
  pickPlausible,
  rollChance,
  type ScoredCandidate,
  scaleBand,
} from "@/runtime/bots/plausible";
import type { BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { DIRECTIONS, type Direction } from "@/runtime/grid/directions";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  type Board,
  boardCanMove,
  CELLS,
  emptyCells,
  largestTile,
  openDirections,
  SIDE,
  slideBoard,
} from "./board";
import { type Duel2048State, racerOf } from "./state";

type Slide = { type: "slide"; direction: Direction };
type Context = BotContext<View, ScoredCandidate<Slide>[]>;

/**
 * The strategy is limited to these fields, so it can't use anything else from the state.
 */
type View = Pick<Duel2048State, "players" | "phase" | "privateBoard" | "racers">;

interface Tuning {
  play: PlausibleBand;
  /**
   * The chance that a decision considers only points and free cells, not the order of the tiles.
   */
  forgetsShape: number;
  /** Considers every tile that may appear next. */
  readsSpawn: boolean;
}

const medium: PlausibleBand = {
  tolerance: 14,
  temperature: 6,
  slip: { chance: 0.06, tolerance: 40 },
};
/**
 * Easy forgets the order of the tiles in about half of its decisions. Expert has a narrower band
 * than medium, no slip, and looks one tile ahead.
 */
const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    play: scaleBand(medium, { tolerance: 5, slipChance: 5, slipTolerance: 3 }),
    forgetsShape: 0.5,
    readsSpawn: false,
  },
  medium: { play: medium, forgetsShape: 0, readsSpawn: false },
  expert: { play: { tolerance: 4, temperature: 2 }, forgetsShape: 0, readsSpawn: true },
};

/** With this difference between the two best slides, the decision is obvious. */
const CLEAR_LEAD = 30;
/**
 * The weights add up to 1, so weighted sums over them are averages. They match the odds that solo
 * sessions use.
 */
const SPAWNS = [
  { value: 2, weight: 0.9 },
  { value: 4, weight: 0.1 },
];
/**
 * Far more than free cells can add, which is at most 14 * 16 = 224, so a blocked board outweighs
 * them.
 */
const NO_MOVE_COST = 10_000;
const CORNERS = [0, SIDE - 1, CELLS - SIDE, CELLS - 1];

/** The bot knows only its own board and the public data. */
export const strategy: BotStrategy<View, Slide, ScoredCandidate<Slide>[]> = {
  gameId: "duel2048",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    const races = state.phase === "race" && state.players.includes(playerId);
    // No actions are offered outside the race or after the bot's own board is finished.
    if (!races || racerOf(state, playerId).finished) return [];
    return openDirections(state.privateBoard).map((direction) => ({ type: "slide", direction }));
  },

  choose(context, actions, budget) {
    const tuning = forLevel(levels, context);
    const forgets = rollChance(budget.random, tuning.forgetsShape);
    // Forgetting takes precedence over looking ahead. spawnAverage rates only what follows the
    // slide, so the points of the slide itself are added here.
    const candidates = forgets
      ? scored(context, (board, gained) => boardValue(board, gained, false))
      : tuning.readsSpawn
        ? scored(context, (board, gained) => gained + spawnAverage(board))
        : shapedScores(context);
    if (candidates.length === 0) return actions[0]!;
    return pickPlausible(candidates, budget.random, tuning.play);
  },

  effort(context) {
    // A clear decision can make closeness negative, so the effort has a lower limit of 0.1.
    return clamp(closeness(context), 0.1, 1);
  },

  thinkMs(context, _actions, _chosen, random) {
    const { state, playerId } = context;
    const rival = state.players.find((player) => player !== playerId)!;
    // A finished rival no longer matters for timing, so the bot takes between 160 and 280 ms.
    if (racerOf(state, rival).finished) return 160 + 120 * random();
    const fill = 1 - emptyCells(state.privateBoard).length / CELLS;
    // A fuller board and a closer decision take longer. Half full with two equal slides gives 450
    // + 325 + 450 = 1225 ms, varied by up to a quarter either way.
    return (450 + 650 * fill + 450 * Math.max(0, closeness(context))) * (0.75 + 0.5 * random());
  },

  assess({ state, playerId }) {
    const rival = state.players.find((player) => player !== playerId)!;
    const lead = racerOf(state, playerId).score - racerOf(state, rival).score;
    // A lead of 1024 points gives 0.5, and 2048 or more gives the maximum of 1.
    return { standing: clamp(lead / 2048, -1, 1) };
  },
};

/**
 * Requires exactly two players, which the search for the rival relies on, and a full board, so
 * that each cell can be read.
 */
const isView = fields({
  players: listOf(isCount, 2),
  phase: oneOf("starting", "race", FINISHED_PHASE),
  privateBoard: listOf(isCount, CELLS),
  racers: entriesOf(fields({ score: isCount, moves: isCount, largest: isCount, finished: isFlag })),
});

/** 1 if the two best slides are equally good, 0 or less if one is clearly better. */
function closeness(context: Context): number {
  const [best, second] = shapedScores(context)
    .map(({ score }) => score)
    .sort((a, b) => b - a);
  // A lead of 15 gives 0.5 and a lead of 30 gives 0. With fewer than two slides there is nothing
  // to weigh, so the result is also 0.
  return second === undefined ? 0 : 1 - (best! - second) / CLEAR_LEAD;
}

function scored(
  { state }: Context,
  worth: (board: Board, gained: number) => number,
): ScoredCandidate<Slide>[] {
  // Slides that change nothing are left out, so the list can be shorter than four or empty.
  return DIRECTIONS.flatMap((direction) => {
    const { board, gained, moved } = slideBoard(state.privateBoard, direction);
    const candidate: Slide = { type: "slide", direction };
    return moved ? [{ candidate, score: worth(board, gained) }] : [];
  });
}

/** Cached, because the choice, the effort and the thinking time all need it. */
function shapedScores(context: Context): ScoredCandidate<Slide>[] {
  // boardValue gets only two arguments from scored, so it includes the order of the tiles. The
  // cached list stays right only while the context keeps the same state.
  const known = context.analysis ?? scored(context, boardValue);
  context.analysis = known;
  return known;
}

/**
 * Rates points, free cells and the order of the tiles: the largest should be in a corner, the
 * others sorted.
 */
export function boardValue(board: Board, gained: number, shaped = true): number {
  const empty = emptyCells(board);
  const top = largestTile(board);
  // Each free cell is worth 14 points, so a merge pays twice: with its points and with the cell it
  // frees.
  let value = gained + 14 * empty.length;
  if (shaped) {
    // The bonus grows with the tile: a 512 in a corner adds 307.2.
    if (CORNERS.some((cell) => board[cell] === top)) value += 0.6 * top;
    value -= 3 * monotonyPenalty(board);
  }
  // Only with a single free cell does the next tile fill the board. If both values block it, the
  // cost is 10,000. If only a 4 does, it is 1,000.
  if (empty.length === 1) {
    const ends = SPAWNS.filter((spawn) => !boardCanMove(withTile(board, empty[0]!, spawn.value)));
    value -= NO_MOVE_COST * ends.reduce((sum, { weight }) => sum + weight, 0);
  }
  return value;
}

/**
 * The cell indexes of each row, then of each column.
 */
const LINES = [
  ...Array.from({ length: SIDE }, (_, row) => [0, 1, 2, 3].map((col) => row * SIDE + col)),
  ...Array.from({ length: SIDE }, (_, col) => [0, 1, 2, 3].map((row) => row * SIDE + col)),
];

/** How far the lines are from being sorted, in either direction. */
function monotonyPenalty(board: Board): number {
  let penalty = 0;
  for (const cells of LINES) {
    // Counts in doublings, so a step from 2 to 4 weighs as much as one from 512 to 1024. An empty
    // cell counts as 0, below a 2.
    const steps = cells.map((cell) => (board[cell] ? Math.log2(board[cell]) : 0));
    let [rises, falls] = [0, 0];
    for (let step = 1; step < SIDE; step++) {
      const change = steps[step]! - steps[step - 1]!;
      if (change > 0) rises += change;
      else falls -= change;
    }
    // The smaller sum is what spoils the better order. For 2, 8, 4, 16 the rises add up to 4 and
    // the falls to 1, so the penalty is 1. A sorted line costs nothing.
    penalty += Math.min(rises, falls);
  }
  return penalty;
}

/** The average value of the best next slide, over all tiles that may appear. */
function spawnAverage(board: Board): number {
  const empty = emptyCells(board);
  // Without a free cell no tile can appear, and the division at the end would be by zero.
  if (empty.length === 0) return boardValue(board, 0);
  let sum = 0;
  for (const cell of empty) {
    for (const { value, weight } of SPAWNS) {
      const next = withTile(board, cell, value);
      const values = DIRECTIONS.flatMap((direction) => {
        const slid = slideBoard(next, direction);
        return slid.moved ? [boardValue(slid.board, slid.gained)] : [];
      });
      // Assumes the best reply to each tile. If no slide is left, the full cost stands in for a
      // value.
      sum += weight * (values.length > 0 ? Math.max(...values) : -NO_MOVE_COST);
    }
  }
  // The weights for one cell add up to 1, so dividing by the number of cells gives the average,
  // with each cell equally likely.
  return sum / empty.length;
}

/**
 * Works on a copy, so the callers can try many tiles on the same board.
 */
function withTile(board: Board, cell: number, value: number): Board {
  const next = [...board];
  next[cell] = value;
  return next;
}
