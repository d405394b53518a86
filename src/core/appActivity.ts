import { useSyncExternalStore } from "react";
import { listenTo } from "./events";
import { isNativePlatform, platformKind, shellPlugin } from "./native/nativeShell";
import { createListeners } from "./store";

const page = globalThis.document;
const listeners = createListeners<boolean>();
/** Known only while someone listens: the shell is asked when the first listener arrives. */
let shellActive = false;
let detach: (() => void) | null = null;

/** The page is visible and, in the Android shell, the application is in the foreground. */
export function isAppActive(): boolean {
  return pageVisible() && (!isAndroidShell() || shellActive);
}

/** Asked in each drawing of a screen: outside a shell, only the way to tell the platforms apart takes long. */
function isAndroidShell(): boolean {
  return isNativePlatform() && platformKind() === "android";
}

/** Calls the listener at once and on every change of visibility or foreground. */
export function subscribeAppActive(listener: (active: boolean) => void): () => void {
  const remove = listeners.add(listener);
  detach ??= attach();
  listener(isAppActive());
  return () => {
    remove();
    if (listeners.count() > 0) return;
    detach?.();
    detach = null;
    shellActive = false;
  };
}

/** `isAppActive` as screen state. */
export function useAppActive(): boolean {
  return useSyncExternalStore(subscribeAppActive, isAppActive, () => false);
}

/** Calls back each time the page becomes visible. */
export function onBecomeVisible(callback: () => void): () => void {
  return listenTo(page, "visibilitychange", () => {
    if (pageVisible()) callback();
  });
}

/** The same function, silent while the page is hidden. */
export function unlessHidden(callback: () => void): () => void {
  return () => {
    if (!page?.hidden) callback();
  };
}

function pageVisible(): boolean {
  return page?.visibilityState === "visible";
}

function attach(): () => void {
  const tell = () => listeners.tell(isAppActive());
  const stops = [listenTo(page, "visibilitychange", tell)];
  const app = isAndroidShell() ? shellPlugin("App") : null;
  if (app) {
    let heard = false;
    const hear = ({ active }: { active: boolean }) => {
      heard = true;
      shellActive = active;
      tell();
    };
    stops.push(app.on("state", hear), () => {
      heard = true; // an answer that comes after the last listener left is not wanted
    });
    app.getState().then(
      (state) => {
        if (!heard) hear(state);
      },
      () => {},
    );
  }
  return () => {
    for (const stop of stops) stop();
  };
}
