import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { Tone } from "@/ui/foundations/tones";
import type { IconName } from "@/ui/icons/iconRegistry";

/** What can be done about a message; its toast leaves with the press. */
export interface ToastAction {
  /** Translation key. */
  labelKey: string;
  onPress(): void;
}

/** A short message to the player; either a translation key or a ready text. */
export interface ToastItem {
  messageKey?: string;
  message?: string;
  icon?: IconName;
  /** Translation key of the caption; without one the tone has its own. */
  titleKey?: string;
  artwork?: ArtworkKey;
  tone?: Tone;
  /** Milliseconds on screen. */
  duration?: number;
  action?: ToastAction;
  /** Belongs to what the player sees right now: it goes before what is shown or waits. */
  urgent?: boolean;
  /** Once this fires, the message is not true any more: it leaves, shown or not. */
  until?: AbortSignal;
}

export interface QueuedToast extends ToastItem {
  id: number;
}

/** The first item is on screen, the others wait. */
export interface ToastQueue {
  items: readonly QueuedToast[];
  nextId: number;
}

export const EMPTY_QUEUE: ToastQueue = { items: [], nextId: 0 };

const SHOWN_MS = 3600;
const DANGER_SHOWN_MS = 6000;

/** Adds a toast, most often at the end, unless the same one is already shown or waiting. */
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

/** Ends the shown toast. */
export function advanceQueue(queue: ToastQueue): ToastQueue {
  return { ...queue, items: queue.items.slice(1) };
}

/**
 * How long a toast stays before it leaves by itself. One that stays for long, so that it can be acted
 * on, does not hold up what others answer to a press.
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
