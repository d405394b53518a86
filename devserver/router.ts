/** Finds the entry for a name such as `GET /friends/AB12CD` or `private-match.7`. */
export interface Router<Target> {
  find(name: string): { target: Target; params: Record<string, string> } | null;
  has(pattern: string): boolean;
}

/** `:word` in a pattern matches one segment. Patterns without such segments are tried first. */
export function createRouter<Target>(
  tables: readonly (Record<string, Target> | undefined)[],
): Router<Target> {
  const rows = new Map<string, { target: Target; form: RegExp }>();
  for (const [pattern, target] of tables.flatMap((table) => Object.entries(table ?? {}))) {
    // The key holds method and path together, so groups may share a path under different methods,
    // but not the same pair.
    if (rows.has(pattern)) throw new Error(`Two route groups answer ${pattern}`);
    rows.set(pattern, { target, form: formOf(pattern) });
  }
  const variable = [...rows.entries()].filter(([pattern]) => pattern.includes(":"));
  return {
    has: (pattern) => rows.has(pattern),
    find(name) {
      const exact = rows.get(name);
      // A name with a colon could equal a pattern's own text, which would give a hit without
      // params; such names go through the forms below.
      if (exact && !name.includes(":")) return { target: exact.target, params: {} };
      for (const [, { target, form }] of variable) {
        const match = form.exec(name);
        if (match) return { target, params: decoded(match.groups ?? {}) };
      }
      return null;
    },
  };
}

function formOf(pattern: string): RegExp {
  // Escaping comes first, so that the groups added next keep their syntax: `GET
  // /avatars/:name.jpg` becomes `^GET /avatars/(?<name>[^/.]+)\.jpg$`. A dot ends a segment just
  // as a slash does.
  const escaped = pattern.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
  return new RegExp(`^${escaped.replace(/:(\w+)/g, "(?<$1>[^/.]+)")}$`);
}

function decoded(groups: Record<string, string>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(groups).map(([name, text]) => {
      try {
        return [name, decodeURIComponent(text)];
      } catch {
        // Malformed escapes such as `%zz` make `decodeURIComponent` throw; the raw text is kept.
        return [name, text];
      }
    }),
  );
}
