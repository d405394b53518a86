import { isText } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isNativePlatform } from "@/core/native/nativeShell";
import { itemsOf, lenientReader, or, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { getCached, peekCached } from "@/core/requests/readCache";
import { type ApiResult, apiAssetUrl } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";

export interface StickerCatalog {
  /** In display order. */
  packs: readonly StickerPack[];
}

export interface StickerPack {
  slug: string;
  name: StickerText;
  /** The first one is also the pack's icon. */
  stickers: readonly Sticker[];
}

export interface Sticker {
  /** Part of the picture's URL; can contain slashes. */
  key: string;
  version: string;
  label: StickerText;
}

export interface StickerText {
  fa: string;
  en: string;
}

const CATALOG_PATH = "/stickers";
const FRESH_MS = 5 * 60_000;
const VERSION = /^[0-9a-f]{16}$/;

const readText = lenientReader<StickerText>({ fa: or(isText, ""), en: or(isText, "") });

const readCatalog = lenientReader<StickerCatalog>({
  packs: itemsOf(
    strictReader(
      { slug: isText },
      {
        name: readText,
        stickers: itemsOf(
          strictReader({ key: isText }, { version: or(isText, ""), label: readText }),
        ),
      },
    ),
  ),
});

const catalogs = new WeakMap<object, StickerCatalog>();

/** Cached per answer, so that all callers get the same object. */
function catalogOf(answer: unknown): StickerCatalog | null {
  if (!isRecord(answer)) return null;
  const catalog = catalogs.get(answer) ?? readCatalog(answer);
  catalogs.set(answer, catalog);
  return catalog;
}

let known: readonly StickerPack[] = [];
let versions = new Map<string, string>();
/** Callers that share a request also share its parsed result. */
const reading = new WeakMap<Promise<ApiResult>, Promise<StickerCatalog | null>>();

/**
 * Loads the stickers. Uses a cached list of a few minutes, unless `force` is set. Returns null on
 * failure.
 */
export function loadStickerCatalog(force = false): Promise<StickerCatalog | null> {
  const token = sessionToken.get();
  const fresh = force ? null : catalogOf(peekCached(CATALOG_PATH, FRESH_MS));
  if (fresh) {
    remember(fresh);
    return Promise.resolve(fresh);
  }
  const request = getCached(CATALOG_PATH);
  const shared = reading.get(request) ?? read(request, token);
  reading.set(request, shared);
  return shared;
}

/** The last loaded list of this session, however old. */
export const heldCatalog = () => catalogOf(peekCached(CATALOG_PATH));

async function read(
  request: Promise<ApiResult>,
  token: string | null,
): Promise<StickerCatalog | null> {
  const answer = await request;
  const catalog = answer.ok ? catalogOf(answer.data) : null;
  if (!catalog || token !== sessionToken.get()) return heldCatalog();
  remember(catalog);
  // The Android application stores all pictures, so that stickers appear immediately.
  if (isNativePlatform()) {
    void import("./stickerDownload").then(({ keepStickers }) =>
      keepStickers({ wanted: picturesToKeep, refresh: () => loadStickerCatalog() }),
    );
  }
  return catalog;
}

function remember({ packs }: StickerCatalog): void {
  if (packs === known) return;
  known = packs;
  const all = packs.flatMap(({ stickers }) => stickers);
  versions = new Map(all.filter(hasVersion).map(({ key, version }) => [key, version]));
}

const hasVersion = ({ version }: Sticker) => VERSION.test(version);

function picturesToKeep(): Map<string, string> {
  const names = heldCatalog() ? [...versions] : [];
  return new Map(names.map(([key, version]) => [`${key}@${version}`, stickerAddresses(key)[0]!]));
}

/** Returns a sticker's text alternative. */
export function stickerLabel(key: string, language: string): string {
  for (const { stickers } of known) {
    const sticker = stickers.find((one) => one.key === key);
    if (sticker) return inLanguage(sticker.label, language);
  }
  return key.slice(key.lastIndexOf("/") + 1);
}

/** Whether a text is a sticker's key, if the list has been loaded. */
export function isStickerKey(text: string): boolean {
  return known.some(({ stickers }) => stickers.some(({ key }) => key === text));
}

export function inLanguage(text: StickerText, language: string): string {
  return language.startsWith("fa") ? text.fa : text.en;
}

/** Returns the URLs of a sticker's picture, best source first. */
export function stickerAddresses(key: string, native = isNativePlatform()): string[] {
  const path = `/stickers/${key.split("/").map(pathSegment).join("/")}.webp`;
  const plain = apiAssetUrl(path);
  const version = versions.get(key);
  const current = version ? `${plain}?v=${version}` : plain;
  return [...new Set(native ? [current, plain] : [path, current])];
}
