import { lateJourney } from "@/analytics/lateJourney";
import { isNumber, isText } from "@/core/checks";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { fieldsOf, itemsOf, or, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore, patchStore, type Store } from "@/core/store";
import { type PlayerCard, readPlayer } from "@/domain/people";
import { type Party, readParty } from "@/social/party/party";
import { partyApi, partyErrorKey } from "@/social/party/partyApi";
import { findActiveMatch } from "../activeMatch";
import { errorKeyOf } from "./errorKeyOf";

/** A table where friends gather before their match. */
export interface RoomView {
  code: string;
  gameId: string;
  status: "open" | (string & {});
  hostName: string | null;
  seats: number;
  members: readonly PlayerCard[];
  matchId?: string | null;
}

export const readRoomView = strictReader(
  { code: isText },
  {
    gameId: or(isText, ""),
    status: or(isText, ""),
    hostName: or(isText, null),
    seats: or(isNumber, 0),
    members: itemsOf(readPlayer),
    matchId: or(isText, null),
  },
);

/** The additional state of a party's table, which starts by itself once it's full. */
export interface QuickTableStatus {
  leader: boolean;
  alone: boolean;
  full: boolean;
  starting: boolean;
  startError: string | null;
}

export interface RoomTableView {
  roomCode: string | null;
  room: RoomView | null;
  /** State of the player's request to leave. */
  roomExit: "idle" | "pending" | "failed";
  quick: QuickTableStatus | null;
}

export type RoomStart =
  { kind: "room-create"; seats?: number } | { kind: "room-join"; code: string };

export interface RoomSetting {
  gameId: string;
  start: RoomStart;
  me(): string | null;
  matchStarted(): boolean;
  isLive(): boolean;
  watchParty(partyId: string, listener: (party: unknown) => void): () => void;
  /** The table is ready to be shown. */
  onOpen(): void;
  onMatched(matchId: string): void;
  onMatchedElsewhere(gameId: string): void;
  /** `errorKey` is a text key. The player has no table any more. */
  onRefused(errorKey: string): void;
  onExit(): void;
  onOpenParty(): void;
  /** A table was found after the player had left. */
  onTableAfterExit(gameId: string | null): void;
}

/** Gathers friends with a code, until their match starts or the table is closed. */
export interface RoomTable {
  view: Pick<Store<RoomTableView>, "get" | "subscribe">;
  begin(): Promise<void>;
  /** Call this when a live channel has connected: earlier changes may have been missed. */
  readNow(): void;
  /** Call this when the server has sent a new state of a room. */
  onRoomUpdate(room: RoomView): void;
  /** Starts a full table that didn't start by itself. */
  startQuickTable(): Promise<void>;
  /** Closes the table, or leaves it to the other players. */
  cancelRoom(): Promise<void>;
  openParty(): void;
  /** Stops following the table on this device. The other players keep it. */
  retire(): void;
  abandon(keepalive: boolean): void;
}

interface RoomWorld {
  clock: Clock;
  request: typeof apiRequest;
  party: typeof partyApi;
  token(): string | null;
}

const LIVE_POLL_MS = 30_000;
const POLL_MS = 10_000;
const LOOK_MS = 10_000;
const HEARTBEAT_MS = 60_000;
const CLOSED: RoomTableView = { roomCode: null, room: null, roomExit: "idle", quick: null };

