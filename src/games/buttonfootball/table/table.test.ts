// @vitest-environment happy-dom
import { expect, it, onTestFinished, vi } from "vitest";
import { closeTopLayer } from "@/core/layerStack";
import type { GameHost } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import rules from "../rules";
import type { SceneCallbacks } from "./scene";
import { ButtonFootballModule } from "./table";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const opened = rules.initialState([1, 2], {}, random);
/**
 * Player 1 is on turn whatever the initial state says, so the tests don't depend on who kicks off.
 */
const fresh = { ...opened, turn: 1 };

async function open(state = fresh, host?: Partial<GameHost>) {
  const play = await mountWithoutEngine(new ButtonFootballModule(), host);
  // The spy is set before the first state arrives, so `send.mock.calls` holds each move from the
  // start.
  const send = vi.spyOn(play.table, "send");
  play.deliver(state);
  const press = (...names: string[]) => {
    for (const name of names) play.table.els[name]!.click();
  };
  return { ...play, send, press };
}

it("can play a whole flick with the buttons", async () => {
  const { table, send, press } = await open();
  table.targets!.buttons.values().next().value!.click();
  expect(table.isFineOpen()).toBe(true);
  // The turn buttons change whichever value `field` has selected. The first three act on the aim,
  // the last one on the power.
  press("turnRight", "turnRight", "turnLeft", "field", "turnRight", "shoot");
  // The keeper, one step to the right of straight ahead, with one percent more power than the
  // default.
  await vi.waitUntil(() => send.mock.lastCall);
  expect(send.mock.calls).toEqual([[{ type: "flick", piece: 0, aim: 4, power: 61 }]]);
});

it("leads to the direction of each disc that is chosen with the keyboard", async () => {
  const { table, press } = await open();
  const discs = [...table.targets!.buttons.values()];
  discs[0]!.click();
  press("field");
  expect(document.activeElement).toBe(table.els.power);
  // Choosing a disc by its button opens the fine aim again with the aim selected, even though the
  // power was selected before.
  discs[1]!.click();
  expect(document.activeElement).toBe(table.els.aim);
});

it("offers no disc while the player waits or the last flick is animated", async () => {
  const { table, deliver, press } = await open({ ...fresh, turn: 2 });
  press("fineToggle");
  expect([table.flickable(), table.isFineOpen()]).toEqual([[], false]);
  deliver({ ...fresh, moveSeq: 1 });
  expect(table.flickable()).toEqual([0, 1, 2, 3, 4]);
  // It is still the player's turn here, so the moving pieces alone must empty the list.
  vi.spyOn(table, "isMoving").mockReturnValue(true);
  expect(table.flickable()).toEqual([]);
});

it("closes the fine aim with the phone's Back button", async () => {
  const { table, press } = await open();
  expect(closeTopLayer()).toBe(false);
  press("fineToggle");
  expect(closeTopLayer()).toBe(true);
  expect(table.isFineOpen()).toBe(false);
  // A closed fine aim must no longer count as a layer, or the next press of Back would be used up
  // without effect.
  expect(closeTopLayer()).toBe(false);
});

it("closes the fine aim at the end of the turn, and keeps its power for the next one", async () => {
  const { table, deliver, send, press } = await open();
  press("fineToggle", "field", "turnRight");
  // With no flickable disc left, `show` closes the fine aim.
  deliver({ ...fresh, moveSeq: 1, turn: 2 });
  expect(table.isFineOpen()).toBe(false);
  deliver({ ...fresh, moveSeq: 2 });
  press("fineToggle", "shoot");
  // The flick is sent after the next paint. Meanwhile, the same state may arrive again.
  deliver({ ...fresh, moveSeq: 2 });
  await vi.waitUntil(() => send.mock.lastCall);
  // Piece 4 is the last of the five discs, which `openFine` takes if no flickable one is chosen.
  // `flick` compares `moveSeq`, so the repeated state with number 2 doesn't stop the move.
  expect(send.mock.calls).toEqual([[{ type: "flick", piece: 4, aim: 0, power: 61 }]]);
});

it("a tap on the pitch opens the fine aim, but doesn't take the focus", async () => {
  const { table } = await open();
  // `callbacks` is private in the scene, hence the cast. Calling `aimAt` takes the same path as a
  // tap, which uses `openFine` without focusing a slider.
  const { callbacks } = table.createScene() as unknown as { callbacks: SceneCallbacks };
  callbacks.aimAt(4, 0);
  const hasFocus = table.els.hud!.contains(document.activeElement);
  expect([table.isFineOpen(), hasFocus]).toEqual([true, false]);
});

