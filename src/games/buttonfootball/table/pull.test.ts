// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { BALL, kickoffLayout } from "../pitch";
import { bindPull, type PullField } from "./pull";
import { toBoard } from "./view";

/**
 * Holds the callbacks registered through the fake scene's `once`. They run after each test, so
 * that bindings from one drag don't stay for the next.
 */
const ends: (() => void)[] = [];
afterEach(() => {
  for (const end of ends.splice(0)) end();
});

const LAYOUT = kickoffLayout(0);
/** Board pixels per screen pixel. */
const SCALE = 2;
const OWN = 4;
const RIVAL = 5;
const at = (body: number) => toBoard(false, LAYOUT[body]!).map((value) => value / SCALE);
/**
 * A spot 60 pixels right of and below the own disc, where no piece is met. A tap there aims at
 * 3072, down and to the right.
 */
const GRASS = at(OWN).map((value) => value + 60);

/** Drags a finger along these places on the screen, and returns the callbacks that were called. */
function drag(places: number[][], changes: Partial<PullField> = {}, target = "canvas"): unknown[] {
  document.body.innerHTML =
    "<main data-table-page><div><canvas></canvas></div><p data-table-space></p></main>";
  const canvas = document.querySelector("canvas")!;
  // The test DOM has no layout, so the canvas gets a fixed size: 326 by 558 screen pixels, or 652
  // by 1116 on the board.
  canvas.getBoundingClientRect = () => new DOMRect(0, 0, 326, 558);
  const heard: unknown[] = [];
  // Stays the same during a drag: `select` is recorded but does not change `selected`.
  const field: PullField = {
    layout: LAYOUT,
    isTurned: false,
    flickable: [0, 1, 2, 3, OWN],
    selected: null,
    isFine: false,
    ...changes,
  };
  const scene = {
    game: { canvas },
    scale: { displayScale: { x: SCALE, y: SCALE } },
    events: { once: (_: string, end: () => void) => ends.push(end), off: () => {} },
  };
  bindPull(
    scene as never,
    () => field,
    {
      inputBlocked: () => false,
      select: (body) => heard.push(`select ${body}`),
      pull: () => {},
      flick: ({ body, aim, power }) => heard.push(`flick ${body} to ${aim} at ${power}`),
      cancelled: () => heard.push("cancelled"),
      pulledInVain: () => heard.push("explains"),
      aimAt: (body, heading) => heard.push(`aim ${body} to ${heading}`),
      haptic: (kind) => heard.push(kind),
    },
    () => {},
  );
  // `buttons` is 1 while the finger is down and 0 when it lifts. Events start at `target` and
  // bubble, which lets a case begin outside the canvas.
  const send = (type: string, [clientX, clientY]: number[], buttons: number) =>
    document
      .querySelector(target)!
      .dispatchEvent(
        new PointerEvent(type, { bubbles: true, isPrimary: true, buttons, clientX, clientY }),
      );
  send("pointerdown", places[0]!, 1);
  for (const place of places.slice(1)) send("pointermove", place, 1);
  send("pointerup", places.at(-1)!, 0);
  return heard;
}

const from = ([x, y]: number[], dx: number, dy: number) => [x! + dx, y! + dy];
const CHOSEN = { selected: OWN };

// Distances are in screen pixels. A pull of 96 is the maximum and gives power 100; its single move
// jumps to quarter 4, so one `medium` is heard. A pull of 57 is halfway from 18 to 96 yet gives
// 34, in quarter 1, hence `light`. Heading 0 points up the screen for the first player and 2048 to
// the right; on the turned board the same downward pull gives 4096.
it.each<[string, unknown[], Parameters<typeof drag>]>([
  [
    "flicks the disc against the pull",
    ["select 4", "medium", "flick 4 to 0 at 100"],
    [[at(OWN), from(at(OWN), 0, 96)]],
  ],
  [
    "flicks more softly the shorter it is",
    ["select 4", "light", "flick 4 to 2048 at 34"],
    [[at(OWN), from(at(OWN), -57, 0)]],
  ],
  [
    "flicks the second player's disc the other way round on the pitch",
    ["select 9", "medium", "flick 9 to 4096 at 100"],
    [
      [at(OWN), from(at(OWN), 0, 96)],
      { isTurned: true, layout: kickoffLayout(1), flickable: [5, 6, 7, 8, 9] },
    ],
  ],
  [
    "is cancelled back on the disc",
    ["select 4", "medium", "cancelled"],
    [[at(OWN), from(at(OWN), 0, 96), from(at(OWN), 0, 10)]],
  ],
  ["chooses a disc that is only touched", ["select 4"], [[at(OWN), at(OWN)]]],
  [
    "begins anywhere once a disc is chosen",
    ["medium", "flick 4 to 0 at 100"],
    [
      [
        [10, 540],
        [10, 640],
      ],
      CHOSEN,
      "p",
    ],
  ],
  ["is nothing where no disc is chosen", [], [[GRASS, from(GRASS, 0, 96)]]],
  ["aims the chosen disc where one taps", ["aim 4 to 3072"], [[GRASS, GRASS], CHOSEN]],
  ["aims at a rival's disc too", ["aim 4 to 0"], [[at(RIVAL), at(RIVAL)], CHOSEN]],
  ["cannot begin on a rival's disc", ["explains"], [[at(RIVAL), from(at(RIVAL), 0, 96)], CHOSEN]],
  ["cannot move the ball", ["explains"], [[at(BALL), from(at(BALL), 0, 96)]]],
  [
    "rests while the disc is aimed in numbers",
    ["explains"],
    [[at(OWN), from(at(OWN), 0, 96)], { ...CHOSEN, isFine: true }],
  ],
])("a pull %s", (_, expected, finger) => {
  // Compares the whole list, so a callback too many, missing or out of order fails the case.
  expect(drag(...finger)).toEqual(expected);
});
