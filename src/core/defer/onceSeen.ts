import { afterPaint } from "./afterPaint";

/**
 * Does this once the next frame has been seen. A page that has been left draws none, and what was played
 * there counts all the same. Answers how to call it off.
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
