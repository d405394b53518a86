// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { afterPaint } from "@/core/defer/afterPaint";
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
  // The mere presence of a simulation makes `speak` and `handleState` treat the run as moving, so
  // this stub needs only `onPause`.
  const simulation = { onPause: () => () => {} } as unknown as SoloSimulation;
  const { table, deliver } = await mountWithoutEngine(new TestRun(), { simulation });
  deliver({}, { seq: 1 });
  table.speak("a train left");
  deliver({}, { seq: 2 });
  const [before] = table.spoken;
  expect(before?.text).toBe("a train left");
  table.speak("a train left");
  deliver({}, { seq: 3 });
  // `speak` drops the equal earlier line before adding the new one, so there is still one line,
  // but with a new id.
  expect(table.spoken.map(({ text }) => text)).toEqual(["a train left"]);
  expect(table.spoken[0]!.id).not.toBe(before!.id);
});

it("moves the focus into the game if the pressed button is hidden, even if it keeps its size", async () => {
  vi.stubGlobal(
    "IntersectionObserver",
    class {
      constructor(private readonly report: (entries: unknown[]) => void) {}
      /**
       * Reports a width of 90 at once, so only the visibility can make `keepFocus` move the focus.
       */
      observe = () => this.report([{ boundingClientRect: { width: 90 } }]);
      disconnect() {}
    },
  );
  const { table } = await mountWithoutEngine(new TestRun());
  const focusGame = vi.spyOn(table, "focusGameplay");
  const press = async (visibility: string) => {
    const button = document.createElement("button");
    table.els.board!.append(button);
    // `keepFocus` does nothing if the focus has already moved to another element.
    button.focus();
    table.handleClick(button);
    // Hidden only after the click, as a game would do in response; `handleClick` puts its check
    // off until after the next paint, so it sees this change.
    button.style.visibility = visibility;
    await new Promise<void>((done) => afterPaint(done));
  };
  await press("visible");
  expect(focusGame).not.toHaveBeenCalled();
  await press("hidden");
  expect(focusGame).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});
