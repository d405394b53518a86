import type { ShotResult } from "../cue/shot";
import type { Strike } from "../cue/strike";
import type { BallPosition } from "../cue/tablePhysics";
import { openTableShots } from "../cue/tableShots";
import { poolTable } from "./poolTable";

/** The board and the rules must share this instance: see `TableShots`. */
export const poolShots = openTableShots(poolTable);

export function simulatePool(
  balls: readonly BallPosition[],
  strike: Strike,
): Omit<ShotResult, "firsts"> {
  const { firsts: _, ...result } = poolShots.play(balls, strike);
  return result;
}
