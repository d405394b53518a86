/*
 * Compares the guide's line with the full shot simulation over many aims and powers, then checks
 * single cases with known geometry. The cases without a power use the straight projection instead
 * of the traced cue ball.
 */
import { expect, it } from "vitest";
import { poolTable } from "../../pool/poolTable";
import { simulateStrike } from "../shot";
import { aimOf, type BallPosition } from "../tablePhysics";
import { aimGuide, nearestPocket, pocketAhead } from "./aimGuide";

const WHITE: BallPosition = [0, 20000, 50000];
const BALLS: BallPosition[] = [
  WHITE,
  [1, 9000, 20000],
  [4, 18000, 18000],
  [7, 19800, 18000],
  [9, 30000, 30000],
  [12, 5000, 61000],
  [15, 22100, 45000],
];
const at: [number, number] = [WHITE[1], WHITE[2]];

it("predicts the first contact of the simulated shot", () => {
  let hits = 0;
  for (let aim = 0; aim < 8192; aim += 61) {
    for (const power of [12, 55, 100]) {
      const options = { power, limitToPower: true };
      const guide = aimGuide(poolTable, BALLS, at, aim, [], options);
      const shot = simulateStrike(poolTable, BALLS, { aim, power, follow: 3, side: 0 });
      const [, path] = shot.paths.find(([id]) => id === 0)!;
      // The first contact, or else where the cue ball stops.
      const touch = path.find((point) => point.length === 4) ?? path.at(-1)!;
      expect([touch[1], touch[2]]).toEqual(guide.end.map(Math.floor));
      // The end was compared even without a hit; only the ball's id needs one.
      if (!guide.hit) continue;
      hits += 1;
      expect(shot.first).toBe(guide.hit.id);
    }
  }
  // Without this, a sweep that never touched a ball would pass.
  expect(hits).toBeGreaterThan(40);
});

it("shows where a soft strike stops, or what a harder one would hit", () => {
  const aim = aimOf(9000 - at[0], 20000 - at[1]);
  const soft = (limitToPower: boolean) =>
    aimGuide(poolTable, BALLS, at, aim, [], { power: 3, limitToPower });
  expect(soft(true)).toMatchObject({ short: true, hit: null });
  // The line runs through the centre of ball 1, so the cue ball keeps no sideways speed and
  // `cueDir` is null.
  expect(soft(false)).toMatchObject({ short: false, hit: { id: 1, legal: true, cueDir: null } });
});

it("distinguishes illegal balls, cushions, and two balls hit at once", () => {
  expect(aimGuide(poolTable, BALLS, at, aimOf(2100, -5000), [1]).hit).toMatchObject({
    id: 15,
    legal: false,
  });
  const cushion = aimGuide(poolTable, BALLS, at, 2048, []);
  // The ball's centre stops one radius, 900, before the cushion at 36000.
  expect(cushion).toMatchObject({ hit: null, end: [36000 - 900, 50000] });
  expect(cushion.bounce![0]).toBeLessThan(0);
  // Each ball is 900 to one side of the line, so both are reached at the same distance.
  const pair: BallPosition[] = [
    [3, 17100, 18000],
    [2, 18900, 18000],
  ];
  const met: number[][] = [];
  // `push` returns the new length, so this records the ids and allows them.
  const allowsFirst = (ids: readonly number[]) => met.push([...ids]) > 0;
  aimGuide(poolTable, pair, [18000, 50000], 0, [], { allowsFirst });
  expect(met).toEqual([[3, 2]]);
});

it("finds the pocket in the line of aim", () => {
  expect(pocketAhead(poolTable, [18000, 36000], [1, 0])).toBe(2);
  // From here no pocket is within 20° of straight up.
  expect(pocketAhead(poolTable, [18000, 18000], [0, -1])).toBeNull();
  expect(nearestPocket(poolTable, [20000, 70000])).toBe(3);
});
