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
import type { PositionReader } from "./positions";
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

/** Why a match is read again; plain and forced reads name no reason. */
export type ResyncReason = "join" | "overdue" | "reconnect" | "visible";

export interface Delivery {
  /** It may replace the state of the same number: an answer or a view that was meant for this player. */
  authoritative?: boolean;
  /** The command that this state answers. */
  answers?: number;
}

/** The one way by which states of an online match reach a table. */
export interface MatchFeed {
  /** True when the state applies: older ones never do. */
  deliver(push: StatePush, delivery?: Delivery): boolean;
  resync(force?: boolean, reason?: ResyncReason): Promise<ResyncOutcome>;
  current(): { state: GameState; meta: StateMeta };
  channelName(): string | null;
  /** The match is further on than the channel has told, or than the table shows. */
  owesNews(): boolean;
  /** How long the server has said nothing of this match; 0 once it is over. */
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
  /** The game hides information: this player's own view comes by itself, after that for everybody. */
  privatePushes?: boolean;
  onState(state: GameState, meta: StateMeta): void;
  onEvent(event: GameEvent): void;
  /** Follows every event of the match's end. */
  onEnded(): void;
  /** The seats of people who are not there. */
  onSeatsChanged(seats: number[]): void;
  onMissedTurns(missedTurns: Record<PlayerId, number>): void;
  onSpectators?(count: number): void;
  /** `out`: who plays no more, though the match may go on. */
  onRead?(read: { spectators: SpectatorCount | null; out: PlayerId[] }): void;
  /** The match may no longer be watched. */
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
  let toldSeq = seq;
  /** The newest state that could not be read. */
  let refusedSeq = -1;
  let heardAt = clock.now();
  /** The held state is the one for everybody: without this player's hidden part, if there is one. */
  let isPublic = false;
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
    const answerMs = serverClock.answerMs();
    return {
      seq,
      deadline: deadline === null ? null : deadline * 1000,
      phaseDeadline,
      turnSeconds,
      ...(missedTurns && { missedTurns }),
      ...(clockOffsetMs !== null && { clockOffsetMs }),
      ...(answerMs !== null && { answerMs }),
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
    heardAt = clock.now();
    // These are news even where the state beside them is not.
    serverClock.hear(push.serverTimeMs);
    if (push.missedTurns) {
      missedTurns = push.missedTurns;
      options.onMissedTurns(missedTurns);
    }
    if (push.seq < seq || (push.seq === seq && !authoritative)) return "old";
    const position = options.readPosition(push.state);
    if (!position || !isCount(push.seq)) {
      refusedSeq = push.seq;
      return "refused";
    }

    state = position;
    seq = push.seq;
    isPublic = false;
    deadline = push.deadline ?? null;
    phaseDeadline = push.phaseDeadline ?? null;
    armOverdue();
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

  /** The player's own view of this state is likely to be on its way; null when it stays away. */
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
    const moved = data.watchChannel !== undefined && switchChannel(data.watchChannel);
    options.onRead?.({ spectators: data.spectators ?? null, out: playersOut(data) });
    // What is read is the player's own view, whose push may have been lost.
    const taken = take(data, { authoritative: force || (privatePushes && isPublic) });
    // What happened while nobody listened is nothing that the channel still has to tell.
    if (reason && reason !== "overdue") toldSeq = Math.max(toldSeq, data.seq || 0);
    const end = ended ? null : endedEventFromSnapshot(data);
    if (end) finish(end);
    if (moved && channel) void read(false, "join");
    if (taken === "refused") return "failed";
    return data.seq > before ? "newer" : "unchanged";
  }

  /** Nothing has come although the time is up: asks, and goes on asking now and then. */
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
        if (push.seq > toldSeq) toldSeq = push.seq;
        const before = state;
        if (!deliver(push)) return;
        isPublic = true;
        // Nobody has moved: somebody plays no more, and only the match itself says who.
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

  /** What happened before the channel was open, or open again, is told by nobody. */
  const readMissed = () => void resync(false, "join");

  function joinTable(): void {
    channel = `match.${matchId}`;
    const joined = listen(echo.join(channel)).here(readMissed);
    stopPresence = followPresence({ ...options, channel: joined, clock });
  }

  /** Follows a spectator's channel; true when it is another than before. */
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
    owesNews: () => seq > toldSeq || refusedSeq > seq,
    silentMs: () => (ended ? 0 : clock.now() - heardAt),
    leave() {
      left = true;
      cancelOverdue();
      stopPresence();
      for (const waiter of waiters) waiter.settle("failed");
      if (channel) echo.leave(channel);
    },
  };
}
