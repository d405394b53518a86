/*
 * Follows the inbox through the API: which events create a notification, how entries are opened,
 * paged and marked as read, and how reminders and climbing news arrive. All tests share one server
 * and its clock, which the reminder test moves forward by weeks. Each test therefore signs in
 * players of its own and checks only their inboxes. An added control sets a player's altitude
 * directly, so that the summit is within reach of one match.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Notification } from "../../src/account/inbox/notification";
import { createAccounts, playerBy } from "../accounts";
import { nowSeconds } from "../clock";
import type { Platform, RouteGroup } from "../routeGroup";
import { seasonAt } from "../season/calendar";
import { MOUNTAIN } from "../season/mountain";
import { climbOf } from "../season/standing";
import { next, startTestServer, type TestPlayer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  // The control is declared further down, which works because this callback runs only after the
  // whole module has been evaluated.
  server = await startTestServer(liftControl);
});
afterAll(() => server.close());

/** Lets the test move a player up the mountain directly. */
const liftControl = (platform: Platform): RouteGroup => ({
  calls: {},
  controls: {
    "POST /lift": ({ query }) => {
      const { standing } = playerBy(platform.part(createAccounts), query.get("player"))!;
      // The season comes from the server's clock, because climbs are stored per season and the
      // clock may have been moved by an earlier test.
      const { key } = seasonAt(nowSeconds());
      const altitudeCm = Number(query.get("to"));
      // Keeps the other fields of the player's climb and replaces only the altitude and the number
      // of results.
      standing.climbs.set(key, { ...climbOf(standing, key), altitudeCm, results: 1 });
    },
  },
});

const api = (method: string, path: string, { token }: TestPlayer, body?: object) =>
  server.call(method, `/api${path}`, body, token);
const inbox = async (player: TestPlayer, query = "") =>
  (await api("GET", `/notifications${query}`, player)).data;
const typesOf = ({ notifications }: { notifications: Notification[] }) =>
  notifications.map(({ type }) => type);

test("social events create one notification each, which opens the place to respond", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const own = server.connect(omid.token).subscribe(`private-App.Models.User.${omid.id}`);
  await next(own, "pusher:subscription_succeeded");
  // Set up before the request is sent, so that the event cannot arrive unheard.
  const asked = next(own, "friend.request");
  await api("POST", `/friends/${omid.publicId}`, sara);
  expect(await asked).toMatchObject({ user: { publicId: sara.publicId } });
  // A request that was withdrawn and sent again gives one notification.
  await api("DELETE", `/friends/${omid.publicId}`, sara);
  await api("POST", `/friends/${omid.publicId}`, sara);
  const { notifications, unread } = await inbox(omid);
  expect({ types: typesOf({ notifications }), unread }).toEqual({
    types: ["friend.request"],
    unread: 1,
  });
  const open = async (id: string) =>
    (await api("POST", `/notifications/${id}/open`, omid, { generation: null })).data;
  expect(await open(notifications[0].id)).toEqual({ kind: "friends", available: true });
  // Opening an entry also marks it as read, so the unread count falls from 1 to 0.
  expect(await inbox(omid)).toMatchObject({ unread: 0, notifications: [{ read: true }] });

  // The player's other devices follow.
  const accepted = next(own, "friend.accepted");
  // Omid accepts the request himself and still gets the event on his own channel, while the
  // notification goes to Sara.
  await api("POST", `/friends/${sara.publicId}/accept`, omid);
  expect(await accepted).toMatchObject({ user: { publicId: sara.publicId } });
  expect(typesOf(await inbox(sara))).toEqual(["friend.accepted"]);
  await api("POST", "/party", sara, {});
  await api("PATCH", "/party/game", sara, { gameId: "tictactoe" });
  await api("POST", `/party/invites/${omid.publicId}`, sara);
  // The newest entry comes first, so this is the invitation and not the older friend request.
  const [invitation] = (await inbox(omid)).notifications;
  expect(invitation).toMatchObject({
    type: "party.invite",
    payload: { user: { name: sara.username }, gameId: "tictactoe" },
  });
  await api("DELETE", `/party/invites/${omid.publicId}`, sara);
  // The notification outlives the withdrawn invitation: it still leads to the party, but as no
  // longer available.
  expect(await open(invitation.id)).toEqual({ kind: "party", available: false });
  // An unknown id leads back to the inbox instead of failing.
  expect(await open("nothing")).toEqual({ kind: "inbox", available: false });
});

