import type { ReactNode } from "react";
import { laterOfflineRoutes } from "./laterOfflineScreens";
import { laterRoutes } from "./laterScreens";
import NotFoundScreen from "./NotFoundScreen";
import { RouteScreens, type ScreenRoute } from "./RouteSwitch";

export const allLaterRoutes: readonly ScreenRoute[] = [...laterOfflineRoutes, ...laterRoutes];

/** The screens that few people begin with: a first visit does without their list. */
export default function LaterRoutes({ loader }: { loader: ReactNode }) {
  return (
    <RouteScreens routes={allLaterRoutes} loader={loader}>
      <NotFoundScreen />
    </RouteScreens>
  );
}
