import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import Pusher, { type Channel, type PresenceChannel } from "pusher-js";
import { afterAll, beforeAll, expect, test } from "vitest";
import { WebSocket } from "ws";
import { buildSettings } from "@/core/buildSettings";
import { scrambleBody, unscrambleAnswer } from "@/core/scramble";
import type { Family, Platform } from "./family";
import { createPlatformServer, type PlatformServer } from "./platform";

/** A room that everyone signed in may enter by name, but for one. */
const rooms = (server: Platform): Family => ({
  calls: {
    "POST /say/:text": ({ params }) => {
      server.publish("presence-room.7", "room.said", params);
      server.publish("square", "square.said", params);
    },
  },
  channels: {
    "presence-room.:id": ({ username }, { id }) => id === "7" && { username },
  },
});

let http: Server;
let platform: PlatformServer;
let port: number;
const clients: Pusher[] = [];

beforeAll(async () => {
  platform = createPlatformServer([rooms]);
  http = createServer((request, response) => platform.request(request, response));
  http.on("upgrade", platform.upgrade);
  await new Promise<void>((resolve) => http.listen(0, "127.0.0.1", resolve));
  port = (http.address() as AddressInfo).port;
});

afterAll(() => {
  for (const client of clients) client.disconnect();
  platform.close();
  http.close();
});

interface Answer {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: each test reads the fields that it checks
  data: any;
  retryAfter: string | null;
}

