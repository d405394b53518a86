import { type Clock, systemClock } from "../clock";
import { localStore, type TextStore } from "../storage";
import { createStore, type Store } from "../store";
import type { RealtimeSocket } from "./protocol";

const DISTRUST_KEY = "tarnivo.socketDistrustedUntil";
const DISTRUST_MS = 24 * 60 * 60 * 1000;
const EARLY_DROP_MS = 2 * 60 * 1000;
const STEADY_MS = 3 * 60 * 1000;

/**
 * Some networks let sockets open, but then drop or block them. While sockets are distrusted,
 * screens also poll instead of relying on events.
 */
export interface SocketTrust {
  distrusted: Pick<Store<boolean>, "get" | "subscribe">;
  /** Judges the network by how long this socket stays connected. */
  track(socket: RealtimeSocket): void;
}

const trust = createSocketTrust(localStore, systemClock);

export const socketDistrusted = trust.distrusted;
export const trackSocketTrust = trust.track;

export function createSocketTrust(storage: TextStore, clock: Clock): SocketTrust {
  const until = Number(storage.get(DISTRUST_KEY));
  const distrusted = createStore(Number.isFinite(until) && until > clock.now());

  function setDistrust(on: boolean): void {
    if (on) storage.set(DISTRUST_KEY, String(clock.now() + DISTRUST_MS));
    else storage.remove(DISTRUST_KEY);
    distrusted.set(on);
  }

  return {
    distrusted,
    track(socket) {
      let connectedAt: number | null = null;
      let everConnected = false;
      let cancelSteady = () => {};

      socket.subscribe((state) => {
        cancelSteady();
        if (state === "connected") {
          connectedAt = clock.now();
          everConnected = true;
          if (distrusted.get()) cancelSteady = clock.after(STEADY_MS, () => setDistrust(false));
          return;
        }
        const failed = state === "unavailable" || state === "failed";
        const droppedEarly = connectedAt !== null && clock.now() - connectedAt < EARLY_DROP_MS;
        // Closing it on purpose says nothing about the network.
        if (state !== "disconnected" && (droppedEarly || (failed && !everConnected))) {
          setDistrust(true);
        }
        connectedAt = null;
      });
    },
  };
}
