import { fields, isNumber, isText, matching, maybe } from "@/core/checks";
import { readSiteAddress } from "../siteAddress";
import { readStoredJson, sessionStore, writeStoredJson } from "../storage";

/** The page's meta element that names its build. */
export const BUILD_META_NAME = "qeb-build";

/** The marker's build after the shell switched to another bundle. */
export const NATIVE_BUILD = "native";

/** Left behind by an update that reloads the page, for the page that comes after. */
export interface UpdateMarker {
  build: string;
  /** When the update began. */
  at: number;
  /** Where a native update continues; a web update reloads right into its address. */
  target?: string;
}

const MARKER_KEY = "tarnivo.update";
const MARKER_VALID_MS = 60_000;

/** The page's build token; null for a page that no build has stamped. */
export function pageBuild(): string | null {
  const meta = globalThis.document?.querySelector<HTMLMetaElement>(
    `meta[name="${BUILD_META_NAME}"]`,
  );
  return readBuildToken(meta?.content);
}

/** A build token is twelve lower-case hexadecimal characters; anything else is none. */
export function readBuildToken(value: unknown): string | null {
  return isToken(value) ? value : null;
}

const isToken = matching(/^[0-9a-f]{12}$/);

let updated: boolean | null = null;

/** Whether an update has just reloaded the page; stays the same for the page's life. */
export function justUpdated(): boolean {
  updated ??= isFreshUpdate(readUpdateMarker(), pageBuild(), Date.now());
  return updated;
}

export function isFreshUpdate(marker: UpdateMarker | null, build: string | null, now: number) {
  if (!marker || now - marker.at >= MARKER_VALID_MS) return false;
  return marker.build === NATIVE_BUILD || marker.build === build;
}

/** Where a native update continues; answered once. */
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

const isMarker = fields({ build: isText, at: isNumber, target: maybe(isText) });

export function writeUpdateMarker(marker: UpdateMarker): void {
  writeStoredJson(MARKER_KEY, marker, sessionStore);
}

export function removeUpdateMarker(): void {
  sessionStore.remove(MARKER_KEY);
}
