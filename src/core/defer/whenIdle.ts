import { listenTo } from "../events";

const IDLE_LIMIT_MS = 2000;
const FALLBACK_MS = 350;

/** Runs `run` when the browser is idle. Returns a function that cancels it. */
export function whenIdle(run: () => void, fallbackMs = FALLBACK_MS): () => void {
  if (typeof requestIdleCallback === "function") {
    const request = requestIdleCallback(run, { timeout: IDLE_LIMIT_MS });
    return () => cancelIdleCallback(request);
  }
  const timer = setTimeout(run, fallbackMs);
  return () => clearTimeout(timer);
}

/**
 * Runs `run` when the page has loaded and is idle. On a slow connection the page is often idle
 * while its first screen is still loading, and another download would delay that. Returns a
 * function that cancels it.
 */
export function afterLoad(run: () => void): () => void {
  if (document.readyState === "complete") return whenIdle(run);
  let cancel = listenTo(window, "load", () => {
    cancel = whenIdle(run);
  });
  return () => cancel();
}
