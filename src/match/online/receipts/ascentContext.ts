import type { Mountain } from "@/domain/standing";
import { nextAboveRival, type Rival } from "@/season/rival";
import type { AscentBoard, AscentEntry } from "@/season/seasonRecords";
import { crossedStation } from "@/ui/ladder/altitude";
import type { AscentReceipt } from "./rewardRecords";

/** What a step on the mountain means among those who climb it. */
export interface AscentContext {
  mountain: Mountain | null;
  /** The highest of those whom this result has left behind. */
  passed: AscentEntry | null;
  /** Who comes next, where nobody was passed. */
  ahead: Rival | null;
  /** The station that was reached on the way to the first camp. */
  station: number | null;
  /** A camp has stopped the fall. */
  held: boolean;
}

export const NO_ASCENT: AscentContext = {
  mountain: null,
  passed: null,
  ahead: null,
  station: null,
  held: false,
};

export function ascentContextOf(
  ascent: AscentReceipt | null,
  mountain: Mountain | null,
  board: AscentBoard | null,
): AscentContext {
  if (!ascent) return NO_ASCENT;
  const { onSummit, beforeCm, afterCm, gainCm, lossCm, deltaCm } = ascent;
  // A board that was read too early knows nothing of this result.
  const isShown = board?.own?.altitudeCm === afterCm;
  const passed = isShown && !onSummit ? highestPassed(board, ascent) : null;
  return {
    mountain,
    passed,
    ahead: isShown && !passed ? nextAboveRival(board) : null,
    station: mountain && !onSummit ? crossedStation(mountain, beforeCm, afterCm) : null,
    held: !onSummit && lossCm > 0 && gainCm - lossCm < deltaCm,
  };
}

function highestPassed(
  { entries, neighbours, own }: AscentBoard,
  { beforeCm, afterCm }: AscentReceipt,
): AscentEntry | null {
  return [...entries, ...neighbours]
    .filter(({ player }) => player.publicId !== own?.player.publicId)
    .filter(({ altitudeCm }) => altitudeCm >= beforeCm && altitudeCm < afterCm)
    .reduce<AscentEntry | null>(
      (highest, entry) => (highest && highest.altitudeCm >= entry.altitudeCm ? highest : entry),
      null,
    );
}
