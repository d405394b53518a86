import type { Clock } from "@/core/clock";
import { isCount } from "@/core/numbers";
import type { ChannelLease, LeasedChannel } from "@/core/realtime/lease";
import { pathSegment } from "@/core/requests/pathSegment";
import type { apiRequest } from "@/core/requests/request";
import type { GameEvent, MatchEndedPayload, ResyncOutcome, StateMeta } from "@/runtime/contract";
import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { changeBetween } from "@/runtime/table/turns";
import { buildEndedEvent, endedEventFromSnapshot, playersOut } from "./matchEnd";
import type { PositionReader } from "./positionReader";
import {
  type ReadMatch,
  readPush,
  readSnapshot,
  type SpectatorCount,
  type StatePush,
} from "./records";
import { errorMessageOf, isNotWatchableKey } from "./refusals";
import type { ServerClock } from "./serverClock";
import { followPresence } from "./tablePresence";

/** Why a match is read again. Plain and forced reads have no reason. */
export type ResyncReason = "join" | "overdue" | "reconnect" | "visible";

export interface Delivery {
  /**
   * The state was sent to this player alone, as a response or a private push. It may replace one
   * with the same `seq`.
   */
  authoritative?: boolean;
  /** The number of the command that led to this state. */
  answers?: number;
}

/** Receives all states of an online match, and passes on the new ones. */
export interface MatchFeed {
  /** Returns whether the state was applied. Older states never are. */
  deliver(push: StatePush, delivery?: Delivery): boolean;
  resync(force?: boolean, reason?: ResyncReason): Promise<ResyncOutcome>;
  current(): { state: GameState; meta: StateMeta };
  channelName(): string | null;
  /** Whether the channel has missed a state, or the latest one couldn't be read. */
  hasMissedState(): boolean;
  /** Time since the server's last message about this match, in milliseconds; 0 once it's over. */
  silentMs(): number;
  leave(): void;
}

export interface MatchFeedOptions {
  matchId: string;
  echo: ChannelLease;
  snapshot: ReadMatch;
  serverClock: Omit<ServerClock, "request">;
  readPosition: PositionReader;
  /** Null for a spectator. */
  myUserId: PlayerId | null;
  spectating?: boolean;
  /**
   * Set if the game has hidden information: the server then pushes this player's own view
   * separately, after the public one.
   */
  privatePushes?: boolean;
  onState(state: GameState, meta: StateMeta): void;
  onEvent(event: GameEvent): void;
  /** Called after each report that the match has ended. */
  onEnded(): void;
  /** The seats of players who are disconnected. */
  onSeatsChanged(seats: number[]): void;
  onMissedTurns(missedTurns: Record<PlayerId, number>): void;
  onSpectators?(count: number): void;
  /** `out`: players who have surrendered or forfeited. The match may go on without them. */
  onRead?(read: { spectators: SpectatorCount | null; out: PlayerId[] }): void;
  /** The match can't be watched any more. */
  onClosed?(): void;
}

interface FeedWorld {
  clock: Clock;
  request: typeof apiRequest;
}

const OVERDUE_GRACE_MS = 3000;
const OVERDUE_SPACING_MS = 15_000;
const PRIVATE_PUSH_WAIT_MS = 400;
const DEFAULT_TURN_SECONDS = 30;
/** If the clock changes by more than this, the current state is shown again. */
const CLOCK_ERROR_MS = 1000;

interface Waiter {
  seq: number;
  settle(outcome: ResyncOutcome): void;
}

