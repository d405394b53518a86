import { afterPaint } from "./afterPaint";

/**
 * Runs `run` after the next paint, or when the page is hidden, because a hidden page doesn't paint.
 * Returns a function that cancels it.
 */
export function afterPaintOrHidden(run: () => void): () => void {
  const goOn = () => {
    end();
    run();
  };
  const callOffPaint = afterPaint(goOn);
  const timer = document.hidden ? setTimeout(goOn) : undefined;
  const end = () => {
    callOffPaint();
    clearTimeout(timer);
    document.removeEventListener("visibilitychange", goOn);
  };
  document.addEventListener("visibilitychange", goOn);
  return end;
}
