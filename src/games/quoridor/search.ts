/*
 * Supplies the positions, move ordering and scoring on which the Quoridor bot's lookahead is
 * built. A `Node` is seen from the seat `me` that is to move; `childNode` returns a new node with
 * `me` swapped, so a child's score has to be negated for its parent. `orderedMoves` gathers steps
 * and walls, and `scoreMoves` ranks them by evaluating the child of each. `childNode` doesn't
 * check legality, so its moves must be legal already.
 */
import type { BotBudget } from "@/runtime/bots/strategy";
import {
  cellOf,
  colOf,
  type Graph,
  goalRow,
  keepsRoutes,
  listLegalWalls,
  pawnTargets,
  rowOf,
  SIZE,
  shortestPath,
  stepsToGoal,
  type WallSlot,
  wallConflicts,
  wallKey,
  withWall,
} from "./board";
import { positionKey, type QuoridorMove } from "./rules";

/**
 * Far above ordinary scores: even a lead of 80 steps counts only 8,000.
 */
export const WIN_SCORE = 1_000_000;
/** The score of being one step closer to the goal than the rival. */
const STEP_VALUE = 100;

/** A position in the search. */
export interface Node {
  pawns: readonly number[];
  walls: readonly WallSlot[];
  reserves: readonly number[];
  positions: Readonly<Record<string, number>>;
  graph: Graph;
  me: number;
  /** Moves played since the start of the game. */
  ply: number;
  /** The score of each wall in hand. */
  fence: number;
}

export function moveTo(cell: number): QuoridorMove {
  return { type: "move", row: rowOf(cell), col: colOf(cell) };
}

/**
 * Swapping `me` flips the sign exactly, as negamax needs. Two steps ahead with one wall more and a
 * fence of 12 gives 200 + 12 = 212.
 */
export function evaluate({ graph, pawns, reserves, me, fence }: Node): number {
  const lead = stepsToGoal(graph, pawns, 1 - me) - stepsToGoal(graph, pawns, me);
  return STEP_VALUE * lead + fence * (reserves[me]! - reserves[1 - me]!);
}

export function childNode(node: Node, move: QuoridorMove): Node {
  const { me } = node;
  const child: Node =
    move.type === "move"
      ? {
          ...node,
          pawns: node.pawns.map((cell, seat) => (seat === me ? cellOf(move.row, move.col) : cell)),
        }
      : {
          ...node,
          walls: [...node.walls, move],
          graph: withWall(node.graph, move),
          reserves: node.reserves.map((left, seat) => (seat === me ? left - 1 : left)),
          positions: {},
        };
  // Counts the position as `play` does, so that the search can notice repetitions.
  const key = positionKey(child.pawns, 1 - me);
  const positions = { ...child.positions, [key]: (child.positions[key] ?? 0) + 1 };
  return { ...child, positions, me: 1 - me, ply: node.ply + 1 };
}

/** Returns the `beam` most promising moves, or only the winning move if there is one. */
export function orderedMoves(
  node: Node,
  beam: number,
  walls: "every" | "route",
  budget: BotBudget,
): QuoridorMove[] {
  const steps = pawnTargets(node.graph, node.pawns, node.me);
  const winning = steps.find((cell) => rowOf(cell) === goalRow(node.me));
  if (winning !== undefined) return [moveTo(winning)];
  // Once the budget has run out, walls are left out and only the few steps remain.
  const slots = node.reserves[node.me]! > 0 && !budget.expired() ? wallsOf(node, walls) : [];
  const moves = [
    ...steps.map(moveTo),
    ...slots.map((wall) => ({ type: "wall" as const, ...wall })),
  ];
  return scoreMoves(node, moves, budget, true)
    .slice(0, beam)
    .map(({ candidate }) => candidate);
}

/**
 * Scores each move without lookahead. With `seesThreats`, moves that let the rival win at once get
 * a very low score.
 */
export function scoreMoves(
  node: Node,
  moves: readonly QuoridorMove[],
  budget: BotBudget,
  seesThreats: boolean,
) {
  const scored: { candidate: QuoridorMove; score: number }[] = [];
  for (const candidate of moves) {
    const child = childNode(node, candidate);
    const rival = child.me;
    const loses =
      seesThreats &&
      pawnTargets(child.graph, child.pawns, rival).some((cell) => rowOf(cell) === goalRow(rival));
    scored.push({ candidate, score: -evaluate(child) - (loses ? WIN_SCORE : 0) });
    // Spent after the push, so at least one move gets a score; moves not reached are missing from
    // the result.
    if (budget.spend()) break;
  }
  // Ties: prefer squares closer to the player's goal.
  const towardsGoal = ({ row, col }: QuoridorMove) =>
    node.me === 0 ? cellOf(row, col) : SIZE * SIZE - 1 - cellOf(row, col);
  // Cell 31 counts as 31 for seat 0 and as 80 - 31 = 49 for seat 1; the lower value comes first.
  return scored.sort(
    (a, b) => b.score - a.score || towardsGoal(a.candidate) - towardsGoal(b.candidate),
  );
}

/**
 * Doesn't look at the reserves: callers must check that a wall is left.
 */
export function wallsOf(node: Node, kind: "every" | "route"): WallSlot[] {
  return kind === "every" ? listLegalWalls(node.graph, node.walls, node.pawns) : routeWalls(node);
}

/** Returns the walls that cut the rival's shortest path. */
function routeWalls({ graph, walls, pawns, me }: Node): WallSlot[] {
  const path = shortestPath(graph, pawns[1 - me]!, goalRow(1 - me)) ?? [];
  const slots = new Map<string, WallSlot>();
  // `slice(1)` shifts the indexes, so `path[index]` is the cell before `next`.
  for (const [index, next] of path.slice(1).entries()) {
    const low = Math.min(path[index]!, next);
    const [row, col] = [rowOf(low), colOf(low)];
    // A wall spans two cells, so two walls can cut each step: between 40 and 49 they are
    // horizontal at row 4, columns 3 and 4.
    const isDown = Math.abs(next - path[index]!) === SIZE;
    const cuts: WallSlot[] = isDown
      ? [col - 1, col].map((at) => ({ row, col: at, orientation: "h" }))
      : [row - 1, row].map((at) => ({ row: at, col, orientation: "v" }));
    // A path that turns back can meet the same wall twice.
    for (const slot of cuts) slots.set(wallKey(slot), slot);
  }
  // Steps along the edge give anchors at -1 or 8, which don't exist.
  const isInside = (at: number) => at >= 0 && at < SIZE - 1;
  return [...slots.values()].filter(
    (slot) =>
      isInside(slot.row) &&
      isInside(slot.col) &&
      !wallConflicts(walls, slot) &&
      keepsRoutes(withWall(graph, slot), pawns),
  );
}
