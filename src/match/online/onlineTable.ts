import { onBecomeVisible, unlessHidden } from "@/core/appActivity";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { isCount } from "@/core/numbers";
import { pathSegment } from "@/core/pathSegment";
import type { ChannelLease } from "@/core/realtime/lease";
import { watchConnected, watchLive } from "@/core/realtime/live";
import { reportCrash } from "@/core/reportCrash";
import { apiRequest } from "@/core/request";
import { createStore, type Store } from "@/core/store";
import type {
  GameEvent,
  HostPlayer,
  MatchEndedPayload,
  StateMeta,
  TableModule,
  TablePresence,
  TablePresentation,
} from "@/runtime/contract";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { RESIGN_INTENT } from "@/runtime/rules/state";
import type { ToastItem } from "@/ui/toasts/toastQueue";
import { mountGameModule } from "../loader/mountGameModule";
import type { MatchSeat } from "../matchSeat";
import { playSteps } from "../playSteps";
import { metaLocalDeadline, snapshotLocalDeadline } from "./localDeadline";
import { createMatchFeed, type MatchFeed } from "./matchFeed";
import { buildOnlineHost, type OnlineBoard } from "./onlineHost";
import type { MatchSnapshot, MoveRequest, StatePush } from "./records";
import { createMoveSubmitter, readAgain } from "./submitMove";

/** Everything the screen shows of a match that the server referees. */
export interface MatchView {
  /** What the game draws around its board; a new one when it says something new of the same state. */
  presentation: TablePresentation | null;
  state: GameState | null;
  roster: readonly MatchSeat[];
  presence: TablePresence;
  /** End of the running turn, on this device's clock. */
  deadline: number | null;
  turnSeconds: number | null;
  missedTurns: Readonly<Record<PlayerId, number>>;
  seq: number;
  /** Empty while there is no match. */
  matchId: string;
  rated: boolean;
  source: string | null;
  spectators: number | null;
  /** How the server says that the match ended. */
  ended: MatchEndedPayload | null;
  booting: boolean;
}

export const NO_MATCH: MatchView = {
  presentation: null,
  state: null,
  roster: [],
  presence: { connection: "live", absentSeats: [] },
  deadline: null,
  turnSeconds: null,
  missedTurns: {},
  seq: 0,
  matchId: "",
  rated: false,
  source: null,
  spectators: null,
  ended: null,
  booting: false,
};

/** The one other person at a table, where there is exactly one. */
export interface MatchRival extends Omit<MatchSeat, "userId" | "seat"> {
  opponentId: PlayerId;
}

export interface EndedMatch {
  matchId: string;
  rival: MatchRival | null;
}

export interface OnlineTableSetting {
  matchId: string;
  gameId: string;
  hiddenInformation: boolean;
  myUserId: PlayerId;
  echo: ChannelLease;
  container(): HTMLElement | null;
  /** Names in the language on screen. */
  players(roster: readonly MatchSeat[]): HostPlayer[];
  notify(toast: ToastItem): void;
  onExit(): void;
  /** Another game, as the board offers it; null where it offers none. */
  onRematch(rival: MatchRival | null): (() => void) | null;
  /** No table came: the match could not be read, or the game's files did not arrive. */
  onFailed(kind: "snapshot" | "assets"): void;
  onEnded(ended: EndedMatch): void;
}

export interface OnlineTable {
  readonly matchId: string;
  view: Pick<Store<MatchView>, "get" | "subscribe">;
  /** The game's board, once it stands. */
  module(): TableModule | null;
  /** This player's own view, pushed by the server. */
  takePrivateState(push: StatePush): void;
  surrender(): void;
  /** A moment of the server, in epoch seconds, as this device's clock will show it. */
  localTime(seconds: number): number;
  /** The page itself knows that the line is bad. */
  setOffline(offline: boolean): void;
  leave(): void;
}

interface OnlineWorld {
  clock: Clock;
  request: typeof apiRequest;
  mount: typeof mountGameModule;
}

const POLL_MS = 3000;

