import { fields, nullOr, oneOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import { DEFAULT_LAPSES, forLevel } from "@/runtime/bots/levels";
import { type PlausibleBand, pickPlausible, rollChance } from "@/runtime/bots/plausible";
import type { BotBudget, BotContext, BotLevel, BotStrategy } from "@/runtime/bots/strategy";
import { boardOf } from "@/runtime/grid/spots";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import {
  BOXES,
  boxesClosedBy,
  type Drawing,
  EXTENTS,
  LINES,
  type Line,
  undrawnEdges,
} from "./board";
import {
  capturable,
  closes,
  draw,
  EDGE_BOXES,
  type EdgeBoard,
  edgeBoardOf,
  indexOfLine,
  type LineIndex,
  openEdges,
  rewind,
} from "./edgeBoard";
import type { DotsBoxesState } from "./rules";
import { solveRoot, takeAll } from "./solver";

type LineMove = { type: "line" } & Line;

type View = Pick<DotsBoxesState, "turn" | "phase" | "chain" | keyof Drawing>;

interface Tuning {
  /** Leaves the last two boxes of a chain, so that the opponent has to open the next one. */
  doubleCross: boolean;
  /** Solves the end of the game exactly. */
  reads: boolean;
  /** `safe` applies to lines that give no box away, `sacrifice` to those that do. */
  safe: PlausibleBand;
  sacrifice: PlausibleBand;
  /** Probabilities of missing a capture, and of not noticing that a line gives boxes away. */
  overlooks: { win: number; threat: number };
}

const ATTENTIVE = { win: 0, threat: 0 };
const careful = { safe: { tolerance: 1 }, sacrifice: { tolerance: 0 }, overlooks: ATTENTIVE };

const levels: Readonly<Record<BotLevel, Tuning>> = {
  easy: {
    doubleCross: false,
    reads: false,
    safe: { tolerance: 2 },
    sacrifice: { tolerance: 2 },
    overlooks: DEFAULT_LAPSES,
  },
  medium: { doubleCross: true, reads: false, ...careful },
  expert: { doubleCross: true, reads: true, ...careful },
};

/** Completes boxes first, then draws safe lines, then gives away as few boxes as possible. */
export const strategy: BotStrategy<View, LineMove> = {
  gameId: "dotsboxes",
  levels,

  readState: (raw) => (isView(raw) ? raw : null),

  actions({ state, playerId }) {
    if (state.phase === FINISHED_PHASE || state.turn !== playerId) return [];
    return undrawnEdges(state).map((line) => ({ type: "line", ...line }));
  },

  choose(context, actions, budget) {
    const line = chooseLine(context, actions.map(indexOfLine), budget);
    return { type: "line", ...LINES[line]! };
  },

  weighed({ state }) {
    const board = edgeBoardOf(state);
    const open = openEdges(board);
    const closing = open.filter((line) => closes(board, line) > 0);
    const safe = open.filter((line) => boxesOpened(board, line) === 0);
    return closing.length || safe.length || open.length;
  },

  effort: ({ state }, _actions, chosen) => effortOf(edgeBoardOf(state), indexOfLine(chosen)),

  assess({ state, playerId }, chosen) {
    const closed = boxesClosedBy(state, chosen).length;
    const boxes = state.boxes.flat().filter((owner) => owner !== null);
    const own = boxes.filter((owner) => owner === playerId).length;
    const standing = (2 * own - boxes.length + closed) / BOXES ** 2;
    return closed > 0 ? { standing, gain: true } : { standing };
  },
};

const isView = fields({
  turn: nullOr(isCount),
  phase: oneOf("move", FINISHED_PHASE),
  chain: isCount,
  hEdges: boardOf(...EXTENTS.h, isCount),
  vEdges: boardOf(...EXTENTS.v, isCount),
  boxes: boardOf(BOXES, BOXES, isCount),
});

function chooseLine(
  context: BotContext<View>,
  legal: readonly LineIndex[],
  budget: BotBudget,
): LineIndex {
  const { doubleCross, reads, safe, sacrifice, overlooks } = forLevel(levels, context);
  const board = edgeBoardOf(context.state);
  const missesCapture = rollChance(budget.random, overlooks.win) && context.state.chain === 0;
  const missesThreat = rollChance(budget.random, overlooks.threat);
  if (reads) {
    const exact = readExact(board, legal, budget);
    if (exact !== null) return exact;
  }
  const closing = legal.filter((line) => closes(board, line) > 0);
  const quiet = legal.filter((line) => closes(board, line) === 0);
  if (closing.length > 0 && (!missesCapture || quiet.length === 0)) {
    return (doubleCross ? doubleCrossLine(board, quiet) : null) ?? mostClosing(board, closing);
  }

  const pick = (lines: readonly LineIndex[], band: PlausibleBand, cost: typeof haulAfter) =>
    pickPlausible(
      lines.map((line) => ({ candidate: line, score: -cost(board, line) })),
      budget.random,
      band,
    );
  const harmless = quiet.filter((line) => boxesOpened(board, line) === 0);
  if (harmless.length === 0) return pick(quiet, sacrifice, haulAfter);
  return pick(missesThreat ? quiet : harmless, safe, singlesTouched);
}

function readExact(
  board: EdgeBoard,
  legal: readonly LineIndex[],
  budget: BotBudget,
): LineIndex | null {
  const solved = solveRoot(board, budget.expired)?.filter(({ line }) => legal.includes(line));
  if (!solved?.length) return null;
  const candidates = solved.map(({ line, score }) => ({ candidate: line, score }));
  return pickPlausible(candidates, budget.random, { tolerance: 0 });
}

function mostClosing(board: EdgeBoard, lines: readonly LineIndex[]): LineIndex {
  return lines.find((line) => closes(board, line) === 2) ?? lines[0]!;
}

/** Number of boxes that the opponent could complete at once; 0 for a safe line. */
function boxesOpened(board: EdgeBoard, line: LineIndex): number {
  const depth = board.trail.length;
  draw(board, line);
  const opened = capturable(board).length;
  rewind(board, depth);
  return opened;
}

/**
 * Number of boxes to which the line adds the second side. Whoever draws the third side gives the box
 * away.
 */
function singlesTouched({ sides }: EdgeBoard, line: LineIndex): number {
  return EDGE_BOXES[line]!.filter((box) => sides[box] === 1).length;
}

/** Number of boxes that the opponent can take after this line. */
function haulAfter(board: EdgeBoard, line: LineIndex): number {
  const depth = board.trail.length;
  draw(board, line);
  const haul = takeAll(board).length;
  rewind(board, depth);
  return haul;
}

/**
 * Returns a line that leaves the last two boxes to the opponent, if every other line would then
 * cost the opponent more than two; otherwise null.
 */
function doubleCrossLine(board: EdgeBoard, quiet: readonly LineIndex[]): LineIndex | null {
  const depth = board.trail.length;
  const taken = takeAll(board).length;
  const open = openEdges(board);
  const mustGiveMore = open.length > 0 && open.every((line) => haulAfter(board, line) > 2);
  rewind(board, depth);
  if (taken !== 2 || !mustGiveMore) return null;
  return quiet.find((line) => haulAfter(board, line) === 2) ?? null;
}

/** The bot takes longest when it leaves boxes to the opponent, and no time for a capture. */
function effortOf(board: EdgeBoard, chosen: LineIndex): number {
  const open = openEdges(board);
  if (closes(board, chosen) > 0) return 0;
  if (open.some((line) => closes(board, line) > 0)) return 0.8;
  const safe = open.filter((line) => boxesOpened(board, line) === 0).length;
  if (safe > 0) return 0.25 + 0.5 * Math.max(0, 1 - safe / 20);
  const hauls = new Set(open.map((line) => haulAfter(board, line)));
  return hauls.size > 1 ? 0.7 : 0.35;
}
