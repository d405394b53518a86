import type { StateMeta } from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { withLayers } from "./layers";
import { speak } from "./speech";
import type { Table } from "./table";
import type { FeedbackSlot } from "./tableState";

/** A line that waited longer for the code that shows it is no longer true. */
const OUTLIVED_MS = 3600;

/** Shows one line in the slot for a while, in place of the one before. */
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

/** Says whose turn ran out and was played without them; `isTold`: the game has just said something. */
export function tellMissedTurns(
  table: Table,
  counts: StateMeta["missedTurns"],
  isTold: boolean,
): void {
  const { missedTurns: before } = table;
  if (!counts) return;
  table.missedTurns = counts;
  if (Object.keys(counts).length === 0) return;
  withLayers(table, ({ missedTurnLine }) => {
    const line = missedTurnLine(table, counts, before, isTold);
    if (line) showFeedback(table, "toast", ...line);
  });
}

/** Empties the slot at once. */
export function clearFeedback(table: Table, slot: FeedbackSlot): void {
  table.feedbackTimers.get(slot)?.();
  table.feedbackTimers.delete(slot);
  table.feedbackDismissals.delete(slot);
  table.els[slot]?.replaceChildren();
}

/** Empties both slots: a game that ends has the last word. */
export function clearAllFeedback(table: Table): void {
  clearFeedback(table, "toast");
  clearFeedback(table, "fx");
}

/** Any press closes the lines that are shown: they have been seen. */
export function acknowledgeFeedback({ feedbackDismissals }: Table): void {
  for (const close of feedbackDismissals.values()) close();
}

/** Shows the text of a rules error, or of anything else that went wrong. */
export function showError(table: Table, ...error: [key: string, icon?: FeedbackIcon]): void {
  const wentWrongAt = performance.now();
  withLayers(table, ({ errorLine }) => {
    const isNews = performance.now() - wentWrongAt < OUTLIVED_MS;
    if (isNews) showFeedback(table, "toast", ...errorLine(table, ...error));
  });
}
