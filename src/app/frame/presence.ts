import { useEffect, useEffectEvent, useRef } from "react";
import { isDeviceScreen, type JourneyScreen, journeyScreenOf } from "@/analytics/journeyScreen";
import { isDevicePath } from "@/catalog/accessClass";
import { type Clock, repeat, systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";
import { platformKind } from "@/core/native/nativeShell";
import { apiRequest } from "@/core/requests/request";
import { useSessionToken } from "@/core/session/useSession";
import { useAppLocation } from "@/navigation/router";

const HEARTBEAT_MS = 45_000;
const SETTLED_MS = 30_000;
const MOVED_MS = 2000;
const PULSE_MS = 60_000;

/** Tells friends that the player is online, and on which screen. */
export function PresenceHeartbeat() {
  const { pathname } = useAppLocation();
  const beat = useEffectEvent(() => {
    const body = { ...journeyScreenOf(pathname), surface: platformKind() };
    void apiRequest("/me/presence", { method: "POST", body });
  });

  useEffect(() => {
    beat();
    const stops = [
      repeat(systemClock, HEARTBEAT_MS, beat),
      listenTo(window, "pagehide", () => {
        void apiRequest("/me/presence", { method: "DELETE", keepalive: true });
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);

  // After a longer stay on one screen, a change is sent soon, otherwise with the next heartbeat.
  const last = useRef({ pathname, movedAt: Number.NEGATIVE_INFINITY });
  useEffect(() => {
    if (last.current.pathname === pathname) return;
    const now = systemClock.now();
    const settled = now - last.current.movedAt > SETTLED_MS;
    last.current = { pathname, movedAt: now };
    return settled ? systemClock.after(MOVED_MS, beat) : undefined;
  }, [pathname]);
  return null;
}

/** Counts anonymous players and players of games on this device. */
export function PresencePulse({ enabled }: { enabled: boolean }) {
  const { pathname } = useAppLocation();
  const member = useSessionToken() !== null;
  const sentAt = useRef(Number.NEGATIVE_INFINITY);
  const target = enabled ? pulseTargetOf(pathname, member) : null;
  const { screen = null, gameId } = target ?? {};
  const signedIn = useEffectEvent(() => member);

  useEffect(() => {
    if (screen === null) return;
    return startPulse({ screen, gameId }, sentAt, (opened) => {
      const body = { screen, gameId, surface: platformKind(), member: signedIn(), opened };
      void apiRequest("/presence/pulse", { method: "POST", auth: false, body });
    });
  }, [screen, gameId]);
  return null;
}

/** Returns the screen to report, or null if the heartbeat reports it or nothing has to. */
export function pulseTargetOf(pathname: string, signedIn: boolean): JourneyScreen | null {
  const target = journeyScreenOf(pathname);
  const counted = isDevicePath(pathname) ? isDeviceScreen(target.screen) : !signedIn;
  return counted ? target : null;
}

/** Sends one pulse per minute, on device screens immediately. Returns a function that stops. */
export function startPulse(
  { screen }: JourneyScreen,
  sentAt: { current: number },
  send: (opened: boolean) => void,
  clock: Clock = systemClock,
  hidden = () => document.hidden,
): () => void {
  let opened = isDeviceScreen(screen);
  let cancel = () => {};
  function pulse(): void {
    cancel = clock.after(PULSE_MS, pulse);
    if (hidden()) return;
    sentAt.current = clock.now();
    send(opened);
    opened = false;
  }
  const wait = opened ? 0 : sentAt.current + PULSE_MS - clock.now();
  if (wait > 0) cancel = clock.after(wait, pulse);
  else pulse();
  return () => cancel();
}
