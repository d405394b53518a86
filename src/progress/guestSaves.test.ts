// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import { progressStorage } from "@/device/checkpoints/progressStorage";
import { setProgressScope } from "@/device/checkpoints/scope";
import { keepGuestSaves } from "./guestSaves";

const SNAKE = "tarnivo.solo.snake";
const SUDOKU = "tarnivo.solo.sudoku";

let stop = () => {};
beforeEach(() => {
  // Storage is emptied first, because keepGuestSaves claims once as soon as it is called, before
  // any sign-in.
  localStorage.clear();
  sessionToken.clear();
  stop = keepGuestSaves();
});
afterEach(() => {
  stop();
  vi.unstubAllGlobals();
});

/** Signs in like the sign-in screen does. New players choose their name afterwards. */
function signIn(id: number, code: string, { isNew }: { isNew: boolean }): void {
  // The order matters: mark notifies the subscriber that claims the saves, and the claim reads the
  // current scope, so scope and token have to be in place by then. Returning players are marked
  // too; the isNew flag given to the scope tells them apart.
  const token = `${id}|secret`;
  setProgressScope(token, code, isNew);
  sessionToken.set(token);
  registration.mark(token);
}

it("players who share a phone have separate saves", () => {
  const saved = () => progressStorage.getItem(SNAKE);
  progressStorage.setItem(SNAKE, "guest");
  signIn(1, "oldone", { isNew: false });
  // An existing account doesn't take over the guest's save, which is there again after signing
  // out.
  expect(saved()).toBeNull();
  progressStorage.setItem(SNAKE, "old player");
  sessionToken.clear();
  expect(saved()).toBe("guest");

  signIn(2, "newone", { isNew: true });
  // A new account does take it over. The save is moved and not copied, so the guest has none
  // afterwards and the next new player starts empty.
  expect(saved()).toBe("guest");
  sessionToken.clear();
  expect(saved()).toBeNull();

  signIn(3, "newtwo", { isNew: true });
  expect(saved()).toBeNull();
  // The token differs from the first sign-in but the code is the same, which shows that saves
  // belong to the code.
  signIn(4, "oldone", { isNew: false });
  expect(saved()).toBe("old player");
});

it("if storage is full, one save that doesn't fit doesn't block the others", () => {
  // These are 500 characters, exactly what the storage below still accepts. The guest's text alone
  // would fit, so the claim fails only because the account's copy is longer.
  progressStorage.setItem(SNAKE, "large".repeat(100));
  progressStorage.setItem(SUDOKU, "small");
  // Kept in a variable because the global name refers to the stub afterwards; the stub's methods
  // would otherwise call themselves.
  const storage = localStorage;
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => storage.getItem(key),
    removeItem: (key: string) => storage.removeItem(key),
    setItem(key: string, text: string) {
      if (text.length > 500) throw new DOMException("full", "QuotaExceededError");
      storage.setItem(key, text);
    },
  });
  signIn(1, "newone", { isNew: true });
  expect(progressStorage.getItem(SUDOKU)).toBe("small");
  // The save that didn't fit stays under the guest's key, so a failed move loses nothing.
  expect(localStorage.getItem(SNAKE)).toHaveLength(500);
  // It can be played all the same.
  expect(progressStorage.getItem(SNAKE)).toHaveLength(500);

  vi.unstubAllGlobals();
  stop();
  // Starting again claims at once, and with room in storage the remaining save moves over, which
  // empties the guest's key.
  stop = keepGuestSaves();
  expect(progressStorage.getItem(SNAKE)).toHaveLength(500);
  expect(localStorage.getItem(SNAKE)).toBeNull();
});