export function createRoomTable(
  setting: RoomSetting,
  { clock, request, party: api, token }: RoomWorld = {
    clock: systemClock,
    request: apiRequest,
    party: partyApi,
    token: sessionToken.get,
  },
): RoomTable {
  const { gameId, start } = setting;
  const view = createStore<RoomTableView>(CLOSED);
  const show = (change: Partial<RoomTableView>) => patchStore(view, change);
  /** The latest version of the party; null for an ordinary room. */
  let party: Party | null = null;
  let host = false;
  let exited = false;
  /** The session that has opened or joined the table. */
  let owner: string | null = null;
  let stopFollowing = () => {};
  let read = () => {};

  const isGone = () => exited || setting.matchStarted();
  const roomPath = (code: string) => `/rooms/${pathSegment(code)}`;

  async function begin(): Promise<void> {
    owner = token();
    if (start.kind === "room-create") {
      const own = await findOwnTable(start.seats);
      if (exited) return;
      if (own) return follow(own);
      const answer = await api.quickTable(gameId, start.seats);
      const made = answer.ok ? readParty(answer.data) : null;
      if (exited) return void (made && api.leave());
      if (made) follow(made);
      else refused(answer, "demo.error");
      return;
    }
    const answer = await api.join(start.code);
    const joined = answer.ok ? readParty(answer.data) : null;
    if (exited) return void (joined && undoJoin(joined));
    if (joined) return follow(joined);
    const isUnknown = fieldsOf(answer.data).message === "party.errors.code_unknown";
    if (isUnknown) await joinRoom(start.code);
    else refused(answer, "room.joinFailed");
  }

  /** If only the response was lost, the match may have started by now. */
  function refused({ data }: ApiResult, fallback: string): void {
    if (!setting.matchStarted()) setting.onRefused(errorKeyOf(data, fallback));
  }

  /** Finds a table that the player has opened before, because friends may already have its code. */
  async function findOwnTable(seats: number | undefined): Promise<Party | null> {
    const answer = await api.mine();
    const own = answer.ok ? readParty(answer.data) : null;
    const isOpen = own?.quickSeats && own.gameId === gameId && own.status !== "in_match";
    return isOpen && (seats === undefined || seats === own.quickSeats) ? own : null;
  }

  /** Handles the response to a join request if the player has left meanwhile. */
  function undoJoin(joined: Party): void {
    if (joined.status === "in_match" && isSeated(joined)) setting.onTableAfterExit(joined.gameId);
    else if (joined.leaderId !== setting.me()) void api.leave();
  }

  async function joinRoom(code: string): Promise<void> {
    const answer = await request(`${roomPath(code)}/join`, { method: "POST", body: {} });
    const room = answer.ok ? readRoomView(answer.data) : null;
    if (exited) {
      if (room?.matchId) setting.onTableAfterExit(null);
      else if (room) void request(`${roomPath(room.code)}/leave`, { method: "POST", body: {} });
    } else if (!room) {
      refused(answer, "room.joinFailed");
    } else if (room.matchId) {
      setting.onMatched(room.matchId);
    } else {
      host = false;
      show({ roomCode: room.code });
      onRoomUpdate(room);
      poll(() => void readRoom(room.code));
    }
  }

  /** Polls at intervals, which are shorter while the live channel is down. */
  function poll(ask: () => void): void {
    let polledAt = clock.now();
    read = ask;
    const stop = repeat(clock, LOOK_MS, () => {
      const every = setting.isLive() ? LIVE_POLL_MS : POLL_MS;
      if (clock.now() - polledAt < every || isGone()) return;
      polledAt = clock.now();
      read();
    });
    const stopOthers = stopFollowing;
    stopFollowing = () => {
      stopOthers();
      stop();
    };
  }

  async function readRoom(code: string): Promise<void> {
    const answer = await request(roomPath(code));
    if (view.get().roomCode !== code || isGone()) return;
    const room = answer.ok ? readRoomView(answer.data) : null;
    if (answer.status === 404) closed();
    else if (room?.code !== code) return;
    // The response lists the members only if the player is still one of them.
    else if (fieldsOf(answer.data).members) onRoomUpdate(room);
    else if (!host) closed();
  }

  function onRoomUpdate(room: RoomView): void {
    if (party || room.code !== view.get().roomCode || isGone()) return;
    if (room.matchId) {
      stopFollowing();
      setting.onMatched(room.matchId);
    } else if (room.status !== "open") {
      closed();
    } else {
      show({ room });
      setting.onOpen();
    }
  }

  function follow(record: Party): void {
    stopFollowing();
    party = record;
    host = record.leaderId === setting.me();
    show({ roomCode: record.code });
    const stopWatching = setting.watchParty(record.id, takeParty);
    stopFollowing = () => {
      stopWatching();
      stopFollowing = () => {};
    };
    let heartbeatAt = clock.now();
    poll(async () => {
      if (clock.now() - heartbeatAt >= HEARTBEAT_MS) {
        heartbeatAt = clock.now();
        void api.heartbeat();
      }
      const answer = await api.mine();
      // An empty response isn't from the server, but perhaps from the login page of a public Wi-Fi.
      if (answer.ok && answer.data) takeParty(readParty(answer.data));
    });
    takeParty(record);
  }

  function takeParty(news: unknown): void {
    if (!party || isGone()) return;
    const record = news === null ? null : readParty({ party: news });
    const me = setting.me();
    const isOurs = record?.id === party.id;
    if (isOurs && record.version < party.version) return;
    const isMember = me === null || record?.members.some(({ publicId }) => publicId === me);
    if (!isOurs || !isMember) {
      closed();
      return;
    }
    const isNewer = record.version > party.version;
    party = record;
    if (record.status === "in_match" && record.matchId) enterMatch(record, record.matchId);
    else if (record.quickSeats === null || record.gameId !== gameId) openParty();
    else showParty(record, record.quickSeats, isNewer);
  }

  function showParty(record: Party, seats: number, isNewer: boolean): void {
    const { starting = false, startError = null } = view.get().quick ?? {};
    show({
      room: roomFromParty(record),
      quick: {
        leader: record.leaderId === setting.me(),
        alone: record.members.length === 1,
        full: record.members.length >= seats,
        starting,
        startError: isNewer ? null : startError,
      },
    });
    setting.onOpen();
  }

  const isSeated = ({ participants }: Party) => participants.includes(setting.me() ?? "");

  function enterMatch(record: Party, matchId: string): void {
    stopFollowing();
    if (!isSeated(record)) {
      openParty();
    } else if (record.gameId === gameId || record.gameId === null) {
      setting.onMatched(matchId);
    } else {
      retire();
      setting.onMatchedElsewhere(record.gameId);
    }
  }

  function showStart(change: Partial<QuickTableStatus>): void {
    const { quick } = view.get();
    if (quick) show({ quick: { ...quick, ...change } });
  }

  /** The table is closed, either because the player wanted to leave or by someone else. */
  function closed(): void {
    const wished = view.get().roomExit !== "idle";
    retire();
    exited = wished;
    if (wished) setting.onExit();
    else setting.onRefused("room.closed");
  }

  function retire(): void {
    stopFollowing();
    party = null;
    show(CLOSED);
  }

  function openParty(): void {
    retire();
    exited = true;
    setting.onOpenParty();
  }

  async function leaveParty(own: Party): Promise<void> {
    const othersStay = own.leaderId === setting.me() && own.members.length > 1;
    const answer = await (othersStay ? api.disarm() : api.leave());
    if (isGone()) return;
    if (!answer.ok && answer.status !== 404) return show({ roomExit: "failed" });
    const running = await findActiveMatch(gameId, request);
    if (isGone()) return;
    if (running) {
      retire();
      setting.onMatched(running.matchId);
    } else if (othersStay) {
      openParty();
    } else {
      closed();
    }
  }

  async function leaveRoom(code: string): Promise<void> {
    const answer: ApiResult = await sendLeave(code, false);
    if (view.get().roomCode !== code || isGone()) return;
    const { status, data } = answer;
    const { status: state, matchId, message, error } = fieldsOf(data);
    const notMember = (message ?? error) === "room.errors.not_member" && !host;
    if (state === "matched") {
      retire();
      if (isText(matchId)) setting.onMatched(matchId);
      else setting.onTableAfterExit(null);
    } else if (answer.ok || status === 404 || notMember) {
      closed();
    } else {
      show({ roomExit: "failed" });
    }
  }

  function sendLeave(code: string, keepalive: boolean): Promise<ApiResult> {
    return host
      ? request(roomPath(code), { method: "DELETE", keepalive })
      : request(`${roomPath(code)}/leave`, { method: "POST", body: {}, keepalive });
  }

  return {
    view,
    begin,
    readNow() {
      if (!isGone()) read();
    },
    onRoomUpdate,
    async startQuickTable() {
      const own = party;
      if (!own || isGone() || view.get().quick?.starting) return;
      showStart({ starting: true, startError: null });
      const answer = await api.start(own.version);
      if (party?.id !== own.id || isGone()) return;
      const matchId = answer.ok && fieldsOf(answer.data).matchId;
      if (isText(matchId)) enterMatch(party, matchId);
      else showStart({ starting: false, startError: partyErrorKey(answer.data) });
    },
    async cancelRoom() {
      const { roomCode, roomExit } = view.get();
      if (roomCode === null || roomExit === "pending" || isGone()) return;
      show({ roomExit: "pending" });
      lateJourney.get()?.forgetAttempt();
      await (party ? leaveParty(party) : leaveRoom(roomCode));
    },
    openParty,
    retire,
    abandon(keepalive) {
      const { roomCode, roomExit } = view.get();
      if (!keepalive) exited = true;
      stopFollowing();
      // Another member may have signed in, who stays in their own party.
      if (roomCode === null || setting.matchStarted() || token() !== owner) return;
      if (!keepalive && roomExit === "pending") return;
      if (!party) return void sendLeave(roomCode, keepalive);
      const othersStay = party.leaderId === setting.me() && party.members.length > 1;
      void (othersStay ? api.disarm(keepalive) : api.leave(keepalive));
    },
  };
}

function roomFromParty({ code, gameId, members, quickSeats }: Party): RoomView {
  const seated = members.flatMap((member) =>
    member.publicId === null
      ? []
      : [{ ...member, publicId: member.publicId, username: member.username ?? "" }],
  );
  return {
    code,
    gameId: gameId ?? "",
    status: "open",
    members: seated,
    hostName: members.find(({ leader }) => leader)?.name ?? null,
    seats: quickSeats ?? seated.length,
    matchId: null,
  };
}
