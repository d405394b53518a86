import { useMemo, useRef, useState } from "react";
import {
  type MergedTranscript,
  mergeTranscript,
  type TranscriptLine,
  transcriptCap,
} from "./transcript";

export interface Transcript<Line extends TranscriptLine> {
  lines: readonly Line[];
  /** Answers the lines that were new. */
  merge(
    incoming: readonly Line[],
    update?: (current: Line, incoming: Line) => Line,
  ): readonly Line[];
  replace(lines: readonly Line[]): void;
  retain(keep: (line: Line) => boolean): void;
  /** Whether the reader is at the newest line, as `useFollowTail` tells. */
  setFollowing(following: boolean): void;
  current(): readonly Line[];
}

/** The lines of a room; `onTrim` hears that old ones were let go, so that they can be offered again. */
export function useTranscript<Line extends TranscriptLine>(onTrim: () => void): Transcript<Line> {
  const [lines, setLines] = useState<readonly Line[]>([]);
  const held = useRef(lines);
  const isFollowing = useRef(true);
  const trimmed = useRef(onTrim);
  trimmed.current = onTrim;

  const actions = useMemo(() => {
    const keep = (next: readonly Line[]) => {
      if (next === held.current) return;
      held.current = next;
      setLines(next);
    };
    const take = (merged: MergedTranscript<Line>) => {
      keep(merged.lines);
      if (merged.trimmed > 0) trimmed.current();
      return merged.added;
    };
    const cap = () => transcriptCap(isFollowing.current);
    return {
      merge: (incoming: readonly Line[], update?: (current: Line, incoming: Line) => Line) =>
        take(mergeTranscript(held.current, incoming, cap(), update)),
      replace: (next: readonly Line[]) => void take(mergeTranscript<Line>([], next, cap())),
      retain(wanted: (line: Line) => boolean) {
        const kept = held.current.filter(wanted);
        if (kept.length < held.current.length) keep(kept);
      },
      setFollowing(following: boolean) {
        isFollowing.current = following;
        if (following) take(mergeTranscript(held.current, [], cap()));
      },
      current: () => held.current,
    };
  }, []);
  return { lines, ...actions };
}
