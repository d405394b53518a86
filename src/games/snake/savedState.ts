import { isRecord } from "@/core/isRecord";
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
  isOnGrid,
  isOpposite,
  isWall,
  nextCell,
  openCells,
  ROWS,
  sameCell,
} from "./arena";
import {
  FOOD_POINTS,
  freshRun,
  MOST_RUNS,
  type SnakePhase,
  type SnakeState,
  START,
  stepMs,
} from "./run";

const FIELDS = Object.keys(freshRun());
const PHASES: readonly unknown[] = ["menu", "running", "lost", "cleared"] satisfies SnakePhase[];
const LARGEST_WORD = 2 ** 32 - 1;

/** A copy of a saved run, or null for what no play could have led to. */
export function checkSnakeSnapshot(value: unknown): SnakeState | null {
  if (!isRecord(value) || !hasKeys(value, FIELDS)) return null;
  const { arena, appearance, heading, phase, foods, points, remainder, runs } = value;
  const best = readBest(value.best);
  if (!best || !isArena(arena) || !isDirection(heading) || !PHASES.includes(phase)) return null;
  if (appearance !== "retro" && appearance !== "color") return null;
  const isSound =
    value.schema === 1 &&
    value.ruleset === 1 &&
    value.cols === COLS &&
    value.rows === ROWS &&
    isCount(foods, openCells(arena) - START.length) &&
    points === foods * FOOD_POINTS &&
    best[arena] >= points &&
    isCount(value.rng, LARGEST_WORD) &&
    isCount(runs, MOST_RUNS) &&
    typeof value.tutorialSeen === "boolean" &&
    typeof remainder === "number" &&
    remainder >= 0 &&
    remainder < stepMs(foods) / 1000;
  if (!isSound) return null;
  const body = readBody(value.body, arena, foods + START.length);
  const food = value.food === null ? null : readCell(value.food, arena);
  if (!body || (food === null && value.food !== null)) return null;
  if (food && body.some((cell) => sameCell(cell, food))) return null;
  // Every field has been read; what is left to tell is whether they belong together.
  const state = { ...(value as unknown as SnakeState), body, food, best };
  if (!isPlausible(state)) return null;
  return Object.fromEntries(
    FIELDS.map((field) => [field, state[field as keyof SnakeState]]),
  ) as unknown as SnakeState;
}

function isPlausible(state: SnakeState): boolean {
  const { arena, body, heading, food, phase, reason, remainder, runs, points } = state;
  const isFull = body.length === openCells(arena);
  if (isFull !== (phase === "cleared") || isFull !== (food === null)) return false;
  const [head, neck] = body as [Cell, Cell];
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
      if (remainder !== 0 || runs === 0 || isOpposite(directionTo(neck, head, arena)!, heading)) {
        return false;
      }
      const next = nextCell(head, heading, arena);
      if (isBlocked(arena, next)) return reason === "wall";
      return reason === "body" && body.slice(0, -1).some((cell) => sameCell(cell, next));
    }
  }
}

function readBody(value: unknown, arena: Arena, length: number): Cell[] | null {
  if (!Array.isArray(value) || value.length !== length) return null;
  const taken = new Set<number>();
  const body: Cell[] = [];
  for (const each of value) {
    const cell = readCell(each, arena);
    const before = body.at(-1);
    if (!cell || taken.has(cellIndex(cell))) return null;
    if (before && !isAdjacent(cell, before, arena)) return null;
    taken.add(cellIndex(cell));
    body.push(cell);
  }
  return body;
}

function readCell(value: unknown, arena: Arena): Cell | null {
  if (!isRecord(value) || !hasKeys(value, ["x", "y"])) return null;
  const cell = { x: value.x, y: value.y } as Cell;
  const isCell = Number.isInteger(cell.x) && Number.isInteger(cell.y) && isOnGrid(cell);
  return isCell && !isWall(arena, cell) ? cell : null;
}

/** Records from before there were four arenas have two. */
function readBest(value: unknown): SnakeState["best"] | null {
  if (!isRecord(value) || !Object.keys(value).every(isArena)) return null;
  if (!Object.hasOwn(value, "classic") || !Object.hasOwn(value, "loop")) return null;
  const best = {} as SnakeState["best"];
  for (const arena of ARENAS) {
    const points = Object.hasOwn(value, arena) ? value[arena] : 0;
    const most = (openCells(arena) - START.length) * FOOD_POINTS;
    if (!isCount(points, most) || points % FOOD_POINTS !== 0) return null;
    best[arena] = points;
  }
  return best;
}

function isCount(value: unknown, most: number): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0 && (value as number) <= most;
}

function hasKeys(value: object, keys: readonly string[]): boolean {
  return (
    Object.keys(value).length === keys.length && keys.every((key) => Object.hasOwn(value, key))
  );
}
