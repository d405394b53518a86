/*
 * Runs `openWatchedMatch` against a scripted world: a manual clock, fake channels and a request
 * function that logs each path. Tests change the answers in `scene`, push events through
 * `channels` or advance the clock, then compare the view, the requests and what happened to the
 * board. `takeAsked` empties its log, so each check covers only the requests since the previous
 * one. Time moves only through `clock`, which makes the beats, polls and delays exact.
 */
import { expect, it } from "vitest";
import { createManualClock, settle } from "@/core/manualClock";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";
import { createListeners } from "@/core/store";
import { createChannels } from "@/match/online/testChannels";
import type { GameHost, TableModule } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";
import { openWatchedMatch } from "./watchedMatch";

const SNAPSHOT = {
  game: "hex",
  state: {},
  seq: 3,
  status: "active",
  watchChannel: "watch.7",
  players: [
    { userId: 11, seat: 0, name: "Sara" },
    { userId: 12, seat: 1, name: "Omid" },
  ],
  spectators: { count: 2, peak: 5 },
};
const OVER = { ...SNAPSHOT, seq: 9, status: "finished", result: [12, 11], winnerId: 12 };
/**
 * Closing takes both the status 403 and a message key that means "not watchable"; other failed
 * reads end in `failed`.
 */
const REFUSED = { ok: false, status: 403, data: { message: "matches.errors.not_watchable" } };

type Answer = Partial<ApiResult>;
const ok = (data: unknown): Answer => ({ ok: true, status: 200, data });

function openMatch(first: Answer = ok(SNAPSHOT)) {
  const clock = createManualClock();
  const channels = createChannels();
  // The beat counts 3 spectators and the snapshot 2, so the view reveals which answer came last.
  // The channel is the same in both, because a different one would cause a reload.
  const scene = { watch: first, beat: ok({ spectators: 3, watchChannel: "watch.7" }) };
  const asked: string[] = [];
  const board: string[] = [];
  const activity = createListeners<boolean>();
  let host: GameHost | undefined;
  const watched = openWatchedMatch(
    { matchId: "7", origin: "list", players: () => [], onExit() {} },
    {
      clock,
      // Puts the reload after the end of a match at 0.5 * 1500 = 750 ms.
      random: () => 0.5,
      lease: () => channels.echo,
      journey: { use() {} },
      watchActivity(listener) {
        // Reports the current state on subscribing, because `countWatchTime` starts its timer only
        // when it hears that the app is active.
        listener(true);
        return activity.add(listener);
      },
      request: (async (path: string, { body }: ApiRequestOptions = {}) => {
        asked.push(path.replace("/matches/7/", ""));
        // Looks up the answer when the request is made, so changes to `scene` affect the next one.
        // The read of the match sends no body.
        return body ? scene.beat : scene.watch;
      }) as never,
      loadPositionReader: async () => (state) => state as GameState,
      async mount(request) {
        request.onModule({ unmount: () => board.push("unmounted") } as unknown as TableModule);
        host = request.host({ gameId: "hex" } as never)!;
        host.onEvent(({ type }) => board.push(type));
        return { ok: true } as never;
      },
    },
  );
  // The match hasn't loaded yet, so this only stores the element; the read mounts the board later.
  watched.placeBoard({} as HTMLElement);
  const view = () => watched.view.get();
  const takeAsked = () => asked.splice(0);
  return {
    watched,
    view,
    clock,
    channels,
    scene,
    board,
    takeAsked,
    // Set during the mount, so call it only after the match has settled.
    host: () => host!,
    setActive: activity.notify,
  };
}

