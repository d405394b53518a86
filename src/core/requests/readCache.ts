import { systemClock } from "../clock";
import { API_WROTE_EVENT, listenTo } from "../events";
import { sessionToken } from "../session/sessionToken";
import { isChatLikePath, isLiveListPath, readsChangedBy } from "./invalidation";
import { type ApiResult, apiRequest } from "./request";

export const CACHE_FRESH_MS = 30_000;

/** With `again`, a running request is still shared if it is younger than this. */
const SHAREABLE_MS = 1000;

export interface ReadOptions {
  auth?: boolean;
}

export interface SharedReadOptions extends ReadOptions {
  /** Accepts a cached response up to this age. The default is none. */
  freshMs?: number;
  /**
   * For a repeated read: doesn't wait for an older running request, which may hang on a lost
   * connection.
   */
  again?: boolean;
}

/** Caches the responses of GET requests for the current session. */
export interface ReadCache {
  /**
   * Returns the cached response if it is fresh enough. Otherwise sends a request, or shares a
   * running one.
   */
  getCached<T = unknown>(path: string, options?: SharedReadOptions): Promise<ApiResult<T>>;
  /** Always sends a request, and caches its response. */
  getFresh<T = unknown>(path: string, options?: ReadOptions): Promise<ApiResult<T>>;
  /** Returns null if there is no cached data of that age. */
  peekCached<T = unknown>(path: string, maxAgeMs?: number): T | null;
  putCached(path: string, data: unknown): void;
  /** Changes cached data without changing its age. */
  patchCached<T>(path: string, change: (data: T) => T): void;
  /** Drops cached data. Running requests still return their response, but it isn't cached. */
  invalidateCached(target: string | ((path: string) => boolean)): void;
}

const cache = createReadCache({
  request: apiRequest,
  token: sessionToken,
  now: systemClock.now,
});

export const { getCached, getFresh, peekCached, putCached, patchCached, invalidateCached } = cache;

export const invalidateLiveLists = () => invalidateCached(isLiveListPath);
export const invalidateChatLike = () => invalidateCached(isChatLikePath);

listenTo(globalThis.window, API_WROTE_EVENT, (event) => {
  const written = (event as CustomEvent<unknown>).detail;
  if (typeof written === "string") forgetChangedBy(written);
});

/** Also to be called after a write without a response, because the server may have applied it. */
export function forgetChangedBy(written: string): void {
  for (const affected of readsChangedBy(written)) invalidateCached(affected);
}

interface Stored {
  data: unknown;
  at: number;
  request: number;
}

interface InFlight {
  promise: Promise<ApiResult<never>>;
  request: number;
  begunAt: number;
}

export function createReadCache(world: {
  request: (path: string, options: ReadOptions) => Promise<ApiResult>;
  token: { get(): string | null; subscribe(listener: () => void): unknown };
  now: () => number;
}): ReadCache {
  // Both are cleared when the session changes, so the path alone is the key.
  const cached = new Map<string, Stored>();
  const inFlight = new Map<string, InFlight>();
  let owner = world.token.get();
  /** Numbers requests and direct writes, so that an older response never replaces a newer one. */
  let counter = 0;

  world.token.subscribe(forgetAll);

  function forgetAll(): void {
    owner = world.token.get();
    cached.clear();
    inFlight.clear();
  }

  /** Other listeners may hear of a new session first, and read before this cache was cleared. */
  function stored(): Map<string, Stored> {
    if (owner !== world.token.get()) forgetAll();
    return cached;
  }

  function start<T>(path: string, { auth }: ReadOptions): Promise<ApiResult<T>> {
    stored();
    counter += 1;
    const request = counter;
    const isCurrent = () => inFlight.get(path)?.request === request;

    async function read(): Promise<ApiResult> {
      try {
        const result = await world.request(path, auth === undefined ? {} : { auth });
        const copies = stored();
        if (result.ok && isCurrent() && (copies.get(path)?.request ?? 0) < request) {
          copies.set(path, { data: result.data, at: world.now(), request });
        }
        return result;
      } finally {
        if (isCurrent()) inFlight.delete(path);
      }
    }

    const promise = read() as Promise<ApiResult<never>>;
    inFlight.set(path, { promise, request, begunAt: world.now() });
    return promise;
  }

  return {
    getCached(path, { freshMs = 0, again = false, auth } = {}) {
      const copy = stored().get(path);
      if (copy && freshMs > 0 && !isChatLikePath(path) && world.now() - copy.at <= freshMs) {
        return Promise.resolve({ status: 200, ok: true, data: copy.data as never });
      }
      const running = inFlight.get(path);
      const isShared = running && !(again && world.now() - running.begunAt > SHAREABLE_MS);
      return isShared ? running.promise : start(path, { auth });
    },
    getFresh: (path, options = {}) => start(path, options),
    peekCached(path, maxAgeMs = Number.POSITIVE_INFINITY) {
      const copy = stored().get(path);
      return copy && world.now() - copy.at <= maxAgeMs ? (copy.data as never) : null;
    },
    putCached(path, data) {
      counter += 1;
      stored().set(path, { data, at: world.now(), request: counter });
    },
    patchCached(path, change) {
      const copy = stored().get(path);
      if (copy) copy.data = change(copy.data as never);
    },
    invalidateCached(target) {
      const affected = typeof target === "string" ? (path: string) => path === target : target;
      for (const reads of [inFlight, cached]) {
        for (const path of reads.keys()) if (affected(path)) reads.delete(path);
      }
    },
  };
}
