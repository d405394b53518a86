// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { GameEngine } from "@/runtime/engine/engine";
import { bindPressCommit } from "./pressCommit";

const { POINTER_DOWN, POINTER_MOVE, POINTER_UP, POINTER_UP_OUTSIDE } = GameEngine.Input.Events;

/** The scene is shown at half its size: `travel` counts two units per screen pixel. */
function pressOn(steps: [event: string, pointer?: number, travel?: number][]): string[] {
  const heard: string[] = [];
  const listeners = new Map<string, (pointer: unknown) => void>();
  // One stub stands in for both the scene's input and the game's events, so a step can name an
  // event of either, such as "blur".
  const source = { on: (event: string, listener: () => void) => listeners.set(event, listener) };
  const scene = {
    input: source,
    game: { events: source },
    scale: { displayScale: { x: 2, y: 2 } },
  };
  bindPressCommit(scene as never, {
    hitTest: () => "cell",
    onCommit: (key) => heard.push(`commit ${key}`),
    onCancel: (key) => heard.push(`cancel ${key}`),
  });
  for (const [event, id = 1, travel = 0] of steps) {
    // Travel is measured from the press at 0, not from the previous step, so 20 units at a scale
    // of 2 are 10 screen pixels.
    listeners.get(event)!({ id, x: travel, y: 0, downX: 0, downY: 0, wasCanceled: false });
  }
  return heard;
}

// Exactly 10 pixels still commits, because only more than that is a slip. The 11-pixel slide
// returns to 0 before its release, so it is the move that must cancel it, for good.
it.each([
  ["a slide of 10 pixels", [[POINTER_DOWN], [POINTER_MOVE, 1, 20], [POINTER_UP, 1, 20]], "commit"],
  ["a slide of 11 pixels", [[POINTER_DOWN], [POINTER_MOVE, 1, 22], [POINTER_UP, 1, 0]], "cancel"],
  ["a second finger", [[POINTER_DOWN], [POINTER_DOWN, 2], [POINTER_UP], [POINTER_UP, 2]], "cancel"],
  ["a release outside", [[POINTER_DOWN], [POINTER_UP_OUTSIDE]], "cancel"],
  ["another window", [[POINTER_DOWN], ["blur"], [POINTER_UP]], "cancel"],
] as [string, [string, number?, number?][], string][])("treats %s as a %s", (_, steps, end) => {
  // The exact list also shows that a press ends only once: a release after the cancel adds
  // nothing.
  expect(pressOn(steps)).toEqual([`${end} cell`]);
});
