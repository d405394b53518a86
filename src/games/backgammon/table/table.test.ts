// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import type { BackgammonState } from "../state";
import { chance, position, type Side } from "../testPosition";
import type { Slot } from "./layout";
import { BackgammonModule } from "./table";

/**
 * The usual starting position, as point and count: 2 + 5 + 3 + 5 = 15 checkers.
 */
const START: Side = { 24: 2, 13: 5, 8: 3, 6: 5 };

beforeEach(() => {
  // Has to precede mounting, so that the timers of the table can be advanced by hand.
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** The dock updates after the next paint. */
const seen = () => vi.advanceTimersByTimeAsync(20);
/**
 * Long enough for the dice to come to rest, after which the dock may show the roll.
 */
const landed = () => vi.advanceTimersByTimeAsync(700);

/**
 * Mounts the table with the real rules behind it, delivers `state` and waits for the dice. `tap`
 * calls `onSlotTap` directly, so no canvas is involved; `sent` lists the intents so far and
 * `buttons` the places offered in the dock.
 */
async function open(state: BackgammonState) {
  const play = await mountWithoutEngine(new BackgammonModule());
  const { table, host, hostCalls, deliver } = play;
  /** Confirms every intent at once, as a match on one device does. */
  host.sendIntent = async (intent, answers) => {
    hostCalls.push(["sent", intent]);
    // The new state is delivered before the intent resolves, with a number one above the one it
    // answers.
    const next = rules.applyMove(table.state!, table.state!.turn!, intent, chance());
    deliver(next, { answers, seq: 1 + answers });
    return "accepted";
  };
  deliver(state);
  await landed();
  const tap = async (slot: Slot) => {
    table.onSlotTap(slot);
    await seen();
  };
  const sent = () => hostCalls.filter(([what]) => what === "sent").map(([, intent]) => intent);
  const buttons = (role: string) =>
    [...table.root!.querySelectorAll<HTMLElement>(`[data-role="${role}"]`)].map(
      ({ dataset }) => dataset.slot,
    );
  return { ...play, tap, sent, buttons };
}

it("keeps the moved checker selected, unless another one is tapped", async () => {
  const { tap, sent, buttons } = await open(position([START, START], [2, 2]));
  await tap(13);
  // Both dice are 2, so 13 - 2 = 11 is the one destination.
  expect(buttons("land")).toEqual(["11"]);
  await tap(11);
  expect(sent()).toEqual([{ type: "move", from: 13, to: 11, die: 2 }]);
  // The checker is still selected on 11 without another tap, and 11 - 2 = 9.
  expect(buttons("land")).toEqual(["9"]);
  // Point 6 is also a destination, but a movable checker stands there, so the tap selects it.
  await tap(8);
  await tap(6);
  // Tapping 8 chose that checker by hand, so the tap on 6 played 8 to 6 as the second move.
  expect(sent()).toHaveLength(2);
  // The checker that arrived on 6 is selected. Tapping it again drops the choice, and as several
  // others can move, none is chosen instead.
  await tap(6);
  expect(buttons("land")).toEqual([]);
});

it("selects the only checker that can move, and explains why others can't", async () => {
  const { table, tap, sent, buttons } = await open(position([{ bar: 1, 6: 14 }, START], [4, 3]));
  // A checker enters at 25 minus the die: 4 gives 21 and 3 gives 22. The bar is the single origin,
  // so no tap was needed.
  expect(buttons("land")).toEqual(["21", "22"]);
  await tap(6);
  expect(table.els.hint?.textContent).toBe("ui.barFirst");
  await tap(21);
  expect(sent()).toEqual([{ type: "move", from: "bar", to: 21, die: 4 }]);
});

it("uses the lower die if both can bear the checker off", async () => {
  // The checkers on 2 can leave with the exact 2 or with the higher 5. Spending the 2 keeps the 5
  // for the next one.
  const { tap, sent } = await open(position([{ 2: 3 }, START], [5, 2]));
  await tap("off");
  expect(sent()).toEqual([{ type: "move", from: 2, to: "off", die: 2 }]);
});

it("shows a roll that can't be played, and who is next", async () => {
  // Two or more checkers on each of the six entry points, so no die brings the opponent in from
  // the bar.
  const closed: Side = { 1: 2, 2: 2, 3: 2, 4: 2, 5: 2, 6: 5 };
  const { table } = await open(position([{ bar: 1, 6: 14 }, closed], null));
  table.els.dice!.click();
  expect(table.state).toMatchObject({ turn: 2, lastRoll: { noMove: true } });
  await landed();
  expect(table.els.hint?.textContent).toBe("ui.noMove");
  // The remark lasts 2600 ms. Then the hint returns to the ordinary note, which is empty here.
  await vi.advanceTimersByTimeAsync(2600);
  expect(table.els.hint?.textContent).toBe("");
});

it("nothing in the dock reveals a roll before the dice have landed", async () => {
  const { table, buttons } = await open(position([START, START], null));
  const { turn, hint, uses } = table.els;
  const lines = () => [turn, hint, uses].map((part) => part!.textContent);
  const dock = () => [...lines(), ...buttons("pick")];
  const before = dock();
  table.els.dice!.click();
  // Twenty steps of 20 ms cover the first 400 ms, while the dice are still rolling.
  for (let frame = 0; frame < 20; frame++) {
    await seen();
    expect(dock()).toEqual(before);
  }
  // The table already knows the roll at this point, although the dock hasn't shown it.
  expect(table.state!.phase).toBe("move");
  await landed();
  expect(dock()).toContain("ui.movesLeft");
});

it("shows the previous roll to the next player before they roll", async () => {
  const closed: Side = { 1: 2, 2: 2, 3: 2, 4: 2, 5: 2, 6: 5 };
  const barred = position([closed, { bar: 1, 6: 14 }], null, { turn: 2 });
  const { table, deliver } = await open(barred);
  const dice = table.els.dice as HTMLButtonElement;
  deliver(rules.applyMove(barred, 2, { type: "roll" }, chance()), { seq: 1 });
  await landed();
  expect(dice.textContent).not.toContain("?");
  const spokenTexts = table.spoken.map(({ text }) => text);
  expect(spokenTexts).toEqual(["ui.diceRolled", "ui.noMoveRival"]);
  // The next player may roll already, yet the faces of the lost roll stay until the remark ends.
  expect(dice.disabled).toBe(false);
  await vi.advanceTimersByTimeAsync(2600);
  expect(dice.textContent).toContain("?");
});

it("moves the keyboard focus from step to step, and back when the next turn starts", async () => {
  const { table, deliver } = await open(position([START, START], [6, 5]));
  const focused = () => document.activeElement as HTMLButtonElement;
  table.root!.querySelector<HTMLElement>('[data-role="pick"]')!.focus();
  // The bound of 6 ends the loop if a click doesn't bring the turn to a close.
  for (let step = 0; table.state!.turn === 1 && step < 6; step++) {
    focused().click();
    // The focus moves one frame after the move.
    await vi.advanceTimersByTimeAsync(50);
  }
  expect(table.state).toMatchObject({ turn: 2, moveSeq: 2 });
  expect(table.root!.contains(focused())).toBe(false);
  // A higher `moveNumber` with `turn` 1 stands for the start of this player's next turn.
  deliver({ ...table.state!, turn: 1, moveNumber: 7 }, { seq: 9 });
  await vi.advanceTimersByTimeAsync(50);
  expect(focused()).toBe(table.els.dice);
});

it("keeps the focus on the chosen destination when a remark ends", async () => {
  const { table, tap } = await open(position([START, START], [2, 1]));
  await tap(13);
  const goal = table.root!.querySelector<HTMLElement>('[data-role="land"]:last-child')!;
  goal.focus();
  // 5 is neither a destination of 13 nor a movable checker, so the tap causes a remark and 13
  // stays chosen.
  await tap(5);
  expect(table.els.hint?.textContent).toBe("ui.invalidTarget");
  // The end of the remark updates the dock, and the focused button has to survive that.
  await vi.advanceTimersByTimeAsync(2700);
  expect(table.els.hint?.textContent).not.toBe("ui.invalidTarget");
  expect(document.activeElement).toBe(goal);
});
