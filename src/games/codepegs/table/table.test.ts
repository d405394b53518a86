// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { GameState } from "@/runtime/rules/state";
import { mountWithoutEngine } from "@/runtime/table/testTable";
import { CodePegsSession } from "../session";
import { CodePegsModule } from "./table";

const SECRET = ["circle", "triangle", "square", "diamond"];

// The first case wins with its first guess. The second already has five wrong guesses, so its
// reversed draft is the sixth and last.
it.each([
  ["sfx-win", 0, SECRET],
  ["sfx-lose", 5, SECRET.toReversed()],
])("shows the code and plays %s only after the last clue", async (sound, wrong, draft) => {
  const guesses = Array.from({ length: wrong }, () => SECRET.toReversed());
  const session = CodePegsSession({ secret: SECRET, guesses, draft })!;
  const { table, scene, deliver } = await mountWithoutEngine(new CodePegsModule(), {
    mode: "solo",
  });
  deliver(session.state() as GameState, { seq: 1 });
  // Holds the scene's `whenStill` promise open until the test calls `rest`, which stands for the
  // end of the clue animation.
  let rest = () => {};
  scene.whenStill!.mockReturnValue(new Promise<void>((resolve) => (rest = resolve)));
  // Focus starts on a control that is about to be hidden, so the last check shows that it moves to
  // the answer.
  table.els.submit!.focus();
  session.dispatch({ type: "submit" });
  deliver(session.state() as GameState, { seq: 2 });
  const { answer, controls } = table.els;
  // The game is already decided here, but the scene isn't still yet.
  expect([answer!.hidden, controls!.hidden]).toEqual([true, false]);
  expect(scene.cue).not.toHaveBeenCalledWith(sound, expect.anything());
  rest();
  await vi.waitFor(() => expect(answer!.hidden).toBe(false));
  expect([controls!.hidden, document.activeElement]).toEqual([true, answer]);
  expect(scene.cue).toHaveBeenCalledWith(sound, expect.anything());
});
