import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { brotliCompressSync, gzipSync } from "node:zlib";

/** Compressed script in bytes, and the files it comes in. */
export interface Download {
  gzip: number;
  brotli: number;
  files: string[];
}

export interface Downloads {
  /** What a first table against a bot waits for beyond what every first screen has. */
  table: Download;
  /** The part of it that all games share and that changes rarely. */
  engine: Download;
}

/** What the build says of a module that is fetched by itself, or of a file that several share. */
type BuiltFiles = Record<string, { file: string; name: string; imports?: string[] }>;

/** The files of a table: see `scripts/chunks.ts`. */
const TABLE = ["play", "table", "tictactoe"];

/**
 * Measures the built product by what its files import. What a browser has asked for by the time that a
 * board stands would differ from run to run: much is fetched ahead as soon as the machine is idle.
 */
export function measureDownloads(): Downloads {
  const files = builtFiles();
  const first = filesWith(files, ["index.html"]);
  const own = Object.keys(files).filter((key) => TABLE.includes(files[key]!.name));
  if (own.length !== TABLE.length) throw new Error(`Not one file for each of ${TABLE}: ${own}`);
  const added = [...filesWith(files, own)].filter((key) => !first.has(key));
  const isEngine = (key: string) => files[key]!.name === "engine";
  return {
    table: download(
      files,
      added.filter((key) => !isEngine(key)),
    ),
    engine: download(files, added.filter(isEngine)),
  };
}

export function builtFiles(): BuiltFiles {
  return JSON.parse(readFileSync("dist/.vite/manifest.json", "utf8"));
}

/** All that comes with these, themselves included. */
export function filesWith(files: BuiltFiles, keys: readonly string[]): Set<string> {
  const all = new Set(keys);
  for (const key of all) for (const other of files[key]!.imports ?? []) all.add(other);
  return all;
}

function download(files: BuiltFiles, keys: readonly string[]): Download {
  const names = [...new Set(keys.map((key) => files[key]!.file))];
  const scripts = names.map((name) => readFileSync(`dist/${name}`, "utf8"));
  return {
    gzip: sizeOf(scripts, gzipSync),
    brotli: sizeOf(scripts, brotliCompressSync),
    files: names,
  };
}

/** Bytes that these files of the build cost more than with names of average luck. */
export function luckOf(files: readonly string[]): number {
  const texts = files.map((file) => readFileSync(`dist/${file}`, "utf8"));
  const size = texts.reduce((sum, text) => sum + brotliCompressSync(text).length, 0);
  return size - sizeOf(texts, brotliCompressSync);
}

const HASHED = /([\w-]*?)-([\w-]{5,7})\.(js|css|webp|woff2)\b/g;
const DRAWS = 4;

/**
 * Files name each other with digests of what is in them. How well these compress is chance, by a hundred
 * bytes: a change anywhere would move what a limit is held against. So others are drawn in their place,
 * the same ones for the same names, several times.
 */
function sizeOf(texts: readonly string[], compress: (text: string) => Buffer): number {
  let sum = 0;
  for (let draw = 0; draw < DRAWS; draw++) {
    const digestOf = (name: string) =>
      createHash("sha256").update(`${draw} ${name}`).digest("base64url");
    for (const text of texts) {
      const drawn = text.replace(HASHED, (_, name: string, digest: string, type: string) => {
        return `${name}-${digestOf(`${name}.${type}`).slice(0, digest.length)}.${type}`;
      });
      sum += compress(drawn).length;
    }
  }
  return Math.round(sum / DRAWS);
}
