import { type Clock, systemClock } from "@/core/clock";
import { nonNegativeCount } from "@/core/numbers";
import type { ChannelLease } from "@/core/realtime/lease";
import { reportCrash } from "@/core/reportCrash";
import { apiRequest } from "@/core/requests/request";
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
import { forfeitedState } from "@/runtime/table/outcome";
import { createGameBoard, type GameBoard } from "../loader/gameBoard";
import { type MountRequest, type MountResult, mountGameModule } from "../loader/mountGameModule";
import type { MatchSeat } from "../matchSeat";
import { endedEventFromSnapshot } from "./matchEnd";
import { createMatchFeed, type MatchFeed, type MatchFeedOptions } from "./matchFeed";
import { buildOnlineHost, type OnlineBoard, type OnlineHostSetting } from "./onlineHost";
import { loadPositionReader } from "./positionReader";
import type { MatchSnapshot, ReadMatch } from "./records";

/** What the shell shows of an online table, to players and spectators. */
export interface BoardView {
  /** Replaced by a new object when its texts change, even if the state is the same. */
  presentation: TablePresentation | null;
  state: GameState | null;
  roster: readonly MatchSeat[];
  presence: TablePresence;
  /** Until when a move can be sent in the current turn, by this device's clock. */
  deadline: number | null;
  turnSeconds: number | null;
  missedTurns: Readonly<Record<PlayerId, number>>;
  seq: number;
  /** The end of the match as reported by the server; null until then. */
  ended: MatchEndedPayload | null;
}

export const EMPTY_BOARD: BoardView = {
  presentation: null,
  state: null,
  roster: [],
  presence: { connection: "live", absentSeats: [] },
  deadline: null,
  turnSeconds: null,
  missedTurns: {},
  seq: 0,
  ended: null,
};

export interface MatchBoardSetting
  extends Pick<
    MatchFeedOptions,
    | "matchId"
    | "myUserId"
    | "readPosition"
    | "serverClock"
    | "spectating"
    | "privatePushes"
    | "onSpectators"
    | "onRead"
    | "onClosed"
  > {
  gameId: string;
  boundary: string;
  echo: ChannelLease;
  snapshot: ReadMatch;
  view(): BoardView;
  show(change: Partial<BoardView>): void;
  container(): HTMLElement | null;
  /** The players, with names in the current language. */
  players(roster: readonly MatchSeat[]): HostPlayer[];
  /** Called after each report that the match has ended. */
  onEnded(): void;
  /** The board was ready, but can't be drawn any more. */
  onFailed(): void;
}

type BoardServices = Pick<
  OnlineHostSetting,
  "submit" | "resync" | "onExit" | "onRematch" | "dialogChanged" | "withdrawn"
>;

/** The board of an online match. Keeps it up to date until the screen unmounts. */
export interface MatchBoard {
  feed: MatchFeed;
  mount(services: BoardServices, journey?: MountRequest["journey"]): Promise<MountResult>;
  module(): TableModule | null;
  pushEvent(event: GameEvent): void;
  showPresence(change: Partial<TablePresence>): void;
  /** Sends the board the same state again, when the board would draw it differently now. */
  redraw(): void;
  /** Converts server time in epoch seconds to this device's clock in milliseconds. */
  localTime(seconds: number): number;
  leave(): void;
}

export interface BoardWorld {
  clock: Clock;
  request: typeof apiRequest;
  mount: typeof mountGameModule;
  loadPositionReader: typeof loadPositionReader;
}

export const BOARD_WORLD: BoardWorld = {
  clock: systemClock,
  request: apiRequest,
  mount: mountGameModule,
  loadPositionReader,
};

