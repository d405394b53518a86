import { type ComponentType, type ReactNode, Suspense, useEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import type { LazyScreen } from "@/core/defer/lazyLoad";
import { API_TRANSPORT_FAILED_EVENT, raise } from "@/core/events";
import { reportCrash } from "@/core/reportCrash";
import { createStore } from "@/core/store";
import { updates } from "@/core/update/updateState";
import { useStore } from "@/core/useStore";
import { reloadHome } from "../navigation/lastPlace";
import { ChunkCrashScreen } from "./CrashScreens";

/** One that comes with the application itself has nothing to fetch, and is never missing. */
export type Screen<Props = object> = ComponentType<Props> &
  Partial<Pick<LazyScreen<Props>, "preload" | "fetch" | "missing">>;

interface LateScreenProps {
  /** The screen that stands in here. */
  screen: Pick<Screen, "missing">;
  /** Shown while it is being fetched. */
  loader: ReactNode;
  /** It is the whole application: home is no way out. */
  isApp?: boolean;
  children: ReactNode;
}

const NEVER_MISSING = createStore(null);
/** Finding out that the connection has gone takes about so long, and then other screens stand here. */
const PATIENCE_MS = 4000;

/** The place of a screen. One that does not come says so there, and appears as soon as it can be had. */
export function LateScreen({ screen, loader, isApp = false, children }: LateScreenProps) {
  const missing = useStore<{ error: unknown } | null>(screen.missing ?? NEVER_MISSING);
  const isMissing = missing !== null;
  const error = missing?.error;
  const offline = useOffline();
  const [isGivenUp, setGivenUp] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each further attempt fails alike.
  useEffect(() => {
    if (!isMissing) return;
    reportCrash(error, { boundary: updates.restoreTarget().target });
    raise(API_TRANSPORT_FAILED_EVENT);
    const cancel = systemClock.after(PATIENCE_MS, () => setGivenUp(true));
    return () => {
      cancel();
      setGivenUp(false);
    };
  }, [isMissing]);
  if (isMissing && (offline || isGivenUp)) {
    return <ChunkCrashScreen onHome={isApp ? undefined : reloadHome} />;
  }
  return <Suspense fallback={loader}>{children}</Suspense>;
}
