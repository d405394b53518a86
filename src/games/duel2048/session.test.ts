/*
 * Checks a solo session from outside: each test builds one, sends moves through dispatch and reads
 * the result from state() or snapshot(). Saves are made by changing a valid snapshot, so a test
 * can start from a chosen board. The tests cover milestones, repeatable practice runs, the end of
 * a game and the refusal of damaged saves.
 */
import { expect, it } from "vitest";
import type { Direction } from "@/runtime/grid/directions";
import type { SoloSession } from "@/runtime/solo/soloGame";

import {
  createDuel2048Session,
  type Duel2048SoloSnapshot,
  restartDuel2048Session,
} from "./session";
import type { Duel2048State } from "./state";

const stateOf = (session: SoloSession) => session.state() as Duel2048State;
const slide = (direction: Direction) => ({ type: "slide", direction });
/** Always picks the first empty cell and the value 2. */
const chance = () => 0;

/**
 * A valid save with the given fields replaced. With chance fixed at 0 its board is 2, 2 and then
 * fourteen empty cells.
 */
const saved = (changes: Partial<Duel2048SoloSnapshot> = {}) => ({
  ...(createDuel2048Session(undefined, chance)!.snapshot() as Duel2048SoloSnapshot),
  ...changes,
});
/**
 * A full board on which no two neighbours are equal, so nothing can slide or merge.
 */
const STUCK = [2, 4, 2, 4, 4, 2, 4, 2, 2, 4, 2, 4, 4, 2, 4, 2];

it("continues after a milestone, and keeps it in a new game", () => {
  const board = [256, 256, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
  const session = createDuel2048Session(saved({ board, milestones: [] }), chance)!;
  // The save lists no milestones, but its board already has a 256. Reading adds it to reached and
  // not to fresh, because no slide made it.
  expect(stateOf(session).soloMilestones).toEqual({ reached: [256], fresh: [] });
  session.dispatch(slide("left"));
  expect(stateOf(session)).toMatchObject({
    soloMilestones: { reached: [256, 512], fresh: [512] },
    lastMove: { gained: 512, merges: 1, spawnedAt: 1 },
    racers: { 1: { score: 512, moves: 1, largest: 512 } },
  });
  // The row is now 512, 2 and has no gap on the left, so this slide changes nothing and isn't
  // counted.
  session.dispatch(slide("left"));
  expect(stateOf(session).moveSeq).toBe(1);
  const next = restartDuel2048Session(session.snapshot(), chance)!;
  expect(stateOf(next)).toMatchObject({ moveSeq: 0, soloMilestones: { reached: [256, 512] } });
  expect(next.score()).toBe(0);
});

/** Slides in all directions until the practice run has ended. */
function practise(session: SoloSession, first: Direction[]): Duel2048State {
  for (const direction of first) session.dispatch(slide(direction));
  // Slides that change nothing don't count as moves, so the turn limit keeps a run that never
  // finishes from looping forever.
  for (let turn = 0; stateOf(session).phase === "race" && turn < 2000; turn++) {
    session.dispatch(slide((["left", "down", "right", "up"] as const)[turn % 4]!));
  }
  return stateOf(session);
}

it("gives the same tiles in every attempt at a practice position, and keeps the fewest moves", () => {
  const session = createDuel2048Session(saved(), chance)!;
  const main = stateOf(session).privateBoard;
  session.dispatch({ type: "practice", position: 0 });
  expect(stateOf(session)).toMatchObject({ soloPractice: { active: { target: 128 } } });
  const first = practise(session, ["down", "right"]);
  expect(first).toMatchObject({
    endReason: "practice_goal",
    soloPractice: { active: { newBest: true, best: first.moveNumber } },
  });
  // The target has been reached, so further slides are ignored until the run is left or started
  // again.
  session.dispatch(slide("up"));
  expect(stateOf(session).moveNumber).toBe(first.moveNumber);

  session.dispatch({ type: "practice", position: 0 });
  const again = practise(session, ["down", "right"]);
  expect(again.privateBoard).toEqual(first.privateBoard);
  // The same number of moves is no new best: only fewer moves count.
  expect(again.soloPractice!.active!.newBest).toBe(false);

  session.dispatch({ type: "practice-exit" });
  const back = stateOf(session);
  // Practice has its own board and counter, so the main game comes back with its two first tiles
  // and no moves.
  expect(back).toMatchObject({ privateBoard: main, moveSeq: 0, lastMove: null });
  expect(back.soloPractice).toMatchObject({
    active: null,
    bests: [first.moveNumber, null, null, null, null],
  });
});

it("resumes a practice run with the same tiles", () => {
  const session = createDuel2048Session(saved(), chance)!;
  session.dispatch({ type: "practice", position: 2 });
  session.dispatch(slide("left"));
  // No chance function is passed here. The tiles still match, because a practice run draws them
  // from the generator state in its save.
  const copy = createDuel2048Session(JSON.parse(JSON.stringify(session.snapshot())))!;
  for (const direction of ["down", "left", "down"] as const) {
    session.dispatch(slide(direction));
    copy.dispatch(slide(direction));
  }
  expect(stateOf(copy).privateBoard).toEqual(stateOf(session).privateBoard);
});

it("ends when no slide is possible, except during practice", () => {
  const session = createDuel2048Session(saved({ board: STUCK }))!;
  expect(stateOf(session)).toMatchObject({ phase: "finished", endReason: "solo_stuck" });
  expect([session.completed!(), session.runEnded!()]).toEqual([true, true]);
  session.dispatch({ type: "practice", position: 1 });
  // completed looks at the main board, which is still stuck, while runEnded waits until practice
  // is over.
  expect([session.completed!(), session.runEnded!()]).toEqual([true, false]);
});

it.each<[string, object]>([
  ["a tile that no merge makes", { board: STUCK.with(0, 6) }],
  ["an empty board", { board: STUCK.map(() => 0) }],
  ["a milestone twice", { milestones: [256, 256] }],
  [
    "an unknown practice position",
    { practice: { position: 5, board: STUCK, moves: 0, points: 0, rng: 1 } },
  ],
  ["a best of no moves", { practiceBest: [0] }],
])("refuses a save with %s", (_name, damage) => {
  expect(createDuel2048Session({ ...saved(), ...damage })).toBeNull();
});
