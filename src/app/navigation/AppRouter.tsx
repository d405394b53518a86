import { type ReactNode, startTransition, useEffect, useLayoutEffect, useState } from "react";
import {
  addressOf,
  createMemoryHistory,
  type MemoryHistory,
  type Navigation,
} from "@/account/navigation/memoryHistory";
import { HistoryContext, LocationContext } from "@/account/navigation/router";
import { applyUpdateOnNavigation, setUpdateRestoreTarget } from "@/core/updateState";
import { NavigationActionContext } from "./navigationAction";
import { screenTransitions } from "./screenTransition";

interface AppRouterProps {
  initialRoute: string;
  children: ReactNode;
}

/** Holds the way through the screens and shows each next one with its movement. */
export function AppRouter({ initialRoute, children }: AppRouterProps) {
  const [history] = useState(() => createMemoryHistory(initialRoute));
  const { action, location } = useShownNavigation(history);

  useEffect(() => setUpdateRestoreTarget(() => restoreTargetOf(history.current())), [history]);

  return (
    <HistoryContext value={history}>
      <LocationContext value={location}>
        <NavigationActionContext value={action}>{children}</NavigationActionContext>
        <RouteCommitListener navigation={{ action, location }} />
      </LocationContext>
    </HistoryContext>
  );
}

/** The navigation that the page shows; it follows the history when the movement can start. */
function useShownNavigation(history: MemoryHistory): Navigation {
  const [shown, setShown] = useState(history.current);
  useLayoutEffect(() => {
    let from = addressOf(history.current().location);
    // A screen may have moved on while this one was being put on the page.
    setShown(history.current());
    return history.subscribe(({ action, location }) => {
      const to = addressOf(location);
      // Movements may start late and out of turn: what counts is where the player is by then.
      const commit = () => startTransition(() => setShown(history.current()));
      screenTransitions.start({ action, from, to, key: location.key, commit });
      from = to;
    });
  }, [history]);
  return shown;
}

/** Stands last, so that it hears of a screen when all of it is on the page. */
function RouteCommitListener({ navigation }: { navigation: Navigation }) {
  const { key } = navigation.location;
  useLayoutEffect(() => screenTransitions.screenShown(key), [key]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each location.
  useEffect(() => {
    const { target, restorable } = restoreTargetOf(navigation);
    applyUpdateOnNavigation(target, restorable);
  }, [key]);
  return null;
}

function restoreTargetOf({ location }: Navigation) {
  return { target: addressOf(location), restorable: location.state === null };
}
