// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { TestTable, testHost } from "@/runtime/table/testTable";
import { SnakeSession, type SnakeView } from "../session";
import { createHud } from "./hud";

// Fake timers and page contents would otherwise carry over into the next test.
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

it("shows a reached goal first, also to screen readers, and then the queued turns", async () => {
  const table = new TestTable();
  await table.mount(testHost().host);
  vi.useFakeTimers();
  const run = SnakeSession().state() as SnakeView;
  const hud = createHud(table);
  hud.explainRefusal("left");
  expect(hud.line.textContent).toBe("ui.noReverse");
  hud.showGoal(50, run);
  expect(table.spoken.map(({ text }) => text)).toEqual(["ui.goalReached"]);
  // This refusal must neither replace the goal nor shorten its time.
  hud.explainRefusal("left");
  hud.paint({ ...run, queued: ["up"] });
  // The goal lasts 2500 ms, so it still hides the queued turn after 2400.
  vi.advanceTimersByTime(2400);
  expect(hud.line.textContent).toBe("ui.goalReached");
  // At 2600 ms the message has lapsed, and the line shows the turn without another paint.
  vi.advanceTimersByTime(200);
  expect(hud.line.textContent).toBe("ui.queued");
});
