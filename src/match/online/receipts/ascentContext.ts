import type { Mountain } from "@/domain/standing";
import { nextAboveRival, type Rival } from "@/season/rival";
import type { AscentBoard, AscentEntry } from "@/season/seasonRecords";
import { crossedStation } from "@/ui/ladder/altitude";
import type { AscentReceipt } from "./rewardRecords";

/** How a result has changed the player's position among others on the mountain. */
export interface AscentContext {
  mountain: Mountain | null;
  /** The highest player who was passed with this result. */
  passed: AscentEntry | null;
  /** The next player ahead, if nobody was passed. */
  ahead: Rival | null;
  /** The station that was reached on the way to the first camp. */
  station: number | null;
  /** A camp has limited the loss. */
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
  // The ranking may have been read before it included this result.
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
