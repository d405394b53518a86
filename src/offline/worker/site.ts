import { hexOf } from "@/core/hexKey";

export interface World {
  caches: CacheStorage;
  fetch(address: string, init?: RequestInit): Promise<Response>;
  origin: string;
  /** The build that this service worker belongs to. */
  build: string;
  /** Paths that the application handles itself. */
  appRoutes: readonly RegExp[];
  /** Milliseconds that never go backwards. */
  now(): number;
  /** Client ids of all open tabs of this site. */
  openTabs(): Promise<string[]>;
}

/**
 * Names of a build's two caches. Pages have a cache of their own, because one page serves many
 * addresses.
 */
export interface Build {
  build: string;
  shell: string;
  assets: string;
}

export const SHELL_PREFIX = "tarnivo-shell-";
export const ASSET_PREFIX = "tarnivo-assets-";
/** The start page, which includes the landing page for new visitors. */
export const START_PAGE = "/";
/** Serves all other addresses of the application. */
export const APP_PAGE = "/index.html";
export const isPage = (file: string): boolean => file === START_PAGE || file === APP_PAGE;

export const MANIFEST = "/solo-packs.json";

/** Files with stable names that are stored during the installation. */
export const EXTRAS = [
  "/manifest.webmanifest",
  "/favicon.ico",
  "/favicon-16.png",
  "/favicon-32.png",
  "/favicon.png",
  "/brand/tarnivo-loading-friends-chess.webp",
  "/brand/tarnivo-header-logo-384.webp",
  "/brand/tarnivo-header-logo-768.webp",
  "/brand/match-courtyard-v1.webp",
];

export function cachesOf(build: string): Build {
  return { build, shell: SHELL_PREFIX + build, assets: ASSET_PREFIX + build };
}

/**
 * Ignores the `Vary` header, because requests may have other headers than the one that stored the
 * file.
 */
export async function lookUp(
  { caches, origin }: World,
  cache: string,
  file: string,
): Promise<Response | undefined> {
  const address = new URL(file, origin).href;
  return caches.match(address, { cacheName: cache, ignoreVary: true });
}

export async function store(
  { caches, origin }: World,
  cache: string,
  file: string,
  response: Response,
): Promise<void> {
  await (await caches.open(cache)).put(new URL(file, origin).href, response);
}

export function cacheOf(build: Build, file: string): string {
  return isPage(file) ? build.shell : build.assets;
}

/**
 * Refuses partial responses and HTML, because some hosts answer requests for missing files with a
 * page.
 */
export function isFile(response: Response): boolean {
  const type = response.headers.get("content-type") ?? "";
  return response.ok && response.status !== 206 && !type.startsWith("text/html");
}

const STAMP = /<meta\b[^>]*\bname=["']qeb-build["'][^>]*\bcontent=["']([^"']*)["']/;

/** True if the response is the page of this build. */
export async function isPageOf(build: string, response: Response): Promise<boolean> {
  if (!response.ok || response.status === 206) return false;
  return STAMP.exec(await response.clone().text())?.[1] === build;
}

const REVISION = /^[0-9a-f]{64}$/;

export function isRevision(revision: string | undefined): revision is string {
  return revision !== undefined && REVISION.test(revision);
}

export async function matchesRevision(response: Response, revision: string): Promise<boolean> {
  if (!isRevision(revision)) return false;
  const digest = await crypto.subtle.digest("SHA-256", await response.clone().arrayBuffer());
  return hexOf(new Uint8Array(digest)) === revision;
}
