/*
 * Decides whether an unknown value can be restored as a run. The value must first have the exact
 * shape, and a copy with completed records then passes three checks: points, body and phase. Their
 * order matters, because isPlausible uses the first two cells and the direction between them
 * without testing that they exist and are neighbours, which hasPossibleBody has established.
 */
import {
  allDiffer,
  between,
  exactly,
  integer,
  isFlag,
  listOf,
  nullOr,
  oneOf,
  optional,
} from "@/core/checks";
import { isCount } from "@/core/numbers";
import { isDirection } from "@/runtime/grid/directions";
import {
  ARENAS,
  type Arena,
  type Cell,
  COLS,
  cellIndex,
  directionTo,
  isAdjacent,
  isArena,
  isBlocked,
  isOpposite,
  isWall,
  nextCell,
  openCells,
  ROWS,
  sameCell,
} from "./arena";
import { FOOD_POINTS, MAX_RUNS, type SnakeState, START, stepMs } from "./run";

const isCell = exactly({ x: integer(0, COLS - 1), y: integer(0, ROWS - 1) });

const isRun = exactly({
  schema: oneOf(1),
  ruleset: oneOf(1),
  cols: oneOf(COLS),
  rows: oneOf(ROWS),
  arena: isArena,
  appearance: oneOf("retro", "color"),
  body: listOf(isCell),
  heading: isDirection,
  food: nullOr(isCell),
  points: isCount,
  foods: isCount,
  remainder: between(0, 1),
  rng: integer(0, 2 ** 32 - 1),
  phase: oneOf("menu", "running", "lost", "cleared"),
  reason: oneOf(null, "wall", "body", "cleared"),
  best: exactly({
    classic: isCount,
    loop: isCount,
    pillars: optional(isCount),
    corridors: optional(isCount),
  }),
  runs: integer(0, MAX_RUNS),
  tutorialSeen: isFlag,
});

/** Returns a copy of the saved run, or null if the rules can't produce it. */
export function checkSnakeSnapshot(value: unknown): SnakeState | null {
  if (!isRun(value)) return null;
  // Older saves have records for the first two arenas only.
  const { classic, loop, pillars = 0, corridors = 0 } = value.best;
  // The copy shares no cells with the value that was passed in.
  const state = { ...structuredClone(value), best: { classic, loop, pillars, corridors } };
  return hasPossiblePoints(state) && hasPossibleBody(state) && isPlausible(state) ? state : null;
}

function hasPossiblePoints({ arena, points, foods, remainder, best }: SnakeState): boolean {
  // Each apple adds one cell, so growth ends when the open cells are used up: (480 - 4) * 10 =
  // 4760 in the classic arena.
  const mostIn = (each: Arena) => (openCells(each) - START.length) * FOOD_POINTS;
  return (
    points === foods * FOOD_POINTS &&
    points <= best[arena] &&
    remainder < stepMs(foods) / 1000 &&
    ARENAS.every((each) => best[each] <= mostIn(each) && best[each] % FOOD_POINTS === 0)
  );
}

function hasPossibleBody({ arena, body, food, foods }: SnakeState): boolean {
  // The apple counts as a taken cell, so that it can't lie on the snake or in a wall either.
  const taken = food ? [food, ...body] : body;
  return (
    body.length === START.length + foods &&
    allDiffer(taken.map(cellIndex)) &&
    !taken.some((cell) => isWall(arena, cell)) &&
    body.every((cell, at) => at === 0 || isAdjacent(cell, body[at - 1]!, arena))
  );
}

function isPlausible(state: SnakeState): boolean {
  const { arena, body, heading, food, phase, reason, remainder, runs, points } = state;
  const isFull = body.length === openCells(arena);
  // A full board, the cleared phase and a missing apple must come together.
  if (isFull !== (phase === "cleared") || isFull !== (food === null)) return false;
  const [head, neck] = body as [Cell, Cell];
  // The heading must be the direction of the last step, from the neck to the head.
  const isOnItsWay = sameCell(nextCell(neck, heading, arena), head);
  switch (phase) {
    case "menu": {
      const isAtStart = heading === "right" && body.every((cell, at) => sameCell(cell, START[at]!));
      return reason === null && remainder === 0 && points === 0 && isAtStart;
    }
    case "running":
      return reason === null && runs > 0 && isOnItsWay;
    case "cleared":
      return reason === "cleared" && remainder === 0 && runs > 0 && isOnItsWay;
    case "lost": {
      // Here the heading is the move that ended the run, which may differ from the last step. It
      // only can't be a reversal.
      if (remainder !== 0 || runs === 0 || isOpposite(directionTo(neck, head, arena)!, heading)) {
        return false;
      }
      const next = nextCell(head, heading, arena);
      if (isBlocked(arena, next)) return reason === "wall";
      // The tail doesn't count, because it would have left its cell in the same step.
      return reason === "body" && body.slice(0, -1).some((cell) => sameCell(cell, next));
    }
  }
}
