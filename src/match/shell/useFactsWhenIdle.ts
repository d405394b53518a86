import { useLayoutEffect, useRef } from "react";

interface Told<Facts> {
  matchId: string;
  /** The number of the move that `facts` describe. */
  seq: number;
  facts: Facts;
  /** States that arrived since then, while the board was animating. */
  coming: readonly Reading<Facts>[];
}

interface Reading<Facts> {
  seq: number;
  read: () => Facts;
}

/**
 * Returns what the shell shows of the game. While the board is animating, this stays as it was
 * before, so that seats, status and result change together afterwards. `read` isn't called
 * meanwhile, because it's too slow for animation frames. The exception is a quick series of moves:
 * the result then follows the last move that the board has finished showing (`shown`).
 */
export function useFactsWhenIdle<Facts>(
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

/** The latest state waits until the board is idle, because it may be the end of the game. */
function withShown<Facts>(told: Told<Facts>, latest: Reading<Facts>, shown: number): Told<Facts> {
  const passed = told.coming.filter(({ seq }) => seq < latest.seq);
  const seen = passed.findLast(({ seq }) => seq <= shown);
  const { seq, facts } = seen ? { seq: seen.seq, facts: seen.read() } : told;
  const coming = [...passed, latest].filter((reading) => reading.seq > seq);
  return { ...told, seq, facts, coming };
}
