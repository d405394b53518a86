/*
 * Drives a running test server from outside, with HTTP requests, Pusher clients and plain
 * WebSockets, to check sign-in, input checks, channel access and restarts. One server serves all
 * tests, and the rooms group adds a route and a channel for the tests alone. Plain sockets are
 * used where a client library would not send what the test needs, such as broken messages or an
 * invented signature. The last test stops the server and starts it again.
 */
import type { PresenceChannel } from "pusher-js";
import { afterAll, beforeAll, expect, test } from "vitest";
import { WebSocket } from "ws";
import { buildSettings } from "../src/core/requests/buildSettings";
import type { Platform, RouteGroup } from "./routeGroup";
import { next, startTestServer, type TestServer } from "./testServer";

/** Channels that every signed-in player may enter, except one. */
const rooms = (platform: Platform): RouteGroup => ({
  calls: {
    "POST /say/:text": ({ params }) => {
      platform.publish("presence-room.7", "room.said", params);
      platform.publish("square", "square.said", params);
    },
  },
  channels: {
    "presence-room.:id": ({ username }, { id }) => id === "7" && { username },
  },
});

let server: TestServer;

beforeAll(async () => {
  server = await startTestServer(rooms);
});

afterAll(() => server.close());

/** A plain WebSocket that the server has greeted. */
async function openSocket(): Promise<WebSocket> {
  const socket = new WebSocket(`ws://${server.host}/app/${buildSettings.realtime.key}?v=8`);
  // Waits for the greeting, so that later listeners see only what comes after it. An error
  // rejects, which the restart test uses to see that no connection is possible.
  await new Promise((resolve, reject) => {
    socket.once("message", resolve);
    socket.once("error", reject);
  });
  return socket;
}

test("a code signs in once, and signing out ends the session", async () => {
  const phone = "09350000000";
  const { data: sent } = await server.call("POST", "/api/auth/otp/request", { phone });
  const again = await server.call("POST", "/api/auth/otp/request", { phone });
  expect(again).toMatchObject({ status: 429, data: { error: "auth.otp.throttled" } });
  expect(again.retryAfter).toBeGreaterThan(50);

  // Picks another code if the real one happens to be 000000, so the attempt is surely wrong.
  const wrong = { phone, code: sent.dev_code === "000000" ? "111111" : "000000" };
  expect((await server.call("POST", "/api/auth/otp/verify", wrong)).status).toBe(422);
  const right = { phone, code: sent.dev_code, devicePlatform: "web", deviceName: "Chrome" };
  const { data } = await server.call("POST", "/api/auth/otp/verify", right);
  expect(data.user).toMatchObject({ nameChosen: false, name: "" });
  // The wrong attempt above left the code usable, but the successful one has used it up.
  expect((await server.call("POST", "/api/auth/otp/verify", right)).status).toBe(422);

  await server.call("PATCH", "/api/me/profile", { name: "  سارا ", onboarding: true }, data.token);
  const user = await server.call("GET", "/api/user", undefined, data.token);
  expect(user.data).toMatchObject({ phone, name: "سارا", nameChosen: true });
  const { data: list } = await server.call("GET", "/api/me/sessions", undefined, data.token);
  expect(list.sessions).toMatchObject([{ platform: "web", label: "Chrome", current: true }]);

  expect((await server.call("POST", "/api/auth/logout", {}, data.token)).status).toBe(204);
  expect((await server.call("GET", "/api/user", undefined, data.token)).status).toBe(401);
});

test("invalid requests get a client error and never stop the server", async () => {
  const { token } = await server.signIn();
  // Sends the body as raw text, because several cases aren't valid JSON.
  const send = (method: string, path: string, body: string) =>
    fetch(`http://${server.host}${path}`, {
      method,
      headers: { "Content-Type": "application/json", Authorization: `Bearer ${token}` },
      body,
    }).then(({ status }) => status);
  // Covers an empty body, cut-off JSON, JSON that isn't an object, objects without the expected
  // fields, a __proto__ key and a control character.
  const bodies = ["", "{", "null", "[1]", '{"p":"%%%"}', '{"p":7}', '{"__proto__":1}', "\u0000"];
  for (const body of bodies) {
    expect(await send("POST", "/api/auth/otp/verify", body)).toBe(422);
    expect(await send("POST", "/broadcasting/auth", body)).toBe(422);
  }
  /** Can't be converted to a string. */
  const stone = '{"toString":1}';
  const endless = JSON.stringify("@".repeat(1_000_000));
  // Each row aims at a different route. The broken percent sequence in the friends path can't be
  // decoded, and must give 404 instead of an exception.
  for (const [method, path, body, status] of [
    ["POST", "/api/auth/google/result", `{"ticket":${stone}}`, 410],
    ["POST", "/api/auth/email/request", `{"email":${endless}}`, 422],
    ["PUT", "/api/me/game-progress", `{"slot":${stone},"base":0,"save":""}`, 422],
    ["PATCH", "/api/me/profile", `{"avatar":${stone}}`, 422],
    ["POST", "/api/friends/%E0%A4%A", "{}", 404],
    ["POST", "/api/nothing", "{}", 404],
  ] as const) {
    expect(await send(method, path, body), path).toBe(status);
  }

  const socket = await openSocket();
  for (const text of bodies) socket.send(text);
  // The three messages lack the data, then name a channel that can't become a string, then carry
  // such a signature.
  for (const event of ["subscribe", "unsubscribe"]) {
    socket.send(`{"event":"pusher:${event}"}`);
    socket.send(`{"event":"pusher:${event}","data":{"channel":${stone}}}`);
    socket.send(`{"event":"pusher:${event}","data":{"channel":"private-a","auth":${stone}}}`);
  }
  const answer = new Promise((resolve) =>
    socket.on("message", (text) => String(text).includes("pong") && resolve(true)),
  );
  // A pong on this same socket shows that none of the messages before it closed the connection or
  // stopped the server. Other answers are skipped.
  socket.send('{"event":"pusher:ping"}');
  await answer;
});

