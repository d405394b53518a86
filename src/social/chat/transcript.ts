import { createStore, type Store } from "@/core/store";

/** One line of a conversation; `seq` is the server's, and rises with time. */
export interface TranscriptLine {
  id: string | number;
  seq: number;
}

export interface MergedTranscript<Line> {
  /** The very list that was given when nothing changed. */
  lines: readonly Line[];
  /** What was new, in the order in which it came. */
  added: readonly Line[];
  /** How many old lines had to go. */
  trimmed: number;
}

/** The lines of one room: old ones are let go, but never those that somebody reads. */
export interface Transcript<Line extends TranscriptLine>
  extends Pick<Store<readonly Line[]>, "get" | "subscribe"> {
  /** Answers the lines that were new; `update`, as for `mergeTranscript`. */
  merge(
    incoming: readonly Line[],
    update?: (current: Line, incoming: Line) => Line,
  ): readonly Line[];
  /**
   * Takes the newest page of a room. When more was said since the last one than a page holds, what is
   * older goes: the lines between would be missing for good, and so they can be read back.
   */
  mergeNewest(
    page: readonly Line[],
    hasOlder: boolean,
    update?: (current: Line, incoming: Line) => Line,
  ): readonly Line[];
  /** Takes older lines that the reader has asked for. */
  prepend(older: readonly Line[]): void;
  replace(lines: readonly Line[]): void;
  retain(keep: (line: Line) => boolean): void;
  /** Whether the reader is at the newest line, and else how to learn at which: see `useFollowTail`. */
  setFollowing(following: boolean, readAt?: () => string | null): void;
}

const FOLLOWING_CAP = 250;
const READING_BACK_CAP = 500;

/** `onTrim` hears that old lines were let go, so that they can be offered again. */
export function createTranscript<Line extends TranscriptLine>(
  onTrim: () => void = () => {},
): Transcript<Line> {
  const held = createStore<readonly Line[]>([]);
  /** Asks for the line at which the reader is; null while they follow the newest. */
  let readingAt: (() => string | null) | null = null;
  let readingCap = READING_BACK_CAP;

  function take({ lines, added, trimmed }: MergedTranscript<Line>): readonly Line[] {
    held.set(lines);
    if (trimmed > 0) onTrim();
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
    prepend(older) {
      take(mergeTranscript(held.get(), older));
      readingCap = Math.max(readingCap, held.get().length);
    },
    replace: (lines) => void take(mergeTranscript<Line>([], lines, capWith(0))),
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
 * Brings lines from the history and from the live channel into one order, whichever comes first.
 * `update` answers the line to keep where one comes again; the held one when nothing is new.
 */
export function mergeTranscript<Line extends TranscriptLine>(
  lines: readonly Line[],
  incoming: readonly Line[],
  cap = Number.POSITIVE_INFINITY,
  update?: (current: Line, incoming: Line) => Line,
): MergedTranscript<Line> {
  const held = update ? updateHeld(lines, incoming, update) : lines;
  const known = new Set(held.map(({ id }) => id));
  // A full list has no room for what is older than all of it.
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

/** After every line that is not later; nearly always that is the end. */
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
