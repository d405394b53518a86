import { afterPaint } from "@/core/defer/afterPaint";
import { type FeedbackIcon, feedbackIconSvg } from "../../feedbackIcons";
import { MOTION_TOKENS, milliseconds } from "../../tokens";
import type { Table } from "../table";
import type { FeedbackSlot } from "../tableState";

const HOLD_MS = milliseconds(MOTION_TOKENS.noticeHold);
const EXIT_MS = milliseconds(MOTION_TOKENS.noticeExit);
/** In a narrower space, a notice would have one word per line. */
const NARROWEST_ROOM_PX = 160;

/** Shows a notice for a moment. Its slot must be empty. */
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
  table.feedbackTimers.get(slot)?.();
  const flourish = table.el("div", {
    className: tone ? `qeb-flourish qeb-flourish--${tone}` : "qeb-flourish",
    // `speak` has already announced the text.
    attrs: { "data-feedback-icon": icon, "aria-hidden": true },
    children: [symbol(table, icon), table.el("span", { className: "qeb-feedback-text", text })],
  });
  const close = () => {
    if (flourish.dataset.state === "closed" || !flourish.isConnected) return;
    table.feedbackTimers.get(slot)?.();
    flourish.dataset.state = "closed";
    const cancel = table.later(EXIT_MS, () => {
      flourish.remove();
      table.feedbackTimers.delete(slot);
      table.feedbackDismissals.delete(slot);
    });
    table.feedbackTimers.set(slot, cancel);
  };
  table.feedbackDismissals.set(slot, close);
  place.append(flourish);
  // Hidden until after the next paint, because its layout could delay the start of an animation.
  flourish.hidden = true;
  table.later(afterPaint, () => {
    leaveBoardFree(table, slot, flourish);
    flourish.hidden = false;
  });
  table.feedbackTimers.set(slot, table.later(holdMs, close));
}

/** See `BaseGameModule.placeNotices`. */
export function placeNotices(table: Table, height: number | null, offsetPx = 0): void {
  const { board, fx } = table.els;
  if (!board || !fx) return;
  // After a paint, measuring doesn't force a layout.
  table.later(afterPaint, () => {
    const above = board.getBoundingClientRect().top - fx.getBoundingClientRect().top;
    const top = Math.round(above + (height ?? 0) * board.offsetHeight + offsetPx);
    fx.style.setProperty("--qeb-notice-top", height === null ? "" : `${Math.max(0, top)}px`);
  });
}

/** Moves a notice from the board to the free space of the screen, or to the dock after the game. */
function leaveBoardFree(table: Table, slot: FeedbackSlot, flourish: HTMLElement): void {
  const { host, els, state, feedbackDismissals } = table;
  if (!host || !flourish.isConnected) return;
  const isOver = Boolean(state && table.presentation?.().outcome(state));
  const free = isOver ? els.hud?.parentElement : host.noticeRoom?.();
  const room = free?.getBoundingClientRect();
  const place = els[slot]!.getBoundingClientRect();
  if (!room || room.width < NARROWEST_ROOM_PX) return;
  flourish.classList.add("qeb-flourish--aside");
  flourish.style.left = `${room.left - place.left}px`;
  flourish.style.top = `${room.top - place.top}px`;
  flourish.style.width = `${room.width}px`;
  flourish.style.minHeight = `${room.height}px`;
  // Both slots share that space, so the newer notice replaces the other one.
  for (const [other, close] of feedbackDismissals) {
    if (other === slot) return;
    close();
  }
}

/** The pictogram, which the host's picture replaces once it has loaded. */
function symbol(table: Table, icon: FeedbackIcon): HTMLElement {
  const holder = table.el("span", {
    className: "qeb-feedback-symbol",
    html: feedbackIconSvg(icon),
  });
  const source = table.host?.feedbackArtwork?.(icon);
  if (!source) return holder;
  const pictogram = holder.firstElementChild as SVGElement;
  const art = table.el("img", {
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