export function createMatchFeed(
  options: MatchFeedOptions,
  { clock, request }: FeedWorld,
): MatchFeed {
  const { matchId, echo, snapshot, serverClock } = options;
  const { spectating = false, privatePushes = false } = options;
  const { turnSeconds = DEFAULT_TURN_SECONDS } = snapshot;
  const waiters = new Set<Waiter>();
  let { state, seq } = snapshot;
  let deadline = snapshot.deadline ?? null;
  let { missedTurns } = snapshot;
  let phaseDeadline: PhaseDeadline | null = snapshot.phaseDeadline ?? null;
  let authoritativeSeq = -1;
  let announcedSeq = seq;
  /** `seq` of the latest state that couldn't be read. */
  let unreadableSeq = -1;
  let lastMessageAt = clock.now();
  /** The current state is the public one, without this player's hidden information. */
  let isPublic = false;
  /** The estimate of the server's clock with which the current state was shown. */
  let shownAheadMs = serverClock.aheadMs();
  let spectatorsVersion = -1;
  let ended = spectating && endedEventFromSnapshot(snapshot) !== null;
  let left = false;
  let closed = false;
  let channel: string | null = null;
  let cancelOverdue = () => {};
  let stopPresence = () => {};
  let lastOverdue = clock.now();

  function metaOf(answers?: number): StateMeta {
    const clockOffsetMs = serverClock.aheadMs();
    const sendMs = serverClock.sendMs();
    return {
      seq,
      deadline: deadline === null ? null : deadline * 1000,
      phaseDeadline,
      turnSeconds,
      ...(missedTurns && { missedTurns }),
      ...(clockOffsetMs !== null && { clockOffsetMs }),
      ...(sendMs !== null && { sendMs }),
      ...(answers !== undefined && { answers }),
    };
  }

  function deliver(push: StatePush, delivery: Delivery = {}): boolean {
    const taken = take(push, delivery);
    if (taken === "refused") void read(true);
    return taken === "shown";
  }

  function take(
    push: StatePush,
    { authoritative = false, answers }: Delivery,
  ): "shown" | "old" | "refused" {
    if (left) return "old";
    lastMessageAt = clock.now();
    // These values are up to date even if the state isn't new.
    serverClock.hear(push.serverTimeMs);
    if (push.missedTurns) {
      missedTurns = push.missedTurns;
      options.onMissedTurns(missedTurns);
    }
    if (push.seq < seq || (push.seq === seq && !authoritative)) return "old";
    const position = options.readPosition(push.state);
    if (!position || !isCount(push.seq)) {
      unreadableSeq = push.seq;
      return "refused";
    }

    state = position;
    seq = push.seq;
    isPublic = false;
    deadline = push.deadline ?? null;
    phaseDeadline = push.phaseDeadline ?? null;
    armOverdue();
    shownAheadMs = serverClock.aheadMs();
    options.onState(state, metaOf(answers));
    if (authoritative) {
      authoritativeSeq = push.seq;
      for (const waiter of waiters) if (waiter.seq <= push.seq) waiter.settle("newer");
    }
    return "shown";
  }

  async function resync(force = false, reason?: ResyncReason): Promise<ResyncOutcome> {
    if (!force || !privatePushes || spectating || reason) return read(force, reason);
    if (authoritativeSeq >= seq) return "unchanged";
    return (await awaitPrivatePush()) ?? read(force);
  }

  /**
   * Waits for the push with this player's own view of the current state. Resolves with null if it
   * doesn't arrive in time.
   */
  function awaitPrivatePush(): Promise<ResyncOutcome | null> {
    return new Promise((resolve) => {
      const end = (outcome: ResyncOutcome | null) => {
        cancel();
        waiters.delete(waiter);
        resolve(outcome);
      };
      const waiter: Waiter = { seq, settle: end };
      const cancel = clock.after(PRIVATE_PUSH_WAIT_MS, () => end(null));
      waiters.add(waiter);
    });
  }

  async function read(force: boolean, reason?: ResyncReason): Promise<ResyncOutcome> {
    const before = seq;
    const path = `/matches/${pathSegment(matchId)}${spectating ? "/watch" : ""}`;
    const answer = await request(reason ? `${path}?resync=${reason}` : path);
    if (left) return "failed";
    if (!answer.ok || !answer.data) {
      const refused = spectating && answer.status === 403;
      if (refused && isNotWatchableKey(errorMessageOf(answer.data))) close();
      return "failed";
    }
    const data = readSnapshot(answer.data);
    const hasNewChannel = data.watchChannel !== undefined && switchChannel(data.watchChannel);
    options.onRead?.({ spectators: data.spectators ?? null, out: playersOut(data) });
    // The response contains the player's own view, whose push may have been lost. And the turn's end
    // was shown wrong if a message, delayed while the page was suspended, has changed the clock.
    const isClockSet =
      Math.abs((serverClock.aheadMs() ?? 0) - (shownAheadMs ?? 0)) > CLOCK_ERROR_MS;
    const authoritative = force || isClockSet || (privatePushes && isPublic);
    const taken = take(data, { authoritative });
    // The channel won't deliver what happened while it was disconnected, so don't wait for that.
    if (reason && reason !== "overdue") announcedSeq = Math.max(announcedSeq, data.seq || 0);
    const end = ended ? null : endedEventFromSnapshot(data);
    if (end) finish(end);
    if (hasNewChannel && channel) void read(false, "join");
    if (taken === "refused") return "failed";
    return data.seq > before ? "newer" : "unchanged";
  }

  /**
   * Reads the match if nothing has arrived some time after the deadline, and repeats this at
   * intervals.
   */
  function armOverdue(): void {
    cancelOverdue();
    const due = phaseDeadline?.closesAtMs ?? (deadline === null ? null : deadline * 1000);
    if (left || ended || due === null) return;
    const now = clock.now();
    const untilDue = due - (serverClock.aheadMs() ?? 0) - now + OVERDUE_GRACE_MS;
    const untilAllowed = OVERDUE_SPACING_MS - (now - lastOverdue);
    cancelOverdue = clock.after(Math.max(0, untilDue, untilAllowed), () => {
      lastOverdue = clock.now();
      void resync(true, "overdue");
      armOverdue();
    });
  }

  function finish(event: GameEvent): void {
    ended = true;
    cancelOverdue();
    options.onEvent(event);
    options.onEnded();
  }

  function close(): void {
    if (closed || left) return;
    closed = true;
    options.onClosed?.();
  }

  function listen(to: LeasedChannel): LeasedChannel {
    return to
      .listen(".state.updated", (news) => {
        const push = readPush(news);
        if (push.seq > announcedSeq) announcedSeq = push.seq;
        const before = state;
        if (!deliver(push)) return;
        isPublic = true;
        // Nobody has moved, so a player must have left. Only the match itself says who.
        if (changeBetween(before, state) === "repeated") void read(false);
      })
      .listen(".match.ended", (payload: MatchEndedPayload) => finish(buildEndedEvent(payload)))
      .listen(".spectators.changed", (news: { count: unknown; version: unknown }) => {
        if (!isCount(news.count) || typeof news.version !== "number") return;
        if (!(news.version > spectatorsVersion)) return;
        spectatorsVersion = news.version;
        options.onSpectators?.(news.count);
      });
  }

  /** Reads what happened while the channel wasn't connected, because it doesn't repeat that. */
  const readMissed = () => void resync(false, "join");

  function joinTable(): void {
    channel = `match.${matchId}`;
    const joined = listen(echo.join(channel)).here(readMissed);
    stopPresence = followPresence({ ...options, channel: joined, clock });
  }

  /** Subscribes a spectator to a channel. Returns false if it's the same one as before. */
  function switchChannel(name: string | null): boolean {
    if (!spectating || left || closed || name === channel) return false;
    if (channel) echo.leave(channel);
    channel = name;
    if (name) {
      listen(echo.private(name)).listen(".spectate.closed", close).here(readMissed);
    }
    return true;
  }

  if (spectating) switchChannel(snapshot.watchChannel ?? null);
  else joinTable();
  armOverdue();

  return {
    deliver,
    resync,
    current: () => ({ state, meta: metaOf() }),
    channelName: () => channel,
    hasMissedState: () => seq > announcedSeq || unreadableSeq > seq,
    silentMs: () => (ended ? 0 : clock.now() - lastMessageAt),
    leave() {
      left = true;
      cancelOverdue();
      stopPresence();
      for (const waiter of waiters) waiter.settle("failed");
      if (channel) echo.leave(channel);
    },
  };
}
