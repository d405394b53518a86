// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { settle } from "@/core/manualClock";
import { type MatchStart, openOnlinePlay } from "./onlinePlay";
import type { OnlineTableSetting } from "./onlineTable";
import { createChannels } from "./testChannels";

/** The server's answers, by path. Requests without one get no response. */
const answers = vi.hoisted((): Record<string, unknown> => ({}));
/**
 * Collects the setting of each opened table, so that tests can trigger `onEnded` and `onFailed`
 * themselves. It isn't emptied between tests, hence `at(-1)`.
 */
const tables: OnlineTableSetting[] = [];
let channels: ReturnType<typeof createChannels>;

vi.mock("@/account/currentUser", async (original) => ({
  ...(await original<object>()),
  ensureMe: async () => ({ me: { id: 1, publicId: "abcdef" }, status: 200 }),
}));
// Read at call time, because each test gets new channels.
vi.mock("@/core/realtime/lease", () => ({ leaseRealtime: () => channels.echo }));
vi.mock("@/core/requests/request", async (original) => ({
  ...(await original<object>()),
  apiRequest: async (path: string) => {
    // The await also accepts a promise, which lets a test hold a response back.
    const data = await answers[path];
    return data ? { ok: true, status: 200, data } : { ok: false, status: 0, data: null };
  },
}));
vi.mock("./onlineTable", () => ({
  openOnlineTable(setting: OnlineTableSetting) {
    tables.push(setting);
    return { matchId: setting.matchId, leave() {} };
  },
}));

const ACTIVE = "/matches/active?gameId=chess";
const QUEUE = "/matchmaking/queue";

beforeEach(() => {
  channels = createChannels();
  answers[ACTIVE] = {};
  answers[QUEUE] = { status: "queued", searchId: "s1" };
});

let play: ReturnType<typeof openOnlinePlay>;
// Also removes the window listeners. Otherwise the page events of a later test would reach this
// play too.
afterEach(() => play.leave());

const SEARCH: MatchStart = { kind: "quick", resume: false, hadMatch: false, matchId: null };
const onReturnTo = vi.fn();

async function open(start: MatchStart): Promise<void> {
  const ignore = () => {};
  play = openOnlinePlay({
    gameId: "chess",
    start,
    hiddenInformation: false,
    container: () => null,
    players: () => [],
    notify: ignore,
    onExit: ignore,
    onOpenParty: ignore,
    onNeedLogin: ignore,
    onResumeElsewhere: ignore,
    onReturnTo,
  });
  // Lets the boot requests finish. Until the user is known, `enterMatch` ignores any match.
  await settle();
}

async function search() {
  await open(SEARCH);
  expect(play.view.get().phase).toBe("searching");
}

function suspendPage(): void {
  window.dispatchEvent(new Event("pagehide"));
  // A plain event has no `persisted`, and without it the page doesn't count as restored.
  window.dispatchEvent(Object.assign(new Event("pageshow"), { persisted: true }));
}

it("keeps a match open that was found while the restored page looked for one", async () => {
  await search();
  let answer = (_active: object) => {};
  // Held open, so that the match is announced between the question and its outdated answer, which
  // knows of no match.
  answers[ACTIVE] = new Promise((resolve) => {
    answer = resolve;
  });
  suspendPage();
  channels.say(".match.found", { matchId: "7", gameId: "chess" });
  answer({});
  await settle();
  expect(play.view.get()).toMatchObject({ phase: "match", table: { matchId: "7" } });
});

it("doesn't wait for a search that ended because the page was suspended", async () => {
  await search();
  channels.say(".match.found", { matchId: "7", gameId: "chess" });
  tables.at(-1)!.onEnded({ matchId: "7", rival: null });
  play.setReopening(true);
  // This join never gets a response, so the phase stays "searching" while the finished table is
  // still in the view.
  answers[QUEUE] = new Promise(() => {});
  play.findNew();
  // No match counts as visible during a search, so the restored page boots again. The table left
  // in the view keeps it from reopening match 7, and a restored page doesn't search by itself,
  // which leaves the lobby.
  suspendPage();
  await settle();
  expect(play.view.get().phase).toBe("lobby");
});

it("shows the result of a match that ended while the player was on another screen", async () => {
  await search();
  channels.say(".match.found", { matchId: "7", gameId: "chess" });
  play.setReopening(true);
  expect(onReturnTo).toHaveBeenLastCalledWith("7");
  play.leave();
  // The server reports no running match, so the id alone leads back to the result.
  await open({ kind: "quick", resume: true, hadMatch: true, matchId: "7" });
  expect(play.view.get()).toMatchObject({ phase: "match", table: { matchId: "7" } });
});

it.each([
  ["opens a result again if it couldn't be read", "snapshot", "7", { phase: "match" }],
  ["gives up a result that the player can't see", "unreadable", null, { resumeEnded: true }],
] as const)("%s", async (_, failure, next, end) => {
  await open({ kind: "quick", resume: true, hadMatch: true, matchId: "7" });
  tables.at(-1)!.onFailed(failure);
  expect(onReturnTo).toHaveBeenLastCalledWith(next);
  // Only the "snapshot" failure sets an error. It keeps "7" as the match to return to, so the
  // retry finds nothing running and opens that result again.
  if (play.view.get().error) play.retry();
  await settle();
  expect(play.view.get()).toMatchObject(end);
});
