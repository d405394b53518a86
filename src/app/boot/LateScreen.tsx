import { type ComponentType, type ReactNode, Suspense, useEffect, useState } from "react";
import { reloadHome } from "@/catalog/lastPlace";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import type { LazyScreen } from "@/core/defer/lazyLoad";
import { API_TRANSPORT_FAILED_EVENT, raise } from "@/core/events";
import { reportCrash } from "@/core/reportCrash";
import { createStore } from "@/core/store";
import { updates } from "@/core/update/updateState";
import { useStore } from "@/core/useStore";
import { ChunkCrashScreen } from "./CrashScreens";

/** Screens in the main bundle have no `preload` and are never missing. */
export type Screen<Props = object> = ComponentType<Props> &
  Partial<Pick<LazyScreen<Props>, "preload" | "fetch" | "missing">>;

interface LateScreenProps {
  screen: Pick<Screen, "missing">;
  /** Shown while loading. */
  loader: ReactNode;
  /** It is the whole application, so there is no home screen to return to. */
  isApp?: boolean;
  children: ReactNode;
}

const NEVER_MISSING = createStore(null);
/** Detecting a lost connection takes about this long, and then other screens are shown. */
const PATIENCE_MS = 4000;

/** Renders a lazy screen. If it can't be loaded, shows an error until it can. */
export function LateScreen({ screen, loader, isApp = false, children }: LateScreenProps) {
  const missing = useStore<{ error: unknown } | null>(screen.missing ?? NEVER_MISSING);
  const isMissing = missing !== null;
  const error = missing?.error;
  const offline = useOffline();
  const [isGivenUp, setGivenUp] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports only the first of several errors.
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
