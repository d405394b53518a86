import type { AscentBoard, AscentEntry } from "./seasonRecords";

export interface Rival {
  entry: AscentEntry;
  /**
   * How far the rival is ahead: in altitude, or, if the altitudes are equal, by the arrow's
   * distance.
   */
  aheadCm: number;
}

/** Returns the player directly above the viewer. */
export function nextAboveRival({
  own,
  entries,
  neighbours,
}: Pick<AscentBoard, "own" | "entries" | "neighbours">): Rival | null {
  if (!own) return null;
  const [entry] = [...entries, ...neighbours]
    .filter((each) => each.player.publicId !== own.player.publicId && higher(each, own) > 0)
    .sort(higher);
  if (!entry) return null;
  const isLevel = entry.altitudeCm === own.altitudeCm;
  return {
    entry,
    aheadCm: isLevel ? entry.arrowCm - own.arrowCm : entry.altitudeCm - own.altitudeCm,
  };
}

function higher(one: AscentEntry, other: AscentEntry): number {
  return one.altitudeCm - other.altitudeCm || one.arrowCm - other.arrowCm;
}

/** Rounds up to whole metres, so that the result is never 0. */
export const metresAhead = (cm: number) => Math.max(1, Math.ceil(cm / 100));
