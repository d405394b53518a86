// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { RealtimeSocket, SocketState } from "@/core/realtime/protocol";
import type { ApiResult } from "@/core/requests/request";
import { createStore } from "@/core/store";
import { applyLanguage } from "@/i18n/language";
import type { GameHost, TableModule } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { openOnlineTable } from "./onlineTable";
import type { MatchSnapshot } from "./records";
import { createChannels } from "./testChannels";

/**
 * User 11 is the viewer in these tests. Seat 2 is a bot and doesn't count as a person, so 12 is
 * the only human opponent, and that is why a finished match logs "ended with 12".
 */
const SNAPSHOT: MatchSnapshot = {
  state: { round: 1 },
  seq: 3,
  status: "active",
  source: "party",
  players: [
    { userId: 11, seat: 0, name: "من" },
    { userId: 12, seat: 1, name: "او" },
    { userId: 13, seat: 2, name: "ربات", isBot: true },
  ],
};

/**
 * Boots a table against stubbed requests and a manual clock, and returns the recorded traffic. A
 * test that passes its own `answer` object can change it later, because it is spread into each
 * response anew. With `mounts` false, the module and host are still handed over before mounting
 * reports failure.
 */
async function openTable(
  answer: Partial<ApiResult> = { ok: true, data: SNAPSHOT },
  mounts = true,
  socket?: RealtimeSocket,
) {
  const channels = createChannels(socket);
  const log: string[] = [];
  const seen: string[] = [];
  const sent: unknown[] = [];
  const reads: string[] = [];
  const clock = createManualClock();
  // Both switches are read when a request is made. Turning `isSilent` off later doesn't release a
  // request that is already hanging; it only lets later ones through.
  const line = { isSilent: false, backMs: 0 };
  let host: GameHost | undefined;
  const module = {
    presentation: () => ({}),
    unmount: () => log.push("unmounted"),
  } as unknown as TableModule;
  const table = openOnlineTable(
    {
      matchId: "7",
      gameId: "hokm",
      hiddenInformation: true,
      myUserId: 11,
      echo: channels.echo,
      container: () => ({}) as HTMLElement,
      players: () => [],
      notify: ({ messageKey }) => log.push(messageKey!),
      onExit: () => {},
      onRematch: () => null,
      onFailed: (kind) => log.push(`no ${kind}`),
      onEnded: ({ rival }) => log.push(`ended with ${rival?.opponentId}`),
    },
    {
      clock,
      request: (async (path: string, { body }: { body?: unknown } = {}) => {
        // A request with a body counts as a move, one without as a read. Recording comes before
        // the silence check, so unanswered requests are counted too.
        if (body) sent.push(body);
        else reads.push(path);
        if (line.isSilent) return new Promise(() => {});
        // The delay runs on the manual clock. The response is built only after it, from what
        // `answer` holds by then.
        if (line.backMs > 0) await new Promise<void>((done) => clock.after(line.backMs, done));
        return { status: 200, ...answer };
      }) as never,
      loadPositionReader: async () => (state) => state as GameState,
      async mount(request) {
        // The module is handed over before the result is known, so a failed mount must still
        // unmount it.
        request.onModule(module);
        host = request.host({ gameId: "hokm" } as never)!;
        host.onState((_state, { seq }) => seen.push(`state ${seq}`));
        host.onPresence!(({ connection, absentSeats }) =>
          seen.push(`${connection} ${absentSeats}`),
        );
        return mounts ? ({ ok: true } as never) : { ok: false, reason: "failed" };
      },
    },
  );
  // This is a real timer, not the manual clock. It lets the promise chain of the boot finish
  // before the test goes on.
  await new Promise((settled) => setTimeout(settled));
  return { table, channels, log, seen, sent, reads, clock, line, host: () => host! };
}

