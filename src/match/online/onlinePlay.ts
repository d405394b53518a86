import { ensureMe } from "@/account/currentUser";
import { lateJourney } from "@/analytics/lateJourney";
import { refreshWaitingCounts } from "@/catalog/online/waitingCounts";
import { preloadGameNow } from "@/catalog/preloadGame";
import { isNumber, isText } from "@/core/checks";
import { listenTo } from "@/core/events";
import { isNativePlatform } from "@/core/native/nativeShell";
import { fieldsOf, itemsOf, or, strictReader } from "@/core/reading";
import { type ChannelLease, leaseRealtime } from "@/core/realtime/lease";
import { isLive } from "@/core/realtime/live";
import { apiRequest } from "@/core/requests/request";
import { createStore, patchStore, type Store } from "@/core/store";
import type { CurrentUser } from "@/domain/people";
import { askForActiveMatch, findActiveMatch } from "./activeMatch";
import { createQueueSearch, type QueueSearch } from "./lobby/queueSearch";
import { createRoomTable, type RoomTable, readRoomView } from "./lobby/roomTable";
import {
  type EndedMatch,
  type OnlineTable,
  type OnlineTableSetting,
  openOnlineTable,
} from "./onlineTable";
import { readPush } from "./records";
import { createRematchOffers, type RematchOffers } from "./rematch/rematchOffers";

export type MatchStart =
  /**
   * `resume`: only returns to a running match, and never starts a search by itself. `hadMatch`: the
   * player expects one. `matchId`: the match that this screen showed before.
   */
  | { kind: "quick"; resume: boolean; hadMatch: boolean; matchId: string | null }
  | { kind: "room-create"; seats?: number }
  | { kind: "room-join"; code: string };

export type LobbyPhase = "connecting" | "lobby" | "searching" | "room" | "match";

export interface PlayView {
  phase: LobbyPhase;
  /** A text key, shown above the lobby. */
  error: string | null;
  /** The player can't search before this time (epoch milliseconds). */
  cooldownUntil: number | null;
  /** The match that the player wanted to return to is over. */
  resumeEnded: boolean;
  table: OnlineTable | null;
  ended: EndedMatch | null;
}

export interface OnlinePlaySetting
  extends Pick<
    OnlineTableSetting,
    "gameId" | "hiddenInformation" | "container" | "players" | "notify" | "onExit"
  > {
  start: MatchStart;
  onOpenParty(): void;
  onNeedLogin(): void;
  /** The player has a table in another game. */
  onResumeElsewhere(gameId: string): void;
  /**
   * From now on, a reload or Back returns to a running match, or else to the result of this one.
   */
  onReturnTo(matchId: string | null): void;
}

/** Controls everything on the online screen: lobby, match, result and rematch. */
export interface OnlinePlay {
  view: Pick<Store<PlayView>, "get" | "subscribe">;
  search: QueueSearch;
  /** The table where friends gather; null in a search for strangers. */
  room: RoomTable | null;
  rematch: RematchOffers;
  /** The live connection, shared with other parts of the match. */
  echo: ChannelLease;
  me(): CurrentUser | null;
  /** Starts searching, or opens the room. */
  begin(): void;
  retry(): void;
  /** After a match: offers the same opponent a rematch. */
  playAgain(): void;
  /** After a match: searches for another opponent. */
  findNew(): void;
  backToMatch(): Promise<void>;
  /** Opens a match of this game, unless it is open already. */
  enterMatch(matchId: string): void;
  /** Whether a reload or Back returns to the visible match, even if it is over by then. */
  setReopening(reopens: boolean): void;
  leave(): void;
}

const ALREADY_PLAYING = "matches.errors.already_playing";
const UPDATE_REQUIRED = "appUpdate.errors.required";

const readMatchNews = strictReader(
  { matchId: isText },
  { gameId: or(isText, ""), expiresAt: or(isNumber, 0) },
);

const readActive = itemsOf(strictReader({ id: isText, gameId: isText }, {}));

