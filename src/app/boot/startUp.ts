import { useEffect } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { GAME_IDS } from "@/catalog/games";
import { lastPlace } from "@/catalog/lastPlace";
import { documentRouteOf, isLandingSection, paths } from "@/catalog/paths";
import { arrival, withoutTracking } from "@/core/arrival";
import { systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { loadWithRetries } from "@/core/defer/lazyLoad";
import { afterLoad } from "@/core/defer/whenIdle";
import { isInstalledApp, isNativePlatform } from "@/core/native/nativeShell";
import { reportCrash, reportCrashesTo } from "@/core/reportCrash";
import { sessionToken } from "@/core/session/sessionToken";
import { resumeSharedAudio } from "@/core/sharedAudio";
import { justUpdated, takeNativeRestoreTarget } from "@/core/update/updateMarker";
import { FONT_FILE } from "@/ui/styles/fontFiles";
import { hasLoginIntent } from "../login/keptIntent";

/** Starts loading the font before the first text is rendered. */
export function preloadFont(): void {
  const link = document.createElement("link");
  const kind = { rel: "preload", as: "font", type: "font/woff2", crossOrigin: "" };
  document.head.append(Object.assign(link, kind, { href: FONT_FILE }));
}

/** Loads additional styles and cursors for devices with a mouse. */
export function loadDeskStyles(): void {
  if (window.matchMedia?.("(pointer: fine)").matches) {
    void loadWithRetries(() => import("../desk/desk"), systemClock);
  }
}

/** Browsers allow sound only after a user gesture. */
export function installAudioResume(): void {
  for (const gesture of ["pointerdown", "touchend", "keydown"]) {
    document.addEventListener(gesture, resumeSharedAudio, { capture: true, passive: true });
  }
}

/**
 * A held key presses a button only once. Otherwise, the key that opens a question would also answer
 * it.
 */
export function ignoreHeldKeys(): void {
  const ignore = (event: KeyboardEvent) => {
    const { key, repeat, target } = event;
    const pressesButton = target instanceof HTMLButtonElement && (key === "Enter" || key === " ");
    if (repeat && pressesButton) event.preventDefault();
  };
  document.addEventListener("keydown", ignore, true);
}

/** Asks the browser to keep the saved games of an installed application when storage is low. */
export function keepStorage(): void {
  if (!isInstalledApp()) return;
  window.addEventListener("load", () => {
    navigator.storage?.persist?.().catch(() => {});
  });
}

/** Reports uncaught errors. */
export function installCrashHandlers(): void {
  window.addEventListener("error", ({ error, message }) => {
    reportCrash(error ?? message, { boundary: "window" });
  });
  window.addEventListener("unhandledrejection", ({ reason }) => {
    reportCrash(reason, { boundary: "promise" });
  });
  afterLoad(() => {
    import("./crashReports").then(
      ({ createCrashReports, sendCrash }) => reportCrashesTo(createCrashReports(sendCrash)),
      () => {},
    );
  });
}

/**
 * Stores how the page was opened. The URL is kept until then, in case of a reload. The Android
 * application does this immediately: it recognises its first start by what isn't stored yet.
 */
export function countArrival(): void {
  const note = async () => {
    const load = () => import("@/account/acquisition/noteArrival");
    (await loadWithRetries(load, systemClock)).noteArrival();
    tidyAddress();
  };
  if (isNativePlatform()) void note();
  else afterLoad(() => void note());
}

/** Counts visitors who pressed "Play" before the landing page's script had loaded. */
export function countEarlyPlay(): void {
  if (globalThis.qebEarlyPress?.button?.dataset.play === undefined) return;
  lateJourney.use((journey) => journey.markLanding());
  afterLoad(async () => {
    const load = () => import("@/account/acquisition/acquisitionEvent");
    const { trackAcquisitionEvent } = await loadWithRetries(load, systemClock);
    for (const event of ["visit", "play"]) trackAcquisitionEvent(event);
  });
}

/** Registers the service worker. */
export function prepareNextVisits(): void {
  withOfflineModule(({ registerWorker }) => registerWorker());
}

/** Checks for updates and downloads all games for offline play. */
export function WebWatchers(): null {
  useEffect(() => withOfflineModule(({ startWatching }) => startWatching()), []);
  return null;
}

/** Loads the module for offline play, after everything that this visit needs. */
function withOfflineModule(use: (module: typeof import("@/offline/start")) => void): void {
  // The Android application contains all files and updates itself.
  if (isNativePlatform()) return;
  afterLoad(() => void loadWithRetries(() => import("@/offline/start"), systemClock).then(use));
}

/** The launch script in `index.html` decides this before the first paint. */
export function isLanding(): boolean {
  return arrival.pathname === paths.home && !document.documentElement.dataset.skipLanding;
}

/**
 * Resolves when the visitor presses "Play" before the landing page's script has loaded; see
 * `keepEarlyPress`.
 */
export async function leftLanding(): Promise<void> {
  await new Promise<void>((resolve) => {
    window.addEventListener("click", () => {
      if (!isLanding()) resolve();
    });
  });
}

/**
 * Resets the URL to the start, because the application keeps its own history. Only public pages
 * have shareable URLs.
 */
export function tidyAddress(): void {
  const { pathname, search, hash } = location;
  const address = pathname + withoutTracking(search) + hash;
  const isPublic =
    documentRouteOf(address) || (address === `/${hash}` && isLandingSection(hash.slice(1)));
  const shown = isPublic ? address : paths.home;
  if (shown !== pathname + search + hash) history.replaceState(history.state, "", shown);
}

export async function readInitialRoute(): Promise<string> {
  const { pathname, search, hash } = location;
  const invited = INVITATION.exec(pathname);
  const address = invited ? invitedTo(invited[1]!) : pathname + withoutTracking(search) + hash;
  if (address !== paths.home || invited) return address;

  const place = hasLoginIntent() && (await readPlace());
  // The visitor was signing in, without a destination.
  if (place === paths.home) return startRoute();
  return place || (takeNativeRestoreTarget() ?? lastPlace() ?? startRoute());
}

/** If the file can't be loaded, start without it. */
const readPlace = () =>
  import("../login/loginIntent").then(
    ({ readSignInPlace }) => readSignInPlace(),
    () => null,
  );

/** A short invitation link, such as `/i/t/chess/AB12CD`. The rest of it is read later. */
const INVITATION = /^\/i\/[a-z]\/([a-z0-9]+)/i;

function invitedTo(game: string): string {
  const gameId = game.toLowerCase();
  return GAME_IDS.includes(gameId) ? paths.game.hub(gameId) : paths.home;
}

/** The first screen without an earlier place. Guests see the sign-in, which they can skip. */
export function startRoute(): string {
  const isVisitor = sessionToken.get() === null;
  return isVisitor && !justUpdated() && !isBrowserOffline() ? paths.login : paths.home;
}
