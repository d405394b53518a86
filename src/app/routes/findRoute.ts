import { GAME_IDS } from "@/catalog/games";
import { matchPath } from "@/catalog/matchPath";
import type { RouteParams } from "@/navigation/router";

/**
 * Returns the matching route with the values of its `:name` segments. If several match, the one
 * with the fewest such segments wins.
 */
export function findRoute<Route extends { pattern: string }>(
  routes: readonly Route[],
  pathname: string,
): { route: Route; params: RouteParams } | null {
  let best: { route: Route; params: RouteParams } | null = null;
  for (const route of routes) {
    const params = matchPath(route.pattern, pathname);
    if (params && (!best || openSegments(params) < openSegments(best.params))) {
      best = { route, params };
    }
  }
  return best && { route: best.route, params: withKnownGame(best.params) };
}

const openSegments = (params: RouteParams) => Object.keys(params).length;

function withKnownGame({ gameId, ...params }: RouteParams): RouteParams {
  return gameId !== undefined && GAME_IDS.includes(gameId) ? { ...params, gameId } : params;
}