it("passes all events to the board, and reports the end once", async () => {
  const { table, channels, log, seen } = await openTable();
  expect(table.view.get()).toMatchObject({ booting: false, source: "party", rated: false });
  table.takePrivateState({ state: { round: 2 }, seq: 4 });
  channels.say("here", [{ id: 11 }, { id: 12 }]);
  channels.say("leaving", { id: 12 });
  table.setOffline(true);
  // An empty seat list turns into an empty string, hence "live " with a trailing space. When user
  // 12 leaves, seat 1 is absent, which gives "live 1", and going offline changes only the
  // connection part.
  expect(seen).toEqual(["state 3", "live ", "state 4", "live ", "live 1", "degraded 1"]);
  // The server may repeat the end, but only the first report may reach `onEnded`.
  for (let times = 0; times < 2; times++) {
    channels.say(".match.ended", { rankings: [11, 12], winnerId: 11, left: [12] });
  }
  expect(log).toEqual(["ended with 12"]);
  expect(table.view.get().roster.map(({ out }) => out)).toEqual([undefined, true, undefined]);
});

it("finds out from the next read that the player was removed", async () => {
  const answer: Partial<ApiResult> = { ok: true, data: SNAPSHOT };
  const { table, channels, host } = await openTable(answer);
  const players = SNAPSHOT.players.map((seat) => ({ ...seat, out: seat.userId === 11 }));
  // Nothing is pushed about the removal. The "here" event leads to a new read, and only that read
  // says that player 11 is out.
  answer.data = { ...SNAPSHOT, players };
  channels.say("here", [{ id: 11 }]);
  await new Promise((settled) => setTimeout(settled));
  expect(host().match.withdrawn).toBe(true);
  expect(table.view.get().roster[0]).toMatchObject({ userId: 11, out: true });
});

it("doesn't show a running game again to the player whose leaving has ended it", async () => {
  const state = { phase: "play", winner: null } as GameState;
  const answer: Partial<ApiResult> = { ok: true, data: { ...SNAPSHOT, state } };
  const { channels, host } = await openTable(answer);
  channels.say(".match.ended", { rankings: [12, 13, 11], winnerId: 12 });
  const phases: string[] = [];
  host().onState((shown) => phases.push((shown as GameState).phase));
  // Drops what the subscription itself delivered, so that only states caused by the later read are
  // counted.
  phases.length = 0;
  const players = SNAPSHOT.players.map((seat) => ({ ...seat, out: seat.userId === 11 }));
  // The server's state still says "play" at a higher seq than the board has. Shown as it is, it
  // would reopen a game that has ended for this player.
  answer.data = { ...SNAPSHOT, state, players, seq: 4 };
  channels.say("here", [{ id: 11 }]);
  await new Promise((settled) => setTimeout(settled));
  expect(phases).toEqual(["finished", "finished"]);
});

it("the board can respond to a state immediately", async () => {
  const { table, sent, host } = await openTable();
  // The check for seq 4 keeps the state 3 that the board already has from triggering a move.
  host().onState((_, { seq }) => seq === 4 && void host().sendIntent({ type: "ready" }, 1));
  table.takePrivateState({ state: { round: 2 }, seq: 4 });
  // There is no await before this check, so the push, the listener and the request must run in one
  // go. The feed has to hold the new state before it calls listeners; otherwise the move would
  // carry seq 3 and round 1.
  expect(sent).toEqual([{ move: { type: "ready" }, seq: 4, round: 2 }]);
});

it("shows the time in which a move can still be sent, even if responses are late", async () => {
  const answer: Partial<ApiResult> = { ok: true, data: SNAPSHOT };
  const { table, clock, line, host } = await openTable(answer);
  // The response to the move carries the server time of its sending but arrives 6 seconds later.
  // An offset taken from the arrival alone would turn deadline 30 into 36,000 ms, and the board
  // would show 6 seconds in which a move comes too late. The expected value is 30 * 1000.
  answer.data = { ...SNAPSHOT, seq: 4, deadline: 30, serverTimeMs: clock.now() };
  line.backMs = 6000;
  void host().sendIntent({ type: "ready" }, 1);
  await clock.advance(6000);
  expect(table.view.get()).toMatchObject({ seq: 4, deadline: 30_000 });
});

