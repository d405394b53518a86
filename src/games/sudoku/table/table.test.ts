// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine, tap } from "@/runtime/table/testTable";
import rules from "../rules";
import { createSudokuSoloSession } from "../session";
import type { SudokuState } from "../state";
import { position, random } from "../testPosition";
import { SudokuModule } from "./table";

// Restores real timers even if the test with fake ones fails, and empties the page so that the
// next test finds only its own table.
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

/** In each row, two digits are possible without a visible conflict. */
const OPEN = ["00", "03", "10", "13", "20", "23", "88"];

/**
 * Opens a table without the engine, whose host records each intent and accepts it but applies
 * nothing. A test that needs the resulting state computes it with `rules.applyMove` and passes it
 * to `deliver`.
 */
async function open(state: SudokuState, options: object = {}) {
  const play = await mountWithoutEngine(new SudokuModule(), options);
  const { table, host } = play;
  const sent: GameMove[] = [];
  host.sendIntent = async (intent) => {
    sent.push(intent);
    return "accepted";
  };
  play.deliver(state);
  const press = (selector: string) => table.root!.querySelector<HTMLElement>(selector)!.click();
  const type = (key: string, target: EventTarget = document.body) =>
    target.dispatchEvent(new KeyboardEvent("keydown", { key, bubbles: true }));
  // Reads the view that the scene would get, since there is no drawing to inspect.
  const shown = () => table.hintsFor(table.state!);
  return { ...play, sent, press, type, shown };
}

it("enters a digit in the selected cell, and shows it until the response", async () => {
  const { table, sent, press, shown, raise } = await open(position(OPEN));
  press('[data-digit="9"]');
  expect([sent, table.els.toast!.textContent]).toEqual([[], "ui.moveHint"]);
  table.tapCell({ row: 8, col: 8 });
  expect(table.root!.querySelectorAll(".sud-key:not([disabled])")).toHaveLength(1);
  press('[data-digit="9"]');
  expect(sent).toEqual([{ type: "fill", row: 8, col: 8, digit: 9 }]);
  expect(shown().checking).toEqual({ row: 8, col: 8, digit: 9 });
  // A refusal takes the digit back but keeps the cell selected, so the player can try again at
  // once.
  raise({ type: "illegal_move", payload: { key: "sudoku.errors.not_your_turn" } });
  expect(shown()).toMatchObject({ checking: null, selected: { row: 8, col: 8 } });
});

it("accepts no digit while another one is being checked, but accepts notes", async () => {
  const { table, press, shown } = await open(position(OPEN));
  const offered = () => table.root!.querySelectorAll(".sud-key:not([disabled])").length;
  table.tapCell({ row: 8, col: 8 });
  press('[data-digit="9"]');
  table.tapCell({ row: 0, col: 0 });
  // Cell 00 is open to 5 and 6, yet no key is offered, because the 9 in the other cell has had no
  // response so far.
  expect(offered()).toBe(0);
  press('[data-action="notes"]');
  expect(offered()).toBe(2);
  press(".sud-key:not([disabled])");
  expect(shown().notes[0]).not.toBe(0);
});

it("doesn't send digits that repeat, however they are entered", async () => {
  const { table, sent, type } = await open(position(OPEN));
  table.tapCell({ row: 8, col: 8 });
  // Row 8 already has a 1. Typing bypasses the pad and its disabled keys, so `pressDigit` itself
  // has to refuse the digit.
  type("1");
  expect([sent, table.els.toast!.textContent]).toEqual([[], "errors.digit_conflict"]);
});

it("accepts notes during the other player's turn, and removes those that a digit excludes", async () => {
  const state = position(OPEN, { turn: 2 });
  const { table, deliver, press, sent, shown } = await open(state);
  // The candidates are 5 and 6: row 0 lacks just these two, and neither is elsewhere in column 0
  // or in the box.
  const [first, second] = state.candidates[0]![0]!;
  press('[data-action="notes"]');
  table.tapCell({ row: 0, col: 0 });
  for (const digit of [first, second]) press(`[data-digit="${digit}"]`);
  // Each note is one bit, digit d at 2 ** (d - 1): 5 gives 16 and 6 gives 32, so the mask is 48.
  expect(shown().notes[0]).toBe(2 ** (first! - 1) + 2 ** (second! - 1));
  const entered = { type: "fill", row: 0, col: 3, digit: 6 };
  deliver(rules.applyMove(state, 2, entered, random), { seq: 2 });
  // The 6 placed in the same row rules out the 6 here, which leaves 16.
  expect(shown().notes[0]).toBe(2 ** (5 - 1));
  expect(sent).toEqual([]);
});

