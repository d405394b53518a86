import type { ReactNode } from "react";
import type { Mountain } from "@/domain/standing";
import { SUMMIT_POINT, shareOfSummit, type TrailPoint, trailPoint } from "./altitude";

/** Somebody or something on the mountain. */
export interface MountainMarker {
  key: string;
  altitudeCm: number;
  /** Most often a portrait. */
  figure: ReactNode;
  current?: boolean;
}

/** How far from the middle markers stand, on either side. */
const COLUMNS = [30, 58, 86, 114, 142];
/** Closer together, two in one column would cover each other. */
const TOO_CLOSE = 30;
/** From its feet to the middle of a marker; the edge of the picture cuts off none. */
const STANDING = 14;
const HIGHEST = 15;

export interface MarkerPlace extends TrailPoint {
  /** Where the line under the marker's feet meets the slope; the leader stands on the mountain itself. */
  tie?: TrailPoint;
}

/**
 * Places the markers at their heights: the first one in the middle, where the summit is, the others on both
 * sides in turn, where none covers another.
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
