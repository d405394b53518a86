// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { initialRailState, type RailState } from "../state";
import { RailModule } from "./table";

async function openRun() {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table, deliver } = await mountWithoutEngine(new RailModule(), { simulation });
  const run: RailState = { ...initialRailState(1), phase: "running" };
  deliver(run as never, { seq: 1 });
  return { table, run, board: table.els.board! };
}

it("shows which trains are on the track after the first has left", async () => {
  const { table, run, board } = await openRun();
  Object.assign(run, { eventSeq: 1, lastEvent: "departure" });
  table.onFrame(run);
  expect(board.querySelector(".rail-announcement")!.textContent).toBe(
    "ui.event.departure ui.noActiveTrains",
  );
});

it("reports a missing picture if the landscape can't be loaded", async () => {
  const { table, board } = await openRun();
  const told = vi.spyOn(table, "reportMissingFiles").mockImplementation(() => {});
  const land = board.querySelector<HTMLElement>(".rail-scenery")!;
  land.dispatchEvent(new Event("error"));
  expect([told.mock.calls.length, land.hidden]).toEqual([1, true]);
});
