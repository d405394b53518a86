import { lateJourney } from "@/analytics/lateJourney";
import { subscribeAppActive, unlessHidden } from "@/core/appActivity";
import { isText } from "@/core/checks";
import { repeat } from "@/core/clock";
import { isCount } from "@/core/numbers";
import { fieldsOf, or } from "@/core/reading";
import { type ChannelLease, leaseRealtime } from "@/core/realtime/lease";
import { watchLive } from "@/core/realtime/live";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { pathSegment } from "@/core/requests/pathSegment";
import { createStore, patchStore, type Store } from "@/core/store";
import { errorKeyOf } from "@/match/online/lobby/errorKeyOf";
import {
  BOARD_WORLD,
  type BoardView,
  type BoardWorld,
  countOf,
  EMPTY_BOARD,
  type MatchBoard,
  type MatchBoardSetting,
  openMatchBoard,
} from "@/match/online/matchBoard";
import type { PositionReader } from "@/match/online/positionReader";
import { type ReadMatch, readSnapshot, type SpectatorCount } from "@/match/online/records";
import { errorMessageOf, isNotWatchableKey } from "@/match/online/refusals";
import { createServerClock } from "@/match/online/serverClock";
import type { TableModule } from "@/runtime/contract";
import type { WatchOrigin } from "@/social/watching/watchState";
import { beatAsSpectator, type SpectatorBeatAnswer } from "./spectatorBeat";
import { countWatchTime } from "./watchTime";

/**
 * `loading` until the table is shown, `live` during the match, `closed` if it can't be watched any
 * more, `failed` if it can't be shown (see `error`).
 */
export type WatchPhase = "loading" | "live" | "ended" | "closed" | "failed";

export interface WatchView extends BoardView {
  phase: WatchPhase;
  /** A text key. */
  error: string | null;
  /** Known after the match has loaded. */
  gameId: string | null;
  spectators: number | null;
  /** Highest number of simultaneous spectators. */
  peak: number | null;
  /** Moves are shown with a delay. */
  delayed: boolean;
  /** A dialog of the game covers the board. */
  covered: boolean;
}

export const NOTHING_WATCHED: WatchView = {
  ...EMPTY_BOARD,
  phase: "loading",
  error: null,
  gameId: null,
  spectators: null,
  peak: null,
  delayed: false,
  covered: false,
};

export interface WatchedMatchSetting extends Pick<MatchBoardSetting, "players"> {
  matchId: string;
  origin: WatchOrigin;
  onExit(): void;
}

export interface WatchedMatch {
  view: Pick<Store<WatchView>, "get" | "subscribe">;
  /** Sets the element for the board; null when it unmounts. */
  placeBoard(container: HTMLElement | null): void;
  /** The game's table, once it is mounted. */
  module(): TableModule | null;
  /** Reloads the match after news from elsewhere. */
  resync(): void;
  /** Converts a server time in epoch seconds to this device's clock. */
  localTime(seconds: number): number;
  retry(): void;
  leave(): void;
}

interface WatchWorld extends BoardWorld {
  lease(): ChannelLease;
  watchActivity: typeof subscribeAppActive;
  random(): number;
  journey: Pick<typeof lateJourney, "use">;
}

const WORLD: WatchWorld = {
  ...BOARD_WORLD,
  lease: leaseRealtime,
  watchActivity: subscribeAppActive,
  random: Math.random,
  journey: lateJourney,
};

/** Name of this table in crash reports. */
const BOUNDARY = "watch-boot";

const GENERIC_ERROR = "watch.errors.generic";
const POLL_MS = 5000;
/** Spreads the requests of many spectators at the end of a match. */
const END_SPREAD_MS = 1500;

