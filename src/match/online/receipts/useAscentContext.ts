import { useAscentBoard, useCurrentSeason } from "@/season/seasonReads";
import { type AscentContext, ascentContextOf } from "./ascentContext";
import type { AscentReceipt } from "./rewardRecords";

/** Requests the ranking only if the player's position on the mountain may have changed. */
export function useAscentContext(ascent: AscentReceipt | null): AscentContext {
  const hasMoved =
    ascent !== null && !ascent.onSummit && (ascent.deltaCm !== 0 || ascent.lossCm > 0);
  const board = useAscentBoard(hasMoved);
  const season = useCurrentSeason();
  return ascentContextOf(ascent, season.data?.mountain ?? null, board.data);
}
