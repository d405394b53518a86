import { join } from "node:path";
import { tsImport } from "tsx/esm/api";
import type { Plugin } from "vite";

type Files = typeof import("./files");

/**
 * Serves the sounds that `sounds/games.ts` lists. All of them are made in a few seconds, so nothing
 * is kept on disk: the development server makes one when it is first asked for.
 */
export function soundsPlugin(): Plugin {
  let folder: string;
  let files: Promise<Files> | undefined;
  const listed = (): Promise<Files> => {
    files ??= tsImport("./files.ts", join(folder, "plugin.ts"));
    return files;
  };

  return {
    name: "sounds",
    configResolved(config) {
      folder = join(config.root, "sounds/");
    },
    generateBundle: {
      order: "pre",
      async handler() {
        const { soundFiles, soundBytes } = await listed();
        for (const file of soundFiles) {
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
