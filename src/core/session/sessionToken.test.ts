// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { openStore } from "../storage";
import { createRegistration } from "./registration";
import { createSessionToken } from "./sessionToken";

const KEY = "tarnivo.token";

/** A browser tab: its own memory, and the storage that all tabs share. */
function openTab(storage = openStore(() => localStorage)!) {
  // Each tab has its own event target, so a write in one tab reaches another only when the test
  // calls `hear`.
  const events = new EventTarget();
  const registration = createRegistration(storage, events);
  const session = createSessionToken(storage, registration, events);
  const heard: (string | null)[] = [];
  session.subscribe((token) => heard.push(token));
  const hear = (key: string, newValue: string | null) =>
    events.dispatchEvent(Object.assign(new Event("storage"), { key, newValue }));
  return { session, registration, heard, hear };
}

test("a session survives a reload, including whether sign-up was finished", () => {
  const { session, registration } = openTab();
  session.set("12|abc");
  registration.mark("12|abc");
  // Setting the same token again must keep the mark: `set` clears it only for a token that is both
  // new and unregistered.
  session.set("12|abc");
  const later = openTab();
  expect(later.session.get()).toBe("12|abc");
  expect(later.registration.isRegistered("12|abc")).toBe(true);

  // The stored id is 12 and this token's is 13, so `set` clears the mark before it stores the
  // token.
  later.session.set("13|def");
  expect(later.registration.isRegistered("12|abc")).toBe(false);
  later.session.clear("ended");
  expect(later.session.endedSession()).toBe("13");
  expect(later.session.sessionEndedUnannounced()).toBe(true);
  expect(openTab().session.get()).toBeNull();
});

test("follows other tabs, but ignores events that storage has outdated", () => {
  const here = openTab();
  const there = openTab();
  there.session.set("1|a");
  here.hear(KEY, "1|a");
  expect(here.session.get()).toBe("1|a");
  there.session.set("2|b");
  // Storage already holds `2|b`, so this late null doesn't match it and the tab keeps `1|a`.
  here.hear(KEY, null);
  expect(here.heard).toEqual(["1|a"]);

  // The server ends the session in both tabs at once. Each tab must still tell the player why.
  here.session.clear("ended");
  // The token is null here already, so the event is dropped. Taking it would reset the flag that
  // the player hasn't been told yet.
  here.hear(KEY, null);
  expect(here.session.sessionEndedUnannounced()).toBe(true);
});

test("no tab ever sees a session with the wrong sign-up state", () => {
  const storage = openStore(() => localStorage)!;
  const seen: boolean[] = [];
  const look = (done: boolean) => {
    const { session, registration } = openTab(storage);
    // Opens a new tab right after each single write, so it sees the states between the steps of
    // `set` and `clear`.
    seen.push(session.get() === null || registration.isRegistered(session.get()));
    return done;
  };
  const { session, registration } = openTab({
    get: storage.get,
    set: (key, text) => look(storage.set(key, text)),
    remove: (key) => look(storage.remove(key)),
  });
  // The mark must come first. In the other order, a tab opened between the two writes would find
  // the token without its mark.
  registration.mark("20|a");
  session.set("20|a");
  session.clear("revoked");
  // Four looks: one for the mark, one for the token and two for the removals in `clear`.
  expect(seen.length).toBeGreaterThan(3);
  expect(seen).not.toContain(false);
});

test("keeps the session even if storage is full", () => {
  localStorage.setItem(KEY, "12|abc");
  // The probe write of `openStore` fails, but `length` is above zero, so the storage is still used
  // for reading.
  const full = Object.assign(Object.create(localStorage), {
    setItem() {
      throw new DOMException("full", "QuotaExceededError");
    },
  });
  expect(openTab(openStore(() => full)!).session.get()).toBe("12|abc");
});

test("a session that can't be stored still works in this page, whatever other tabs do", () => {
  const full = { get: () => null, set: () => false, remove: () => false };
  const { session, hear } = openTab(full);
  expect(session.set("1|a")).toBe(false);
  expect(session.persistence()).toBe("memory");
  // Ignored because the persistence is `memory`. Otherwise the null would match the empty storage
  // and sign the page out.
  hear(KEY, null);
  expect(session.get()).toBe("1|a");
  session.clear("revoked");
  expect([session.persistence(), session.logoutOutcome(), session.get()]).toEqual([
    "clear-failed",
    "revoked",
    null,
  ]);
});
