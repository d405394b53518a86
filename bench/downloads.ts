import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { brotliCompressSync, gzipSync } from "node:zlib";

/** Compressed size of scripts in bytes, and their files. */
export interface Download {
  gzip: number;
  brotli: number;
  files: string[];
}

export interface Downloads {
  /**
   * What a first table against a bot loads in addition to every first screen, without the engine.
   */
  table: Download;
  /** The game engine, which all games share and which rarely changes. */
  engine: Download;
}

/** The build manifest: entry points, dynamically imported modules and shared chunks. */
type BuiltFiles = Record<string, { file: string; name: string; imports?: string[] }>;

/** Chunks of a table, as named in `scripts/chunks.ts`. */
const TABLE = ["play", "table", "tictactoe"];

/**
 * Measures the build by its import graph. What a browser has requested by the time a board is shown
 * varies from run to run, because much is prefetched when idle.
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

/** These entries and all that they import. */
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

/** Bytes by which these files are larger than the average that `sizeOf` returns. */
export function hashOverheadOf(files: readonly string[]): number {
  const texts = files.map((file) => readFileSync(`dist/${file}`, "utf8"));
  const size = texts.reduce((sum, text) => sum + brotliCompressSync(text).length, 0);
  return size - sizeOf(texts, brotliCompressSync);
}

const HASHED = /([\w-]*?)-([\w-]{5,7})\.(js|css|webp|woff2)\b/g;
const DRAWS = 4;

/**
 * Files refer to each other by names with content hashes. How well these compress varies by about a
 * hundred bytes with every change, which would blur a comparison with a limit. So this replaces
 * them by fixed pseudo-random hashes and averages several draws.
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
