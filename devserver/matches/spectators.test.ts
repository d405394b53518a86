/*
 * Checks through the API and the realtime channels who may watch a match, what spectators hear and
 * how they are counted. One server runs for all the tests, so matches opened by one test can still
 * be there in the next. The first test expects exactly one live match and therefore has to run
 * before others open theirs; the paging test avoids the problem by listing only hex.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import type { Platform } from "../routeGroup";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";
import { createMatches } from "./matches";
import { createQueueBots } from "./queueBots";

let server: TestServer;
let platform: Platform;
beforeAll(async () => {
  // Adds no calls of its own; the callback only gets hold of the platform, so that a test can
  // start matches without the queue.
  server = await startTestServer((shared) => {
    platform = shared;
    return { calls: {} };
  });
});
afterAll(() => server.close());

const call = (method: string, path: string, player: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, player.token);

/**
 * The second player to queue completes the pair, so the match id is taken from that answer and the
 * first one is ignored.
 */
async function openTable() {
  const players = [await server.signIn(), await server.signIn()] as const;
  await call("POST", "/matchmaking/queue", players[0], { gameId: "tictactoe" });
  const { data } = await call("POST", "/matchmaking/queue", players[1], { gameId: "tictactoe" });
  return { players, path: `/matches/${data.matchId}`, id: data.matchId as string };
}

const TAB = "0123456789abcdef".repeat(2);

it("lets a third player watch a match, and reports the number of spectators to the table", async () => {
  const { players, path, id } = await openTable();
  const viewer = await server.signIn();
  const { data: live } = await call("GET", "/matches/live?view=home", viewer);
  // The array must have exactly one match with two players; the empty object accepts any second
  // player.
  expect(live.matches).toMatchObject([{ matchId: id, spectators: 0, players: [{ seat: 0 }, {}] }]);

  const table = server.connect(players[0].token).subscribe(`presence-match.${id}`);
  await next(table, "pusher:subscription_succeeded");
  const { data: watch } = await call("GET", `${path}/watch`, viewer);
  expect(watch).toMatchObject({ game: "tictactoe", status: "active", spectators: { count: 0 } });
  const channel = server.connect(viewer.token).subscribe(`private-${watch.watchChannel}`);
  await next(channel, "pusher:subscription_succeeded");

  // Listening starts before the heartbeat is sent, otherwise the event could pass unheard.
  const counted = next(table, "spectators.changed");
  const beat = await call("POST", `${path}/spectators`, viewer, { tab: TAB });
  expect(beat.data).toEqual({ spectators: 1, watchChannel: watch.watchChannel });
  // Replaces only the first zero, which gives a second tab of the same viewer. Spectators are
  // counted per account, so the count stays 1 and no second version is announced.
  await call("POST", `${path}/spectators`, viewer, { tab: TAB.replace("0", "1") });
  expect(await counted).toEqual({ count: 1, version: 1 });
  await call("POST", `${path}/spectators/leave`, viewer, { tab: TAB });
  // The viewer's other tab is still open, so leaving with one tab does not lower the count.
  expect((await call("GET", path, players[0])).data.spectators).toEqual({ count: 1, peak: 1 });

  // Both promises exist before the resignation, because that single move triggers both events.
  const [moved, ended] = [next(channel, "state.updated"), next(channel, "match.ended")];
  const { seq } = (await call("GET", path, players[0])).data;
  await call("POST", `${path}/moves`, players[0], { move: { type: "resign" }, seq });
  expect(await moved).toMatchObject({ seq: seq + 1 });
  expect(await ended).toMatchObject({ winnerId: players[1].id });
  // A finished match takes no more heartbeats, but it can still be opened for watching.
  expect((await call("POST", `${path}/spectators`, viewer, { tab: TAB })).status).toBe(409);
  expect((await call("GET", `${path}/watch`, viewer)).data.status).toBe("finished");
});

it("stops all watching when a player disallows it", async () => {
  const { players, path } = await openTable();
  const viewer = await server.signIn();
  const { watchChannel } = (await call("GET", `${path}/watch`, viewer)).data;
  const channel = server.connect(viewer.token).subscribe(`private-${watchChannel}`);
  await next(channel, "pusher:subscription_succeeded");
  const heard: string[] = [];
  // Bound after the subscription has succeeded, so that the list holds only what arrives from here
  // on.
  channel.bind_global((event: string) => heard.push(event));
  const closed = next(channel, "spectate.closed");
  await call("PATCH", "/me/settings", players[1], { privacy: { allowLiveSpectating: false } });
  // The channel has to be closed by the change of settings itself, since no move has been made
  // yet.
  await closed;
  const { seq } = (await call("GET", path, players[0])).data;
  await call("POST", `${path}/moves`, players[0], { move: { type: "resign" }, seq });
  expect((await call("GET", `${path}/watch`, viewer)).status).toBe(403);
  // The resignation would have added state.updated and match.ended if the viewer were still
  // subscribed.
  expect(heard).toEqual(["spectate.closed"]);
});

