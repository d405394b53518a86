import type { ChannelLease } from "@/core/realtime/lease";
import { pathSegment } from "@/core/requests/pathSegment";
import { isRetryable } from "@/core/requests/readRecovery";
import { createStore, patchStore, type Store } from "@/core/store";
import type { HostPlayer, ResyncOutcome, TableModule } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import { RESIGN_INTENT } from "@/runtime/rules/state";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import type { MatchSeat } from "../matchSeat";
import { playSteps } from "../playSteps";
import { monitorConnection, type TableConnection } from "./connectionMonitor";
import {
  BOARD_WORLD,
  type BoardView,
  type BoardWorld,
  countOf,
  EMPTY_BOARD,
  type MatchBoard,
  markLeftPlayers,
  openMatchBoard,
} from "./matchBoard";
import type { MatchFeed } from "./matchFeed";
import type { PositionReader } from "./positionReader";
import { type MoveRequest, type ReadMatch, readSnapshot, type StatePush } from "./records";
import { createServerClock } from "./serverClock";
import { createMoveSubmitter, NOT_SENT, readAgain } from "./submitMove";

export interface MatchView extends BoardView {
  /** Empty while there is no match. */
  matchId: string;
  rated: boolean;
  source: string | null;
  spectators: number | null;
  booting: boolean;
  /** The player has surrendered, but the server hasn't confirmed it yet. */
  conceding: boolean;
}

export const NO_MATCH: MatchView = {
  ...EMPTY_BOARD,
  matchId: "",
  rated: false,
  source: null,
  spectators: null,
  booting: false,
  conceding: false,
};

/** The opponent, if there is exactly one other person at the table. */
export interface MatchRival extends Omit<MatchSeat, "userId" | "seat"> {
  opponentId: PlayerId;
}

export interface EndedMatch {
  matchId: string;
  rival: MatchRival | null;
}

/**
 * `snapshot`: the match couldn't be read now. `unreadable`: the player isn't allowed to see it, or
 * it no longer exists or has an unknown format. `assets`: the game's files couldn't be loaded.
 */
type TableFailure = "snapshot" | "unreadable" | "assets";

export interface OnlineTableSetting {
  matchId: string;
  gameId: string;
  hiddenInformation: boolean;
  myUserId: PlayerId;
  echo: ChannelLease;
  container(): HTMLElement | null;
  /** The players, with names in the current language. */
  players(roster: readonly MatchSeat[]): HostPlayer[];
  notify(toast: ToastItem): void;
  onExit(): void;
  /** Returns the action of the board's button for another game, or null for no button. */
  onRematch(rival: MatchRival | null): (() => void) | null;
  onFailed(kind: TableFailure): void;
  onEnded(ended: EndedMatch): void;
}

export interface OnlineTable {
  readonly matchId: string;
  view: Pick<Store<MatchView>, "get" | "subscribe">;
  module(): TableModule | null;
  /** Call this when the server pushes the player's own view. */
  takePrivateState(push: StatePush): void;
  surrender(): void;
  /** Converts server time in epoch seconds to this device's clock in milliseconds. */
  localTime(seconds: number): number;
  /** Reports whether the browser is offline. */
  setOffline(offline: boolean): void;
  leave(): void;
}

const BOUNDARY = "match-boot";
/** After this time, a board stops waiting for `resync`. */
const RESYNC_MS = 4000;
const ASK_AGAIN_MS = 2000;