test("friends receive each other's events on private channels", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const client = server.connect(omid.token);
  const own = client.subscribe(`private-App.Models.User.${omid.id}`);
  await next(own, "pusher:subscription_succeeded");
  // A player may enter their own user channel, but another player's is refused with 403.
  const foreign = client.subscribe(`private-App.Models.User.${sara.id}`);
  expect(await next(foreign, "pusher:subscription_error")).toMatchObject({ status: 403 });

  const asked = next(own, "friend.request");
  await server.call("POST", `/api/friends/${omid.publicId}`, undefined, sara.token);
  expect(await asked).toMatchObject({ user: { publicId: sara.publicId } });
  const accept = `/api/friends/${sara.publicId}/accept`;
  expect((await server.call("POST", accept, undefined, omid.token)).data).toEqual({
    status: "friends",
  });

  const seen = next(own, "friend.presence");
  await server.call("POST", "/api/me/presence", { screen: "home" }, sara.token);
  expect(await seen).toEqual({ publicId: sara.publicId, online: true });
  const { data: overview } = await server.call("GET", "/api/friends", undefined, omid.token);
  expect(overview.friends).toMatchObject([{ publicId: sara.publicId, online: true }]);

  await server.call("POST", `/api/blocks/${omid.publicId}`, undefined, sara.token);
  // After a block, the blocked player's request is refused with a message that doesn't mention the
  // block.
  const refused = await server.call("POST", `/api/friends/${sara.publicId}`, undefined, omid.token);
  expect(refused).toMatchObject({ status: 422, data: { message: "friends.errors.unavailable" } });
});

test("presence channels list their members, and public channels need no signature", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const [first, second] = [server.connect(sara.token), server.connect(omid.token)];
  const room = first.subscribe("presence-room.7") as PresenceChannel;
  await next(room, "pusher:subscription_succeeded");
  const square = server.connect("").subscribe("square");
  await next(square, "pusher:subscription_succeeded");

  // Listens before the second player enters, since only those already inside are told of a new
  // member.
  const joining = next(room, "pusher:member_added");
  const other = second.subscribe("presence-room.7") as PresenceChannel;
  await next(other, "pusher:subscription_succeeded");
  expect(await joining).toMatchObject({ id: omid.publicId });
  expect(other.members.get(sara.publicId).info).toEqual({ username: sara.username });

  const said = [room, other].map((channel) => next(channel, "room.said"));
  const called = next(square, "square.said");
  await server.call("POST", "/api/say/salam");
  expect(await Promise.all([...said, called])).toEqual(Array(3).fill({ text: "salam" }));

  const leaving = next(room, "pusher:member_removed");
  // Dropping the connection without unsubscribing must remove the member as well.
  second.disconnect();
  expect(await leaving).toMatchObject({ id: omid.publicId });
  // The rooms group returns false for each id but 7, which the server answers with 403.
  const closed = first.subscribe("presence-room.8");
  expect(await next(closed, "pusher:subscription_error")).toMatchObject({ status: 403 });
});

test("a forged signature can't join a channel", async () => {
  const socket = await openSocket();
  const answer = new Promise((resolve) => socket.once("message", (text) => resolve(String(text))));
  const channel = "private-App.Models.User.1";
  // Right key and right length, but an invented signature, so a check of the form alone would let
  // it pass.
  const auth = `${buildSettings.realtime.key}:${"0".repeat(64)}`;
  socket.send(JSON.stringify({ event: "pusher:subscribe", data: { channel, auth } }));
  expect(await answer).toContain("pusher:error");
});

test("a stopped server doesn't answer, and keeps all sessions when it restarts", async () => {
  const { token } = await server.signIn();
  const socket = await openSocket();
  // Listens before the stop, because the socket may close before the call returns.
  const dropped = new Promise((resolve) => socket.once("close", resolve));
  await server.call("POST", "/__platform/down");
  await dropped;
  // The call rejects because there is no answer at all; an error status would resolve.
  await expect(server.call("GET", "/api/status")).rejects.toThrow();
  await expect(openSocket()).rejects.toThrow();
  // The control path is still answered while the API is down.
  await server.call("POST", "/__platform/up");
  await openSocket();
  // The token is from before the stop, so sessions must outlast it.
  expect((await server.call("GET", "/api/user", undefined, token)).status).toBe(200);
});
