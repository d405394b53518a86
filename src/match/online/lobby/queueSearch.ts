import { lateJourney } from "@/analytics/lateJourney";
import { isFlag, isNumber, isText } from "@/core/checks";
import { type Clock, systemClock } from "@/core/clock";
import { fieldsOf, itemsOf, lenientReader, or, strictReader } from "@/core/reading";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { isLost } from "@/core/requests/writeRecovery";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore, type Store } from "@/core/store";
import { type PlayerCard, readPlayer } from "@/domain/people";
import { findActiveMatch } from "../activeMatch";
import { errorKeyOf } from "./errorKeyOf";

/** Another game that is included in the search. */
export interface AlsoGame {
  gameId: string;
  found: number;
  required: number;
  waiting: number;
}

export interface QueueView {
  waiting: number;
  /** Number of seats at a table; 0 while unknown. */
  required: number;
  /** Null until the first response. */
  players: readonly PlayerCard[] | null;
  also: readonly AlsoGame[];
  /** The maximum number of games in one search. */
  maxGames: number;
}

export interface SearchView {
  searching: boolean;
  queue: QueueView;
  botExit: "idle" | "pending" | "failed";
  widening: boolean;
  widenFailed: boolean;
  canSwitchToBot: boolean;
}

export interface SearchSetting {
  gameId: string;
  /** Whether the player is already in a match of this game. */
  matchStarted(): boolean;
  /** Whether the live channel is reliable. */
  isLive(): boolean;
  /** Subscribes to changes of a game's queue. Returns a function that unsubscribes. */
  watchQueue(gameId: string, listener: (news: unknown) => void): () => void;
  onMatched(matchId: string): void;
  onMatchedElsewhere(gameId: string): void;
  /** A table was found after the player had left. `gameId` is null if it's for this game. */
  onTableAfterExit(gameId: string | null): void;
  onRefused(refusal: { errorKey: string; cooldownUntil: number | null }): void;
  /** The player has joined or left the queue, so the numbers of waiting players are outdated. */
  onQueueChanged(): void;
}

export interface QueueSearch {
  view: Pick<Store<SearchView>, "get" | "subscribe">;
  join(): Promise<void>;
  /** Includes these other games in the search. */
  widen(gameIds: readonly string[]): Promise<void>;
  /** Leaves the queue in the background, after the player has closed the search. */
  cancel(): Promise<void>;
  /** Leaves the queue, then calls `next`. If a table was found meanwhile, opens that instead. */
  switchToBot(next: () => void): Promise<void>;
  /** Call this when the live channel has connected: a table may have been announced before. */
  checkForTable(): void;
  /** The server has found a table in another game. */
  matchedElsewhere(gameId: string): void;
  /** Stops the search on this device without telling the server. */
  standDown(): void;
  /** Call this when the screen unmounts, or with `keepalive` when the page may be closed. */
  abandon(keepalive: boolean): void;
}

const FIGURE_FIELDS = { waiting: or(isNumber, undefined), required: or(isNumber, undefined) };
const readFigures = lenientReader(FIGURE_FIELDS);

/** The server's description of a search. Missing numbers keep their previous values. */
const STANDING_FIELDS = {
  searchId: or(isText, null),
  ...FIGURE_FIELDS,
  maxGames: or(isNumber, undefined),
  players: itemsOf(readPlayer),
  also: itemsOf(
    strictReader(
      { gameId: isText },
      { found: or(isNumber, 0), required: or(isNumber, 0), waiting: or(isNumber, 0) },
    ),
  ),
};

const readStanding = lenientReader({ ...STANDING_FIELDS, searching: or(isFlag, true) });
type Standing = Omit<ReturnType<typeof readStanding>, "searching">;

const readQueueAnswer = lenientReader({
  ...STANDING_FIELDS,
  status: or(isText, null),
  matchId: or(isText, null),
  gameId: or(isText, null),
});
type QueueAnswer = ReturnType<typeof readQueueAnswer>;

