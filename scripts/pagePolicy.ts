import { createHash } from "node:crypto";

/**
 * Headers that the host sends with every file. The rest of the policy is in the page's `<meta>`.
 */
export const HOST_HEADERS = {
  "Content-Security-Policy": "frame-ancestors 'none'",
  "Referrer-Policy": "strict-origin-when-cross-origin",
  "X-Content-Type-Options": "nosniff",
};

const INLINE = /<(script|style)\b([^>]*)>(.*?)<\/\1>/gs;
const CHARSET = /<meta charset[^>]*>/;

/**
 * Adds a content security policy to the page. It allows the site's own files, the platform's
 * server, and only those inline scripts and styles that the page contains now.
 */
export function withPolicy(page: string, env: Record<string, string | undefined>): string {
  const own = { script: ["'self'"], style: ["'self'"] };
  for (const [, tag, attributes, content] of page.matchAll(INLINE)) {
    if (/\ssrc=|ld\+json/.test(attributes!)) continue;
    const hash = createHash("sha256").update(content!).digest("base64");
    own[tag as "script" | "style"].push(`'sha256-${hash}'`);
  }
  const { api, live } = serversOf(env);
  const policy = {
    "default-src": ["'self'"],
    "script-src": own.script,
    "style-src": own.style,
    // The game engine loads pictures through blob and data URLs.
    "img-src": ["'self'", "data:", "blob:", ...api],
    "connect-src": ["'self'", ...api, ...live],
    "frame-src": ["'none'"],
    "object-src": ["'none'"],
    "base-uri": ["'none'"],
    "form-action": ["'none'"],
  };
  const content = Object.entries(policy)
    .map(([name, sources]) => `${name} ${sources.join(" ")}`)
    .join("; ");
  const meta = `<meta http-equiv="Content-Security-Policy" content="${content}" />`;
  return page.replace(CHARSET, (charset) => `${charset}\n    ${meta}`);
}

/** Servers on other origins than the page's. */
function serversOf({
  VITE_API_ORIGIN: api,
  VITE_REALTIME_HOST,
  VITE_REALTIME_SCHEME,
}: Record<string, string | undefined>) {
  const server = api ? new URL(api) : null;
  const host = VITE_REALTIME_HOST || server?.hostname;
  const scheme = VITE_REALTIME_SCHEME || server?.protocol || "https";
  return {
    api: server ? [server.origin] : [],
    live: host ? [`${scheme.startsWith("https") ? "wss" : "ws"}://${host}:*`] : [],
  };
}
