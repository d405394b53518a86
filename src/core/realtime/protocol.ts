import type { Store } from "../store";

export interface RealtimeSocket extends Pick<Store<SocketState>, "get" | "subscribe"> {
  /** True if the socket is open but no longer responds. */
  silent: Pick<Store<boolean>, "get" | "subscribe">;
}

export type SocketState =
  "initialized" | "connecting" | "connected" | "unavailable" | "failed" | "disconnected";

/** The connection as the leases use it. */
export interface RealtimeClient {
  socket: RealtimeSocket | null;
  /** `hear` gets all events of the channel, including `CHANNEL_SIGNALS`. */
  subscribe(wireName: string, hear: (event: string, data: unknown) => void): Subscription;
  disconnect(): void;
}

export interface Subscription {
  /** Returns null until the server has confirmed the subscription. */
  members(): unknown[] | null;
  leave(): void;
}

/** Events of the protocol itself. */
export const CHANNEL_SIGNALS = {
  subscribed: "pusher:subscription_succeeded",
  joining: "pusher:member_added",
  leaving: "pusher:member_removed",
  error: "pusher:subscription_error",
} as const;

export const RETRY_MS = 10_000;
