/*
 * Sets the number of bot tables with a lever, then checks through the list of live matches that
 * they appear, progress and disappear again.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

it("starts matches between bots as soon as somebody opens the list of live matches", async () => {
  const { token } = await server.signIn();
  const read = async (path: string) =>
    (await server.call("GET", `/api/matches${path}`, undefined, token)).data;
  // Shows that the list is empty beforehand, so the matches below come from the lever.
  expect((await read("/live?view=home")).matches).toEqual([]);

  await server.call("POST", "/__platform/bot-tables?count=3");
  const { matches } = await read("/live?view=home");
  // Counts distinct games, so three tables of the same game would fail.
  expect(new Set(matches.map(({ gameId }: { gameId: string }) => gameId)).size).toBe(3);
  // In some games turns take half a minute, so one progressing table is enough.
  const furthest = async () =>
    Math.max(
      ...(await Promise.all(
        matches.map(
          async ({ matchId }: { matchId: string }) => (await read(`/${matchId}/watch`)).seq,
        ),
      )),
    );
  const first = await furthest();
  // One more step isn't enough: starting from 4, some table has to reach 6.
  await expect.poll(furthest).toBeGreaterThan(first + 1);

  await server.call("POST", "/__platform/bot-tables?count=0");
  expect((await read("/live?view=home")).matches).toEqual([]);
});
