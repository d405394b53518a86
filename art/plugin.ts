import { readFile } from "node:fs/promises";
import { join } from "node:path";
import type { Plugin } from "vite";
import { foldAddresses } from "./addressBook.ts";
import { createRenderClient, type RenderClient } from "./render/renderClient.ts";

const ADDRESS_BOOK = "/art/addressBook.ts";
export const PICTURES_MODULE = "virtual:pictures/";
const MIME: Record<string, string> = {
  webp: "image/webp",
  png: "image/png",
  jpg: "image/jpeg",
  svg: "image/svg+xml",
  ico: "image/x-icon",
};

/** For other plugins: `config.plugins.find(({ name }) => name === "art").api`. */
export interface ArtApi {
  /** The same record as `virtual:pictures/<wanted>`: name → address. */
  pictures(wanted: string): Promise<Map<string, string>>;
}

/**
 * Serves the drawings of `art/drawings` as pictures. The development server renders a picture at
 * its first request; a build renders all of them. Code imports addresses from
 * `virtual:pictures/<family>`, a record from a picture's name to its address. To keep a screen
 * small, it can import only names with certain prefixes: `virtual:pictures/kit/nav+mode/bot`.
 */
export function artPlugin(): Plugin<ArtApi> {
  let renderer: RenderClient;
  let building = false;
  let addresses: Promise<Set<string>> | undefined;
  const served = () => {
    addresses ??= renderer.list().then(({ pictures }) => new Set(pictures.map((p) => p.address)));
    return addresses;
  };

  async function pictures(wanted: string): Promise<Map<string, string>> {
    const [family, ...path] = wanted.split("/");
    const beginnings = path.join("/").split("+");
    const found = (await renderer.list()).pictures
      .filter((picture) => picture.family === family)
      .filter(({ name }) => beginnings.some((beginning) => name.startsWith(beginning)));
    return new Map(found.map(({ name, address }) => [name, address]));
  }

  return {
    name: "art",
    api: { pictures },
    configResolved(config) {
      renderer = createRenderClient(config.root);
      building = config.command === "build";
    },
    resolveId: {
      filter: { id: /^virtual:pictures\// },
      handler: (id) => `\0${id}`,
    },
    load: {
      filter: { id: /^\0virtual:pictures\// },
      async handler(id) {
        for (const fault of (await renderer.list()).faults) this.warn(fault);
        // Other sizes and languages, marked with @, are left out: code derives their address from
        // that of the main picture.
        const entries = [...(await pictures(id.slice(PICTURES_MODULE.length + 1)))].filter(
          ([name]) => !name.includes("@"),
        );
        return `import { unfoldAddresses } from ${JSON.stringify(ADDRESS_BOOK)};
          export default unfoldAddresses(${JSON.stringify(foldAddresses(entries))});`;
      },
    },
    generateBundle: {
      order: "pre",
      async handler() {
        const { pictures, faults } = await renderer.list();
        if (faults.length) this.error(`Drawings with faults:\n${faults.join("\n")}`);
        await Promise.all(
          pictures.map(async ({ address }) => {
            const source = await readFile(await renderer.file(address));
            this.emitFile({ type: "asset", fileName: address.slice(1), source });
          }),
        );
      },
    },
    closeBundle() {
      if (building) renderer.stop();
    },
    configureServer(server) {
      const drawings = join(server.config.root, "art/");
      server.watcher.on("all", (_event, file) => {
        if (!file.startsWith(drawings)) return;
        renderer.stop();
        addresses = undefined;
        for (const [id, module] of server.moduleGraph.idToModuleMap) {
          if (id.startsWith(`\0${PICTURES_MODULE}`)) server.moduleGraph.invalidateModule(module);
        }
      });
      server.middlewares.use(async (request, response, next) => {
        const address = decodeURI((request.url ?? "").replace(/[?#].*/, ""));
        const mime = MIME[address.slice(address.lastIndexOf(".") + 1)];
        if (!mime) return next();
        try {
          if (!(await served()).has(address)) return next();
          const picture = await readFile(await renderer.file(address));
          response.setHeader("Content-Type", mime);
          response.setHeader("Cache-Control", "no-cache");
          response.end(picture);
        } catch (error) {
          next(error);
        }
      });
    },
  };
}
