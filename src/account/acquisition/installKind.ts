import { isText, where } from "@/core/checks";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import { fieldsOf, or } from "@/core/reading";
import { sessionToken } from "@/core/session/sessionToken";
import { localStore, writeStoredJson } from "@/core/storage";

/** `new`: nobody played here before; `recent`: they came to the website first, days ago. */
export type InstallKind = "new" | "recent" | "existing";
export type Installer = "bazaar" | "myket" | "play" | "apk" | "web" | "other" | "unknown";

const SHELL_KEY = "tarnivo.install.v1";
const WEB_APP_KEY = "tarnivo.install.pwa.v1";

/** Whatever of these is there, the application was used on this device before. */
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
 * To be called at the start, before anything is stored: notices the first one after an
 * installation. `firstTouchAt` is when the player first came to us, where that is known.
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

/** Hands the installation that was noticed to the recorder, once. */
export async function reportPendingInstall(
  record: (kind: InstallKind, installer: Installer) => void,
): Promise<void> {
  const install = pending;
  pending = null;
  if (install) record(install.kind, install.installer ?? (await shellInstaller()));
}

/** False after the first start, and when it could not be stored: it would be noticed for ever. */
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

/** Where the Android application came from, as its shell knows it. */
export interface InstallOrigin {
  /** Package name of the store that installed it. */
  installer: string | null;
  /** What the store's address said of who led there. */
  campaign: URLSearchParams;
}

const PACKAGE_NAME = /^[a-z]\w*(\.\w+)+$/i;
const MOST_CHARACTERS = 100;
const LONGEST_REFERRER = 512;

let origin: Promise<InstallOrigin | null> | null = null;

/** Null in a browser, and when the shell does not say it in time. */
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
  where(upTo(MOST_CHARACTERS), (name) => PACKAGE_NAME.test(name)),
  null,
);
const readReferrer = or(upTo(LONGEST_REFERRER), "");

function readOrigin(answer: unknown): InstallOrigin {
  const { installer, referrer } = fieldsOf(answer);
  return {
    installer: readInstaller(installer),
    campaign: new URLSearchParams(readReferrer(referrer)),
  };
}
