import { afterPaint } from "./afterPaint";

/**
 * Runs `run` after the next paint, or as soon as the page is hidden: it paints no more then, and what was
 * played there counts all the same. Returns a function that cancels it.
 */
export function onceSeen(run: () => void): () => void {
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