/** Follows a match of other players. Starts loading immediately. */
export function openWatchedMatch(
  { matchId, origin, players, onExit }: WatchedMatchSetting,
  world: WatchWorld = WORLD,
): WatchedMatch {
  const { clock } = world;
  const serverClock = createServerClock(clock, world.request);
  const { request } = serverClock;
  const view = createStore(NOTHING_WATCHED);
  const show = (change: Partial<WatchView>) => patchStore(view, change);
  const openedAt = clock.now();
  let container: HTMLElement | null = null;
  let match: (ReadMatch & { game: string; readPosition: PositionReader }) | null = null;
  let board: MatchBoard | null = null;
  let dropBoard = () => {};
  let stopFollowing = () => {};
  const reads = createAnswerOrder();
  let opened = false;
  let stood = false;

  async function read(): Promise<void> {
    const isUsable = reads.beginNew();
    const answer = await request(`/matches/${pathSegment(matchId)}/watch`);
    if (!isUsable()) return;
    if (!answer.ok || !answer.data) {
      const refused = answer.status === 403 && isNotWatchableKey(errorMessageOf(answer.data));
      if (refused) show({ phase: "closed" });
      else fail(errorKeyOf(answer.data, GENERIC_ERROR));
      return;
    }
    const data = readSnapshot(answer.data);
    const game = or(isText, "")(fieldsOf(answer.data).game);
    if (!opened) world.journey.use((journey) => journey.watchOpen(game, origin));
    opened = true;
    show({ gameId: game });
    takeCounts(data.spectators);
    const readPosition = await world.loadPositionReader(game, BOUNDARY);
    if (!isUsable()) return;
    const state = readPosition?.(data.state);
    if (!readPosition || !state) {
      fail(readPosition ? GENERIC_ERROR : "match.assetsFailed");
      return;
    }
    match = { ...data, game, state, readPosition };
    void mount();
  }

  /** Called when the match has loaded and when the element exists, in either order. */
  async function mount(): Promise<void> {
    if (!match || !container || board) return;
    const place = container;
    const echo = world.lease();
    show({ phase: "loading" });
    const next = openMatchBoard(
      {
        matchId,
        echo,
        snapshot: match,
        serverClock,
        readPosition: match.readPosition,
        players,
        gameId: match.game,
        myUserId: null,
        spectating: true,
        boundary: BOUNDARY,
        view: view.get,
        show,
        container: () => place,
        onEnded: finish,
        onClosed: close,
        onFailed: () => fail("match.assetsFailed"),
        onSpectators: takeCount,
        onRead({ spectators }) {
          takeCounts(spectators);
          judgeDelay();
        },
      },
      { ...world, request },
    );
    board = next;
    dropBoard = () => {
      board = null;
      dropBoard = () => {};
      stopFollowing();
      next.leave();
      echo.disconnect();
      show({ presentation: null, covered: false });
    };

    const { feed } = next;
    const mounted = await next.mount({
      submit: async () => "refused",
      resync: () => feed.resync(true),
      onExit,
      dialogChanged: (covered) => show({ covered }),
    });
    if (board !== next) return;
    if (!mounted.ok) {
      if (mounted.reason !== "aborted") {
        fail(mounted.reason === "unknown" ? GENERIC_ERROR : "match.assetsFailed");
      }
      return;
    }
    if (!stood) world.journey.use((journey) => journey.watchBoard(clock.now() - openedAt));
    stood = true;
    if (view.get().ended) {
      finish();
    } else {
      show({ phase: "live" });
      stopFollowing = follow(next, echo);
    }
  }

  /** Everything that runs only during the match. Returns a function that stops it. */
  function follow({ feed, showPresence }: MatchBoard, echo: ChannelLease): () => void {
    let live = true;
    judgeDelay();
    const stops = [
      watchLive(echo, (next) => {
        if (next === live) return;
        live = next;
        showPresence({ connection: live ? "live" : "degraded" });
        judgeDelay();
        // If the connection was silent, the missed events are already some seconds old.
        void (live ? feed.resync(false, "reconnect") : feed.resync());
      }),
      repeat(
        clock,
        POLL_MS,
        unlessHidden(() => {
          if (view.get().delayed) void feed.resync();
        }),
      ),
      beatAsSpectator(
        {
          matchId,
          onAnswer: takeBeat,
          onReturn: () => void feed.resync(false, "visible"),
        },
        world,
      ),
      countWatchTime(
        {
          stayed: () => world.journey.use((journey) => journey.watchEvent("stay")),
          total: (ms) => world.journey.use((journey) => journey.watchTime(ms)),
        },
        world,
      ),
    ];
    return () => {
      stopFollowing = () => {};
      for (const stop of stops) stop();
    };
  }

  function takeBeat(answer: SpectatorBeatAnswer): void {
    const { count, watchChannel } = answer.kind === "counted" ? answer : { count: null };
    const hasMoved = watchChannel !== undefined && watchChannel !== board?.feed.channelName();
    if (answer.kind === "closed") close();
    else takeCount(count);
    // Reloading finds the end of the match, or its new channel.
    if (answer.kind === "ended" || hasMoved) resync();
  }

  function takeCount(spectators: number | null): void {
    const { peak } = view.get();
    show({ spectators, peak: peak && Math.max(peak, spectators ?? 0) });
  }

  /** Only the first load contains the peak. If it is missing there, it stays unknown. */
  function takeCounts(read: SpectatorCount | null | undefined): void {
    if (isCount(read?.peak) && read.peak > 0) {
      show({ peak: Math.max(view.get().peak ?? 0, read.peak) });
    }
    takeCount(countOf(read));
  }

  function judgeDelay(): void {
    const { presence } = view.get();
    const delayed = presence.connection === "degraded" || board?.feed.channelName() === null;
    if (delayed !== view.get().delayed) show({ delayed });
  }

  /** Can be called several times, also before the board is mounted. */
  function finish(): void {
    if (!board?.module() || view.get().phase === "ended") return;
    stopFollowing();
    show({ phase: "ended" });
    stopFollowing = clock.after(world.random() * END_SPREAD_MS, resync);
  }

  /** A finished match stays visible. */
  function close(): void {
    if (view.get().ended) return;
    dropBoard();
    show({ phase: "closed" });
  }

  function fail(error: string): void {
    dropBoard();
    show({ phase: "failed", error });
  }

  function resync(): void {
    void board?.feed.resync();
  }

  void read();

  return {
    view,
    placeBoard(next) {
      if (next === container) return;
      container = next;
      dropBoard();
      void mount();
    },
    module: () => board?.module() ?? null,
    resync,
    localTime: (seconds) => board?.localTime(seconds) ?? seconds * 1000,
    retry() {
      match = null;
      dropBoard();
      show({ phase: "loading", error: null, ended: null });
      void read();
    },
    leave() {
      reads.outdateAll();
      match = null;
      dropBoard();
    },
  };
}
