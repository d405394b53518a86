// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { afterLayout } from "./afterLayout";

const FRAME_MS = 16;

/** Like browsers, reports an element only once while its size stays the same. */
class FakeResizeObserver {
  observed = new Set<Element>();
  constructor(private report: () => void) {}
  observe(element: Element) {
    // Because of this, `requestRun` must disconnect first: otherwise the second call would wait
    // for the 100 ms timer.
    if (this.observed.has(element)) return;
    this.observed.add(element);
    setTimeout(this.report, FRAME_MS);
  }
  unobserve(element: Element) {
    this.observed.delete(element);
  }
  disconnect() {
    this.observed.clear();
  }
}

it("runs each call in the next frame, neither later nor earlier", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("ResizeObserver", FakeResizeObserver);
  // The pauses reach beyond that timer. After a pause of 70, the next call comes 86 ms after the
  // last one, and a timer left over from that would run it 14 ms later, before its frame.
  for (let pause = 10; pause < 200; pause += 10) {
    const run = vi.fn();
    void afterLayout(run);
    await vi.advanceTimersByTimeAsync(FRAME_MS - 1);
    expect(run).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect(run).toHaveBeenCalledOnce();
    await vi.advanceTimersByTimeAsync(pause);
  }
});
