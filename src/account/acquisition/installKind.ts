import { isText, where } from "@/core/checks";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import { fieldsOf, or } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import { localStore, writeStoredJson } from "@/core/storage";

/**
 * `new`: the application wasn't used on this device before. `recent`: it was, but only within the
 * last week.
 */
export type InstallKind = "new" | "recent" | "existing";
export type Installer = "bazaar" | "myket" | "play" | "apk" | "web" | "other" | "unknown";

const SHELL_KEY = "tarnivo.install.v1";
const WEB_APP_KEY = "tarnivo.install.pwa.v1";

/** If one of these keys exists, the application was used on this device before. */
const EARLIER_USE_KEYS = [
  "tarnivo.android-update.reported.bazaar",
  "tarnivo.android-update.reported.myket",
  "tarnivo.android-update.reported.direct",
  "tarnivo.android-update.bucket",
  "tarnivo.settings",
];

const RECENT_MS = 604_800_000;
const ORIGIN_WAIT_MS = 4000;

const INSTALLERS: Record<string, Installer> = {
  "com.farsitel.bazaar": "bazaar",
  "ir.mservices.market": "myket",
  "com.android.vending": "play",
  "com.android.packageinstaller": "apk",
  "com.google.android.packageinstaller": "apk",
  "com.samsung.android.packageinstaller": "apk",
  "com.miui.packageinstaller": "apk",
};

let pending: { kind: InstallKind; installer?: Installer } | null = null;

/**
 * Detects the first start after an installation. Must be called before anything else is stored.
 * `firstTouchAt` is the time of the visitor's first arrival, if known.
 */
export function recordInstallKind(firstTouchAt: number | null = null): void {
  const platform = platformKind();
  if (platform === "android") {
    const kind = shellInstallKind(firstTouchAt);
    if (markFirstStart(SHELL_KEY)) pending = { kind };
  } else if (platform === "pwa" && markFirstStart(WEB_APP_KEY)) {
    pending = { kind: "new", installer: "web" };
  }
}

/** Passes a detected installation to `record`, once. */
export async function reportPendingInstall(
  record: (kind: InstallKind, installer: Installer) => void,
): Promise<void> {
  const install = pending;
  pending = null;
  if (install) record(install.kind, install.installer ?? (await shellInstaller()));
}

/**
 * Returns false after the first start, and if storing fails, because it would be detected again
 * every time.
 */
function markFirstStart(key: string): boolean {
  return localStore.get(key) === null && writeStoredJson(key, { v: 1, at: Date.now() });
}

function shellInstallKind(firstTouchAt: number | null): InstallKind {
  if (sessionToken.get() !== null) return "existing";
  if (EARLIER_USE_KEYS.every((key) => localStore.get(key) === null)) return "new";
  const isRecent = firstTouchAt !== null && Date.now() - firstTouchAt < RECENT_MS;
  return isRecent ? "recent" : "existing";
}

async function shellInstaller(): Promise<Installer> {
  const origin = await readInstallOrigin();
  if (!origin?.installer) return "unknown";
  return INSTALLERS[origin.installer.toLowerCase()] ?? "other";
}

/** Origin of the Android application, according to its shell. */
export interface InstallOrigin {
  /** Package name of the store that installed it. */
  installer: string | null;
  /** Campaign parameters from the store's link. */
  campaign: URLSearchParams;
}

const PACKAGE_NAME = /^[a-z]\w*(\.\w+)+$/i;
const MAX_CHARACTERS = 100;
const MAX_REFERRER = 512;

let origin: Promise<InstallOrigin | null> | null = null;

/** Returns null in a browser, or if the shell doesn't answer in time. */
export function readInstallOrigin(): Promise<InstallOrigin | null> {
  origin ??= Promise.race([
    shellPlugin("QebDistribution")
      ?.getInstallOrigin()
      .then(readOrigin, () => null) ?? null,
    new Promise<null>((resolve) => setTimeout(resolve, ORIGIN_WAIT_MS, null)),
  ]);
  return origin;
}

const upTo = (most: number) => where(isText, ({ length }) => length <= most);
const readInstaller = or(
  where(upTo(MAX_CHARACTERS), (name) => PACKAGE_NAME.test(name)),
  null,
);
const readReferrer = or(upTo(MAX_REFERRER), "");

function readOrigin(answer: unknown): InstallOrigin {
  const { installer, referrer } = fieldsOf(answer);
  return {
    installer: readInstaller(installer),
    campaign: new URLSearchParams(readReferrer(referrer)),
  };
}
