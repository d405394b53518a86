/*
 * Tests how leases share a connection, and how socket states become the live signal that screens
 * get. The first two tests run `createLeasing` on a fake broadcaster that records open connections
 * and their channels. The others drive a socket store by hand on a manual clock and collect what
 * `watchLive` reports.
 */
import { expect, test } from "vitest";
import { createManualClock } from "../manualClock";
import { createStore } from "../store";
import { createLeasing } from "./lease";
import { watchLive } from "./live";
import type { RealtimeClient, SocketState } from "./protocol";
import { watchSilence } from "./silence";
import { createSocketTrust } from "./socketTrust";

/** A fake broadcaster. The test sends its events. */
function createBroadcaster() {
  // Disconnecting removes the entry, so the length is the number of connections open now.
  const open: { token: string; channels: Map<string, (event: string, data: unknown) => void> }[] =
    [];
  const connect = (token: string): RealtimeClient => {
    const connection = { token, channels: new Map() };
    open.push(connection);
    return {
      socket: { ...createStore<SocketState>("connected"), silent: createStore(false) },
      subscribe(wireName, hear) {
        connection.channels.set(wireName, hear);
        return { members: () => [], leave: () => void connection.channels.delete(wireName) };
      },
      disconnect: () => void open.splice(open.indexOf(connection), 1),
    };
  };
  return { open, connect };
}

test("leases share one subscription, and each removes only its own listeners", () => {
  const { open, connect } = createBroadcaster();
  const lease = createLeasing(connect, () => "1|a");
  const [table, chat] = [lease(), lease()];
  const heard: string[] = [];
  const state = (data: string) => heard.push(`table ${data}`);
  table.join("match.5").listen(".state.updated", state);
  // Joining twice adds no second hold, because holders are a set. The single `leave` below
  // therefore releases the channel for this lease.
  table.join("match.5");
  const chatChannel = chat
    .join("match.5")
    .listen(".state.updated", (data) => heard.push(`chat ${data}`));
  expect(open).toHaveLength(1);

  // The broadcaster uses the wire names: the channel with its prefix, the event without the
  // leading dot.
  const speak = (data: string) =>
    open[0]!.channels.get("presence-match.5")?.("state.updated", data);
  speak("1");
  table.leave("match.5");
  speak("2");
  expect(heard).toEqual(["table 1", "chat 1", "chat 2"]);

  chatChannel.stopListening(".state.updated");
  chat.leave("match.5");
  expect(open[0]!.channels.size).toBe(0);

  table.disconnect();
  // Leaving a channel doesn't end a lease, so the connection stays until both leases have
  // disconnected.
  expect(open).toHaveLength(1);
  chat.disconnect();
  expect(open).toHaveLength(0);
});

test("the first lease of a new session replaces the connection, and old leases get no more events", () => {
  const { open, connect } = createBroadcaster();
  let token = "1|a";
  const lease = createLeasing(connect, () => token);
  const old = lease();
  token = "2|b";
  // A new token changes nothing by itself. Tokens are compared only when a lease is taken.
  expect(old.dead).toBe(false);
  const fresh = lease();
  expect(open.map((connection) => connection.token)).toEqual(["2|b"]);
  expect(old.dead).toBe(true);
  // A dead lease hands out an inert channel, so this must not subscribe on the new connection.
  old.private("App.Models.User.1").listen(".friend.request", () => {});
  expect(open[0]!.channels.size).toBe(0);
  // The old lease must not lower the new connection's count, which would close it under `fresh`.
  old.disconnect();
  expect(fresh.dead).toBe(false);
});

const MINUTE = 60_000;

// Each course lists states and how many milliseconds each one lasts. The first two rows put the
// limit for a short-lived connection between 119 and 121 seconds.
test.each<[string, [SocketState, number][], boolean]>([
  [
    "drops after 119 seconds",
    [
      ["connected", 119_000],
      ["connecting", 0],
    ],
    true,
  ],
  [
    "drops after 121 seconds",
    [
      ["connected", 121_000],
      ["connecting", 0],
    ],
    false,
  ],
  [
    "is closed on purpose",
    [
      ["connected", 1000],
      ["disconnected", 0],
    ],
    false,
  ],
  [
    "never gets through",
    [
      ["connecting", 10_000],
      ["unavailable", 0],
    ],
    true,
  ],
  [
    "fails, then holds for three minutes",
    [
      ["failed", 0],
      ["connected", 3 * MINUTE],
    ],
    false,
  ],
])("distrust of a socket that %s", async (_name, course, distrusted) => {
  const clock = createManualClock(1000);
  const kept = new Map<string, string>();
  const storage = {
    get: (key: string) => kept.get(key) ?? null,
    // `Map.set` returns the map, so this reports success every time.
    set: (key: string, text: string) => Boolean(kept.set(key, text)),
    remove: (key: string) => kept.delete(key),
  };
  const trust = createSocketTrust(storage, clock);
  const socket = { ...createStore<SocketState>("initialized"), silent: createStore(false) };
  trust.track(socket);
  const live: boolean[] = [];
  watchLive({ connector: { socket } }, (now) => live.push(now), trust.distrusted);
  for (const [state, ms] of course) {
    socket.set(state);
    await clock.advance(ms);
  }
  expect(trust.distrusted.get()).toBe(distrusted);
  // Rows that end in "connecting" must report false, not stay without a report, because the socket
  // has been connected before.
  expect(live.at(-1)).toBe(course.at(-1)![0] === "connected");

  // The setting is stored for a day.
  expect(createSocketTrust(storage, clock).distrusted.get()).toBe(distrusted);
  await clock.advance(24 * 60 * MINUTE);
  expect(createSocketTrust(storage, clock).distrusted.get()).toBe(false);
});

test("a connection that has silently died counts as closed until the next message", async () => {
  const clock = createManualClock();
  const socket = createStore<SocketState>("connected");
  let answers = true;
  const silent = createStore(false);
  // The answer arrives within the ping call. `heard` then cancels the answer timer that was set
  // just before, and starts the next quiet period.
  const silence = watchSilence(silent, () => answers && silence.heard(), clock);
  const live: boolean[] = [];
  watchLive({ connector: { socket: { ...socket, silent } } }, (now) => live.push(now));
  silence.heard();
  await clock.advance(MINUTE);
  // The answered pings add no entries, so setting `silent` to the false it already holds must not
  // notify the watcher.
  expect(live).toEqual([true]);
  answers = false;
  // At most 6 quiet seconds pass before the next ping, and 5 more without an answer make the
  // connection silent: 11 in all, within these 15.
  await clock.advance(15_000);
  expect(live).toEqual([true, false]);
  silence.heard();
  expect(live).toEqual([true, false, true]);
});
