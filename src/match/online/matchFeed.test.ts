/*
 * Runs the match feed against a manual clock, fake channels and a scripted server answer, and
 * checks what it passes on to its callbacks. Each test opens its own feed, then drives it by
 * direct deliveries, channel messages, reads or the passing of time. The default callbacks write
 * short strings to one log, so a test can check their order and that nothing else was reported;
 * the paths of requests are collected separately. An answer has to be set before the read that
 * should receive it.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiResult } from "@/core/requests/request";
import type { GameState } from "@/runtime/rules/state";
import { createMatchFeed, type MatchFeedOptions } from "./matchFeed";
import type { MatchSnapshot, ReadMatch } from "./records";
import { createServerClock } from "./serverClock";
import { createChannels } from "./testChannels";

/**
 * The device's time in milliseconds when a feed opens. Deadlines are in seconds, so 1010 means ten
 * seconds later.
 */
const START = 1_000_000;

/**
 * `over` changes the first snapshot, which is also the default answer to reads, so a plain read
 * brings no newer state until a test replaces `scene.answer`. Seats count from 0, so user 2
 * appears in the log as seat 1.
 */
function openFeed(over: Partial<MatchSnapshot> = {}, options: Partial<MatchFeedOptions> = {}) {
  const clock = createManualClock(START);
  const channels = createChannels();
  const log: string[] = [];
  const asked: string[] = [];
  const snapshot: MatchSnapshot = {
    state: "s5",
    seq: 5,
    status: "active",
    players: [
      { userId: 1, seat: 0, name: "a" },
      { userId: 2, seat: 1, name: "b" },
      { userId: 3, seat: 2, name: "c", isBot: true },
    ],
    ...over,
  };
  const scene = { answer: { ok: true, status: 200, data: snapshot } as ApiResult };
  const request = (async (path: string) => {
    asked.push(path);
    return scene.answer;
  }) as never;
  const serverClock = createServerClock(clock, request);
  // Must happen before the feed is created, because the feed notes the clock's estimate at once
  // and later compares it with new ones.
  serverClock.hear(snapshot.serverTimeMs);
  const feed = createMatchFeed(
    {
      matchId: "7",
      serverClock,
      echo: channels.echo,
      snapshot: snapshot as ReadMatch,
      // Only "odd" counts as unreadable. Anything else passes, so most states can be plain
      // strings.
      readPosition: (state) => (state === "odd" ? null : (state as GameState)),
      myUserId: 1,
      onState: (state, { seq, answers }) =>
        log.push(`${state}@${seq}${answers ? `#${answers}` : ""}`),
      onEvent: ({ type }) => log.push(type),
      onEnded: () => log.push("ended"),
      onSeatsChanged: (seats) => log.push(`absent ${seats}`),
      onMissedTurns: (missed) => log.push(`missed ${JSON.stringify(missed)}`),
      onSpectators: (count) => log.push(`watched by ${count}`),
      onClosed: () => log.push("closed"),
      ...options,
    },
    { clock, request: serverClock.request },
  );
  return { feed, clock, channels, log, asked, scene, snapshot };
}

it("applies newer states, and the same `seq` again only from a private source", () => {
  const { feed, log, channels } = openFeed();
  channels.say(".state.updated", { state: "public", seq: 6 });
  // Older than 6, so it isn't applied, but its missed turns are logged: the feed takes them over
  // before it compares `seq`.
  expect(feed.deliver({ state: "older", seq: 5, missedTurns: { 2: 1 } })).toBe(false);
  expect(feed.deliver({ state: "repeat", seq: 6 })).toBe(false);
  expect(feed.deliver({ state: "mine", seq: 6 }, { authoritative: true, answers: 3 })).toBe(true);
  expect(log).toEqual(["public@6", 'missed {"2":1}', "mine@6#3"]);
});

it("measures the server's clock even from states that it drops", async () => {
  const { feed, clock } = openFeed({ deadline: 1010, serverTimeMs: START + 500 });
  expect(feed.current().meta).toMatchObject({ deadline: 1_010_000, clockOffsetMs: 500 });
  const offsetAfter = async (late: number, serverTimeMs: number) => {
    await clock.advance(late);
    feed.deliver({ state: "older", seq: 1, serverTimeMs });
    return feed.current().meta.clockOffsetMs;
  };
  // The server is 700 ms past the start and the device 100, which gives 600. The next message
  // would give 700 - 3100 = -2400, but the estimate stays.
  expect(await offsetAfter(100, START + 700)).toBe(600);
  // First a message that was delayed for three seconds; then the device's clock is set forward by
  // an hour.
  expect(await offsetAfter(3000, START + 700)).toBe(600);
  expect(await offsetAfter(3_600_000, START + 4000)).toBe(4000 - 3_603_100);
  expect(feed.current().state).toBe("s5");
});

it("corrects the turn's end after a message was delayed while the page was suspended", async () => {
  const ends: unknown[] = [];
  const { feed, clock, channels, scene, snapshot } = openFeed(
    { serverTimeMs: START },
    { onState: (_, { deadline, clockOffsetMs }) => ends.push(deadline! - clockOffsetMs!) },
  );
  const theirs = { ...snapshot, state: "s6", seq: 6, deadline: (START + 60_000) / 1000 };
  await clock.advance(40_000);
  channels.say(".state.updated", theirs);
  scene.answer = { ok: true, status: 200, data: { ...theirs, serverTimeMs: clock.now() } };
  for (let times = 0; times < 2; times++) await feed.resync(false, "visible");
  // The push arrives 40 seconds late, so the server seems 40 seconds behind and the turn's end
  // moves from 60 to 100 seconds. The first read sets the offset back to 0. That differs by more
  // than a second, so the same `seq` is shown again; the second read finds no difference and shows
  // nothing.
  expect(ends).toEqual([START + 100_000, START + 60_000]);
});

it("reads the match if nothing has arrived after the deadline", async () => {
  const { clock, asked } = openFeed({ deadline: (START + 20_000) / 1000 });
  // The read is due 3 seconds after the deadline: 20,000 + 3000 = 23,000 ms. Repeats are 15
  // seconds apart.
  await clock.advance(22_999);
  expect(asked).toEqual([]);
  await clock.advance(1);
  expect(asked).toEqual(["/matches/7?resync=overdue"]);
  await clock.advance(15_000);
  expect(asked).toHaveLength(2);
});

it("waits for the player's own view in games with hidden hands", async () => {
  const { feed, clock, asked } = openFeed({}, { privatePushes: true });
  // Not awaited yet: the call is already waiting for a private push, and the next line delivers
  // it.
  const pushed = feed.resync(true);
  feed.deliver({ state: "mine", seq: 5 }, { authoritative: true });
  expect(await pushed).toBe("newer");
  expect(await feed.resync(true)).toBe("unchanged");
  feed.deliver({ state: "public", seq: 6 });
  const silent = feed.resync(true);
  await clock.advance(400);
  // After 400 ms without a push, the feed reads the match. The answer still has `seq` 5, which
  // isn't above 6.
  expect(await silent).toBe("unchanged");
  expect(asked).toEqual(["/matches/7"]);
  feed.deliver({ state: "public", seq: 7 });
  const pending = feed.resync(true);
  feed.leave();
  expect(await pending).toBe("failed");
});

it("reads the player's own view only if its push was lost", async () => {
  const { feed, channels, log, scene, snapshot } = openFeed({}, { privatePushes: true });
  const read = (state: string, seq: number) => {
    scene.answer = { ok: true, status: 200, data: { ...snapshot, state, seq } };
    return feed.resync(false, "reconnect");
  };
  await read("mine", 5);
  channels.say(".state.updated", { state: "public", seq: 6 });
  await read("mine", 6);
  await read("mine again", 6);
  // The first read has the same `seq` as a state that isn't marked public, so it's dropped. The
  // second replaces the public state and clears that mark, so the third is dropped too.
  expect(log).toEqual(["public@6", "mine@6"]);
});

it("ignores a state that isn't valid for the game, and reads the match instead", async () => {
  const { feed, channels, log, asked, scene, snapshot } = openFeed();
  channels.say(".state.updated", { state: "odd", seq: 6 });
  expect([feed.current().state, feed.hasMissedState(), asked]).toEqual([
    "s5",
    true,
    ["/matches/7"],
  ]);
  scene.answer = { ok: true, status: 200, data: { ...snapshot, state: "odd", seq: 6 } };
  expect(await feed.resync()).toBe("failed");
  // A read whose own state is unreadable fails without starting another, or the feed would keep
  // asking.
  expect(asked).toHaveLength(2);
  channels.say(".state.updated", { state: "s7", seq: 7 });
  expect([log.at(-1), feed.hasMissedState()]).toEqual(["s7@7", false]);
});

it("reports who is missing at the table, and reads the match after each join", () => {
  const { channels, log, asked } = openFeed();
  channels.say("here", [{ id: 1 }, { id: 2 }]);
  channels.say("leaving", { id: 2 });
  channels.say("joining", { id: 2 });
  channels.say("here", [{ id: 1 }]);
  // The bot in seat 2 isn't reported, though it's not in the channel's list.
  expect(log).toEqual(["absent ", "absent 1", "absent ", "absent 1"]);
  const read = "/matches/7?resync=join";
  expect(asked).toEqual([read, read]);
});

it("doesn't report players as missing before they had time to join", async () => {
  const { channels, log, clock } = openFeed();
  channels.say("here", [{ id: 1 }]);
  await clock.advance(9999);
  expect(log).toEqual(["absent "]);
  await clock.advance(1);
  expect(log).toEqual(["absent ", "absent 1"]);
});

it("asks which player has left if the match continues without a move", () => {
  const { channels, asked } = openFeed({ state: { moveSeq: 4, turn: 1 } });
  channels.say(".state.updated", { state: { moveSeq: 5, turn: 2 }, seq: 6 });
  expect(asked).toEqual([]);
  // `seq` rises, but `moveSeq` and `turn` stay the same, which the feed takes as a player having
  // left.
  channels.say(".state.updated", { state: { moveSeq: 5, turn: 2 }, seq: 7 });
  expect(asked).toEqual(["/matches/7"]);
});

it("ends once, by a read or by any event about the end", async () => {
  const { feed, channels, log, scene, snapshot } = openFeed();
  scene.answer = {
    ok: true,
    status: 200,
    data: { ...snapshot, status: "abandoned", result: [1, 2] },
  };
  await feed.resync();
  await feed.resync();
  channels.say(".match.ended", { rankings: [1, 2], winnerId: 1 });
  // The second read adds nothing, because the end is already known. The channel's event is passed
  // on regardless, hence the second pair.
  expect(log).toEqual(["match.ended", "ended", "match.ended", "ended"]);
});

it("follows a spectator's channel when the server changes it, until watching ends", async () => {
  const spectator = { myUserId: null, spectating: true } as const;
  const { feed, channels, log, asked, scene, snapshot } = openFeed(
    { watchChannel: "w1" },
    spectator,
  );
  scene.answer = { ok: true, status: 200, data: { ...snapshot, watchChannel: "w2" } };
  await feed.resync();
  expect(channels.open).toEqual(["w2"]);
  // The second read follows from the switch to "w2", to catch what was sent before the
  // subscription.
  expect(asked).toEqual(["/matches/7/watch", "/matches/7/watch?resync=join"]);
  for (const [count, version] of [
    [3, 5],
    [9, 4],
    [-1, 6],
    [4, 5.5],
  ]) {
    // Version 4 is older than 5, and -1 isn't a valid count. That message's version 6 isn't
    // remembered, so 5.5 still counts as newer than 5.
    channels.say(".spectators.changed", { count, version });
  }
  scene.answer = { ok: false, status: 403, data: { message: "matches.errors.not_watchable" } };
  await feed.resync();
  // The refused read has already closed the match for this spectator, so this logs no second
  // "closed".
  channels.say(".spectate.closed");
  expect(log).toEqual(["watched by 3", "watched by 4", "closed"]);
});
