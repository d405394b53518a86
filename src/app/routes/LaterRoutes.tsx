import type { ReactNode } from "react";
import { allLaterRoutes } from "./allLaterRoutes";
import NotFoundScreen from "./NotFoundScreen";
import { RouteScreens } from "./RouteSwitch";

/** The screens that few begin with. A first visit does without the list of all their files. */
export default function LaterRoutes({ loader }: { loader: ReactNode }) {
  return (
    <RouteScreens routes={allLaterRoutes} loader={loader}>
      <NotFoundScreen />
    </RouteScreens>
  );
}
