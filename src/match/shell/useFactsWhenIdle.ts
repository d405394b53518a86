import { useLayoutEffect, useRef } from "react";

interface Snapshot<Facts> {
  matchId: string;
  /** The number of the move that `facts` describe. */
  seq: number;
  facts: Facts;
  /** States that arrived since then, while the board was animating. */
  waiting: readonly UnreadState<Facts>[];
}

interface UnreadState<Facts> {
  seq: number;
  read: () => Facts;
}

/**
 * Returns what the shell shows around the board. While the board is animating, returns the facts
 * from before, so that seats, status and result change together afterwards; `read` is too slow for
 * animation frames. If several moves arrive during the animation, returns the facts after the last
 * move that the board has finished showing (`shown`).
 */
export function useFactsWhenIdle<Facts>(
  read: () => Facts,
  busy: boolean,
  matchId: string,
  seq = 0,
  shown = 0,
): Facts {
  const snapshot = useRef<Snapshot<Facts>>(null);
  const before = busy && snapshot.current?.matchId === matchId ? snapshot.current : null;
  const now = before
    ? withShown(before, { seq, read }, shown)
    : { matchId, seq, facts: read(), waiting: [] };
  useLayoutEffect(() => {
    snapshot.current = now;
  });
  return now.facts;
}

/** The latest state waits until the board is idle, because it may be the end of the game. */
function withShown<Facts>(
  snapshot: Snapshot<Facts>,
  latest: UnreadState<Facts>,
  shown: number,
): Snapshot<Facts> {
  const passed = snapshot.waiting.filter(({ seq }) => seq < latest.seq);
  const seen = passed.findLast(({ seq }) => seq <= shown);
  const { seq, facts } = seen ? { seq: seen.seq, facts: seen.read() } : snapshot;
  const waiting = [...passed, latest].filter((state) => state.seq > seq);
  return { ...snapshot, seq, facts, waiting };
}
