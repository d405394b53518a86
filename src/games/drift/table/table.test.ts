// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { SoloSimulation } from "@/runtime/contract";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { FINISH_DISTANCE } from "../road";
import { type DriftState, newDriftState } from "../state";
import { DriftModule } from "./table";

/**
 * Each call builds a new state object, as a new race does.
 */
const racing = (): DriftState => ({ ...newDriftState(), phase: "driving" });

/** Returns the sounds of the first frame of a race, on a table that was opened with this state. */
async function heardAfter(opening: DriftState) {
  // Only `onPause` is stubbed. It returns a function that does nothing, for callers that
  // unsubscribe.
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table, deliver } = await mountWithoutEngine(new DriftModule(), { simulation });
  const cue = vi.spyOn(table, "cueSfx").mockImplementation(() => {});
  // The opening state is delivered before the first frame, so its phase is what that frame gets
  // compared with. The spy is already in place, so a sound during delivery would count too.
  deliver(opening as never, { seq: 1 });
  table.onFrame(racing());
  return { heard: cue.mock.calls.map(([sound]) => sound), table };
}

it("plays the starting sound from the first race on, but not when a saved race continues", async () => {
  expect((await heardAfter(newDriftState())).heard).toEqual(["sfx-start"]);
  // Here the recorded phase is already "driving", so the frame brings no change of phase and no
  // sound.
  expect((await heardAfter(racing())).heard).toEqual([]);
});

it("announces the lesson and a clean overtaking once each", async () => {
  const { table } = await heardAfter(newDriftState());
  const passed = { ...racing(), passSeq: 1 };
  table.onFrame(passed);
  // The same counter value comes twice, and only the step from the earlier frame to 1 is an
  // increase.
  table.onFrame(passed);
  expect(table.spoken.map(({ text }) => text)).toEqual(["ui.introHold", "ui.cleanPass"]);
});

it("shows the best time after any finish, not only after a win", async () => {
  const { table } = await heardAfter(newDriftState());
  const records = (state: DriftState) =>
    table.panelOf(state)!.body!.querySelector<HTMLElement>(".drift-records")!;
  expect(records(newDriftState()).hidden).toBe(true);
  const finished = records({ ...newDriftState(), wins: 0, bestTime: 42 });
  expect([finished.hidden, finished.textContent]).toEqual([false, "ui.bestTime"]);
});

it("shows the final distance at the end of a race", async () => {
  // Appends the values to the key, so that the number can be read from the text.
  const t = (key: string, values?: object) => [key, ...Object.values(values ?? {})].join(" ");
  const { table, deliver } = await mountWithoutEngine(new DriftModule(), { locale: "en", t });
  const left = () => table.root!.querySelector(".drift-row > span")!.textContent;
  deliver({ ...racing(), distance: FINISH_DISTANCE - 27 } as never, { seq: 1 });
  expect(left()).toBe("ui.remaining 9");
  // The end comes through `deliver`, because `onFrame` returns before painting once the phase
  // isn't "driving".
  const ended = { phase: "finished", distance: FINISH_DISTANCE, finishedAt: 0 };
  deliver({ ...racing(), ...ended } as never, { seq: 2 });
  expect(left()).toBe("ui.remaining 0");
});
