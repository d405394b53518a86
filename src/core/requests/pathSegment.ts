/** Matches nothing on the server, so an invalid id results in "not found". */
const NOWHERE = "_";

/**
 * Encodes an id as one segment of a request path. Ids can come from opened links, and must not send
 * a signed-in request to another path.
 */
export function pathSegment(id: string | number): string {
  const text = String(id);
  // Browsers resolve dot segments even if they are percent-encoded.
  if (text === "" || text === "." || text === "..") return NOWHERE;
  try {
    return encodeURIComponent(text);
  } catch {
    return NOWHERE; // an unpaired surrogate
  }
}
