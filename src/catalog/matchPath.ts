/**
 * Returns the parameters of a path for a pattern such as `/g/:gameId`, or null if it doesn't match.
 */
export function matchPath(pattern: string, pathname: string): Record<string, string> | null {
  const wanted = segmentsOf(pattern);
  const given = segmentsOf(pathname);
  if (wanted.length !== given.length) return null;
  const params: Record<string, string> = {};
  for (const [index, name] of wanted.entries()) {
    const value = decoded(given[index] as string);
    if (value === null) return null;
    if (name.startsWith(":")) params[name.slice(1)] = value;
    else if (name !== value) return null;
  }
  return params;
}

function segmentsOf(path: string): string[] {
  return path.split("/").filter(Boolean);
}

function decoded(segment: string): string | null {
  try {
    return decodeURIComponent(segment);
  } catch {
    return null;
  }
}
