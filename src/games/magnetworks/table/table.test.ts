// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { initialWorkshopState, WorkshopSession } from "../session";
import { WorkshopModule } from "./table";

afterEach(() => document.body.replaceChildren());

/**
 * Pairs a real session with a table that runs without the engine. `send` changes the session first
 * and then delivers its state under the next `seq`, while `press` clicks a button that must
 * already be in the table.
 */
async function open() {
  const session = WorkshopSession({ ...initialWorkshopState(), tutorialDone: true });
  const { table, deliver } = await mountWithoutEngine(new WorkshopModule());
  let seq = 0;
  const send = (type: string, direction?: string) => {
    session.dispatch({ type, direction });
    deliver(session.state() as never, { seq: ++seq });
  };
  const press = (action: string) =>
    table.handleClick(table.root!.querySelector(`[data-action="${action}"]`)!);
  const line = () => table.root!.querySelector(".mw-message")!.textContent;
  return { table, send, press, line };
}

it("gives a hint in two steps, and removes it after the next move", async () => {
  const { send, press, line } = await open();
  send("play");
  press("hint");
  expect(line()).toBe("ui.hint.route");
  press("hint");
  expect(line()).toBe("ui.hint.step");
  send("direction", "right");
  // Undo takes the move back, so the hint would fit again. The next press still starts at the
  // first step, which shows that the hint was discarded and not just hidden.
  send("undo");
  expect(line()).toBe("ui.feedback.undo");
  press("hint");
  expect(line()).toBe("ui.hint.route");
});

it("after the lesson, Back leads to the menu", async () => {
  const { table } = await open();
  const lesson = { ...initialWorkshopState(), phase: "tutorial", tutorialStep: 3 } as const;
  const session = WorkshopSession({ ...lesson, tutorialDone: true });
  // The command comes from the page itself, so the test covers both the page's `back` and the
  // session's answer to it.
  session.dispatch({ type: table.panelOf(session.state() as typeof lesson)!.back! });
  expect(session.state()).toMatchObject({ phase: "menu" });
});
