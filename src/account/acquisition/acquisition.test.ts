// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { carriedAnswer, heardAnswered, recordHeardAnswer } from "./heardAnswer";
import { recordInstallKind, reportPendingInstall } from "./installKind";
import { inviteShortPath, readInvitePath } from "./invitePath";
import { dropInviterCodeIf, inviterCode, recordInviterCode } from "./inviterCode";

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

// The installation cases stub the global `qebShell`, which would otherwise still be there for the
// tests that follow.
afterEach(() => vi.unstubAllGlobals());

it("an invitation belongs only to the first session after it", () => {
  recordInviterCode("AB12C");
  // A code of five characters isn't stored, whereas the six characters below are, in lower case.
  expect(inviterCode(null, null)).toBeNull();
  recordInviterCode("AB12CD");
  expect(inviterCode(null, null)).toBe("ab12cd");
  // The first session that asks gets the code, and asking again as that session would keep it.
  // Another session gets null, and its question also discards the code, so that session 7 finds
  // nothing afterwards.
  expect(inviterCode("7|secret", "xy98zw")).toBe("ab12cd");
  expect(inviterCode("8|secret", null)).toBeNull();
  expect(inviterCode("7|secret", null)).toBeNull();
});

it("players can't be invited by themselves, nor twice by the same friend", () => {
  recordInviterCode("ab12cd");
  // The second argument is the player's own code. It is compared without regard to case, so
  // "AB12CD" rules out the stored "ab12cd".
  expect(inviterCode("7|secret", "AB12CD")).toBeNull();
  recordInviterCode("ab12cd");
  dropInviterCodeIf("7|secret", "XY98ZW");
  expect(inviterCode("7|secret", null)).toBe("ab12cd");
  dropInviterCodeIf("7|secret", "AB12CD");
  expect(inviterCode("7|secret", null)).toBeNull();
});

it("parses the short address of an invitation back to the same values", () => {
  const path = inviteShortPath("telegram", "chess", "ab12cd");
  expect(path).toBe("/i/t/chess/AB12CD");
  const invitation = { channel: "telegram", gameId: "chess", inviterCode: "ab12cd" };
  expect(readInvitePath(`${path}/`)).toEqual(invitation);
  // Case doesn't matter, "c" stands for the channel "link", and "play" takes the place of a game,
  // which gives null.
  expect(readInvitePath("/I/C/Play")).toEqual({ channel: "link", gameId: null });
  expect(readInvitePath("/i/x/chess")).toBeNull();
  // A malformed code makes the whole path invalid; it isn't read as an invitation to chess without
  // an inviter.
  expect(readInvitePath("/i/t/chess/AB12")).toBeNull();
});

it("asks once how the player heard of us, and keeps a guest's answer for their account", () => {
  expect(heardAnswered()).toBe(false);
  recordHeardAnswer("friend");
  expect(heardAnswered()).toBe(true);
  expect(carriedAnswer()).toBe("friend");
  sessionStorage.setItem("tarnivo.heard-carry.v1", "nonsense");
  expect(carriedAnswer()).toBeNull();
});

// The third value is the time since the last visit in milliseconds: one day is "recent", but a
// full seven days already count as "existing".
it.each([
  ["on a device of its own", {}, null, "new"],
  ["after an earlier use", { "tarnivo.settings": "{}" }, null, "existing"],
  ["after a visit in this week", { "tarnivo.settings": "{}" }, 86_400_000, "recent"],
  ["after a visit long ago", { "tarnivo.settings": "{}" }, 604_800_000, "existing"],
])("an installation %s is reported once", async (_, stored, sinceVisit, kind) => {
  const getInstallOrigin = async () => ({ installer: "com.Farsitel.Bazaar" });
  vi.stubGlobal("qebShell", {
    platform: "android",
    plugins: { QebDistribution: { getInstallOrigin } },
  });
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(key, text);
  const record = vi.fn();
  for (let start = 0; start < 2; start += 1) {
    // A null passes through `&&` unchanged and means that no visit is known. The second round
    // repeats the start with the same storage, and must not report again.
    recordInstallKind(sinceVisit && Date.now() - sinceVisit);
    await reportPendingInstall(record);
  }
  expect(record).toHaveBeenCalledExactlyOnceWith(kind, "bazaar");
});
