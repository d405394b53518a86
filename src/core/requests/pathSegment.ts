/** Names nothing on the server, so a refused id is simply not found. */
const NOWHERE = "_";

/**
 * One id as one segment of a request path. Ids arrive from opened links, so none may ever aim a
 * signed-in request at another path.
 */
export function pathSegment(id: string | number): string {
  const text = String(id);
  // Browsers resolve dot segments even when they are percent-encoded, so they are refused.
  if (text === "" || text === "." || text === "..") return NOWHERE;
  try {
    return encodeURIComponent(text);
  } catch {
    return NOWHERE; // half of a surrogate pair
  }
}
