/** Addresses and keys of the platform's services, set at build time (`VITE_…`). */
export interface BuildSettings {
  /** Origin of the JSON API, without a trailing slash. Empty if it is the page's own origin. */
  apiOrigin: string;
  /** Origin of the public website, for shared links and legal pages. */
  siteOrigin: string;
  /** Shown to people without an account. */
  supportEmail: string;
  /** Fourteen ASCII characters. Request and response bodies are scrambled with them. */
  scrambleKey: string;
  realtime: { host: string; port: number; scheme: "http" | "https"; key: string };
}

/** Workers and tests may have no origin. They never connect to this address. */
const NO_PAGE = "http://localhost";

export const buildSettings = readBuildSettings(
  import.meta.env,
  globalThis.location?.origin?.startsWith("http") ? globalThis.location.origin : NO_PAGE,
);

/** Missing settings default to the API's origin, and without one to the page's own. */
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
