import Pusher, { type Channel } from "pusher-js";
import { systemClock } from "../clock";
import { buildSettings } from "../requests/buildSettings";
import { apiRequest } from "../requests/request";
import { withSafeTexts } from "../safeTexts";
import type { Store } from "../store";
import { watchAttempts } from "./attempts";
import { CHANNEL_SIGNALS, RETRY_MS, type RealtimeClient, type SocketState } from "./protocol";
import { watchSilence } from "./silence";

const ACTIVITY_TIMEOUT_MS = 20_000;
const PONG_TIMEOUT_MS = 8000;
const ACCESS_TIMEOUT_MS = 15_000;
const TRYING = ["connecting", "unavailable"];
/** HTTP statuses with which the server refuses access to a channel. */
const SESSION_OVER = 401;
const REFUSALS = [SESSION_OVER, 403];

/**
 * Opens the connection. This file is loaded on demand, because it includes the protocol library.
 */
export function openConnection(
  token: string,
  state: Store<SocketState>,
  silent: Store<boolean>,
): Pick<RealtimeClient, "subscribe" | "disconnect"> {
  const { host, port, scheme, key } = buildSettings.realtime;
  const attempts = watchAttempts(() => {
    if (!TRYING.includes(connection.state)) return;
    pusher.disconnect();
    pusher.connect();
  }, systemClock);
  Pusher.Runtime.createWebSocket = (address) => {
    const socket = new WebSocket(address);
    attempts.began();
    socket.addEventListener("close", attempts.closed);
    return socket as ReturnType<typeof Pusher.Runtime.createWebSocket>;
  };
  // Requests for access to a channel. Without a time limit, one that gets no response would leave
  // the channel silent while the connection counts as live.
  Pusher.Runtime.createXHR = () => {
    const request = new XMLHttpRequest();
    request.timeout = ACCESS_TIMEOUT_MS;
    return request as ReturnType<typeof Pusher.Runtime.createXHR>;
  };
  const pusher = new Pusher(key, {
    cluster: "",
    wsHost: host,
    wsPort: port,
    wssPort: port,
    forceTLS: scheme === "https",
    enabledTransports: ["ws"],
    activityTimeout: ACTIVITY_TIMEOUT_MS,
    pongTimeout: PONG_TIMEOUT_MS,
    channelAuthorization: {
      transport: "ajax",
      endpoint: `${buildSettings.apiOrigin}/broadcasting/auth`,
      headers: { Authorization: `Bearer ${token}` },
    },
  });
  const { connection } = pusher;
  const silence = watchSilence(silent, () => connection.send_event("pusher:ping", {}), systemClock);
  connection.bind("message", silence.heard);
  connection.bind("state_change", ({ current }: { current: SocketState }) => {
    state.set(current);
    if (current === "connected") {
      silence.heard();
      attempts.connected();
    } else silence.stop();
  });
  state.set(connection.state as SocketState);

  return {
    subscribe(wireName, hear) {
      const channel = pusher.subscribe(wireName);
      let cancelRetry = () => {};

      /**
       * The library requests access only once per connection, so after a network error the channel
       * would stay silent.
       */
      function retryUnlessRefused({ status = 0 }: { status?: number }): void {
        // The session has ended elsewhere. A normal request gets a 401 too, and that signs the
        // player out here.
        if (status === SESSION_OVER) void apiRequest("/user");
        if (REFUSALS.includes(status)) return;
        cancelRetry = systemClock.after(RETRY_MS, () => pusher.subscribe(wireName));
      }

      channel.bind_global((event: string, data: unknown) => {
        if (event === CHANNEL_SIGNALS.error) retryUnlessRefused(data as { status?: number });
        hear(event, withSafeTexts(readSignal(event, data, channel)));
      });
      return {
        members: () => (channel.subscribed ? membersOf(channel) : null),
        leave() {
          cancelRetry();
          // The library reuses the channel object while a subscription is pending, so remove the
          // listeners first.
          channel.unbind_global();
          pusher.unsubscribe(wireName);
        },
      };
    },
    disconnect: () => pusher.disconnect(),
  };
}

interface Member {
  id: string;
  info?: unknown;
}

/** Unwraps members, so that listeners get the server's own records. */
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
