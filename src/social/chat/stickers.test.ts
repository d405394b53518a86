// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { keepStickers } from "./stickerDownload";
import { loadStickerCatalog, stickerAddresses, stickerLabel } from "./stickers";

// The first test changes the clock and replaces `fetch`, which would otherwise carry over into the
// next one.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const VERSION = "0123456789abcdef";
const sticker = (key: string, version: string) => ({ key, version, label: { fa: "فا", en: "En" } });

it("loads the stickers once for all callers, and includes a picture's version in its URL", async () => {
  // The two versions differ in form: the long one appears in picture URLs, while "7" leaves only
  // the plain address.
  const stickers = [sticker("a/new", VERSION), sticker("a/old", "7")];
  const catalog = { packs: [{ slug: "a", name: { fa: "", en: "" }, stickers }] };
  // The extra pack without a slug and the unknown field must both be dropped, so that the result
  // equals `catalog`.
  const answer = { packs: [...catalog.packs, { slug: null }], newer: true };
  const fetch = vi.fn(async () => new Response(JSON.stringify(answer)));
  vi.stubGlobal("fetch", fetch);
  // The second call starts while the first is still loading and must share its request, even with
  // `true`.
  const [one, other] = await Promise.all([loadStickerCatalog(), loadStickerCatalog(true)]);
  expect(one).toEqual(catalog);
  expect(other).toBe(one);
  expect(await loadStickerCatalog()).toBe(one);
  expect(fetch).toHaveBeenCalledTimes(1);
  // Six minutes later, on a phone whose clock was set back by a day.
  const later = performance.now() + 6 * 60_000;
  vi.spyOn(performance, "now").mockReturnValue(later);
  // With the date a day back, an age based on `Date` would be negative and the catalog would seem
  // fresh. The second request shows that the age follows `performance.now`.
  vi.setSystemTime(Date.now() - 86_400_000);
  expect(await loadStickerCatalog()).toEqual(catalog);
  expect(fetch).toHaveBeenCalledTimes(2);

  const [plain, versioned] = ["/stickers/a/new.webp", `/stickers/a/new.webp?v=${VERSION}`];
  // The second argument decides which address is tried first; the other one remains as the
  // fallback.
  expect(stickerAddresses("a/new", false)).toEqual([plain, versioned]);
  expect(stickerAddresses("a/new", true)).toEqual([versioned, plain]);
  expect(stickerAddresses("a/old", true)).toEqual(["/stickers/a/old.webp"]);
  // A `..` in a key becomes `_`, so the address stays below `/stickers/`.
  expect(stickerAddresses("../x", true)).toEqual(["/stickers/_/x.webp"]);
  // A sticker missing from the catalog is labelled with the last part of its key.
  expect([stickerLabel("a/new", "en"), stickerLabel("b/lost", "en")]).toEqual(["En", "lost"]);
});

it("downloads each picture once, and retries those that failed", async () => {
  const asked: string[] = [];
  class Picture {
    onload = () => {};
    onerror = () => {};
    set src(address: string) {
      asked.push(address);
      // Answers after the setter has returned, as a real image does.
      queueMicrotask(() => (address === "/lost" ? this.onerror() : this.onload()));
    }
  }
  vi.stubGlobal("Image", Picture);
  const keep = (...names: string[]) =>
    keepStickers({
      wanted: () => new Map(names.map((name) => [`${name}@1`, `/${name}`])),
      refresh: async () => {},
    });
  // Must be awaited: during a run, the second call would just get the first one's promise, and
  // "two" would never be requested.
  await keep("one", "lost");
  await keep("one", "lost", "two");
  // "one" is skipped in the second run because its name was stored, "lost" is requested again, and
  // "two" is new.
  expect(asked).toEqual(["/one", "/lost", "/lost", "/two"]);
});
