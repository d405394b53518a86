/*
 * Shows guests the newest messages of a public room by polling, and lets them page back. Timers
 * and callers start reads through the recovery object, whose outcome arrives in `receive`: that
 * merges the page, updates the view, removes what is too old and plans the next poll. The read
 * takes its position from the shared variable `before`, so this must be set before the recovery is
 * asked to read. Internal state lives in the closure, and the store gets a copy of what the page
 * needs.
 */
import { isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { or, type Reader, strictReader } from "@/core/reading";
import { createReadRecovery, type ReadOutcome } from "@/core/requests/readRecovery";
import { apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import { type ChatMessage, readLines } from "../chat/chatMessages";
import { mergeTranscript } from "../chat/transcript";

export interface PreviewView {
  /** Null if there are no recent messages. */
  lines: readonly ChatMessage[] | null;
  failed: boolean;
  /** Whether a "try again" button makes sense. */
  retryAvailable: boolean;
  hasOlder: boolean;
  loadingOlder: boolean;
  /** Incremented when the server switches to another room. */
  filling: number;
}

/** The public chat room for guests. It is polled, without a live channel. */
export interface Preview {
  view: Pick<Store<PreviewView>, "get" | "subscribe">;
  /** Whether the room is visible. */
  setActive(active: boolean): void;
  retry(): void;
  loadOlder(): void;
  close(): void;
}

export interface PreviewPage {
  /** The server's name of the room; null without one. */
  room: string | null;
  messages: readonly ChatMessage[];
  hasMore: boolean;
}

export const NEW_PREVIEW: PreviewView = {
  lines: null,
  failed: false,
  retryAvailable: true,
  hasOlder: false,
  loadingOlder: false,
  filling: 0,
};

/** Older data is no longer shown. */
export const SNAPSHOT_TTL_MS = 120_000;

const POLL_MS = 30_000;
const MAX_POLL_MS = 240_000;
const MAX_LINES = 250;

/**
 * The time is kept per line because pages that were loaded at different times expire at different
 * times.
 */
type StampedLine = ChatMessage & { readAt: number };

/** `available` returns whether requests make sense. */
export function openPreview(
  available: () => boolean,
  read = readPreview,
  clock: Clock = systemClock,
  recover = createReadRecovery<PreviewPage>,
): Preview {
  const view = createStore(NEW_PREVIEW);
  let lines: readonly StampedLine[] = [];
  let room: string | null = null;
  // Time of the last successful read of the newest page. The start value counts as expired, so a
  // failure before the first success shows no lines.
  let freshAt = Number.NEGATIVE_INFINITY;
  let hasMore = false;
  /** Older pages were loaded. */
  let goesBack = false;
  // The `seq` from which the next read goes back; null asks for the newest page.
  let before: number | null = null;
  let failures = 0;
  let pollMs = POLL_MS;
  let active = false;
  let cancelPoll = () => {};
  let cancelPrune = () => {};

  const recovery = recover({
    available: () => active && available(),
    read: () => read(room, before),
    receive(outcome) {
      // The position is taken and cleared at once, even after a failure, so that the next poll
      // asks for the newest page again.
      const olderThan = before;
      before = null;
      failures = outcome.ok ? 0 : failures + 1;
      pollMs = outcome.ok ? POLL_MS : pauseAfter(failures, outcome.retryAfter);
      if (outcome.ok) take(outcome.value, olderThan);
      patchStore(view, { failed: !outcome.ok, loadingOlder: false });
      prune();
      planPoll();
    },
    changed: ({ retryAvailable }) => patchStore(view, { retryAvailable }),
  });

  function poll(): void {
    recovery.retry();
    // Plans a further poll even if no outcome arrives. When one does, `receive` replaces this
    // timer, and the pause then depends on the result.
    planPoll();
  }

  function planPoll(): void {
    cancelPoll();
    if (active) cancelPoll = clock.after(pollMs, poll);
  }

  function take(page: PreviewPage, olderThan: number | null): void {
    const readAt = clock.now();
    const incoming = page.messages.map((line) => ({
      ...line,
      // Guests can't load the list of stickers, which would have the text.
      stickerLabel: line.stickerLabel ?? null,
      readAt,
    }));
    const sameRoom = page.room === room;
    if (olderThan !== null && sameRoom) {
      // An older page needs current lines to attach to. If these expired during the read, the page
      // is dropped. It also doesn't renew `freshAt`, so paging back can't keep an outdated room
      // visible.
      if (lines.length === 0 || readAt - freshAt >= SNAPSHOT_TTL_MS) return;
      lines = mergeTranscript(lines, incoming, MAX_LINES).lines;
      hasMore = page.hasMore;
      goesBack = true;
      return;
    }
    const first = incoming[0];
    const known = new Set(lines.map(({ id }) => id));
    // Older pages survive if the new page shares a message with them; otherwise there could be a
    // gap. Without `hasMore` the new page reaches back to the start by itself and simply replaces
    // them.
    const joins = goesBack && sameRoom && page.hasMore && incoming.some(({ id }) => known.has(id));
    if (joins && first) {
      // Lines from the new page's first `seq` on are taken from that page, with its time. With 3
      // to 6 loaded and 6 and 7 arriving, 3 to 5 are kept. `hasMore` stays as it was, because it
      // describes what comes before 3, not before 6.
      const older = lines.filter(({ seq }) => seq < first.seq);
      lines = mergeTranscript(older, incoming, MAX_LINES).lines;
    } else {
      lines = incoming;
      hasMore = page.hasMore;
      goesBack = false;
    }
    if (!sameRoom) patchStore(view, { filling: view.get().filling + 1 });
    room = page.room;
    freshAt = readAt;
  }

  /** Removes outdated messages, and sets a timer for the next ones. */
  function prune(): void {
    cancelPrune();
    const since = clock.now() - SNAPSHOT_TTL_MS;
    if (freshAt <= since) {
      lines = [];
      goesBack = false;
      patchStore(view, { lines: null, hasOlder: false });
      return;
    }
    const kept = lines.filter(({ readAt }) => readAt > since);
    if (kept.length < lines.length) {
      lines = kept;
      // The removed lines can be loaded again, so there is more to go back to.
      hasMore = true;
    }
    const hasOlder = hasMore && lines.length > 0 && lines.length < MAX_LINES;
    patchStore(view, { lines, hasOlder });
    // `freshAt` is included so that a timer is set even for a room without messages. For a line
    // read at 0 and a time of 30 seconds, `since` is -90 seconds and the timer runs for 90. The
    // delay is above zero because expired lines were removed before.
    const oldest = Math.min(freshAt, ...lines.map(({ readAt }) => readAt));
    cancelPrune = clock.after(oldest - since, prune);
  }

  return {
    view,
    setActive(next) {
      active = next;
      // The expiry timer keeps running, so a hidden room also loses its old messages.
      if (!active) return cancelPoll();
      // A read that stopped while the room was hidden would block the next one.
      recovery.resume();
      poll();
    },
    retry: recovery.retry,
    loadOlder() {
      const { retryAvailable, hasOlder } = view.get();
      const [first] = lines;
      if (!retryAvailable || !hasOlder || !first) return;
      before = first.seq;
      patchStore(view, { loadingOlder: true });
      recovery.retry();
    },
    close() {
      // Cleared first, because `planPoll` sets no timer while this is false.
      active = false;
      cancelPoll();
      cancelPrune();
      recovery.dispose();
    },
  };
}

/** Doubles with each failure, but is never shorter than the server's `retryAfter`. */
function pauseAfter(failures: number, retryAfter = 0): number {
  // The failures 1, 2 and 3 give 60, 120 and 240 seconds, which is the maximum. A `retryAfter` of
  // 100 gives 100.5 seconds and wins over the 60 of the first failure.
  return Math.max(Math.min(POLL_MS * 2 ** failures, MAX_POLL_MS), retryAfter * 1000 + 500);
}

export const readPreviewPage: Reader<PreviewPage | null> = strictReader(
  { messages: listOf(isAnything) },
  {
    // A numeric room becomes text, so that it can be compared with the previous one and sent back
    // in the query.
    room: (room) => (isNumber(room) ? `${room}` : or(isText, null)(room)),
    messages: readLines,
    hasMore: or(isFlag, false),
  },
);

async function readPreview(
  room: string | null,
  before: number | null,
): Promise<ReadOutcome<PreviewPage>> {
  const query = new URLSearchParams({ view: "room" });
  if (room !== null) query.set("room", room);
  if (before !== null) query.set("before", String(before));
  const path = `/chat/global/preview?${query}`;
  const { ok, status, data, retryAfter } = await apiRequest(path, { auth: false });
  // A successful response with an unreadable body counts as a failure and keeps its status.
  const page = ok ? readPreviewPage(data) : null;
  return page ? { ok: true, value: page } : { ok: false, status, retryAfter };
}
