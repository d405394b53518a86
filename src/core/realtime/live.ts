import type { ChannelLease } from "./lease";
import type { RealtimeSocket, SocketState } from "./protocol";
import { socketDistrusted } from "./socketTrust";

type Connected = Pick<ChannelLease, "connector">;

const everConnected = new WeakSet<RealtimeSocket>();

/** Reports whether the lease's connection is open; a first attempt still under way reports nothing. */
export function watchConnected(
  { connector: { socket } }: Connected,
  callback: (connected: boolean) => void,
): () => void {
  if (!socket) return () => {};
  const report = (state: SocketState) => {
    const connected = judge(socket, state, false);
    if (connected !== null) callback(connected);
  };
  report(socket.get());
  return socket.subscribe(report);
}

/** Reports whether the lease's connection is open and can be relied on. */
export function watchLive(
  { connector: { socket } }: Connected,
  callback: (live: boolean) => void,
  distrusted = socketDistrusted,
): () => void {
  if (!socket) return () => {};
  const report = () => {
    const live = judge(socket, socket.get(), distrusted.get() || socket.silent.get());
    if (live !== null) callback(live);
  };
  report();
  const stops = [socket, distrusted, socket.silent].map((store) => store.subscribe(report));
  return () => {
    for (const stop of stops) stop();
  };
}

/** Whether the lease's connection is open and can be relied on at this moment. */
export function isLive({ connector: { socket } }: Connected): boolean {
  return socket?.get() === "connected" && !socket.silent.get() && !socketDistrusted.get();
}

/** Null: too early to say. */
function judge(socket: RealtimeSocket, state: SocketState, distrusted: boolean): boolean | null {
  if (state === "connected") {
    everConnected.add(socket);
    return !distrusted;
  }
  const firstAttempt = state === "initialized" || state === "connecting";
  return firstAttempt && !everConnected.has(socket) && !distrusted ? null : false;
}
