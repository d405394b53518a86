import { listenTo } from "@/core/events";

/** Keeps fingers that were down already from pressing what has appeared under them. */
export interface PointerCarry {
  /** Whoever is down now, is carried: to the panel its lifting means nothing. */
  carry(): void;
  /** Nobody is carried any more. */
  clear(): void;
  stop(): void;
}

/** The browser's click follows the lifted finger, on a slow phone late. */
const CLICK_WAIT_MS = 600;

/** Follows the fingers on `root` to protect the panel that stands there at the moment. */
export function createPointerCarry(
  root: HTMLElement,
  panel: () => Element | null,
  clickWaitMs = CLICK_WAIT_MS,
): PointerCarry {
  const down = new Set<number>();
  const carried = new Set<number>();
  const timers = new Set<ReturnType<typeof setTimeout>>();

  function lift({ pointerId }: PointerEvent): void {
    down.delete(pointerId);
    if (!carried.has(pointerId)) return;
    const timer = setTimeout(() => {
      timers.delete(timer);
      carried.delete(pointerId);
    }, clickWaitMs);
    timers.add(timer);
  }

  /** Some browsers do not say whose click it is: then none counts while anybody is carried. */
  function block(event: Event): void {
    const { pointerId = -1, target } = event as PointerEvent;
    if (carried.size === 0 || !panel()?.contains(target as Node)) return;
    if (pointerId >= 0 && !carried.has(pointerId)) return;
    event.preventDefault();
    event.stopPropagation();
  }

  const press = (event: Event) => void down.add((event as PointerEvent).pointerId);
  const release = (event: Event) => lift(event as PointerEvent);
  const stops = [
    listenTo(root, "pointerdown", press, true),
    listenTo(root, "pointerup", release, true),
    listenTo(root, "pointercancel", release, true),
    listenTo(root, "click", block, true),
  ];

  function clear(): void {
    carried.clear();
    for (const timer of timers) clearTimeout(timer);
    timers.clear();
  }

  return {
    carry() {
      for (const pointerId of down) carried.add(pointerId);
    },
    clear,
    stop() {
      clear();
      down.clear();
      for (const stop of stops) stop();
    },
  };
}
