/*
 * Runs a table of visitors and paths through `passageOf` and compares the whole result, including
 * the state of a redirect. The rows start from a guest, a member or a newcomer and change only the
 * fields that the case is about.
 */
import { expect, it } from "vitest";
import { type Passage, passageOf, type Visitor } from "./accountGateway";

const GUEST: Visitor = {
  signedIn: false,
  registered: false,
  sessionEnded: false,
  memberAt: null,
  signingIn: false,
  offline: false,
};
const MEMBER = { ...GUEST, signedIn: true, registered: true };
/** Has a session, but no name yet. */
const NEWCOMER = { ...GUEST, signedIn: true };

/**
 * Every row uses key 7, so `memberAt: "7"` means that the visitor was last signed in at this very
 * location.
 */
const LOCATION = { search: "?resume=1", hash: "", key: "7", state: null };
/**
 * The state that the sign-in should receive: path, query and hash, without the key and state of
 * the location.
 */
const from = (pathname: string) => ({ from: { pathname, search: "?resume=1", hash: "" } });
const open: Passage = { kind: "open" };

// The rows for guests rely on the access classes in the catalog: `/g/chess/quick` and `/profile`
// need an account, `/g/chess` and `/games` don't.
it.each<[string, Visitor, string, Passage]>([
  ["a member", MEMBER, "/g/chess/quick", open],
  ["a guest where guests may be", GUEST, "/g/chess", open],
  [
    "a guest where only members may be",
    GUEST,
    "/g/chess/quick",
    { kind: "redirect", to: "/login", state: from("/g/chess/quick") },
  ],
  [
    "who signed out on a member's screen",
    { ...GUEST, memberAt: "7" },
    "/profile",
    { kind: "redirect", to: "/" },
  ],
  ["who signed out on an open screen", { ...GUEST, memberAt: "7" }, "/games", open],
  [
    "whose session the server ended, even on an open screen",
    { ...GUEST, sessionEnded: true, memberAt: "7" },
    "/games",
    { kind: "redirect", to: "/login", state: { ...from("/games"), ended: true } },
  ],
  [
    "who chooses a name in the sheet",
    { ...NEWCOMER, signingIn: true },
    "/games",
    { kind: "behindSheet" },
  ],
  [
    "who has no name and no connection",
    { ...NEWCOMER, offline: true },
    "/games",
    { kind: "offline" },
  ],
  ["who may have no name", NEWCOMER, "/games", { kind: "check" }],
])("%s", (_, visitor, pathname, passage) => {
  expect(passageOf(visitor, { ...LOCATION, pathname })).toEqual(passage);
});
