/*
 * Emits the crawler files as assets of a production build. The site origin is stored when the
 * configuration is resolved and read again when the bundle is generated, so the hooks depend on
 * that order. Page paths come from the application's own route table, and `crawlerTexts` turns
 * both into a record of file names and texts without touching the build.
 */
import { tsImport } from "tsx/esm/api";
import type { Plugin } from "vite";

/** The blog is a separate site on the same origin. */
const BLOG_MAP = "/blog/sitemap.xml";
const PAGES_MAP = "/sitemap-pages.xml";

/**
 * Writes `robots.txt` and the sitemaps. Sitemaps need absolute addresses, so without a site origin
 * there are none.
 */
export function crawlerFiles(): Plugin {
  let origin = "";
  return {
    name: "crawler-files",
    apply: "build",
    configResolved({ env }) {
      // The paths of the maps begin with a slash, so an origin that kept its own would give
      // `//sitemap.xml`.
      origin = (env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, "");
    },
    async generateBundle() {
      // Resolved relative to this script, not to the folder where the build starts.
      const { DOCUMENT_ROUTES } = await tsImport("../src/catalog/paths.ts", import.meta.url);
      const { terms, privacy, contact, accountHelp } = DOCUMENT_ROUTES;
      const pages = ["/", terms, privacy, contact, accountHelp];
      for (const [fileName, source] of Object.entries(crawlerTexts(origin, pages))) {
        this.emitFile({ type: "asset", fileName, source });
      }
    },
  };
}

export function crawlerTexts(origin: string, paths: readonly string[]): Record<string, string> {
  const everybody = "User-agent: *\nAllow: /\n";
  if (!origin) return { "robots.txt": everybody };
  const maps = ["/sitemap.xml", BLOG_MAP].map((path) => `Sitemap: ${origin}${path}\n`).join("");
  return {
    "robots.txt": `${everybody}\n${maps}`,
    "sitemap.xml": listOf("sitemapindex", "sitemap", [PAGES_MAP, BLOG_MAP]),
    "sitemap-pages.xml": listOf("urlset", "url", paths),
  };

  function listOf(list: string, entry: string, entries: readonly string[]): string {
    // Paths go in unescaped, so they must already be valid XML text.
    const lines = entries.map((path) => `  <${entry}><loc>${origin}${path}</loc></${entry}>\n`);
    return `<?xml version="1.0" encoding="UTF-8"?>
<${list} xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">\n${lines.join("")}</${list}>\n`;
  }
}
