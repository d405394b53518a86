/*
 * Checks what a profile shows to a signed-in viewer and to a guest, and how a bot met in
 * matchmaking appears in the same routes. Both tests share one server but sign in their own
 * players.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test("members and guests find a player by code, in upper or lower case", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const written = { bio: "شطرنج و چای", province: "fars", favoriteGame: "chess", birthYear: 1990 };
  await server.call("PATCH", "/api/me/profile", written, omid.token);
  // Omid asks, so the request is incoming from sara's side and she sees "pending_in".
  await server.call("POST", `/api/friends/${sara.publicId}`, undefined, omid.token);

  const code = omid.publicId.toUpperCase();
  expect(omid.publicId).toMatch(/^[a-z\d]{6}$/);
  const known = await server.call("GET", `/api/users/${code}`, undefined, sara.token);
  // Takes out the birth year, which was saved but must not appear in what others see.
  const { birthYear, ...shown } = written;
  expect(known.data).toMatchObject({ ...shown, friendship: "pending_in", games: [] });
  expect(known.data).not.toHaveProperty("birthYear");
  const seen = await server.call("GET", `/api/public/players/${code}`);
  expect(seen.data).toMatchObject({ publicId: omid.publicId, memberSince: expect.any(Number) });
  expect(seen.data).not.toHaveProperty("friendship");
  expect((await server.call("GET", "/api/public/players/zzzzzz")).status).toBe(404);
});

test("bots from matchmaking have a profile but no friends", async () => {
  const { token } = await server.signIn();
  // Sent before the player queues, so that it already applies when the search begins.
  await server.call("POST", "/__platform/bots?after=0");
  await server.call("POST", "/api/matchmaking/queue", { gameId: "hex" }, token);
  // Returns an empty list until there is a match, so polling can compare lengths from the start.
  const opponents = async () => {
    const { data } = await server.call("GET", "/api/matches/mine", undefined, token);
    return data.active[0]?.opponents ?? [];
  };
  await expect.poll(opponents).toHaveLength(1);
  const [bot] = await opponents();
  const { data } = await server.call("GET", `/api/users/${bot.publicId}`, undefined, token);
  expect(data).toMatchObject({ name: bot.name, isBot: true, friendship: "none" });
  // A bot's profile looks like a player's, yet a friend request to it is refused.
  const asked = await server.call("POST", `/api/friends/${bot.publicId}`, undefined, token);
  expect(asked).toMatchObject({ status: 422, data: { message: "friends.errors.bot" } });
});
