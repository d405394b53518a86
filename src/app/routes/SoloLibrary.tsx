import { Suspense } from "react";
import { Redirect } from "@/account/navigation/Redirect";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connectivityContext";
import { lazyWithPreload } from "@/core/lazyLoad";
import { RouteLoader } from "./RouteLoader";

export const DeviceLibrary = lazyWithPreload(() => import("@/catalog/library/DeviceLibrary"));

/** The games of this device; online, the whole library shows them too. */
export function SoloLibrary() {
  return useOffline() ? <OfflineLibrary /> : <Redirect to={paths.games} />;
}

/** Stands in for the screens that need the server. */
export function OfflineLibrary() {
  return (
    <Suspense fallback={<RouteLoader />}>
      <DeviceLibrary />
    </Suspense>
  );
}