it("handles keys wherever the focus is, but not those for a menu", async () => {
  const { table, sent, type, shown } = await open(position(OPEN));
  const button = document.body.appendChild(document.createElement("button"));
  table.tapCell({ row: 8, col: 8 });
  // An open menu makes the table inert.
  table.root!.inert = true;
  for (const key of ["9", "ArrowUp"]) type(key, button);
  expect([sent, shown().selected]).toEqual([[], { row: 8, col: 8 }]);
  table.root!.inert = false;
  type("ArrowUp", button);
  expect(document.activeElement).toBe(table.targets!.buttonAt(7, 8));
  // The arrow moved the focus to a filled cell, which cleared the selection, so the empty cell
  // needs the focus again before a digit.
  table.targets!.buttonAt(8, 8)!.focus();
  type("۹", document.activeElement!);
  expect(sent).toHaveLength(1);
});

it("on a shared device, the next player starts without a selection", async () => {
  const state = position(OPEN);
  const { table, deliver, shown } = await open(state, { me: { myPlayerId: null } });
  table.tapCell({ row: 0, col: 0 });
  // The move is in another cell, so it is the change of turn that clears the selection.
  deliver(rules.applyMove(state, 1, { type: "fill", row: 8, col: 8, digit: 9 }, random));
  expect(shown().selected).toBeNull();
});

it("in a solo game, keeps the cell selected after a wrong digit, which a double tap enters once", async () => {
  const state = position(OPEN);
  const { table, sent, deliver, shown } = await open(state, { mode: "solo" });
  table.tapCell({ row: 0, col: 0 });
  // The solution has 5 here, so 6 is found: it repeats nothing visible but is wrong.
  const wrong = state.candidates[0]![0]!.find(
    (digit) =>
      !rules.applyMove(state, 1, { type: "fill", row: 0, col: 0, digit }, random).lastMove!.correct,
  )!;
  const key = table.els[`digit-${wrong}`]!;
  tap(key);
  const judged = rules.applyMove(state, 1, { type: "fill", row: 0, col: 0, digit: wrong }, random);
  // The turn is set to 1 so that it stays with the player, as in a puzzle for one.
  deliver({ ...judged, turn: 1 });
  tap(key);
  expect(sent).toHaveLength(1);
  expect(shown().selected).toEqual({ row: 0, col: 0 });
});

it.each([
  ["ui.closedMine", {}, "bot"],
  ["ui.solo.closed", {}, "solo"],
  ["", { standIn: true }, "bot"],
] as const)("announces closed units only if they score: %s", async (notice, source, mode) => {
  const state = position(OPEN);
  const { table, deliver } = await open(state, { mode });
  const entered = { type: "fill", row: 8, col: 8, digit: 9, ...source };
  // This 9 completes row 8, column 8 and their box at once.
  deliver(rules.applyMove(state, 1, entered, random));
  expect(table.els.fx!.textContent).toBe(notice);
});

it("counts the time while a puzzle is played, including refused moves", async () => {
  vi.useFakeTimers({ now: 0 });
  let paused = false;
  // Never calls back on a pause, so the test calls `onSoloPause` itself after each change of
  // `paused`.
  const soloLifecycle = { paused: () => paused, onPause: () => () => {} };
  const state = createSudokuSoloSession()!.state() as SudokuState;
  const { table, host } = await open(state, { mode: "solo", soloLifecycle });
  const spent: unknown[] = [];
  let answer: "accepted" | "refused" = "refused";
  host.sendIntent = async (intent) => {
    spent.push(intent.spent);
    return answer;
  };
  await vi.advanceTimersByTimeAsync(15_000);
  answer = "accepted";
  await vi.advanceTimersByTimeAsync(15_000);
  paused = true;
  table.onSoloPause();
  await vi.advanceTimersByTimeAsync(60_000);
  paused = false;
  table.onSoloPause();
  await vi.advanceTimersByTimeAsync(2000);
  table.unmount();
  // The refused 15 seconds return and go out with the next 15 as 30,000. The paused minute
  // measures nothing and so sends nothing, and unmounting reports the last 2 seconds.
  expect(spent).toEqual([15_000, 30_000, 2000]);
});
