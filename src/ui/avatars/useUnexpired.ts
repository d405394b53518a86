import { useEffect, useReducer } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { serverNow, serverTimeCorrected } from "@/core/connection/serverTime";
import type { Appearance, AvatarFrameId } from "@/domain/appearance";
import { cosmeticFrameId } from "./cosmetics";

/** Maximum delay of a timer; later times are reached in several steps. */
const MAX_WAIT_MS = 2 ** 31 - 1;

/** Returns `value` until `expiresAt` (epoch seconds of the server's clock), then null. */
export function useUnexpired<T>(value: T | null, expiresAt: number | null = null): T | null {
  const [, look] = useReducer((looks: number) => looks + 1, 0);

  useEffect(() => {
    if (value === null || expiresAt === null || !Number.isFinite(expiresAt)) return;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      const left = expiresAt * 1000 - serverNow();
      if (left > 0) timer = setTimeout(tick, Math.min(left, MAX_WAIT_MS));
    };
    const tick = () => {
      look();
      wait();
    };
    wait();
    // Timers of hidden pages are late, and the estimated server time can be corrected.
    const stops = [onBecomeVisible(tick), serverTimeCorrected.add(tick)];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [value, expiresAt]);

  return isOver(expiresAt) ? null : value;
}

export function useEquippedFrame(appearance?: Appearance | null): AvatarFrameId | null {
  return useUnexpired(cosmeticFrameId(appearance?.frame), appearance?.expiresAt);
}

function isOver(expiresAt: number | null): boolean {
  if (expiresAt === null) return false;
  return !Number.isFinite(expiresAt) || expiresAt * 1000 <= serverNow();
}
