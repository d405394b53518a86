import { listenTo } from "@/core/events";

const TOUCH = "(pointer: coarse)";

/** Whether the device has a touch screen as its main input. */
export function isCoarsePointer(): boolean {
  if (typeof window.matchMedia === "function") return window.matchMedia(TOUCH).matches;
  return navigator.maxTouchPoints > 0;
}

/** True for a phone or tablet in landscape orientation, but not for a wide window. */
export function isLandscapeBlocked(): boolean {
  if (!isCoarsePointer()) return false;
  const { orientation, width, height } = window.screen;
  if (orientation?.type) return orientation.type.startsWith("landscape");
  // Deprecated, but the only source on older phones.
  const angle = (window as { orientation?: number }).orientation;
  return angle === undefined ? width > height : Math.abs(angle) === 90;
}

export function subscribeOrientation(listener: () => void): () => void {
  const stops = [
    listenTo(window.matchMedia?.(TOUCH), "change", listener),
    listenTo(window.screen.orientation, "change", listener),
    listenTo(window, "orientationchange", listener),
    listenTo(window, "resize", listener),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

type Lockable = ScreenOrientation & { lock?: (orientation: "portrait") => Promise<void> };

/** Asks the browser to lock the orientation. Most allow it only for installed applications. */
export function keepPortrait(): () => void {
  let pending = false;
  async function lock(): Promise<void> {
    const orientation: Lockable | undefined = window.screen.orientation;
    if (pending || !isCoarsePointer() || !orientation?.lock) return;
    pending = true;
    await orientation.lock("portrait").catch(() => {});
    pending = false;
  }
  void lock();
  // Some browsers allow it only after a first touch or in full-screen mode.
  const stopWaiting = listenTo(document, "pointerup", afterTouch, true);
  const stopListening = listenTo(document, "fullscreenchange", lock);
  function afterTouch(): void {
    stopWaiting();
    void lock();
  }
  return () => {
    stopWaiting();
    stopListening();
  };
}

const INPUT_EVENTS = [
  "keydown",
  "keyup",
  "pointerdown",
  "pointerup",
  "mousedown",
  "mouseup",
  "touchstart",
  "touchend",
  "click",
  "dblclick",
  "contextmenu",
];

/** Blocks all input to the page, except for browser shortcuts. */
export function swallowInput(): () => void {
  const swallow = (event: Event) => {
    if (event instanceof KeyboardEvent && (event.metaKey || event.ctrlKey)) return;
    if (event.cancelable) event.preventDefault();
    event.stopImmediatePropagation();
  };
  const options = { capture: true, passive: false };
  for (const name of INPUT_EVENTS) window.addEventListener(name, swallow, options);
  return () => {
    for (const name of INPUT_EVENTS) window.removeEventListener(name, swallow, options);
  };
}
