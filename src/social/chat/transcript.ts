import { createStore, type Store } from "@/core/store";

/** `seq` is the server's number; it increases with time. */
export interface TranscriptLine {
  id: string | number;
  seq: number;
}

export interface MergedTranscript<Line> {
  /** The same array as before if nothing has changed. */
  lines: readonly Line[];
  /** New messages in order of arrival. */
  added: readonly Line[];
  /** Number of old messages that were removed. */
  trimmed: number;
}

/** The messages of one room. Old ones are removed, except those being read. */
export interface Transcript<Line extends TranscriptLine>
  extends Pick<Store<readonly Line[]>, "get" | "subscribe"> {
  /** Adds messages and returns the new ones. For `update`, see `mergeTranscript`. */
  merge(
    incoming: readonly Line[],
    update?: (current: Line, incoming: Line) => Line,
  ): readonly Line[];
  /**
   * Adds the newest page. If it doesn't connect to the existing messages, these are removed,
   * because otherwise the gap could never be filled. They can be loaded again.
   */
  mergeNewest(
    page: readonly Line[],
    hasOlder: boolean,
    update?: (current: Line, incoming: Line) => Line,
  ): readonly Line[];
  /**
   * Call this before requesting older messages. The returned function tells whether they still
   * connect to the existing ones, of which the oldest may have been removed meanwhile.
   */
  watchOldest(): () => boolean;
  /** Adds older messages requested by the reader. */
  prepend(older: readonly Line[]): void;
  replace(lines: readonly Line[]): void;
  retain(keep: (line: Line) => boolean): void;
  /**
   * Whether the reader is at the end. If not, `readAt` returns the message being read; see
   * `useFollowTail`.
   */
  setFollowing(following: boolean, readAt?: () => string | null): void;
}

const FOLLOWING_CAP = 250;
const READING_BACK_CAP = 500;

/**
 * `onTrim` is called when old messages were removed, so that the room can offer to load them again.
 */
export function createTranscript<Line extends TranscriptLine>(
  onTrim: () => void = () => {},
): Transcript<Line> {
  const held = createStore<readonly Line[]>([]);
  /** Returns the message being read; null while the reader is at the end. */
  let readingAt: (() => string | null) | null = null;
  let readingCap = READING_BACK_CAP;
  /** Incremented when the oldest messages, or all of them, were removed. */
  let trims = 0;

  function take({ lines, added, trimmed }: MergedTranscript<Line>): readonly Line[] {
    held.set(lines);
    if (trimmed > 0) {
      trims += 1;
      onTrim();
    }
    return added;
  }

  function capWith(coming: number): number {
    if (!readingAt) return FOLLOWING_CAP;
    const place = readingAt();
    const before = held.get().findIndex(({ id }) => String(id) === place);
    const read = before < 0 ? 0 : held.get().length - before;
    return Math.max(readingCap, read + coming);
  }

  const merge: Transcript<Line>["merge"] = (incoming, update) =>
    take(mergeTranscript(held.get(), incoming, capWith(incoming.length), update));

  return {
    get: held.get,
    subscribe: held.subscribe,
    merge,
    mergeNewest(page, hasOlder, update) {
      const [first] = page;
      const lines = held.get();
      if (first && hasOlder && !lines.some(({ id }) => id === first.id)) {
        const joined = lines.filter((line) => seqOf(line) >= first.seq);
        if (joined.length < lines.length) take({ lines: joined, added: [], trimmed: 1 });
      }
      return merge(page, update);
    },
    watchOldest() {
      const before = trims;
      return () => trims === before;
    },
    prepend(older) {
      take(mergeTranscript(held.get(), older));
      readingCap = Math.max(readingCap, held.get().length);
    },
    replace(lines) {
      trims += 1;
      take(mergeTranscript<Line>([], lines, capWith(0)));
    },
    retain(keep) {
      const kept = held.get().filter(keep);
      if (kept.length < held.get().length) held.set(kept);
    },
    setFollowing(following, readAt = () => null) {
      readingAt = following ? null : readAt;
      if (!following) return;
      readingCap = READING_BACK_CAP;
      take(mergeTranscript(held.get(), [], FOLLOWING_CAP));
    },
  };
}

/**
 * Merges messages from history and live channel in the right order. If a message arrives again,
 * `update` returns the version to keep; it must return the existing object if nothing has changed.
 */
export function mergeTranscript<Line extends TranscriptLine>(
  lines: readonly Line[],
  incoming: readonly Line[],
  cap = Number.POSITIVE_INFINITY,
  update?: (current: Line, incoming: Line) => Line,
): MergedTranscript<Line> {
  const held = update ? updateHeld(lines, incoming, update) : lines;
  const known = new Set(held.map(({ id }) => id));
  // If the list is full, messages older than all of it are ignored.
  const oldest = held.length < cap ? Number.NEGATIVE_INFINITY : held[0]!.seq;
  const added = incoming.filter((line) => {
    const isNew = !known.has(line.id) && seqOf(line) >= oldest;
    known.add(line.id);
    return isNew;
  });
  if (added.length === 0 && held.length <= cap) return { lines: held, added, trimmed: 0 };

  const merged = [...held];
  for (const line of added) merged.splice(placeOf(merged, line), 0, line);
  const trimmed = Math.max(0, merged.length - cap);
  return { lines: merged.slice(trimmed), added, trimmed };
}

function updateHeld<Line extends TranscriptLine>(
  lines: readonly Line[],
  incoming: readonly Line[],
  update: (current: Line, incoming: Line) => Line,
): readonly Line[] {
  const again = new Map(incoming.map((line) => [line.id, line]));
  let changed = false;
  const updated = lines.map((line) => {
    const next = again.get(line.id);
    const kept = next ? update(line, next) : line;
    changed ||= kept !== line;
    return kept;
  });
  return changed ? updated : lines;
}

/** Nearly always the end. */
function placeOf(lines: readonly TranscriptLine[], { seq }: TranscriptLine): number {
  const last = lines.at(-1);
  if (!last || seqOf(last) < seq) return lines.length;
  let [from, to] = [0, lines.length];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (seqOf(lines[middle]!) <= seq) from = middle + 1;
    else to = middle;
  }
  return from;
}

const seqOf = ({ seq }: Partial<TranscriptLine>) => seq ?? Number.POSITIVE_INFINITY;
