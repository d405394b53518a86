// @vitest-environment happy-dom
import { expect, it } from "vitest";
import type { SoloSimulation } from "../contract";
import type { BoardScene } from "../scene/boardScene";
import { mountWithoutEngine } from "../table/testTable";
import { RunModule } from "./runModule";

class TestRun extends RunModule<object, BoardScene<object>> {
  shellConfig() {
    return { boardWidth: 4, boardHeight: 4, sfxFiles: {}, seatColors: [], seatDark: [] };
  }
  createScene(): never {
    throw new Error("There is no engine.");
  }
  panelOf() {
    return null;
  }
  show(): void {}
  presentationOf() {
    return { status: null };
  }
}

it("keeps announcements while a real-time run sends states, and repeats equal ones", async () => {
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table, deliver } = await mountWithoutEngine(new TestRun(), { simulation });
  deliver({}, { seq: 1 });
  table.speak("a train left");
  deliver({}, { seq: 2 });
  const [before] = table.spoken;
  expect(before?.text).toBe("a train left");
  table.speak("a train left");
  deliver({}, { seq: 3 });
  expect(table.spoken.map(({ text }) => text)).toEqual(["a train left"]);
  expect(table.spoken[0]!.id).not.toBe(before!.id);
});
