/** Where the platform's services are, as set when the application is built (`VITE_…`). */
export interface BuildSettings {
  /** Origin of the JSON API, without a final slash; empty: the page's own origin. */
  apiOrigin: string;
  /** Origin of the public website, which shared links and legal pages point to. */
  siteOrigin: string;
  /** Where people write who have no account. */
  supportEmail: string;
  /** Fourteen ASCII characters that request and answer bodies are scrambled with. */
  scrambleKey: string;
  realtime: { host: string; port: number; scheme: "http" | "https"; key: string };
}

/** Background threads and tests have no page; nothing there connects by its address. */
const NO_PAGE = "http://localhost";

export const buildSettings = readBuildSettings(
  import.meta.env,
  globalThis.location?.origin?.startsWith("http") ? globalThis.location.origin : NO_PAGE,
);

/** What is not set follows the API origin, and without one the page's own. */
export function readBuildSettings(
  env: Record<string, string | undefined>,
  pageOrigin: string,
): BuildSettings {
  const apiOrigin = withoutSlash(env.VITE_API_ORIGIN);
  const server = new URL(apiOrigin || pageOrigin);
  const scheme = (env.VITE_REALTIME_SCHEME || server.protocol).startsWith("https")
    ? "https"
    : "http";
  return {
    apiOrigin,
    siteOrigin: withoutSlash(env.VITE_SITE_ORIGIN) || pageOrigin,
    supportEmail: env.VITE_SUPPORT_EMAIL || "support@tarnivo.example",
    scrambleKey: env.VITE_SCRAMBLE_KEY || "lantern-jade-7",
    realtime: {
      host: env.VITE_REALTIME_HOST || server.hostname,
      port: Number(env.VITE_REALTIME_PORT || server.port) || (scheme === "https" ? 443 : 80),
      scheme,
      key: env.VITE_REALTIME_KEY || "5f0c1d7a94be3682d05b7ac41e98f36d20b7a5c9",
    },
  };
}

function withoutSlash(origin = ""): string {
  return origin.replace(/\/+$/, "");
}
