// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { afterPaint } from "@/core/defer/afterPaint";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import { createMatch3Session } from "../session";
import { boardOf, position } from "../testPosition";
import { Match3Module } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/** The only legal swap is cell 1 with cell 8. */
const START = position(boardOf("525", ".5."));

/**
 * The substitute `t` returns the key followed by the values of its facts, so the tests compare
 * keys and numbers and not translated sentences. `tap` clicks the button of a cell, for example
 * row 1, column 1 for cell 8, and `sent` counts the intents that reached the host.
 */
async function openTable(options?: Parameters<typeof mountWithoutEngine>[1]) {
  const play = await mountWithoutEngine(new Match3Module(), {
    t: (key, facts) => `${key} ${Object.values(facts ?? {}).join(" ")}`.trim(),
    ...options,
  });
  const { table, hostCalls } = play;
  const tap = (cell: number) => table.targets!.buttonAt(Math.floor(cell / 7), cell % 7)!.click();
  const sent = () => hostCalls.filter(([kind]) => kind === "intent").length;
  return { ...play, tap, sent };
}

it("the first tap selects, and a second one next to it swaps", async () => {
  const { table, scene, deliver, tap, sent } = await openTable();
  deliver(START);
  // The second tap on 8 clears the selection. Cell 20 is no neighbour of 8, so the last tap moves
  // the selection instead of swapping.
  const chosen = [8, 8, 20, 8].map((cell) => {
    tap(cell);
    return table.selected;
  });
  expect(chosen).toEqual([8, null, 20, 8]);
  expect(table.targets!.buttonAt(1, 1)!.getAttribute("aria-label")).toContain("selected");
  expect(sent()).toBe(0);
  tap(1);
  expect([table.selected, sent()]).toEqual([null, 1]);
  expect(scene.preview).toHaveBeenCalledWith(8, 1);
});

it("refuses a swap without a line before it is sent", async () => {
  const { scene, deliver, tap, sent, table } = await openTable();
  deliver(START);
  // Cells 0 and 1 are neighbours, but swapping them makes no line, so the table itself refuses.
  tap(0);
  tap(1);
  expect(scene.refuse).toHaveBeenCalledWith(0, 1);
  expect(table.els.toast!.textContent).toContain("errors.no_match");
  expect(sent()).toBe(0);
});

it.each([
  ["counts once the others have fallen", 2, 1],
  ["is dropped when that gem falls as well", 3, 0],
])("a swipe during a cascade %s", async (_, seen, sends) => {
  const { table, deliver, sent } = await openTable();
  deliver(START);
  let settle = () => {};
  const settled = new Promise<boolean>((resolve) => {
    settle = () => resolve(true);
  });
  // The settled board has kind 2 on cell 1. Showing 2 means that the gem is in place; showing 3
  // means that the cell is still going to change.
  const kindAt = (cell: number) => (cell === 1 ? seen : START.board[cell]);
  const scene = { busy: true, kindAt, whenSettled: () => settled, preview() {}, applyHints() {} };
  Object.assign(table, { scene });
  // The handlers of a new scene are bound to this table, so they work on the substitute scene
  // assigned above.
  table.createScene().handlers.onSwap(8, 1);
  expect(sent()).toBe(0);
  settle();
  // A timer runs after the pending promise callbacks, so the table has got past its wait for the
  // cascade by now.
  await new Promise((resolve) => setTimeout(resolve));
  // The board that has settled is drawn before the stroke counts.
  expect(sent()).toBe(0);
  await new Promise<void>(afterPaint);
  expect(sent()).toBe(sends);
});

it("announces the points of a swap, its player, and the remaining swaps", async () => {
  const { table, deliver } = await openTable();
  // The first three rolls are fixed at 1, 2 and 3, so the outcome of the swap does not depend on
  // the stream.
  const quiet = { ...random, rollDie: vi.fn().mockReturnValueOnce(1).mockReturnValueOnce(2) };
  quiet.rollDie.mockReturnValueOnce(3);
  const state = rules.applyMove(START, 1, { type: "swap", from: 1, to: 8 }, quiet);
  deliver(state);
  const { status, seats } = table.presentation();
  // The digits are Persian: 30 points for three gems and one cascade step, followed by that count
  // as a plain 1.
  expect(status(state)!.text).toBe("ui.lastMoveBy ui.you true ۳۰ ۱ 1؛ ui.refreshed");
  // Player 1 has one swap left and gets the special text; player 2 has two and gets the number.
  const late = { ...state, turnsLeft: { 1: 1, 2: 2 } };
  expect(seats(late).map(({ detail }) => detail)).toEqual(["ui.lastSwap", "ui.swapsLeft ۲ 2"]);
});

it("in a solo game, announces a reached goal and lists all goals", async () => {
  const { table, deliver } = await openTable({ mode: "solo" });
  // Moving the 5 from cell 9 up to cell 2 completes five in the top row. The 0 on cell 5 is
  // needed, because `boardOf` would put a 5 there and make the line six long.
  const saved = { board: boardOf("55.550", "..5"), points: 0, moves: 0 };
  const session = createMatch3Session(saved, random)!;
  session.dispatch({ type: "swap", from: 2, to: 9 });
  const state = session.state() as typeof START;
  deliver(state);
  expect(table.presentation().status(state)!.text).toContain("ui.solo.goals.fiveInLine");
  const met = table.ruleExamples().map(({ caption }) => caption.startsWith("ui.solo.goalMet"));
  expect(met.slice(1)).toEqual([true, false, false]);
});
