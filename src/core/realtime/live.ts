import type { ChannelLease } from "./lease";
import type { RealtimeSocket, SocketState } from "./protocol";
import { socketDistrusted } from "./socketTrust";

type Connected = Pick<ChannelLease, "connector">;

const everConnected = new WeakSet<RealtimeSocket>();

/**
 * Reports whether the lease's connection is open. Reports nothing during the first attempt to
 * connect.
 */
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

/** Like `watchConnected`, but a silent or distrusted connection counts as closed. */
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

/** True if the connection is open and reliable. */
export function isLive({ connector: { socket } }: Connected): boolean {
  return socket?.get() === "connected" && !socket.silent.get() && !socketDistrusted.get();
}

/** Returns null during the first attempt to connect. */
function judge(socket: RealtimeSocket, state: SocketState, distrusted: boolean): boolean | null {
  if (state === "connected") {
    everConnected.add(socket);
    return !distrusted;
  }
  const firstAttempt = state === "initialized" || state === "connecting";
  return firstAttempt && !everConnected.has(socket) && !distrusted ? null : false;
}
