// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { GameEngine } from "@/runtime/engine/engine";
import { bindDrag } from "./drag";

const { GAME_OUT, POINTER_DOWN, POINTER_MOVE, POINTER_UP } = GameEngine.Input.Events;

/**
 * Without an id, a step belongs to pointer 1.
 */
type Step = [event: string, x?: number, pointer?: number];

/** Places are 10 wide and count from 0 to 9. Only those below 5 hold a piece. */
function dragOver(steps: Step[], wasTouch = true): string[] {
  const heard: string[] = [];
  // Holds one listener per event name: a second one for the same event would replace the first.
  const listeners = new Map<string, (pointer: unknown) => void>();
  // Serves as both the scene's input and the game's events, so a step reaches its listener
  // whichever of the two it was bound to.
  const source = { on: (event: string, listener: () => void) => listeners.set(event, listener) };
  const scene = {
    input: source,
    game: { events: source, canvas: document.createElement("canvas") },
    scale: { displayScale: { x: 1, y: 1 } },
  };
  bindDrag<number>(scene as never, {
    // x 55 is place 5, and x 150 is outside the board.
    hitTest: ({ x }) => (x < 100 ? Math.floor(x / 10) : null),
    onPick: (from) => from < 5,
    onMove: ({ x, y }, over, from) => heard.push(`${from} at ${x},${y} over ${over}`),
    onDrop: (from, over) => heard.push(`drop ${from} on ${over}`),
    onCancel: (from) => heard.push(`cancel ${from}`),
    onTap: (place) => heard.push(`tap ${place}`),
    lift: 4,
  });
  for (const [event, x = 0, id = 1] of steps) {
    // `downX` stays that of the first step, so the distance moved is measured from where the press
    // began.
    listeners.get(event)!({ id, x, y: 0, downX: steps[0]![1], downY: 0, button: 0, wasTouch });
  }
  return heard;
}

// Moving from 5 to 9 still counts as a tap, while 5 to 25 starts a drag. The release repeats the
// last position before it drops or cancels, hence the doubled entries. A refused pick ends the
// press, so its release isn't even a tap. After a second finger or `GAME_OUT` has cancelled the
// drag, the first finger's release does nothing.
it.each<[string, Step[], string[]]>([
  [
    "a tap",
    [
      [POINTER_DOWN, 5],
      [POINTER_MOVE, 9],
      [POINTER_UP, 9],
    ],
    ["tap 0"],
  ],
  [
    "a drag",
    [
      [POINTER_DOWN, 5],
      [POINTER_MOVE, 9],
      [POINTER_MOVE, 55],
      [POINTER_UP, 55],
    ],
    ["0 at 55,-4 over 5", "0 at 55,-4 over 5", "drop 0 on 5"],
  ],
  [
    "a drag of nothing",
    [
      [POINTER_DOWN, 55],
      [POINTER_MOVE, 75],
      [POINTER_UP, 55],
    ],
    [],
  ],
  [
    "a release beside the board",
    [
      [POINTER_DOWN, 5],
      [POINTER_MOVE, 150],
      [POINTER_UP, 150],
    ],
    ["0 at 150,-4 over null", "0 at 150,-4 over null", "cancel 0"],
  ],
  [
    "a second finger",
    [
      [POINTER_DOWN, 5],
      [POINTER_MOVE, 25],
      [POINTER_DOWN, 80, 2],
      [POINTER_UP, 25],
    ],
    ["0 at 25,-4 over 2", "cancel 0"],
  ],
  [
    "a pointer that leaves the board",
    [[POINTER_DOWN, 5], [POINTER_MOVE, 25], [GAME_OUT], [POINTER_UP, 25]],
    ["0 at 25,-4 over 2", "cancel 0"],
  ],
])("handles %s", (_, steps, expected) => {
  expect(dragOver(steps)).toEqual(expected);
});

// With a lift of 4, a touch at y 0 draws the piece at -4, but a mouse leaves it at 0. Without a
// release, the single move is all that is heard.
it("lifts pieces above a finger, but not above a mouse", () => {
  expect(
    dragOver(
      [
        [POINTER_DOWN, 5],
        [POINTER_MOVE, 25],
      ],
      false,
    ),
  ).toEqual(["0 at 25,0 over 2"]);
});
