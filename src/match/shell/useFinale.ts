import { useLayoutEffect, useRef, useState } from "react";
import { clamp } from "@/core/numbers";

interface FinaleTimes {
  /** Before the finale begins. */
  leadMs: number;
  holdMs: number;
}

const LONGEST_LEAD_MS = 2000;
const SHORTEST_HOLD_MS = 800;
const LONGEST_HOLD_MS = 2000;
/** Without motion there is nothing to watch but the last position. */
const STILL: FinaleTimes = { leadMs: 0, holdMs: 600 };

/** How long the last move may be watched before the result covers the board. */
export function finaleTimes(
  leadMs: number | null | undefined,
  holdMs: number,
  reducedMotion: boolean,
): FinaleTimes {
  if (reducedMotion) return STILL;
  return {
    leadMs: Number.isFinite(leadMs) ? clamp(leadMs!, 0, LONGEST_LEAD_MS) : 0,
    holdMs: clamp(holdMs, SHORTEST_HOLD_MS, LONGEST_HOLD_MS),
  };
}

/**
 * True while the end of a game is being watched. A table that had ended before it was first shown
 * plays no finale.
 */
export function useFinale(running: boolean, finished: boolean, times: FinaleTimes): boolean {
  const [playing, setPlaying] = useState(false);
  const seenRunning = useRef(false);
  if (running) seenRunning.current = true;
  const begins = finished && seenRunning.current;

  const length = times.leadMs + times.holdMs;
  useLayoutEffect(() => {
    if (!finished || !seenRunning.current) return;
    seenRunning.current = false;
    setPlaying(true);
    const timer = setTimeout(() => setPlaying(false), length);
    return () => {
      clearTimeout(timer);
      setPlaying(false);
    };
  }, [finished, length]);

  return begins || (finished && playing);
}
