import type { PlayerId } from "../rules/state";
import type { Table } from "./table";
import type { Press } from "./tableState";

/** A second press so soon and so near is the second half of a double tap. */
const DOUBLE_TAP_MS = 400;
const DOUBLE_TAP_PX = 24;

/** Remembers where the finger went down; it may become a move. */
export function notePress(table: Table, { clientX, clientY, timeStamp }: PointerEvent): void {
  table.lastPress = { x: clientX, y: clientY, at: timeStamp };
}

/**
 * The first tap of a double tap has been played, and the turn has passed on: the second one is
 * neither the next player's move nor an attempt off turn.
 */
export function endsDoubleTap({ lastPress, sentBy }: Table, turn: PlayerId | null): boolean {
  if (!lastPress || !sentBy || sentBy.press === lastPress || sentBy.turn === turn) return false;
  return isNear(sentBy.press, lastPress);
}

function isNear(first: Press, second: Press): boolean {
  const distance = Math.hypot(second.x - first.x, second.y - first.y);
  return second.at - first.at < DOUBLE_TAP_MS && distance < DOUBLE_TAP_PX;
}
