import type { HtmlTagDescriptor, Plugin, Rolldown } from "vite";

const SITE_ORIGIN = /__SITE_ORIGIN__/g;
const STYLE_SHEET = /\s*<link rel="stylesheet"[^>]*>/g;

/** The module that the entry asks for at once; the page lets the browser fetch it beside the entry. */
const APPLICATION = "/src/app/App.tsx";

/** Fits the entry page to the build: its addresses, and the order in which its files come. */
export function entryPage(): Plugin {
  let env: Record<string, string> = {};
  return {
    name: "entry-page",
    configResolved(config) {
      env = config.env;
    },
    transformIndexHtml: {
      order: "post",
      handler(html, { bundle }) {
        const page = html.replace(SITE_ORIGIN, (env.VITE_SITE_ORIGIN ?? "").replace(/\/+$/, ""));
        return { html: styleLast(page), tags: [...preconnect(env), ...preloads(bundle)] };
      },
    },
  };
}

/** A style sheet in the head would hold back the boot screen, which does without. */
function styleLast(html: string): string {
  const sheets = html.match(STYLE_SHEET) ?? [];
  return html.replace(STYLE_SHEET, "").replace("</body>", () => `${sheets.join("")}\n  </body>`);
}

function preconnect({ VITE_API_ORIGIN: href }: Record<string, string>): HtmlTagDescriptor[] {
  if (!href) return [];
  const attrs = { rel: "preconnect", href, crossorigin: "anonymous" };
  return [{ tag: "link", attrs, injectTo: "head-prepend" }];
}

function preloads(bundle: Rolldown.OutputBundle | undefined): HtmlTagDescriptor[] {
  const chunks = Object.values(bundle ?? {}).filter((file) => file.type === "chunk");
  const named = (name: string) => chunks.find(({ fileName }) => fileName === name);
  const entry = chunks.find(({ isEntry }) => isEntry);
  const wanted = new Set<string>();
  const add = (chunk: Rolldown.OutputChunk | undefined) => {
    if (!chunk || chunk === entry || wanted.has(chunk.fileName)) return;
    wanted.add(chunk.fileName);
    for (const name of chunk.imports) add(named(name));
  };
  add(chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(APPLICATION))));
  // The entry's own imports are in the page already.
  for (const name of entry?.imports ?? []) wanted.delete(name);
  return [...wanted].map((name) => ({
    tag: "link",
    attrs: { rel: "modulepreload", crossorigin: "", href: `/${name}` },
    injectTo: "head",
  }));
}
