// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { initialRailState, type RailState } from "../state";
import { RailModule } from "./table";

/**
 * Mounts the module and delivers a running state of level 1. The tests change the returned `run`
 * in place and pass it to `onFrame`, as happens with the live state.
 */
async function openRun() {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table, deliver } = await mountWithoutEngine(new RailModule(), { simulation });
  const run: RailState = { ...initialRailState(1), phase: "running" };
  deliver(run as never, { seq: 1 });
  return { table, run, board: table.els.board! };
}

it("shows which trains are on the track after the first has left", async () => {
  const { table, run, board } = await openRun();
  // The new `eventSeq` changes the painted signature and makes the event count as news. No train
  // is active in this state, hence the second half of the expected text.
  Object.assign(run, { eventSeq: 1, lastEvent: "departure" });
  table.onFrame(run);
  expect(board.querySelector(".rail-announcement")!.textContent).toBe(
    "ui.event.departure ui.noActiveTrains",
  );
});

it("reports a missing picture if the landscape can't be loaded", async () => {
  const { table, board } = await openRun();
  // Replaced by a mock, so that only the number of reports matters.
  const report = vi.spyOn(table, "reportMissingFiles").mockImplementation(() => {});
  const land = board.querySelector<HTMLElement>(".rail-scenery")!;
  land.dispatchEvent(new Event("error"));
  expect([report.mock.calls.length, land.hidden]).toEqual([1, true]);
});

it("a press on a switch before the start points to the start button, without motion if reduced", async () => {
  const { table, run, board } = await openRun();
  const animate = vi.fn();
  // The mock records the keyframes, whose property names tell the two kinds of highlight apart.
  Object.assign(board.querySelector('[data-action="dispatch"]')!, { animate });
  table.state = { ...run, phase: "briefing" } as typeof table.state;
  const page = document.documentElement;
  for (const isReduced of [false, true]) {
    page.setAttribute("data-reduced-motion", `${isReduced}`);
    // Must bubble, because the listener is on the container and not on the button.
    const press = new PointerEvent("pointerdown", { bubbles: true });
    board.querySelector(".rail-switch")!.dispatchEvent(press);
    expect(Object.keys(animate.mock.lastCall![0])).toEqual([isReduced ? "outline" : "scale"]);
  }
  // The tests of this file share one document, so the attribute would leak into the next one.
  page.removeAttribute("data-reduced-motion");
});

it("the lesson's last button stays until the panel opens, because the map would move", async () => {
  const { table, run, board } = await openRun();
  for (const phase of ["running", "success"] as const) {
    // Without a higher `eventSeq`, the paint could be skipped as unchanged and the test would
    // check an old page.
    Object.assign(run, { tutorial: true, phase, eventSeq: run.eventSeq + 1 });
    table.onFrame(run);
    expect(board.querySelector<HTMLElement>('[data-action="skip"]')!.hidden).toBe(false);
  }
});