it("refuses excluded spectators in every list and channel", async () => {
  const { players, path, id } = await openTable();
  const [viewer, stranger] = [await server.signIn(), await server.signIn()];
  const answerTo = async (player: TestPlayer) => {
    const { status, data } = await call("GET", `${path}/watch`, player);
    const list = await call("GET", "/matches/live?view=all&filter=all", player);
    const isListed = list.data.matches.some(({ matchId }: { matchId: string }) => matchId === id);
    // The live list and the watch call must agree for every player asked: a match is listed
    // exactly when it may be watched.
    expect(isListed).toBe(status === 200);
    return status === 200 ? "open" : data.message;
  };
  expect(await answerTo(viewer)).toBe("open");
  // Players of the match are not spectators of it, so they are refused like a blocked viewer.
  expect(await answerTo(players[0])).toBe("matches.errors.not_watchable");
  await call("POST", `/blocks/${viewer.publicId}`, players[0]);
  expect(await answerTo(viewer)).toBe("matches.errors.not_watchable");
  await server.call("POST", "/__platform/status", { switchesOff: ["spectate"] });
  // The switch is checked before anything about the match, hence its own message, even for a
  // stranger who is otherwise allowed.
  expect(await answerTo(stranger)).toBe("switches.off.spectate");
  await server.call("POST", "/__platform/status");
  expect(await answerTo(stranger)).toBe("open");

  // The stranger may watch this match, but the channel name ends with another viewer's public id.
  const foreign = server
    .connect(stranger.token)
    .subscribe(`private-watch.${id}.${viewer.publicId}`);
  expect(await next(foreign, "pusher:subscription_error")).toMatchObject({ status: 403 });
});

it("shows a party's match only to its members and to friends", async () => {
  const [host, guest, resting, friend, stranger] = await Promise.all(
    Array.from({ length: 5 }, () => server.signIn()),
  );
  const { party } = (await call("POST", "/party", host!, { gameId: "tictactoe" })).data;
  for (const each of [guest!, resting!]) await call("POST", "/party/join", each, party);
  await call("POST", `/friends/${guest!.publicId}`, friend!);
  await call("POST", `/friends/${friend!.publicId}/accept`, guest!);
  // Read after both guests have joined, so that the match is started with the party's current
  // version.
  const { version } = (await call("GET", "/party", host!)).data.party;
  const { matchId } = (await call("POST", "/party/match", host!, { version })).data;
  // Three different cases: a party member without a seat, a friend of one player who is not in the
  // party, and someone with no connection to either.
  const answers = [resting!, friend!, stranger!].map((each) =>
    call("GET", `/matches/${matchId}/watch`, each),
  );
  expect((await Promise.all(answers)).map(({ status }) => status)).toEqual([200, 200, 403]);
  const listed = (await call("GET", "/matches/watchable", friend!)).data.matches;
  expect(listed).toMatchObject([{ matchId, reason: "friend", friendIds: [guest!.publicId] }]);
});

it("returns the live list page by page, and refuses invalid cursors", async () => {
  const viewer = await server.signIn();
  const matches = platform.part(createMatches);
  const { seat } = platform.part(createQueueBots);
  // Seats 30 bots in pairs, which makes 15 matches.
  for (let index = 0; index < 30; index += 2) {
    await matches.start("hex", [seat(index), seat(index + 1)], "matchmaking");
  }
  const list = "/matches/live?view=all&filter=popular&game=hex";
  const seen = new Set<string>();
  let cursor: string | null = "";
  // The empty cursor adds no parameter to the first request, and null marks the last page. The
  // limit of five pages keeps a cursor that never ends from hanging the test.
  for (let pages = 0; cursor !== null && pages < 5; pages++) {
    const { data } = await call("GET", `${list}${cursor && `&cursor=${cursor}`}`, viewer);
    for (const { matchId } of data.matches) seen.add(matchId);
    cursor = data.cursor;
  }
  expect(seen.size).toBe(15);
  expect((await call("GET", `${list}&cursor=gone`, viewer)).status).toBe(422);
});
