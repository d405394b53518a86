import { useEffect } from "react";
import { platformKind } from "@/core/native/nativeShell";
import { latePush } from "@/push/latePush";

/**
 * In the Android shell the application renews itself. It stands beside what the page is for, and with it
 * comes or fails: only a build that shows that says there that it has started.
 */
export function NativeUpdateStarter() {
  useEffect(() => {
    if (platformKind() !== "android") return;
    void import("@/offline/native/nativeUpdates").then((updates) => updates.startNativeUpdates());
    // A player who signed out without a network still gets messages here, until this has ended them.
    void latePush.fetch();
  }, []);
  return null;
}
