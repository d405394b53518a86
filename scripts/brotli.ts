import { readdir, readFile, writeFile } from "node:fs/promises";
import { extname, join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress } from "node:zlib";
import type { Plugin } from "vite";

const compress = promisify(brotliCompress);

/** Other files are compressed already. */
const TYPES = [".css", ".html", ".js", ".json", ".svg", ".webmanifest"];

/**
 * Writes a compressed copy beside each file of the build (`app.js.br` beside `app.js`), which web
 * servers send in its place.
 */
export function brotliFiles(): Plugin {
  let root: string;
  return {
    name: "brotli-files",
    configResolved(config) {
      root = join(config.root, config.build.outDir);
    },
    writeBundle: {
      // Runs last, so that files of other plugins are compressed too.
      order: "post",
      sequential: true,
      async handler({ dir = root }) {
        const names = await readdir(dir, { recursive: true });
        await Promise.all(
          names
            .filter((name) => TYPES.includes(extname(name)))
            .map(async (name) => {
              const file = join(dir, name);
              await writeFile(`${file}.br`, await compress(await readFile(file)));
            }),
        );
      },
    },
  };
}
