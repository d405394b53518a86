// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { DIRECTIONS, type Direction } from "@/runtime/grid/directions";
import { expectEveryMomentSaved } from "@/runtime/solo/testRuns";
import { ARENAS, type Arena, COLS, openCells, ROWS } from "./arena";
import {
  freshRun,
  goalsCrossed,
  nextGoal,
  placeFood,
  queueTurn,
  type SnakeState,
  stepMs,
  stepSnake,
} from "./run";
import { checkSnakeSnapshot } from "./savedState";
import { SnakeSession, type SnakeView } from "./session";
import solo from "./solo";

/**
 * The changes are applied as they are, so a test can also build states that contradict themselves.
 */
const running = (changes: Partial<SnakeState> = {}): SnakeState => ({
  ...freshRun(null, "running"),
  ...changes,
});
const cells = (...at: [number, number][]) => at.map(([x, y]) => ({ x, y }));
/**
 * A closed square: the head at 5, 5 is beside the tail at 6, 5.
 */
const LOOP = cells([5, 5], [5, 6], [6, 6], [6, 5]);

it("the first apple has the same position on every device", () => {
  // The seed is set explicitly, because the inner freshRun has already moved it on. Arenas without
  // walls agree; walls reduce the free cells and shift the count through them, so the other two
  // differ.
  const first = ARENAS.map((arena) => freshRun({ ...freshRun(), arena, rng: 731927 }).food);
  expect(first).toEqual(cells([11, 19], [11, 19], [12, 19], [16, 19]));
  expect(freshRun().rng).toBe(3493060449);
});

it("finds the last free cell of each arena for an apple", () => {
  for (const arena of ARENAS) {
    const all = Array.from({ length: COLS * ROWS }, (_, index) => ({
      x: index % COLS,
      y: Math.floor(index / COLS),
    }));
    // The list also contains the wall cells, which placeFood counts only once. That leaves one
    // free cell, the lower right corner, whatever the random word is.
    const { food } = placeFood(all.slice(0, -1), 1, arena);
    expect([arena, food]).toEqual([arena, { x: COLS - 1, y: ROWS - 1 }]);
    // Without a free cell, no random word is used up.
    expect(placeFood(all, 1, arena)).toEqual({ food: null, rng: 1 });
  }
});

// The last pair is the expected head. A fatal move leaves the body unchanged, so the head stays on
// its old cell in the cases that end with "lost".
it.each<[string, Partial<SnakeState>, Direction, string, [number, number]]>([
  ["follows its own tail", { body: LOOP, heading: "up" }, "right", "running", [6, 5]],
  [
    "passes an open edge",
    { arena: "loop", body: cells([3, 0], [3, 1], [3, 2], [3, 3]) },
    "up",
    "running",
    [3, 23],
  ],
  ["dies at a closed edge", { body: cells([3, 0], [3, 1], [3, 2], [3, 3]) }, "up", "lost", [3, 0]],
  [
    "passes beside a wall",
    { arena: "corridors", body: cells([19, 7], [18, 7], [17, 7], [17, 6]) },
    "right",
    "running",
    [0, 7],
  ],
  [
    "dies at a wall",
    { arena: "pillars", body: cells([3, 4], [2, 4], [1, 4], [0, 4]) },
    "right",
    "lost",
    [3, 4],
  ],
])("%s", (_, changes, direction, phase, [x, y]) => {
  const next = stepSnake(running(changes), direction);
  expect([next.phase, next.body[0]]).toEqual([phase, { x, y }]);
});

it("filling the last cell wins, and sets the record", () => {
  // Up and down the columns, except for the corner that the head enters last.
  const path = Array.from({ length: COLS * ROWS }, (_, index) => {
    const x = Math.floor(index / ROWS);
    return { x, y: x % 2 === 0 ? index % ROWS : ROWS - 1 - (index % ROWS) };
  });
  // The path starts in the corner 0, 0, so the head stands at 0, 1 and enters the corner by going
  // up.
  const [last, ...body] = path;
  // The 479 cells of the body mean 475 apples after the first four cells. The last apple makes
  // 476, hence the record of 4760.
  const foods = body.length - 4;
  const full = stepSnake(running({ body, food: last!, foods, points: foods * 10 }), "up");
  expect([full.phase, full.food, full.best.classic]).toEqual(["cleared", null, 4760]);
  expect(checkSnakeSnapshot(full)).toEqual(full);
  expect(full.body).toHaveLength(openCells("classic"));
});

