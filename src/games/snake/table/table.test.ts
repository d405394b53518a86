// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { SnakeSession, type SnakeView } from "../session";
import { SnakeModule } from "./table";

// A fresh table that first sees a finished run has no earlier record, so 50 points are shown as
// short of 300. Only the frame with a running phase stores 300 as the record to beat, which turns
// 310 into a gain.
it("announces a record only for the run that has set it, not when an old run is shown", async () => {
  const { table } = await mountWithoutEngine(new SnakeModule());
  const run = SnakeSession().state() as SnakeView;
  // Builds a lost run with one food per ten points, the same rate the table assumes.
  const end = (points: number, best: number): SnakeView => {
    const score = { points, foods: points / 10, best: { ...run.best, classic: best } };
    return { ...run, ...score, phase: "lost", reason: "wall" };
  };
  // `onFrame` must come first, because it stores the record that `panelOf` compares with. A new
  // record is in the page's `record`; other texts are in the body.
  const recordText = (lost: SnakeView) => {
    table.onFrame(lost);
    const { record, body } = table.panelOf(lost)!;
    return record ?? body!.querySelector(".snake-record")!.textContent;
  };
  expect(recordText(end(50, 300))).toBe("ui.recordShort");
  table.onFrame({ ...run, phase: "running", best: { ...run.best, classic: 300 } });
  expect(recordText(end(310, 310))).toBe("ui.recordGain");

  // The restored run already holds the best score of 40, so the earlier record is unknown and
  // counts as 0.
  const { table: reopened } = await mountWithoutEngine(new SnakeModule());
  reopened.onFrame({ ...end(40, 40), phase: "running", reason: null });
  expect(reopened.panelOf(end(40, 40))!.record).toBe("ui.newBest");
  document.body.replaceChildren();
});

// A cleared board leaves `spares` out entirely. For the crash the test checks only that the
// function exists and doesn't call it.
it("the hero cheers for a cleared board; after a crash, its place stays visible", async () => {
  const { table } = await mountWithoutEngine(new SnakeModule());
  const run = SnakeSession().state() as SnakeView;
  const cleared = table.panelOf({ ...run, phase: "cleared", reason: "cleared" })!;
  expect([cleared.mood, cleared.spares]).toEqual(["cheer", undefined]);
  expect(table.panelOf({ ...run, phase: "lost", reason: "wall" })!.spares).toBeDefined();
  document.body.replaceChildren();
});
