/*
 * Plays spectators and players against a running server to check predictions, cheers and the
 * grouping of partners. The clock is faked and moves only through `advance`, so the time limits
 * are tested exactly and without waiting. `openTable` sets up a match through the queue, and its
 * `resign` ends it.
 */
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { createMatches, type Match } from "../matches/matches";
import { createQueueBots } from "../matches/queueBots";
import type { Platform } from "../routeGroup";
import { startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
let platform: Platform;
beforeAll(async () => {
  // Only the clocks are faked. Real timers keep running, so the server's network traffic isn't
  // frozen.
  vi.useFakeTimers({ toFake: ["Date", "performance"] });
  server = await startTestServer((shared) => {
    // An extra route group without calls, registered only to get hold of the server's shared
    // parts.
    platform = shared;
    return { calls: {} };
  });
});
afterAll(() => {
  server.close();
  vi.useRealTimers();
});

const advance = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);
const call = (method: string, path: string, player: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, player.token);

async function openTable() {
  const players = [await server.signIn(), await server.signIn()] as const;
  await call("POST", "/matchmaking/queue", players[0], { gameId: "tictactoe" });
  // The second player to queue completes the pair, so this answer carries the match id.
  const { data } = await call("POST", "/matchmaking/queue", players[1], { gameId: "tictactoe" });
  const match = platform.part(createMatches).byId.get(data.matchId)!;
  const path = `/matches/${match.id}`;
  const resign = async (player: TestPlayer) => {
    // A move must carry the match's current `seq`, so it is read just before.
    const { seq } = (await call("GET", path, player)).data;
    await call("POST", `${path}/moves`, player, { move: { type: "resign" }, seq });
  };
  return { players, path, resign };
}

/**
 * Pads to 32 digits, the length the server demands of a cheer key.
 */
const keyOf = (index: number) => String(index).padStart(32, "0");

it("accepts predictions for one minute, and reports who was right", async () => {
  const { players, path, resign } = await openTable();
  const [one, two, late] = [await server.signIn(), await server.signIn(), await server.signIn()];
  const predict = (viewer: TestPlayer, side: number) =>
    call("POST", `${path}/prediction`, viewer, { side });
  const read = async (viewer: TestPlayer) => (await call("GET", `${path}/prediction`, viewer)).data;

  expect(await read(one)).toMatchObject({ open: true, choice: null, split: null });
  await predict(one, 0);
  expect((await predict(two, 1)).data).toMatchObject({
    choice: 1,
    split: [
      { side: 0, percent: 50 },
      { side: 1, percent: 50 },
    ],
  });
  // A two-player match has sides 0 and 1 only.
  expect((await predict(two, 2)).status).toBe(422);
  expect((await predict(players[0], 0)).status).toBe(403);
  // Exactly 60 seconds after the start is already too late, because the closing time itself is
  // excluded.
  advance(60);
  expect((await predict(late, 0)).data.message).toBe("watch.errors.vote_closed");
  await resign(players[0]);
  expect((await predict(late, 0)).data.message).toBe("watch.errors.ended");
  const outcomes = [await read(one), await read(two), await read(late)];
  // Player 0 resigned, so side 1 won. The third viewer never got a prediction in and has no
  // outcome.
  expect(outcomes.map(({ outcome }) => outcome)).toEqual(["wrong", "right", null]);
});

it("accepts ten cheers, one per five seconds, and counts repeated requests once", async () => {
  const { players, path, resign } = await openTable();
  const fan = await server.signIn();
  const cheer = async (index: number, seat = 1, viewer = fan) => {
    const body = { kind: "bravo", seat, key: keyOf(index) };
    const { status, data } = await call("POST", `${path}/cheers`, viewer, body);
    return [status, data.message ?? data.used, data.retryAfter];
  };
  expect(await cheer(1)).toEqual([200, 1, 5]);
  // The same key again: nothing is added, and the count stays at 1.
  expect(await cheer(1)).toEqual([200, 1, 5]);
  advance(3);
  // Three of the five seconds have passed, so two remain. The refused key isn't stored, which lets
  // the loop use 2 again.
  expect(await cheer(2)).toEqual([429, "watch.errors.cheer_wait", 2]);
  for (let index = 2; index <= 10; index++) {
    advance(5);
    expect(await cheer(index)).toEqual([200, index, 5]);
  }
  advance(5);
  expect(await cheer(11)).toEqual([409, "watch.errors.cheer_spent", 0]);
  // An unknown seat is refused as invalid before the spent limit is looked at.
  expect((await cheer(11, 5))[0]).toBe(422);
  expect((await cheer(11, 1, players[0]))[0]).toBe(403);

  // Players get an empty answer while the match is running.
  expect((await call("GET", `${path}/cheers`, players[1])).status).toBe(204);
  await resign(players[0]);
  expect((await cheer(12))[1]).toBe("watch.errors.ended");
  // Key 10 was accepted before the end, so repeating it still returns its count.
  expect(await cheer(10)).toEqual([200, 10, 0]);
  const received = (player: TestPlayer) => call("GET", `${path}/cheers`, player);
  expect((await received(players[1])).data).toMatchObject({
    total: 10,
    fans: 1,
    kinds: { bravo: 10 },
  });
  // All cheers went to seat 1, so the player in seat 0 has none.
  expect((await received(players[0])).data).toMatchObject({ total: 0, fans: 0 });
  expect((await received(fan)).status).toBe(403);
});

it("treats partners as one side", async () => {
  const seats = [0, 1, 2, 3].map(platform.part(createQueueBots).seat);
  const match: Match = await platform.part(createMatches).start("hokm", seats, "matchmaking");
  const path = `/matches/${match.id}/prediction`;
  expect((await call("GET", path, await server.signIn())).data.sides).toEqual([
    { side: 0, seats: [0, 2] },
    { side: 1, seats: [1, 3] },
  ]);
});
