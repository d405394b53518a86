import type { FeedbackSlot, Table } from "./table";

/** Empties the slot at once. */
export function clearFeedback(table: Table, slot: FeedbackSlot): void {
  clearTimeout(table.feedbackTimers.get(slot));
  table.feedbackTimers.delete(slot);
  table.feedbackDismissals.delete(slot);
  table.els[slot]?.replaceChildren();
}

/** Any press closes the lines that are shown: they have been seen. */
export function acknowledgeFeedback({ feedbackDismissals }: Table): void {
  for (const close of feedbackDismissals.values()) close();
}
