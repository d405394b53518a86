import { useCallback, useMemo, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import type { Reader } from "@/core/reading";
import { getCached, peekCached, type SharedReadOptions } from "@/core/requests/readCache";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useStandingRefresh } from "./useStandingRefresh";

export interface SeasonResourceState<Body> extends ResourceState<Body> {
  /** True while there is no connection. `data` keeps the last response. */
  offline: boolean;
}

/** A list whose first response is short. */
export interface ExpandableState<Body> extends SeasonResourceState<Body> {
  /** True once the long list has loaded. */
  expanded: boolean;
  expanding: boolean;
  expandFailed: boolean;
  /** Loads the long list, or tries again. */
  expand(): void;
}

/**
 * Reads season data, also for guests. Reads nothing if `path` is null. `readBody` must be the same
 * function in every render.
 */
export function useSeasonResource<Body>(
  path: string | null,
  readBody: Reader<Body>,
  enabled = true,
): SeasonResourceState<Body> {
  const offline = useOffline();
  const read = useCallback((options: SharedReadOptions) => getCached(path ?? "", options), [path]);
  const resource = useResource(read, {
    owner: useSessionToken(),
    forGuests: true,
    skip: !enabled || offline || path === null,
    failOnRefreshError: true,
    cachePath: path ?? undefined,
  });
  useStandingRefresh(resource.reload);
  // While this read is disabled, use the response that another screen has cached.
  const copy = enabled || offline || path === null ? null : peekCached(path);
  const answer = resource.data ?? copy;
  const data = useMemo(() => (answer === null ? null : readBody(answer)), [answer, readBody]);
  return { ...resource, data, offline };
}

/**
 * Like `useSeasonResource`, for lists that can be expanded. The short list stays visible until the
 * long one has loaded.
 */
export function useExpandableSeasonResource<Body>(
  path: string | null,
  readBody: Reader<Body>,
  enabled = true,
): ExpandableState<Body> {
  const [expandedPath, setExpandedPath] = useState<string | null>(null);
  const isAsked = path !== null && expandedPath === path;
  const short = useSeasonResource(path, readBody, enabled && !isAsked);
  const long = useSeasonResource(isAsked ? `${path}?expanded=1` : null, readBody, enabled);
  const expanded = long.data !== null;
  return {
    ...(expanded || (isAsked && short.data === null) ? long : short),
    expanded,
    expanding: !expanded && (long.loading || long.refreshing),
    expandFailed: long.failed && !expanded,
    expand: () => (isAsked ? long.reload() : setExpandedPath(path)),
  };
}
