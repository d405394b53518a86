/*
 * Works back from the reason for a failure to the trains involved. It rebuilds the position of
 * each active train, then searches for the pair that touches or for the train standing at the end
 * of a wrong road.
 */
import { railLevel } from "./levels";
import { pointAlong, RAIL_EPSILON } from "./network";
import type { RailFailure, RailState } from "./state";

/** Who caused a failure, and where on the map. */
export interface FailureWitness {
  reason: RailFailure;
  trains: string[];
  node: string | null;
  at: readonly [x: number, y: number];
}

/**
 * Trains stop at the computed contact, so their distance equals the sum of their radii except for
 * rounding.
 */
const TOUCHING = 1e-6;

export function explainFailure({
  phase,
  failure,
  level: id,
  trains,
}: RailState): FailureWitness | null {
  if (phase !== "failure" || !failure) return null;
  const level = railLevel(id);
  // `filter` makes a copy, so sorting doesn't reorder the trains in the state.
  const stopped = trains
    .filter(({ status }) => status === "active")
    .sort((one, other) => (one.id < other.id ? -1 : 1))
    .map((train) => {
      const edge = level.edges.find((each) => each.id === train.edge)!;
      const departure = level.departures.find((each) => each.id === train.id)!;
      return { train, edge, departure, at: pointAlong(edge, train.distance) };
    });
  if (failure === "collision") {
    for (const [index, one] of stopped.entries()) {
      for (const other of stopped.slice(index + 1)) {
        const apart = Math.hypot(other.at.x - one.at.x, other.at.y - one.at.y);
        const reach = one.departure.radius + other.departure.radius;
        if (Math.abs(apart - reach) > TOUCHING) continue;
        const at = [(one.at.x + other.at.x) / 2, (one.at.y + other.at.y) / 2] as const;
        return { reason: failure, trains: [one.train.id, other.train.id], node: null, at };
      }
    }
    return null;
  }
  // Lowest id first, as in `handleDueEvents`, so if several trains fail at once, this names the
  // one whose reason was kept.
  for (const { train, edge, departure } of stopped) {
    const end = level.nodes.find((node) => node.id === edge.to)!;
    const isWrong =
      failure === "buffer"
        ? end.kind === "buffer"
        : end.kind === "station" && end.destination !== departure.destination;
    if (isWrong && train.distance >= edge.length - RAIL_EPSILON) {
      return { reason: failure, trains: [train.id], node: end.id, at: end.at };
    }
  }
  return null;
}
