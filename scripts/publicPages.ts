import { mkdir, readFile, writeFile } from "node:fs/promises";
import { dirname, join } from "node:path";
import { createServer, type Plugin, type ResolvedConfig } from "vite";
import { withPolicy } from "./pagePolicy.ts";
import { PUBLIC_PAGES } from "./siteHost.ts";

const PAGE = "src/site/PublicPage.tsx";

type StaticPage = { title: string; path: string; description: string; markup: string };
type BuiltFiles = Record<string, { css?: string[]; imports?: string[] }>;

/**
 * Writes the documents as pages of their own, each with all that it says: they can be read without
 * scripts, and before these are there.
 */
export function publicPages(): Plugin {
  let config: ResolvedConfig;
  return {
    name: "public-pages",
    apply: "build",
    configResolved(resolved) {
      config = resolved;
    },
    writeBundle: {
      // The entry page must be ready.
      order: "post",
      sequential: true,
      async handler({ dir = config.build.outDir }) {
        const entry = await readFile(join(dir, "index.html"), "utf8");
        const files = JSON.parse(await readFile(join(dir, ".vite/manifest.json"), "utf8"));
        const origin = (config.env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, "");
        for (const [name, page] of await render(config)) {
          const file = join(dir, name);
          await mkdir(dirname(file), { recursive: true });
          const html = fill(entry, page, origin, styleSheets(files));
          await writeFile(file, withPolicy(html, config.env));
        }
      },
    },
  };
}

/** The pages' own components draw them, as the application does later. */
async function render({ root, mode, configFile }: ResolvedConfig): Promise<[string, StaticPage][]> {
  const loader = await createServer({
    root,
    mode,
    configFile,
    appType: "custom",
    logLevel: "error",
    cacheDir: "node_modules/.vite/pages",
    optimizeDeps: { noDiscovery: true },
    server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  });
  try {
    const { staticPage } = await loader.ssrLoadModule("/src/site/staticPage.tsx");
    const { documentRouteOf } = await loader.ssrLoadModule("/src/catalog/paths.ts");
    return await Promise.all(
      Object.entries(PUBLIC_PAGES).map(
        async ([path, file]) => [file, await staticPage(documentRouteOf(path))] as const,
      ) as Promise<[string, StaticPage]>[],
    );
  } finally {
    await loader.close();
  }
}

/** The style sheets of the pages, those that they share with the application first. */
function styleSheets(files: BuiltFiles): string[] {
  const wanted = new Set([PAGE]);
  for (const key of wanted) for (const other of files[key]?.imports ?? []) wanted.add(other);
  return [...wanted].reverse().flatMap((key) => files[key]?.css ?? []);
}

const ROOT = /(<div id="root">).*(<\/div>\s*(?:<link[^>]*>\s*)*<\/body>)/s;

export function fill(entry: string, page: StaticPage, origin: string, sheets: string[]): string {
  const title = escaped(page.title);
  const description = escaped(page.description);
  const address = origin + page.path;
  const links = sheets.map((file) => `<link rel="stylesheet" crossorigin href="/${file}">`);
  const changes: [RegExp, string][] = [
    [/<meta http-equiv="Content-Security-Policy"[^>]*>\s*/, ""],
    [
      /<title>.*?<\/title>/s,
      `<title>${title}</title>\n    <link rel="canonical" href="${address}">`,
    ],
    [/(<meta\s+name="description"\s+content=")[^"]*/, `$1${description}`],
    [/(<meta\s+property="og:title"\s+content=")[^"]*/, `$1${title}`],
    [/(<meta\s+property="og:description"\s+content=")[^"]*/, `$1${description}`],
    [/(<meta\s+property="og:url"\s+content=")[^"]*/, `$1${address}`],
    // A text must be zoomed by whoever wants to.
    [/ maximum-scale=1, user-scalable=no,/, ""],
    // Nothing of it may be drawn unstyled.
    [/<\/head>/, `${links.join("\n    ")}\n  </head>`],
    [ROOT, `$1${page.markup.replaceAll("$", "$$$$")}</div>\n  </body>`],
  ];
  return changes.reduce((html, [place, text]) => {
    if (!place.test(html)) throw new Error(`The entry page has no place for ${place}`);
    return html.replace(place, text);
  }, entry);
}

const escaped = (text: string) =>
  text.replaceAll("&", "&amp;").replaceAll('"', "&quot;").replaceAll("<", "&lt;");
