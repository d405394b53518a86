import type { Table } from "./table";
import type { Press } from "./tableState";

/** A second press so soon and so near is the second half of a double tap. */
const DOUBLE_TAP_MS = 400;
const DOUBLE_TAP_PX = 24;

/** Remembers where the finger went down; it may become a move. */
export function notePress(
  table: Table,
  { clientX, clientY, timeStamp, target }: PointerEvent,
): void {
  const label = (target as Element).closest?.("button")?.textContent;
  table.lastPress = { x: clientX, y: clientY, at: timeStamp, label };
}

/**
 * The first tap of a double tap has been played: the second one is neither the next player's move nor
 * the same player's next one.
 */
export function endsDoubleTap({ lastPress, sentBy, playedFrom, state }: Table): boolean {
  const isPlayed = sentBy !== lastPress && playedFrom !== state;
  return isPlayed && sentBy !== null && lastPress !== null && isNear(sentBy, lastPress);
}

/** The button under the finger has changed since the first tap of a double tap, or has taken its place. */
export function hitsNewButton(table: Table): boolean {
  return endsDoubleTap(table) && table.sentBy?.label !== table.lastPress?.label;
}

function isNear(first: Press, second: Press): boolean {
  const distance = Math.hypot(second.x - first.x, second.y - first.y);
  return second.at - first.at < DOUBLE_TAP_MS && distance < DOUBLE_TAP_PX;
}
