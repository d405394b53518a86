/*
 * Lists the sticker packs and gives each sticker a version made from its drawing. The drawing is
 * found by the sticker's key, and the version is the start of the SHA-256 hash of its SVG text.
 */
import { createHash } from "node:crypto";
import { stickerPacks } from "../../art/drawings/stickers/packs";
import pictures from "../../art/drawings/stickers/stickers";
import type { RouteGroup } from "../routeGroup";

const VERSION_LENGTH = 16;

/** The available stickers; their pictures are among the site's files. */
export default function stickers(): RouteGroup {
  return { calls: { "GET /stickers": () => ({ packs: packs() }) } };
}

/** The version changes with the drawing. */
function packs() {
  const drawings = new Map(pictures.map(({ name, svg }) => [name, svg]));
  // The same SVG text gives the same version after a restart too, so a client can keep a picture
  // until the version differs.
  const versionOf = (key: string) =>
    createHash("sha256")
      .update(`${drawings.get(key)}`)
      .digest("hex")
      .slice(0, VERSION_LENGTH);
  return stickerPacks.map((pack) => ({
    ...pack,
    stickers: pack.stickers.map((sticker) => ({ ...sticker, version: versionOf(sticker.key) })),
  }));
}
