import type { StateMeta } from "@/runtime/contract";
import type { StatePush } from "./records";

const MS = 1000;

/** The end of the turn on this device's clock. */
export function snapshotLocalDeadline(
  { deadline, serverTimeMs }: Pick<StatePush, "deadline" | "serverTimeMs">,
  now: number,
): number | null {
  if (deadline === null || deadline === undefined) return null;
  return deadline * MS - ((serverTimeMs ?? now) - now);
}

/** The same for a state that the feed has handed on. */
export function metaLocalDeadline({ deadline, clockOffsetMs = 0 }: StateMeta): number | null {
  return deadline === null ? null : deadline - clockOffsetMs;
}
