import { type FeedbackIcon, feedbackIconSvg } from "../feedbackIcons";
import { MOTION_TOKENS, milliseconds } from "../tokens";
import { el } from "./elements";
import type { FeedbackSlot, Table } from "./table";

const HOLD_MS = milliseconds(MOTION_TOKENS.noticeHold);
const EXIT_MS = milliseconds(MOTION_TOKENS.noticeExit);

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

/** Shows one line in the slot for a while, in place of the one before. */
export function showFeedback(
  table: Table,
  slot: FeedbackSlot,
  text: string,
  icon: FeedbackIcon,
  tone?: string,
  holdMs = HOLD_MS,
): void {
  const place = table.els[slot];
  if (!place) return;
  clearFeedback(table, slot);
  const flourish = el(table, "div", {
    className: tone ? `qeb-flourish qeb-flourish--${tone}` : "qeb-flourish",
    attrs: { "data-feedback-icon": icon },
    children: [symbol(table, icon), el(table, "span", { className: "qeb-feedback-text", text })],
  });
  const close = () => {
    if (flourish.dataset.state === "closed" || !flourish.isConnected) return;
    clearTimeout(table.feedbackTimers.get(slot));
    flourish.dataset.state = "closed";
    table.feedbackTimers.set(
      slot,
      setTimeout(() => {
        flourish.remove();
        table.feedbackTimers.delete(slot);
        table.feedbackDismissals.delete(slot);
      }, EXIT_MS),
    );
  };
  table.feedbackDismissals.set(slot, close);
  place.append(flourish);
  table.feedbackTimers.set(slot, setTimeout(close, holdMs));
}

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

/** The pictogram, and over it the host's picture of the same thing once that has loaded. */
function symbol(table: Table, icon: FeedbackIcon): HTMLElement {
  const holder = el(table, "span", {
    className: "qeb-feedback-symbol",
    html: feedbackIconSvg(icon),
  });
  const source = table.host?.feedbackArtwork?.(icon);
  if (!source) return holder;
  const pictogram = holder.firstElementChild as SVGElement;
  const art = el(table, "img", {
    className: "qeb-feedback-art",
    attrs: { alt: "", draggable: "false", decoding: "async", width: 32, height: 32 },
  });
  art.addEventListener("load", () => {
    pictogram.style.visibility = "hidden";
  });
  art.addEventListener("error", () => {
    pictogram.style.visibility = "";
    art.remove();
  });
  art.src = source;
  holder.append(art);
  return holder;
}