it("returns the keyboard focus to the dock when the player is on turn again", async () => {
  const { table, deliver, send, press } = await open();
  press("fineToggle", "shoot");
  // The move leaves only after a paint, so the answer must not be delivered before it has been
  // sent.
  await vi.waitUntil(() => send.mock.lastCall);
  deliver({ ...fresh, moveSeq: 1, turn: 2 }, { answers: 1 });
  deliver({ ...fresh, moveSeq: 2 });
  await expect.poll(() => document.activeElement).toBe(table.els.fineToggle);
});

it("offers no flick from the old position of a disc while the server doesn't respond", async () => {
  const { table, scene, press } = await open();
  scene.isAwaited!.mockReturnValue(true);
  // The mock changes nothing by itself. The dock learns of the unconfirmed flick only when it is
  // painted again.
  table.repaint();
  press("fineToggle");
  // `flickable` doesn't look at unconfirmed flicks, so the disc's button still finds its disc. It
  // is `canAim` that keeps the fine aim closed.
  table.targets!.buttons.values().next().value!.click();
  expect(table.isFineOpen()).toBe(false);
});

it("asks for another flick only once it is possible", async () => {
  vi.useFakeTimers();
  // Registered at once, so the real timers return even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  const resync = () =>
    new Promise<"unchanged">((answer) => setTimeout(() => answer("unchanged"), 2000));
  const { table, scene, press } = await open(fresh, { resync });
  scene.isAwaited!.mockReturnValue(false);
  // Links the mocks as in the real scene: a release waits for confirmation until `clearPending`
  // ends it.
  scene.release!.mockImplementation(() => scene.isAwaited!.mockReturnValue(true));
  scene.clearPending!.mockImplementation(() => scene.isAwaited!.mockReturnValue(false));
  press("fineToggle", "shoot");
  const offers = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms);
    return [table.els.toast!.textContent, (table.els.fineToggle as HTMLButtonElement).disabled];
  };
  // The two checks enclose the moment of giving up: nothing may be offered after 5000 ms, but the
  // message and the enabled button must both be there after 6500 ms.
  expect(await offers(5000)).toEqual(["", true]);
  expect(await offers(1500)).toEqual(["errors.unconfirmed", false]);
});

it("says that the discs move even before the server has answered", async () => {
  const { table, scene } = await open();
  // The same function is called twice, so it must look at the scene on each call instead of
  // keeping its first answer.
  const { meanwhile } = table.presentation();
  expect(meanwhile!()).toBeNull();
  scene.isAwaited!.mockReturnValue(true);
  expect(meanwhile!()).toBe("ui.status.moving");
});

it("in the last flicks, says only how many are left: both texts wouldn't fit", async () => {
  const { table } = await open();
  const { status } = table.presentation();
  // `kickOff` is true for all three, so the results show which text wins: at 44 and 55 flicks, the
  // other texts replace the one for the kick-off.
  const line = (flicks: number) => status({ ...fresh, flicks, kickOff: true })?.text;
  expect([39, 44, 55].map(line)).toEqual([
    "ui.status.kickOff",
    "ui.status.flicksLeft",
    "ui.status.golden",
  ]);
});

it("the fine aim disappears only when the last flick has been shown", async () => {
  const { table, scene, deliver } = await open();
  Object.assign(scene, { busy: true });
  const isHidden = () => table.els.fineToggle!.style.visibility === "hidden";
  // Gives delayed painting time to run. Otherwise the fine aim might be visible just because
  // nothing had been painted yet.
  const frames = () => new Promise((done) => setTimeout(done, 50));
  deliver({ ...fresh, moveSeq: 1, phase: "finished", turn: null, winner: 1 });
  await frames();
  expect(isHidden()).toBe(false);
  Object.assign(scene, { busy: false });
  // No engine runs here, so the test itself reports that the board has come to rest.
  table.onBoardRest();
  await expect.poll(isHidden).toBe(true);
});

it("the dock is next to the pitch on low phones only", async () => {
  // A single object that can be changed later, because `placeDock` asks for the media query once
  // and then reads `matches` again at each change event. It must be in place before the table
  // opens.
  const lowPhones = Object.assign(new EventTarget(), { matches: false });
  vi.spyOn(window, "matchMedia").mockReturnValue(lowPhones as MediaQueryList);
  const { table } = await open();
  const isBeside = () => table.els.board!.classList.contains("qeb-beside-rail");
  expect(isBeside()).toBe(false);
  lowPhones.matches = true;
  lowPhones.dispatchEvent(new Event("change"));
  expect(isBeside()).toBe(true);
});
