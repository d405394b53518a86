/*
 * Plays one hex table through its chat over the test server: what is accepted, who may speak,
 * resent messages, reports, blocks and the rate limit. The steps share one match and build on one
 * another, so their order matters: the later counts depend on the lines stored before them.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

it("players of a table can chat with valid messages and reactions, limited in rate", async () => {
  const [one, two, stranger] = [
    await server.signIn(),
    await server.signIn(),
    await server.signIn(),
  ];
  // The calls run one after the other, and the second one fills the table. The stranger never
  // queues, so they have no seat and later get a 403.
  for (const { token } of [one, two]) {
    await server.call("POST", "/api/matchmaking/queue", { gameId: "hex" }, token);
  }
  const { data: active } = await server.call("GET", "/api/matches/active", undefined, one.token);
  const path = `/api/matches/${active.matchId}/chat`;
  const say = async (kind: string, body: string, { token } = one) => {
    const { status, data } = await server.call("POST", path, { kind, body }, token);
    return [status, data?.message ?? data?.body];
  };

  expect(await say("text", "  hello ")).toEqual([201, "hello"]);
  expect(await say("sticker", "animals/bravo")).toEqual([201, "animals/bravo"]);
  expect(await say("text", " ")).toEqual([422, "chat.errors.empty"]);
  expect(await say("text", "x".repeat(301))).toEqual([422, "chat.errors.too_long"]);
  expect(await say("quick", "nonsense")).toEqual([422, "chat.bad_quick"]);
  expect(await say("shout", "hello")).toEqual([422, "chat.errors.bad_body"]);
  expect((await say("text", "hello", stranger))[0]).toBe(403);

  // Browsers resend a request when its connection was closed.
  for (const { token } of [one, one, two]) {
    // The first player sends the same key twice, and the second send gets 201 without adding a
    // line. The other player's equal key still counts as a new message, so the chat holds hello,
    // the sticker and two times gg.
    const body = { kind: "quick", body: "gg", key: "a1" };
    expect((await server.call("POST", path, body, token)).status).toBe(201);
  }
  const { data: said } = await server.call("GET", path, undefined, two.token);
  expect(said.messages).toHaveLength(4);
  const report = async (line: string, { token } = two) =>
    (await server.call("POST", `${path}/${line}/report`, { reason: "abuse" }, token)).status;
  expect(await report(said.messages[0].id)).toBeLessThan(300);
  expect(await report(said.messages[0].id, one)).toBe(422);
  expect(await report("nonsense")).toBe(404);

  await server.call("POST", `/api/blocks/${one.publicId}`, undefined, two.token);
  const { data } = await server.call("GET", path, undefined, two.token);
  // A block removes no lines from the answer. It only adds the player's public id to the hidden
  // list.
  expect(data.messages.map(({ body }: { body: string }) => body)).toEqual([
    "hello",
    "animals/bravo",
    "gg",
    "gg",
  ]);
  expect(data.hidden).toEqual([one.publicId]);

  // The first player has three stored lines by now; after three more, the next is refused.
  for (let line = 0; line < 3; line += 1) await say("quick", "hi");
  expect((await say("quick", "hi"))[0]).toBe(429);
});
