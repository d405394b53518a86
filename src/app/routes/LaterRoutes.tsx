import type { ReactNode } from "react";
import { laterOfflineRoutes } from "./laterOfflineScreens";
import { laterRoutes } from "./laterScreens";
import NotFoundScreen from "./NotFoundScreen";
import { RouteScreens, type ScreenRoute } from "./RouteSwitch";

export const allLaterRoutes: readonly ScreenRoute[] = [...laterOfflineRoutes, ...laterRoutes];

/** Screens that are rarely opened first. Their list isn't part of the first download. */
export default function LaterRoutes({ loader }: { loader: ReactNode }) {
  return (
    <RouteScreens routes={allLaterRoutes} loader={loader}>
      <NotFoundScreen />
    </RouteScreens>
  );
}
