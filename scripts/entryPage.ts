import { type HtmlTagDescriptor, minifySync, type Plugin } from "vite";

const SITE_ORIGIN = /__SITE_ORIGIN__/g;
const STYLE_SHEET = /\s*<link rel="stylesheet"[^>]*>/g;

/** Adapts `index.html` to the build: site address and position of the style sheets. */
export function entryPage(): Plugin {
  let env: Record<string, string> = {};
  let isBuild = false;
  return {
    name: "entry-page",
    configResolved(config) {
      env = config.env;
      isBuild = config.command === "build";
    },
    transformIndexHtml: {
      order: "post",
      handler(source) {
        const page = source.replace(SITE_ORIGIN, (env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, ""));
        const html = styleLast(page);
        return { html: isBuild ? compact(html) : html, tags: preconnect(env) };
      },
    },
  };
}

/** A style sheet in the head would delay the boot screen, which doesn't need it. */
function styleLast(html: string): string {
  const sheets = html.match(STYLE_SHEET) ?? [];
  return html.replace(STYLE_SHEET, "").replace("</body>", () => `${sheets.join("")}\n  </body>`);
}

const COMMENT = /<!--.*?-->|(?<=<style>.*)\/\*.*?\*\/(?=.*<\/style>)/gs;
const SCRIPT = /(<script id="[\w-]+">)(.*?)(?=<\/script>)/gs;

/** Removes comments and whitespace, because every first visit waits for this page. */
function compact(html: string): string {
  return html
    .replace(COMMENT, "")
    .replace(SCRIPT, (_, tag: string, script: string) => tag + minifySync(tag, script).code)
    .replace(/\n\s+/g, "\n");
}

function preconnect({ VITE_API_ORIGIN: href }: Record<string, string>): HtmlTagDescriptor[] {
  if (!href) return [];
  const attrs = { rel: "preconnect", href, crossorigin: "anonymous" };
  return [{ tag: "link", attrs, injectTo: "head-prepend" }];
}
