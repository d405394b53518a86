const IDLE_LIMIT_MS = 2000;
const FALLBACK_MS = 350;

/** Runs when the page has nothing better to do. Returns a function that cancels it. */
export function whenIdle(run: () => void, fallbackMs = FALLBACK_MS): () => void {
  if (typeof requestIdleCallback === "function") {
    const request = requestIdleCallback(run, { timeout: IDLE_LIMIT_MS });
    return () => cancelIdleCallback(request);
  }
  const timer = setTimeout(run, fallbackMs);
  return () => clearTimeout(timer);
}
