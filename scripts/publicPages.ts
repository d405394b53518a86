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
  /** Each page with the name of its file. */
  documents: [string, StaticPage][];
  landing: StaticPage & { script: string };
  /** Addresses of the product's own accounts on other sites. */
  accounts: string[];
}

type BuiltFiles = Record<string, { css?: string[]; imports?: string[] }>;

/**
 * Writes the landing page and the documents as complete static pages, which can be read without
 * scripts or before these have loaded.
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
      // Runs after `index.html` has been written.
      order: "post",
      sequential: true,
      async handler({ dir = config.build.outDir }) {
        const files = JSON.parse(await readFile(join(dir, ".vite/manifest.json"), "utf8"));
        const origin = (config.env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, "");
        const { documents, landing, accounts } = await render(config);
        const entry = withAccounts(await readFile(join(dir, "index.html"), "utf8"), accounts);
        const styles = await Promise.all(
          styleSheets(files, LANDING).map((file) => readFile(join(dir, file), "utf8")),
        );
        const home = withLanding(entry, landing, origin, styles.join(""));
        const sheets = styleSheets(files, DOCUMENTS);
        const pages = [
          ["index.html", await withInlineStyles(entry.replace(GRAPH, ""), dir)],
          [PUBLIC_PAGES["/"]!, await withInlineStyles(home, dir)],
          ...documents.map(([name, page]) => [name, fill(entry, page, origin, sheets)] as const),
        ] as const;
        for (const [name, html] of pages) {
          const file = join(dir, name);
          await mkdir(dirname(file), { recursive: true });
          await writeFile(file, withPolicy(html, config.env));
        }
      },
    },
  };
}

/** Renders the pages with the components that the application itself uses. */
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

/**
 * The style sheets of a page in the order of the cascade: those shared with the application first.
 */
function styleSheets(files: BuiltFiles, page: string): string[] {
  const wanted = new Set([page]);
  for (const key of wanted) for (const other of files[key]?.imports ?? []) wanted.add(other);
  return [...wanted].reverse().flatMap((key) => files[key]?.css ?? []);
}

/** Lists the accounts in the structured data for search engines. */
function withAccounts(entry: string, accounts: string[]): string {
  if (accounts.length === 0) return entry;
  const list = escapedDollars(JSON.stringify(accounts));
  return changed(entry, [[/"logo": "[^"]*"/, `$&, "sameAs": ${list}`]]);
}

/**
 * Structured data for search engines. `index.html` goes without, since it serves the players' own
 * screens.
 */
const GRAPH = /<script type="application\/ld\+json">.*?<\/script>\s*/s;

const ROOT_END = /<\/div>(?=\s*(?:<link[^>]*>\s*)*<\/body>)/;
const ROOT = /(<div id="root">).*(<\/div>\s*(?:<link[^>]*>\s*)*<\/body>)/s;

export function fill(entry: string, page: StaticPage, origin: string, sheets: string[]): string {
  const links = sheets.map((file) => `<link rel="stylesheet" crossorigin href="/${file}">`);
  return changed(entry, [
    ...aboutPage(page, origin),
    // In the head, so that the page is never painted unstyled.
    [/<\/head>/, `${links.join("\n    ")}\n  </head>`],
    [ROOT, `$1${escapedDollars(page.markup)}</div>\n  </body>`],
  ]);
}

/**
 * Adds the landing page as `#landing` after `#root`, for the address `/`. The styles that it needs
 * are inlined, so it is painted before any other file has loaded. When the launch script sets
 * `data-skip-landing`, the boot screen is shown in its place.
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
    // Without scripts, nobody gets past the landing page, so the launch picture isn't needed.
    [/<noscript>.*?<\/noscript>\s*/s, ""],
    [ROOT_END, `$&\n    ${escapedDollars(markup)}`],
  ]);
}

const STYLE_SHEET = /<link rel="stylesheet"[^>]* href="([^"]+)"[^>]*>/g;

/**
 * Inlines the style sheets, so that they arrive with the page and don't delay the first scripts on
 * slow connections. A disabled link stays, because without it the application would load the file
 * again.
 *
 * A script moves the inlined styles to the end of the head, where the application adds its own
 * sheets. A sheet added before existing ones makes browsers compute all styles again.
 */
async function withInlineStyles(page: string, dir: string): Promise<string> {
  let html = page;
  for (const [link, address] of page.matchAll(STYLE_SHEET)) {
    const styles = await readFile(join(dir, address!), "utf8");
    const moveToHead = "document.head.append(document.currentScript.previousSibling)";
    const disabledLink = link.replace("<link", "<link disabled");
    html = html.replace(
      link,
      () => `<style>${styles.trim()}</style><script>${moveToHead}</script>${disabledLink}`,
    );
  }
  return html;
}

type Change = [place: RegExp, text: string];

function aboutPage(page: StaticPage, origin: string): Change[] {
  const title = escaped(page.title);
  const description = escaped(page.description);
  const address = origin + page.path;
  return [
    [
      /<title>.*?<\/title>/s,
      `<title>${title}</title>\n    <link rel="canonical" href="${address}">`,
    ],
    [/(<meta\s+name="description"\s+content=")[^"]*/, `$1${description}`],
    [/(<meta\s+property="og:title"\s+content=")[^"]*/, `$1${title}`],
    [/(<meta\s+property="og:description"\s+content=")[^"]*/, `$1${description}`],
    [/(<meta\s+property="og:url"\s+content=")[^"]*/, `$1${address}`],
    // Text pages must allow zooming.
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
