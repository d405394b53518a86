import { type ReactNode, startTransition, useEffect, useLayoutEffect, useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { applyUpdateOnNavigation, setUpdateRestoreTarget } from "@/core/update/updateState";
import {
  type AppLocation,
  addressOf,
  createMemoryHistory,
  type MemoryHistory,
} from "@/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/navigation/router";
import { keepPlace } from "./lastPlace";
import { screenTransitions } from "./screenTransition";

/** Comes once the first screen can be used, since nobody has left it by then. */
const ScreenFocus = latePart(
  async () => (await import("./ScreenFocus")).ScreenFocus,
  () => false,
  true,
);

interface AppRouterProps {
  initialRoute: string;
  children: ReactNode;
}

/** Holds the way through the screens and shows each next one with its movement. */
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

/** Where the page stands; it follows the history when the movement can start. */
function useShownLocation(history: MemoryHistory): AppLocation {
  const [shown, setShown] = useState(() => history.current().location);
  useLayoutEffect(() => {
    // A screen may have moved on while this one was being put on the page.
    let from = history.current().location;
    setShown(from);
    return history.subscribe(({ action, location }) => {
      const move = { action, from: addressOf(from), to: addressOf(location), key: location.key };
      from = location;
      // Movements may start late and out of turn: what counts is where the player is by then.
      const show = () => setShown(history.current().location);
      // A redirect shows nothing that could stay until the next screen is ready.
      const commit = action === "REPLACE" ? show : () => startTransition(show);
      screenTransitions.start({ ...move, commit });
    });
  }, [history]);
  return shown;
}

/** Stands last, so that it hears of a screen when all of it is on the page. */
function RouteCommitListener({ location }: { location: AppLocation }) {
  const { key } = location;
  useLayoutEffect(() => screenTransitions.screenShown(key), [key]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each location.
  useEffect(() => {
    const { target, restorable } = restoreTargetOf(location);
    keepPlace(target);
    applyUpdateOnNavigation(target, restorable);
  }, [key]);
  return null;
}

function restoreTargetOf(location: AppLocation) {
  return { target: addressOf(location), restorable: location.state === null };
}
