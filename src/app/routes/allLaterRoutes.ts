import { keptRoutes } from "./keptScreens";
import { laterRoutes } from "./laterScreens";
import type { ScreenRoute } from "./RouteSwitch";

/** The screens that few begin with. */
export const allLaterRoutes: readonly ScreenRoute[] = [...keptRoutes, ...laterRoutes];
