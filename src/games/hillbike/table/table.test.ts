// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { createHillState, type HillState, startCourse } from "../state";
import { HillModule } from "./table";

// happy-dom can't add markup to SVG elements.
vi.mock("./strip", () => ({
  // The tests here don't look at the strip, so an empty element and a paint that does nothing are
  // enough.
  createStrip: () => ({ element: document.createElement("div"), paint() {} }),
}));

it("a finished lesson ends with praise, a skipped one doesn't", async () => {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table } = await mountWithoutEngine(new HillModule(), { simulation });
  const lesson = createHillState();
  startCourse(lesson, 0, "intro");
  const moodAfter = (beat: HillState["beat"]) => {
    // Each call goes back to the lesson first, so that the next frame is a change from "intro" to
    // "garage". Both endings have tutorialDone set and differ only in `beat`.
    table.onFrame(lesson);
    const ended: HillState = { ...lesson, phase: "garage", tutorialDone: true, beat };
    table.onFrame(ended);
    return table.panelOf(ended)!.mood;
  };
  expect([moodAfter(3), moodAfter(1)]).toEqual(["cheer", undefined]);
});

it("shows the exact time at the end of a race", async () => {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const hosted = { simulation, locale: "en" } as const;
  const { table, deliver } = await mountWithoutEngine(new HillModule(), hosted);
  const race = createHillState();
  startCourse(race, 1, "race");
  const [player, ...rivals] = race.bikes;
  deliver({ ...race, phase: "racing", elapsed: 60 } as never, { seq: 1 });
  // The player's time and the race clock differ on purpose: 61.29 is cut to 1:01.2, while the
  // elapsed 61.3 would give 1:01.3. The expected text therefore proves which of them is shown.
  const bikes = [{ ...player, finishedAt: 61.29 }, ...rivals];
  deliver({ ...race, phase: "finished", elapsed: 61.3, bikes } as never, { seq: 2 });
  expect(table.root!.querySelector(".hill-clock")!.textContent).toBe("1:01.2");
});
