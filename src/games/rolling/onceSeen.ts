import { afterPaint } from "@/core/afterPaint";

/**
 * Does this once the next frame has been seen. A page that has been left draws none, and what was played
 * there counts all the same. Answers how to call it off.
 */
export function onceSeen(run: () => void): () => void {
  const ending = new AbortController();
  const { signal } = ending;
  const goOn = () => {
    if (signal.aborted) return;
    ending.abort();
    run();
  };
  signal.addEventListener("abort", afterPaint(goOn));
  document.addEventListener("visibilitychange", goOn, { signal });
  if (document.hidden) setTimeout(goOn);
  return () => ending.abort();
}
