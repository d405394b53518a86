/**
 * The address when it leads to this site, else null. Only the browser's own reading counts: it
 * takes `/\example.com` and `//example.com` for addresses of other sites.
 */
export function readSiteAddress(address: unknown): string | null {
  if (typeof address !== "string" || !address.startsWith("/")) return null;
  try {
    return new URL(address, location.origin).origin === location.origin ? address : null;
  } catch {
    return null;
  }
}