// Each turn is compared with the last one in the queue, not with the heading. That is why "left"
// is refused while the snake goes right, but accepted after "up".
it("two quick turns take one step each, and the snake never reverses", () => {
  expect(queueTurn([], "right", "left")).toEqual([]);
  expect(queueTurn(["up"], "right", "left")).toEqual(["up", "left"]);
  expect(queueTurn(["up", "left"], "right", "down")).toEqual(["up", "left"]);
  const session = SnakeSession(running());
  // The session changes this same object, so it needn't be read again after each call.
  const run = session.state() as SnakeView;
  for (const direction of ["up", "left", "down"])
    session.dispatch({ type: "direction", direction });
  expect(run.inputSeq).toBe(2);
  // A turn made just before a step still counts for that step.
  session.advance!(0.09);
  // Twice 0.09 seconds is the full interval of 180 ms without apples: one step up, from y 12 to
  // 11.
  session.advance!(0.09);
  expect([run.body[0], run.moves]).toEqual([{ x: 10, y: 11 }, 1]);
  // Each of these frames adds the greatest time allowed, 0.1 seconds. Together they pass 0.18 and
  // cause one step, with about 0.02 seconds left over.
  session.advance!(0.1);
  session.advance!(0.1);
  expect(run.body[0]).toEqual({ x: 9, y: 11 });
  // Times that aren't positive numbers are ignored, so the count of steps stays at two.
  for (const seconds of [0, -1, Number.NaN]) session.advance!(seconds);
  expect(run.moves).toBe(2);
});

it("gets faster, and announces a goal once", () => {
  // Speed changes at multiples of five: 89 apples give 180 - 17 * 5 = 95, and 90 give 90, where it
  // stays.
  expect([0, 4, 5, 89, 90, 400].map(stepMs)).toEqual([180, 180, 175, 95, 90, 90]);
  // With a record of 60, the goal of 50 was reached in an earlier run and isn't announced again.
  expect([goalsCrossed(40, 40, 50), goalsCrossed(60, 40, 50)]).toEqual([[50], []]);
  expect([nextGoal(150), nextGoal(300)]).toEqual([300, null]);
});

it("keeps arena and records between runs, and allows changes only in the menu", () => {
  // The record belongs to an arena that isn't selected yet, which shows that changing the arena
  // keeps it.
  const session = SnakeSession({ ...freshRun(), best: { ...freshRun().best, loop: 70 } });
  const send = (type: string, value?: unknown) => session.dispatch({ type, value });
  send("arena", "loop");
  send("start");
  // From here the run is in progress, so both changes must have no effect.
  send("arena", "classic");
  send("appearance", "color");
  const run = session.state() as SnakeView;
  expect([run.arena, run.appearance, run.runs, run.best.loop]).toEqual(["loop", "retro", 1, 70]);
});

it("can be restored at every moment", () => {
  expectEveryMomentSaved(solo, {
    runs: 30,
    seconds: 60,
    act: (random, session) => steer(random, session.state() as SnakeView),
  });
});

/** Heads for the apple most of the time, so that runs last. */
function steer(random: () => number, { body, food }: SnakeView) {
  const [head] = body;
  if (!food || !head) return null;
  const across: Direction = food.x > head.x ? "right" : "left";
  const down: Direction = food.y > head.y ? "down" : "up";
  // Goes straight for the apple when it is in the same column or row. Otherwise the direction is
  // random until they line up.
  const wanted = food.x === head.x ? down : food.y === head.y ? across : null;
  const direction = wanted ?? DIRECTIONS[Math.floor(random() * 4)];
  // Sends no move in about four of ten calls, so that the snake also keeps its course.
  return random() < 0.6 ? { type: "direction", direction } : null;
}

/**
 * The head is at the closed upper edge, so this single step ends the run with the reason "wall".
 */
const lost = stepSnake(running({ body: cells([3, 0], [3, 1], [3, 2], [3, 3]) }), "up");
/**
 * Leaves only the two records that the check requires; it fills in the others with 0.
 */
const { pillars, corridors, ...oldBest } = freshRun().best;

// Most cases break one rule of an otherwise valid state. A remainder of 0.18 is a whole interval,
// for which the step would already have been taken. "toString" is a name that ordinary objects
// inherit, so a mere property lookup would find it.
it.each<[string, unknown, boolean]>([
  ["a lost run", lost, true],
  ["records from before there were four arenas", { ...freshRun(), best: oldBest }, true],
  ["records without an original arena", { ...freshRun(), best: { classic: 0 } }, false],
  ["an unknown field", { ...freshRun(), extra: 1 }, false],
  ["points without apples", running({ points: 10 }), false],
  [
    "a cell with an unknown field",
    running({ body: [{ ...LOOP[0]!, z: 1 } as never, ...LOOP.slice(1)] }),
    false,
  ],
  ["a body with a gap", running({ body: cells([10, 12], [9, 12], [8, 12], [6, 12]) }), false],
  ["a run that was never begun", running({ runs: 0 }), false],
  ["a menu in the middle of a run", { ...freshRun(), body: LOOP }, false],
  ["an end without an obstacle", { ...lost, heading: "left" }, false],
  ["an overdue step", running({ remainder: 0.18 }), false],
  ["an unknown arena", { ...freshRun(), arena: "toString" as Arena }, false],
])("restores %s: %s", (_, saved, isRead) => {
  // The round trip through JSON leaves plain data, as in a stored save.
  expect(checkSnakeSnapshot(JSON.parse(JSON.stringify(saved))) !== null).toBe(isRead);
});
