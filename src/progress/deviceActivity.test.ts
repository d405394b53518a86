// @vitest-environment happy-dom
import { act, createElement } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import { updateServerTime } from "@/core/connection/serverTime";
import type { Exploration } from "@/device/checkpoints/checkpoint";
import {
  type DeviceActivities,
  recentGameOrder,
  summarize,
  useDeviceActivity,
} from "./deviceActivity";
import { SAVED_SLOTS } from "./savedSlots";

/**
 * Handed to summarize as the current time, which keeps these results independent of the real
 * clock.
 */
const NOW = 1_800_000_000_000;
const MINUTE_MS = 60_000;

/**
 * Without a count the completions key is left out entirely, which is how a game that doesn't count
 * its runs looks; zero would mean something else.
 */
const saved = (savedAt: number, resumable: boolean, completions?: number): Exploration => ({
  format: 1,
  explored: true,
  ...(completions !== undefined && { completions, completed: true }),
  activity: { savedAt, resumable },
});

/**
 * Several slots feed one game: two tables for ludo, and a solo run, a daily puzzle and an
 * unreadable table for sudoku. The chess save lies 6 minutes ahead, just past the 5 minutes that
 * are tolerated.
 */
const activity = summarize(
  SAVED_SLOTS,
  {
    "tarnivo.bot.ludo.2": saved(NOW - 5 * MINUTE_MS, true),
    "tarnivo.bot.ludo.4": saved(NOW - MINUTE_MS, false, 2),
    "tarnivo.solo.sudoku": saved(NOW - 9 * MINUTE_MS, true, 3),
    "tarnivo.solo.sudoku.daily": saved(NOW - 4 * MINUTE_MS, true),
    "tarnivo.bot.sudoku.2": "unavailable",
    "tarnivo.bot.chess.2": saved(NOW + 6 * MINUTE_MS, true),
  },
  NOW,
);

it("finds a game's newest save, and its newest one that can be resumed", () => {
  // The table for four is newer, saved 1 minute ago, but can't be resumed, so the one for two from
  // 5 minutes ago is offered.
  expect(activity.get("ludo")).toMatchObject({
    completions: 2,
    latest: { mode: "bot", seats: 4 },
    resume: { mode: "bot", seats: 2 },
  });
  // The daily puzzle is newer than the solo run (4 minutes against 9) and marked resumable, yet
  // only the solo run is offered. The unreadable slot sets its flag without hiding the others.
  expect(activity.get("sudoku")).toMatchObject({
    unavailable: true,
    latest: { mode: "daily" },
    resume: { mode: "solo" },
  });
  // Hex has slots but no readings, so it still gets an entry with the defaults.
  expect(activity.get("hex")).toEqual({ explored: false, completions: null, unavailable: false });
});

it("ignores the date of a save from the future", () => {
  const chess = activity.get("chess");
  expect(chess?.explored).toBe(true);
  expect(chess?.latest).toBeUndefined();
});

it("sorts games by when they were last played, online or on this device", () => {
  const at = (minutesAgo: number) => new Date(NOW - minutesAgo * MINUTE_MS).toISOString();
  const matches = {
    active: [{ gameId: "hokm", startedAt: null }],
    finished: [
      { gameId: "hex", startedAt: at(90), finishedAt: at(3) },
      { gameId: "ludo", finishedAt: at(80) },
    ],
  };
  // Ludo's local save (1 minute) beats its online match (80 minutes), then come hex with 3 and
  // sudoku with 4. Hokm has no date, counts as 0 and goes last. Chess is absent because its date
  // was ignored.
  expect(recentGameOrder(matches, activity)).toEqual(["ludo", "hex", "sudoku", "hokm"]);
});

let shown: DeviceActivities = new Map();
function Probe() {
  shown = useDeviceActivity(SAVED_SLOTS);
  return null;
}

it("offers a game saved in the server's time as soon as a slow phone knows that time", async () => {
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  const serverTime = Date.now() + 60 * MINUTE_MS;
  const exploration = saved(serverTime - MINUTE_MS, true);
  const save = {
    format: 1,
    game: "hex",
    version: 1,
    revision: 1,
    best: 0,
    snapshot: 1,
    exploration,
  };
  // Written before the first render, because a direct write to localStorage doesn't notify the
  // hook in the same window.
  localStorage.setItem("tarnivo.bot.hex.2", JSON.stringify(save));
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(createElement(Probe)));
  expect(shown.get("hex")).toMatchObject({ explored: true });
  // The save is 59 minutes ahead of the device's clock, so it counts as explored but has no usable
  // date yet.
  expect(shown.get("hex")?.resume).toBeUndefined();
  const headers = { Date: new Date(serverTime).toUTCString() };
  // The Date header corrects the time by an hour. Nothing in storage changes, so the hook has to
  // summarize the same readings again; the save is now about a minute old.
  await act(async () => updateServerTime(new Response(null, { headers })));
  expect(shown.get("hex")?.resume).toMatchObject({ mode: "bot" });
  await act(async () => root.unmount());
  vi.unstubAllGlobals();
});
