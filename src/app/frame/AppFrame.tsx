import { Fragment, type ReactNode } from "react";
import { latePart } from "@/core/late/latePart";
import { useSessionToken } from "@/core/session/useSession";
import { withTexts } from "@/i18n/texts";
import { useAppLocation } from "@/navigation/router";
import { RouteErrorBoundary } from "../boot/CrashBoundary";
import { AppHeader } from "./AppHeader";
import "./frame.css";
import { hasTabBar } from "../navigation/tabs";
import { TabBar } from "./TabBar";

const PartyFollower = latePart(
  withTexts(async () => (await import("./PartyFollower")).PartyFollower, "party"),
);
const PendingFollower = latePart(
  async () => (await import("@/social/pending/PendingFollower")).PendingFollower,
);
const PresenceHeartbeat = latePart(async () => (await import("./presence")).PresenceHeartbeat);

/** What stands around the screens; tables and matches have the whole page to themselves. */
export function AppFrame({ children }: { children: ReactNode }) {
  const { pathname } = useAppLocation();
  const token = useSessionToken();
  const signedIn = token !== null;
  const framed = hasTabBar(pathname);
  return (
    <div className="ds-shell" data-framed={framed} data-tabs={framed || undefined}>
      {framed && <AppHeader signedIn={signedIn} />}
      {signedIn && (
        <Fragment key={token}>
          <PresenceHeartbeat />
          <PendingFollower />
          <PartyFollower />
        </Fragment>
      )}
      <RouteErrorBoundary>{children}</RouteErrorBoundary>
      {framed && <TabBar />}
    </div>
  );
}