async function call(method: string, path: string, body?: object, token = ""): Promise<Answer> {
  const answer = await fetch(`http://127.0.0.1:${port}${path}`, {
    method,
    headers: {
      "Content-Type": "application/json",
      "X-Obf": "1",
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: body && JSON.stringify({ p: scrambleBody(JSON.stringify(body)) }),
  });
  const text = await answer.text();
  return {
    status: answer.status,
    data: text && unscrambleAnswer(JSON.parse(text)),
    retryAfter: answer.headers.get("Retry-After"),
  };
}

let phones = 0;

async function signIn() {
  phones += 1;
  const phone = `0912${String(phones).padStart(7, "0")}`;
  const { data: sent } = await call("POST", "/api/auth/otp/request", { phone });
  const entry = { phone, code: sent.dev_code };
  const { data } = await call("POST", "/api/auth/otp/verify", entry);
  const { data: user } = await call("GET", "/api/user", undefined, data.token);
  return { phone, token: data.token as string, user };
}

function connect(token: string): Pusher {
  const client = new Pusher(buildSettings.realtime.key, {
    cluster: "",
    wsHost: "127.0.0.1",
    wsPort: port,
    forceTLS: false,
    enabledTransports: ["ws"],
    channelAuthorization: {
      transport: "ajax",
      endpoint: `http://127.0.0.1:${port}/broadcasting/auth`,
      headers: { Authorization: `Bearer ${token}` },
    },
  });
  clients.push(client);
  return client;
}

/** The next time that an event arrives. */
function next(source: Pick<Channel, "bind">, event: string): Promise<unknown> {
  return new Promise((resolve) => source.bind(event, resolve));
}

/** A bare connection, greeted by the server. */
async function openSocket(): Promise<WebSocket> {
  const socket = new WebSocket(`ws://127.0.0.1:${port}/app/${buildSettings.realtime.key}?v=8`);
  await new Promise((resolve, reject) => {
    socket.once("message", resolve);
    socket.once("error", reject);
  });
  return socket;
}

test("a code signs in, once, and sign-out ends the session", async () => {
  const phone = "09350000000";
  const { data: sent } = await call("POST", "/api/auth/otp/request", { phone });
  const again = await call("POST", "/api/auth/otp/request", { phone });
  expect(again).toMatchObject({ status: 429, data: { error: "auth.otp.throttled" } });
  expect(Number(again.retryAfter)).toBeGreaterThan(50);

  const wrong = { phone, code: sent.dev_code === "000000" ? "111111" : "000000" };
  expect((await call("POST", "/api/auth/otp/verify", wrong)).status).toBe(422);
  const right = { phone, code: sent.dev_code, devicePlatform: "web", deviceName: "Chrome" };
  const { data } = await call("POST", "/api/auth/otp/verify", right);
  expect(data.user).toMatchObject({ nameChosen: false, name: "" });
  expect((await call("POST", "/api/auth/otp/verify", right)).status).toBe(422);

  await call("PATCH", "/api/me/profile", { name: "  سارا ", onboarding: true }, data.token);
  const user = await call("GET", "/api/user", undefined, data.token);
  expect(user.data).toMatchObject({ phone, name: "سارا", nameChosen: true });
  const { data: list } = await call("GET", "/api/me/sessions", undefined, data.token);
  expect(list.sessions).toMatchObject([{ platform: "web", label: "Chrome", current: true }]);

  expect((await call("POST", "/api/auth/logout", {}, data.token)).status).toBe(204);
  expect((await call("GET", "/api/user", undefined, data.token)).status).toBe(401);
});

test("no request stops the server", async () => {
  const { token } = await signIn();
  const raw = (path: string, body: string, type = "application/json") =>
    fetch(`http://127.0.0.1:${port}${path}`, {
      method: "POST",
      headers: { "Content-Type": type, Authorization: `Bearer ${token}` },
      body,
    }).then(({ status }) => status);
  const bodies = ["", "{", "null", "[1]", '{"p":"%%%"}', '{"p":7}', '{"__proto__":1}', "\u0000"];
  for (const body of bodies) {
    expect(await raw("/api/auth/otp/verify", body)).toBe(422);
    expect(await raw("/broadcasting/auth", body)).toBe(422);
  }
  expect(await raw("/api/friends/%E0%A4%A", "{}")).toBe(404);
  expect(await raw("/api/nothing", "{}")).toBe(404);
  const socket = await openSocket();
  for (const text of [...bodies, '{"event":"pusher:subscribe"}']) socket.send(text);
  socket.send('{"event":"pusher:subscribe","data":{"channel":{}}}');
  expect((await call("GET", "/api/status")).data.level).toBe("open");
});

test("friends hear of each other on channels that nobody else can enter", async () => {
  const [sara, omid] = [await signIn(), await signIn()];
  const client = connect(omid.token);
  const own = client.subscribe(`private-App.Models.User.${omid.user.id}`);
  await next(own, "pusher:subscription_succeeded");
  const foreign = client.subscribe(`private-App.Models.User.${sara.user.id}`);
  expect(await next(foreign, "pusher:subscription_error")).toMatchObject({ status: 403 });

  const asked = next(own, "friend.request");
  await call("POST", `/api/friends/${omid.user.publicId}`, undefined, sara.token);
  expect(await asked).toMatchObject({ user: { publicId: sara.user.publicId } });
  const accept = `/api/friends/${sara.user.publicId}/accept`;
  expect((await call("POST", accept, undefined, omid.token)).data).toEqual({ status: "friends" });

  const seen = next(own, "friend.presence");
  await call("POST", "/api/me/presence", { screen: "home" }, sara.token);
  expect(await seen).toEqual({ publicId: sara.user.publicId, online: true });
  const { data: overview } = await call("GET", "/api/friends", undefined, omid.token);
  expect(overview.friends).toMatchObject([{ publicId: sara.user.publicId, online: true }]);

  await call("POST", `/api/blocks/${omid.user.publicId}`, undefined, sara.token);
  const refused = await call("POST", `/api/friends/${sara.user.publicId}`, undefined, omid.token);
  expect(refused).toMatchObject({ status: 422, data: { message: "friends.errors.unavailable" } });
});

test("a room knows who is in it, and a square needs no ticket", async () => {
  const [sara, omid] = [await signIn(), await signIn()];
  const [first, second] = [connect(sara.token), connect(omid.token)];
  const room = first.subscribe("presence-room.7") as PresenceChannel;
  await next(room, "pusher:subscription_succeeded");
  const square = connect("").subscribe("square");
  await next(square, "pusher:subscription_succeeded");

  const joining = next(room, "pusher:member_added");
  const other = second.subscribe("presence-room.7") as PresenceChannel;
  await next(other, "pusher:subscription_succeeded");
  expect(await joining).toMatchObject({ id: omid.user.publicId });
  expect(other.members.get(sara.user.publicId).info).toEqual({ username: sara.user.username });

  const said = [room, other].map((channel) => next(channel, "room.said"));
  const called = next(square, "square.said");
  await call("POST", "/api/say/salam");
  expect(await Promise.all([...said, called])).toEqual(Array(3).fill({ text: "salam" }));

  const leaving = next(room, "pusher:member_removed");
  second.disconnect();
  expect(await leaving).toMatchObject({ id: omid.user.publicId });
  const closed = first.subscribe("presence-room.8");
  expect(await next(closed, "pusher:subscription_error")).toMatchObject({ status: 403 });
});

test("a forged ticket opens no channel", async () => {
  const socket = await openSocket();
  const answer = new Promise((resolve) => socket.once("message", (text) => resolve(String(text))));
  const channel = "private-App.Models.User.1";
  const auth = `${buildSettings.realtime.key}:${"0".repeat(64)}`;
  socket.send(JSON.stringify({ event: "pusher:subscribe", data: { channel, auth } }));
  expect(await answer).toContain("pusher:error");
});

test("a server that is down answers nothing, and comes back knowing everyone", async () => {
  const { token } = await signIn();
  const socket = await openSocket();
  const dropped = new Promise((resolve) => socket.once("close", resolve));
  await call("POST", "/__platform/down");
  await dropped;
  await expect(call("GET", "/api/status")).rejects.toThrow();
  await expect(openSocket()).rejects.toThrow();
  await call("POST", "/__platform/up");
  await openSocket();
  expect((await call("GET", "/api/user", undefined, token)).status).toBe(200);
});
