import type { Mountain } from "@/domain/standing";

/** Rounded down: nobody is shown higher than they have climbed. */
export const toMetres = (cm: number): number => Math.floor(cm / 100);

/** A section of the way up. */
export interface Leg {
  floorCm: number;
  nextCm: number;
  /** Number of the station at its end, if that is before the first camp. */
  station: number | null;
}

const STATIONS = [1, 2, 3] as const;

/** Three stations divide the long way to the first camp into four parts. */
export function stationsOnLeg(fromCm: number, toCm: number, enabled: boolean): number[] {
  if (!enabled) return [];
  return STATIONS.map((station) => Math.round(fromCm + ((toCm - fromCm) * station) / 4));
}

/** Returns the section between two stations that a climber is in, or the whole leg. */
export function legPosition(
  stations: readonly number[],
  altitudeCm: number,
  floorCm: number,
  nextCm: number,
): Leg {
  const ahead = stations.findIndex((station) => station > altitudeCm);
  return {
    floorCm: stations.findLast((station) => station <= altitudeCm) ?? floorCm,
    nextCm: stations[ahead] ?? nextCm,
    station: ahead < 0 ? null : ahead + 1,
  };
}

/** Returns the section that an altitude is in; `summit` is true if it ends at the summit. */
export function mountainLeg(
  { campsCm, summitCm }: Mountain,
  altitudeCm: number,
): Leg & { summit: boolean } {
  const floorCm = campsCm.findLast((camp) => camp <= altitudeCm) ?? 0;
  const nextCamp = campsCm.find((camp) => camp > altitudeCm);
  const nextCm = nextCamp ?? summitCm;
  const stations = stationsOnLeg(floorCm, nextCm, floorCm === 0 && nextCamp !== undefined);
  const summit = nextCamp === undefined;
  return { ...legPosition(stations, altitudeCm, floorCm, nextCm), summit };
}

/** Returns the highest station that a climb has passed or reached. */
export function crossedStation(
  { campsCm, summitCm }: Mountain,
  beforeCm: number,
  afterCm: number,
): number | null {
  const crossed = stationsOnLeg(0, campsCm[0] ?? summitCm, true).findLastIndex(
    (station) => beforeCm < station && afterCm >= station,
  );
  return crossed < 0 ? null : crossed + 1;
}

/** Altitude as a fraction of the summit's, 0 to 1. */
export function shareOfSummit({ summitCm }: Pick<Mountain, "summitCm">, cm: number): number {
  return Math.min(1, Math.max(0, cm / Math.max(1, summitCm)));
}

export type MountainSide = "start" | "end";

export interface TrailPoint {
  x: number;
  y: number;
}

/** Coordinates that the picture of the mountain and the lines on it share. */
export const SCENE = { width: 320, height: 190, groundY: 170 } as const;
export const SUMMIT_POINT: TrailPoint = { x: 160, y: 24 };
export const BASE_POINTS = {
  start: { x: 30, y: 170 },
  end: { x: 290, y: 170 },
} as const satisfies Record<MountainSide, TrailPoint>;

/** A point on the edge of the mountain; `share` is 0 at the foot and 1 at the summit. */
export function trailPoint(share: number, side: MountainSide): TrailPoint {
  const base = BASE_POINTS[side];
  return {
    x: base.x + (SUMMIT_POINT.x - base.x) * share,
    y: base.y + (SUMMIT_POINT.y - base.y) * share,
  };
}
