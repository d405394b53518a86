import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import type { Plugin } from "vite";

const SOURCES = join(dirname(createRequire(import.meta.url).resolve("phaser/package.json")), "src");
const ENGINE_MODULE = fileURLToPath(new URL("./engine.ts", import.meta.url));

/** The engine's sources ask `typeof FLAG`, and count on a build that writes the answer in. */
const FLAGS: Record<string, boolean> = {
  WEBGL_RENDERER: true,
  CANVAS_RENDERER: true,
  FEATURE_SOUND: true,
  WEBGL_DEBUG: false,
  PLUGIN_CAMERA3D: false,
  PLUGIN_FBINSTANT: false,
};
const FLAG = new RegExp(`typeof (${Object.keys(FLAGS).join("|")})\\b`, "g");

/** Full-screen effects and their shaders, which the renderer names but no board asks for. */
const UNUSED =
  /\/(renderNodes\/filters\/Filter(?!Mask)|filters\/(?!Mask|Controller|index))\w+\.js$/;
const UNUSED_MODULE = `module.exports = function () {
  throw new Error("This effect is left out of the engine build: see sourcesPlugin.ts");
};`;

/** A file of its own: phones keep it when a release changes only the games. */
const ENGINE_CHUNK = { name: "engine", test: /node_modules[\\/]phaser[\\/]/ };

const sources = {
  name: "engine-sources",
  load(id: string) {
    return isSource(id) && UNUSED.test(posix(id)) ? UNUSED_MODULE : null;
  },
  transform(code: string, id: string) {
    if (!isSource(id) || !code.includes("typeof ")) return null;
    return { code: code.replace(FLAG, (_, flag: string) => String(FLAGS[flag])), map: null };
  },
};

/** Lets `engine.ts` import the engine module by module, in the build and in development. */
export function engineSources(): Plugin {
  return {
    ...sources,
    config: () => ({
      resolve: { alias: { "phaser/src": SOURCES } },
      optimizeDeps: { include: importedParts(), rolldownOptions: { plugins: [sources] } },
      build: { rolldownOptions: { output: { codeSplitting: { groups: [ENGINE_CHUNK] } } } },
    }),
  };
}

/** Named ahead, so that the development server never stops to bundle a part it has just met. */
function importedParts(): string[] {
  const code = readFileSync(ENGINE_MODULE, "utf8");
  return [...code.matchAll(/"(phaser\/src\/[^"]+)"/g)].map((match) => match[1]!);
}

function isSource(id: string): boolean {
  return posix(id).startsWith(posix(SOURCES));
}

function posix(path: string): string {
  return path.replaceAll("\\", "/");
}
