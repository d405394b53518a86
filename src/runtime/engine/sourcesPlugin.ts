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

/** What the engine's core names but no board asks for. */
const UNUSED = anyOf(
  // Full-screen effects, and what draws them.
  "renderNodes/filters/Filter(?!Mask)",
  "filters/(?!Mask|Controller|index)",
  // Objects that are never on a board: lamps, meshes, ropes, map layers, textures painted anew.
  "renderNodes/(BatchHandler(PointLight|Strip)|DynamicTextureHandler)",
  "renderNodes/submitter/Submitter(MeshToQuad|TilemapGPULayer)",
  "shaders/(PointLight|TilemapGPULayer)-",
  "components/PathFollower",
  "textures/DynamicTexture",
  // Picture formats that we do not draw in.
  "textures/parsers/(AtlasXML|KTX|PCT|PVR|UnityYAML)",
  "snapshot/(WebGL|Canvas)Snapshot",
  // Mathematics of three dimensions.
  "math/(Euler|Hash|Matrix3|Quaternion|RotateVec3|Vector4)",
);
const UNUSED_MODULE = `module.exports = function () {
  throw new Error("This part is left out of the engine build: see sourcesPlugin.ts");
};`;

/** Only for browsers without Web Audio, which the application does not run on. */
const OLD_AUDIO = anyOf("sound/html5/HTML5Audio");
const OLD_AUDIO_MODULE = "module.exports = require('../noaudio/NoAudioSoundManager');";

/** By this the engine measures a font; its own has letters of which one costs a font file of its own. */
const MEASURED = /"\|M[^q]+qgy"|'\|M[^q]+qgy'/;
const OUR_LETTERS = "'|M\u00c9qgy'";

/** The browser asks the graphics chip about each format of compressed pictures and waits. We have none. */
const ASKED_FORMATS = "this.compression = this.getCompressedTextures();";
const NO_FORMATS = "this.compression = {};";

/** To find out whether a finger is still on the board, the browser would lay out the page at each of its moves. */
const HIT_TEST = "document.elementFromPoint(changedTouch.clientX, changedTouch.clientY)";
const BOX_TEST =
  "this.scaleManager.canvasBounds.contains(changedTouch.pageX, changedTouch.pageY) && this.canvas";

/** Phones keep this file when a release changes only the games. */
const ENGINE_CHUNK = {
  name: "engine",
  test: /(node_modules[\\/]phaser|src[\\/]runtime[\\/]engine)[\\/]/,
  priority: 4,
};

const sources = {
  name: "engine-sources",
  load(id: string) {
    if (!isSource(id)) return null;
    if (OLD_AUDIO.test(posix(id))) return OLD_AUDIO_MODULE;
    return UNUSED.test(posix(id)) ? UNUSED_MODULE : null;
  },
  transform(code: string, id: string) {
    if (!isSource(id)) return null;
    const ours = code
      .replace(FLAG, (_, flag: string) => String(FLAGS[flag]))
      .replace(MEASURED, OUR_LETTERS)
      .replaceAll(ASKED_FORMATS, NO_FORMATS)
      .replace(HIT_TEST, BOX_TEST);
    return ours === code ? null : { code: ours, map: null };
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

/** The development server bundles these when it starts, or it would reload the page for each. */
function importedParts(): string[] {
  const code = readFileSync(ENGINE_MODULE, "utf8");
  return [...code.matchAll(/"(phaser\/src\/[^"]+)"/g)].map((match) => match[1]!);
}

/** Matches modules whose path goes on like one of these. */
function anyOf(...paths: string[]): RegExp {
  return new RegExp(`/(${paths.join("|")})\\w*\\.js$`);
}

function isSource(id: string): boolean {
  return posix(id).startsWith(posix(SOURCES));
}

function posix(path: string): string {
  return path.replaceAll("\\", "/");
}