export function openMatchBoard(setting: MatchBoardSetting, world: BoardWorld): MatchBoard {
  const { matchId, gameId, boundary, myUserId, snapshot, view, show } = setting;
  let left = false;
  let board: GameBoard | null = null;
  let connection: OnlineBoard | null = null;
  let end: GameEvent | null = null;

  const feed = createMatchFeed(
    {
      ...setting,
      onState(state, meta) {
        // Updates the board first, because the texts around it are read from it.
        push(state, meta);
        show({ state, seq: meta.seq, deadline: localDeadline(meta) });
      },
      onEvent: pushEvent,
      onSeatsChanged: (absentSeats) => showPresence({ absentSeats }),
      onMissedTurns: (missedTurns) => show({ missedTurns }),
      onRead(read) {
        show({ roster: markLeftPlayers(view().roster, read.out) });
        setting.onRead?.(read);
      },
    },
    world,
  );
  show({
    state: snapshot.state,
    roster: snapshot.players,
    deadline: localDeadline(feed.current().meta),
    turnSeconds: snapshot.turnSeconds ?? null,
    missedTurns: snapshot.missedTurns ?? {},
    seq: snapshot.seq,
  });
  // If a spectator arrives after the end, the feed doesn't report it again.
  const over = setting.spectating ? endedEventFromSnapshot(snapshot) : null;
  if (over) pushEvent(over);

  function mount(services: BoardServices, journey?: MountRequest["journey"]): Promise<MountResult> {
    const created = createGameBoard(
      {
        gameId,
        boundary,
        journey,
        disposed: () => left,
        host({ gameId: entryGameId }) {
          const container = setting.container();
          if (left || !container) return null;
          connection = buildOnlineHost({
            matchId,
            entryGameId,
            container,
            myUserId,
            feed,
            spectating: setting.spectating,
            players: () => setting.players(view().roster),
            presence: () => view().presence,
            refreshPresentation: showPresentation,
            onBoardFailure(error) {
              reportCrash(error, { boundary });
              if (!left) setting.onFailed();
            },
            ...services,
          });
          return connection.host;
        },
        onReady() {
          // The match may have ended while the board was loading.
          if (end) connection?.pushEvent(end);
          showPresentation();
        },
        // The last state may be a public one, without the player's own cards, which only the old
        // board remembered.
        onRebuilt: () => void feed.resync(),
        onLost: setting.onFailed,
      },
      world.mount,
    );
    board = created;
    return created.mount();
  }

  /**
   * If players left or ran out of time, the server's last state still shows a running game, and it
   * may arrive after the end. The board gets it as finished.
   */
  function push(state: GameState, meta: StateMeta): void {
    connection?.push((end && forfeitedState(state, end)) ?? state, meta);
  }

  function pushEvent(event: GameEvent): void {
    connection?.pushEvent(event);
    if (event.type !== "match.ended") return;
    end = event;
    const { left: gone = [] } = event.payload;
    show({ ended: event.payload, roster: markLeftPlayers(view().roster, gone) });
  }

  function showPresentation(): void {
    const module = board?.module();
    if (module) show({ presentation: module.presentation?.() ?? null });
  }

  function showPresence(change: Partial<TablePresence>): void {
    const presence = { ...view().presence, ...change };
    show({ presence });
    connection?.showPresence(presence);
  }

  return {
    feed,
    mount,
    module: () => board?.module() ?? null,
    pushEvent,
    showPresence,
    redraw() {
      const { state, meta } = feed.current();
      push(state, meta);
    },
    localTime: (seconds) => seconds * 1000 - (feed.current().meta.clockOffsetMs ?? 0),
    leave() {
      if (left) return;
      left = true;
      board?.leave();
      feed.leave();
    },
  };
}

/** The last moment at which a move can be sent to arrive in time, by this device's clock. */
const localDeadline = ({ deadline, clockOffsetMs = 0, sendMs = 0 }: StateMeta) =>
  deadline === null ? null : deadline - clockOffsetMs - sendMs;

export const countOf = (spectators: MatchSnapshot["spectators"]) =>
  nonNegativeCount(spectators?.count);

/** Marks players who have left. Returns the same array if nothing changes. */
export function markLeftPlayers(
  roster: readonly MatchSeat[],
  gone: readonly PlayerId[],
): readonly MatchSeat[] {
  const leaves = (seat: MatchSeat) => gone.includes(seat.userId) && seat.out !== true;
  if (!roster.some(leaves)) return roster;
  return roster.map((seat) => (leaves(seat) ? { ...seat, out: true } : seat));
}
