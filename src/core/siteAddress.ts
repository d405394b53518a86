/**
 * Returns the address if it belongs to this site, else null. Parses it with `URL`, because browsers
 * treat `/\example.com` and `//example.com` as other sites.
 */
export function readSiteAddress(address: unknown): string | null {
  if (typeof address !== "string" || !address.startsWith("/")) return null;
  try {
    return new URL(address, location.origin).origin === location.origin ? address : null;
  } catch {
    return null;
  }
}
