import { afterPaint } from "@/core/defer/afterPaint";
import type { PlayTip, StateMeta, TextOptions } from "../contract";
import type { FeedbackIcon } from "../feedbackIcons";
import { withLayers } from "./layers";
import { gameLayerOpen } from "./overlays";
import { speak } from "./speech";
import type { FeedbackSlot, Table } from "./table";
import { spectating } from "./turns";

/** Errors that say how things stand; every other one is a slip of the player. */
const KNOWN_ERRORS: Record<string, FeedbackIcon> = {
  "errors.game_over": "finish",
  "errors.not_in_match": "watch",
  "errors.not_your_turn": "turn",
  "errors.unconfirmed": "network",
  "ui.resignSure": "flag",
};
/** The slip at which the play tip may be offered again. */
const RETRY_AFTER_ERRORS = 2;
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
  const waiting = setTimeout(() => clearFeedback(table, slot), OUTLIVED_MS);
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
  clearTimeout(table.feedbackTimers.get(slot));
  table.feedbackTimers.delete(slot);
  table.feedbackDismissals.delete(slot);
  table.els[slot]?.replaceChildren();
}

/** Empties both slots: a game that ends has the last word. */
export function clearAllFeedback(table: Table): void {
  clearFeedback(table, "toast");
  clearFeedback(table, "fx");
}

/**
 * Where notices begin from now on: at this part of the board's height, so many pixels further down.
 * Null gives them their usual place back.
 */
export function placeNotices(
  { els: { board, fx } }: Table,
  height: number | null,
  offsetPx = 0,
): void {
  if (!board || !fx) return;
  // By then the browser has laid out the page anyway.
  afterPaint(() => {
    const above = board.getBoundingClientRect().top - fx.getBoundingClientRect().top;
    const top = Math.round(above + (height ?? 0) * board.offsetHeight + offsetPx);
    fx.style.setProperty("--qeb-notice-top", height === null ? "" : `${Math.max(0, top)}px`);
  });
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

/** The tip of that id, when one may be shown now. */
export function playTip(table: Table, id: string, options?: TextOptions): PlayTip | null {
  const { host } = table;
  if (!host || table.pending || spectating(table) || host.match.withdrawn) return null;
  if (gameLayerOpen(table)) return null;
  const text = (part: string) => host.t(`ui.guidance.${id}.${part}`, options);
  const retry = table.inputErrors >= RETRY_AFTER_ERRORS;
  return { id, retry, short: text("short"), detail: text("detail") };
}
