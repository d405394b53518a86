/*
 * Replays short finger paths against `aimByHand` and checks the callbacks they cause, without a
 * real scene or pointer. The mocked drag binding captures the handlers, and `follow` calls down,
 * move, then up or cancel. The view it shows is mutable, so an aim reported by one movement is
 * what the next one reads.
 */
import { expect, it, vi } from "vitest";
import type { TableDragHandlers } from "@/runtime/scene/tableDrag";
import { POOL_LOOK } from "../../pool/table/look";
import type { BallPosition } from "../tablePhysics";
import { aimByHand } from "./aimByHand";
import { toBoardPx } from "./units";
import { type TableView, WATCH_VIEW } from "./view";

let handlers: TableDragHandlers;
vi.mock("@/runtime/scene/tableDrag", () => ({
  bindTableDrag: (_scene: unknown, bound: TableDragHandlers) => {
    handlers = bound;
  },
}));

/** Board pixels per screen pixel. */
const SCALE = 2;
const CUE = [18000, 40000] as const;
const BALLS: BallPosition[] = [
  [0, ...CUE],
  [3, 9000, 40000],
  [5, 9000, 42000],
];

type Step = [x: number, y: number, time: number];

/**
 * Drags a finger along a path, in screen pixels from the cue ball. Returns the calls that it
 * caused.
 */
function follow(view: Partial<TableView>, [from, ...way]: Step[], end: "up" | "cancel" = "up") {
  const calls: unknown[][] = [];
  const shown: TableView = { ...WATCH_VIEW, mode: "aim", cue: CUE, ...view };
  const record =
    (name: string) =>
    (...values: unknown[]) =>
      void calls.push([name, ...values]);
  const callbacks = {
    inputBlocked: () => false,
    aim(aim: number) {
      // Lifting after a drag reports the aim even if it is unchanged. Such repeats are dropped
      // here.
      if (aim !== shown.aim) record("aim")(aim);
      shown.aim = aim;
    },
    place: record("place"),
    pocket: record("pocket"),
    nominate: record("nominate"),
  };
  const scene = { scale: { displayScale: { x: SCALE, y: SCALE } } };
  aimByHand(scene as never, POOL_LOOK, callbacks, () => ({
    view: shown,
    balls: BALLS,
    isRolling: false,
  }));
  const at = ([x, y]: Step) => [toBoardPx(CUE[0]) + x * SCALE, toBoardPx(CUE[1]) + y * SCALE];
  const [downX, downY] = at(from!) as [number, number];
  const point = (step: Step) => {
    const [x, y] = at(step) as [number, number];
    return { x, y, downX, downY, time: step[2] };
  };
  handlers.down(point(from!), true);
  for (const step of way) handlers.move(point(step));
  if (end === "up") handlers.up(point(way.at(-1) ?? from!));
  else handlers.cancel();
  return calls;
}

/**
 * Ball 3 lies 90 screen pixels left of the cue ball, and ball 5 lies 20 below ball 3. A tap at
 * (-90, 8) is 8 from one and 12 from the other, both within the limit of 22.
 */
const NAMED = { nominations: [3, 5] };

it.each<[string, Partial<TableView>, Step[], unknown[][]]>([
  ["a tap aims straight at its point", {}, [[120, 0, 0]], [["aim", 2048]]],
  ["a tap on the white changes nothing", {}, [[10, 10, 0]], []],
  ["a tap beside two balls names the nearer one", NAMED, [[-90, 8, 0]], [["nominate", 3]]],
  [
    "a tap on the ball that is named aims at it",
    { ...NAMED, nominated: 3 },
    [[-90, 0, 0]],
    [["aim", 6144]],
  ],
  ["a tap beside a pocket names it", { callPockets: true }, [[185, -60, 0]], [["pocket", 2]]],
  [
    "a finger that trembles is a tap",
    {},
    [
      [0, 120, 0],
      [3, 120, 200],
    ],
    [["aim", 4070]],
  ],
])("%s", (_, view, way, expected) => {
  expect(follow(view, way)).toEqual(expected);
});

it("rotates with the finger, slower near the cue ball, and not at all on it", () => {
  const turned = (radius: number) => {
    const aims = follow({}, [
      [0, -radius, 0],
      [radius, 0, 50],
    ]);
    return aims.at(-1)?.[1] ?? 0;
  };
  // A quarter turn is 2048 steps. At 150 pixels the gain is 1, at 55 it is 55 / 110, and 20 is
  // inside the dead zone of 22.
  expect([150, 55, 20].map(turned)).toEqual([2048, 1024, 0]);
});

it("ignores the finger's last movement when it is lifted, and restores the aim after a cancelled touch", () => {
  const way: Step[] = [
    [0, -150, 0],
    [100, -150, 50],
    [101, -150, 150],
    [102, -149, 190],
  ];
  // Both lifts look back 60 ms and find the sample from 50 ms. The full path ends about 2.24
  // pixels from it, under the limit of 2.5, so that aim returns.
  const meant = follow({}, way.slice(0, 3)).at(-1);
  expect(follow({}, way).at(-1)).toEqual(meant);
  expect(follow({ aim: 77 }, way, "cancel").at(-1)).toEqual(["aim", 77]);
});

it("moves the cue ball, and puts it back if the finger leaves the table", () => {
  const inHand = { mode: "place" } as const;
  const way: Step[] = [
    [5, 5, 0],
    [45, 5, 50],
  ];
  // The ball moves by the finger's travel, not to the finger: 40 screen pixels are 4000 units.
  expect(follow(inHand, way).at(-1)).toEqual(["place", CUE[0] + 40 * SCALE * 50, CUE[1]]);
  // Leaving the board cancels the press, so the lift that follows does nothing.
  expect(follow(inHand, [...way, [500, 5, 90]]).at(-1)).toEqual(["place", ...CUE]);
});
