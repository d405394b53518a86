import { integer } from "@/core/checks";

/** Counts are in hundredths of a second, from 1 to this value. */
export const LAST_TICK = 700;
/** In each round, the balloon is safe for this time. */
export const SAFE_TICKS = 300;

export const isStopTick = integer(1, LAST_TICK);