it("counts the visitor as a spectator, and follows the match to its end", async () => {
  const { watched, view, clock, channels, scene, board, takeAsked, host, setActive } = openMatch();
  await settle();
  expect(view()).toMatchObject({ phase: "live", gameId: "hex", spectators: 3, peak: 5 });
  expect(await host().sendIntent({ type: "place" }, 1)).toBe("refused");
  expect(takeAsked()).toEqual(["watch", "spectators"]);

  setActive(false);
  await clock.advance(60_000);
  // Beats and polls both pause while the app is hidden.
  expect(takeAsked()).toEqual([]);
  scene.beat = { ok: false, status: 500, data: null };
  setActive(true);
  await settle();
  expect(takeAsked()).toEqual(["spectators", "watch?resync=visible"]);
  // The failed beat gives no count, but the reload on return brings back the 2 of the snapshot.
  expect(view().spectators).toBe(2);
  await clock.advance(15_000);
  expect(takeAsked()).toEqual(["spectators"]);
  // This time no reload follows the failed beat, so the count is unknown, while the peak keeps its
  // 5.
  expect(view()).toMatchObject({ spectators: null, peak: 5 });

  scene.watch = ok({ ...OVER, spectators: { count: 4, peak: 8 } });
  channels.say(".match.ended", { rankings: [12, 11], winnerId: 12 });
  expect(view()).toMatchObject({ phase: "ended", ended: { winnerId: 12 } });
  // One millisecond before the reload is due: the beats have already stopped, and the final state
  // hasn't been requested.
  await clock.advance(749);
  expect(takeAsked()).toEqual(["spectators/leave"]);
  await clock.advance(60_000);
  expect(takeAsked()).toEqual(["watch"]);
  expect(view()).toMatchObject({ peak: 8 });
  // A finished match stays visible.
  channels.say(".spectate.closed");
  expect(view().phase).toBe("ended");
  watched.leave();
  // The reload reports the end again, but the board hears of it only once.
  expect(board).toEqual(["match.ended", "unmounted"]);
  expect(channels.open).toEqual([]);
});

it("shows the result of a match that was already over", async () => {
  const { view, clock, board, takeAsked } = openMatch(ok(OVER));
  await clock.advance(20_000);
  expect(view()).toMatchObject({ phase: "ended", ended: { rankings: [12, 11] } });
  expect(board).toEqual(["match.ended"]);
  // The second read is the delayed one after the end. There are no beats, because a match that is
  // over on mounting is never followed.
  expect(takeAsked()).toEqual(["watch", "watch"]);
});

it.each([
  ["a push", (match: ReturnType<typeof openMatch>) => match.channels.say(".spectate.closed")],
  ["a beat", ({ scene }: ReturnType<typeof openMatch>) => (scene.beat = REFUSED)],
])("removes the table when %s reports that watching is over", async (_, close) => {
  const match = openMatch();
  await settle();
  close(match);
  // The push closes the match at once; the other case needs this time to reach the next beat.
  await match.clock.advance(15_000);
  expect(match.view().phase).toBe("closed");
  expect([match.board, match.channels.open]).toEqual([["unmounted"], []]);
});

it("polls every few seconds without a channel, and joins the one that it gets", async () => {
  const { view, clock, channels, scene, takeAsked } = openMatch(
    ok({ ...SNAPSHOT, watchChannel: null }),
  );
  scene.beat = ok({ spectators: 1, watchChannel: null });
  await clock.advance(10_000);
  expect(view().delayed).toBe(true);
  // The polls came at 5 and 10 seconds. The beat's null channel equals the board's, so it adds no
  // reload.
  expect(takeAsked()).toEqual(["watch", "spectators", "watch", "watch"]);
  scene.watch = ok(SNAPSHOT);
  scene.beat = ok({ spectators: 1, watchChannel: "watch.7" });
  await clock.advance(5000);
  expect([view().delayed, channels.open]).toEqual([false, ["watch.7"]]);
});

it.each<[string, Answer, object]>([
  ["a match that may not be watched", REFUSED, { phase: "closed" }],
  [
    "a server in trouble",
    { ok: false, status: 500, data: null },
    { phase: "failed", error: "watch.errors.generic" },
  ],
])("says so when it meets %s", async (_, answer, expected) => {
  const { watched, view, scene } = openMatch(answer);
  await settle();
  expect(view()).toMatchObject(expected);
  scene.watch = ok(SNAPSHOT);
  // The element from `placeBoard` is kept, so the board can mount without placing it again.
  watched.retry();
  await settle();
  expect(view()).toMatchObject({ phase: "live", error: null });
});
