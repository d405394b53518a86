import { type ReactNode, startTransition, useEffect, useLayoutEffect, useState } from "react";
import { keepPlace } from "@/catalog/lastPlace";
import { withoutSearch } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { applyUpdateOnNavigation, setUpdateRestoreTarget } from "@/core/update/updateState";
import {
  type AppLocation,
  addressOf,
  createMemoryHistory,
  type MemoryHistory,
} from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { screenTransitions } from "./screenTransition";

/** Loaded after the first screen, because it is needed only from the first navigation on. */
const ScreenFocus = latePart(
  () => import("./ScreenFocus"),
  "ScreenFocus",
  () => false,
  true,
);

interface AppRouterProps {
  initialRoute: string;
  children: ReactNode;
}

/** Provides the history and the location of the application. */
export function AppRouter({ initialRoute, children }: AppRouterProps) {
  const [history] = useState(() => createMemoryHistory(initialRoute));
  const location = useShownLocation(history);

  useEffect(
    () => setUpdateRestoreTarget(() => restoreTargetOf(history.current().location)),
    [history],
  );

  return (
    <HistoryContext value={history}>
      <LocationContext value={location}>
        {children}
        <ScreenFocus location={location} action={history.current().action} />
        <RouteCommitListener location={location} />
      </LocationContext>
    </HistoryContext>
  );
}

/** Returns the location to render. It follows the history as soon as the animation can start. */
function useShownLocation(history: MemoryHistory): AppLocation {
  const [shown, setShown] = useState(() => history.current().location);
  useLayoutEffect(() => {
    // A redirect can have changed the location before this effect subscribed.
    let from = history.current().location;
    setShown(from);
    return history.subscribe(({ action, location }) => {
      const move = { action, from: addressOf(from), to: addressOf(location), key: location.key };
      from = location;
      // Animations can start late or in another order, so always show the current location.
      const show = () => setShown(history.current().location);
      // After a redirect, there is no finished screen to keep until the next one is ready.
      const commit = action === "REPLACE" ? show : () => startTransition(show);
      screenTransitions.start({ ...move, commit });
    });
  }, [history]);
  return shown;
}

/** Rendered last, so that its effects run when the whole screen is in the page. */
function RouteCommitListener({ location }: { location: AppLocation }) {
  const { key } = location;
  useLayoutEffect(() => screenTransitions.screenShown(key), [key]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once per location.
  useEffect(() => {
    const { target, restorable } = restoreTargetOf(location);
    keepPlace(target);
    // The complete address, even if it starts a search for opponents, as the player just opened it.
    applyUpdateOnNavigation(addressOf(location), restorable);
  }, [key]);
  return null;
}

function restoreTargetOf(location: AppLocation) {
  return { target: withoutSearch(addressOf(location)), restorable: location.state === null };
}
