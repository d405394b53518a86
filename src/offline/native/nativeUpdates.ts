/*
 * Connects the bundle updates to the real page, shell and clock, and decides when they run. A
 * check starts at once, every half hour, when the page becomes visible, when the network returns
 * and through the check registered for the store offer. Hiding the page stages a downloaded bundle
 * for the next start.
 */
import { onBecomeVisible } from "@/core/appActivity";
import { repeat, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { ANDROID_RELEASE, RELEASE } from "@/core/native/androidRelease";
import { loadNativeIdentity } from "@/core/native/nativeIdentity";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import { API_BASE } from "@/core/requests/request";
import { patchAppUpdateInfo } from "@/core/update/appUpdateInfo";
import { registerStoreOfferCheck, setNativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { reportNativeUpdate } from "@/core/update/reportNativeUpdate";
import { startUpdateApplier } from "@/core/update/startUpdateApplier";
import { offerNativeBundle, withdrawNativeBundle } from "@/core/update/updateState";
import { createBundleUpdates, UNAVAILABLE } from "./bundleUpdates";
import { createUpdateRecords } from "./updateRecords";

const EVERY_MS = 1_800_000;

let started = false;

/** Keeps the application inside the Android shell up to date while the page is open. */
export function startNativeUpdates(): void {
  const updater = shellPlugin("BundleUpdater");
  // `started` is set only after these conditions hold, so a call that finds no plugin leaves a
  // later call free to start.
  if (started || platformKind() !== "android" || !updater) return;
  started = true;
  const { look, stageForNextStart } = createBundleUpdates({
    clock: systemClock,
    updater,
    identity: () => loadNativeIdentity(),
    release: RELEASE,
    publicKey: ANDROID_RELEASE.updatePublicKey,
    records: createUpdateRecords(),
    visible: () => !document.hidden,
    offline: isBrowserOffline,
    // A redirect rejects instead of being followed, which ends the check as unavailable. Neither
    // the HTTP cache nor cookies take part.
    fetch: (path, signal) =>
      fetch(API_BASE + path, {
        cache: "no-store",
        credentials: "omit",
        redirect: "error",
        signal,
      }),
    showInfo: patchAppUpdateInfo,
    report: reportNativeUpdate,
    setStoreOffer: setNativeStoreOffer,
    offerBundle: offerNativeBundle,
    withdrawBundle: withdrawNativeBundle,
    warn: (what, ...reason) => console.warn(`qeb.android-update.${what}`, ...reason),
  });
  // The triggers may overlap, as `look` returns at once while a check is running.
  const lookNow = () => void look();
  startUpdateApplier();
  registerStoreOfferCheck(lookNow);
  repeat(systemClock, EVERY_MS, lookNow);
  onBecomeVisible(lookNow);
  listenTo(document, "visibilitychange", () => {
    if (document.hidden) void stageForNextStart();
  });
  listenTo(window, "online", lookNow);
  listenTo(window, "offline", () => patchAppUpdateInfo(UNAVAILABLE));
  lookNow();
}
