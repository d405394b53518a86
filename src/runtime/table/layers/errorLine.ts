import type { FeedbackIcon } from "../../feedbackIcons";
import type { Table } from "../table";
import { RETRY_AFTER_ERRORS } from "../tableState";

/** Errors that only describe the situation. All others count as mistakes of the player. */
const KNOWN_ERRORS: Record<string, FeedbackIcon> = {
  "errors.game_over": "finish",
  "errors.not_in_match": "watch",
  "errors.not_your_turn": "turn",
  "errors.unconfirmed": "network",
  "ui.resignSure": "flag",
};

/** The notice for a rules error or another problem. Counts the player's mistakes. */
export function errorLine(
  table: Table,
  key: string,
  icon?: FeedbackIcon,
): [text: string, icon: FeedbackIcon, tone: string, holdMs: number | undefined] {
  const host = table.host!;
  const bare = withoutPrefixes(key, [table.cfg.errorKeyPrefix, host.match.gameId]);
  const known = KNOWN_ERRORS[bare];
  if (!known) {
    table.inputErrors += 1;
    if (table.inputErrors === RETRY_AFTER_ERRORS) host.refreshPresentation();
  }
  const text = host.t(bare);
  // Lets a repeated mistake be announced again.
  table.spoken = table.spoken.filter((line) => line.text !== text);
  return [text, icon ?? known ?? "move", "danger", table.cfg.toastMs];
}

function withoutPrefixes(key: string, prefixes: readonly (string | undefined)[]): string {
  const prefix = prefixes.find((candidate) => candidate && key.startsWith(`${candidate}.`));
  return prefix ? key.slice(prefix.length + 1) : key;
}
