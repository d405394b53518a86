// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { makeRulesRandom } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { FINAL_SQUARE } from "../board";
import rules, { type SnakesLaddersState } from "../rules";
import { squareCentre } from "./layout";
import { SnakesLaddersModule } from "./table";

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/**
 * The random source counts from 0, so a wanted roll of 3 is fed in as 2. The list must hold a
 * value for every draw.
 */
const rolling = (...rolls: number[]) => makeRulesRandom(() => rolls.shift()! - 1);
const roll = (state: SnakesLaddersState, value: number) =>
  rules.applyMove(state, state.turn!, { type: "roll" }, rolling(value));

/**
 * Opens the module without the graphics engine in a new two-player game. `whenSettled` resolves at
 * once, so notices and vibrations don't wait for a pawn.
 */
async function open(members: object = {}) {
  const state = rules.initialState([1, 2], {}, rolling(1));
  const play = await mountWithoutEngine(new SnakesLaddersModule(), members);
  play.scene.whenSettled!.mockResolvedValue(true);
  play.deliver(state);
  const status = () => play.table.presentation().status(play.table.state!)?.text;
  return { ...play, state, status, die: play.table.els.die! };
}

it("rolls once, and announces the ladder after the die has landed", async () => {
  const { die, state, hostCalls, deliver, status, table } = await open();
  die.click();
  // The second tap comes before the first one is answered, and must not send another intent.
  die.click();
  expect(hostCalls.filter(([what]) => what === "intent")).toHaveLength(1);
  deliver(roll(state, 3), { answers: 1 });
  expect([status(), die.getAttribute("aria-disabled")]).toEqual(["ui.rolling", "true"]);
  // 500 ms is more than the 450 ms of the roll, so the die has landed and its value may be told.
  await vi.advanceTimersByTimeAsync(500);
  expect(status()).toContain("ui.rollResultSelf");
  expect(status()).toContain("ui.route.ladder");
  expect(hostCalls).toContainEqual(["haptic", "success"]);
  // Now the 1850 ms for reading the result are over as well.
  await vi.advanceTimersByTimeAsync(2000);
  expect(status()).toBe("ui.lastRoll");
  expect(table.presentation().guidance?.(table.state!)).toBeNull();
});

it("doesn't vibrate for a rival's snake", async () => {
  const { state, deliver, hostCalls } = await open({ me: { myPlayerId: 2 } });
  // The local player is 2, so the 5 that takes player 1 from 12 to 17 is a rival's move.
  const near = { ...state, positions: { 1: 12, 2: 0 } };
  deliver({ ...near, moveSeq: 5 });
  deliver(roll({ ...near, moveSeq: 5 }, 5));
  await vi.advanceTimersByTimeAsync(500);
  expect(hostCalls.filter(([what]) => what === "haptic")).toEqual([]);
});

it("shows the winning roll even if the end was already announced", async () => {
  const { state, deliver, raise, table } = await open();
  // From 97, a 3 is the exact roll to 100.
  const near = { ...state, positions: { 1: 97, 2: 0 }, moveSeq: 5 };
  deliver(near);
  deliver(roll(near, 3));
  // The end is announced while the die is still rolling. The landing must survive this event and
  // still resolve to true.
  raise({ type: "match.ended", payload: { rankings: [1, 2], winnerId: 1 } });
  const { landing } = table.hintsFor(table.state!);
  await vi.advanceTimersByTimeAsync(500);
  expect(await landing).toBe(true);
});

it("ranks the other players by their squares if the server ends the game", async () => {
  const players = [1, 2, 3];
  const { table, deliver, raise } = await open();
  const state = rules.initialState(players, {}, rolling(1));
  const positions = { 1: 4, 2: 9, 3: 70 };
  deliver(Object.assign(state, { positions }));
  // With empty rankings, the winner comes first even from square 9; the others follow by square,
  // 70 before 4.
  raise({ type: "match.ended", payload: { rankings: [], winnerId: 2 } });
  expect(table.presentation().outcome(table.state!)?.ranking).toEqual([2, 3, 1]);
});

// The centres are 54 apart. Squares 1 to 10 run right from 67 to 67 + 9 * 54 = 553, 11 lies
// straight above 10, and the top row runs back to the left, so that 100 ends above 1.
it("numbers the squares in alternating directions from the lower left", () => {
  const corners = [1, 10, 11, 91, FINAL_SQUARE].map((square) =>
    Object.values(squareCentre(square)),
  );
  expect(corners).toEqual([
    [67, 547],
    [553, 547],
    [553, 493],
    [553, 61],
    [67, 61],
  ]);
});
