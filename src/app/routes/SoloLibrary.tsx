import { Redirect } from "@/account/navigation/Redirect";
import DeviceLibrary from "@/catalog/library/DeviceLibrary";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connectivityContext";

/** The games of this device; online, the whole library shows them too. */
export function SoloLibrary() {
  return useOffline() ? <DeviceLibrary /> : <Redirect to={paths.games} />;
}
