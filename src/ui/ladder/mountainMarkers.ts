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

/** Places the markers at their heights, on both sides in turn, where none covers another. */
export function placeMarkers(mountain: Mountain, markers: readonly MountainMarker[]): TrailPoint[] {
  const placed: { x: number; y: number }[] = [];
  for (const [index, { altitudeCm }] of markers.entries()) {
    const side = index % 2 === 0 ? "start" : "end";
    const towards = side === "start" ? -1 : 1;
    const { x, y } = trailPoint(shareOfSummit(mountain, altitudeCm), side);
    const columns = COLUMNS.map((away) => SUMMIT_POINT.x + towards * away).sort(
      (one, other) => Math.abs(one - x) - Math.abs(other - x),
    );
    const isFree = (column: number) =>
      placed.every((other) => other.x !== column || Math.abs(other.y - y) >= TOO_CLOSE);
    placed.push({ x: columns.find(isFree) ?? x, y });
  }
  return placed;
}
