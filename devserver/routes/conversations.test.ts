/*
 * Runs direct messages and the lobby chat through a real server, over both HTTP and the socket.
 * Each test waits until its subscription is confirmed and starts listening for an event before
 * causing it, since an event sent earlier would be missed. The control calls under `/__platform`
 * stand in for moderators and operators.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

const api = (method: string, path: string, { token }: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, token);

test("friends write to each other, and each conversation is identified by the other player's id", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  // The id is sent in upper case to check that the path accepts it in either case.
  const toOmid = `/dm/${omid.publicId.toUpperCase()}`;
  // They aren't friends yet, so writing is refused.
  const refused = await api("POST", toOmid, sara, { body: "salam" });
  expect(refused).toMatchObject({ status: 403, data: { message: "chat.errors.dm_not_allowed" } });
  await api("POST", `/friends/${omid.publicId}`, sara);
  await api("POST", `/friends/${sara.publicId}/accept`, omid);

  const own = server.connect(omid.token).subscribe(`private-App.Models.User.${omid.id}`);
  await next(own, "pusher:subscription_succeeded");
  const heard = next(own, "chat.message");
  const sent = await api("POST", toOmid, sara, { body: "salam", kind: "text" });
  expect(sent).toMatchObject({ status: 201, data: { message: { seq: 1, body: "salam" } } });
  // The channel is named after the other player as seen by the receiver: Omid's copy carries
  // Sara's id.
  expect(await heard).toMatchObject({
    ...sent.data.message,
    channel: `dm.${sara.publicId}`,
  });

  const inbox = async () => (await api("GET", "/dm", omid)).data;
  expect(await inbox()).toMatchObject({
    unreadConversations: 1,
    conversations: [{ partner: { publicId: sara.publicId }, last: { mine: false }, unread: 1 }],
  });
  // Opening the thread also marks it as read, which the next inbox check relies on.
  const { data: thread } = await api("GET", `/dm/${sara.publicId}`, omid);
  expect(thread).toMatchObject({ canSend: true, more: false, messages: [{ body: "salam" }] });
  expect(await inbox()).toMatchObject({ unreadConversations: 0 });

  const removed = next(own, "chat.removed");
  await server.call("POST", `/__platform/dm/remove?line=${sent.data.message.id}`);
  expect(await removed).toEqual({ id: sent.data.message.id, channel: `dm.${sara.publicId}` });
  await api("DELETE", `/friends/${sara.publicId}`, omid);
  // Ending the friendship stops new messages but leaves the thread readable. It is empty here
  // because its only message was removed above.
  expect((await api("GET", toOmid, sara)).data).toMatchObject({ canSend: false, messages: [] });
});

test("members write in the lobby with a pause between messages, and guests can read", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  // Uses `fetch` directly because the lobby call needs a visit header besides the token.
  const read = async (player: TestPlayer, query = "") => {
    const answer = await fetch(`http://${server.host}/api/chat/global${query}`, {
      headers: { Authorization: `Bearer ${player.token}`, "X-Tarnivo-Lobby-Visit": player.token },
    });
    return answer.json();
  };
  const { channel } = await read(omid);
  const room = server.connect(omid.token).subscribe(`presence-${channel}`);
  await next(room, "pusher:subscription_succeeded");

  const say = (player: TestPlayer, fields: object) =>
    api("POST", "/chat/global/messages", player, fields);
  const heard = next(room, "chat.message");
  const { status, data: line } = await say(sara, { body: "کسی هست؟" });
  expect([status, line.channel]).toEqual([201, channel]);
  expect(await heard).toEqual(line);
  // Repeating the same text gets its own error, even though the pause is running as well.
  expect((await say(sara, { body: "کسی هست؟" })).data.message).toBe("chat.errors.repeating");
  // A different text straight afterwards runs into the pause of three seconds.
  const hasty = await say(sara, { body: "سلام" });
  expect(hasty).toMatchObject({ status: 429, data: { retryAfter: 3 }, retryAfter: 3 });
  await say(omid, { kind: "sticker", body: "animals/hello", guestNamed: false });
  // Accepted right after Sara's text, because stickers have a pause of their own, ten seconds
  // long.
  await say(sara, { kind: "sticker", body: "animals/laugh", guestVisible: false });

  expect(await read(sara)).toMatchObject({
    messages: [{ body: "کسی هست؟" }, { body: "animals/hello" }, { body: "animals/laugh" }],
    cooldowns: { message: { seconds: 3, exempt: false }, sticker: { seconds: 10, remaining: 10 } },
  });
  // `before` excludes the given number, so only the first message is left.
  expect((await read(sara, "?before=2")).messages).toMatchObject([{ id: line.id }]);
  // Called without a token, as a guest. Sara's sticker is missing because of `guestVisible:
  // false`, and Omid's appears without his id because of `guestNamed: false`.
  const { data: shown } = await server.call("GET", "/api/chat/global/preview?view=room");
  expect(shown).toMatchObject({
    room: channel,
    hasMore: false,
    messages: [
      { user: { publicId: sara.publicId }, stickerLabel: null },
      { user: { publicId: null }, stickerLabel: { en: "Hello!" } },
    ],
  });

  // Switching the lobby off blocks writing; the text isn't a repeat, so that can't be the cause.
  await server.call("POST", "/__platform/status", { switchesOff: ["chat.global"] });
  expect((await say(omid, { body: "؟" })).data.message).toBe("switches.off.chat.global");

  const moved = next(room, "chat.moved");
  await server.call("POST", "/__platform/lobby/move");
  // The move has to be announced before the new channel name is read.
  await moved;
  expect((await read(omid)).channel).not.toBe(channel);
});
