import { type ReactNode, useMemo } from "react";
import { Redirect } from "@/navigation/Redirect";
import { RouteParamsContext, useAppLocation } from "@/navigation/router";
import { LateScreen, type Screen } from "../boot/LateScreen";
import { useScrollPlace } from "../navigation/scrollPlace";
import { findRoute } from "./findRoute";

export interface ScreenRoute {
  /** `:name` matches one segment; the screen reads it with `useRouteParams`. */
  pattern: string;
  screen?: Screen;
  /** Redirects to this path and replaces the history entry. */
  redirectTo?: string;
}

interface RouteSwitchProps {
  routes: readonly ScreenRoute[];
  /** Shown while a screen is loading. */
  loader: ReactNode;
  /** Shown if no route matches. */
  children?: ReactNode;
}

/** Renders the screen of the current path and restores its scroll position. */
export function RouteSwitch(props: RouteSwitchProps) {
  useScrollPlace(useAppLocation().pathname);
  return <RouteScreens {...props} />;
}

/** The same for routes inside another `RouteSwitch`, which already restores the scroll position. */
export function RouteScreens({ routes, loader, children }: RouteSwitchProps) {
  const { pathname } = useAppLocation();
  const found = useMemo(() => findRoute(routes, pathname), [routes, pathname]);
  if (!found) return children;
  const { pattern, screen: RouteScreen, redirectTo } = found.route;
  if (redirectTo) return <Redirect to={redirectTo} />;
  return (
    <RouteParamsContext value={found.params}>
      {/* A separate boundary per route, so that the loader appears immediately. */}
      {RouteScreen && (
        <LateScreen key={pattern} screen={RouteScreen} loader={loader}>
          <RouteScreen />
        </LateScreen>
      )}
    </RouteParamsContext>
  );
}