// The last column is the expected log. A finished match explains itself through its end, while a
// match that still runs means that the resignation didn't get through, so the player is told.
it.each([
  ["was lost", { ...SNAPSHOT, status: "finished", result: [12, 11] }, ["ended with 12"]],
  ["never came to be", SNAPSHOT, ["matches.errors.not_sent"]],
])("reads the match when the response to a resignation %s", async (_, data, outcome) => {
  const answer: Partial<ApiResult> = { ok: true, status: 200, data: SNAPSHOT };
  const { table, log, clock } = await openTable(answer);
  // Now the resignation and the reads after it fail. The table must stay in `conceding` and keep
  // asking every 2 seconds, without telling the player anything yet.
  Object.assign(answer, { ok: false, status: 0, data: null });
  table.surrender();
  await clock.advance(1000);
  expect([table.view.get().conceding, log]).toEqual([true, []]);
  Object.assign(answer, { ok: true, status: 200, data });
  await clock.advance(2000);
  expect([table.view.get().conceding, log]).toEqual([false, outcome]);
});

it("polls if the channel doesn't even deliver the player's own move", async () => {
  const answer: Partial<ApiResult> = { ok: true, data: SNAPSHOT };
  const { channels, reads, clock, host } = await openTable(answer);
  // The move's own response brings seq 4, but the channel stays quiet. That alone must keep the
  // reads going: one from the boot and two more within 9 seconds.
  answer.data = { ...SNAPSHOT, seq: 4 };
  await host().sendIntent({ type: "ready" }, 1);
  await clock.advance(9000);
  expect(reads).toEqual(["/matches/7", "/matches/7", "/matches/7"]);
  // This push brings no newer seq, yet it shows that the channel delivers, so the reads stop for
  // the next 7 seconds.
  channels.say(".state.updated", { state: { round: 1 }, seq: 4 });
  await clock.advance(7000);
  expect(reads).toHaveLength(3);
});

it("reads a match without news after a while, until it is over", async () => {
  const { channels, reads, clock } = await openTable();
  await clock.advance(8000);
  expect(reads).toHaveLength(2);
  await clock.advance(4000);
  channels.say(".state.updated", { state: { round: 1 }, seq: 4 });
  // The push at 12 seconds restarts the wait. Counted from the last read, at 8 seconds or earlier,
  // another 8 seconds would be over by 16, well before this check at 19.
  await clock.advance(7000);
  expect(reads).toHaveLength(2);
  channels.say(".match.ended", { rankings: [11, 12], winnerId: 11 });
  await clock.advance(60_000);
  expect(reads).toHaveLength(2);
});

it("reports within ten seconds that the server doesn't respond, and when it does again", async () => {
  const { table, channels, clock, line, host } = await openTable();
  await clock.advance(300);
  channels.say(".state.updated", { state: { round: 1 }, seq: 4 });
  // The silence starts right after a push, so the 10 seconds are counted from the last sign of
  // life.
  line.isSilent = true;
  await clock.advance(10_000);
  const { presence } = table.view.get();
  expect(presence).toMatchObject({ connection: "degraded", isCut: true });
  // The board also learns that the server doesn't respond.
  const learned = host().resync!();
  // The read behind `resync` never settles here. Only its 4-second limit resolves the promise, so
  // awaiting it without moving the clock would hang.
  await clock.advance(4000);
  expect(await learned).toBe("failed");
  line.isSilent = false;
  await clock.advance(3000);
  expect(table.view.get().presence).toMatchObject({ connection: "live", isCut: false });
});

it.each([
  ["the live channel delivers the move", true],
  ["the server answers other requests", false],
])("reports no lost connection because of a late response if %s", async (_, isPushed) => {
  const { table, channels, clock, line, host } = await openTable();
  line.isSilent = true;
  void host().sendIntent({ type: "ready" }, 1);
  // The move above is already hanging and stays so in both cases. This only decides whether later
  // requests are answered.
  line.isSilent = isPushed;
  await clock.advance(100);
  if (isPushed) channels.say(".state.updated", { state: { round: 1 }, seq: 4 });
  // Checks every second, so that a brief false alarm can't slip through between start and end.
  for (let second = 0; second < 7; second++) {
    expect(table.view.get().presence.connection).toBe("live");
    await clock.advance(1000);
  }
});

