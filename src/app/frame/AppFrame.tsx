import { type ReactNode, Suspense } from "react";
import { useAppLocation } from "@/account/navigation/router";
import { latePart } from "@/core/latePart";
import { lazyWithPreload } from "@/core/lazyLoad";
import { useSessionToken } from "@/core/useSession";
import { withTexts } from "@/i18n/texts";
import { RouteErrorBoundary } from "../boot/CrashBoundary";
import { AppHeader } from "./AppHeader";
import "./frame.css";
import { hasTabBar, NAV_TABS } from "../navigation/tabs";
import { usePresenceHeartbeat } from "./presence";

const PartyFollower = latePart(
  withTexts(async () => (await import("./PartyFollower")).PartyFollower, "party"),
);
const TabBar = lazyWithPreload(() => import("./TabBar"));

/** One place in the bar is none: it appears with the second. */
const BAR_SHOWN = NAV_TABS.length > 1;

/** What stands around the screens; tables and matches have the whole page to themselves. */
export function AppFrame({ children }: { children: ReactNode }) {
  const { pathname } = useAppLocation();
  const token = useSessionToken();
  const signedIn = token !== null;
  const framed = hasTabBar(pathname);
  usePresenceHeartbeat(signedIn);
  return (
    <div className="ds-shell" data-framed={framed} data-tabs={(framed && BAR_SHOWN) || undefined}>
      {framed && <AppHeader signedIn={signedIn} />}
      {signedIn && <PartyFollower key={token} />}
      <RouteErrorBoundary>{children}</RouteErrorBoundary>
      {framed && BAR_SHOWN && (
        <Suspense>
          <TabBar />
        </Suspense>
      )}
    </div>
  );
}
