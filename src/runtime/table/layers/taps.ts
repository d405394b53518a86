import type { Table } from "../table";
import { hasPlayedOn } from "../turns";
import { isNear } from "./secondTap";
import { describePressed, hitsNewButton, readableButtons } from "./seenButtons";

/**
 * Until this long after a move, a second press at the same place is meant for the button that was
 * there at the first press.
 */
const REPEAT_MS = 600;

/** Remembers the press, because it may lead to a move. Any press on the table closes its notices. */
export function notePress(
  table: Table,
  { clientX, clientY, timeStamp, target }: PointerEvent,
): void {
  const button = (target as Element).closest?.("button") ?? null;
  const press = { x: clientX, y: clientY, at: timeStamp };
  const { lastPress, sentBy } = table;
  const repeated = isNear(lastPress, press) ? lastPress : null;
  const first = isNear(sentBy, press, REPEAT_MS) ? sentBy : repeated;
  const shown = readableButtons(table, timeStamp, button);
  // Later changes can be due to this press, so the next one isn't compared with older buttons.
  table.redraws = [];
  const isGone = first?.button != null && !shown.has(first.button);
  const seen = isGone ? new Set<string>() : (first?.shown ?? shown);
  table.lastPress = { ...press, shown, seen, button: describePressed(table, target as Element) };
  if (!table.root?.contains(target as Element)) {
    // The press may have closed something that covered the board. If it was half of a double tap, the
    // other half must not become a move.
    table.sentBy = table.lastPress;
    return;
  }
  // An ignored button neither looks pressed nor vibrates.
  button?.toggleAttribute("data-ignored", hitsNewButton(table, button));
  if (button?.matches(':disabled, [aria-disabled="true"]')) showDelay(table);
  for (const close of table.feedbackDismissals.values()) close();
}

/** Tells the player at once that a tap has no effect because a move is still being sent. */
export function showDelay(table: Table): void {
  const { pending, isDelayed, sentBy, lastPress } = table;
  const isDoubleTap = sentBy !== lastPress && isNear(sentBy, lastPress);
  if (!pending || isDelayed || isDoubleTap) return;
  table.isLate = true;
  table.repaint();
}

/** Closes an error message above the board as soon as it is no longer true. */
export function endOutdatedLine(table: Table): void {
  const { state, els, host } = table;
  const isOnTurn = state != null && state.turn !== null && table.controls(state.turn);
  const isOutdated = {
    "errors.not_your_turn": isOnTurn && !table.isMoving(),
    "errors.unconfirmed": hasPlayedOn(table),
  };
  const shown = els.toast?.textContent;
  if (Object.entries(isOutdated).some(([key, isSo]) => isSo && shown === host?.t(key))) {
    table.feedbackDismissals.get("toast")?.();
  }
}

/**
 * True if the last press is the second half of a double tap whose first half was a move. The second
 * half must not become another move, neither of this player nor of the next one.
 */
export function endsDoubleTap({ lastPress, sentBy, playedFrom, state }: Table): boolean {
  return sentBy !== lastPress && playedFrom !== state && isNear(sentBy, lastPress);
}
