import type { Channel, default as Pusher } from "pusher-js";
import { systemClock } from "../clock";
import { buildSettings } from "../requests/buildSettings";
import { apiRequest } from "../requests/request";
import { withSafeTexts } from "../safeTexts";
import { createStore, type Store } from "../store";
import { type SilenceWatch, watchSilence } from "./silence";

/** State of the connection underneath, watched like any other store. */
export interface RealtimeSocket
  extends Pick<Store<SocketState>, "get" | "subscribe">,
    Pick<SilenceWatch, "silent"> {}

export type SocketState =
  "initialized" | "connecting" | "connected" | "unavailable" | "failed" | "disconnected";

/** The broadcaster as the leases use it. */
export interface RealtimeClient {
  socket: RealtimeSocket | null;
  /** `hear` gets every event of the channel, signals included. */
  subscribe(wireName: string, hear: (event: string, data: unknown) => void): Subscription;
  disconnect(): void;
}

export interface Subscription {
  /** Who is in the channel, once the server has confirmed the subscription; null before. */
  members(): unknown[] | null;
  leave(): void;
}

/** What a channel says about itself, beside the server's events. */
export const CHANNEL_SIGNALS = {
  subscribed: "pusher:subscription_succeeded",
  joining: "pusher:member_added",
  leaving: "pusher:member_removed",
  error: "pusher:subscription_error",
} as const;

const ACTIVITY_TIMEOUT_MS = 20_000;
const PONG_TIMEOUT_MS = 8000;
const RETRY_MS = 10_000;
/** The server's word on who may enter a channel. */
const SESSION_OVER = 401;
const REFUSALS = [SESSION_OVER, 403];

interface Wanted {
  hear: (event: string, data: unknown) => void;
  channel: Channel | null;
}

/** Connects with this session's token. The protocol's library is fetched first, on first use. */
export function createRealtimeClient(token: string): RealtimeClient {
  const socket = createStore<SocketState>("initialized");
  const wanted = new Map<string, Wanted>();
  const silence = watchSilence(() => pusher?.connection.send_event("pusher:ping", {}), systemClock);
  let pusher: Pusher | null = null;
  let closed = false;
  let cancelReload = () => {};

  async function load(): Promise<void> {
    try {
      const { default: Client } = await import("pusher-js");
      if (!closed) connect(Client);
    } catch {
      if (closed) return;
      socket.set("unavailable");
      cancelReload = systemClock.after(RETRY_MS, load);
    }
  }

  function connect(Client: typeof Pusher): void {
    const { host, port, scheme, key } = buildSettings.realtime;
    pusher = new Client(key, {
      cluster: "",
      wsHost: host,
      wsPort: port,
      wssPort: port,
      forceTLS: scheme === "https",
      enabledTransports: ["ws", "wss"],
      activityTimeout: ACTIVITY_TIMEOUT_MS,
      pongTimeout: PONG_TIMEOUT_MS,
      channelAuthorization: {
        transport: "ajax",
        endpoint: `${buildSettings.apiOrigin}/broadcasting/auth`,
        headers: { Authorization: `Bearer ${token}` },
      },
    });
    pusher.connection.bind("state_change", ({ current }: { current: SocketState }) => {
      socket.set(current);
      if (current === "connected") silence.heard();
      else silence.stop();
    });
    pusher.connection.bind("message", silence.heard);
    socket.set(pusher.connection.state as SocketState);
    for (const [wireName, entry] of wanted) open(wireName, entry);
  }

  function open(wireName: string, entry: Wanted): void {
    if (!pusher) return;
    const channel = pusher.subscribe(wireName);
    entry.channel = channel;
    channel.bind_global((event: string, data: unknown) => {
      if (event === CHANNEL_SIGNALS.error) retryUnlessRefused(wireName, entry, data);
      entry.hear(event, withSafeTexts(readSignal(event, data, channel)));
    });
  }

  /** The library asks once a connection; a request lost on the way would leave the channel mute. */
  function retryUnlessRefused(wireName: string, entry: Wanted, problem: unknown): void {
    const { status = 0 } = problem as { status?: number };
    // The session was closed elsewhere, and a call of the application's own ends it here too.
    if (status === SESSION_OVER) void apiRequest("/user");
    if (REFUSALS.includes(status)) return;
    systemClock.after(RETRY_MS, () => {
      if (wanted.get(wireName) === entry) pusher?.subscribe(wireName);
    });
  }

  void load();

  return {
    socket: { ...socket, silent: silence.silent },
    subscribe(wireName, hear) {
      const entry: Wanted = { hear, channel: null };
      wanted.set(wireName, entry);
      open(wireName, entry);
      return {
        members: () => (entry.channel?.subscribed ? membersOf(entry.channel) : null),
        leave() {
          wanted.delete(wireName);
          // A subscription still on its way keeps its channel object, so unbind before leaving.
          entry.channel?.unbind_global();
          pusher?.unsubscribe(wireName);
        },
      };
    },
    disconnect() {
      closed = true;
      cancelReload();
      pusher?.disconnect();
      socket.set("disconnected");
    },
  };
}

interface Member {
  id: string;
  info?: unknown;
}

/** Members travel wrapped; listeners get the records that the server gave them. */
function readSignal(event: string, data: unknown, channel: Channel): unknown {
  if (event === CHANNEL_SIGNALS.subscribed) return membersOf(channel);
  if (event === CHANNEL_SIGNALS.joining || event === CHANNEL_SIGNALS.leaving) {
    return recordOf(data as Member);
  }
  return data;
}

function membersOf(channel: Channel): unknown[] {
  const members: unknown[] = [];
  const { members: held } = channel as {
    members?: { each(visit: (member: Member) => void): void };
  };
  held?.each((member) => members.push(recordOf(member)));
  return members;
}

function recordOf({ id, info }: Member): unknown {
  return info ?? { id };
}
