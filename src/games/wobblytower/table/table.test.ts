// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { fetchLateModules } from "@/core/defer/lateModule";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine, tap } from "@/runtime/table/testTable";
import rules from "../rules";
import { drawnSwingOffset } from "../tower";
import { WobblyTowerModule } from "./table";

// Loaded in advance, because fake timers don't wait for downloads.
await fetchLateModules();

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
/**
 * Fixes the turn, so that player 1 can drop whatever `initialState()` has chosen.
 */
const fresh = { ...rules.initialState([1, 2], {}, random), turn: 1 };

beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
afterEach(() => void vi.useRealTimers());

/**
 * Delivers a fresh game, waits a second and drops with a press that happened 60 ms ago. `meta`
 * decides between rules on this device (`{}`) and a server (`clockOffsetMs`). `drawn` replaces
 * properties of the scene before the state arrives.
 */
async function press(meta: object, drawn?: object) {
  // Never resolves, so the drop stays unanswered for the whole test.
  const sendIntent = vi.fn(() => new Promise<never>(() => {}));
  const { table, scene, deliver } = await mountWithoutEngine(new WobblyTowerModule(), {
    sendIntent,
  });
  Object.assign(scene, drawn);
  deliver(fresh, meta);
  vi.advanceTimersByTime(1000);
  table.drop({ at: performance.now() - 60 });
  return { table, scene, sendIntent };
}

it("with the rules on this device, sends the time of the touch once the floor falls", async () => {
  const { scene, sendIntent } = await press({});
  expect(scene.release).toHaveBeenCalledOnce();
  expect(sendIntent).not.toHaveBeenCalled();
  vi.advanceTimersByTime(40);
  const [[move, , ageMs]] = sendIntent.mock.calls as unknown as [[object, number, number]];
  expect(move).toEqual({ type: "drop" });
  // The age counts from the touch, not from the sending: 60 ms before the call plus at most 40 ms
  // of waiting.
  expect(ageMs).toBeGreaterThanOrEqual(60);
  expect(ageMs).toBeLessThanOrEqual(100);
});

it("sends a drop even if the page is hidden before the floor falls", async () => {
  const { sendIntent } = await press({});
  document.dispatchEvent(new Event("visibilitychange"));
  expect(sendIntent).toHaveBeenCalledOnce();
  // Passes the moment at which the drop would normally be sent, to show that it isn't sent a
  // second time.
  vi.advanceTimersByTime(40);
  expect(sendIntent).toHaveBeenCalledOnce();
});

it("sends a drop to a server at once, and without a time", async () => {
  const { sendIntent } = await press({ clockOffsetMs: 0 });
  // The comparison includes the number of arguments, so an age as the third one would fail here.
  expect(sendIntent.mock.calls).toEqual([[{ type: "drop" }, 1]]);
});

it("online, a floor falls from where it hangs when the server receives the drop", async () => {
  // The response was slow, but the request arrived after 20 ms.
  const { scene } = await press({ clockOffsetMs: -990, sendMs: 1010 });
  const pressedAt = Date.now() - 60;
  // The request takes 1010 ms by the device's measure, and the server's clock is 990 ms behind, so
  // the server stamps the drop 1010 - 990 = 20 ms after the press.
  const offset = Math.round(drawnSwingOffset(pressedAt + 20, fresh.phaseMs, 0));
  expect(scene.release).toHaveBeenCalledWith(offset, 0);
});

it("a tap while a drop is being sent shows that it waits for its response", async () => {
  const { table, sendIntent } = await press({ clockOffsetMs: 0 });
  // An unanswered drop alone doesn't count as delayed; only another tap does, and that tap sends
  // nothing.
  expect(table.isDelayed).toBe(false);
  table.drop();
  expect(table.isDelayed).toBe(true);
  expect(sendIntent).toHaveBeenCalledOnce();
});

it("a double tap that closes the guide drops no floor", async () => {
  const { table, scene, deliver } = await mountWithoutEngine(new WobblyTowerModule());
  deliver(fresh);
  vi.advanceTimersByTime(1000);
  table.showSheet('<button type="button" data-action="close-sheet">x</button>');
  tap(table.els.sheet!.querySelector("button")!);
  // No time passes between the two taps, so this one reaches the button right after the sheet has
  // closed. After 500 ms, the same tap counts.
  tap(table.els.drop!);
  expect(scene.release).not.toHaveBeenCalled();
  vi.advanceTimersByTime(500);
  tap(table.els.drop!);
  expect(scene.release).toHaveBeenCalledOnce();
});

it("ignores a drop before the floor is visible", async () => {
  const { scene, sendIntent } = await press({ clockOffsetMs: 0 }, { shownState: false });
  expect(scene.release).not.toHaveBeenCalled();
  expect(sendIntent).not.toHaveBeenCalled();
});

