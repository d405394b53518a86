/*
 * Checks how a recorded ride is replayed between its samples, over a respawn and at its end, and
 * which saved values are rejected as a recording.
 */
import { expect, it } from "vitest";
import { ghostPose, isGhostLine } from "./ghost";

/** Moves forward slowly, and is 50 m further on in the last sample, as after a respawn. */
const line = [100, 0, 314, 120, 10, -314, 140, 0, 0, 640, 0, 0];

it.each<[string, number, number, number, object | null]>([
  ["waits where the first sample lies", 0.1, 2, 0, { x: 10, y: 0 }],
  ["glides from sample to sample", 0.375, 2, 0, { x: 11, y: 0.5 }],
  ["is cut, not pulled, over a fall", 0.85, 2, 0, { x: 14 }],
  ["is cut, not pulled, over a fall", 0.95, 2, 0, { x: 64 }],
  ["holds its last pose until it has finished", 1.9, 2, 0, { x: 64 }],
  ["is gone then", 2, 2, 0, null],
  ["of a long ride is gone when its line ends", 90.1, 95, 360, null],
  ["of a ride as long as its line stays", 89.9, 90, 360, { x: 64 }],
])("a ghost %s, after %d s of %d", (_, elapsed, bestTime, samples, expected) => {
  // Pads the line in front with zero samples up to the maximum of 360, which covers 90 s, so the
  // last four samples keep their meaning at the end.
  const whole = samples
    ? [
        ...Array(samples - 4)
          .fill([0, 0, 0])
          .flat(),
        ...line,
      ]
    : line;
  const pose = ghostPose(whole, bestTime, elapsed);
  if (expected) expect(pose).toMatchObject(expected);
  else expect(pose).toBeNull();
});

it("rotates in the shorter direction", () => {
  expect(Math.abs(ghostPose(line, 2, 0.375)!.angle)).toBeCloseTo(Math.PI, 2);
});

// In order: an incomplete sample, a fraction, a height, an angle and a distance out of range, and
// no array.
it.each([[[1, 2]], [[2.5, 0, 0]], [[0, 1201, 0]], [[0, 0, 315]], [[9000, 0, 0]], ["line"]])(
  "refuses %j as a ghost's recording",
  (values) => expect(isGhostLine(values, 800)).toBe(false),
);
