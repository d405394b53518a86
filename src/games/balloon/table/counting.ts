import type { PlayerId } from "@/runtime/rules/state";
import { LAST_TICK } from "../count";

/** A count at this phone, from its start until the table shows its stop. */
export interface Count {
  name: "counting";
  /** On the page's own clock. */
  start: number;
  round: number;
  player: PlayerId;
  stop: number | null;
  /** The stop waits so long before it is sent, that its moment tells nothing. */
  heldMs: number | null;
  /** The rival sits beside this phone: balloon and heart go on as if nobody had stopped. */
  isSecret: boolean;
  /** The safe seconds are over, and that was said. */
  isWarned: boolean;
}

/** For all who can see and hear this phone, the count still runs. */
export const goesOn = (count: Count | null): count is Count =>
  count !== null && (count.stop === null || count.isSecret);

const TICK_MS = 10;
export const COUNT_MS = LAST_TICK * TICK_MS;
/** A second tap on Start is no stop. */
export const SOONEST_STOP = 30;

export const tickAt = (start: number, time: number) =>
  Math.min(LAST_TICK, Math.max(1, Math.floor((time - start) / TICK_MS)));

/** How long a round is shown again, up to its burst. */
export const replayMs = (burst: number) => Math.round(560 + 0.85 * burst);