/** Reads a match, mounts its board, and keeps both up to date until the screen unmounts. */
export function openOnlineTable(
  setting: OnlineTableSetting,
  world: BoardWorld = BOARD_WORLD,
): OnlineTable {
  const { matchId, gameId, hiddenInformation, myUserId, echo } = setting;
  const view = createStore<MatchView>({ ...NO_MATCH, matchId, booting: true });
  const show = (change: Partial<MatchView>) => patchStore(view, change);
  let left = false;
  let withdrawn = false;
  let endReported = false;
  let tableConnection: TableConnection = "good";
  let offline = false;
  let board: MatchBoard | null = null;
  let submit: ReturnType<typeof createMoveSubmitter> | null = null;
  const serverClock = createServerClock(world.clock, world.request);
  const monitor = monitorConnection(
    echo,
    (next) => {
      tableConnection = next;
      updateConnection();
    },
    serverClock,
    world.clock,
  );
  const { request } = monitor;

  async function boot(): Promise<void> {
    const [answer, readPosition] = await Promise.all([
      request(`/matches/${pathSegment(matchId)}`),
      world.loadPositionReader(gameId, BOUNDARY),
    ]);
    if (left) return;
    if (!answer.ok && !isRetryable(answer.status)) return fail("unreadable");
    if (!answer.ok || !answer.data) return fail("snapshot");
    if (!readPosition) return fail("assets");
    const read = readSnapshot(answer.data);
    const state = readPosition(read.state);
    if (!state) return fail("unreadable");
    const snapshot = { ...read, state };
    const rival = rivalOf(snapshot.players, myUserId);
    withdrawn = snapshot.players.some((seat) => seat.userId === myUserId && seat.out === true);
    show({
      rated: snapshot.rated === true,
      source: snapshot.source ?? null,
      spectators: countOf(snapshot.spectators),
    });
    board = openBoard(snapshot, readPosition, rival);
    monitor.follow(board.feed);
    await mount(board, rival);
  }

  function openBoard(
    snapshot: ReadMatch,
    readPosition: PositionReader,
    rival: MatchRival | null,
  ): MatchBoard {
    return openMatchBoard(
      {
        matchId,
        gameId,
        echo,
        snapshot,
        serverClock,
        readPosition,
        myUserId,
        privatePushes: hiddenInformation,
        boundary: BOUNDARY,
        view: view.get,
        show,
        container: setting.container,
        players: setting.players,
        onEnded() {
          // The server may report the end more than once.
          if (endReported) return;
          endReported = true;
          playSteps.notify({ step: "ended", gameId, mode: "online" });
          setting.onEnded({ matchId, rival });
        },
        onSpectators: (spectators) => show({ spectators }),
        onRead({ spectators, out }) {
          show({ spectators: countOf(spectators) });
          if (out.includes(myUserId)) withdraw();
        },
        onFailed: () => fail("assets"),
      },
      { ...world, request },
    );
  }

  async function mount(
    { feed, mount, pushEvent }: MatchBoard,
    rival: MatchRival | null,
  ): Promise<void> {
    const onRematch = setting.onRematch(rival);
    submit = createMoveSubmitter(
      {
        matchId,
        feed,
        hiddenInformation,
        seen: () => lastSeen(feed),
        onIllegal: (key) => pushEvent({ type: "illegal_move", payload: { key } }),
        onWithdrawn: withdraw,
        notify: setting.notify,
      },
      { clock: world.clock, request },
    );
    const mounted = await mount(
      {
        submit,
        resync: () => Promise.race([readAgain(feed, hiddenInformation), resyncTimeout()]),
        withdrawn: () => withdrawn,
        onExit: setting.onExit,
        ...(onRematch && { onRematch }),
      },
      { mode: "online" },
    );
    if (mounted.ok) show({ booting: false });
    else if (mounted.reason !== "aborted") fail("assets");
  }

  /** Ends only the waiting: a late response still updates the board. */
  function resyncTimeout(): Promise<ResyncOutcome> {
    return new Promise((resolve) => world.clock.after(RESYNC_MS, () => resolve("failed")));
  }

  function fail(kind: TableFailure): void {
    if (left) return;
    leave();
    setting.onFailed(kind);
  }

  /** Redraws the table after the player has left or forfeited the match. */
  function withdraw(): void {
    if (withdrawn) return;
    withdrawn = true;
    show({ roster: markLeftPlayers(view.get().roster, [myUserId]) });
    board?.redraw();
  }

  async function surrender(): Promise<void> {
    if (!submit || view.get().conceding) return;
    show({ conceding: true });
    const answer = await submit({ type: RESIGN_INTENT });
    // Perhaps only the response was lost, so check the match itself.
    if (answer === "uncertain" && !(await hasEndedForMe())) setting.notify(NOT_SENT);
    show({ conceding: false });
  }

  async function hasEndedForMe(): Promise<boolean> {
    for (;;) {
      const outcome = board && (await readAgain(board.feed, hiddenInformation));
      if (left || endReported || withdrawn) return true;
      if (outcome !== "failed") return false;
      await new Promise<void>((resolve) => world.clock.after(ASK_AGAIN_MS, resolve));
    }
  }

  function updateConnection(): void {
    const connection = tableConnection !== "good" || offline ? "degraded" : "live";
    const isCut = tableConnection === "cut";
    const { presence } = view.get();
    if (connection === presence.connection && isCut === (presence.isCut ?? false)) return;
    board?.showPresence({ connection, isCut });
  }

  function leave(): void {
    if (left) return;
    left = true;
    monitor.stop();
    board?.leave();
  }

  void boot();

  return {
    matchId,
    view,
    module: () => board?.module() ?? null,
    takePrivateState: (push) => board?.feed.deliver(push, { authoritative: true }),
    surrender,
    localTime: (seconds) => board?.localTime(seconds) ?? seconds * 1000,
    setOffline(next) {
      offline = next;
      updateConnection();
    },
    leave,
  };
}

/**
 * What the player saw when they moved. The server uses it to recognize a move that comes too late.
 */
function lastSeen(feed: MatchFeed): Pick<MoveRequest, "seq" | "round"> {
  const { state, meta } = feed.current();
  const { round } = state;
  return { seq: meta.seq, ...(typeof round === "number" && { round }) };
}

function rivalOf(players: readonly MatchSeat[], myUserId: PlayerId): MatchRival | null {
  const people = players.filter(({ userId, isBot }) => !isBot && userId !== myUserId);
  if (people.length !== 1) return null;
  const { userId, seat: _, ...rival } = people[0]!;
  return { ...rival, opponentId: userId };
}
