import type { FeedbackIcon } from "../feedbackIcons";
import { clearFeedback } from "./feedbackSlots";
import { withLayers } from "./lateLayers";
import type { FeedbackSlot, Table } from "./table";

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
/** So long a line may wait for the code that shows it. */
const OUTLIVED_MS = 3600;

/** Shows one line in the slot for a while, in place of the one before. */
export function showFeedback(
  table: Table,
  ...line: [slot: FeedbackSlot, text: string, icon: FeedbackIcon, tone?: string, holdMs?: number]
): void {
  const [slot] = line;
  const { feedbackTimers } = table;
  clearFeedback(table, slot);
  // A line that was cleared, replaced or outlived before the layers came is no longer true.
  const waiting = setTimeout(() => clearFeedback(table, slot), OUTLIVED_MS);
  feedbackTimers.set(slot, waiting);
  withLayers(table, (layers) => {
    if (feedbackTimers.get(slot) === waiting) layers.showFeedback(table, ...line);
  });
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
  showFeedback(table, "toast", text, icon ?? known ?? "move", "danger", table.cfg.toastMs);
}

function withoutPrefixes(key: string, prefixes: readonly (string | undefined)[]): string {
  const prefix = prefixes.find((candidate) => candidate && key.startsWith(`${candidate}.`));
  return prefix ? key.slice(prefix.length + 1) : key;
}
