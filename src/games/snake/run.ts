import type { Direction } from "@/runtime/grid/directions";
import {
  ARENAS,
  type Arena,
  type Cell,
  COLS,
  cellIndex,
  isBlocked,
  isOpposite,
  nextCell,
  openCells,
  ROWS,
  sameCell,
  WALLS,
} from "./arena";

/** Only affects the look. */
export type Appearance = "retro" | "color";

export type SnakePhase = "menu" | "running" | "lost" | "cleared";

/** The saved state: the current run, and the records and settings that outlast it. */
export interface SnakeState {
  schema: 1;
  ruleset: 1;
  cols: typeof COLS;
  rows: typeof ROWS;
  arena: Arena;
  appearance: Appearance;
  /** Head first. */
  body: Cell[];
  /** Direction of the last step, or of the move that ended the run. */
  heading: Direction;
  /** Null once the board is full. */
  food: Cell | null;
  points: number;
  foods: number;
  /** Seconds since the last step. */
  remainder: number;
  rng: number;
  phase: SnakePhase;
  reason: "wall" | "body" | "cleared" | null;
  best: Record<Arena, number>;
  /** Number of runs started. */
  runs: number;
  /** Whether the rules were opened once. */
  tutorialSeen: boolean;
}

export const START: readonly Cell[] = [10, 9, 8, 7].map((x) => ({ x, y: 12 }));
export const FOOD_POINTS = 10;
export const MAX_RUNS = 1_000_000_000;
const FIRST_SEED = 731927;
const WORDS = 2 ** 32;

/** Linear congruential generator, identical on all devices. */
export function nextRandom(word: number): number {
  return (Math.imul(word, 1664525) + 1013904223) >>> 0;
}

/** Puts the apple on a random free cell, all equally likely. */
export function placeFood(
  body: readonly Cell[],
  rng: number,
  arena: Arena = "classic",
): { food: Cell | null; rng: number } {
  const taken = new Set([...body, ...WALLS[arena]].map(cellIndex));
  const free = COLS * ROWS - taken.size;
  if (free === 0) return { food: null, rng };
  const share = Math.floor(WORDS / free);
  let word = nextRandom(rng);
  // Words above the last full multiple would favour the first cells. The generator never returns
  // two of them in a row, so one retry is enough.
  if (word >= share * free) word = nextRandom(word);
  let left = Math.floor(word / share);
  for (let index = 0; index < COLS * ROWS; index++) {
    if (taken.has(index) || left-- > 0) continue;
    return { food: { x: index % COLS, y: Math.floor(index / COLS) }, rng: word };
  }
  throw new Error("Invalid Snake food occupancy");
}

/** Keeps arena, records and settings of the previous run. */
export function freshRun(
  previous: SnakeState | null = null,
  phase: "menu" | "running" = "menu",
): SnakeState {
  const arena = previous?.arena ?? "classic";
  const body = START.map((cell) => ({ ...cell }));
  const { food, rng } = placeFood(body, nextRandom(previous?.rng ?? FIRST_SEED), arena);
  const none = Object.fromEntries(ARENAS.map((each) => [each, 0])) as Record<Arena, number>;
  return {
    schema: 1,
    ruleset: 1,
    cols: COLS,
    rows: ROWS,
    arena,
    appearance: previous?.appearance ?? "retro",
    body,
    heading: "right",
    food,
    points: 0,
    foods: 0,
    remainder: 0,
    rng,
    phase,
    reason: null,
    best: { ...none, ...previous?.best },
    runs: Math.min(MAX_RUNS, (previous?.runs ?? 0) + (phase === "running" ? 1 : 0)),
    tutorialSeen: previous?.tutorialSeen ?? false,
  };
}

/** Moves the snake by one cell. Returns `state` itself unless a run is in progress. */
export function stepSnake(state: SnakeState, direction: Direction = state.heading): SnakeState {
  const { phase, body, food, arena } = state;
  const [head] = body;
  if (phase !== "running" || !head) return state;
  const next = nextCell(head, direction, arena);
  const eats = food !== null && sameCell(food, next);
  // The tail leaves its cell in the same step, unless the snake grows.
  const inTheWay = eats ? body : body.slice(0, -1);
  const hitsWall = isBlocked(arena, next);
  if (hitsWall || inTheWay.some((cell) => sameCell(cell, next))) {
    const reason = hitsWall ? "wall" : "body";
    return { ...state, heading: direction, phase: "lost", reason, remainder: 0 };
  }

  const grown = [next, ...inTheWay];
  const foods = state.foods + (eats ? 1 : 0);
  const points = foods * FOOD_POINTS;
  const isFull = grown.length === openCells(arena);
  return {
    ...state,
    body: grown,
    heading: direction,
    foods,
    points,
    ...(eats && placeFood(grown, state.rng, arena)),
    best: { ...state.best, [arena]: Math.max(state.best[arena], points) },
    ...(isFull && { phase: "cleared", reason: "cleared", remainder: 0 }),
  };
}

const MAX_TURNS = 2;

/**
 * Adds the turn if it is possible after the queued ones. Each step takes one turn from the queue.
 */
export function queueTurn(
  queue: readonly Direction[],
  heading: Direction,
  direction: Direction,
): Direction[] {
  const last = queue.at(-1) ?? heading;
  const isTurn = direction !== last && !isOpposite(direction, last);
  return queue.length < MAX_TURNS && isTurn ? [...queue, direction] : [...queue];
}

/** Milliseconds per step: 5 less after every fifth apple, until the minimum at the 90th. */
export function stepMs(foods: number): number {
  return Math.max(90, 180 - Math.floor(foods / 5) * 5);
}

/** Scores, the same in every arena. */
export const GOALS: readonly number[] = [50, 150, 300];

export function goalReached(best: SnakeState["best"], arena: Arena, goal: number): boolean {
  return best[arena] >= goal;
}

/** Goals that this apple reached for the first time. `runBest` is the record before the run. */
export function goalsCrossed(runBest: number, before: number, points: number): number[] {
  return GOALS.filter((goal) => goal > runBest && goal > before && goal <= points);
}

export function nextGoal(best: number): number | null {
  return GOALS.find((goal) => goal > best) ?? null;
}
