interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  /** In microseconds: start, duration, and duration without the time that the thread waited. */
  ts: number;
  dur?: number;
  tdur?: number;
}

const SCRIPTS = new Set([
  "EvaluateScript",
  "EventDispatch",
  "FireAnimationFrame",
  "FireIdleCallback",
  "FunctionCall",
  "RunMicrotasks",
  "TimerFire",
]);
/** Browsers on Linux ask the system how to draw each size of a font. Phones don't. */
const LINUX_FONT_STYLE = "WebSandboxSupportLinux::GetWebFontRenderStyleForStrike";
const FRAME = "FireAnimationFrame";
const TASK = "RunTask";
/** Script that ended longer ago didn't delay the frame. */
const BEFORE_FRAME_US = 50_000;

/**
 * Reads a browser trace of a page's main thread, in milliseconds of thread time: the script of each
 * frame, including all that ran since the previous one, and the length of each task. Leaves out
 * what only costs time on Linux.
 */
export function readFrames(trace: Buffer): { scripts: number[]; tasks: number[] } {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] };
  const main = traceEvents.find(({ name }) => name === FRAME);
  const events = traceEvents
    .filter(({ ph, pid, tid }) => ph === "X" && pid === main?.pid && tid === main.tid)
    .sort((one, other) => one.ts - other.ts);
  const tasks = outermost(events.filter(({ name }) => name === TASK));
  const scripts = outermost(events.filter(({ name }) => SCRIPTS.has(name)));
  const fontQueries = events.filter(({ name }) => name === LINUX_FONT_STYLE);
  const ownLength = (event: TraceEvent) =>
    fontQueries
      .filter(({ ts }) => ts >= event.ts && ts < endOf(event))
      .reduce((length, query) => length - lengthOf(query), lengthOf(event));
  const frames: number[] = [];
  let next = 0;
  for (const task of tasks) {
    const isFrame = events.some(
      ({ name, ts }) => name === FRAME && ts >= task.ts && ts < endOf(task),
    );
    if (!isFrame) continue;
    let script = 0;
    for (; next < scripts.length && scripts[next]!.ts < endOf(task); next++) {
      const each = scripts[next]!;
      if (endOf(each) >= task.ts - BEFORE_FRAME_US) script += ownLength(each);
    }
    frames.push(script);
  }
  return { scripts: frames, tasks: tasks.map(ownLength) };
}

/** Drops events that are nested in another one. */
function outermost(events: readonly TraceEvent[]): TraceEvent[] {
  let end = 0;
  return events.filter((event) => {
    if (event.ts < end) return false;
    end = endOf(event);
    return true;
  });
}

const endOf = ({ ts, dur = 0 }: TraceEvent) => ts + dur;
/**
 * While the browser slows the processor, the thread's clock also runs between events, so a short one
 * can seem long.
 */
const lengthOf = ({ dur = 0, tdur = 0 }: TraceEvent) => Math.min(dur, tdur) / 1000;
