import { existsSync } from "node:fs";
import { readdir, readFile, writeFile } from "node:fs/promises";
import { extname, join, normalize } from "node:path";
import { promisify } from "node:util";
import { brotliCompress } from "node:zlib";
import type { Plugin } from "vite";

const compress = promisify(brotliCompress);

/** Files that get smaller, and what browsers must be told of them. */
const TYPES: Record<string, string> = {
  ".css": "text/css",
  ".html": "text/html",
  ".js": "text/javascript",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".webmanifest": "application/manifest+json",
};

/**
 * Writes a compressed copy beside each file of the build, `app.js.br` beside `app.js`, which servers
 * hand out in its place. So does the preview server.
 */
export function brotliFiles(): Plugin {
  let root: string;
  return {
    name: "brotli-files",
    configResolved(config) {
      root = join(config.root, config.build.outDir);
    },
    writeBundle: {
      // What other plugins write is compressed too.
      order: "post",
      sequential: true,
      async handler({ dir = root }) {
        const names = await readdir(dir, { recursive: true });
        await Promise.all(
          names
            .filter((name) => extname(name) in TYPES)
            .map(async (name) => {
              const file = join(dir, name);
              await writeFile(`${file}.br`, await compress(await readFile(file)));
            }),
        );
      },
    },
    configurePreviewServer({ middlewares, config }) {
      middlewares.use(async (request, response, next) => {
        const { pathname } = new URL(request.url ?? "/", "http://preview");
        const name = normalize(pathname === "/" ? "/index.html" : decodeURI(pathname));
        const type = TYPES[extname(name)];
        const file = `${join(root, name)}.br`;
        const accepted = /\bbr\b/.test(request.headers["accept-encoding"] ?? "");
        if (!type || !accepted || !existsSync(file)) return next();
        response.setHeaders(new Headers(config.preview.headers as HeadersInit));
        response.setHeader("Content-Type", `${type}; charset=utf-8`);
        response.setHeader("Content-Encoding", "br");
        response.setHeader("Vary", "Accept-Encoding");
        response.setHeader("Cache-Control", "no-cache");
        response.end(await readFile(file));
      });
    },
  };
}
