/*
 * Plays whole party stories against a running test server, as several signed-in players over HTTP
 * and, where events matter, over live channels. The server is started once for all tests, and each
 * test signs in new players, so parties and friendships don't carry over. Requests are awaited one
 * after another where the joining order or the party version decides the result.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

/**
 * Gives one player's requests. Only the response body comes back, so a refusal shows up as an
 * object with a message, not as an exception.
 */
const as =
  ({ token }: TestPlayer) =>
  async (method: string, path: string, body?: object) =>
    (await server.call(method, `/api${path}`, body, token)).data;

const players = (count: number) =>
  Promise.all(Array.from({ length: count }, () => server.signIn()));

it("gathers players, seats as many as the game allows, and stays together after the match", async () => {
  const [host, friend, late] = (await players(3)) as [TestPlayer, TestPlayer, TestPlayer];
  // A party without guests doesn't prevent its host from joining another one.
  await as(friend)("POST", "/party", {});
  const { party: opened } = await as(host)("POST", "/party", {});
  expect(opened).toMatchObject({ leaderId: host.publicId, gameId: null, status: "gathering" });
  for (const guest of [friend, late]) {
    await as(guest)("POST", "/party/join", { code: opened.code.toLowerCase() });
  }
  expect(await as(friend)("POST", "/party", {})).toEqual({
    message: "party.errors.already_in_party",
  });
  expect(await as(friend)("PATCH", "/party/game", { gameId: "tictactoe" })).toEqual({
    message: "party.errors.not_leader",
  });
  const { party: chosen } = await as(host)("PATCH", "/party/game", { gameId: "tictactoe" });
  expect(chosen.participants).toEqual([host.publicId, friend.publicId]);

  const participants = [late.publicId, host.publicId];
  const { party: swapped } = await as(host)("PATCH", "/party/participants", { participants });
  // The swap has raised the version, so a start with the version from before it is refused, and
  // nobody starts a line-up they haven't seen.
  expect(await as(host)("POST", "/party/match", { version: chosen.version })).toEqual({
    message: "party.errors.stale",
  });
  // Both requests carry a valid version, but start sets a flag before it waits for the match, so a
  // second request meanwhile meets the obstacle "busy". The first one sent is expected to win.
  const [{ matchId }, again] = await Promise.all([
    as(host)("POST", "/party/match", { version: swapped.version }),
    as(host)("POST", "/party/match", { version: swapped.version }),
  ]);
  expect(again.matchId).toBeUndefined();
  expect((await as(friend)("GET", "/party")).party).toMatchObject({
    status: "in_match",
    matchId,
    participants,
  });

  const { seq } = await as(host)("GET", `/matches/${matchId}`);
  await as(host)("POST", `/matches/${matchId}/moves`, { move: { type: "resign" }, seq });
  await as(host)("POST", "/party/leave", {});
  // The match ended with the line-up late, host, which rotates to host, late. When the host
  // leaves, late keeps the seat, friend takes the free one and, as the longest member, also
  // becomes leader.
  expect((await as(friend)("GET", "/party")).party).toMatchObject({
    status: "gathering",
    leaderId: friend.publicId,
    lastMatch: { id: matchId },
    participants: [late.publicId, friend.publicId],
  });
});

it("a quick table starts as soon as it is full", async () => {
  const [host, guest] = (await players(2)) as [TestPlayer, TestPlayer];
  const { party } = await as(host)("POST", "/party", { quick: true, gameId: "tictactoe" });
  expect(party.quickSeats).toBe(2);
  // The guest fills the second of two seats, so enter starts the match and waits for it. Starting
  // resets quickSeats to null.
  const joined = await as(guest)("POST", "/party/join", { code: party.code });
  expect(joined.party).toMatchObject({ id: party.id, status: "in_match", quickSeats: null });
  expect(await as(host)("GET", "/matches/active")).toMatchObject({ matchId: joined.party.matchId });
});

