import { useEffect } from "react";
import { platformKind } from "@/core/native/nativeShell";
import { latePush } from "@/push/latePush";

/**
 * Starts updates in the Android application. Must be rendered next to the page's content, because a
 * build counts as working only if its content can be shown.
 */
export function NativeUpdateStarter() {
  useEffect(() => {
    if (platformKind() !== "android") return;
    void import("@/offline/native/nativeUpdates").then((updates) => updates.startNativeUpdates());
    // Also completes a sign-out that was made offline, which stops push messages on this device.
    void latePush.fetch();
  }, []);
  return null;
}