export function openOnlinePlay(setting: OnlinePlaySetting): OnlinePlay {
  const { gameId, start } = setting;
  const echo = leaseRealtime();
  const view = createStore<PlayView>({
    phase: "connecting",
    error: null,
    cooldownUntil: null,
    resumeEnded: false,
    table: null,
    ended: null,
  });
  const show = (change: Partial<PlayView>) => patchStore(view, change);
  /** The visible match. A finished one may still be in `table` while the next search starts. */
  const shownMatch = () => {
    const { phase, table } = view.get();
    return phase === "match" && table ? table.matchId : null;
  };
  let me: CurrentUser | null = null;
  let left = false;
  let hadMatch = start.kind === "quick" && start.hadMatch;
  /** The match to return to, even if it is over. */
  let lastMatch = start.kind === "quick" ? start.matchId : null;
  /** A match that was over before this page opened it. */
  let reopened: string | null = null;
  preloadGameNow(gameId);

  const search = createQueueSearch({
    gameId,
    matchStarted: () => shownMatch() !== null,
    isLive: () => isLive(echo),
    watchQueue(watched, listener) {
      const channel = `matchmaking.${watched}`;
      echo.channel(channel).listen(".queue.changed", listener);
      return () => echo.leave(channel);
    },
    onMatched: enterMatch,
    onMatchedElsewhere: setting.onResumeElsewhere,
    onTableAfterExit: (other) => setting.onResumeElsewhere(other ?? gameId),
    async onRefused({ errorKey, cooldownUntil }) {
      // A table may have been found just before this screen began to listen.
      const running = errorKey === ALREADY_PLAYING ? await findActiveMatch(gameId) : null;
      if (running) enterMatch(running.matchId);
      // The Android app shows its own message for this, on top of the last result.
      else if (errorKey === UPDATE_REQUIRED && isNativePlatform() && view.get().ended) {
        show({ phase: "match" });
      } else if (!left) show({ phase: "lobby", error: errorKey, cooldownUntil });
    },
    onQueueChanged: refreshWaitingCounts,
  });

  const room =
    start.kind === "quick"
      ? null
      : createRoomTable({
          ...setting,
          start,
          me: () => me?.publicId ?? null,
          matchStarted: () => view.get().table !== null,
          isLive: () => isLive(echo),
          watchParty(partyId, listener) {
            const channel = `party.${partyId}`;
            echo
              .join(channel)
              .listen(".party.updated", ({ party }) => listener(party))
              .here(() => room?.readNow());
            return () => echo.leave(channel);
          },
          onOpen: () => show({ phase: "room", error: null }),
          onMatched: enterMatch,
          onMatchedElsewhere: setting.onResumeElsewhere,
          onTableAfterExit: (other) => setting.onResumeElsewhere(other ?? gameId),
          onRefused: (error) => show({ phase: "lobby", error }),
        });

  const rematch = createRematchOffers({
    endedMatch: () => (view.get().ended ? shownMatch() : null),
    localTime,
    onEnterMatch: enterMatch,
    // Only shows a message: the result stays visible, so that the player can try again.
    onError: (messageKey) => setting.notify({ messageKey, tone: "danger", urgent: true }),
  });

  function localTime(seconds: number): number {
    return view.get().table?.localTime(seconds) ?? seconds * 1000;
  }

  async function boot(isRestored = false): Promise<void> {
    const [user, { match, answered }] = await Promise.all([ensureMe(), askForActiveMatch(gameId)]);
    // A match that was found meanwhile may be missing in these responses.
    if (left || shownMatch() !== null) return;
    if (user.status === 401) {
      setting.onNeedLogin();
      return;
    }
    if (!user.me) {
      show({ error: "demo.error" });
      return;
    }
    if (me === null) listen(echo, user.me);
    me = user.me;
    // If there is still a table, the player has already left its result to search again.
    reopened = answered && !match && !view.get().table ? lastMatch : null;
    if (match) enterMatch(match.matchId);
    else if (reopened) enterMatch(reopened);
    else if (start.kind !== "quick" || !(isRestored || start.resume || hadMatch)) begin();
    else if (answered) show({ phase: "lobby", resumeEnded: hadMatch });
    // The match may still be running, so don't say that it's over.
    else show({ error: "demo.error" });
  }

  function listen(lease: ChannelLease, { id }: CurrentUser): void {
    const isOpen = (matchId: string) => shownMatch() === matchId;
    lease
      .private(`App.Models.User.${id}`)
      .listen(".match.found", (news) => {
        const found = readMatchNews(news);
        if (found?.gameId === gameId) enterMatch(found.matchId);
        else if (found) search.matchedElsewhere(found.gameId);
      })
      .listen(".room.updated", (news) => {
        const update = readRoomView(fieldsOf(news).room);
        if (update?.gameId === gameId) room?.onRoomUpdate(update);
      })
      .listen(".match.private", (news) => {
        const { matchId } = fieldsOf(news);
        if (isText(matchId) && isOpen(matchId)) view.get().table?.takePrivateState(readPush(news));
      })
      .listen(".rematch.offered", (news) => {
        const offer = readMatchNews(news);
        if (!offer || !isOpen(offer.matchId)) return;
        rematch.setPhase({ kind: "incoming", until: localTime(offer.expiresAt) });
      })
      .listen(".rematch.declined", (news) => {
        const declined = readMatchNews(news);
        if (declined && isOpen(declined.matchId)) rematch.declined();
      })
      // A match that was found while the channel was connecting isn't announced on it.
      .here(() => {
        search.checkForTable();
        room?.readNow();
        void rematch.refresh();
      });
  }

  function begin(): Promise<void> {
    const phase = start.kind === "room-create" ? "connecting" : "searching";
    show({ phase, error: null, cooldownUntil: null, resumeEnded: false });
    return room ? room.begin() : search.join();
  }

  /** The same match may be announced more than once. */
  function enterMatch(matchId: string): void {
    if (left || !me || view.get().table?.matchId === matchId) return;
    leaveTable();
    // Returning to a running match needs no id. It is added once the table has loaded.
    returnTo(matchId === reopened ? matchId : null);
    search.standDown();
    room?.retire();
    const table = openOnlineTable({
      ...setting,
      matchId,
      echo,
      myUserId: Number(me.id),
      onRematch: (rival) => {
        if (rival) return playAgain;
        return start.kind === "quick" ? findNew : null;
      },
      onFailed(kind) {
        if (left || view.get().table !== table) return;
        if (kind === "assets") {
          show({ phase: "lobby", table: null, error: "match.assetsFailed" });
        } else if (kind === "unreadable" && matchId === reopened) {
          returnTo(null);
          show({ phase: "lobby", table: null, resumeEnded: true });
        } else {
          // The match may still be running, so a retry begins by looking for it.
          show({ phase: "connecting", table: null, error: "demo.error" });
        }
      },
      onEnded(ended) {
        show({ ended });
        // An offer may be open already.
        if (ended.matchId === reopened) void rematch.refresh();
      },
    });
    show({ phase: "match", table, error: null, resumeEnded: false });
    hadMatch = true;
  }

  function returnTo(matchId: string | null): void {
    lastMatch = matchId;
    setting.onReturnTo(matchId);
  }

  function leaveTable(): void {
    view.get().table?.leave();
    rematch.reset();
    show({ table: null, ended: null });
  }

  /**
   * Keeps the last result until the new search has started. If the search is refused, the player
   * returns to the result.
   */
  async function searchAnew(): Promise<void> {
    const { table } = view.get();
    rematch.leave();
    rematch.reset();
    await begin();
    if (left || view.get().table !== table || shownMatch() !== null) return;
    leaveTable();
    returnTo(null);
  }

  function reportPlayAgain(): void {
    lateJourney.use(({ again }) => again(gameId, start.kind === "quick" ? "quick" : "room"));
  }

  function findNew(): void {
    reportPlayAgain();
    void searchAnew();
  }

  function playAgain(): void {
    reportPlayAgain();
    void rematch.want();
  }

  const stops = [
    listenTo(window, "pagehide", () => {
      search.abandon(true);
      room?.abandon(true);
    }),
    // A page restored from the browser's back/forward cache has missed everything that happened
    // meanwhile.
    listenTo(window, "pageshow", (event) => {
      if (!(event as PageTransitionEvent).persisted || shownMatch() !== null) return;
      show({ phase: "connecting", error: null });
      void boot(true);
    }),
  ];

  void boot();

  return {
    view,
    search,
    room,
    rematch,
    echo,
    me: () => me,
    begin,
    retry() {
      const { phase } = view.get();
      show({ error: null });
      if (phase === "connecting") void boot();
      else begin();
    },
    playAgain,
    findNew,
    enterMatch,
    async backToMatch() {
      show({ error: null });
      const { ok, data } = await apiRequest("/matches/mine");
      const [running] = ok ? readActive(fieldsOf(data).active) : [];
      if (left) return;
      if (!ok) show({ error: ALREADY_PLAYING });
      else if (!running) show({ phase: "lobby", resumeEnded: true });
      else if (running.gameId === gameId) enterMatch(running.id);
      else setting.onResumeElsewhere(running.gameId);
    },
    setReopening(reopens) {
      if (!left) returnTo(reopens ? shownMatch() : null);
    },
    leave() {
      if (left) return;
      left = true;
      for (const stop of stops) stop();
      search.abandon(false);
      room?.abandon(false);
      rematch.leave();
      view.get().table?.leave();
      echo.disconnect();
    },
  };
}
