import { useEffect } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { GAME_IDS } from "@/catalog/games";
import { documentRouteOf, isLandingSection, paths } from "@/catalog/paths";
import { arrival, withoutSender } from "@/core/arrival";
import { systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { loadAtLast } from "@/core/defer/lazyLoad";
import { afterLoad } from "@/core/defer/whenIdle";
import { isInstalledApp, isNativePlatform } from "@/core/native/nativeShell";
import { reportCrash, reportCrashesTo } from "@/core/reportCrash";
import { sessionToken } from "@/core/session/sessionToken";
import { resumeSharedAudio } from "@/core/sharedAudio";
import { justUpdated, takeNativeRestoreTarget } from "@/core/update/updateMarker";
import { FONT_FILE } from "@/ui/styles/fontFiles";
import { hasLoginIntent } from "../login/keptIntent";
import { lastPlace } from "../navigation/lastPlace";

/** Asks for the font when the scripts are there, and before the first text is drawn. */
export function preloadFont(): void {
  const link = document.createElement("link");
  const kind = { rel: "preload", as: "font", type: "font/woff2", crossOrigin: "" };
  document.head.append(Object.assign(link, kind, { href: FONT_FILE }));
}

/** A mouse, and the wide windows it has, get what phones never fetch. */
export function styleDesks(): void {
  if (window.matchMedia?.("(pointer: fine)").matches) {
    void loadAtLast(() => import("../desk/desk"), systemClock);
  }
}

/** Browsers let a page sound only from a gesture on. Listens for as long as the page lives. */
export function installAudioResume(): void {
  for (const gesture of ["pointerdown", "touchend", "keydown"]) {
    document.addEventListener(gesture, resumeSharedAudio, { capture: true, passive: true });
  }
}

/** Asks the browser not to clear an installed application's saved games when space runs short. */
export function keepStorage(): void {
  if (!isInstalledApp()) return;
  window.addEventListener("load", () => {
    navigator.storage?.persist?.().catch(() => {});
  });
}

/** Errors that no screen catches are told to the platform, once there is time for it. */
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
 * Notes how the page was opened. Until then the address stays, so that a reload still tells it. In the
 * Android shell at once: the first start stores much by itself.
 */
export function countArrival(): void {
  const note = async () => {
    const load = () => import("@/account/acquisition/noteArrival");
    (await loadAtLast(load, systemClock)).noteArrival();
    tidyAddress();
  };
  if (isNativePlatform()) void note();
  else afterLoad(() => void note());
}

/** Whoever wanted to play before the landing page could answer was there all the same. */
export function countEarlyPlay(): void {
  if (globalThis.qebEarlyPress?.button?.dataset.play === undefined) return;
  lateJourney.use((journey) => journey.markLanding());
  afterLoad(async () => {
    const { trackAcquisitionEvent } = await import("@/account/acquisition/acquisitionEvent");
    for (const event of ["visit", "play"]) trackAcquisitionEvent(event);
  });
}

/** From the next visit on, the page opens without a network. */
export function prepareNextVisits(): void {
  offline(({ registerWorker }) => registerWorker());
}

/** Keeps the application up to date, and has all games kept on the device. */
export function WebWatchers(): null {
  useEffect(() => offline(({ startWatching }) => startWatching()), []);
  return null;
}

/** What is for later visits comes when this one has all that it needs. */
function offline(use: (module: typeof import("@/offline/start")) => void): void {
  // The Android shell carries all files, and renews itself.
  if (isNativePlatform()) return;
  afterLoad(() => void loadAtLast(() => import("@/offline/start"), systemClock).then(use));
}

/** Whether the page is the landing page. Its own launch script decides that, before it is drawn. */
export function isLanding(): boolean {
  return arrival.pathname === paths.home && !document.documentElement.dataset.skipLanding;
}

/** Settles when somebody wants to play before the landing page can answer: see `keepEarlyPress`. */
export async function leftLanding(): Promise<void> {
  await new Promise<void>((resolve) => {
    window.addEventListener("click", () => {
      if (!isLanding()) resolve();
    });
  });
}

/**
 * The way through the screens is the application's own, so the address bar is set back to the start; only
 * public pages have addresses to be passed on.
 */
export function tidyAddress(): void {
  const { pathname, search, hash } = location;
  const address = pathname + withoutSender(search) + hash;
  const isPublic =
    documentRouteOf(address) || (address === `/${hash}` && isLandingSection(hash.slice(1)));
  const shown = isPublic ? address : paths.home;
  if (shown !== pathname + search + hash) history.replaceState(history.state, "", shown);
}

/** The screen to begin with. */
export async function readInitialRoute(): Promise<string> {
  const { pathname, search, hash } = location;
  const invited = INVITATION.exec(pathname);
  const address = invited ? invitedTo(invited[1]!) : pathname + withoutSender(search) + hash;
  if (address !== paths.home || invited) return address;

  const intent = hasLoginIntent() && (await readIntent());
  // Whoever was signing in without a way to go on from there is still about to.
  if (intent === paths.home) return startRoute();
  return intent || (takeNativeRestoreTarget() ?? lastPlace() ?? startRoute());
}

/** A page whose files cannot be had begins without. */
const readIntent = () =>
  import("../login/loginIntent").then(
    ({ readLoginIntent }) => readLoginIntent(),
    () => null,
  );

/** A friend's short link, such as `/i/t/chess/AB12CD`: all else that it says is noted later. */
const INVITATION = /^\/i\/[a-z]\/([a-z0-9]+)/i;

function invitedTo(game: string): string {
  const gameId = game.toLowerCase();
  return GAME_IDS.includes(gameId) ? paths.game.hub(gameId) : paths.home;
}

/** Where those begin who were nowhere yet. Visitors are offered an account, and can go on without. */
export function startRoute(): string {
  const isVisitor = sessionToken.get() === null;
  return isVisitor && !justUpdated() && !isBrowserOffline() ? paths.login : paths.home;
}
