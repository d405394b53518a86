import { type ReactNode, useMemo } from "react";
import { Redirect } from "@/navigation/Redirect";
import { RouteParamsContext, useAppLocation } from "@/navigation/router";
import { LateScreen, type Screen } from "../boot/LateScreen";
import { useScrollPlace } from "../navigation/scrollPlace";
import { findRoute } from "./findRoute";

/** A screen and the paths at which it stands. */
export interface ScreenRoute {
  /** `:name` stands for one segment, which the screen reads by `useRouteParams`. */
  pattern: string;
  screen?: Screen;
  /** Leads on to another path, which takes the place in the way back. */
  redirectTo?: string;
}

interface RouteSwitchProps {
  routes: readonly ScreenRoute[];
  /** Shown while a screen is being fetched. */
  loader: ReactNode;
  /** Shown at a path that no route has. */
  children?: ReactNode;
}

/** Shows the screen of the current path, scrolled to where it was left. */
export function RouteSwitch(props: RouteSwitchProps) {
  useScrollPlace(useAppLocation().pathname);
  return <RouteScreens {...props} />;
}

/** The same within another one. */
export function RouteScreens({ routes, loader, children }: RouteSwitchProps) {
  const { pathname } = useAppLocation();
  const found = useMemo(() => findRoute(routes, pathname), [routes, pathname]);
  if (!found) return children;
  const { pattern, screen: RouteScreen, redirectTo } = found.route;
  if (redirectTo) return <Redirect to={redirectTo} />;
  return (
    <RouteParamsContext value={found.params}>
      {/* A boundary of its own for each route: a press is answered before its screen is there. */}
      {RouteScreen && (
        <LateScreen key={pattern} screen={RouteScreen} loader={loader}>
          <RouteScreen />
        </LateScreen>
      )}
    </RouteParamsContext>
  );
}
