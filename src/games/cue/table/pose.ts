/** The rotation of a ball as a unit quaternion. x points right, y down and z towards the viewer. */
export type Pose = [x: number, y: number, z: number, w: number];
export type Axis = readonly [x: number, y: number, z: number];

export const upright = (): Pose => [0, 0, 0, 1];

/** dx and dy are in ball radii. */
export function rollBall(pose: Pose, dx: number, dy: number): void {
  const angle = Math.hypot(dx, dy);
  if (angle === 0) return;
  const turn = Math.sin(angle / 2) / angle;
  const [ax, ay, aw] = [-dy * turn, dx * turn, Math.cos(angle / 2)];
  const [x, y, z, w] = pose;
  keep(
    pose,
    aw * x + ax * w + ay * z,
    aw * y + ay * w - ax * z,
    aw * z + ax * y - ay * x,
    aw * w - ax * x - ay * y,
  );
}

/** Rotates the pose back towards upright: not at all with `part` 0, completely with 1. */
export function towardUpright([x, y, z, w]: Pose, part: number): Pose {
  // Both signs stand for the same rotation. This one has the shorter way back.
  const sign = w < 0 ? -1 : 1;
  const half = Math.acos(Math.min(1, Math.abs(w)));
  const scale = half < 1e-6 ? 0 : (sign * Math.sin(half * (1 - part))) / Math.sin(half);
  return [x * scale, y * scale, z * scale, Math.cos(half * (1 - part))];
}

/** The directions of the ball's own axes. */
export function axesOf([x, y, z, w]: Pose): readonly [right: Axis, down: Axis, front: Axis] {
  return [
    [1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w)],
    [2 * (x * y - z * w), 1 - 2 * (x * x + z * z), 2 * (y * z + x * w)],
    [2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (x * x + y * y)],
  ];
}

/** Normalizes the pose, so that rounding errors don't add up. */
function keep(pose: Pose, ...next: Pose): void {
  const length = Math.hypot(...next);
  for (let index = 0; index < 4; index += 1) pose[index] = next[index]! / length;
}
