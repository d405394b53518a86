import { fields, isNumber, isText, matching, optional } from "@/core/checks";
import { readSiteAddress } from "../siteAddress";
import { readStoredJson, sessionStore, writeStoredJson } from "../storage";

/** Name of the page's meta element that has the build token. */
export const BUILD_META_NAME = "qeb-build";

/** `UpdateMarker.build` after the Android shell has switched to another bundle. */
export const NATIVE_BUILD = "native";

/** Stored before an update reloads the page, and read by the new page. */
export interface UpdateMarker {
  build: string;
  /** Epoch milliseconds. */
  at: number;
  /** The screen to open after a native update. A web update reloads the screen's own address. */
  target?: string;
}

const MARKER_KEY = "tarnivo.update";
const MARKER_VALID_MS = 60_000;

/** Returns null in development, where the page has no build token. */
export function pageBuild(): string | null {
  const meta = globalThis.document?.querySelector<HTMLMetaElement>(
    `meta[name="${BUILD_META_NAME}"]`,
  );
  return readBuildToken(meta?.content);
}

/** Returns null unless the value is twelve lower-case hexadecimal characters. */
export function readBuildToken(value: unknown): string | null {
  return isToken(value) ? value : null;
}

const isToken = matching(/^[0-9a-f]{12}$/);

let updated: boolean | null = null;

/** True if an update has just reloaded the page. Doesn't change while the page is open. */
export function justUpdated(): boolean {
  updated ??= isFreshUpdate(readUpdateMarker(), pageBuild(), Date.now());
  return updated;
}

export function isFreshUpdate(marker: UpdateMarker | null, build: string | null, now: number) {
  if (!marker || now - marker.at >= MARKER_VALID_MS) return false;
  return marker.build === NATIVE_BUILD || marker.build === build;
}

/** The screen to open after a native update. Returned only once. */
export function takeNativeRestoreTarget(now = Date.now()): string | null {
  const marker = readUpdateMarker();
  if (marker?.build !== NATIVE_BUILD || !marker.target || now - marker.at >= MARKER_VALID_MS) {
    return null;
  }
  writeUpdateMarker({ build: marker.build, at: marker.at });
  return readSiteAddress(marker.target);
}

export function readUpdateMarker(): UpdateMarker | null {
  const stored = readStoredJson<unknown>(MARKER_KEY, null, sessionStore);
  return isMarker(stored) ? stored : null;
}

const isMarker = fields({ build: isText, at: isNumber, target: optional(isText) });

export function writeUpdateMarker(marker: UpdateMarker): void {
  writeStoredJson(MARKER_KEY, marker, sessionStore);
}

export function removeUpdateMarker(): void {
  sessionStore.remove(MARKER_KEY);
}
