/*
 * Downloads sticker pictures before they are needed, by loading them as images, and stores the
 * names of those that succeeded. `keepStickers` allows one run at a time; its first call also
 * registers listeners that start further runs when the app becomes visible or the foreground is
 * released. A run ends early when downloading is no longer allowed, and the rest waits for the
 * next one.
 */
import { onBecomeVisible } from "@/core/appActivity";
import { hasGoodConnection } from "@/core/connection/goodConnection";
import { sessionToken } from "@/core/session/sessionToken";
import { readStoredJson, writeStoredJson } from "@/core/storage";
import { foregroundHeld, onForegroundChange } from "@/core/update/foregroundHold";

export interface StickersToKeep {
  /** Maps `<key>@<version>` to URLs; empty before the list was loaded. */
  wanted(): Map<string, string>;
  /** Reloads the list if it is old. */
  refresh(): Promise<unknown>;
}

/** Stores the `<key>@<version>` of downloaded stickers. */
const KEPT_KEY = "tarnivo.stickers.kept.v1";
const WORKERS = 4;

/**
 * A call during a run gets that run's promise, and its own list isn't looked at.
 */
let running: Promise<void> | null = null;
/**
 * The listeners are registered once and keep using the `stickers` of the first call.
 */
let watching = false;

/** Downloads missing stickers in the background. */
export function keepStickers(stickers: StickersToKeep): Promise<void> {
  watch(stickers);
  running ??= download(stickers.wanted()).finally(() => {
    running = null;
  });
  return running;
}

function watch(stickers: StickersToKeep): void {
  if (watching) return;
  watching = true;
  const hasList = () => stickers.wanted().size > 0;
  onBecomeVisible(() => {
    if (sessionToken.get() === null || !hasList()) return;
    void stickers.refresh().then(() => keepStickers(stickers));
  });
  onForegroundChange(() => {
    if (!foregroundHeld() && hasList()) void keepStickers(stickers);
  });
}

async function download(wanted: Map<string, string>): Promise<void> {
  const kept = readKept();
  const missing = [...wanted].filter(([name]) => !kept.has(name));

  async function work(): Promise<void> {
    // Checked before each picture, so a lost connection stops the workers after their current
    // downloads.
    while (missing.length > 0 && mayDownload()) {
      // Nothing is awaited between the length check and `shift`, so two workers can't take the
      // same entry.
      const [name, address] = missing.shift()!;
      // A failed picture isn't recorded, so the next run tries it again.
      if (await fetchPicture(address)) kept.add(name);
    }
  }
  await Promise.all(Array.from({ length: WORKERS }, work));
  // Names that are no longer wanted are dropped: once `a/x@2` replaces `a/x@1`, the old entry
  // disappears.
  writeStoredJson(
    KEPT_KEY,
    [...kept].filter((name) => wanted.has(name)),
  );
}

function readKept(): Set<string> {
  const stored = readStoredJson<unknown>(KEPT_KEY, []);
  return new Set(Array.isArray(stored) ? stored.filter((name) => typeof name === "string") : []);
}

const mayDownload = () =>
  hasGoodConnection() && !document.hidden && navigator.onLine && !foregroundHeld();

function fetchPicture(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.decoding = "async";
    picture.onload = () => resolve(true);
    // Resolves instead of rejecting, because a rejection would end `Promise.all` before the kept
    // names are stored.
    picture.onerror = () => resolve(false);
    picture.src = address;
  });
}
