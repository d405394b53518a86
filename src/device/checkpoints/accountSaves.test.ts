// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from "vitest";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import type { SoloGame, SoloSession } from "@/runtime/solo/soloGame";
import { onProgressWrite } from "./changes";
import { claimLocalProgress } from "./claim";
import { readProgressRecord, readRemainingRecord } from "./progressRecord";
import { progressStorage } from "./progressStorage";
import { scopedProgressKey, setProgressScope, slotKeyOfStorageKey } from "./scope";
import { openSoloStore } from "./soloCheckpointStore";

const TOKEN = "12|secret";
const CODE = "aB3xY9";
/**
 * The device's own saves lie in `localStorage` under exactly this key. An account's save of the
 * same slot has a scoped key.
 */
const KEY = "tarnivo.solo.snake";

/**
 * Switches `progressStorage` from the device's saves to the account's. With `claim`, the account
 * may take over what the device has saved.
 */
function signIn(claim = false): void {
  sessionToken.set(TOKEN);
  registration.mark(TOKEN);
  setProgressScope(TOKEN, CODE, claim);
}
/** A session that consists of its score only. */
const sessionOf = (score: number): SoloSession => ({
  state: () => null as never,
  dispatch() {},
  // The snapshot is the bare score, which `createSession` takes back as `saved`. A new run
  // therefore starts at 0.
  snapshot: () => score,
  score: () => score,
});
const snake: SoloGame = {
  gameId: "snake",
  version: 1,
  client: null as never,
  createSession: (saved = 0) => sessionOf(saved as number),
};

beforeEach(() => {
  // Saves and the token outlive a test. A remaining token would send the next test's device saves
  // to the account.
  localStorage.clear();
  sessionToken.clear();
});

describe("the saves of an account", () => {
  it("are separate from the saves of the device", () => {
    progressStorage.setItem(KEY, "device");
    signIn();
    expect(progressStorage.getItem(KEY)).toBeNull();
    const heard = vi.fn();
    const stop = onProgressWrite(heard);
    progressStorage.setItem(KEY, "account");
    stop();
    // Listeners get the slot key, not the scoped key under which the text is stored.
    expect(heard.mock.calls).toEqual([[KEY]]);
    expect(readProgressRecord(CODE, KEY)).toEqual({ save: "account", base: 0, dirty: true });
    expect(slotKeyOfStorageKey(scopedProgressKey(CODE, KEY))).toBe(KEY);

    // Signing out is enough to reach the device's saves again, and they haven't been touched.
    sessionToken.clear();
    expect(progressStorage.getItem(KEY)).toBe("device");
  });

  it("start with the device's saves for a new account, and replace none of its own", () => {
    const other = "tarnivo.solo.match3";
    progressStorage.setItem(KEY, "device");
    progressStorage.setItem(other, "device");
    signIn(true);
    progressStorage.setItem(other, "account");
    claimLocalProgress(CODE, [KEY, other]);
    // The free slot is moved, not copied: the account has the save and the device no longer does.
    expect([progressStorage.getItem(KEY), localStorage.getItem(KEY)]).toEqual(["device", null]);
    expect([progressStorage.getItem(other), localStorage.getItem(other)]).toEqual([
      "account",
      "device",
    ]);
    // The account now has a save in this slot, so a second claim leaves the device's newer one
    // where it is.
    localStorage.setItem(KEY, "later");
    claimLocalProgress(CODE, [KEY]);
    expect(localStorage.getItem(KEY)).toBe("later");
  });

  it("are available to a new account that opens a game before all have been copied", () => {
    openSoloStore(snake, progressStorage).save(sessionOf(40));
    signIn(true);
    const store = openSoloStore(snake, progressStorage);
    // Nothing has been claimed yet, so these 40 points are read from the device's save.
    expect(store.restore()?.score()).toBe(40);
    claimLocalProgress(CODE, [KEY]);
    // The store was opened before the claim moved its slot, and must still be able to save
    // afterwards.
    expect(store.save(sessionOf(41))).toBe("saved");
    expect([localStorage.getItem(KEY), readProgressRecord(CODE, KEY)?.dirty]).toEqual([null, true]);
  });
});

describe("a damaged record", () => {
  /** Plays to 40 points, and then damages the record around the save. */
  function damage(change: (record: Record<string, unknown>) => unknown): void {
    signIn();
    openSoloStore(snake, progressStorage).save(sessionOf(40));
    const key = scopedProgressKey(CODE, KEY);
    // Written directly, past `progressStorage`, so that the record can take a shape that a normal
    // save wouldn't give it.
    localStorage.setItem(key, JSON.stringify(change(JSON.parse(localStorage.getItem(key)!))));
  }

  it("is only replaced by a new run, which keeps the best score if it can be read", () => {
    // The save itself stays intact and only `base` becomes unreadable, so the best score can still
    // be recovered.
    damage(({ save }) => ({ save, base: "?" }));
    expect(() => readProgressRecord(CODE, KEY)).toThrow("Invalid game checkpoint");
    const store = openSoloStore(snake, progressStorage);
    expect(store.restore()).toBeNull();
    expect(store.restored).toBe("invalid");
    // Continuing a session must not overwrite a record that couldn't be read. Only a run from
    // `fresh` may do that.
    expect(store.save(sessionOf(1))).toBe("unavailable");

    const next = openSoloStore(snake, progressStorage);
    expect(next.save(next.fresh()!)).toBe("saved");
    expect(next.save(sessionOf(3))).toBe("saved");
    const reopened = openSoloStore(snake, progressStorage);
    expect(reopened.restore()?.score()).toBe(3);
    // The new run reached only 3 points, so the 40 must come from the save inside the damaged
    // record.
    expect(reopened).toMatchObject({ best: 40, revision: 4 });
  });

  it("can be replaced by a new run even if nothing can be read", () => {
    // An array has no `save` field, so there is no best score to carry over either.
    damage(() => ["?"]);
    expect(readRemainingRecord(CODE, KEY)).toBeNull();
    const store = openSoloStore(snake, progressStorage);
    expect(store.save(store.fresh()!)).toBe("saved");
  });
});