it("a host who returns soon gets the previous code, which friends may already have", async () => {
  const [host] = (await players(1)) as [TestPlayer];
  const open = (gameId: string) => as(host)("POST", "/party", { quick: true, gameId });
  const { party } = await open("tictactoe");
  await as(host)("POST", "/party/leave");
  expect((await open("tictactoe")).party.code).toBe(party.code);
  await as(host)("POST", "/party/leave");
  // The held code belongs to the pair of host and game, so another game draws a new one.
  expect((await open("hex")).party.code).not.toBe(party.code);
});

it("only friends can be invited, and every member can cancel an invitation", async () => {
  const [host, friend, stranger] = (await players(3)) as [TestPlayer, TestPlayer, TestPlayer];
  await as(host)("POST", `/friends/${friend.publicId}`);
  await as(friend)("POST", `/friends/${host.publicId}/accept`);
  const { party } = await as(host)("POST", "/party", { gameId: "hex" });
  expect(await as(host)("POST", `/party/invites/${stranger.publicId}`)).toEqual({
    message: "party.errors.friends_only",
  });
  await as(host)("POST", `/party/invites/${friend.publicId}`);
  const [invite] = (await as(friend)("GET", "/party")).invites;
  expect(invite).toMatchObject({ partyId: party.id, gameId: "hex", size: 1 });
  await as(host)("DELETE", `/party/invites/${friend.publicId}`);
  // The same path is used twice: after the cancelled invitation it fails, after the new one it
  // lets the friend in.
  const accept = `/party/inbox/${party.id}/accept`;
  expect(await as(friend)("POST", accept)).toEqual({ message: "party.errors.invite_gone" });

  await as(host)("POST", `/party/invites/${friend.publicId}`);
  const { party: entered } = await as(friend)("POST", accept);
  expect(entered).toMatchObject({ invites: [], members: [{ leader: true }, { leader: false }] });
  // The spaces around the text are expected to be trimmed, and the first message of a party gets
  // id 1.
  await as(friend)("POST", "/party/messages", { kind: "text", body: " سلام " });
  expect((await as(host)("GET", "/party/messages")).messages).toMatchObject([
    { id: 1, body: "سلام", user: { publicId: friend.publicId } },
  ]);
});

it("informs a player's other devices when they leave", async () => {
  const [host] = (await players(1)) as [TestPlayer];
  const { party } = await as(host)("POST", "/party", {});
  const own = server.connect(host.token).subscribe(`private-App.Models.User.${host.id}`);
  await next(own, "pusher:subscription_succeeded");
  // Waits from before the request, since the event may arrive ahead of the response.
  const ended = next(own, "party.ended");
  await as(host)("POST", "/party/leave", {});
  expect(await ended).toEqual({ partyId: party.id });
});

it("sends nothing more to a removed player", async () => {
  const [host, guest] = (await players(2)) as [TestPlayer, TestPlayer];
  const { party } = await as(host)("POST", "/party", {});
  await as(guest)("POST", "/party/join", { code: party.code });
  const phone = server.connect(guest.token);
  const room = phone.subscribe(`presence-party.${party.id}`);
  const own = phone.subscribe(`private-App.Models.User.${guest.id}`);
  await Promise.all([room, own].map((each) => next(each, "pusher:subscription_succeeded")));
  const heard: string[] = [];
  room.bind("party.message", ({ message }: { message: { body: string } }) => {
    heard.push(message.body);
  });
  const say = (body: string) => as(host)("POST", "/party/messages", { kind: "text", body });
  await say("با هم");
  await as(host)("DELETE", `/party/members/${guest.publicId}`);
  await say("بی او");
  // This event travels over the same connection after the second message, so once it is here, a
  // message still delivered to the guest would already be in heard. Removal leaves the private
  // channel open.
  const later = next(own, "friend.request");
  await as(host)("POST", `/friends/${guest.publicId}`, {});
  await later;
  expect(heard).toEqual(["با هم"]);
});
