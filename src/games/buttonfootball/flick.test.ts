/*
 * Checks the flick simulation from its parts up to whole flicks: headings and speeds, single
 * bounces and shots, hard kick-offs, refused input, the number encoding and the cache between
 * board and rules. Most physical tests place a few pieces with `only` and run them through `play`,
 * which also records the contacts.
 */
import { expect, it } from "vitest";
import { aimVector } from "../rolling/aim";
import { type FlickContact, flickSpeed, headingOf, simulateFlick } from "./flick";
import { simulateForBoard, simulateForRules } from "./flickCache";
import { decodeFlick, encodeFlick, FLICK_COUNT, flicksToWhistle, isFlickMove } from "./flickMoves";
import { BALL, DISC_RADIUS, kickoffLayout, type PitchLayout, type Point } from "./pitch";

/**
 * A full turn has 8192 headings, clockwise from up, so left is three quarters of it.
 */
const UP = 0;
const LEFT = 6144;

/** A layout with these pieces, and all others out of the way. */
function only(places: Record<number, Point>): PitchLayout {
  // The spare discs stand in a row near the bottom edge, 2800 apart. The ball would wrap round
  // onto the first disc's place, so it gets a place of its own below.
  const aside = kickoffLayout(0).map((_, index): Point => [1600 + 2800 * (index % 10), 44200]);
  return aside.map((place, index) => places[index] ?? (index === BALL ? [15000, 40000] : place));
}

const play = (layout: PitchLayout, body: number, heading: number, power: number) => {
  const contacts: FlickContact[] = [];
  let frames = 0;
  const result = simulateFlick(layout, body, heading, power, {
    frame: () => {
      frames += 1;
    },
    contact: (contact) => contacts.push(contact),
  });
  // The observer must see exactly one frame for each tick, including the last.
  expect(frames).toBe(result.ticks);
  return { ...result, contacts, kinds: contacts.map(({ kind }) => kind) };
};

it("every heading has a direction in whole numbers", () => {
  for (let heading = 0; heading < 8192; heading += 1) {
    expect(headingOf(...aimVector(heading))).toBe(heading);
  }
  // The last pair is a slanted one: (-1, -2) lies in the quarter that begins at left, in its
  // second half, which gives 7 * 1024 + 512 = 7680.
  const headings = [
    [0, -5],
    [5, 0],
    [0, 5],
    [-5, 0],
    [-1, -2],
  ].map(([x, y]) => headingOf(x!, y!));
  expect(headings).toEqual([0, 2048, 4096, 6144, 7680]);
  // The fraction is cut off: power 2 adds 660 / 99 = 6.67, so the speed is 66.
  expect([1, 2, 50, 99, 100].map(flickSpeed)).toEqual([60, 66, 386, 713, 720]);
});

it("moves only the disc if it touches nothing", () => {
  const layout = only({ 2: [15000, 30000] });
  const before = structuredClone(layout);
  const { layout: after, goal, contacts } = play(layout, 2, UP, 30);
  expect(layout).toEqual(before);
  expect([goal, contacts]).toEqual([null, []]);
  expect(after[2]![0]).toBe(15000);
  expect(after[2]![1]).toBeLessThan(28000);
  // With disc 2 taken out of both layouts, all other pieces must be exactly where they were.
  expect(after.toSpliced(2, 1)).toEqual(before.toSpliced(2, 1));
});

it("a disc bounces off the board with slightly more than half of its speed", () => {
  const { contacts, layout } = play(only({ 2: [5000, 20000] }), 2, LEFT, 60);
  expect(contacts).toMatchObject([{ kind: "board", bodies: [2], y: 20000 }]);
  expect(contacts[0]!.x).toBeCloseTo(DISC_RADIUS, 0);
  // The reported strength at a wall is the change of speed, 1.55 times the speed against it. The
  // bound of 570 is therefore met from an impact speed of about 368.
  expect(contacts[0]!.strength).toBeGreaterThan(1.5 * 380);
  expect(layout[2]![0]).toBeGreaterThan(4000);
});

