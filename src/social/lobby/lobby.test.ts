/*
 * Checks the lobby against a fake server, a fake live channel and a manual clock. `open` starts a
 * lobby, lets its first read finish and returns handles to change the server's answers, fire
 * channel events and inspect the result. Tests replace `server.page` or `server.gate` before they
 * trigger a read, then wait for it or call `settle`. Most expectations compare the sequence
 * numbers shown, the news reported or the milliseconds left to wait.
 */
import { expect, it } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import type { LeasedChannel } from "@/core/realtime/lease";
import type { ChatMessage } from "../chat/chatMessages";
import { openLobby } from "./lobby";
import type { LobbyPage, lobbyApi } from "./lobbyApi";

/**
 * The number also serves as id, body and time, so a test can name a whole message by it.
 */
const line = (seq: number, publicId = "sara", kind = "text"): ChatMessage => ({
  id: `${seq}`,
  seq,
  kind,
  body: `${seq}`,
  at: seq,
  user: { publicId, name: "" },
});

/**
 * `remaining` goes into the text cooldown, while other options replace whole fields of the page.
 */
const page = (
  seqs: number[],
  { remaining = 0, ...more }: Partial<LobbyPage & { remaining: number }> = {},
) => ({
  channel: "lobby.1",
  hidden: [],
  messages: seqs.map((seq) => line(seq)),
  cooldowns: {
    message: { seconds: 3, remaining, exempt: false },
    sticker: { seconds: 10, remaining: 0 },
  },
  ...more,
});

/** A lobby with a server and a live channel that the test controls. */
async function open() {
  // The clock starts well above 0, so the initial wait end of 0 already lies in the past.
  const clock = createManualClock(1_000_000);
  const server = {
    page: page([1, 2]) as object | null,
    older: page([0]),
    said: {} as object,
    reads: 0,
    /** Reads wait for this promise. */
    gate: Promise.resolve(),
  };
  // Holds one callback per event, so after another join the events reach the newest listeners.
  const hears = new Map<string, (event: never) => void>();
  const joined: string[] = [];
  const channel = {
    listen(event: string, callback: (event: never) => void) {
      hears.set(event, callback);
      return channel;
    },
    // `here` and `error` are stored under their own names, so `say` can fire them like chat
    // events.
    here: (callback: () => void) => channel.listen("here", callback),
    error: (callback: () => void) => channel.listen("error", callback),
  } as unknown as LeasedChannel;
  const echo = {
    join(name: string) {
      joined.push(name);
      return channel;
    },
    leave: (name: string) => joined.splice(joined.indexOf(name), 1),
  };
  // Null stands for a request that got no answer, with status 0.
  const answer = (data: object | null) => ({ ok: data !== null, status: data ? 200 : 0, data });
  const api = {
    async read(before?: number) {
      server.reads += 1;
      // The state at the time of the request.
      const data = before === undefined ? server.page : server.older;
      // Each read waits for the gate it finds here. Replacing the gate later doesn't release reads
      // that already wait.
      await server.gate;
      return answer(data);
    },
    heartbeat: async () => answer(server.page && { channel: (server.page as LobbyPage).channel }),
    leave: async () => answer({}),
    say: async () => server.said,
  } as unknown as typeof lobbyApi;
  const news: number[] = [];
  const lobby = openLobby(
    { echo, isMine: ({ user }) => user.publicId === "me", onNews: ({ seq }) => news.push(seq) },
    api,
    clock,
  );
  // Lets the first read fill the room with 1 and 2 and join its channel.
  await settle();
  return {
    clock,
    server,
    lobby,
    news,
    joined,
    say: (event: string, data: unknown = {}) => hears.get(event)!(data as never),
    shown: () => lobby.lines.get().map(({ seq }) => seq),
    wait: () => Math.max(0, lobby.view.get().waits.text - clock.now()),
  };
}

it("adds missed messages from the next read, and removes deleted ones", async () => {
  const { server, lobby, say, news, shown } = await open();
  // The second arrival of 3 is no news. The next page spans 2 to 4 without 3, so 3 is taken as
  // deleted, while 1 lies before the page and stays.
  say(".chat.message", line(3));
  say(".chat.message", line(3));
  server.page = page([2, 4]);
  await lobby.load();
  expect([shown(), news]).toEqual([
    [1, 2, 4],
    [3, 4],
  ]);
  // The server's page still contains 4, so this shows that the removal outlasts a later read.
  say(".chat.removed", { id: "4" });
  await lobby.load();
  expect(shown()).toEqual([1, 2]);

  server.page = page([], { hidden: ["sara"] });
  await lobby.load();
  expect(shown()).toEqual([]);
  server.page = null;
  await lobby.load();
  expect(lobby.view.get()).toMatchObject({ loaded: true, failed: true });
});

