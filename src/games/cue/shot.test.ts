/*
 * Checks cue strikes on the pool table from their encoding as numbers to the finished recording.
 * The simulation tests lay out `WHITE` with a few balls or the whole `RACK`, change single values
 * of a default strike, and inspect the result. Aim 0 runs towards smaller y, so from `WHITE` it
 * leads straight to the apex of the rack. Two tests go through `openTableShots` instead, where a
 * shot simulated in advance must be indistinguishable from one played directly.
 */
import { expect, it, vi } from "vitest";
import { fields } from "@/core/checks";
import { poolTable } from "../pool/poolTable";
import { aimVector } from "../rolling/aim";
import { pointTime } from "./recording";
import { endsInTime, shotFields } from "./savedFields";
import { simulateStrike } from "./shot";
import { decodeStrike, encodeStrike, type Strike, strikeCount } from "./strike";
import { aimOf, type BallPosition } from "./tablePhysics";
import { openTableShots } from "./tableShots";

const strike = (changes: Partial<Strike> = {}): Strike => ({
  aim: 0,
  power: 40,
  follow: 0,
  side: 0,
  ...changes,
});
const WHITE: BallPosition = [0, 18000, 60000];

/** Five rows of touching balls, with the apex towards the cue ball. */
const RACK: BallPosition[] = [0, 1, 2, 3, 4].flatMap((row) =>
  Array.from(
    { length: row + 1 },
    (_, place): BallPosition => [
      (row * (row + 1)) / 2 + place + 1,
      18000 + (2 * place - row) * 900,
      18000 - row * 1559,
    ],
  ),
);

it("encodes every possible strike as a number", () => {
  // The rows below the middle hold 1 + 7 + 11 + 13 + 13 + 15 + 15 + 15 = 90 points, and the centre
  // of the middle row is 8 further on, which gives 98.
  expect(encodeStrike(strike({ power: 1 }))).toBe(98);
  expect(encodeStrike({ aim: 8191, power: 100, follow: 8, side: 0 })).toBe(strikeCount - 1);
  // The step leaves a remainder of 11 when divided by the 197 points of the face, so the samples
  // vary the point as well as aim and power.
  for (let index = 0; index < strikeCount; index += 999_983) {
    expect(encodeStrike(decodeStrike(index))).toBe(index);
  }
  // At follow 1 the face extends only 7 to each side, so side 8 misses the ball although both
  // values are within their own ranges.
  for (const changes of [{ follow: 1, side: 8 }, { power: 0 }, { aim: 8192 }, { aim: 0.5 }]) {
    expect(() => encodeStrike(strike(changes))).toThrow("Invalid strike");
  }
  expect(() => decodeStrike(strikeCount)).toThrow("Invalid strike index");
});

it("every aim has a direction in whole numbers", () => {
  for (let aim = 0; aim < 8192; aim += 1) expect(aimOf(...aimVector(aim))).toBe(aim);
  // A full turn has 8192 steps, clockwise from smaller y, so a diagonal is 1024. The last vector
  // lies about 0.64 of a step past 4096 and must still give 4096. The zero vector has no direction
  // and gives 0.
  const aims = [aimOf(0, 0), aimOf(1, -1), aimOf(-1, -1), aimOf(-1, 1), aimOf(-1, 2048)];
  expect(aims).toEqual([0, 1024, 7168, 5120, 4096]);
});

