/*
 * Turns thrown values into reports and sends them to the server. `createCrashReports` returns a
 * function that remembers the errors it has seen, drops repeats and hands the rest to `send`.
 * Texts are shortened and addresses reduced to patterns on the way.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { matchPath } from "@/catalog/matchPath";
import { paths, routePatterns } from "@/catalog/paths";
import { isChunkLoadError } from "@/core/defer/chunkLoadError";
import { RELEASE } from "@/core/native/androidRelease";
import { isNativePlatform, platformKind } from "@/core/native/nativeShell";
import type { CrashContext } from "@/core/reportCrash";
import { API_BASE } from "@/core/requests/request";
import { BUILD_META_NAME, pageBuild } from "@/core/update/updateMarker";
import { updates } from "@/core/update/updateState";

const MAX_REPORTS = 20;

export interface CrashReport {
  message: string;
  stack?: string;
  kind: "chunk_load" | "crash";
  componentStack?: string;
  /** Version and build time. */
  buildId: string;
  platform: string;
  appVersion: string;
  locale?: string;
  /** Without names of people and codes of rooms. */
  route: string;
  boundary: string;
}

/** Sends each error once, and only a few per page. */
export function createCrashReports(send: (report: CrashReport) => void) {
  const sent = new Set<string>();
  return (error: unknown, { boundary, componentStack }: CrashContext): void => {
    const { message, stack } = textsOf(error);
    const kind = isChunkLoadError(error) ? "chunk_load" : "crash";
    const place = stack?.split("\n").find((line) => line.includes(":")) ?? "";
    // The boundary isn't part of it, so an error that reaches both a boundary and the `window`
    // handler is sent once.
    const fingerprint = [kind, message, place].join("|");
    // The limit counts different errors, so repeats don't use it up.
    if (sent.size >= MAX_REPORTS || sent.has(fingerprint)) return;
    sent.add(fingerprint);
    lateJourney.use((journey) => journey.error(kind));
    send({
      message,
      stack,
      kind,
      componentStack: componentStack?.slice(0, 4000) || undefined,
      buildId: buildIdOfPage(),
      platform: isNativePlatform() ? platformKind() : "web",
      appVersion: RELEASE,
      locale: document.documentElement.lang || undefined,
      route: routeTemplateOf(updates.restoreTarget().target),
      boundary: routeTemplateOf(boundary).slice(0, 64),
    });
  };
}

function buildIdOfPage(): string {
  if (!pageBuild()) return "dev";
  const stamp = document.querySelector<HTMLMetaElement>(`meta[name="${BUILD_META_NAME}"]`);
  return `${RELEASE}-${stamp?.dataset.built}`;
}

/**
 * A thrown value that isn't an `Error` has no stack, so the string "a" gets the fingerprint
 * `crash|a|`.
 */
function textsOf(error: unknown): { message: string; stack?: string } {
  const message = error instanceof Error ? `${error.name}: ${error.message}` : String(error);
  const stack = error instanceof Error ? error.stack?.slice(0, 8000) : undefined;
  return { message: message.slice(0, 1000), stack };
}

/**
 * `paths` also contains groups of functions, such as `paths.game`, which can't be matched. The
 * first match wins, so fixed paths come before `routePatterns`.
 */
const PATTERNS = [
  ...Object.values(paths).filter((path) => typeof path === "string"),
  ...Object.values(routePatterns),
];
/**
 * The lookahead leaves the next slash unread, so that it can start another match.
 */
const UUID = /\/[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}(?=\/|$)/gi;

/** Returns the path's pattern, for example `/g/:gameId/room/:code`. */
export function routeTemplateOf(address: string): string {
  const path = address.split(/[?#]/, 1)[0]!;
  const known = path.startsWith("/") && PATTERNS.find((pattern) => matchPath(pattern, path));
  // UUIDs must be replaced before numbers. Otherwise, `/0b0f1c2d-…` would lose its first digit,
  // become `/:nb0f1c2d-…` and no longer be recognised.
  return known || path.replace(UUID, "/:id").replace(/\/\d+/g, "/:n").slice(0, 128);
}

/** Works while the page is closing, too. */
export function sendCrash(report: CrashReport): void {
  const body = JSON.stringify(report);
  const address = `${API_BASE}/client-errors`;
  const type = "application/json";
  // `sendBeacon` returns false if the browser doesn't accept the data, for example because too
  // much is queued. Then `fetch` takes over.
  if (navigator.sendBeacon?.(address, new Blob([body], { type }))) return;
  // A failure is ignored, because an unhandled rejection would itself be reported as a crash.
  fetch(address, {
    method: "POST",
    body,
    headers: { "Content-Type": type },
    keepalive: true,
  }).catch(() => {});
}
