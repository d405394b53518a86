import { isAnything, isFlag, isNumber, isText, listOf } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { or, type Reader, strictReader } from "@/core/reading";
import { createReadRecovery, type ReadOutcome } from "@/core/requests/readRecovery";
import { apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import { type ChatMessage, readLines } from "../chat/chatMessages";
import { mergeTranscript } from "../chat/transcript";

export interface PreviewView {
  /** Null while there is nothing that is new enough. */
  lines: readonly ChatMessage[] | null;
  failed: boolean;
  /** Pressing "try again" would do something. */
  retryAvailable: boolean;
  hasOlder: boolean;
  loadingOlder: boolean;
  /** Rises whenever the server shows another room. */
  filling: number;
}

/** What visitors see of the room in which everybody talks. It is read now and then, never heard. */
export interface Preview {
  view: Pick<Store<PreviewView>, "get" | "subscribe">;
  /** Whether anybody looks. */
  setActive(active: boolean): void;
  retry(): void;
  loadOlder(): void;
  close(): void;
}

export interface PreviewPage {
  /** Names the room to the server; null while there is none. */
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

/** Whatever was read longer ago no longer counts as what is being said. */
export const SNAPSHOT_TTL_MS = 120_000;

const POLL_MS = 30_000;
const LONGEST_POLL_MS = 240_000;
const MOST_LINES = 250;

type StampedLine = ChatMessage & { readAt: number };

/** `available`: reading makes sense. */
export function openPreview(
  available: () => boolean,
  read = readPreview,
  clock: Clock = systemClock,
  recover = createReadRecovery<PreviewPage>,
): Preview {
  const view = createStore(NEW_PREVIEW);
  let lines: readonly StampedLine[] = [];
  let room: string | null = null;
  let freshAt = Number.NEGATIVE_INFINITY;
  let hasMore = false;
  /** Older pages were read too. */
  let goesBack = false;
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
      const asked = before;
      before = null;
      failures = outcome.ok ? 0 : failures + 1;
      pollMs = outcome.ok ? POLL_MS : pauseAfter(failures, outcome.retryAfter);
      if (outcome.ok) take(outcome.value, asked);
      patchStore(view, { failed: !outcome.ok, loadingOlder: false });
      prune();
      planPoll();
    },
    changed: ({ retryAvailable }) => patchStore(view, { retryAvailable }),
  });

  function poll(): void {
    recovery.retry();
    planPoll();
  }

  function planPoll(): void {
    cancelPoll();
    if (active) cancelPoll = clock.after(pollMs, poll);
  }

  function take(page: PreviewPage, asked: number | null): void {
    const readAt = clock.now();
    const incoming = page.messages.map((line) => ({
      ...line,
      // Visitors cannot read the list of stickers, which would have the name.
      stickerLabel: line.stickerLabel ?? null,
      readAt,
    }));
    const sameRoom = page.room === room;
    if (asked !== null && sameRoom) {
      if (lines.length === 0 || readAt - freshAt >= SNAPSHOT_TTL_MS) return;
      lines = mergeTranscript(lines, incoming, MOST_LINES).lines;
      hasMore = page.hasMore;
      goesBack = true;
      return;
    }
    const first = incoming[0];
    const known = new Set(lines.map(({ id }) => id));
    const joins = goesBack && sameRoom && page.hasMore && incoming.some(({ id }) => known.has(id));
    if (joins && first) {
      const older = lines.filter(({ seq }) => seq < first.seq);
      lines = mergeTranscript(older, incoming, MOST_LINES).lines;
    } else {
      lines = incoming;
      hasMore = page.hasMore;
      goesBack = false;
    }
    if (!sameRoom) patchStore(view, { filling: view.get().filling + 1 });
    room = page.room;
    freshAt = readAt;
  }

  /** Lets go of what has become old, and comes back when more has. */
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
      hasMore = true;
    }
    const hasOlder = hasMore && lines.length > 0 && lines.length < MOST_LINES;
    patchStore(view, { lines, hasOlder });
    const oldest = Math.min(freshAt, ...lines.map(({ readAt }) => readAt));
    cancelPrune = clock.after(oldest - since, prune);
  }

  return {
    view,
    setActive(next) {
      active = next;
      if (active) poll();
      else cancelPoll();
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
      active = false;
      cancelPoll();
      cancelPrune();
      recovery.dispose();
    },
  };
}

/** Each failure in a row doubles it; what the server asks for counts in any case. */
function pauseAfter(failures: number, retryAfter = 0): number {
  return Math.max(Math.min(POLL_MS * 2 ** failures, LONGEST_POLL_MS), retryAfter * 1000 + 500);
}

export const readPreviewPage: Reader<PreviewPage | null> = strictReader(
  { messages: listOf(isAnything) },
  {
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
  const page = ok ? readPreviewPage(data) : null;
  return page ? { ok: true, value: page } : { ok: false, status, retryAfter };
}
