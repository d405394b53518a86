/*
 * Drives matchmaking, moves, rematches and presence through the test server's API, acting as
 * signed-in players. Both tests share one server, so each signs in fresh players and pairs them
 * through the queue first. The `matchId` in the second player's queue answer then leads to the
 * match's paths and its presence channel.
 */
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

/**
 * Drops the status and keeps the `data`, so a refused call comes back as its message instead of
 * throwing. Where the status itself matters, the test uses `server.call` directly.
 */
const as =
  ({ token }: TestPlayer) =>
  async (method: string, path: string, body?: object) =>
    (await server.call(method, `/api${path}`, body, token)).data;

it("matches two players of the same game, and lets them play to the end and a rematch", async () => {
  const [one, two, stranger] = [
    await server.signIn(),
    await server.signIn(),
    await server.signIn(),
  ];
  const waiting = await as(one)("POST", "/matchmaking/queue", { gameId: "tictactoe" });
  expect(waiting).toMatchObject({ status: "queued", waiting: 1, required: 2, maxGames: 3 });
  const found = await as(two)("POST", "/matchmaking/queue", { gameId: "tictactoe" });
  expect(found).toMatchObject({ status: "matched", gameId: "tictactoe" });
  expect(await as(one)("GET", "/matches/active")).toMatchObject({ matchId: found.matchId });
  expect(await as(one)("POST", "/matchmaking/queue", { gameId: "hex" })).toEqual({
    message: "matches.errors.already_playing",
  });

  const path = `/matches/${found.matchId}`;
  expect((await server.call("GET", `/api${path}`, undefined, stranger.token)).status).toBe(403);
  const { seq, players } = await as(one)("GET", path);
  expect(players.map(({ userId }: { userId: number }) => userId)).toEqual([one.id, two.id]);
  const end = await as(one)("POST", `${path}/moves`, { move: { type: "resign" }, seq });
  expect(end.result).toMatchObject({ finished: true, rankings: [two.id, one.id] });
  expect((await as(one)("GET", "/matches/mine")).finished[0]).toMatchObject({
    myResult: "loss",
    opponents: [{ publicId: two.publicId }],
  });

  expect(await as(one)("POST", `${path}/rematch`)).toMatchObject({ status: "offered" });
  expect(await as(two)("GET", `${path}/rematch`)).toMatchObject({ status: "incoming" });
  const again = await as(two)("POST", `${path}/rematch`);
  // The first player learns of the new match by asking again, and must get the same answer as the
  // player who accepted.
  expect(await as(one)("GET", `${path}/rematch`)).toEqual(again);
  expect((await as(one)("GET", `/matches/${again.matchId}`)).status).toBe("active");
});

it("counts a player as present while they poll the match", async () => {
  const [listens, asks] = [await server.signIn(), await server.signIn()];
  await as(listens)("POST", "/matchmaking/queue", { gameId: "tictactoe" });
  const { matchId } = await as(asks)("POST", "/matchmaking/queue", { gameId: "tictactoe" });
  const table = server.connect(listens.token).subscribe(`presence-match.${matchId}`);
  await next(table, "pusher:subscription_succeeded");

  // Fakes just these two timers, before the poll, so that the timeout behind the player's presence
  // can be moved by hand while requests and promises go on as usual.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Starts listening before the request, since the event may arrive before its answer.
  const coming = next(table, "pusher:member_added");
  await as(asks)("GET", `/matches/${matchId}`);
  expect(await coming).toMatchObject({ info: { id: asks.id } });
  const leaving = next(table, "pusher:member_removed");
  vi.advanceTimersByTime(8000);
  expect(await leaving).toMatchObject({ info: { id: asks.id } });
  vi.useRealTimers();
});