it.each<[string, Point, number, string[], 0 | null]>([
  ["straight into the goal", [15000, 6000], 60, ["ball"], 0],
  ["against the post", [10000, 6000], 60, ["ball", "post"], null],
  ["beside the goal", [6000, 6000], 40, ["ball", "board"], null],
  ["too softly to cross the line", [15000, 6000], 12, ["ball"], null],
])("plays the ball %s", (_, [x, y], power, kinds, goal) => {
  const layout = only({ 4: [x, y + 2400], [BALL]: [x, y] });
  const result = play(layout, 4, UP, power);
  // Later contacts are left open; the expected kinds just have to come first, in this order.
  expect(result.kinds.slice(0, kinds.length)).toEqual(kinds);
  expect(result.goal).toBe(goal);
});

it("plays hard kick-offs to an end in which no two pieces overlap", () => {
  for (let heading = 0; heading < 8192; heading += 251) {
    const { layout, goal, ticks } = play(kickoffLayout(1, 1, 2), 9, heading, 100);
    // 900 is the cap on ticks, so a lower count proves that the flick ended by itself.
    expect(ticks).toBeLessThan(900);
    // A goal stops the simulation at once, possibly in the middle of a collision, so distances are
    // checked only for flicks that ended without one.
    if (goal !== null) continue;
    for (const [one, [x, y]] of layout.entries()) {
      for (const [other, [otherX, otherY]] of layout.entries()) {
        // Looks at each pair once. The ball has the highest index, so it can only be `other`.
        if (other <= one) continue;
        const reach = other === BALL ? DISC_RADIUS * 1.5 : DISC_RADIUS * 2;
        expect(Math.hypot(otherX - x, otherY - y)).toBeGreaterThan(reach - 12);
      }
    }
  }
});

it("refuses impossible flicks", () => {
  const layout = kickoffLayout(0);
  // The first three fail on the piece, the number of pieces and the power, the next two on a
  // coordinate. Heading 8192 is one past the last.
  const refused: [string, PitchLayout, number, number, number][] = [
    ["Invalid flick", layout, BALL, 0, 50],
    ["Invalid flick", layout.slice(1), 0, 0, 50],
    ["Invalid flick", layout, 0, 0, 101],
    ["Invalid layout", layout.with(3, [60001, 0]), 0, 0, 50],
    ["Invalid layout", layout.with(3, [0.5, 0]), 0, 0, 50],
    ["Invalid heading", layout, 0, 8192, 50],
  ];
  for (const [message, ...flick] of refused) {
    expect(() => simulateFlick(...flick)).toThrow(message);
  }
});

it("encodes every flick of a side as a number", () => {
  for (let index = 0; index < FLICK_COUNT; index += 99_991) {
    const move = decodeFlick(index);
    expect(isFlickMove(move)).toBe(true);
    expect(encodeFlick(move.piece, move.aim, move.power)).toBe(index);
  }
  // Each change spoils one field of a valid move. A side has discs 0 to 4, and a numeric string is
  // no aim.
  for (const change of [{ piece: 5 }, { aim: -1 }, { power: 0 }, { power: 101 }, { aim: "3" }]) {
    expect(isFlickMove({ ...decodeFlick(0), ...change })).toBe(false);
  }
  expect([39, 40, 49, 50].map(flicksToWhistle)).toEqual([null, 10, 1, null]);
});

it("passes the calculated flick from the board to the rules, each time as a copy", () => {
  const layout = kickoffLayout(0);
  const flick = [2, UP, 80] as const;
  const expected = simulateFlick(layout, ...flick);
  simulateForBoard(layout, ...flick, {});
  // Spoils the returned layout on purpose. If the cache handed out its own object, the next call
  // would return the -1.
  simulateForRules(layout, ...flick).layout[2]![0] = -1;
  expect(simulateForRules(layout, ...flick)).toEqual(expected);
  // The same flick from a slightly different layout must be calculated anew, not answered with the
  // stored result.
  const moved = layout.with(2, [layout[2]![0], layout[2]![1] - 500]);
  expect(simulateForRules(moved, ...flick)).toEqual(simulateFlick(moved, ...flick));
});
