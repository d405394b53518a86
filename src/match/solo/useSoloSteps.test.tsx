// @vitest-environment happy-dom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, vi } from "vitest";
import type { CostlySteps } from "../screen/useCostlySteps";
import { type SoloStep, useSoloSteps } from "./useSoloSteps";
import type { ShownRun } from "./useSoloTable";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

let steps: CostlySteps<SoloStep>;
const goAway = vi.fn();

function Screen({ run }: { run: ShownRun }) {
  steps = useSoloSteps(run, goAway, () => false);
  return null;
}

it.each([
  ["a run", {}, "saved", "newGame"],
  ["a drill, which is only repeated", { freeRestart: true }, "saved", null],
  ["drills that cannot be saved", { freeRestart: true }, "unavailable", "newGame"],
])("asks before a new game if something would be lost: %s", async (_, game, save, question) => {
  let restarts = 0;
  const view = { status: "ready", resumable: true, save, game };
  const run = { view, date: null, restart: () => (restarts += 1) } as unknown as ShownRun;
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Screen run={run} />));
  await act(async () => steps.take("newGame"));
  expect([steps.question, restarts]).toEqual([question, question ? 0 : 1]);
  await act(async () => root.unmount());
});

it("a second press leaves if the question hasn't loaded", async () => {
  const view = { status: "ready", resumable: true, save: "unavailable" };
  const session = { pause: vi.fn() };
  const root = createRoot(document.createElement("div"));
  await act(async () => root.render(<Screen run={{ view, session } as unknown as ShownRun} />));
  await act(async () => steps.take("leave"));
  expect([steps.question, session.pause.mock.calls.length]).toEqual(["leave", 1]);
  expect(goAway).not.toHaveBeenCalled();
  await act(async () => steps.take("leave"));
  expect(goAway).toHaveBeenCalledOnce();
  await act(async () => root.unmount());
});