it("doesn't report a lost connection because a single read is slow", async () => {
  const { table, reads, clock, line } = await openTable();
  line.isSilent = true;
  await clock.advance(8000);
  // Confirms that a read is really hanging before the line recovers.
  expect(reads).toHaveLength(2);
  line.isSilent = false;
  for (let second = 0; second < 7; second++) {
    expect(table.view.get().presence.connection).toBe("live");
    await clock.advance(1000);
  }
});

it("doesn't report a lost connection because the page was busy", async () => {
  const { table, clock, line, host } = await openTable();
  const connection = () => table.view.get().presence.connection;
  line.isSilent = true;
  void host().sendIntent({ type: "ready" }, 1);
  // The original `now` is kept because the replacement calls it. The clock jumps 2 seconds without
  // running a timer, as on a blocked page. After one more second it shows 3 seconds since the
  // move, but the jump mustn't count as waiting for the server.
  const { now } = clock;
  Object.assign(clock, { now: () => now() + 2000 });
  await clock.advance(1000);
  expect(connection()).toBe("live");
  await clock.advance(1000);
  expect(connection()).toBe("degraded");
});

it("reports a lost connection for long enough to be read", async () => {
  const { table, clock, line, host } = await openTable();
  const connection = () => table.view.get().presence.connection;
  line.isSilent = true;
  await clock.advance(10_000);
  line.isSilent = false;
  // Awaiting the move means that its response has been handled, so the warning that is still shown
  // is held on purpose and not for lack of an answer.
  await host().sendIntent({ type: "ready" }, 1);
  expect(connection()).toBe("degraded");
  await clock.advance(1000);
  expect(connection()).toBe("live");
});

it("reports at once that the live channel is back", async () => {
  const socket = createStore<SocketState>("connected");
  // The copy shares the store's state, so `socket.set` below reaches the table.
  const options = { ...socket, silent: createStore(false) };
  const { table, clock } = await openTable(undefined, true, options);
  const connection = () => table.view.get().presence.connection;
  socket.set("connecting");
  await clock.advance(2500);
  expect(connection()).toBe("degraded");
  // The clock isn't advanced before the next check, so the recovery has to show synchronously.
  socket.set("connected");
  expect(connection()).toBe("live");
});

it("mounts its board again if the account's language arrives late, and reads its own hand", async () => {
  const { log, seen, reads } = await openTable();
  await applyLanguage("en");
  await new Promise((settled) => setTimeout(settled));
  expect(log).toEqual(["unmounted"]);
  // The new board subscribes afresh and gets the current state and presence again, although
  // nothing new arrived.
  expect(seen).toEqual(["state 3", "live ", "state 3", "live "]);
  expect(reads).toHaveLength(2);
  // The language is shared by the tests in this file, so it is put back for the next one.
  await applyLanguage("fa");
});

it("cleans up everything, whether it was mounted or not", async () => {
  const { table, channels, log } = await openTable();
  table.leave();
  table.leave();
  expect([log, channels.open]).toEqual([["unmounted"], []]);
  // Status 500 may pass, so it is reported as "snapshot", while 403 won't and becomes
  // "unreadable". Neither logs "unmounted", as no board was opened.
  expect((await openTable({ ok: false, status: 500, data: null })).log).toEqual(["no snapshot"]);
  expect((await openTable({ ok: false, status: 403, data: null })).log).toEqual(["no unreadable"]);
  const broken = await openTable(undefined, false);
  // The table cleans up before it reports the failure, which fixes the order of the two entries.
  expect([broken.log, broken.channels.open]).toEqual([["unmounted", "no assets"], []]);
});
