import { allDiffer, either, isWhole, listOf, maybe, where, whole } from "@/core/checks";
import type { CueTableSpec } from "./approach";
import {
  type BallPath,
  MOMENTS,
  MOST_CONTACTS,
  MOST_POINTS,
  pointTime,
  type ShotContact,
} from "./recording";
import { MOST_TICKS, type ShotResult } from "./shot";

const isPoint = either(listOf(isWhole, 3), listOf(isWhole, 4));
const isContact = where(
  listOf(isWhole, 2),
  ([, strength]) => strength !== 0 && Math.abs(strength) <= 100,
);
const areContacts = where(listOf(isContact, 0, MOST_CONTACTS), (contacts) =>
  isAscending(contacts.map(([time]) => time)),
);

/** Accepts resting balls, each id once. */
export function ballPositions(table: CueTableSpec) {
  const isBall = where(
    listOf(isWhole, 3),
    ([id, x, y]) => id >= 0 && id <= table.maxId && isNear(table, x, y),
  );
  return where(listOf(isBall), areDifferentBalls);
}

/**
 * Checks for the last shot, shared by both games. They don't compare times with the shot's length:
 * see `endsInTime`.
 */
export function shotFields(table: CueTableSpec) {
  const isBall = whole(0, table.maxId);
  const isPot = where(
    listOf(isWhole, 3),
    ([id, pocket, tick]) => isBall(id) && whole(0, 5)(pocket) && tick >= 1,
  );
  const isWay = where(
    listOf(isPoint, 2, MOST_POINTS),
    (points) =>
      pointTime(points[0]!) === 0 &&
      isAscending(points.map(pointTime)) &&
      points.every(([, x, y, part = 0]) => part >= 0 && part < MOMENTS && isNear(table, x, y)),
  );
  const isPath = (value: unknown): value is BallPath =>
    Array.isArray(value) && value.length === 2 && isBall(value[0]) && isWay(value[1]);
  return {
    ticks: whole(1, MOST_TICKS),
    rails: where(listOf(isBall), allDiffer),
    pots: where(listOf(isPot), areDifferentBalls),
    paths: where(listOf(isPath), areDifferentBalls),
    /** Missing in older saves. */
    contacts: maybe(areContacts),
  };
}

/** Whether nothing was recorded after the last tick. */
export function endsInTime({
  ticks,
  pots,
  paths,
  contacts = [],
}: Pick<ShotResult, "ticks" | "pots" | "paths"> & { contacts?: ShotContact[] | undefined }) {
  return (
    pots.every(([, , tick]) => tick <= ticks) &&
    paths.every(([, points]) => pointTime(points.at(-1)!) <= ticks) &&
    contacts.every(([time]) => time <= ticks * MOMENTS)
  );
}

function areDifferentBalls(balls: readonly (readonly [id: number, ...unknown[]])[]): boolean {
  return allDiffer(balls.map(([id]) => id));
}

function isAscending(times: readonly number[]): boolean {
  return times.every((time, index) => time >= (times[index - 1] ?? 0));
}

/** Balls in pockets lie outside the cloth, by one diameter at most. */
function isNear({ width, height, radius }: CueTableSpec, x: number, y: number): boolean {
  const beside = 2 * radius;
  return x >= -beside && x <= width + beside && y >= -beside && y <= height + beside;
}
