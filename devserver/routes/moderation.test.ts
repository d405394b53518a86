/*
 * Checks reports and blocks through the server's public calls: which reports are refused and when
 * the limit applies, and that a block keeps two players from being matched. Each test signs in its
 * own players, while the server is shared.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

it("accepts reports of other players with a valid reason, limited in number", async () => {
  const [me, them, blocked] = [await server.signIn(), await server.signIn(), await server.signIn()];
  await server.call("POST", `/api/blocks/${blocked.publicId}`, undefined, me.token);
  const report = async ({ publicId } = them, reason = "spam") => {
    const path = `/api/users/${publicId}/report`;
    const { status, data } = await server.call("POST", path, { reason }, me.token);
    return status < 300 ? "taken" : [status, data.message];
  };

  expect(await report(me)).toEqual([422, "reports.errors.self"]);
  expect(await report(blocked)).toEqual([422, "reports.errors.blocked"]);
  expect(await report(them, "boredom")).toEqual([422, "report.errors.generic"]);
  // The three refused reports above don't use up the limit: ten more are taken, and the one after
  // them gets 429.
  for (let time = 0; time < 10; time += 1) expect(await report()).toBe("taken");
  expect(await report()).toEqual([429, "report.errors.tooMany"]);
});

it("never matches two players if one has blocked the other", async () => {
  const [one, other, third] = [await server.signIn(), await server.signIn(), await server.signIn()];
  await server.call("POST", `/api/blocks/${one.publicId}`, undefined, other.token);
  const search = async ({ token }: typeof one) =>
    (await server.call("POST", "/api/matchmaking/queue", { gameId: "hex" }, token)).data.status;

  // Hex seats two, so without the block the second search would have been matched at once.
  expect([await search(one), await search(other)]).toEqual(["queued", "queued"]);
  // The third player has no blocks and completes a table.
  expect(await search(third)).toBe("matched");
});
