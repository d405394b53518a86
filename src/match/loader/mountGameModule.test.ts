// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { addTexts, translate } from "@/i18n/translation";
import type { GameHost, GamePackage, IntentAnswer, TableModule } from "@/runtime/contract";
import { type PlayStep, playSteps } from "../playSteps";
import { type MountRequest, mountGameModule } from "./mountGameModule";

const steps: PlayStep[] = [];
let crashes: unknown[];
let stopListening: () => void;

beforeEach(() => {
  // Emptied in place, because the array is a constant that the listener and `stepNames` share.
  steps.length = 0;
  stopListening = playSteps.add((step) => steps.push(step));
  crashes = [];
  // Keeps the second argument, the error itself, and keeps the expected reports out of the test
  // output.
  vi.spyOn(console, "error").mockImplementation((_tag, error) => crashes.push(error));
  // Lets the tests pass a 30-second limit without waiting for it.
  vi.useFakeTimers();
});

afterEach(() => {
  stopListening();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const stepNames = () => steps.map(({ step }) => step);

/** A table whose module takes `mountMs` to mount. */
function setTable(mountMs = 0, changes: Partial<MountRequest> = {}) {
  const module = {
    mount: () => new Promise<void>((resolve) => setTimeout(resolve, mountMs)),
    unmount: vi.fn(),
  };
  // Holds on to the spy itself, so its calls can be counted even if mounting replaces
  // `module.unmount`.
  const { unmount } = module;
  const entry: GamePackage = {
    gameId: "tictactoe",
    createModule: () => module as unknown as TableModule,
    translations: { fa: { ui: { player: "بازیکن" } }, en: {} },
  };
  let answer: IntentAnswer = "accepted";
  // Reads `answer` at each call, so `answers` also changes the reply of a host that is already
  // mounted.
  const host = { sendIntent: async () => answer } as unknown as GameHost;
  const request: MountRequest = {
    gameId: "tictactoe",
    boundary: "device-bot",
    host: () => host,
    disposed: () => false,
    onModule: () => {},
    loadEntry: async () => ({ default: entry }),
    journey: { mode: "bot" },
    ...changes,
  };
  return { request, host, module, unmount, answers: (next: IntentAnswer) => (answer = next) };
}

it("mounts with separate texts and the stored side for the controls", async () => {
  addTexts("fa", { ui: { player: "نفر" } }, "tictactoe");
  const { request, host } = setTable();
  const mounting = mountGameModule(request);
  // The timers must run before the result is awaited. With fake timers the module's mount would
  // otherwise never resolve.
  await vi.runAllTimersAsync();
  expect(await mounting).toMatchObject({ ok: true, host });
  // The game brings its own word for this key, but the text added earlier stays.
  expect(translate("tictactoe:ui.player")).toBe("نفر");

  expect(host.controlSide?.get()).toBeNull();
  host.controlSide?.set("left");
  // "up" isn't a side, so it is ignored and "left" remains stored.
  host.controlSide?.set("up" as "left");
  expect(host.controlSide?.get()).toBe("left");
  expect(localStorage.getItem("tarnivo.controls.tictactoe.side")).toBe("left");
});

it("reports the first real move once", async () => {
  const { request, host, answers } = setTable();
  const mounting = mountGameModule(request);
  await vi.runAllTimersAsync();
  await mounting;
  const send = (type: string) => host.sendIntent({ type }, 1);
  // Neither this accepted resignation nor the refused move below counts as a first move, so the
  // steps stay at "ready".
  await send("resign");
  answers("refused");
  await send("move");
  expect(stepNames()).toEqual(["loading", "ready"]);
  answers("accepted");
  await send("move");
  // A second accepted move must not add another "moved".
  await send("move");
  await vi.runAllTimersAsync();
  expect(stepNames()).toEqual(["loading", "ready", "moved"]);
});

it("gives up after a timeout, and unmounts a table that appears later", async () => {
  // Mounting takes 40,000 ms, which is 10,000 more than the limit.
  const { request, module, unmount } = setTable(40_000);
  const mounting = mountGameModule(request);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await mounting).toEqual({ ok: false, reason: "failed" });
  expect(String(crashes[0])).toContain("Game [tictactoe] did not mount within 30000ms");
  // The caller unmounts at 30,000 ms, before the mount has finished. When it finishes at 40,000
  // ms, the spy must still have run just once in all.
  module.unmount();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(unmount).toHaveBeenCalledTimes(1);
  expect(stepNames()).not.toContain("ready");
});

// Each row gives a name, the changed request, the expected reason and the number of crash reports.
// A screen or host that has gone is no error, so it reports nothing. An explicit `loadEntry:
// undefined` does replace the default, because a spread copies undefined values too.
it.each<[string, Partial<MountRequest>, string, number]>([
  ["no such game", { gameId: "nosuchgame", loadEntry: undefined }, "unknown", 1],
  ["a screen that has gone", { disposed: () => true }, "aborted", 0],
  ["no host", { host: () => null }, "aborted", 0],
  ["lost files", { loadEntry: () => Promise.reject(new Error("lost")) }, "failed", 1],
])("answers for %s", async (_name, changes, reason, reports) => {
  const mounting = mountGameModule(setTable(0, changes).request);
  await vi.runAllTimersAsync();
  expect(await mounting).toEqual({ ok: false, reason });
  expect(crashes).toHaveLength(reports);
});
