/*
 * Checks how loads recover from failures. A manual clock steps `retryingLoader` through its pause,
 * while `lazyWithPreload` accepts no clock, so its test fakes `setTimeout` instead.
 */
import { afterEach, expect, it, vi } from "vitest";
import { createManualClock, settle } from "../manualClock";
import { lazyWithPreload, retryingLoader } from "./lazyLoad";

const lost = (name: string) => Promise.reject(new Error(name));

function failing(times: number) {
  let calls = 0;
  return vi.fn(() => (++calls <= times ? lost(`failure ${calls}`) : Promise.resolve("module")));
}

it("retries after the first failure, without applying an update", async () => {
  const clock = createManualClock();
  const applyUpdate = vi.fn(async () => true);
  const load = failing(1);
  const module = retryingLoader(load, true, { clock, applyUpdate })();
  await clock.advance(149);
  expect(load).toHaveBeenCalledTimes(1);
  await clock.advance(1);
  await expect(module).resolves.toBe("module");
  expect(applyUpdate).not.toHaveBeenCalled();
});

// The flags tell whether the loader may ask for an update and whether one is applied. Only with
// both does the promise stay "open", as it must while the page reloads. Otherwise the error of the
// second try comes through.
it.each([
  ["a waiting update", true, true, "open"],
  ["no update", true, false, "failure 2"],
  ["a preload", false, true, "failure 2"],
])("after two failures with %s", async (_name, askUpdate, updates, ends) => {
  const clock = createManualClock();
  const applyUpdate = async () => updates;
  let end = "open";
  retryingLoader(failing(2), askUpdate, { clock, applyUpdate })().catch((error: Error) => {
    end = error.message;
  });
  await clock.advance(1000);
  expect(end).toBe(ends);
});

afterEach(() => vi.unstubAllGlobals());

it("preloads once, only on a good connection, and again after a failure", async () => {
  const load = vi.fn(() => Promise.resolve({ default: () => null }));
  const screen = lazyWithPreload(load);
  vi.stubGlobal("navigator", { connection: { saveData: true } });
  screen.preload();
  expect(load).not.toHaveBeenCalled();

  vi.stubGlobal("navigator", { connection: { effectiveType: "4g" } });
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  load.mockImplementation(() => lost("away"));
  screen.preload();
  screen.preload();
  await vi.advanceTimersByTimeAsync(200);
  // The second preload shares the pending load, so there are two calls, the try and its retry, not
  // four.
  expect(load).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
  await settle();
  load.mockResolvedValue({ default: () => null });
  screen.preload();
  screen.preload();
  await settle();
  // The failure has cleared `fetching`, so the next preload loads again, and the last one joins
  // it: 2 + 1 calls.
  expect(load).toHaveBeenCalledTimes(3);
});
