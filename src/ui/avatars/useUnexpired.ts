import { useEffect, useReducer } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import { serverNow, timeCorrected } from "@/core/connection/serverTime";
import type { Appearance, AvatarFrameId } from "@/domain/appearance";
import { cosmeticFrameId } from "./cosmetics";

/** The longest wait a timer can be set to; a later moment is reached in steps. */
const LONGEST_WAIT_MS = 2 ** 31 - 1;

/**
 * The value until its time is up, in epoch seconds; then null, without anyone asking again. The server's
 * clock counts: people set their phones as they like.
 */
export function useUnexpired<T>(value: T | null, expiresAt: number | null = null): T | null {
  const [, look] = useReducer((looks: number) => looks + 1, 0);

  useEffect(() => {
    if (value === null || expiresAt === null || !Number.isFinite(expiresAt)) return;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      const left = expiresAt * 1000 - serverNow();
      if (left > 0) timer = setTimeout(tick, Math.min(left, LONGEST_WAIT_MS));
    };
    const tick = () => {
      look();
      wait();
    };
    wait();
    // Timers of a hidden page come late, and a phone's clock may have been wrong.
    const stops = [onBecomeVisible(tick), timeCorrected.add(tick)];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [value, expiresAt]);

  return isOver(expiresAt) ? null : value;
}

/** The frame a player wears now. */
export function useEquippedFrame(appearance?: Appearance | null): AvatarFrameId | null {
  return useUnexpired(cosmeticFrameId(appearance?.frame), appearance?.expiresAt);
}

function isOver(expiresAt: number | null): boolean {
  if (expiresAt === null) return false;
  return !Number.isFinite(expiresAt) || expiresAt * 1000 <= serverNow();
}
