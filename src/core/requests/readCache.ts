import { systemClock } from "../clock";
import { API_WROTE_EVENT, listenTo } from "../events";
import { sessionToken } from "../session/sessionToken";
import { isChatLikePath, isLiveListPath, readsChangedBy } from "./invalidation";
import { type ApiResult, apiRequest } from "./request";

/** How old an answer most readers still take for fresh. */
export const CACHE_FRESH_MS = 30_000;

/** So long a request under way counts as one of this moment. */
const MOMENT_MS = 1000;

export interface ReadOptions {
  auth?: boolean;
}

export interface SharedReadOptions extends ReadOptions {
  /** An answer no older than this will do. */
  freshMs?: number;
  /** It was asked before: a request under way may hang on a line that is gone. */
  again?: boolean;
}

/** Answers of GET requests, kept for the current session. */
export interface ReadCache {
  /** The stored answer when it is young enough; else a request, shared by everyone who asks. */
  getCached<T = unknown>(path: string, options?: SharedReadOptions): Promise<ApiResult<T>>;
  /** Always a new request; its answer becomes the stored one. */
  getFresh<T = unknown>(path: string, options?: ReadOptions): Promise<ApiResult<T>>;
  /** The stored data, or null when there is none so young. */
  peekCached<T = unknown>(path: string, maxAgeMs?: number): T | null;
  /** When the stored data came, or null. */
  cachedAt(path: string): number | null;
  putCached(path: string, data: unknown): void;
  /** Changes stored data in place, without making it any younger. */
  patchCached<T>(path: string, change: (data: T) => T): void;
  /** Forgets reads; those under way still answer their readers but are not kept. */
  invalidateCached(target: string | ((path: string) => boolean)): void;
}

const cache = createReadCache({
  request: apiRequest,
  token: sessionToken,
  now: systemClock.now,
});

export const {
  getCached,
  getFresh,
  peekCached,
  cachedAt,
  putCached,
  patchCached,
  invalidateCached,
} = cache;

export const invalidateLiveLists = () => invalidateCached(isLiveListPath);
export const invalidateChatLike = () => invalidateCached(isChatLikePath);

listenTo(globalThis.window, API_WROTE_EVENT, (event) => {
  const written = (event as CustomEvent<unknown>).detail;
  if (typeof written === "string") forgetChangedBy(written);
});

/** Forgets what a write has changed, or may have: when its answer got lost, nobody can tell. */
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
  // Both belong to one session and are emptied with it, so the path alone is the key.
  const kept = new Map<string, Stored>();
  const inFlight = new Map<string, InFlight>();
  let owner = world.token.get();
  /** Numbers every request and every direct store: an older answer never replaces a newer one. */
  let counter = 0;

  world.token.subscribe(forgetAll);

  function forgetAll(): void {
    owner = world.token.get();
    kept.clear();
    inFlight.clear();
  }

  /** Others may hear of a new session first and ask before this cache has heard. */
  function stored(): Map<string, Stored> {
    if (owner !== world.token.get()) forgetAll();
    return kept;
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
      const underWay = inFlight.get(path);
      const isShared = underWay && !(again && world.now() - underWay.begunAt > MOMENT_MS);
      return isShared ? underWay.promise : start(path, { auth });
    },
    getFresh: (path, options = {}) => start(path, options),
    peekCached(path, maxAgeMs = Number.POSITIVE_INFINITY) {
      const copy = stored().get(path);
      return copy && world.now() - copy.at <= maxAgeMs ? (copy.data as never) : null;
    },
    cachedAt: (path) => stored().get(path)?.at ?? null,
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
      for (const reads of [inFlight, kept]) {
        for (const path of reads.keys()) if (affected(path)) reads.delete(path);
      }
    },
  };
}