/** Reads a match, mounts its game and keeps both up to date until the screen leaves. */
export function openOnlineTable(
  setting: OnlineTableSetting,
  world: OnlineWorld = { clock: systemClock, request: apiRequest, mount: mountGameModule },
): OnlineTable {
  const { matchId, gameId, hiddenInformation, myUserId, echo } = setting;
  const view = createStore<MatchView>({ ...NO_MATCH, matchId, booting: true });
  const show = (change: Partial<MatchView>) => view.set({ ...view.get(), ...change });
  let left = false;
  let withdrawn = false;
  let endTold = false;
  let connectionDown = false;
  let offline = false;
  /** What the player's next move answers. */
  let seen: Pick<MoveRequest, "seq" | "round"> = { seq: 0 };
  let feed: MatchFeed | null = null;
  let board: OnlineBoard | null = null;
  let module: TableModule | null = null;
  let submit: ReturnType<typeof createMoveSubmitter> | null = null;
  let stopWatching = () => {};

  async function boot(): Promise<void> {
    const answer = await world.request<MatchSnapshot>(`/matches/${pathSegment(matchId)}`);
    if (left) return;
    if (!answer.ok || !answer.data) return fail("snapshot");
    const snapshot = answer.data;
    const rival = rivalOf(snapshot.players, myUserId);
    withdrawn = snapshot.players.some((seat) => seat.userId === myUserId && seat.out === true);
    seen = seenIn(snapshot.state, snapshot.seq);
    show({
      state: snapshot.state as GameState,
      roster: snapshot.players,
      deadline: snapshotLocalDeadline(snapshot, world.clock.now()),
      turnSeconds: snapshot.turnSeconds ?? null,
      missedTurns: snapshot.missedTurns ?? {},
      seq: snapshot.seq,
      rated: snapshot.rated === true,
      source: snapshot.source ?? null,
      spectators: countOf(snapshot.spectators),
    });
    const live = openFeed(snapshot, rival);
    feed = live;
    submit = createMoveSubmitter(
      {
        ...{ matchId, feed: live, hiddenInformation },
        seen: () => seen,
        onIllegal: (key) => board?.tell({ type: "illegal_move", payload: { key } }),
        onWithdrawn: withdraw,
        notify: setting.notify,
      },
      world.request,
    );
    stopWatching = watchLine(live);
    await mount(live, rival);
  }

  function openFeed(snapshot: MatchSnapshot, rival: MatchRival | null): MatchFeed {
    return createMatchFeed({
      ...{ matchId, echo, snapshot, myUserId, privatePushes: hiddenInformation },
      onState: takeState,
      onEvent: takeEvent,
      onEnded() {
        // The server may tell of the end more than once.
        if (endTold) return;
        endTold = true;
        playSteps.tell({ step: "ended", gameId, mode: "online" });
        setting.onEnded({ matchId, rival });
      },
      onSeatsChanged: (absentSeats) => showPresence({ absentSeats }),
      onMissedTurns: (missedTurns) => show({ missedTurns }),
      onSpectators: (spectators) => show({ spectators }),
      onRead: ({ spectators }) => show({ spectators: countOf(spectators) }),
    });
  }

  async function mount(live: MatchFeed, rival: MatchRival | null): Promise<void> {
    const onRematch = setting.onRematch(rival);
    const mounted = await world.mount({
      gameId,
      boundary: "match-boot",
      disposed: () => left,
      journey: { mode: "online" },
      onModule(created) {
        module = created;
      },
      host({ gameId: entryGameId }) {
        const container = setting.container();
        if (left || !container || !submit) return null;
        board = buildOnlineHost({
          ...{ matchId, entryGameId, container, myUserId, feed: live, submit },
          players: () => setting.players(view.get().roster),
          resync: () => readAgain(live, hiddenInformation),
          presence: () => view.get().presence,
          withdrawn: () => withdrawn,
          refreshPresentation: showPresentation,
          onBoardFailure(error) {
            reportCrash(error, { boundary: "match-boot" });
            fail("assets");
          },
          onExit: setting.onExit,
          ...(onRematch && { onRematch }),
        });
        return board.host;
      },
    });
    if (mounted.ok) {
      show({ booting: false });
      showPresentation();
    } else if (mounted.reason !== "aborted") {
      fail("assets");
    }
  }

  function fail(kind: "snapshot" | "assets"): void {
    if (left) return;
    leave();
    setting.onFailed(kind);
  }

  function takeState(state: unknown, meta: StateMeta): void {
    seen = seenIn(state, meta.seq);
    // The board first: what is said around it is asked of the board.
    board?.push(state, meta);
    show({ state: state as GameState, seq: meta.seq, deadline: metaLocalDeadline(meta) });
  }

  function takeEvent(event: GameEvent): void {
    board?.tell(event);
    if (event.type !== "match.ended") return;
    const { left: gone = [] } = event.payload;
    show({
      ended: event.payload,
      roster: markLeftPlayers(view.get().roster, gone),
    });
  }

  /** The table draws itself anew, without its player. */
  function withdraw(): void {
    if (withdrawn) return;
    withdrawn = true;
    show({ roster: markLeftPlayers(view.get().roster, [myUserId]) });
    const now = feed?.current();
    if (now) board?.push(now.state, now.meta);
  }

  function showPresentation(): void {
    if (!view.get().booting) show({ presentation: module?.presentation?.() ?? null });
  }

  function showPresence(change: Partial<TablePresence>): void {
    const presence = { ...view.get().presence, ...change };
    show({ presence });
    board?.showPresence(presence);
  }

  function judgeLine(): void {
    const connection = connectionDown || offline ? "degraded" : "live";
    if (connection !== view.get().presence.connection) showPresence({ connection });
  }

  /** Reads what the channel would have told, for as long as it cannot be relied on. */
  function watchLine({ resync }: MatchFeed): () => void {
    let stopPolling: (() => void) | null = null;
    const stops = [
      watchConnected(echo, (connected) => {
        connectionDown = !connected;
        judgeLine();
      }),
      watchLive(echo, (live) => {
        if (!live) {
          stopPolling ??= repeat(
            world.clock,
            POLL_MS,
            unlessHidden(() => void resync()),
          );
        } else if (stopPolling) {
          stopPolling();
          stopPolling = null;
          void resync(false, "reconnect");
        }
      }),
      onBecomeVisible(() => void resync(false, "visible")),
      () => stopPolling?.(),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }

  function leave(): void {
    if (left) return;
    left = true;
    module?.unmount();
    stopWatching();
    feed?.leave();
  }

  void boot();

  return {
    matchId,
    view,
    module: () => (view.get().booting ? null : module),
    takePrivateState: (push) => feed?.deliver(push, { authoritative: true }),
    surrender: () => void submit?.({ type: RESIGN_INTENT }),
    localTime: (seconds) => seconds * 1000 - (feed?.current().meta.clockOffsetMs ?? 0),
    setOffline(next) {
      offline = next;
      judgeLine();
    },
    leave,
  };
}

const countOf = (spectators: MatchSnapshot["spectators"]) =>
  isCount(spectators?.count) ? spectators.count : null;

function seenIn(state: unknown, seq: number): Pick<MoveRequest, "seq" | "round"> {
  const round = (state as GameState | null)?.round;
  return { seq, ...(typeof round === "number" && { round }) };
}

function rivalOf(players: readonly MatchSeat[], myUserId: PlayerId): MatchRival | null {
  const people = players.filter(({ userId, isBot }) => !isBot && userId !== myUserId);
  if (people.length !== 1) return null;
  const { userId, seat: _, ...rival } = people[0]!;
  return { ...rival, opponentId: userId };
}

/** The seats of those who are gone no longer play; the same list when nobody is. */
export function markLeftPlayers(
  roster: readonly MatchSeat[],
  gone: readonly PlayerId[],
): readonly MatchSeat[] {
  const leaves = (seat: MatchSeat) => gone.includes(seat.userId) && seat.out !== true;
  if (!roster.some(leaves)) return roster;
  return roster.map((seat) => (leaves(seat) ? { ...seat, out: true } : seat));
}
