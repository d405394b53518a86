import { useLayoutEffect, useRef, useState } from "react";
import { clamp } from "@/core/numbers";

const USUAL_LOOK_MS = 1200;
const MIN_LOOK_MS = 800;
const MAX_LOOK_MS = 2000;
/** Without animations, the final position is visible from the start. */
const STILL_LOOK_MS = 600;

/** How long the final position stays visible before the result covers it. */
export function finaleLook(askedMs: number | null | undefined, reducedMotion: boolean): number {
  if (reducedMotion) return STILL_LOOK_MS;
  return clamp(askedMs ?? USUAL_LOOK_MS, MIN_LOOK_MS, MAX_LOOK_MS);
}

/**
 * True while the final position is shown before the result. Always false if the game was over when
 * the table opened.
 */
export function useFinale(running: boolean, finished: boolean, lookMs: number): boolean {
  const [playing, setPlaying] = useState(false);
  const seenRunning = useRef(false);
  useLayoutEffect(() => {
    if (running) seenRunning.current = true;
  }, [running]);
  const begins = finished && seenRunning.current;

  useLayoutEffect(() => {
    if (!finished || !seenRunning.current) return;
    seenRunning.current = false;
    setPlaying(true);
    const timer = setTimeout(() => setPlaying(false), lookMs);
    return () => {
      clearTimeout(timer);
      setPlaying(false);
    };
  }, [finished, lookMs]);

  return begins || (finished && playing);
}
