import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { withTexts } from "@/i18n/texts";
import { Redirect } from "@/navigation/Redirect";
import { LateScreen } from "../boot/LateScreen";
import { RouteLoader } from "./RouteLoader";

export const DeviceLibrary = lazyWithPreload(
  withTexts(() => import("@/library/list/DeviceLibrary"), "library"),
);

/** The games on this device. Online, redirects to the full library, which includes them. */
export function SoloLibrary() {
  return useOffline() ? <OfflineLibrary /> : <Redirect to={paths.games} />;
}

/** Shown instead of screens that need the server. */
export function OfflineLibrary() {
  return (
    <LateScreen screen={DeviceLibrary} loader={<RouteLoader />}>
      <DeviceLibrary />
    </LateScreen>
  );
}
