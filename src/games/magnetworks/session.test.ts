/*
 * Plays the game through dispatched actions, as a player would, and checks the state after them.
 * The later tests pass the session's snapshots to `readWorkshopState`, so that saving and
 * restoring are held to the same rules: what random play produces must be accepted, and a snapshot
 * with altered fields must be refused.
 */
import { expect, it } from "vitest";
import { DIRECTIONS, type Direction } from "@/runtime/grid/directions";
import { highestUnlockedLevel } from "./campaign";
import { pullDirections, type WorkshopMove } from "./puzzle";
import { workshopRoom } from "./rooms";
import { readWorkshopState } from "./savedState";
import {
  currentRoom,
  initialWorkshopState,
  restartWorkshopState,
  WorkshopSession,
  type WorkshopState,
} from "./session";

const LETTERS = "URDL";

function open(state: Partial<WorkshopState> = {}) {
  const session = WorkshopSession({ ...initialWorkshopState(), ...state });
  // Reads the state anew on each call, so a test sees the result of its latest action.
  const now = () => session.state() as WorkshopState;
  const send = (type: string, more: object = {}) => session.dispatch({ type, ...more });
  const walk = (way: string) => {
    for (const letter of way) {
      // A small letter switches the magnet on before the step, so `r` sends two actions.
      if (letter !== letter.toUpperCase()) send("magnet");
      send("direction", { direction: DIRECTIONS[LETTERS.indexOf(letter.toUpperCase())] });
    }
  };
  return { session, now, send, walk };
}

const trained = { tutorialDone: true };

it("explains the magnet once, before the first room", () => {
  const { now, send, walk } = open();
  send("play");
  expect([now().phase, now().tutorialStep]).toEqual(["tutorial", 0]);
  walk("U");
  expect(now().tutorialStep).toBe(1);
  walk("r");
  expect([now().tutorialStep, now().feedback]).toEqual([2, "pull"]);
  // The rest of the tutorial room's solution, after the `U` and `r` above.
  walk("DLdLDRLUURURD");
  expect([now().tutorialStep, now().tutorialDone, now().phase]).toEqual([3, true, "tutorial"]);
  // Undo has no effect once the tutorial is solved.
  send("undo");
  expect(now().tutorialStep).toBe(3);
  send("skip");
  // Finishing or skipping the tutorial earns no stars for room 1.
  expect([now().phase, now().level, now().records[0]]).toEqual(["play", 1, 0]);
});

it("the first stars open the next room, and the best ones are kept", () => {
  const { now, send, walk } = open(trained);
  send("play", { level: 3 });
  // Room 3 is still locked, so the request leaves the menu open.
  expect(now().phase).toBe("menu");
  send("play");
  walk(workshopRoom(1).solution);
  expect([now().phase, now().records[0]]).toEqual(["complete", 3]);
  send("undo");
  send("replay");
  // The shortest solution, which collects only one part.
  walk("DRURD");
  // One part is worth two stars, but the record stays at three.
  expect([now().phase, now().puzzle.collected, now().records[0]]).toEqual(["complete", [0], 3]);
  send("next");
  expect([now().phase, now().level, highestUnlockedLevel(now().records)]).toEqual(["play", 2, 2]);
});

it("undoes up to 64 moves, including the collected parts", () => {
  const { now, send, walk } = open(trained);
  send("play");
  walk("R");
  expect([now().feedback, now().puzzle.collected]).toEqual(["pickup", [0]]);
  // Together with the first `R` this makes 67 moves. The oldest 3 drop out of the history, so
  // undoing stops at move 3 and the last 6 of the 70 undos find nothing.
  walk("LR".repeat(33));
  expect(now().history).toHaveLength(64);
  for (let undone = 0; undone < 70; undone++) send("undo");
  expect([now().puzzle.moves, now().history.length]).toEqual([3, 0]);
  expect(now().feedback).toBe("noUndo");
});

