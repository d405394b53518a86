import { createHash } from "node:crypto";
import { readdir } from "node:fs/promises";
import { join, sep } from "node:path";
import { fileURLToPath, pathToFileURL } from "node:url";
import type { ListedPicture, Picture } from "./picture";

export interface CataloguedPicture extends ListedPicture {
  readonly picture: Picture;
  /** File name in the cache. */
  readonly cacheName: string;
}

export interface Catalogue {
  readonly pictures: CataloguedPicture[];
  /** Errors of drawings that could not be loaded. The other drawings remain available. */
  readonly faults: string[];
}

/** Increase this when the rendering changes, so that cached pictures are rendered again. */
const RENDER_VERSION = 3;

/**
 * Length of the hash in an address. Hundreds of addresses load before the first screen. So the hash
 * is short, and the pictures of a drawing file share one unless their addresses are otherwise
 * equal.
 */
const ADDRESS_HASH = 5;

const DRAWINGS = fileURLToPath(new URL("../drawings/", import.meta.url));

/** Loads all drawings, or those of one family, sorted by file name. */
export async function readCatalogue(onlyFamily?: string): Promise<Catalogue> {
  const files = (await readdir(DRAWINGS, { recursive: true }))
    .filter((file) => file.endsWith(".ts") && file.includes(sep))
    .filter((file) => !onlyFamily || file.startsWith(onlyFamily + sep))
    .sort();
  const read = await Promise.all(files.map(readDrawing));
  const pictures = read.flatMap((drawing) => drawing.pictures);
  const faults = read.flatMap((drawing) => drawing.faults);
  return { pictures, faults: [...faults, ...repeatedAddresses(pictures)] };
}

async function readDrawing(file: string): Promise<Catalogue> {
  try {
    const drawing = await import(pathToFileURL(join(DRAWINGS, file)).href);
    const family = file.split(sep)[0]!;
    // Files without a default export only contain shapes that other drawings use.
    const set: Picture[] = drawing.default ?? [];
    const version = contentHash(set);
    const pictures = set.map((picture) => catalogued(family, picture, set, version));
    return { pictures, faults: [] };
  } catch (error) {
    const reason = error instanceof Error ? error.message : error;
    return { pictures: [], faults: [`${file}: ${reason}`] };
  }
}

function catalogued(
  family: string,
  picture: Picture,
  set: Picture[],
  setVersion: string,
): CataloguedPicture {
  const own = contentHash(picture);
  const hasNamesake = set.some((each) => each !== picture && each.address === picture.address);
  const version = (hasNamesake ? own : setVersion).slice(0, ADDRESS_HASH);
  const ending = picture.address.slice(picture.address.lastIndexOf("."));
  return {
    family,
    name: picture.name,
    address: picture.address.replace("[hash]", version),
    picture,
    cacheName: own + ending,
  };
}

function contentHash(drawn: Picture | Picture[]): string {
  return createHash("sha256")
    .update(JSON.stringify([RENDER_VERSION, drawn]))
    .digest("base64url")
    .replace(/[-_]/g, "0")
    .slice(0, 10);
}

function repeatedAddresses(pictures: CataloguedPicture[]): string[] {
  const seen = new Set<string>();
  return pictures
    .filter(({ address }) => seen.has(address) || !seen.add(address))
    .map(({ address }) => `${address} is drawn twice`);
}
