import { join } from "node:path";
import { tsImport } from "tsx/esm/api";
import type { Plugin } from "vite";

type Files = typeof import("./files");

const COMMON = "virtual:common-sounds";

/** For other plugins: `config.plugins.find(({ name }) => name === "sounds").api`. */
export interface SoundsApi {
  /** Addresses of the sounds that all games share, by file name. Empty in development. */
  common(): Promise<Map<string, string>>;
}

/**
 * Serves the sounds that `sounds/games.ts` lists. Rendering all of them takes a few seconds, so
 * nothing is cached on disk; the development server renders each at its first request.
 */
export function soundsPlugin(): Plugin<SoundsApi> {
  let folder: string;
  let building = false;
  let files: Promise<Files> | undefined;
  const listed = (): Promise<Files> => {
    files ??= tsImport("./files.ts", join(folder, "plugin.ts"));
    return files;
  };

  async function common(): Promise<Map<string, string>> {
    const sounds = building ? await (await listed()).commonSounds() : [];
    return new Map([...sounds].map(([file, { address }]) => [file, address]));
  }

  return {
    name: "sounds",
    api: { common },
    configResolved(config) {
      folder = join(config.root, "sounds/");
      building = config.command === "build";
    },
    resolveId: { filter: { id: /^virtual:common-sounds$/ }, handler: () => `\0${COMMON}` },
    load: {
      filter: { id: /^\0virtual:common-sounds$/ },
      handler: async () => `export default ${JSON.stringify(Object.fromEntries(await common()))}`,
    },
    generateBundle: {
      order: "pre",
      async handler() {
        const { soundFiles, soundBytes, commonSounds } = await listed();
        for (const file of [...soundFiles, ...(await commonSounds()).values()]) {
          const source = await soundBytes(file);
          this.emitFile({ type: "asset", fileName: file.address.slice(1), source });
        }
      },
    },
    configureServer(server) {
      server.watcher.on("all", (_event, file) => {
        if (file.startsWith(folder)) files = undefined;
      });
      server.middlewares.use(async (request, response, next) => {
        const address = (request.url ?? "").replace(/[?#].*/, "");
        if (!/^\/game-assets\/.*\.(wav|mp3)$/.test(address)) return next();
        try {
          const { soundFiles, soundBytes } = await listed();
          const file = soundFiles.find((sound) => sound.address === address);
          if (!file) return next();
          const bytes = await soundBytes(file);
          response.setHeader("Content-Type", address.endsWith("mp3") ? "audio/mpeg" : "audio/wav");
          response.setHeader("Cache-Control", "no-cache");
          response.setHeader("Content-Length", bytes.length);
          response.end(bytes);
        } catch (error) {
          next(error);
        }
      });
    },
  };
}
