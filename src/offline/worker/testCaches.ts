/** A fake of the browser's `CacheStorage` with the parts that the service worker uses. */
export function memoryCaches(): CacheStorage {
  const caches = new Map<string, Map<string, Response>>();
  // Creates the cache on first use, as the browser does. Handles opened under the same name share
  // one map, so they see each other's entries.
  const open = (name: string) => {
    const entries = caches.get(name) ?? new Map<string, Response>();
    caches.set(name, entries);
    return {
      put: async (address: string, response: Response) => {
        entries.set(address, response);
      },
      keys: async () => [...entries.keys()].map((url) => ({ url })),
      delete: async ({ url }: { url: string }) => entries.delete(url),
    };
  };
  return {
    open: async (name: string) => open(name),
    keys: async () => [...caches.keys()],
    has: async (name: string) => caches.has(name),
    delete: async (name: string) => caches.delete(name),
    // Returns a clone, because a body can be read only once and the entry must survive several
    // lookups. A missing cache isn't created here.
    match: async (address: string, { cacheName }: MultiCacheQueryOptions) =>
      caches.get(cacheName!)?.get(address)?.clone(),
  } as unknown as CacheStorage;
}
