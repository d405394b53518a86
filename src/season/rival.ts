import type { AscentBoard, AscentEntry } from "./seasonRecords";

export interface Rival {
  entry: AscentEntry;
  /** How far they are ahead: of equal heights, by their arrow. */
  aheadCm: number;
}

/** The climber next above whoever reads the board. */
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

/** A distance to catch up on, in whole metres: nobody is 0 metres ahead. */
export const metresAhead = (cm: number) => Math.max(1, Math.ceil(cm / 100));