// 900 equals `MAX_TICKS`, so `playTick` is also called after the end of a shot that stops sooner,
// and such calls must do no harm.
it.each([1, 40, 900])(
  "gives the same shot after %i ticks of it were simulated in advance",
  (ticks) => {
    const { play, playAhead } = openTableShots(poolTable);
    const layout = [WHITE, ...RACK];
    const hard = strike({ power: 90 });
    const expected = play(layout, hard);
    const ahead = () => {
      const playTick = playAhead(layout, hard);
      for (let tick = 0; tick < ticks; tick += 1) playTick();
    };
    ahead();
    // The prepared shot was opened with the other order of balls, which must not affect the
    // result.
    expect(play([...layout].reverse(), hard)).toEqual(expected);
    ahead();
    const [[, x, y], ...others] = layout as [BallPosition, ...BallPosition[]];
    // Moving the cue ball by 100 units makes it a different layout, so the shot prepared for the
    // old one must not be returned.
    const moved = play([[0, x + 100, y], ...others], hard);
    expect(moved.paths).not.toEqual(expected.paths);
    expect(play(layout, { ...hard, power: 60 })).not.toEqual(expected);
  },
);

it("reuses a shot that was simulated in advance", () => {
  // Opening a simulation reads the table's radius, so this getter reveals whether `play` simulates
  // anew.
  const looksAtTable = vi.fn(() => poolTable.radius);
  const table = { ...poolTable };
  Object.defineProperty(table, "radius", { get: looksAtTable });
  const { play, playAhead } = openTableShots(table);
  const playTick = playAhead([WHITE, ...RACK], strike());
  while (playTick());
  // Playing ahead has read the radius itself, and those calls must not count below.
  looksAtTable.mockClear();
  play([WHITE, ...RACK], strike());
  expect(looksAtTable).not.toHaveBeenCalled();
  // A prepared shot serves one `play`, so the same strike has to be simulated again here.
  play([WHITE, ...RACK], strike());
  expect(looksAtTable).toHaveBeenCalled();
});

const isRecording = fields(shotFields(poolTable));

it("the recording of a break can be stored, and doesn't depend on the order of the balls", () => {
  // 8180 is 12 steps to the other side of 0, about half a degree. Over the 42000 units to the apex
  // that is a shift of some 390, so ball 1 is still hit first.
  for (const aim of [0, 5, 8180]) {
    const hard = strike({ aim, power: 100, follow: 3, side: -2 });
    const result = simulateStrike(poolTable, [WHITE, ...RACK], hard);
    expect(simulateStrike(poolTable, [...RACK].reverse().concat([WHITE]), hard)).toEqual(result);
    // JSON turns NaN into null and a Set into an empty object, so equality rules out both.
    expect(JSON.parse(JSON.stringify(result))).toEqual(result);
    expect(isRecording(result) && endsInTime(result)).toBe(true);
    // Each of the 16 balls ends up either on the table or in a pocket.
    expect(result.balls.length + result.pots.length).toBe(16);
    expect(result.first).toBe(1);
    for (const [id, x, y] of result.balls) {
      const others = result.balls.filter(([other]) => other > id);
      const gaps = others.map(([, otherX, otherY]) => Math.hypot(otherX - x, otherY - y));
      // Rounding down changes each coordinate difference by less than 1, and so a distance by less
      // than 1.42, which the margin of 2 covers. The last ball has no others to compare with and
      // gets 9999.
      expect(Math.min(...gaps, 9999)).toBeGreaterThan(2 * poolTable.radius - 2);
    }
  }
});

it("the cue ball draws back, stops or follows, depending on the strike's height", () => {
  const ahead: BallPosition = [3, 18000, 50000];
  const whiteAfter = (follow: number) => {
    const { balls } = simulateStrike(poolTable, [WHITE, ahead], strike({ follow, power: 50 }));
    return balls.find(([id]) => id === 0)![2];
  };
  // The y of the cue ball's centre at the contact. It arrives from larger y, so a larger final
  // value means that it drew back.
  const touched = 50000 + 2 * poolTable.radius;
  expect(whiteAfter(-8)).toBeGreaterThan(touched + 2000);
  // The cue ball picks up some natural roll on its way even without follow, so it stops only
  // approximately.
  expect(Math.abs(whiteAfter(0) - touched)).toBeLessThan(2500);
  expect(whiteAfter(8)).toBeLessThan(touched - 5000);
});

