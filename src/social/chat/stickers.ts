import { isText } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isNativePlatform } from "@/core/native/nativeShell";
import { itemsOf, lenientReader, or, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { cachedAt, getCached, peekCached } from "@/core/requests/readCache";
import { type ApiResult, apiAssetUrl } from "@/core/requests/request";
import { sessionToken } from "@/core/session/sessionToken";

export interface StickerCatalog {
  /** In the order in which they show. */
  packs: readonly StickerPack[];
}

export interface StickerPack {
  slug: string;
  name: StickerText;
  /** The first one stands for the pack. */
  stickers: readonly Sticker[];
}

export interface Sticker {
  /** Names the picture too; it may hold slashes. */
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

/** All who ask for the same answer get the same catalog. */
function catalogOf(answer: unknown): StickerCatalog | null {
  if (!isRecord(answer)) return null;
  const catalog = catalogs.get(answer) ?? readCatalog(answer);
  catalogs.set(answer, catalog);
  return catalog;
}

let known: readonly StickerPack[] = [];
let versions = new Map<string, string>();
/** Callers who share a request share what is made of its answer too. */
const reading = new WeakMap<Promise<ApiResult>, Promise<StickerCatalog | null>>();

/** The stickers there are; a copy of a few minutes will do, unless forced. Null: none could be had. */
export function loadStickerCatalog(force = false): Promise<StickerCatalog | null> {
  const token = sessionToken.get();
  const held = heldCatalog();
  if (!force && held && Date.now() - (cachedAt(CATALOG_PATH) ?? 0) <= FRESH_MS) {
    remember(held);
    return Promise.resolve(held);
  }
  const request = getCached(CATALOG_PATH);
  const shared = reading.get(request) ?? read(request, token);
  reading.set(request, shared);
  return shared;
}

/** The last one that was loaded in this session, however old. */
export const heldCatalog = () => catalogOf(peekCached(CATALOG_PATH));

async function read(
  request: Promise<ApiResult>,
  token: string | null,
): Promise<StickerCatalog | null> {
  const answer = await request;
  const catalog = answer.ok ? catalogOf(answer.data) : null;
  if (!catalog || token !== sessionToken.get()) return heldCatalog();
  remember(catalog);
  // The shell keeps every picture, so that a sticker never has to be waited for.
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

/** What a sticker says, for whoever does not see it. */
export function stickerLabel(key: string, language: string): string {
  for (const { stickers } of known) {
    const sticker = stickers.find((one) => one.key === key);
    if (sticker) return inLanguage(sticker.label, language);
  }
  return key.slice(key.lastIndexOf("/") + 1);
}

/** Whether a text is the key of a sticker, once the list of them is there. */
export function isStickerKey(text: string): boolean {
  return known.some(({ stickers }) => stickers.some(({ key }) => key === text));
}

export function inLanguage(text: StickerText, language: string): string {
  return language.startsWith("fa") ? text.fa : text.en;
}

/** Where to look for a sticker's picture, the best place first. */
export function stickerAddresses(key: string, native = isNativePlatform()): string[] {
  const path = `/stickers/${key.split("/").map(pathSegment).join("/")}.webp`;
  const plain = apiAssetUrl(path);
  const version = versions.get(key);
  const current = version ? `${plain}?v=${version}` : plain;
  return [...new Set(native ? [current, plain] : [path, current])];
}
