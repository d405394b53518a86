import type { PlayerId } from "@/runtime/rules/state";
import { LAST_TICK } from "../count";

/** A count on this device, from its start until the table shows its stop. */
export interface Count {
  name: "counting";
  /** On the clock of `performance.now()`. */
  start: number;
  round: number;
  player: PlayerId;
  stop: number | null;
  /**
   * How long the stop is held back before it is sent, so that the time of sending reveals nothing.
   */
  heldMs: number | null;
  /**
   * The opponent sits beside this phone, so the balloon and the heartbeat go on as if the player
   * hadn't stopped.
   */
  isSecret: boolean;
  /** The end of the safe time has been announced. */
  isWarned: boolean;
}

/** Whether the count still seems to run, for everybody who can see and hear this device. */
export const seemsRunning = (count: Count | null): count is Count =>
  count !== null && (count.stop === null || count.isSecret);

const TICK_MS = 10;
export const COUNT_MS = LAST_TICK * TICK_MS;
/** Ignores the second tap of a double tap on Start. */
export const SOONEST_STOP = 30;

export const tickAt = (start: number, time: number) =>
  Math.min(LAST_TICK, Math.max(1, Math.floor((time - start) / TICK_MS)));

export const replayMs = (burst: number) => Math.round(560 + 0.85 * burst);
