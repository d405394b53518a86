/*
 * Checks the altitude calculations and the placing of markers on one small mountain, mostly at or
 * next to a boundary.
 */
import { expect, it } from "vitest";
import { crossedStation, mountainLeg, SUMMIT_POINT, trailPoint } from "./altitude";
import { placeMarkers } from "./mountainMarkers";

/**
 * The first leg runs from 0 to 100,000, so its stations are at 25,000, 50,000 and 75,000.
 */
const mountain = { campsCm: [100_000, 200_000], summitCm: 300_000 };

it.each([
  [60_000, { floorCm: 50_000, nextCm: 75_000, station: 3, summit: false }],
  [99_999, { floorCm: 75_000, nextCm: 100_000, station: null, summit: false }],
  [100_000, { floorCm: 100_000, nextCm: 200_000, station: null, summit: false }],
  [250_000, { floorCm: 200_000, nextCm: 300_000, station: null, summit: true }],
])("at %i centimetres a climber is on the right leg", (altitudeCm, leg) => {
  expect(mountainLeg(mountain, altitudeCm)).toEqual(leg);
});

// A station counts if the climb starts below it and ends at or above it. The first case passes
// three and reports the highest; the second starts exactly on station 1, so it doesn't count
// again.
it.each([
  [20_000, 80_000, 3],
  [25_000, 30_000, null],
  [24_999, 25_000, 1],
  [80_000, 20_000, null],
])("from %i to %i a climber passes station %s", (beforeCm, afterCm, station) => {
  expect(crossedStation(mountain, beforeCm, afterCm)).toBe(station);
});

it("markers at the same altitude don't overlap", () => {
  const markers = Array.from({ length: 9 }, (_, key) => ({
    key: `${key}`,
    altitudeCm: 280_000,
    figure: null,
  }));
  const columns = placeMarkers(mountain, markers).map(({ x }) => x);
  expect(new Set(columns).size).toBe(9);
});

it("the first climber is on the summit, the others are tied to their altitudes on the slope", () => {
  const heights = [300_000, 240_000, 150_000];
  const markers = heights.map((altitudeCm) => ({ key: `${altitudeCm}`, altitudeCm, figure: null }));
  const [first, ...others] = placeMarkers(mountain, markers);
  expect(first).toEqual({ x: SUMMIT_POINT.x, y: expect.any(Number) });
  expect(first!.y).toBeLessThan(SUMMIT_POINT.y);
  // 240,000 / 300,000 = 0.8 at index 1, and odd indexes go to the `end` side.
  expect(others.map(({ tie }) => tie)).toEqual([trailPoint(0.8, "end"), trailPoint(0.5, "start")]);
});
