/**
 * Turns the account names from the build's environment variables into links, once, when the module
 * loads. A name that is missing, empty or just an @ leaves its channel out, so the list can be
 * empty.
 */
export interface OfficialChannel {
  name: "instagram" | "telegram";
  /** Account name. */
  handle: string;
  href: string;
}

/** The product's own accounts on other sites. */
export const OFFICIAL_CHANNELS = readChannels({
  instagram: import.meta.env.VITE_INSTAGRAM,
  telegram: import.meta.env.VITE_TELEGRAM,
});

/**
 * The result has Instagram before Telegram, whatever the order of the keys in `handles`.
 */
export function readChannels(
  handles: Record<OfficialChannel["name"], string | undefined>,
): OfficialChannel[] {
  // Must stay inside the function: OFFICIAL_CHANNELS calls it while the module loads, when a
  // constant declared down here would not have its value yet.
  const hosts = { instagram: "www.instagram.com", telegram: "t.me" } as const;
  return (["instagram", "telegram"] as const).flatMap((name) => {
    const handle = handles[name]?.replace(/^@/, "");
    if (!handle) return [];
    return { name, handle, href: `https://${hosts[name]}/${encodeURIComponent(handle)}` };
  });
}
