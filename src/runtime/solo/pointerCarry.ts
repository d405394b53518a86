import { listenTo } from "@/core/events";

/** Keeps fingers that are already down from pressing a panel that appears under them. */
export interface PointerCarry {
  /** From now on, the panel ignores clicks of the fingers that are down at this moment. */
  carry(): void;
  /** Ends this for all fingers. */
  clear(): void;
  stop(): void;
}

/** On a slow phone, the click comes this late after the finger was lifted. */
const CLICK_WAIT_MS = 600;

/** `panel` returns the panel that is visible now. */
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

  /**
   * Some browsers don't report which pointer caused a click. Such a click is blocked while any
   * finger is carried.
   */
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
