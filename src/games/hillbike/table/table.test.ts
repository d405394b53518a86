// @vitest-environment happy-dom
import { expect, it } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { createHillState, type HillState, startCourse } from "../state";
import { HillModule } from "./table";

it("a finished lesson ends with praise, a skipped one doesn't", async () => {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table } = await mountWithoutEngine(new HillModule(), { simulation });
  const lesson = createHillState();
  startCourse(lesson, 0, "intro");
  const moodAfter = (beat: HillState["beat"]) => {
    table.onFrame(lesson);
    const ended: HillState = { ...lesson, phase: "garage", tutorialDone: true, beat };
    table.onFrame(ended);
    return table.panelOf(ended)!.mood;
  };
  expect([moodAfter(3), moodAfter(1)]).toEqual(["cheer", undefined]);
});
