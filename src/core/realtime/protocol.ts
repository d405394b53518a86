import type { Store } from "../store";

/** State of the connection underneath, watched like any other store. */
export interface RealtimeSocket extends Pick<Store<SocketState>, "get" | "subscribe"> {
  /** It is open, and does not answer any more. */
  silent: Pick<Store<boolean>, "get" | "subscribe">;
}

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

export const RETRY_MS = 10_000;
