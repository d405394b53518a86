import type { StateMeta } from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { withLayers } from "./layers";
import { speak } from "./speech";
import type { Table } from "./table";
import type { FeedbackSlot } from "./tableState";

/** A notice is outdated if the code that shows it takes longer to load. */
const OUTLIVED_MS = 3600;

/** Shows a notice for a moment, in place of the previous one in this slot. */
export function showFeedback(
  table: Table,
  ...line: [slot: FeedbackSlot, text: string, icon: FeedbackIcon, tone?: string, holdMs?: number]
): void {
  const [slot, text] = line;
  const { feedbackTimers } = table;
  clearFeedback(table, slot);
  speak(table, text);
  const waiting = table.later(OUTLIVED_MS, () => clearFeedback(table, slot));
  feedbackTimers.set(slot, waiting);
  withLayers(table, (layers) => {
    if (feedbackTimers.get(slot) === waiting) layers.showFeedback(table, ...line);
  });
}

/**
 * Tells the player whose turn was missed. `hasNotice` is true if the game has just shown a notice
 * itself.
 */
export function showMissedTurns(
  table: Table,
  counts: StateMeta["missedTurns"],
  hasNotice: boolean,
): void {
  const { missedTurns: before } = table;
  if (!counts) return;
  table.missedTurns = counts;
  if (Object.keys(counts).length === 0) return;
  withLayers(table, ({ missedTurnLine }) => {
    const line = missedTurnLine(table, counts, before, hasNotice);
    if (line) showFeedback(table, "toast", ...line);
  });
}

export function clearFeedback(table: Table, slot: FeedbackSlot): void {
  table.feedbackTimers.get(slot)?.();
  table.feedbackTimers.delete(slot);
  table.feedbackDismissals.delete(slot);
  table.els[slot]?.replaceChildren();
}

/** Called at the end of a game, so that no older notice covers its last one. */
export function clearAllFeedback(table: Table): void {
  clearFeedback(table, "toast");
  clearFeedback(table, "fx");
}

/** Shows the text of a rules error or of another problem. */
export function showError(table: Table, ...error: [key: string, icon?: FeedbackIcon]): void {
  const wentWrongAt = performance.now();
  withLayers(table, ({ errorLine }) => {
    const isNews = performance.now() - wentWrongAt < OUTLIVED_MS;
    if (isNews) showFeedback(table, "toast", ...errorLine(table, ...error));
  });
}
