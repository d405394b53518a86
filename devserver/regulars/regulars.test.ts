/*
 * Runs the played accounts against a real test server, with the test acting as a new player
 * through the API and the event channel. The first test goes from the friend request to two
 * matches, the second covers alliances in both directions. Both tests share one server but sign in
 * anew. A wait for an event is created before the call that causes it, because the event may come
 * before the call returns.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { next, startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test("a player without friends finds a bot friend who answers, joins the party and plays", async () => {
  await server.call("POST", "/__platform/regulars?pace=0.02");
  const { token, id } = await server.signIn();
  const me = (method: string, path: string, body?: object) =>
    server.call(method, `/api${path}`, body, token);
  // The host writes its welcome in the language of these settings, so they are set before it can
  // notice the player.
  await me("PATCH", "/me/settings", { appearance: { locale: "en" } });
  const own = server.connect(token).subscribe(`private-App.Models.User.${id}`);
  // Nothing may happen before the subscription is confirmed, or the first events could be lost.
  await next(own, "pusher:subscription_succeeded");

  const asked = next(own, "friend.request");
  // `approachNewcomers` passes over people who have no chosen name or are not online. This call
  // and the next one make the player visible to the host.
  await me("PATCH", "/me/profile", { name: "Sara", onboarding: true });
  await me("POST", "/me/presence", {});
  const { user: host } = (await asked) as { user: { publicId: string } };
  const welcome = next(own, "chat.message");
  await me("POST", `/friends/${host.publicId}/accept`);
  expect(await welcome).toMatchObject({ channel: `dm.${host.publicId}` });

  const invited = next(own, "party.invite");
  await me("POST", `/dm/${host.publicId}`, { body: "Let’s play Chess" });
  const thread = async () => (await me("GET", `/dm/${host.publicId}`)).data.messages;
  // The welcome, the player's own message and the host's answer.
  await expect.poll(thread).toHaveLength(3);
  const { partyId } = (await invited) as { partyId: string };
  const found = next(own, "match.found");
  await me("POST", `/party/inbox/${partyId}/accept`);
  const { matchId } = (await found) as { matchId: string };
  const chess = (await me("GET", `/matches/${matchId}`)).data;
  expect(chess).toMatchObject({ status: "active", source: "party" });
  // Ends the first match at once, so that the player is free for the second part.
  await me("POST", `/matches/${matchId}/moves`, { move: { type: "resign" }, seq: chess.seq });
  await me("POST", "/party/leave");

  // By then the bot waits in a party of its own. It leaves that party to accept the invitation.
  const invitedAgain = next(own, "party.invite");
  await me("POST", `/dm/${host.publicId}`, { body: "Let’s play again" });
  await invitedAgain;
  await me("POST", "/party", { gameId: "tictactoe" });
  await me("POST", `/party/invites/${host.publicId}`);
  const party = async () => (await me("GET", "/party")).data.party;
  // The match needs both members, and the version sent below must be read after the host has
  // joined.
  await expect.poll(async () => (await party()).members).toHaveLength(2);
  const { data: begun } = await me("POST", "/party/match", { version: (await party()).version });
  const match = async () => (await me("GET", `/matches/${begun.matchId}`)).data;
  /** The start of the clock is a state update of its own. */
  const mayMove = async () => {
    const { seq, state } = await match();
    return seq > 1 && state.turn === id;
  };
  // The host has seat 0 and the player seat 1. Only the host counts as present, since the player
  // subscribes to the match channel afterwards.
  expect(await match()).toMatchObject({ players: [{}, { isBot: false }], presenceSeats: [0] });
  server.connect(token).subscribe(`presence-match.${begun.matchId}`);
  await expect.poll(mayMove).toBe(true);
  const { seq, state } = await match();
  const [move] = state.legalMoves;
  await me("POST", `/matches/${begun.matchId}/moves`, { move: { type: "move", ...move }, seq });
  await expect.poll(mayMove).toBe(true);
  // One step for the player's move and one for the host's reply.
  expect((await match()).seq).toBe(seq + 2);
});

test("bots have alliances, invite new players to them, and join those of people", async () => {
  await server.call("POST", "/__platform/regulars?pace=0.02");
  const { token, id } = await server.signIn();
  const me = (method: string, path: string, body?: object) =>
    server.call(method, `/api${path}`, body, token);
  const own = server.connect(token).subscribe(`private-App.Models.User.${id}`);
  await next(own, "pusher:subscription_succeeded");
  const invited = next(own, "alliance.invite");
  await me("PATCH", "/me/profile", { name: "Sara", onboarding: true });
  await me("POST", "/me/presence", {});
  await invited;
  // More than one page of alliances exists before the player founds one.
  expect((await me("GET", "/alliances")).data).toMatchObject({ meta: { hasMore: true } });

  // This policy lets the accounts apply, since they only skip `invite_only`, but leaves the
  // decision to the player.
  const body = { name: "Sara", tag: "sara1", joinPolicy: "approval_required" };
  const applied = next(own, "alliance.application");
  const { alliance } = (await me("POST", "/alliances", body)).data;
  await applied;
  const { data } = await me("GET", `/alliances/${alliance.id}/pending`);
  await me("POST", `/alliance-requests/${data.requests[0].id}/approve`);
  const said = async () =>
    (await me("GET", `/alliances/${alliance.id}/chat`)).data.messages.map(
      ({ kind }: { kind: string }) => kind,
    );
  // The player writes nothing here, so a text can only be the greeting of the account that was let
  // in.
  await expect.poll(said).toContain("text");
});
