/*
 * Turns calls from the rest of the application into short steps, keeps them in a stored state and
 * posts them in batches. Callers' methods mostly go through `change`, which reads the state, lets
 * a callback alter it, writes it back and makes sure that a flush is scheduled. A flush first
 * packs queued steps and phase times into the outbox, then posts the batches of the current
 * audience, and the answer decides whether a batch stays. Phase times, timers and the ids in
 * flight live only in memory. `detectEntry` has to come before `enter`, which fixes the entry for
 * good.
 */
import { subscribeAppActive } from "@/core/appActivity";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { whenIdle } from "@/core/defer/whenIdle";
import { listenTo } from "@/core/events";
import { isInstalledApp, platformKind } from "@/core/native/nativeShell";
import { apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { pageBuild } from "@/core/update/updateMarker";
import { createPhaseTimes, packSteps, queueStep, settleBatch } from "./journeyBatches";
import { journeyScreenOf } from "./journeyScreen";
import {
  type JourneyAudience,
  type JourneyState,
  type JourneyStep,
  readJourney,
  writeJourney,
} from "./journeyStore";

/*
 * Analytics of the way from the first screen to a played table. The steps contain no names. They
 * are stored with the tab and sent in batches. Nothing waits for them, and lost ones do no harm.
 */

interface JourneyWorld {
  clock: Clock;
  /**
   * `change` alters the returned object in place, and the changes count only once `write` has been
   * called with it.
   */
  read(): JourneyState;
  write(state: JourneyState): void;
  audience(): JourneyAudience;
  offline(): boolean;
  request: typeof apiRequest;
  /** For work that could make an animation stutter. */
  whenIdle(run: () => void): void;
}

const FLUSH_MS = 15_000;
/**
 * A screen left sooner isn't counted. With A opened at 0 ms and B at 600 ms, only B is counted, at
 * 1600 ms.
 */
const SCREEN_SETTLED_MS = 1000;
const SAME_PAGE_MS = 2000;
/**
 * Limit for attempts and retries. An attempt that is exactly 30 minutes old still counts.
 */
const VALID_MS = 30 * 60_000;
const NOTABLE_AWAY_MS = 1000;
const NOTABLE_WATCH_MS = 1000;
/**
 * Starting one of these modes enters the "loading" phase. Other modes leave the phase as it is.
 */
const DEVICE_MODES = ["bot", "local", "solo"];

export type Journey = ReturnType<typeof createJourney>;

export function createJourney(world: JourneyWorld) {
  const { clock, read, write, audience, offline, request, whenIdle } = world;
  const times = createPhaseTimes(clock);
  // Ids of batches whose request is still running. They protect a batch from being posted twice
  // and from being dropped while packing. After a reload the set is empty, so a batch still in the
  // outbox can be posted again under the same id.
  const sending = new Set<string>();
  // Not null while a flush is scheduled.
  let cancelFlush: (() => void) | null = null;
  let cancelScreen = () => {};
  let lastPage: { gameId: string; at: number } | null = null;
  /** The visible screen, even if it wasn't open long enough to be counted. */
  let shown: string | null = null;

  /** Changes the stored state. If the storage fails, the step is lost, but nothing is thrown. */
  function change<Result>(act: (draft: Draft) => Result): Result | undefined {
    // `act` must finish synchronously, because the state is written as soon as it returns. If it
    // throws, `write` is skipped and the stored state stays as it was.
    try {
      const state = read();
      const result = act(draftOf(state));
      write(state);
      // A running timer is kept, so the 15 seconds count from the first change after a pack and
      // steady activity can't postpone the flush. Packing and posting get separate idle turns.
      // That works because `post` reads the state again.
      cancelFlush ??= clock.after(FLUSH_MS, () =>
        whenIdle(() => {
          pack();
          whenIdle(post);
        }),
      );
      return result;
    } catch {
      return undefined;
    }
  }

  // The audience is read when a step is queued, not when it is sent. `once` and `has` use the list
  // in the stored state, so they also hold after a reload of the tab.
  function draftOf(state: JourneyState) {
    const step = (next: JourneyStep) => queueStep(state, audience(), next);
    return {
      state,
      step,
      has: (key: string) => state.once.includes(key),
      once(key: string, next: JourneyStep): void {
        if (state.once.includes(key)) return;
        // The key is kept even if the queue is full and the step is merely added to the dropped
        // count.
        state.once.push(key);
        step(next);
      },
    };
  }

  function flush(): void {
    pack();
    post();
  }

  function pack(): void {
    // A direct flush also ends the scheduled one. Setting null lets the next change start a new
    // timer.
    cancelFlush?.();
    cancelFlush = null;
    try {
      const state = read();
      // The phase times are taken after the read, since `take` removes the seconds it returns. If
      // the read throws, they stay in memory for the next flush.
      for (const step of times.take()) queueStep(state, audience(), step);
      packSteps(state, audience(), clock.now(), ({ batch }) => sending.has(batch));
      write(state);
    } catch {
      // Without storage there is nothing to pack.
    }
  }

  function post(): void {
    if (offline()) return;
    try {
      const state = read();
      for (const each of state.outbox) {
        // The audience is compared again because it may have changed since packing. Batches in
        // flight are skipped, so two quick flushes don't post the same one twice.
        if (each.audience === audience() && !sending.has(each.batch)) void send(each, state);
      }
    } catch {
      // Without storage there is nothing to send.
    }
  }

  async function send(
    { batch, audience: to, events }: JourneyState["outbox"][number],
    { entry, candidate = "other" }: JourneyState,
  ): Promise<void> {
    // Set before the first await, so that a `post` called during the request already sees it.
    sending.add(batch);
    // A batch can leave before `enter` has run. The entry then falls back to the candidate, and to
    // "other" without one.
    const body = {
      batch,
      surface: platformKind(),
      audience: to,
      entry: entry ?? candidate,
      build: pageBuild(),
      events,
    };
    // `keepalive` lets the request outlive the page, which the flush on `pagehide` depends on.
    const answer = await request("/journey/events", { body, auth: false, keepalive: true });
    sending.delete(batch);
    // Read again, because steps may have been stored during the request. Writing the earlier
    // object would erase them.
    const state = read();
    settleBatch(state, batch, answer, audience());
    write(state);
  }

  const isFresh = (at: number) => clock.now() - at <= VALID_MS;

  // Returns the object inside the draft, so changes that callers make to it are stored. An attempt
  // that is too old is ignored but not removed.
  function openAttempt({ state }: Draft, game: string) {
    const { attempt } = state;
    return attempt?.game === game && isFresh(attempt.at) ? attempt : undefined;
  }

  // Replaces the previous attempt. The new one has no `table` flag, so the next `table` call for
  // this game counts as asked for. `tab_page` is also recorded here, for players who reach a table
  // without opening the game's page.
  function start(draft: Draft, g: string, m: string): void {
    const { state, step, once } = draft;
    step({ e: "start", g, m });
    once("tab_page", { e: "tab_page" });
    once("tab_start", { e: "tab_start", m });
    // Only a start of the watched game uses up the mark. Starting another game leaves it for
    // later.
    const fromWatch = state.watchPlay === g;
    if (fromWatch) state.watchPlay = undefined;
    state.attempt = { game: g, mode: m, at: clock.now(), ...(fromWatch && { fromWatch }) };
    // A pending table retry belongs to the attempt that was just replaced.
    delete state.retries.table;
    if (DEVICE_MODES.includes(m)) times.enter("loading", m);
  }

  return {
    flush,
    phases: times,
    /** Determines where the player came from. Must be called before the first screen. */
    detectEntry: (location: Pick<Location, "pathname" | "search">) =>
      change(({ state }) => {
        // The first value wins, so a reload on another path doesn't change where the tab came
        // from.
        state.candidate ??= entryOf(location);
      }),
    /** The tab started on the public landing page. */
    markLanding: () =>
      change(({ state }) => {
        state.landing = true;
      }),
    /** The first start of an installed application. `target` is the source of the installation. */
    firstOpen: (kind: string, target: string) =>
      change(({ step }) => step({ e: "first_open", d: kind, t: target })),
    enter: () =>
      change(({ state, step }) => {
        if (state.entry) return;
        const { candidate = "other" } = state;
        // An invitation or the blog outranks the landing page. With `landing` set, "direct"
        // becomes "landing", but "invite" stays "invite".
        const byItself = candidate !== "invite" && candidate !== "blog";
        state.entry = state.landing && byItself ? "landing" : candidate;
        step({ e: "enter" });
      }),
    screen(pathname: string): void {
      const { screen } = journeyScreenOf(pathname);
      // Set at once, so that a tap within the first second is credited to the screen the player
      // sees.
      shown = screen;
      cancelScreen();
      cancelScreen = clock.after(SCREEN_SETTLED_MS, () =>
        change(({ state, step }) => {
          // Compares with the last counted screen. Going from A to B and back within a second
          // counts nothing, nor does reloading A.
          if (screen === state.screen) return;
          step({ e: "screen", s: screen });
          step({ e: "flow", ...(state.screen && { s: state.screen }), t: screen });
          state.screen = screen;
        }),
      );
    },
    tap(target: string): void {
      const screen = shown;
      if (screen) change(({ step }) => step({ e: "tap", s: screen, t: target }));
    },
    /** A game's own page was opened. */
    page(gameId: string): void {
      const now = clock.now();
      // The time of an ignored call isn't stored. Calls at 0, 1500 and 2500 ms therefore count the
      // first and the third.
      if (lastPage?.gameId === gameId && now - lastPage.at < SAME_PAGE_MS) return;
      lastPage = { gameId, at: now };
      change(({ step, once }) => {
        step({ e: "page", g: gameId });
        once("tab_page", { e: "tab_page" });
      });
    },
    /** The player chose a mode on the game's page. They may have to sign in first. */
    start: (gameId: string, mode: string) =>
      change((draft) => {
        start(draft, gameId, mode);
        // `start` has just set the attempt in this draft, so it exists. The flag makes
        // `startFromPath` skip the table address that opens next.
        draft.state.attempt!.chosen = true;
      }),
    /**
     * Counts a start if the path belongs to a table. `again` means a reload or going back, which
     * isn't a new start. Nor is opening the mode that was just chosen on the game's page.
     */
    startFromPath(pathname: string, again = false): void {
      // "/g/abc/room/x1" gives "abc" and "room". "/g/abc/quickly" doesn't match, because the mode
      // must end at a slash or at the end of the path.
      const [, game, mode] =
        /^\/g\/([^/]+)\/(quick|room|bot|local|solo)(\/|$)/.exec(pathname) ?? [];
      if (!game || !mode) return;
      change((draft) => {
        // Throws on a malformed escape. Inside `change` this only means that nothing is counted.
        const gameId = decodeURIComponent(game);
        const attempt = openAttempt(draft, gameId);
        // The flag is good for one opening. Opening the address again later is a new start, unless
        // `again` is set.
        if (attempt?.chosen) delete attempt.chosen;
        else if (!again || draft.state.attempt?.game !== gameId) start(draft, gameId, mode);
      });
    },
    again: (gameId: string, mode: string) =>
      change((draft) => {
        draft.step({ e: "again", g: gameId, m: mode });
        start(draft, gameId, mode);
      }),
    /**
     * A table is ready. `asked` is true if the player has just started it. `mode` is then the mode
     * that they chose.
     */
    table: (gameId: string, mode: string, ms: number): { mode: string; asked: boolean } =>
      change((draft) => {
        const { state, step, once, has } = draft;
        const attempt = openAttempt(draft, gameId);
        // Without a fresh attempt, or if it already had its table, the player is returning. A
        // reload during a match ends up here.
        if (!attempt || attempt.table) {
          step({ e: "rejoin", g: gameId, m: mode });
          return { mode, asked: false };
        }
        attempt.table = true;
        if (attempt.fromWatch) {
          once(`watch_started:${gameId}`, { e: "watch_convert", d: "started" });
        }
        step({ e: "table", g: gameId, m: attempt.mode, b: Math.max(0, Math.round(ms)) });
        // The `tab_` and `gate_` steps form chains: each is recorded only if the step before it
        // was.
        if (has("tab_start")) once("tab_table", { e: "tab_table", m: attempt.mode });
        if (has("resume")) once("gate_table", { e: "gate_table", d: state.gateReason });
        const retry = state.retries.table;
        // The attempt's start time serves as its id, so a retry made for an earlier attempt isn't
        // counted as successful.
        if (retry?.attempt === attempt.at && retry.game === gameId) answerRetry(draft, "table");
        // If the storage fails, `change` returns undefined and the caller gets its own mode back
        // with `asked` false.
        return { mode: attempt.mode, asked: true };
      }) ?? { mode, asked: false },
    tableFail: (gameId: string, mode: string, reason: string) =>
      change((draft) => {
        const m = openAttempt(draft, gameId)?.mode ?? mode;
        draft.step({ e: "table_fail", g: gameId, m, d: reason });
        // Otherwise a table that opens later would be taken as the success of this retry.
        if (draft.state.retries.table?.game === gameId) delete draft.state.retries.table;
        times.enter("browse");
      }),
    move: (gameId: string, mode: string, ms: number) =>
      change((draft) => {
        const { state, step, once, has } = draft;
        step({ e: "move", g: gameId, m: mode, b: Math.round(ms) });
        if (has("tab_table")) once("tab_move", { e: "tab_move", m: mode });
        if (has("gate_table")) once("gate_move", { e: "gate_move", d: state.gateReason });
        const attempt = openAttempt(draft, gameId);
        if (attempt?.fromWatch && attempt.table) {
          once(`watch_moved:${gameId}`, { e: "watch_convert", d: "moved" });
        }
      }),
    end: (gameId: string, mode: string) =>
      change(({ step }) => step({ e: "end", g: gameId, m: mode, d: "finished" })),
    away(mode: string, ms: number): void {
      if (ms >= NOTABLE_AWAY_MS)
        change(({ step }) => step({ e: "away", m: mode, b: Math.round(ms) }));
    },
    forgetAttempt: () =>
      change(({ state }) => {
        state.attempt = undefined;
        delete state.retries.table;
      }),
    /** A visitor was asked to sign in. */
    gate: (reason: string) =>
      change(({ state, once }) => {
        if (audience() === "member") return;
        once("gate", { e: "gate", d: reason });
        // Updated at each request, although the `gate` step is recorded once. Later `gate_` steps
        // therefore carry the latest reason.
        state.gateReason = reason;
      }),
    signIn(isNew: boolean): void {
      change(({ once, has }) => {
        if (has("gate")) once("signin", { e: "signin", d: isNew ? "new" : "existing" });
      });
      // Packing drops queued steps of the other audience. Whether the visitor's steps survive
      // depends on whether this runs before the session token changes.
      flush();
    },
    /** After signing in, the player continued with what had required it. */
    resume: (kind: string) =>
      change(({ once, has }) => {
        if (has("signin")) once("resume", { e: "resume", d: kind });
      }),
    // The index is the position at the first sighting. The same game in two lists counts once for
    // each.
    cardSeen: (list: string, gameId: string, index: number) =>
      change(({ once }) =>
        once(`seen:${list}:${gameId}`, { e: "card_seen", g: gameId, d: list, b: index }),
      ),
    cardOpen: (list: string, gameId: string, index: number) =>
      change(({ once }) =>
        once(`open:${list}:${gameId}`, { e: "card_open", g: gameId, d: list, b: index }),
      ),
    /** A match that can be watched became visible. */
    watchSeen: (list: string, matchId: string) =>
      change(({ once }) => once(`watch:${list}:${matchId}`, { e: "watch_seen", d: list })),
    watchOpen: (gameId: string, origin: string) =>
      change(({ step }) => step({ e: "watch_open", g: gameId, d: origin })),
    /** The table of a watched match is ready. */
    watchBoard: (ms: number) =>
      change(({ step }) => step({ e: "watch_board", b: Math.max(0, Math.round(ms)) })),
    watchTime(ms: number): void {
      if (ms >= NOTABLE_WATCH_MS)
        change(({ step }) => step({ e: "watch_time", b: Math.round(ms) }));
    },
    watchEvent: (kind: "stay" | "next" | "rules" | "vote" | "cheer") =>
      change(({ step }) => step({ e: `watch_${kind}` })),
    /** A spectator wants to play the game. Its next start is attributed to watching. */
    watchPlay: (gameId: string) =>
      change(({ state, step }) => {
        step({ e: "watch_play" });
        state.watchPlay = gameId;
      }),
    /** The player was asked how they heard of the platform. */
    heardAsk: () => change(({ once }) => once("heard_ask", { e: "heard_ask" })),
    heard: (answer: string) => change(({ once }) => once("heard", { e: "heard", t: answer })),
    offline: () => change(({ step }) => step({ e: "offline", p: times.phase })),
    error: (kind: string) => change(({ step }) => step({ e: "error", d: kind, p: times.phase })),
    retry: (kind: string) =>
      change(({ state, step }) => {
        step({ e: "retry", d: kind, p: times.phase });
        const retry = { phase: times.phase, at: clock.now(), audience: audience() };
        // A table retry is remembered only with a fresh attempt, whose game and start time `table`
        // later compares. Other kinds keep just their latest retry.
        if (kind !== "table") {
          state.retries[kind] = retry;
        } else if (state.attempt && isFresh(state.attempt.at)) {
          const { game, mode, at: attempt } = state.attempt;
          state.retries.table = { ...retry, game, mode, attempt };
        }
      }),
    retryOk: (kind: string) => change((draft) => answerRetry(draft, kind)),
    left: () =>
      change(({ state, step }) => {
        if (state.screen) step({ e: "leave", s: state.screen });
      }),
  };

  type Draft = ReturnType<typeof draftOf>;

  function answerRetry({ state, step }: Draft, kind: string): void {
    const retry = state.retries[kind];
    // Removed before the checks, so a retry is answered at most once, and one that is too old or
    // from the other audience is discarded.
    delete state.retries[kind];
    if (retry && retry.audience === audience() && isFresh(retry.at)) {
      step({ e: "retry_ok", d: kind, p: retry.phase });
    }
  }
}

/**
 * A path to a room counts as an invitation unless it creates one: "/g/abc/room/x1" matches,
 * "/g/abc/room/new" doesn't.
 */
const INVITED = /^\/(i|join|party\/join)\/|^\/g\/[^/]+\/room\/(?!new(\/|$))/;

/**
 * The first match wins, so an invitation to a game opened in the installed application is still
 * "invite".
 */
function entryOf({ pathname, search }: Pick<Location, "pathname" | "search">): string {
  const query = new URLSearchParams(search);
  const invited = query.get("utm_medium") === "invite" || query.has("by") || INVITED.test(pathname);
  if (invited) return "invite";
  if (query.get("utm_source") === "blog") return "blog";
  if (pathname.startsWith("/g/")) return "game";
  if (isInstalledApp()) return "app";
  return pathname === "/" ? "direct" : "other";
}

const LONG_PHASE_MS = 60_000;
const LOOK_AT_PHASES_MS = 300_000;

/** The instance of this page. */
export const journey = createJourney({
  clock: systemClock,
  read: readJourney,
  write: writeJourney,
  audience: () => (sessionToken.get() === null ? "guest" : "member"),
  offline: isBrowserOffline,
  request: apiRequest,
  whenIdle,
});

/**
 * Remembers the last report, so that repeated inactive reports count a single `leave`.
 */
let wasActive = true;
subscribeAppActive((active) => {
  journey.phases.setActive(active);
  if (!active && wasActive) {
    // Comes before the flush, so that the `leave` step goes out with it.
    journey.left();
    journey.flush();
  }
  wasActive = active;
});
listenTo(globalThis.window, "pagehide", journey.flush);
// `post` does nothing while offline, so waiting batches get their chance here.
listenTo(globalThis.window, "online", journey.flush);
// Time spent in a phase doesn't schedule a flush by itself. Without this, a long stay without
// steps would go unreported until the player leaves. Totals under a minute wait for the next
// flush.
repeat(systemClock, LOOK_AT_PHASES_MS, () => {
  if (wasActive && journey.phases.longest() >= LONG_PHASE_MS) journey.flush();
});
