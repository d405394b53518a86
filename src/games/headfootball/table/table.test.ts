// @vitest-environment happy-dom
import { expect, it } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { createFootballState, type FootballPhase } from "../state";
import { FootballModule } from "./table";

it("announces every goal, including the last one", async () => {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table } = await mountWithoutEngine(new FootballModule(), { simulation });
  const cry = table.els.board!.querySelector<HTMLElement>(".football-cry")!;
  const criesIn = (phase: FootballPhase) => {
    table.onFrame({ ...createFootballState(), phase, scorer: 0 });
    return !cry.hidden;
  };
  expect((["playing", "goal", "kickoff", "result"] as const).map(criesIn)).toEqual([
    false,
    true,
    false,
    true,
  ]);
});
