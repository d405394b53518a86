import { mkdir, readFile, writeFile } from "node:fs/promises";
import { dirname, join } from "node:path";
import { createServer, minifySync, type Plugin, type ResolvedConfig } from "vite";
import { neededStyles } from "./neededStyles.ts";
import { withPolicy } from "./pagePolicy.ts";
import { PUBLIC_PAGES } from "./siteHost.ts";

const DOCUMENTS = "src/site/PublicPage.tsx";
const LANDING = "src/site/landing/LandingPage.tsx";

interface StaticPage {
  title: string;
  path: string;
  description: string;
  markup: string;
}

interface Rendered {
  /** By the names of their files. */
  documents: [string, StaticPage][];
  landing: StaticPage & { script: string };
  /** Addresses of the product's own accounts elsewhere. */
  accounts: string[];
}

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
        const files = JSON.parse(await readFile(join(dir, ".vite/manifest.json"), "utf8"));
        const origin = (config.env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, "");
        const { documents, landing, accounts } = await render(config);
        const entry = withAccounts(await readFile(join(dir, "index.html"), "utf8"), accounts);
        const pages = documents.map(([name, page]) => {
          return [name, fill(entry, page, origin, styleSheets(files, DOCUMENTS))] as const;
        });
        const styles = await Promise.all(
          styleSheets(files, LANDING).map((file) => readFile(join(dir, file), "utf8")),
        );
        const home = withLanding(entry, landing, origin, styles.join(""));
        await writeFile(join(dir, "index.html"), entry.replace(GRAPH, ""));
        for (const [name, html] of [...pages, [PUBLIC_PAGES["/"]!, home] as const]) {
          const file = join(dir, name);
          await mkdir(dirname(file), { recursive: true });
          await writeFile(file, withPolicy(html, config.env));
        }
      },
    },
  };
}

/** The pages' own components draw them, as the application does later. */
async function render({ root, mode, configFile }: ResolvedConfig): Promise<Rendered> {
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
    const site = await loader.ssrLoadModule("/src/site/staticPage.tsx");
    const { documentRouteOf } = await loader.ssrLoadModule("/src/catalog/paths.ts");
    const documents = Object.entries(PUBLIC_PAGES).flatMap(([path, file]) => {
      const name = documentRouteOf(path);
      return name ? [site.staticPage(name).then((page: StaticPage) => [file, page])] : [];
    });
    const { OFFICIAL_CHANNELS } = await loader.ssrLoadModule("/src/ui/contact/channelAddresses.ts");
    return {
      documents: await Promise.all(documents),
      landing: await site.staticLanding(),
      accounts: OFFICIAL_CHANNELS.map(({ href }: { href: string }) => href),
    };
  } finally {
    await loader.close();
  }
}

/** The style sheets of a page, those that it shares with the application first. */
function styleSheets(files: BuiltFiles, page: string): string[] {
  const wanted = new Set([page]);
  for (const key of wanted) for (const other of files[key]?.imports ?? []) wanted.add(other);
  return [...wanted].reverse().flatMap((key) => files[key]?.css ?? []);
}

/** Search engines hear which accounts elsewhere belong to the site that they list. */
function withAccounts(entry: string, accounts: string[]): string {
  if (accounts.length === 0) return entry;
  const list = escapedDollars(JSON.stringify(accounts));
  return changed(entry, [[/"logo": "[^"]*"/, `$&, "sameAs": ${list}`]]);
}

/** What the site is, for search engines: players' own screens are nothing to search for. */
const GRAPH = /<script type="application\/ld\+json">.*?<\/script>\s*/s;

const ROOT_END = /<\/div>(?=\s*(?:<link[^>]*>\s*)*<\/body>)/;
const ROOT = /(<div id="root">).*(<\/div>\s*(?:<link[^>]*>\s*)*<\/body>)/s;

export function fill(entry: string, page: StaticPage, origin: string, sheets: string[]): string {
  const links = sheets.map((file) => `<link rel="stylesheet" crossorigin href="/${file}">`);
  return changed(entry, [
    ...aboutPage(page, origin),
    // Nothing of it may be drawn unstyled.
    [/<\/head>/, `${links.join("\n    ")}\n  </head>`],
    [ROOT, `$1${escapedDollars(page.markup)}</div>\n  </body>`],
  ]);
}

/**
 * The entry page with the landing page behind `#root`, in `#landing`: for the address `/`, where visitors
 * begin. It carries the styles that it needs, and is drawn before any other file is there. Where the launch
 * script sets `data-skip-landing`, the boot screen shows in its place.
 */
export function withLanding(
  entry: string,
  page: Rendered["landing"],
  origin: string,
  styles: string,
): string {
  const chosen = "[data-skip-landing] #landing,html:not([data-skip-landing]) .boot{display:none}";
  const markup = `<div id="landing">${page.markup}</div>`;
  const needed = neededStyles(styles, markup);
  const head = `<style>${needed}${chosen}</style>
    <script>${minifySync("landing.js", page.script).code.trim()}</script>
  </head>`;
  return changed(entry, [
    ...aboutPage(page, origin),
    [/<\/head>/, escapedDollars(head)],
    // Without scripts nobody gets past the page: they need no launch picture.
    [/<noscript>.*?<\/noscript>\s*/s, ""],
    [ROOT_END, `$&\n    ${escapedDollars(markup)}`],
  ]);
}

type Change = [place: RegExp, text: string];

function aboutPage(page: StaticPage, origin: string): Change[] {
  const title = escaped(page.title);
  const description = escaped(page.description);
  const address = origin + page.path;
  return [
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
  ];
}

function changed(entry: string, changes: Change[]): string {
  return changes.reduce((html, [place, text]) => {
    if (!place.test(html)) throw new Error(`The entry page has no place for ${place}`);
    return html.replace(place, text);
  }, entry);
}

const escapedDollars = (text: string) => text.replaceAll("$", "$$$$");
const escaped = (text: string) =>
  text.replaceAll("&", "&amp;").replaceAll('"', "&quot;").replaceAll("<", "&lt;");
