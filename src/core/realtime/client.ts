/*
 * Returns a usable client at once, while the protocol library is still loading. Subscriptions made
 * before that queue in `waiting`, and later ones go straight to the connection. The stores are
 * created here and handed to the connection, so watchers can attach early.
 */
import { systemClock } from "../clock";
import { createStore } from "../store";
import { RETRY_MS, type RealtimeClient, type SocketState, type Subscription } from "./protocol";

/** Connects with this session's token. The protocol library is loaded first. */
export function createRealtimeClient(token: string): RealtimeClient {
  const state = createStore<SocketState>("initialized");
  const silent = createStore(false);
  /** Subscriptions that wait for the library. */
  const waiting = new Set<() => void>();
  let connection: Pick<RealtimeClient, "subscribe" | "disconnect"> | null = null;
  let closed = false;
  let cancelReload = () => {};

  async function load(): Promise<void> {
    try {
      const { openConnection } = await import("./connection");
      // `disconnect` may have run during the import. Opening now would leave a connection that
      // nobody closes.
      if (closed) return;
      connection = openConnection(token, state, silent);
      for (const open of waiting) open();
    } catch {
      if (closed) return;
      state.set("unavailable");
      cancelReload = systemClock.after(RETRY_MS, load);
    }
  }
  void load();

  return {
    socket: { ...state, silent },
    subscribe(wireName, hear) {
      let subscription: Subscription | null = null;
      const open = () => {
        subscription = connection?.subscribe(wireName, hear) ?? null;
      };
      if (connection) open();
      else waiting.add(open);
      return {
        members: () => subscription?.members() ?? null,
        leave() {
          // If the library is still loading, this keeps `load` from opening a channel that its
          // user has already left.
          waiting.delete(open);
          subscription?.leave();
        },
      };
    },
    disconnect() {
      closed = true;
      cancelReload();
      connection?.disconnect();
      state.set("disconnected");
    },
  };
}
