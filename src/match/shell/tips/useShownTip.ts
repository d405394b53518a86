import { type RefObject, useEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";
import type { PlayTip } from "@/runtime/contract";

const IDLE_WAIT_MS = 6500;
/** Used after two mistakes in a row, when the player needs help sooner. */
const RETRY_WAIT_MS = 1800;
const TIP_SHOW_MS = 7500;
const TIP_REST_MS = 30_000;

interface TipSource {
  /** Whether tips may appear automatically now. */
  enabled: boolean;
  /** The current tip; null while something else is more important. */
  tip: PlayTip | null;
  /** End of the turn (epoch ms). */
  deadline: number | null;
}

/**
 * Shows each tip once, after the player has paused, and never during a touch. Returns the id of the
 * visible tip, and a function that marks a tip as read.
 */
export function useShownTip(
  place: RefObject<HTMLElement | null>,
  { enabled, tip, deadline }: TipSource,
): { shown: string | null; markRead(id: string): void } {
  const [shown, setShown] = useState<string | null>(null);
  const [memory] = useState(() => ({
    read: new Set<string>(),
    restUntil: 0,
    pressed: new Set<number>(),
  }));
  const candidate = (enabled && tip?.id) || null;
  const retry = tip?.retry === true;

  const [markRead] = useState(() => (id: string) => {
    memory.read.add(id);
    memory.restUntil = systemClock.now() + TIP_REST_MS;
    setShown(null);
  });

  useEffect(() => {
    setShown(null);
    if (!enabled) {
      memory.pressed.clear();
      return;
    }
    let timer: ReturnType<typeof setTimeout> | undefined;

    function waitForPause(): void {
      clearTimeout(timer);
      setShown(null);
      if (candidate === null || memory.pressed.size > 0 || memory.read.has(candidate)) return;
      const rest = memory.restUntil - systemClock.now();
      timer = setTimeout(show, retry ? RETRY_WAIT_MS : Math.max(IDLE_WAIT_MS, rest));
    }
    function show(): void {
      const tooLate = deadline !== null && deadline - systemClock.now() < TIP_SHOW_MS;
      if (candidate === null || memory.read.has(candidate) || tooLate) return;
      if (!canBeSeen(place.current)) return;
      markRead(candidate);
      setShown(candidate);
      timer = setTimeout(() => setShown(null), TIP_SHOW_MS);
    }
    const hear = (type: string, note: (pointer: number) => void) =>
      listenTo(
        document,
        type,
        (event) => {
          note((event as PointerEvent).pointerId);
          waitForPause();
        },
        true,
      );
    const lifted = (pointer: number) => void memory.pressed.delete(pointer);
    const stops = [
      hear("pointerdown", (pointer) => void memory.pressed.add(pointer)),
      hear("pointerup", lifted),
      hear("pointercancel", lifted),
      hear("keydown", () => {}),
    ];
    waitForPause();
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [enabled, candidate, retry, deadline, memory, markRead, place]);

  return { shown, markRead };
}

/** Whether the element is rendered, and not disabled by a sheet on top. */
function canBeSeen(element: HTMLElement | null): boolean {
  return !!element && element.getClientRects().length > 0 && !element.closest("[inert]");
}
