// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { afterPaint } from "@/core/defer/afterPaint";
import { fetchLateModules } from "@/core/defer/lateModule";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { readEnglish } from "../../cue/testTexts";
import type { PoolReason } from "../judgement";
import rules from "../rules";
import type { PoolState } from "../state";
import en from "../texts.en";
import { PoolModule } from "./table";

// Loaded in advance, because fake timers don't wait for downloads.
await fetchLateModules();

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const racked = { ...rules.initialState([1, 2], {}, random), turn: 1, breaker: 1, openingSeat: 0 };
const opened = racked as PoolState;

let sent: GameMove[];
let table: PoolModule;
let play: Awaited<ReturnType<typeof mountWithoutEngine<PoolModule>>>;

beforeEach(async () => {
  vi.useFakeTimers();
  sent = [];
  play = await mountWithoutEngine(new PoolModule(), { resync: async () => "unchanged" });
  ({ table } = play);
  const { sendIntent } = play.host;
  play.host.sendIntent = (intent, seq) => {
    sent.push(intent);
    return sendIntent(intent, seq);
  };
  play.deliver(opened);
  play.deliver(opened);
});

afterEach(() => {
  table.unmount();
  document.body.replaceChildren();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/** Presses the button. The strike is sent after the cue's first movement has been drawn. */
async function shoot(times = 1): Promise<void> {
  const button = table.root!.querySelector<HTMLElement>(".pool-confirm")!;
  for (let press = 0; press < times; press += 1) button.click();
  await vi.advanceTimersByTimeAsync(20);
}
const types = () => sent.map(({ type }) => type);
const placed = () => rules.applyMove(opened, 1, sent[0]!, random);
/** Waits for the next frame. */
const settle = () => vi.advanceTimersByTimeAsync(20);

it("sends the placement of the cue ball before the shot, and shoots once", async () => {
  await shoot(2);
  expect(types()).toEqual(["place"]);
  expect(play.scene.release).toHaveBeenCalledTimes(1);
  // The state with the placement may arrive long before its answer.
  play.deliver(placed(), { seq: 2 });
  await settle();
  expect(types()).toEqual(["place", "shot"]);
  expect(() => rules.validateMove(placed(), 1, sent[1]!)).not.toThrow();
  play.deliver(placed(), { seq: 2, answers: 1 });
  play.answers[0]!.resolve("accepted");
  await settle();
  expect([types(), table.pending]).toEqual([["place", "shot"], true]);
});

it("offers no second shot while the placement and its shot are being sent", async () => {
  const status = () => table.presentation().status(table.state!)?.text;
  expect(status()).toContain("ui.status.placeBreak");
  await shoot();
  expect(status()).toBeUndefined();
});

it("says that a shot is being sent, from its placement on", async () => {
  const lines: unknown[] = [];
  play.host.refreshPresentation = () => {
    const { isBusy, meanwhile } = table.presentation();
    lines.push(isBusy!() && meanwhile!());
  };
  await shoot();
  play.deliver(placed(), { seq: 2, answers: 1 });
  await settle();
  expect(types()).toEqual(["place", "shot"]);
  expect(new Set(lines)).toEqual(new Set(["ui.sending"]));
});

it("keeps the tip and the instruction when the power has been set", () => {
  play.deliver(placedAt(18000));
  const read = () => {
    const { guidance, status } = table.presentation();
    return [guidance!(table.state!), status(table.state!)?.text];
  };
  const before = read();
  const power = table.root!.querySelector<HTMLInputElement>(".pool-strength")!;
  power.value = "90";
  power.dispatchEvent(new Event("input"));
  expect(read()).toEqual(before);
  expect(before).toEqual([expect.anything(), "ui.status.break"]);
});

it("a dialog over the table cancels a pull of the cue", async () => {
  play.deliver(placedAt(18000));
  for (const control of [".pool-more", ".pool-mode"]) {
    table.root!.querySelector<HTMLElement>(control)!.click();
  }
  const cue = table.root!.querySelector<HTMLElement>(".pool-cue")!;
  const pull = (type: string, clientY: number) =>
    cue.dispatchEvent(
      new PointerEvent(type, { bubbles: true, isPrimary: true, pointerId: 1, clientY }),
    );
  const pullAndShoot = async (dialog: boolean) => {
    pull("pointerdown", 100);
    pull("pointermove", 180);
    for (const isCovered of [dialog, false]) {
      table.root!.toggleAttribute("inert", isCovered);
      await settle();
    }
    pull("pointerup", 180);
    await settle();
    return types();
  };
  expect(await pullAndShoot(true)).toEqual([]);
  expect(await pullAndShoot(false)).toEqual(["shot"]);
});

it.each([
  ["simple", []],
  ["classic", [".pool-more", ".pool-mode", ".pool-cue"]],
])("with the %s controls, stops warning about the power after the strike", async (_, presses) => {
  let line: string | null | undefined;
  // Like the shell: it reads after the paint, and keeps its line while a move is being sent.
  const read = () => {
    const { isBusy, meanwhile, status } = table.presentation();
    line = isBusy!() ? (meanwhile!() ?? line) : status(table.state!)?.text;
  };
  play.host.refreshPresentation = () => void afterPaint(read);
  const find = (selector: string) => table.root!.querySelector<HTMLInputElement>(selector)!;
  for (const selector of presses) find(selector).click();
  find(".pool-strength").value = "1";
  find(".pool-strength").dispatchEvent(new Event("input"));
  await settle();
  expect(line).toBe("ui.touch.short");
  await shoot();
  await settle();
  expect([types(), line]).toEqual([["place"], "ui.sending"]);
  // The strike is lost, and can be played again.
  play.answers[0]!.resolve("uncertain");
  await settle();
  expect(line).toBe(presses.length > 0 ? "ui.status.placeBreak" : "ui.touch.short");
});

it.each<[string, () => Promise<void>]>([
  [
    "the cue ball was placed elsewhere",
    async () => {
      play.deliver(rules.applyMove(opened, 1, { type: "place", x: 9000, y: 60000 }, random));
      play.answers[0]!.resolve("accepted");
    },
  ],
  [
    "the placement is refused",
    async () => {
      play.raise({ type: "illegal_move", payload: { key: "pool.errors.bad_placement" } });
      play.answers[0]!.resolve("refused");
    },
  ],
  [
    "the turn ran out meanwhile",
    async () => {
      play.deliver({ ...placed(), turn: 2 });
      play.answers[0]!.resolve("accepted");
    },
  ],
  [
    "the response to the placement is lost",
    async () => {
      play.answers[0]!.resolve("uncertain");
    },
  ],
])("drops the shot if %s", async (_, happen) => {
  await shoot();
  await happen();
  await vi.advanceTimersByTimeAsync(6000);
  expect(types()).toEqual(["place"]);
});

it("sends the shot even if the page is hidden and draws no frames", async () => {
  vi.stubGlobal("requestAnimationFrame", () => 0);
  await shoot();
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  document.dispatchEvent(new Event("visibilitychange"));
  expect(types()).toEqual(["place"]);
  play.deliver(placed(), { seq: 2 });
  play.answers[0]!.resolve("accepted");
  await settle();
  hidden.mockRestore();
  expect(types()).toEqual(["place", "shot"]);
});

it.each([
  ["sends the shot", true, ["place", "shot"], ""],
  ["reports the lost placement", false, ["place"], "errors.unconfirmed"],
])(
  "%s after a lost response, but only after the table was read again",
  async (_, isPlaced, moves, line) => {
    play.host.resync = async () => {
      await new Promise((resolve) => setTimeout(resolve, 1000));
      if (isPlaced) play.deliver(placed(), { seq: 2 });
      return isPlaced ? "newer" : "unchanged";
    };
    await shoot();
    await vi.advanceTimersByTimeAsync(4500);
    expect([types(), table.els.toast?.textContent]).toEqual([["place"], ""]);
    await vi.advanceTimersByTimeAsync(600);
    expect([types(), table.els.toast?.textContent]).toEqual([moves, line]);
  },
);

it("shows no pending shot that the live channel has already delivered", async () => {
  const status = () => table.presentation().status(table.state!)?.text;
  await shoot();
  await vi.advanceTimersByTimeAsync(1500);
  play.deliver(placed());
  expect(status()).toBe("ui.sending");
  await settle();
  expect([types(), status()]).toEqual([["place", "shot"], "ui.sending"]);
  play.deliver(played);
  expect(status()).not.toBe("ui.sending");
});

it("waits for news about the placement if the table can't be read", async () => {
  play.host.resync = undefined;
  await shoot();
  play.answers[0]!.resolve("accepted");
  await settle();
  play.deliver(placed(), { seq: 2 });
  await settle();
  expect(types()).toEqual(["place", "shot"]);
});

it.each([
  ["in a frame of its own", false],
  ["before a newer state", true],
])("with the rules on this device, shows the shot %s", async (_, hasNewer) => {
  const { sendIntent } = play.host;
  let state: PoolState = opened;
  play.host.sendIntent = (intent, answers) => {
    void sendIntent(intent, answers);
    state = rules.applyMove(state, 1, intent, random) as PoolState;
    queueMicrotask(() => play.deliver(state, { seq: state.moveSeq, answers }));
    return Promise.resolve("accepted");
  };
  await shoot();
  const shown = () => play.scene.applyState!.mock.calls.map(([each]) => each.moveSeq).slice(1);
  await vi.waitFor(() => expect(types()).toEqual(["place", "shot"]), { interval: 1 });
  expect([shown(), table.isMoving(), table.canAct()]).toEqual([[1], true, false]);
  if (hasNewer) play.deliver({ ...state, moveSeq: 3 });
  else await settle();
  expect(shown()).toEqual(hasNewer ? [1, 2, 3] : [1, 2]);
  expect(table.dock!.aiming.state?.moveSeq).toBe(shown().at(-1));
});

it("draws placement, shot and moving balls in separate frames", async () => {
  const frames: string[][] = [];
  const { sendIntent } = play.host;
  let state = opened;
  play.host.sendIntent = (intent, answers) => {
    void sendIntent(intent, answers);
    frames.at(-1)!.push(intent.type);
    state = rules.applyMove(state, 1, intent, random) as PoolState;
    queueMicrotask(() => play.deliver(state, { answers }));
    return Promise.resolve("accepted");
  };
  play.scene.applyState!.mockImplementation(({ moveSeq }) =>
    frames.at(-1)!.push(`shows ${moveSeq}`),
  );
  frames.push([]);
  table.root!.querySelector<HTMLElement>(".pool-confirm")!.click();
  for (let frame = 0; frame < 4; frame += 1) {
    frames.push([]);
    vi.advanceTimersToNextFrame();
    await vi.advanceTimersByTimeAsync(1);
  }
  expect(frames).toEqual([[], ["place"], ["shows 1", "shot"], ["shows 2"], []]);
});

it.each<[string, (run: () => void) => void]>([
  ["together with", (run) => run()],
  ["right after", queueMicrotask],
])("drops the shot if the turn ends %s the placement", async (_, then) => {
  const { sendIntent } = play.host;
  play.host.sendIntent = (intent, answers) => {
    void sendIntent(intent, answers);
    queueMicrotask(() => {
      play.deliver(placed(), { answers });
      then(() => play.deliver({ ...placed(), turn: 2, moveSeq: 2 }));
    });
    return Promise.resolve("accepted");
  };
  await shoot();
  await vi.advanceTimersByTimeAsync(100);
  expect(types()).toEqual(["place"]);
  expect(table.state?.moveSeq).toBe(2);
});

it("sends nothing if the turn ends before the cue animation was visible", async () => {
  table.root!.querySelector<HTMLElement>(".pool-confirm")!.click();
  play.deliver({ ...placedAt(18000), turn: 2 });
  await vi.advanceTimersByTimeAsync(500);
  expect(sent).toEqual([]);
  play.deliver({ ...placedAt(9000), moveSeq: 2 });
  await shoot();
  expect(types()).toEqual(["shot"]);
});

it("keeps the aim of a lost strike, and plays it when the player strikes again", async () => {
  play.deliver(placedAt(18000));
  table.dock!.setAim(123);
  await shoot();
  play.answers[0]!.resolve("uncertain");
  await vi.advanceTimersByTimeAsync(1000);
  expect(table.canAct()).toBe(true);
  await shoot();
  expect(sent).toEqual([expect.objectContaining({ type: "shot", aim: 123 }), sent[0]]);
});

it("prepares the next strike while the balls roll, for the next player on turn", async () => {
  play.deliver(placedAt(18000));
  table.dock!.setAim(123);
  Object.assign(play.scene, { busy: true });
  play.deliver(played);
  await vi.advanceTimersByTimeAsync(900);
  expect(table.dock!.aiming.strike.aim).toBe(123);
  await vi.advanceTimersByTimeAsync(200);
  expect(table.dock!.aiming.strike.aim).not.toBe(123);
  expect(table.canAct()).toBe(false);
  Object.assign(play.scene, { busy: false });
  table.onBoardRest();
  expect(table.canAct()).toBe(true);
});

it("prepares the next strike even if the last shot couldn't be drawn", async () => {
  play.deliver(placedAt(18000));
  play.scene.applyState!.mockImplementationOnce(() => {
    throw new Error("not drawn");
  });
  expect(() => play.deliver(played)).toThrow("not drawn");
  expect(table.canAct()).toBe(false);
  await vi.advanceTimersByTimeAsync(1100);
  expect(table.canAct()).toBe(true);
});

it("after a foul, shows the cue ball at its position, or on its spot if it was potted", () => {
  const inHand = { ...placedAt(18000), phase: "place", hand: "any", breaking: false } as const;
  const others = opened.balls.filter(([id]) => id !== 0);
  const offered = (balls: PoolState["balls"], moveSeq: number) => {
    const state: PoolState = { ...inHand, balls, moveSeq };
    play.deliver(state);
    return table.dock!.aiming.marker;
  };
  expect(offered([[0, 20311, 40277], ...others], 4)).toEqual([20300, 40300]);
  expect(offered(others, 6)).toEqual([18000, 55000]);
});

it("shows earlier shots without an animation", () => {
  Object.assign(play.scene, { isReady: false });
  play.deliver(placedAt(18000), { seq: 2 });
  const [, isAnimated] = play.scene.applyState!.mock.lastCall!;
  expect(isAnimated).toBe(false);
});

it("shows its controls only to the player who can strike", async () => {
  const controls = table.els.poolControls!;
  expect(controls.hidden).toBe(false);
  play.deliver({ ...placedAt(18000), turn: 2 }, { seq: 3 });
  expect(controls.hidden).toBe(true);
  await shoot();
  expect(sent).toEqual([]);
});

it("keeps its controls in place with reduced motion", () => {
  play.deliver(placedAt(18000));
  play.deliver(played);
  expect(table.els.poolControls!.hidden).toBe(false);
});

it("a double tap plays one shot, even if that ends at once", async () => {
  play.deliver(placedAt(18000));
  await shoot();
  play.deliver(played, { answers: 1 });
  await vi.advanceTimersByTimeAsync(100);
  await shoot();
  expect(types()).toEqual(["shot"]);
  await vi.advanceTimersByTimeAsync(400);
  await shoot();
  expect(types()).toEqual(["shot", "shot"]);
});

it("closes its panels at the end of the turn, but not other dialogs", async () => {
  const press = (selector: string) => table.root!.querySelector<HTMLElement>(selector)!.click();
  for (const [count, button] of [".pool-spin", ".pool-more"].entries()) {
    press(button);
    expect(table.overlayOpen()).toBe(true);
    play.deliver({ ...placedAt(18000), turn: 2, moveSeq: 2 * count + 2 });
    expect([button, table.overlayOpen()]).toEqual([button, false]);
    play.deliver({ ...placedAt(18000), turn: 1, moveSeq: 2 * count + 3 });
  }
  table.runAction("rules");
  play.deliver({ ...placedAt(18000), turn: 2, moveSeq: 9 });
  expect(table.overlayOpen()).toBe(true);
});

it("returns the keyboard focus to the controls when the next strike can be prepared", async () => {
  const controls = table.els.poolControls!;
  const spin = controls.querySelector<HTMLElement>(".pool-spin")!;
  spin.focus();
  play.deliver({ ...placedAt(18000), turn: 2 }, { seq: 3 });
  expect(controls.hidden).toBe(true);
  // Browsers blur an element when it becomes hidden.
  spin.blur();
  play.deliver(placedAt(9000), { seq: 4 });
  await expect.poll(() => document.activeElement).toBe(controls.querySelector(".pool-more"));
});

const placedAt = (x: number) =>
  rules.applyMove(opened, 1, { type: "place", x, y: 56000 }, random) as PoolState;
/** The state after a shot from there. */
const played = { ...placedAt(18000), moveSeq: 2, lastShot: { seq: 2 } };

it.each<[PoolState["endReason"], PoolReason, number, string]>([
  ["called_eight", "called_eight", 1, "by potting the eight in its called pocket"],
  ["illegal_eight", "early_eight", 1, "after your foul on the eight · potted too early"],
  [
    "illegal_eight",
    "wrong_pocket",
    2,
    "after the opponent’s foul on the eight · potted in another pocket",
  ],
  [
    "illegal_eight",
    "scratch",
    2,
    "after the opponent’s foul on the eight · potted along with the white",
  ],
  [
    "illegal_eight",
    "wrong_first",
    1,
    "after your foul on the eight · potted after hitting another ball first",
  ],
])("says why a match has ended: %s, %s by player %i", (endReason, reason, shooter, line) => {
  readEnglish(play.host, { ...en.ui.reason, ...en.ui.lostEight });
  const lastShot = { shooter, reason, pots: [] } as unknown as PoolState["lastShot"];
  const state: PoolState = { ...opened, phase: "finished", endReason, winner: 1, lastShot };
  expect(table.describe().outcome(state)?.subtitle).toBe(line);
});
