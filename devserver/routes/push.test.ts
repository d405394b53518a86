/*
 * Follows push messages from registration to arrival, with mailboxes on the test server standing
 * in for a push service. The register helper signs a device up and returns a function that reads
 * its mailbox. The tests then change settings, log out or delete the mailbox, and look at what
 * still arrives. Messages may come after the call that caused them was answered, so arrivals are
 * polled.
 */
import { randomUUID } from "node:crypto";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const api = (method: string, path: string, { token }: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, token);

/** Registers a device for push messages; the result includes what it receives. */
async function register(player: TestPlayer) {
  const { data: before } = await api("GET", "/me/push?transport=web", player);
  expect(before).toMatchObject({ available: true, registered: false });
  // The mailbox is created with the server's public key, as a browser's subscription would be.
  const { data: box } = await server.call("POST", "/__platform/mailboxes", {
    sender: before.applicationServerKey,
  });
  // The client makes up the new generation and also names the one it just read, which is how the
  // server notices outdated writes.
  const generation = randomUUID();
  const body = {
    transport: "web",
    subscription: { endpoint: box.endpoint, keys: box.keys },
    generation,
    expectedGeneration: before.generation,
  };
  expect(await api("PUT", "/me/push", player, body)).toMatchObject({
    status: 200,
    data: { registered: true, generation },
  });
  // A repeated write has an outdated generation.
  expect((await api("PUT", "/me/push", player, body)).status).toBe(409);
  // The tests expect each read to return just what came since the previous one.
  const arrived = async () =>
    (await server.call("GET", `/__platform/mailboxes/${box.id}`)).data.messages;
  return { box, generation, arrived };
}

test("a closed phone gets the push messages that its player allows, until the session ends", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  await api("PATCH", "/me/settings", omid, { appearance: { locale: "en" } });
  const phone = await register(omid);
  await api("POST", `/friends/${omid.publicId}`, sara);
  await vi.waitFor(async () => {
    const [message] = await phone.arrived();
    expect(message).toMatchObject({ v: "2", generation: phone.generation, title: "Tarnivo" });
    expect(message.body).toContain("wants to be your friend.");
    const opened = await api("POST", `/notifications/${message.notificationId}/open`, omid, {
      generation: phone.generation,
    });
    expect(opened.data).toEqual({ kind: "friends", available: true });
  });

  // Friend messages are now off. Withdrawing the request and sending it again repeats the event
  // that caused the first message.
  await api("PATCH", "/me/settings", omid, { notifications: { friend: false } });
  await api("DELETE", `/friends/${omid.publicId}`, sara);
  await api("POST", `/friends/${omid.publicId}`, sara);
  const long = "x".repeat(300);
  // Omid's language is English, so his text comes from the title of 300 letters and a line break,
  // and has to be cut to 240.
  await server.call("POST", "/__platform/news", { title: { fa: long, en: `${long}\n` } });
  await vi.waitFor(async () => {
    const messages = await phone.arrived();
    // Exactly one message, the news, shows that the second friend request sent nothing.
    expect(messages).toHaveLength(1);
    expect(messages[0].body).toHaveLength(240);
  });

  await api("POST", "/auth/logout", omid);
  await server.call("POST", "/__platform/news", { title: { fa: "خبر", en: "News" } });
  // Polling can't prove that nothing comes, so a fixed pause gives an unwanted message time to
  // arrive.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(await phone.arrived()).toEqual([]);
});

test("a registration ends when the push service reports it as expired", async () => {
  const player = await server.signIn();
  const { box } = await register(player);
  await server.call("DELETE", `/__platform/mailboxes/${box.id}`);
  // The server learns that the mailbox is gone only when it tries to send, so something has to be
  // sent.
  await server.call("POST", "/__platform/news", { title: { fa: "خبر", en: "News" } });
  await vi.waitFor(async () => {
    const { data } = await api("GET", "/me/push?transport=web", player);
    expect(data.registered).toBe(false);
  });
});

test("refuses invalid push addresses", async () => {
  const player = await server.signIn();
  const body = { transport: "web", generation: randomUUID(), expectedGeneration: null };
  const { box } = await register(player);
  // Plain http to an outside host, another scheme, and text that isn't a URL. The keys are valid,
  // so the address alone causes the 422. An accepted address would give 409, because the expected
  // generation null is outdated after register.
  for (const endpoint of ["http://push.example/1", "file:///etc/hosts", "nothing"]) {
    const subscription = { endpoint, keys: box.keys };
    expect((await api("PUT", "/me/push", player, { ...body, subscription })).status).toBe(422);
  }
});
