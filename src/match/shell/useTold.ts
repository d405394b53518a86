import { useLayoutEffect, useRef } from "react";

interface Told<Facts> {
  matchId: string;
  /** The action that the facts follow. */
  seq: number;
  facts: Facts;
  /** What came since, while the board moved. */
  coming: readonly Reading<Facts>[];
}

interface Reading<Facts> {
  seq: number;
  read: () => Facts;
}

/**
 * What the frame around a board says of the game: first the board comes to rest, then seats, status and
 * result follow, all at once. While it is busy, this answers what was said before, and reads nothing: the
 * frames in which a board moves have no time for it. When one move follows another at once, what is said
 * is that of the last one which has been `shown`.
 */
export function useTold<Facts>(
  read: () => Facts,
  busy: boolean,
  matchId: string,
  seq = 0,
  shown = 0,
): Facts {
  const told = useRef<Told<Facts>>(null);
  const before = busy && told.current?.matchId === matchId ? told.current : null;
  const now = before
    ? withShown(before, { seq, read }, shown)
    : { matchId, seq, facts: read(), coming: [] };
  useLayoutEffect(() => {
    told.current = now;
  });
  return now.facts;
}

/** The latest position is left for when the board rests: it may be the end. */
function withShown<Facts>(told: Told<Facts>, latest: Reading<Facts>, shown: number): Told<Facts> {
  const passed = told.coming.filter(({ seq }) => seq < latest.seq);
  const seen = passed.findLast(({ seq }) => seq <= shown);
  const { seq, facts } = seen ? { seq: seen.seq, facts: seen.read() } : told;
  const coming = [...passed, latest].filter((reading) => reading.seq > seq);
  return { ...told, seq, facts, coming };
}
