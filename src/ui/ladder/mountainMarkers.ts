import type { ReactNode } from "react";
import type { Mountain } from "@/domain/standing";
import { SUMMIT_POINT, shareOfSummit, type TrailPoint, trailPoint } from "./altitude";

export interface MountainMarker {
  key: string;
  altitudeCm: number;
  /** Usually a portrait. */
  figure: ReactNode;
  current?: boolean;
}

/** Distances of the marker columns from the middle, on both sides. */
const COLUMNS = [30, 58, 86, 114, 142];
/** Markers in one column overlap if they are closer than this. */
const TOO_CLOSE = 30;
/** Distance from a marker's feet to its centre. The picture's edge must not cut it off. */
const STANDING = 14;
const HIGHEST = 15;

export interface MarkerPlace extends TrailPoint {
  /** The point on the slope to which a line leads from the marker. The leader has none. */
  tie?: TrailPoint;
}

/**
 * Places markers at their altitudes: the first in the middle, the others on alternating sides
 * without overlaps.
 */
export function placeMarkers(
  mountain: Mountain,
  markers: readonly MountainMarker[],
): MarkerPlace[] {
  const placed: MarkerPlace[] = [];
  for (const [index, { altitudeCm }] of markers.entries()) {
    const side = index % 2 === 0 ? "start" : "end";
    const towards = side === "start" ? -1 : 1;
    const tie = trailPoint(shareOfSummit(mountain, altitudeCm), side);
    const y = Math.max(HIGHEST, tie.y - STANDING);
    if (index === 0) {
      placed.push({ x: SUMMIT_POINT.x, y });
      continue;
    }
    const columns = COLUMNS.map((away) => SUMMIT_POINT.x + towards * away).sort(
      (one, other) => Math.abs(one - tie.x) - Math.abs(other - tie.x),
    );
    const isFree = (column: number) =>
      placed.every((other) => other.x !== column || Math.abs(other.y - y) >= TOO_CLOSE);
    placed.push({ x: columns.find(isFree) ?? tie.x, y, tie });
  }
  return placed;
}
