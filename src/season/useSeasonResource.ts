import { useCallback, useMemo, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import type { Reader } from "@/core/reading";
import { getCached, peekCached, type SharedReadOptions } from "@/core/requests/readCache";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useStandingNews } from "./useStandingNews";

export interface SeasonResourceState<Body> extends ResourceState<Body> {
  /** There is no connection. What was read before stays in `data`. */
  offline: boolean;
}

/** A list that is read in its short form first. */
export interface ExpandableState<Body> extends SeasonResourceState<Body> {
  /** The long form is there. */
  expanded: boolean;
  expanding: boolean;
  expandFailed: boolean;
  /** Asks for the long form, also once more. */
  expand(): void;
}

/**
 * Something of the season that guests may read as well; nothing is read of a null path. `readBody` must
 * stay the same function.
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
  useStandingNews(resource.reload);
  // Others may have read what this screen itself does not ask for.
  const copy = enabled || offline || path === null ? null : peekCached(path);
  const answer = resource.data ?? copy;
  const data = useMemo(() => (answer === null ? null : readBody(answer)), [answer, readBody]);
  return { ...resource, data, offline };
}

/** The same for a list whose long form, once asked for, takes the place of the short one. */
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
    expanding: long.loading,
    expandFailed: long.failed && !expanded,
    expand: () => (isAsked ? long.reload() : setExpandedPath(path)),
  };
}
