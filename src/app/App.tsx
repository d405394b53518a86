/*
 * Builds the component tree of the application and decides which screens are mounted. The router
 * and the connection provider are outermost, because `AppBody` reads the location and the
 * connection. `AppBody` adds the shared providers and mounts the background parts that fit the
 * connection and the session. `Screens` then chooses between games on this device and the online
 * screens, which `OnlineScreens` wraps in their gates.
 */
import { Fragment, useEffect, useState } from "react";
import { SettingsProvider } from "@/account/settings/SettingsProvider";
import { isDevicePath } from "@/catalog/accessClass";
import { GamesProvider } from "@/catalog/online/GamesProvider";
import { paths } from "@/catalog/paths";
import { ConnectivityProvider } from "@/core/connection/ConnectivityProvider";
import { useOffline } from "@/core/connection/connectivityContext";
import { latePart } from "@/core/defer/latePart";
import { afterLoad } from "@/core/defer/whenIdle";
import { useSessionToken, useTokenRegistered } from "@/core/session/useSession";
import { withTexts } from "@/i18n/texts";
import { useAppLocation } from "@/navigation/router";
import { keepGuestSaves } from "@/progress/guestSaves";
import { ToastProvider } from "@/ui/toasts/ToastProvider";
import { RouteErrorBoundary } from "./boot/CrashBoundary";
import { LateScreen } from "./boot/LateScreen";
import { useGuestCount } from "./frame/useGuestCount";
import { useJourney } from "./frame/useJourney";
import { AccountGate } from "./gates/AccountGate";
import { GuestGateProvider } from "./gates/GuestGateProvider";
import { MaintenanceGate } from "./gates/MaintenanceGate";
import { OfflineGate } from "./gates/OfflineGate";
import { UpdateRequiredLock } from "./gates/UpdateRequiredLock";
import { LoginScreen } from "./login/lateLogin";
import { useForgetIntent } from "./login/useForgetIntent";
import { AppRouter } from "./navigation/AppRouter";
import { BackButton } from "./navigation/BackButton";
import { KeptScreen } from "./navigation/KeptScreen";
import { opensOffline } from "./navigation/opensOffline";
import { findRoute } from "./routes/findRoute";
import { deviceRoutes } from "./routes/firstOfflineScreens";
import { MainRoutes } from "./routes/MainRoutes";
import { RouteLoader } from "./routes/RouteLoader";
import { RouteSwitch } from "./routes/RouteSwitch";
import { OfflineLibrary } from "./routes/SoloLibrary";
import { TableLoader } from "./routes/TableLoader";

const GameProgressSync = latePart(
  withTexts(() => import("@/progress/sync/GameProgressSync"), "solo"),
  "GameProgressSync",
);

const PendingFollower = latePart(
  () => import("@/social/pending/PendingFollower"),
  "PendingFollower",
);

const PartyFollower = latePart(
  withTexts(() => import("./frame/PartyFollower"), "party"),
  "PartyFollower",
);

const PushFollower = latePart(() => import("./push/PushFollower"), "PushFollower");

/**
 * The module isn't even requested until `afterLoad` calls back, so it doesn't compete with the
 * first screen. `afterLoad` serves as the promise's executor and gets `resolve` as its callback.
 */
const PresencePulse = latePart(async () => {
  await new Promise<void>(afterLoad);
  return import("./frame/presence");
}, "PresencePulse");

export default function App({ initialRoute }: { initialRoute: string }) {
  return (
    <AppRouter initialRoute={initialRoute}>
      <ConnectivityProvider>
        <AppBody />
      </ConnectivityProvider>
    </AppRouter>
  );
}

/**
 * Separate from `App`, because its hooks need the router and the connection provider above them.
 */
function AppBody() {
  const offline = useOffline();
  const { pathname } = useAppLocation();
  const token = useSessionToken();
  const registered = useTokenRegistered(token);
  useForgetIntent();
  // The empty list makes this run on mount and not after later renders.
  useEffect(keepGuestSaves, []);
  useGuestCount();
  useJourney();
  // The three parts in the fragment need a connection and a registered token. Its key is the
  // token, so a change of account mounts them anew and no state passes from one account to the
  // next. `PushFollower` needs just a token. `PresencePulse` stays mounted while offline and is
  // switched off by its property.
  return (
    <SettingsProvider deviceOnly={offline || isDevicePath(pathname)}>
      <ToastProvider>
        <GuestGateProvider>
          <BackButton />
          <PresencePulse enabled={!offline} />
          <Screens />
          {token && <PushFollower />}
          {!offline && registered && token && (
            // Also mounted during games on this device, when the account's screens are suspended.
            <Fragment key={token}>
              <GameProgressSync token={token} />
              <PendingFollower />
              <PartyFollower />
            </Fragment>
          )}
        </GuestGateProvider>
      </ToastProvider>
    </SettingsProvider>
  );
}

/** A game on this device replaces the page. Online screens keep their state in the background. */
function Screens() {
  const { pathname } = useAppLocation();
  // Device routes are looked up first. Any path without one belongs to the online screens.
  const onDevice = findRoute(deviceRoutes, pathname) !== null;
  // False if the application opens directly in a game on this device. The online screens, with
  // their gates and providers, then aren't mounted until the player first goes to one.
  const [wasOnline, setWasOnline] = useState(!onDevice);
  // Set during rendering, so React repeats the render at once and no empty page appears. It never
  // returns to false. Opening a game, then the home page, then the game again leaves the online
  // screens mounted but inactive.
  if (!onDevice && !wasOnline) setWasOnline(true);
  return (
    <>
      {wasOnline && (
        <KeptScreen active={!onDevice}>
          <OnlineScreens />
        </KeptScreen>
      )}
      {onDevice && (
        <RouteErrorBoundary>
          <RouteSwitch routes={deviceRoutes} loader={<TableLoader />} />
        </RouteErrorBoundary>
      )}
    </>
  );
}

function OnlineScreens() {
  const { pathname } = useAppLocation();
  // Only the exact login path counts. It decides both the offline content and whether
  // `AccountGate` is used.
  const signingIn = pathname === paths.login;
  // The login screen stands outside `AccountGate`, so that gate can't hold it back, but it remains
  // below the offline, update and maintenance gates. `GamesProvider` encloses both branches and
  // therefore stays mounted when the player moves between login and the other screens.
  return (
    <OfflineGate
      open={opensOffline(pathname)}
      offlineContent={signingIn ? undefined : <OfflineLibrary />}
    >
      <UpdateRequiredLock>
        <MaintenanceGate>
          <GamesProvider>
            {signingIn ? (
              <RouteErrorBoundary>
                <LateScreen screen={LoginScreen} loader={<RouteLoader />}>
                  <LoginScreen />
                </LateScreen>
              </RouteErrorBoundary>
            ) : (
              <AccountGate>
                <MainRoutes />
              </AccountGate>
            )}
          </GamesProvider>
        </MaintenanceGate>
      </UpdateRequiredLock>
    </OfflineGate>
  );
}
