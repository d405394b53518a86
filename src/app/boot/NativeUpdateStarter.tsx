import { useEffect } from "react";
import { platformKind } from "@/core/native/nativeShell";

/** In the Android shell the application renews itself, and says that this build of it has started. */
export function NativeUpdateStarter() {
  useEffect(() => {
    if (platformKind() !== "android") return;
    void import("@/offline/native/nativeUpdates").then((updates) => updates.startNativeUpdates());
  }, []);
  return null;
}
