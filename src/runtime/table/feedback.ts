import type { StateMeta } from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { withLayers } from "./layers";
import { speak } from "./speech";
import type { Table } from "./table";
import type { FeedbackSlot } from "./tableState";

/** Errors that say how things stand; every other one is a slip of the player. */
const KNOWN_ERRORS: Record<string, FeedbackIcon> = {
  "errors.game_over": "finish",
  "errors.not_in_match": "watch",
  "errors.not_your_turn": "turn",
  "errors.unconfirmed": "network",
  "ui.resignSure": "flag",
};
/** The slip at which the play tip may be offered again. */
export const RETRY_AFTER_ERRORS = 2;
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
export function showError(table: Table, key: string, icon?: FeedbackIcon): void {
  const { host } = table;
  if (!host) return;
  const bare = withoutPrefixes(key, [table.cfg.errorKeyPrefix, host.match.gameId]);
  const known = KNOWN_ERRORS[bare];
  if (!known) {
    table.inputErrors += 1;
    if (table.inputErrors === RETRY_AFTER_ERRORS) host.refreshPresentation();
  }
  const text = host.t(bare);
  // The same slip is told of again.
  table.spoken = table.spoken.filter((line) => line.text !== text);
  showFeedback(table, "toast", text, icon ?? known ?? "move", "danger", table.cfg.toastMs);
}

function withoutPrefixes(key: string, prefixes: readonly (string | undefined)[]): string {
  const prefix = prefixes.find((candidate) => candidate && key.startsWith(`${candidate}.`));
  return prefix ? key.slice(prefix.length + 1) : key;
}