it("the magnet stays on if nothing moves, and leaving a room needs a confirmation", () => {
  const { session, now, send, walk } = open();
  send("play");
  walk("U");
  send("magnet");
  // There is a wall above cell 7, so the move is blocked and must not use up the magnet.
  send("direction", { direction: "up" });
  expect([now().armed, now().feedback, now().puzzle.moves]).toEqual([true, "blocked", 1]);
  // A snapshot leaves out the magnet and the last feedback, which are still set in the live state.
  expect(session.snapshot()).toMatchObject({ armed: false, feedback: "ready" });
  // Without `confirmed`, none of these may leave the running tutorial.
  for (const [type, more] of [
    ["menu", {}],
    ["select", {}],
    ["play", {}],
  ] as const)
    send(type, more);
  expect(now().phase).toBe("tutorial");
  send("select", { confirmed: true });
  expect([now().phase, now().puzzle.moves]).toEqual(["select", 0]);
});

it("can be restored at every moment of random games", () => {
  let seed = 7;
  const below = (count: number) => {
    // A fixed seed gives the same games on every run, so a failure can be repeated. `Math.imul`
    // keeps the product within 32 bits and `>>> 0` makes it non-negative, so the quotient below
    // stays under 1 and the result under `count`.
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return Math.floor((seed / 2 ** 32) * count);
  };
  for (let level = 0; level <= 36; level++) {
    // For level 5, rooms 1 to 4 get one star, which makes room 5 the newest open one. Level 0
    // stands for the tutorial and starts without records.
    const records = Array.from({ length: 36 }, (_, room) => (room + 1 < level ? 1 : 0));
    const { session, now, send } = open(level === 0 ? {} : { ...trained, records });
    send("play");
    for (let moves = 0; moves < 150; moves++) {
      const { armed } = now();
      if (below(3) === 0) send("magnet");
      if (below(12) === 0) send("undo");
      // With the magnet on, a random direction would seldom be a possible pull, so the choice is
      // narrowed to those that are.
      const pulls = armed ? pullDirections(currentRoom(now()), now().puzzle) : [];
      const ways: readonly Direction[] = pulls.length > 0 ? pulls : DIRECTIONS;
      send("direction", { direction: ways[below(ways.length)] });
      // Each check replays up to 64 moves, so later moves are only sampled. Different rooms sample
      // different moves.
      if (moves > 20 && (moves + level) % 7 > 0) continue;
      // The round trip through JSON tests the run as plain text data, without shared objects.
      const saved = JSON.parse(JSON.stringify(session.snapshot()));
      expect(readWorkshopState(saved), `room ${level}, move ${moves}`).toEqual(saved);
    }
    // A restarted room must be restorable as well, even from wherever the random game ended.
    expect(readWorkshopState(restartWorkshopState(now()))).not.toBeNull();
  }
});

const played = open(trained);
played.send("play");
// In room 1 this leads from cell 6 over 7 and back, then down to 16, with 4 moves in the history
// and the room unsolved.
played.walk("RLDD");
const saved = played.session.snapshot() as WorkshopState;
/**
 * Replaces the last move, which went down. The replay then ends at cell 6 and not at 16.
 */
const action: WorkshopMove = { direction: "up", pull: false };

// The cases start from the same real snapshot, so the refusal comes from the listed change. With 5
// moves, for example, the robot is 2 cells from its start, an even distance after an odd count.
it.each<[string, object]>([
  ["an unknown field", { extra: 1 }],
  ["stars after a room that was never finished", { records: saved.records.with(2, 1) }],
  ["more moves than are kept", { history: Array(65).fill(saved.history[0]) }],
  [
    "a move that was not made",
    { history: [...saved.history.slice(0, 3), { ...saved.history[3], action }] },
  ],
  ["a robot in a wall", { puzzle: { ...saved.puzzle, robot: 0 } }],
  ["a robot that cannot be there after so many moves", { puzzle: { ...saved.puzzle, moves: 5 } }],
  ["a locked room", { level: 2 }],
  ["a room that was never begun", { phase: "complete" }],
])("refuses %s", (_, changes) => {
  expect(readWorkshopState({ ...saved, ...changes })).toBeNull();
});