it("reads again once its channel is open, because earlier messages don't come through it", async () => {
  const { server, lobby, say, news, shown } = await open();
  let respond = () => {};
  server.gate = new Promise((resolve) => {
    respond = resolve;
  });
  // This read has already picked up the page with 1 and 2 when it stops at the gate. Message 3 can
  // therefore come only from the second read, which `here` requests.
  void lobby.load();
  await settle();
  server.page = page([1, 2, 3]);
  say("here");
  respond();
  await settle();
  expect([shown(), news]).toEqual([[1, 2, 3], [3]]);
});

it("adds no older messages to a page that doesn't connect to them", async () => {
  const { server, lobby, shown } = await open();
  let respond = () => {};
  server.gate = new Promise((resolve) => {
    respond = resolve;
  });
  // The older read holds on to the first gate, so the load below overtakes it. By then 8 and 9 are
  // shown, and adding 0 would hide the gap between them.
  const older = lobby.loadOlder();
  server.gate = Promise.resolve();
  server.page = page([8, 9]);
  await lobby.load();
  respond();
  await older;
  expect([shown(), lobby.view.get().hasMore]).toEqual([[8, 9], true]);
});

it("starts again in another room, and retries after a pause if a channel refuses", async () => {
  const { clock, server, lobby, say, joined, shown } = await open();
  server.page = page([7], { channel: "lobby.2" });
  say(".chat.moved");
  await settle();
  expect([shown(), joined, lobby.view.get().filling]).toEqual([[7], ["lobby.2"], 2]);
  // The older page names `lobby.1`, so nothing is added and the room is loaded anew, which raises
  // `filling` to 3.
  await lobby.loadOlder();
  // The older messages belong to another room.
  await settle();
  expect(shown()).toEqual([7]);

  const { reads } = server;
  // The first refusal causes one read, which joins again. The second follows within the pause and
  // just leaves the channel.
  say("error");
  await settle();
  say("error");
  await settle();
  expect([server.reads - reads, joined]).toEqual([1, []]);
  // The heartbeat at 30 seconds finds no joined channel and loads. The room is the same, so its
  // lines are merged and `filling` stays 3.
  await clock.advance(30_000);
  expect([joined, lobby.view.get().filling]).toEqual([["lobby.2"], 3]);
});

it("a message starts the waiting time once, even if it arrives repeatedly", async () => {
  const { clock, server, lobby, say, wait } = await open();
  server.said = { ok: true, status: 201, data: line(3, "me") };
  say(".chat.message", line(3, "me"));
  expect(wait()).toBe(3000);
  await clock.advance(1000);
  // The response carries the line that the channel already delivered, so the wait goes on from
  // 3000 to 2000 and doesn't start over.
  expect(await lobby.send("text", "3")).toEqual({ taken: true });
  expect(wait()).toBe(2000);

  await clock.advance(500);
  // The server's 2 seconds would end 500 ms after the held end. That is within its rounding, so
  // the held 1500 ms remain.
  server.page = page([1, 2, 3], { remaining: 2 });
  await lobby.load();
  expect(wait()).toBe(1500);
  await clock.advance(60_000);
  // An own message found by a read starts no wait, because the page itself states that 0 seconds
  // remain.
  server.page = { ...page([]), messages: [line(9, "me")] };
  await lobby.load();
  expect(wait()).toBe(0);
});

// A repeated message counts as taken and starts no wait, 20 seconds become 20,000 ms, and an
// unknown text key gives way to the general one.
it.each([
  [{ status: 429, data: { message: "chat.errors.repeating" } }, true, "chat.errors.repeating", 0],
  [{ status: 429, data: { retryAfter: 20 } }, false, "chat.throttled", 20_000],
  [{ status: 422, data: { message: "unheard.of" } }, false, "chat.sendFailed", 0],
])("reports why a message was refused: %o", async (answer, taken, messageKey, waits) => {
  const { server, lobby, wait } = await open();
  server.said = { ok: false, ...answer };
  expect(await lobby.send("text", "hello")).toEqual({ taken, messageKey });
  expect(wait()).toBe(waits);
});

it("a message whose response got lost counts as sent if it has arrived, also after leaving", async () => {
  const { lobby, server } = await open();
  server.said = { ok: false, status: 0, data: null };
  server.page = page([], { messages: [line(2), line(3, "me")] });
  const sent = lobby.send("text", "3");
  lobby.close();
  expect(await sent).toEqual({ taken: true });
});
