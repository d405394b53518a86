/*
 * Tests the solo session from outside: moves go in through `dispatch`, and results are read from
 * the state and the snapshot. Random numbers come from a seed, so each test plays the same field
 * on every run.
 */
import { expect, it } from "vitest";
import { seededRandom } from "@/runtime/bots/budget";
import { CELLS, type Cell, NEIGHBOURS, SPOTS } from "./board";
import { createSweepSession, type MinesweeperSoloSnapshot } from "./session";
import type { MinesweeperState } from "./state";

/**
 * `play` returns the state after the move, even if the move was ignored. `saved` takes a new
 * snapshot at each call.
 */
function open(snapshot?: unknown, seed = 1) {
  const session = createSweepSession(snapshot, seededRandom(seed))!;
  const play = (type: string, cell: Cell) => {
    session.dispatch({ type, ...SPOTS[cell] });
    return session.state() as MinesweeperState;
  };
  return { session, play, saved: () => session.snapshot() as MinesweeperSoloSnapshot };
}

it("the first cell is never a mine", () => {
  for (const cell of CELLS) {
    // The cell also serves as the seed, so the opening cells are tried with different random
    // numbers.
    const { play, saved } = open(undefined, cell);
    const { privateBoard, lastMove } = play("reveal", cell);
    expect(privateBoard[cell]).toBe(0);
    // A cell with 0 opens itself and all its neighbours: in a corner with 3 neighbours, that is at
    // least 4 cells.
    expect(lastMove!.revealed).toBeGreaterThan(NEIGHBOURS[cell]!.length);
    expect(new Set(saved().mines).size).toBe(10);
  }
});

it("has ten flags, which protect cells from being opened automatically", () => {
  const { play, session } = open();
  // Tries eleven flags. The last one is ignored, so the counter stays at 10.
  for (const cell of CELLS.slice(0, 11)) play("toggle_flag", cell);
  expect(session.state()).toMatchObject({ moveSeq: 10, myStats: { flags: 10 } });
  // Revealing a flagged cell does nothing and doesn't count as a move.
  expect(play("reveal", 0)).toMatchObject({ moveSeq: 10, phase: "race" });
  const { privateBoard } = play("reveal", 80);
  expect(privateBoard.slice(0, 10)).toEqual(Array(10).fill("flag"));
  expect(play("toggle_flag", 0).privateBoard[0]).toBe("covered");
  // Opening cell 80 was move 11 and removing the flag move 12. A flag on the open cell 80 adds
  // nothing.
  expect(play("toggle_flag", 80).moveSeq).toBe(12);
});

it("scores the number of cells opened to clear the field, and can be restored", () => {
  const first = open();
  first.play("reveal", 40);
  // The round trip through JSON shows that a snapshot is plain data.
  const { session, play, saved } = open(JSON.parse(JSON.stringify(first.session.snapshot())));
  // Starts at 1 for the cell opened before saving, because the score must survive the restore.
  let reveals = 1;
  for (const cell of CELLS) {
    // Reads the snapshot again for each cell, since one reveal may have opened several later
    // cells.
    if (saved().mines.includes(cell) || saved().open.includes(cell)) continue;
    expect([session.completed!(), session.canResume!()]).toEqual([false, true]);
    play("reveal", cell);
    reveals += 1;
  }
  expect(session.state()).toMatchObject({ endReason: "solo_cleared", phase: "finished" });
  expect([session.score(), session.completed!(), session.canResume!()]).toEqual([
    reveals,
    true,
    false,
  ]);
});

it("ends at a mine, and then reveals all", () => {
  const { session, play, saved } = open();
  play("reveal", 40);
  const [mine, flagged] = saved().mines as [Cell, Cell];
  // Flags a second mine to check that the final board shows the mine instead of the flag.
  play("toggle_flag", flagged);
  const ended = play("reveal", mine);
  expect(ended).toMatchObject({ endReason: "solo_mine", turn: null, minefield: saved().mines });
  expect(saved().mines.every((cell) => ended.privateBoard[cell] === "mine")).toBe(true);
  expect([session.runEnded!(), session.completed!()]).toEqual([true, false]);
  expect(play("reveal", 0).moveSeq).toBe(ended.moveSeq);
});

it.each([
  ["an open mine", ({ mines, open }: MinesweeperSoloSnapshot) => ({ open: [...open, mines[0]] })],
  ["a cell that is open and flagged", ({ open }) => ({ flags: [open[0]] })],
  ["a mine that went off where none is", ({ open }) => ({ hit: open[0] })],
  ["eleven flags", ({ mines }) => ({ flags: [...mines, mines[0]] })],
  ["no reveal", () => ({ reveals: 0 })],
] satisfies [string, (saved: MinesweeperSoloSnapshot) => object][])(
  "reads no save with %s",
  (_name, damage) => {
    const { play, saved } = open();
    play("reveal", 40);
    // The undamaged save must be readable, otherwise the null below would prove nothing about the
    // damage.
    expect(createSweepSession(saved())).not.toBeNull();
    expect(createSweepSession({ ...saved(), ...damage(saved()) })).toBeNull();
  },
);
