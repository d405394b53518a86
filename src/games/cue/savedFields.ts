/*
 * Builds the checks that saved ball positions and a saved last shot must pass, with limits taken
 * from the table's spec. The field checks look at one value at a time, while `endsInTime` compares
 * several fields and so needs values that already have the right shape.
 */
import { allDiffer, either, integer, isInteger, listOf, optional, where } from "@/core/checks";
import {
  type BallPath,
  MAX_CONTACTS,
  MAX_POINTS,
  MOMENTS,
  pointTime,
  type ShotContact,
} from "./recording";
import { MAX_TICKS, type ShotResult } from "./shot";
import type { CueTableSpec } from "./tablePhysics";

const isPoint = either(listOf(isInteger, 3), listOf(isInteger, 4));
/**
 * The sign tells balls from cushions, so a strength of zero would be neither.
 */
const isContact = where(
  listOf(isInteger, 2),
  ([, strength]) => strength !== 0 && Math.abs(strength) <= 100,
);
const areContacts = where(listOf(isContact, 0, MAX_CONTACTS), (contacts) =>
  isAscending(contacts.map(([time]) => time)),
);

/** Accepts resting balls, each id once. */
export function ballPositions(table: CueTableSpec) {
  const isBall = where(
    listOf(isInteger, 3),
    ([id, x, y]) => id >= 0 && id <= table.maxId && isNear(table, x, y),
  );
  return where(listOf(isBall), areDifferentBalls);
}

/**
 * Checks for the last shot, shared by both games. They don't compare times with the shot's length:
 * see `endsInTime`.
 */
export function shotFields(table: CueTableSpec) {
  const isBall = integer(0, table.maxId);
  // The pocket is an index into the table's six pockets.
  const isPot = where(
    listOf(isInteger, 3),
    ([id, pocket, tick]) => isBall(id) && integer(0, 5)(pocket) && tick >= 1,
  );
  // A path starts at time 0 and has at least two points. The fraction stays below 64: tick 12 with
  // fraction 32 is time 12.5, while 64 would be the next tick.
  const arePathPoints = where(
    listOf(isPoint, 2, MAX_POINTS),
    (points) =>
      pointTime(points[0]!) === 0 &&
      isAscending(points.map(pointTime)) &&
      points.every(([, x, y, part = 0]) => part >= 0 && part < MOMENTS && isNear(table, x, y)),
  );
  // Written by hand because the pair mixes a number with a list.
  const isPath = (value: unknown): value is BallPath =>
    Array.isArray(value) && value.length === 2 && isBall(value[0]) && arePathPoints(value[1]);
  return {
    ticks: integer(1, MAX_TICKS),
    rails: where(listOf(isBall), allDiffer),
    pots: where(listOf(isPot), areDifferentBalls),
    paths: where(listOf(isPath), areDifferentBalls),
    /** Missing in older saves. */
    contacts: optional(areContacts),
  };
}

/** Whether nothing was recorded after the last tick. */
export function endsInTime({
  ticks,
  pots,
  paths,
  contacts = [],
}: Pick<ShotResult, "ticks" | "pots" | "paths"> & { contacts?: ShotContact[] | undefined }) {
  // Path and contact times ascend, but units differ: with 10 ticks, a contact at 640 passes and
  // one at 641 fails. The last point exists because paths have two or more.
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
  // The first time is compared with 0, so a negative start fails. Equal neighbours and an empty
  // list pass.
  return times.every((time, index) => time >= (times[index - 1] ?? 0));
}

/** Balls in pockets lie outside the cloth, by one diameter at most. */
function isNear({ width, height, radius }: CueTableSpec, x: number, y: number): boolean {
  const beside = 2 * radius;
  return x >= -beside && x <= width + beside && y >= -beside && y <= height + beside;
}
