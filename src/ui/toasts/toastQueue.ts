import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/iconRegistry";

/** A button in a toast. Pressing it also closes the toast. */
export interface ToastAction {
  /** Translation key. */
  labelKey: string;
  onPress(): void;
}

/** The message is either a translation key or a text. */
export interface ToastItem {
  messageKey?: string;
  message?: string;
  icon?: IconName;
  /** Translation key of the title. The default depends on the tone. */
  titleKey?: string;
  artwork?: ArtworkKey;
  tone?: Tone;
  /** Milliseconds. */
  duration?: number;
  action?: ToastAction;
  /** Shown immediately, before the current toast and all waiting ones. */
  urgent?: boolean;
  /** Removes the toast, shown or waiting, when it is no longer true. */
  until?: AbortSignal;
}

export interface QueuedToast extends ToastItem {
  id: number;
}

/** The first item is shown, the others wait. */
export interface ToastQueue {
  items: readonly QueuedToast[];
  nextId: number;
}

export const EMPTY_QUEUE: ToastQueue = { items: [], nextId: 0 };

const SHOWN_MS = 3600;
const DANGER_SHOWN_MS = 6000;

/** Adds a toast, unless the same one is already shown or waiting. */
export function enqueueToast(queue: ToastQueue, item: ToastItem): ToastQueue {
  if (queue.items.some((queued) => saysTheSame(queued, item))) return queue;
  const added = { ...item, id: queue.nextId };
  return {
    items: item.urgent ? [added, ...queue.items] : [...queue.items, added],
    nextId: queue.nextId + 1,
  };
}

export function withdrawToasts(queue: ToastQueue, until: AbortSignal): ToastQueue {
  return { ...queue, items: queue.items.filter((item) => item.until !== until) };
}

/** Removes the current toast. */
export function advanceQueue(queue: ToastQueue): ToastQueue {
  return { ...queue, items: queue.items.slice(1) };
}

/**
 * How long a toast is shown. A toast with a long duration, for example one with a button, is
 * shortened if others are waiting.
 */
export function shownMs({ duration, tone }: ToastItem, othersWait = false): number {
  const usual = tone === "danger" ? DANGER_SHOWN_MS : SHOWN_MS;
  return othersWait ? Math.min(duration ?? usual, usual) : (duration ?? usual);
}

function saysTheSame(one: ToastItem, other: ToastItem): boolean {
  return (
    (one.messageKey ?? one.message) === (other.messageKey ?? other.message) &&
    one.icon === other.icon &&
    one.titleKey === other.titleKey &&
    one.artwork === other.artwork
  );
}
