import { readdirSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Plugin } from "vite";
import { LEFT_OUT, OLD_AUDIO, REPLACED } from "./internals.ts";

const SOURCES = join(dirname(createRequire(import.meta.url).resolve("phaser/package.json")), "src");
const ENGINE_MODULE = fileURLToPath(new URL("./engine.ts", import.meta.url));

/** The engine's sources check `typeof FLAG` and expect the build to insert the value. */
const FLAGS: Record<string, boolean> = {
  WEBGL_RENDERER: true,
  CANVAS_RENDERER: true,
  FEATURE_SOUND: true,
  WEBGL_DEBUG: false,
  PLUGIN_CAMERA3D: false,
  PLUGIN_FBINSTANT: false,
};
const FLAG = new RegExp(`typeof (${Object.keys(FLAGS).join("|")})\\b`, "g");

const UNUSED = startingWith(...LEFT_OUT);
const UNUSED_MODULE = `module.exports = function () {
  throw new Error("This part is left out of the engine build: see internals.ts");
};`;

const SILENT = startingWith(OLD_AUDIO);
const SILENT_MODULE = "module.exports = require('../noaudio/NoAudioSoundManager');";

/** A chunk of its own stays cached when a release changes only the games. */
const ENGINE_CHUNK = {
  name: "engine",
  test: /(node_modules[\\/]phaser|src[\\/]runtime[\\/]engine)[\\/]/,
  priority: 4,
};

const sources = {
  name: "engine-sources",
  load(id: string) {
    const file = sourceFile(id);
    if (!file) return null;
    if (SILENT.test(file)) return SILENT_MODULE;
    return UNUSED.test(file) ? UNUSED_MODULE : null;
  },
  transform(code: string, id: string) {
    const file = sourceFile(id);
    if (!file) return null;
    let ours = code.replace(FLAG, (_, flag: string) => String(FLAGS[flag]));
    for (const replaced of REPLACED) {
      if (replaced.file === file) ours = withReplaced(ours, replaced);
    }
    return ours === code ? null : { code: ours, map: null };
  },
};

function withReplaced(code: string, { file, text, ours }: (typeof REPLACED)[number]): string {
  const replaced = code.replace(text, () => ours);
  if (replaced === code) throw new Error(`The engine's ${file} no longer has ${text}`);
  return replaced;
}

/** Files that `internals.ts` names but the engine doesn't have. */
function missingSources(): string[] {
  const files = readdirSync(SOURCES, { recursive: true, encoding: "utf8" }).map(posix);
  const named = [...LEFT_OUT, OLD_AUDIO, ...REPLACED.map(({ file }) => file.replace(/\.js$/, ""))];
  return named.filter((path) => !files.some((file) => startingWith(path).test(file)));
}

/** Lets `engine.ts` import single modules of the engine, in the build and in development. */
export function engineSources(): Plugin {
  return {
    ...sources,
    buildStart() {
      const missing = missingSources();
      if (missing.length > 0) this.error(`The engine has no source file ${missing.join(", ")}`);
    },
    config: () => ({
      resolve: { alias: { "phaser/src": SOURCES } },
      optimizeDeps: { include: importedParts(), rolldownOptions: { plugins: [sources] } },
      build: { rolldownOptions: { output: { codeSplitting: { groups: [ENGINE_CHUNK] } } } },
    }),
  };
}

/**
 * The development server bundles these when it starts. Otherwise it would reload the page for each.
 */
function importedParts(): string[] {
  const code = readFileSync(ENGINE_MODULE, "utf8");
  return [...code.matchAll(/"(phaser\/src\/[^"]+)"/g)].map((match) => match[1]!);
}

/** Matches files whose path begins with one of `paths` and has no further folder. */
function startingWith(...paths: string[]): RegExp {
  return new RegExp(`^(${paths.join("|")})\\w*\\.js$`);
}

/** The path within the engine's sources; null for other files. */
function sourceFile(id: string): string | null {
  const path = posix(id);
  const folder = `${posix(SOURCES)}/`;
  return path.startsWith(folder) ? path.slice(folder.length) : null;
}

function posix(path: string): string {
  return path.replaceAll("\\", "/");
}
