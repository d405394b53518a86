import { expect, it, vi } from "vitest";
import { settle } from "@/core/manualClock";
import { exclusiveDeviceStorage } from "./deviceStorage";
import { holdTabLock } from "./tabLock";

/** A fake of the browser's locks, shared by all tabs. Supports only requests that don't wait. */
function browserLocks() {
  const held = new Set<string>();
  return {
    async request(name: string, _: object, use: (lock: object | null) => unknown) {
      if (held.has(name)) return use(null);
      held.add(name);
      try {
        return await use({ name });
      } finally {
        held.delete(name);
      }
    },
  } as unknown as LockManager;
}
function table() {
  let gone = false;
  return {
    disposed: () => gone,
    run: vi.fn(),
    conflict: vi.fn(),
    failed: vi.fn(),
    leave(release: () => void) {
      gone = true;
      release();
    },
  };
}
const SLOT = "tarnivo.bot.hex.2";

it("only one tab can open a saved table, and the other is notified", async () => {
  const locks = browserLocks();
  const [first, second, later] = [table(), table(), table()];
  const release = holdTabLock(SLOT, first, locks);
  await settle();
  // Another tab has its own modules, and so its own queue.
  vi.resetModules();
  const otherTab = await import("./tabLock");
  otherTab.holdTabLock(SLOT, second, locks);
  await settle();
  expect(first.run).toHaveBeenCalledTimes(1);
  expect(second.run).not.toHaveBeenCalled();
  expect(second.conflict).toHaveBeenCalledTimes(1);

  first.leave(release);
  await settle();
  otherTab.holdTabLock(SLOT, later, locks);
  await settle();
  expect(later.run).toHaveBeenCalledTimes(1);
});

it("a second table of the same page waits for the first", async () => {
  const locks = browserLocks();
  const [first, next] = [table(), table()];
  const release = holdTabLock(SLOT, first, locks);
  holdTabLock(SLOT, next, locks);
  await settle();
  expect(next.run).not.toHaveBeenCalled();
  first.leave(release);
  await settle();
  expect(next.run).toHaveBeenCalledTimes(1);
  expect(next.conflict).not.toHaveBeenCalled();
});

it("reports a table that cannot start", async () => {
  const broken = table();
  broken.run.mockRejectedValue(new Error("no rules"));
  holdTabLock("tarnivo.local.hex.2", broken, browserLocks());
  await settle();
  expect(broken.failed).toHaveBeenCalledTimes(1);
});

it("without lock support, plays but never saves", () => {
  const alone = table();
  holdTabLock(SLOT, alone, null);
  expect(alone.run).toHaveBeenCalledTimes(1);
  expect(() => exclusiveDeviceStorage(false).setItem(SLOT, "{}")).toThrow(
    "Exclusive device storage unavailable",
  );
});

it("takes the lock again after the browser released it for a hidden page", async () => {
  let takeAway = () => {};
  const request = vi.fn(async (_name: string, _options: object, use: (lock: object) => unknown) => {
    const taken = new Promise((_, reject) => {
      takeAway = () => reject(new DOMException("", "AbortError"));
    });
    return await Promise.race([use({}), taken]);
  });
  const only = table();
  const release = holdTabLock("tarnivo.bot.hex.3", only, { request } as unknown as LockManager);
  await settle();
  takeAway();
  await settle();
  expect(request).toHaveBeenCalledTimes(2);
  expect(only.run).toHaveBeenCalledTimes(1);
  expect(only.failed).not.toHaveBeenCalled();
  only.leave(release);
});