test("a long inbox is loaded page by page, and can be marked as read as a whole", async () => {
  // Signed in before the news is posted, so that all 45 entries count as unread for this player.
  const reader = await server.signIn();
  const title = { fa: "خبر", en: "News" };
  for (let count = 0; count < 45; count += 1) {
    await server.call("POST", "/__platform/news", { title });
  }
  const first = await inbox(reader);
  expect(first).toMatchObject({ unread: 45, more: true });
  // The sequence number of the last entry on a page is the cursor for the next, older page.
  const second = await inbox(reader, `?before=${first.notifications.at(-1).seq}`);
  const last = await inbox(reader, `?before=${second.notifications.at(-1).seq}`);
  expect(last.more).toBe(false);
  const all = [first, second, last].flatMap(({ notifications }) => notifications);
  // Counts distinct ids, so an entry lost between two pages would show up here.
  expect(new Set(all.map(({ id }) => id)).size).toBe(45);
  // The last of the 45 entries is read by itself, which leaves 44 unread.
  await api("POST", `/notifications/${all[44].id}/read`, reader);
  expect((await api("GET", "/notifications/unread", reader)).data).toEqual({ unread: 44 });
  await api("POST", "/notifications/read-all", reader);
  expect((await api("GET", "/notifications/unread", reader)).data).toEqual({ unread: 0 });
});

test("games on the device are listed once each among the player's matches", async () => {
  const player = await server.signIn();
  const table = { game: "tictactoe", tiers: [1, 1], draw: false, moves: 5, durationSeconds: 9 };
  const withBot = { ...table, seats: ["me", "bot"], rankings: [1, 2], key: "a" };
  // The first result is sent twice with the same key. Both calls are accepted, but the three calls
  // leave only two matches in the list.
  for (const body of [
    withBot,
    withBot,
    { ...table, seats: ["guest", "guest"], rankings: [2, 1], key: "b" },
  ]) {
    expect((await api("POST", "/device/results", player, body)).status).toBe(204);
  }
  const { finished } = (await api("GET", "/matches/mine", player)).data;
  expect(finished).toHaveLength(2);
  // The player has the first seat and rank 1, which makes it a win. Where both seats are guests
  // there is no result of the player's own, hence null below.
  expect(finished).toContainEqual(
    expect.objectContaining({ kind: "bot", myResult: "win", source: "device" }),
  );
  expect(finished).toContainEqual(
    expect.objectContaining({ kind: "same_device", myResult: null, source: "local" }),
  );
});

test("absent players are reminded of a saved game at most twice, if they allow it", async () => {
  const [asked, silent] = [await server.signIn(), await server.signIn()];
  for (const player of [asked, silent]) {
    await api("PUT", "/me/saved-games", player, { gameId: "chess", saved: true });
    // Ends the player's presence, because reminders are meant for players who are away.
    await api("DELETE", "/me/presence", player);
  }
  // Only one of the two turns reminders on; the other keeps the default and must get none.
  await api("PATCH", "/me/settings", asked, { notifications: { reminders: true } });
  for (let day = 0; day < 28; day += 4) {
    // Each jump is four days and one second (4 × 86,400 + 1). Seven jumps cover 28 days, far more
    // time than two reminders need, so the limit is really tested.
    await server.call("POST", "/__platform/clock?seconds=345601");
  }
  const reminders = async (player: TestPlayer) =>
    typesOf(await inbox(player)).filter((type) => type === "game.reminder").length;
  expect([await reminders(asked), await reminders(silent)]).toEqual([2, 0]);
});

test("climbers are notified of their progress, and others when they are overtaken", async () => {
  const [loser, winner, other] = [
    await server.signIn(),
    await server.signIn(),
    await server.signIn(),
  ];
  const lift = ({ publicId }: TestPlayer, to: number) =>
    server.call("POST", `/__platform/lift?player=${publicId}&to=${to}`);
  // The winner starts 2 cm below the summit and the other player 1 cm below it, so one win takes
  // the winner past the other and up to the top.
  await lift(winner, MOUNTAIN.summitCm - 2);
  await lift(other, MOUNTAIN.summitCm - 1);

  await api("POST", "/matchmaking/queue", loser, { gameId: "tictactoe" });
  const { matchId } = (await api("POST", "/matchmaking/queue", winner, { gameId: "tictactoe" }))
    .data;
  const read = async () => (await api("GET", `/matches/${matchId}`, loser)).data;
  // Two moves each, so that both have played before the resignation. A line of three needs at
  // least five moves in all, so the game cannot end within the loop.
  for (let moves = 0; moves < 4; moves += 1) {
    const { seq, state } = await read();
    // Every position is read as the loser, so the turn decides whose token sends the move.
    const mover = state.turn === loser.id ? loser : winner;
    const move = { type: "move", ...state.legalMoves[0] };
    await api("POST", `/matches/${matchId}/moves`, mover, { move, seq });
  }
  // Read again, because the moves in the loop have changed the sequence number.
  const { seq } = await read();
  await api("POST", `/matches/${matchId}/moves`, loser, { move: { type: "resign" }, seq });
  // Ranks are settled some time after the match ends, so the inboxes are checked repeatedly until
  // the news is there.
  await vi.waitFor(async () => {
    expect(typesOf(await inbox(winner))).toEqual(["ascent.summit"]);
    const passed = { type: "ascent.passed", payload: { user: { publicId: winner.publicId } } };
    expect((await inbox(other)).notifications).toMatchObject([passed]);
    // Being beaten creates no notification; only the climber and the player who was overtaken hear
    // of it.
    expect(typesOf(await inbox(loser))).toEqual([]);
  });
});
