import { whole } from "@/core/checks";
/** A count runs in hundredths of a second, up to its last one. */
export const LAST_TICK = 700;
/** The balloon holds for so long in every round. */
export const SAFE_TICKS = 300;

/** Whether a count can have been stopped there. */
export const isStopTick = whole(1, LAST_TICK);