it("while a floor falls, says so instead of naming the next player", async () => {
  const { table, scene, host, deliver } = await mountWithoutEngine(new WobblyTowerModule());
  host.refreshPresentation = vi.fn();
  deliver(fresh);
  // The screen may be rendered before it has the current presentation.
  const { meanwhile } = table.presentation();
  expect(meanwhile!()).toBeNull();
  Object.assign(scene, { busy: true });
  // Forgets the calls caused by the first state, so that the last check only sees those of the
  // second.
  vi.mocked(host.refreshPresentation).mockClear();
  deliver({ ...fresh, turn: 2, moveSeq: 1 });
  expect(meanwhile!()).toBe("ui.status.sent");
  expect(host.refreshPresentation).toHaveBeenCalled();
});

it("says that a floor falls even before the server has answered", async () => {
  // `busy` isn't set here, and no answer ever arrives: the player's own drop is enough for the
  // status.
  const { table } = await press({ clockOffsetMs: 0 });
  expect(table.presentation().meanwhile!()).toBe("ui.status.sent");
});

it("the button reveals the end of the match only when the tower has fallen", async () => {
  const { table, scene, deliver } = await mountWithoutEngine(new WobblyTowerModule());
  const { drop, hud } = table.els;
  // Gives the table 100 ms to update, then reads the two things that could give away the result:
  // the button's text and the visibility of the controls.
  const look = async () => {
    await vi.advanceTimersByTimeAsync(100);
    return [drop!.textContent, hud!.style.visibility];
  };
  deliver({ ...fresh, turn: 2 });
  expect(await look()).toEqual(["ui.dropWaiting", ""]);
  Object.assign(scene, { busy: true });
  deliver({ ...fresh, moveSeq: 1 });
  const falling = await look();
  deliver({ ...fresh, phase: "finished", turn: null, winner: 1, moveSeq: 2 });
  // The final state arrives while the scene is still busy, so nothing may look different from an
  // ordinary fall.
  expect(await look()).toEqual(falling);
  Object.assign(scene, { busy: false });
  table.onBoardRest();
  expect((await look())[1]).toBe("hidden");
});

it("taps don't reveal the end of the match before the result does", async () => {
  const { table, scene, deliver } = await mountWithoutEngine(new WobblyTowerModule());
  deliver(fresh);
  Object.assign(scene, { busy: true });
  deliver({ ...fresh, phase: "finished", turn: null, winner: 1, moveSeq: 1 });
  table.drop();
  expect(table.els.toast!.textContent).toBe("");
  Object.assign(scene, { busy: false });
  // The scene has come to rest, but a tap still may not show a message about the finished match.
  await vi.advanceTimersByTimeAsync(100);
  table.drop();
  expect(table.els.toast!.textContent).toBe("");
});

// In the second case, the count of missed turns for player 1 rises from none to 1 with the answer.
// Such a drop has the referee's timing, so it says nothing about how late this device handles a
// press.
it.each([
  ["the player's drop", {}, 1],
  ["a floor that the referee dropped", { 1: 1 }, 0],
])("measures the delay of %s: %o", async (_, missedTurns, times) => {
  const releaseTiming = { read: () => 200, remember: vi.fn() };
  const { table, deliver } = await mountWithoutEngine(new WobblyTowerModule(), { releaseTiming });
  const meta = { clockOffsetMs: 0, missedTurns: {} };
  deliver(fresh, meta);
  vi.advanceTimersByTime(1000);
  table.drop();
  // Stays below the 350 ms that `learn()` accepts; after a longer wait, the sample could be
  // ignored and `remember` not called.
  vi.advanceTimersByTime(300);
  const drop = { type: "drop", serverTimeMs: Date.now() };
  deliver(rules.applyMove(fresh, 1, drop, random), { ...meta, missedTurns });
  expect(releaseTiming.remember).toHaveBeenCalledTimes(times);
});

it("offers the drop after a break that began before the next floor was ready", async () => {
  let stoppedAt: number | null = null;
  const now = () => stoppedAt ?? Date.now();
  const { table, deliver } = await mountWithoutEngine(new WobblyTowerModule(), { now });
  const waiting = { ...fresh, readyAtMs: now() + 500 };
  deliver(waiting);
  // The table's clock stops while the page is hidden or the phone is in landscape.
  stoppedAt = now();
  vi.advanceTimersByTime(2000);
  // Timers ran for 2000 ms during the break, but the table's clock continues from where it
  // stopped, still 500 ms before the floor is ready. A timer that ended during the break must not
  // enable the button, and it must not be the last one either.
  vi.setSystemTime(stoppedAt);
  stoppedAt = null;
  expect((table.els.drop as HTMLButtonElement).disabled).toBe(true);
  vi.advanceTimersByTime(1200);
  expect((table.els.drop as HTMLButtonElement).disabled).toBe(false);
});