interface SearchWorld {
  clock: Clock;
  request: typeof apiRequest;
  token(): string | null;
  isHidden(): boolean;
}

const LIVE_POLL_MS = 30_000;
const POLL_MS = 10_000;
const SOONEST_READ_MS = 250;
const READ_SPACING_MS = 2000;
const LEAVE_AGAIN_MS = 1500;
const LOST_AFTER = 2;
const COOLDOWN = "matches.errors.queue_cooldown";

const NO_QUEUE: QueueView = { waiting: 0, required: 0, players: null, also: [], maxGames: 1 };

/**
 * Counts the joins of all screens, so that a late `cancel` doesn't leave a queue that was joined
 * since.
 */
let joins = 0;

/**
 * Searches for opponents with the server's queue, until a table is found or the player gives up.
 */
export function createQueueSearch(
  setting: SearchSetting,
  world: SearchWorld = {
    clock: systemClock,
    request: apiRequest,
    token: sessionToken.get,
    isHidden: () => document.hidden,
  },
): QueueSearch {
  const { gameId } = setting;
  const { clock } = world;
  const view = createStore<SearchView>({
    searching: false,
    queue: NO_QUEUE,
    botExit: "idle",
    widening: false,
    widenFailed: false,
    canSwitchToBot: false,
  });
  /**
   * Number of the current search. It also changes when a search ends, so that late responses can be
   * recognized.
   */
  let search = 0;
  let searchId: string | null = null;
  /** The session that has joined the queue. */
  let owner: string | null = null;
  let alsoGames: string[] = [];
  let lost = 0;
  /** The server may still search, because its last response was lost. */
  let isUncertain = false;
  let exited = false;
  let lateTableReported = false;
  const reads = createAnswerOrder();
  let lastReadAt = Number.NEGATIVE_INFINITY;
  /** Resolves with the server's id of the search. */
  let pendingRead: Promise<string | null> | null = null;
  let stopFollowing = () => {};

  const show = (change: Partial<SearchView>) => {
    const widening = change.widening ?? view.get().widening;
    patchStore(view, { ...change, canSwitchToBot: searchId !== null && !widening });
  };
  const isOpen = (mine: number) =>
    mine === search && view.get().searching && !setting.matchStarted();

  const leaveQueue = (id: string | null, options: ApiRequestOptions = {}) =>
    readAnswer(
      world.request("/matchmaking/queue", {
        method: "DELETE",
        body: { gameId, ...(id !== null && { searchId: id }) },
        ...options,
      }),
      readQueueAnswer,
    ).finally(setting.onQueueChanged);

  function found(matchId: string, foundGame?: string | null): void {
    if (!foundGame || foundGame === gameId) setting.onMatched(matchId);
    else goElsewhere(foundGame);
  }

  function goElsewhere(foundGame: string): void {
    standDown();
    exited = true;
    lateTableReported = true;
    setting.onMatchedElsewhere(foundGame);
  }

  async function reportLateTable(foundGame?: string | null): Promise<void> {
    if (lateTableReported) return;
    lateTableReported = true;
    const mayBeOther = !foundGame && alsoGames.length > 0;
    const active = mayBeOther ? await findActiveMatch(null, world.request) : null;
    setting.onTableAfterExit(foundGame || active?.gameId || null);
  }

  async function join(replace = false): Promise<void> {
    if (view.get().searching && !replace) return;
    if (!replace) {
      searchId = null;
      search += 1;
      lost = 0;
      const queue = { ...view.get().queue, players: null, also: [] };
      show({ searching: true, botExit: "idle", queue });
    }
    const mine = search;
    joins += 1;
    const joined = joins;
    owner = world.token();
    pendingRead = null;
    const body = { gameId, ...(alsoGames.length > 0 && { alsoGameIds: alsoGames }) };
    const answer = await readAnswer(world.request("/matchmaking/queue", { body }), readQueueAnswer);
    // The server may have found a place although its response was lost. A search that only couldn't
    // be widened continues.
    const mustLeave = isLost(answer) && joined === joins && (!replace || mine !== search);
    const outcome = mustLeave ? await leaveQueue(null) : answer;
    const data = outcome.ok ? outcome.data : null;
    if (mine !== search) return withdraw(data);
    if (data?.status === "matched" && data.matchId) return found(data.matchId, data.gameId);
    if (data?.status === "queued") {
      if (replace) search += 1;
      takeStanding(data);
      follow(search);
      setting.onQueueChanged();
    } else if (replace) {
      alsoGames = view.get().queue.also.map((also) => also.gameId);
      show({ widenFailed: true });
      void readStatus(mine);
    } else {
      refused(answer);
      isUncertain = isLost(answer) && !outcome.ok;
    }
  }

  /** Handles the response to a search that the player has given up meanwhile. */
  async function withdraw(data: QueueAnswer | null): Promise<void> {
    if (data?.status === "matched" && data.matchId) {
      if (exited) await reportLateTable(data.gameId);
      else found(data.matchId, data.gameId);
    } else if (data?.status === "queued") {
      await leaveQueue(data.searchId);
    }
  }

  function refused({ data, retryAfter }: ApiResult): void {
    const body = fieldsOf(data);
    const errorKey = errorKeyOf("status" in body ? null : body, "demo.error");
    const seconds = Math.max(1, or(isNumber, retryAfter ?? 0)(body.retryAfter));
    const cooldownUntil = errorKey === COOLDOWN ? clock.now() + seconds * 1000 : null;
    standDown();
    setting.onRefused({ errorKey, cooldownUntil });
  }

  function takeStanding({ searchId: id, also, players, ...figures }: Standing): void {
    if (id !== null && view.get().botExit !== "pending") {
      if (id !== searchId) show({ widenFailed: false });
      searchId = id;
      alsoGames = also.map((game) => game.gameId);
    }
    const { queue } = view.get();
    const {
      waiting = queue.waiting,
      required = queue.required,
      maxGames = queue.maxGames,
    } = figures;
    show({ queue: { waiting, required, maxGames, players, also } });
  }

  async function readStatus(mine: number): Promise<string | null> {
    const isUsable = reads.begin();
    lastReadAt = clock.now();
    const answer = await readAnswer(
      world.request("/matchmaking/status", { body: { gameId } }),
      readStanding,
    );
    const data = answer.ok ? answer.data : null;
    if (data && mine === search && isUsable(true)) {
      if (data.searching) {
        lost = 0;
        takeStanding(data);
      } else {
        noteLost(mine);
      }
    }
    return data?.searchId ?? null;
  }

  /**
   * The server seems to have lost the search. Joins again only after the second such response,
   * because a single one may be a glitch. Not while hidden: the player may have started another
   * search in another tab, and the server keeps only one per player.
   */
  function noteLost(mine: number): void {
    lost += 1;
    if (lost < LOST_AFTER || world.isHidden()) return;
    if (!isOpen(mine) || view.get().botExit === "pending") return;
    show({ searching: false });
    void join();
  }

  function follow(mine: number): void {
    stopFollowing();
    let cancelRead = () => {};
    let readPlanned = false;
    const readSoon = () => {
      if (readPlanned) return;
      readPlanned = true;
      const wait = Math.max(SOONEST_READ_MS, lastReadAt + READ_SPACING_MS - clock.now());
      cancelRead = clock.after(wait, () => {
        readPlanned = false;
        if (isOpen(mine)) pendingRead = readStatus(mine);
      });
    };
    const watches = [gameId, ...alsoGames].map((watched) =>
      setting.watchQueue(watched, (news) => {
        updateQueue(watched, news);
        readSoon();
      }),
    );
    let cancelPoll = () => {};
    const poll = () => {
      cancelPoll = clock.after(setting.isLive() ? LIVE_POLL_MS : POLL_MS, () => {
        if (!isOpen(mine)) return;
        pendingRead = readStatus(mine);
        void lookForTable(mine);
        poll();
      });
    };
    poll();
    stopFollowing = () => {
      cancelRead();
      cancelPoll();
      for (const stop of watches) stop();
      stopFollowing = () => {};
    };
  }

  function updateQueue(watched: string, news: unknown): void {
    const { queue } = view.get();
    const figures = readFigures(news);
    const withNews = <Game extends Pick<AlsoGame, "waiting" | "required">>(game: Game) => ({
      ...game,
      waiting: figures.waiting ?? game.waiting,
      required: figures.required ?? game.required,
    });
    const also = queue.also.map((game) => (game.gameId === watched ? withNews(game) : game));
    show({ queue: watched === gameId ? withNews(queue) : { ...queue, also } });
  }

  async function lookForTable(mine: number): Promise<void> {
    const several = alsoGames.length > 0;
    const active = await findActiveMatch(several ? null : gameId, world.request);
    if (active && isOpen(mine)) found(active.matchId, several ? active.gameId : null);
  }

  function standDown(): void {
    search += 1;
    searchId = null;
    lost = 0;
    isUncertain = false;
    pendingRead = null;
    stopFollowing();
    show({ searching: false });
  }

  return {
    view,
    async join() {
      alsoGames = [];
      await join();
    },
    async widen(gameIds) {
      const { searching, widening, botExit } = view.get();
      if (!searching || widening || botExit === "pending") return;
      alsoGames = gameIds.filter((id) => id !== gameId);
      show({ widening: true, widenFailed: false });
      await join(true);
      show({ widening: false });
    },
    async cancel() {
      lateJourney.get()?.forgetAttempt();
      const leaving = searchId;
      const [reading, joinsBefore, tokenBefore] = [pendingRead, joins, world.token()];
      standDown();
      exited = true;
      let answer = await leaveQueue(leaving);
      if (answer.ok && answer.data?.status === "idle" && reading) {
        const other = await reading;
        const untouched = joins === joinsBefore && world.token() === tokenBefore;
        if (other !== null && other !== leaving && untouched) answer = await leaveQueue(other);
      } else if (leaving !== null && (answer.status === 0 || answer.status >= 500)) {
        await new Promise<void>((resolve) => clock.after(LEAVE_AGAIN_MS, resolve));
        answer = await leaveQueue(leaving);
      }
      if (answer.ok && answer.data?.status === "matched" && answer.data.matchId)
        await reportLateTable();
    },
    async switchToBot(next) {
      const { searching, widening, botExit } = view.get();
      const leaving = searchId;
      if (!leaving || !searching || widening || botExit === "pending") return;
      show({ botExit: "pending" });
      const answer = await leaveQueue(leaving);
      if (searchId !== leaving || setting.matchStarted() || exited) return;
      const { status, matchId } = (answer.ok && answer.data) || {};
      if (status === "left") {
        standDown();
        exited = true;
        return next();
      }
      if (status === "matched" && matchId && alsoGames.length === 0) return found(matchId);
      if (status === "matched" || status === "idle") {
        const active = await findActiveMatch(null, world.request);
        if (active) return found(active.matchId, active.gameId);
      }
      show({ botExit: "failed" });
    },
    checkForTable() {
      if (isOpen(search)) void lookForTable(search);
    },
    matchedElsewhere(other) {
      if (view.get().searching && alsoGames.includes(other)) goElsewhere(other);
    },
    standDown,
    abandon(keepalive) {
      const mayBeQueued = view.get().searching || isUncertain;
      standDown();
      if (!keepalive) exited = true;
      // Another member may have signed in, whose own search continues.
      if (!mayBeQueued || world.token() !== owner) return;
      void leaveQueue(null, { keepalive }).then(({ ok, data }) => {
        if (ok && data?.status === "matched" && !keepalive) void reportLateTable();
      });
    },
  };
}