it("reports all balls that the cue ball hit at the same time, and cushions only after that", () => {
  const pair: BallPosition[] = [
    [9, 17100, 40000],
    [4, 18900, 40000],
  ];
  // Both balls lie 900 to the side of the cue ball's line, so it reaches them together. `firsts`
  // is sorted by id, while `first` may be either of them.
  const { firsts, first, rails } = simulateStrike(poolTable, [WHITE, ...pair], strike());
  expect(firsts).toEqual([4, 9]);
  expect(firsts).toContain(first);
  expect(new Set(rails).size).toBe(rails.length);
  // Aim 2048 leads towards larger x, away from ball 1. Without a first contact, no cushion is
  // added to `rails`.
  const missed = simulateStrike(poolTable, [WHITE, [1, 900, 900]], strike({ aim: 2048 }));
  expect(missed).toMatchObject({ first: null, firsts: [], rails: [] });
  expect(missed.paths.map(([id]) => id)).toEqual([0]);
});

it("ends the path of a potted ball at its pocket", () => {
  const hanging: BallPosition = [8, 2200, 69800];
  // Cue ball, ball 8 and the pocket at 0, 72000 lie on one diagonal, so the ball is driven
  // straight in.
  const aim = aimOf(hanging[1] - 9000, hanging[2] - 63000);
  const result = simulateStrike(poolTable, [[0, 9000, 63000], hanging], strike({ aim }));
  const [pot] = result.pots;
  expect(pot).toEqual([8, 4, expect.any(Number)]);
  const [, points] = result.paths.find(([id]) => id === 8)!;
  expect(points.at(-1)!.slice(1, 3)).toEqual([0, 72000]);
  expect(pointTime(points.at(-1)!)).toBe(pot![2]);
  expect(result.balls.map(([id]) => id)).not.toContain(8);
});

// The layout is checked before the cue ball is looked for, so the first case needs a layout that
// is valid otherwise. The others have a duplicate id, an id that is too high, a place too far
// outside and a fraction.
it.each<[string, BallPosition[]]>([
  ["Missing cue ball", [[1, 18000, 18000]]],
  ["Invalid layout", [WHITE, [1, 18000, 18000], [1, 9000, 9000]]],
  ["Invalid layout", [WHITE, [16, 18000, 18000]]],
  ["Invalid layout", [WHITE, [2, 18000, 75000]]],
  ["Invalid layout", [WHITE, [2, 18000.5, 7500]]],
])("refuses a table with %s", (message, balls) => {
  expect(() => simulateStrike(poolTable, balls, strike())).toThrow(message);
});

it("refuses impossible recordings", () => {
  const result = simulateStrike(poolTable, [WHITE, ...RACK], strike());
  const { paths, contacts, ticks } = result;
  const valid = (changed: unknown, heard: unknown = contacts) => {
    const shot = { ...result, paths: changed, contacts: heard };
    return isRecording(shot) && endsInTime(shot);
  };
  // The undamaged paths pass even without contacts, so the refusals below are due to the damage.
  expect(valid(paths, [])).toBe(true);
  const [[id, points]] = paths as [(typeof paths)[0]];
  // In turn: no list, a single point, a missing start, reversed times, a ball listed twice, an
  // unknown ball, and a point after the shot's last tick.
  const damaged: unknown[] = [
    null,
    [[id, [points[0]]]],
    [[id, points.slice(1)]],
    [[id, [...points].reverse()]],
    [...paths, paths[0]],
    [[99, points]],
    [[id, [points[0], [ticks + 1, 0, 0]]]],
  ];
  for (const changed of damaged) expect(valid(changed), JSON.stringify(changed)).toBe(false);
  // The second number is refused at 0 and at 101, the first must not fall from 9 to 3, and 21
  // contacts are too many.
  for (const heard of [
    [[0, 0]],
    [
      [9, 5],
      [3, 5],
    ],
    [[0, 101]],
    Array(21).fill([0, 1]),
  ]) {
    expect(valid(paths, heard), JSON.stringify(heard)).toBe(false);
  }
});
