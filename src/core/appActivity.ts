import { useSyncExternalStore } from "react";
import { listenTo } from "./events";
import { isNativePlatform, platformKind, shellPlugin } from "./native/nativeShell";
import { createListeners } from "./store";

const page = globalThis.document;
const listeners = createListeners<boolean>();
/** Only valid while there are listeners: the shell's state isn't tracked otherwise. */
let shellActive = false;
let detach: (() => void) | null = null;

/**
 * True while the page is visible and, in the Android shell, the application is in the foreground.
 */
export function isAppActive(): boolean {
  return pageVisible() && (!isAndroidShell() || shellActive);
}

/**
 * Runs on every render. `isNativePlatform` comes first because `platformKind` queries media in a
 * browser.
 */
function isAndroidShell(): boolean {
  return isNativePlatform() && platformKind() === "android";
}

/** Calls the listener at once, then on every change. */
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

export function useAppActive(): boolean {
  return useSyncExternalStore(subscribeAppActive, isAppActive, () => false);
}

export function onBecomeVisible(callback: () => void): () => void {
  return listenTo(page, "visibilitychange", () => {
    if (pageVisible()) callback();
  });
}

/** Wraps the callback so that it does nothing while the page is hidden. */
export function unlessHidden(callback: () => void): () => void {
  return () => {
    if (!page?.hidden) callback();
  };
}

function pageVisible(): boolean {
  return page?.visibilityState === "visible";
}

function attach(): () => void {
  const report = () => listeners.notify(isAppActive());
  const stops = [listenTo(page, "visibilitychange", report)];
  const app = isAndroidShell() ? shellPlugin("App") : null;
  if (app) {
    let heard = false;
    const hear = ({ active }: { active: boolean }) => {
      heard = true;
      shellActive = active;
      report();
    };
    stops.push(app.on("state", hear), () => {
      heard = true; // ignores a late answer after the last listener has gone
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
