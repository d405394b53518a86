/** Hidden tabs draw no frames. There, the calls run after this delay. */
const NO_FRAME_MS = 100;

const waiting: (() => void)[] = [];
/** The current frame has its layout, but hasn't been painted yet. */
let isLaidOut = false;
let layoutEnd: ResizeObserver | null = null;
let noFrameTimer: ReturnType<typeof setTimeout> | undefined;

/**
 * Runs `run` between the next frame's layout and its paint. There, measuring elements doesn't force
 * a layout, and an animation that starts is never seen without its first frame. Calls for the same
 * frame all run before the first of their promises resolves.
 */
export function afterLayout<T>(run: () => T): Promise<T> {
  return new Promise<void>((resolve) => {
    waiting.push(resolve);
    if (waiting.length === 1) requestRun();
  }).then(run);
}

function requestRun(): void {
  if (isLaidOut) {
    queueMicrotask(runWaiting);
    return;
  }
  if (typeof ResizeObserver !== "undefined") layoutEnd ??= new ResizeObserver(runWaiting);
  // A newly observed element is reported in the next frame, even if its size is the same. One that
  // is still observed isn't.
  layoutEnd?.disconnect();
  layoutEnd?.observe(document.documentElement);
  noFrameTimer = setTimeout(runWaiting, NO_FRAME_MS);
}

function runWaiting(): void {
  clearTimeout(noFrameTimer);
  if (waiting.length === 0) return;
  isLaidOut = true;
  setTimeout(() => {
    isLaidOut = false;
  });
  for (const resolve of waiting.splice(0)) resolve();
}
