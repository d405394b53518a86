import { paths } from "@/catalog/paths";
import { systemClock } from "@/core/clock";
import { loadAtLast } from "@/core/late/lazyLoad";
import { whenIdle } from "@/core/late/whenIdle";
import { isInstalledApp, isNativePlatform } from "@/core/native/nativeShell";
import { reportCrash, reportCrashesTo } from "@/core/reportCrash";
import { resumeSharedAudio } from "@/core/sharedAudio";
import { takeNativeRestoreTarget } from "@/core/update/updateMarker";
import { FONT_FILE } from "@/ui/styles/fontFiles";
import { readLoginIntent } from "../login/loginIntent";
import { lastPlace } from "../navigation/lastPlace";

/** Asks for the font when the scripts are there, and before the first text is drawn. */
export function preloadFont(): void {
  const link = document.createElement("link");
  const kind = { rel: "preload", as: "font", type: "font/woff2", crossOrigin: "" };
  document.head.append(Object.assign(link, kind, { href: FONT_FILE }));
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
  window.addEventListener("load", () =>
    whenIdle(() => {
      import("./crashReports").then(
        ({ createCrashReports, sendCrash }) => reportCrashesTo(createCrashReports(sendCrash)),
        () => {},
      );
    }),
  );
}

/** What is for later visits comes when this one has all that it needs. */
export function prepareNextVisits(): void {
  // The Android shell carries all files, and renews itself.
  if (isNativePlatform()) return;
  const load = () => loadAtLast(() => import("@/offline/start"), systemClock);
  window.addEventListener("load", () => {
    whenIdle(() => void load().then(({ startOffline }) => startOffline()));
  });
}

/**
 * The screen to begin with. The way through the screens is the application's own from here on, so
 * the address bar is set back to the start.
 */
export function takeInitialRoute(): string {
  const address = location.pathname + location.search + location.hash;
  if (address !== paths.home) {
    history.replaceState(history.state, "", paths.home);
    return address;
  }
  return readLoginIntent() ?? takeNativeRestoreTarget() ?? lastPlace() ?? paths.home;
}
