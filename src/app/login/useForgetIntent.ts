import { useEffect, useRef } from "react";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { clearLoginIntent, hasLoginIntent } from "./keptIntent";
import { loginPlans } from "./lateLogin";

/** Drops the remembered destination once it is reached, or when the visitor leaves the sign-in screen. */
export function useForgetIntent(): void {
  const location = useAppLocation();
  const signedIn = useSessionToken() !== null;
  const address = addressOf(location);
  // A page that begins at another screen has left sign-in too: nobody is waiting to go on.
  const last = useRef<string>(paths.login);
  useEffect(() => {
    const leftSignIn = last.current === paths.login && location.pathname !== paths.login;
    last.current = location.pathname;
    if (!hasLoginIntent()) return;
    if (leftSignIn) clearLoginIntent();
    else if (signedIn) {
      loginPlans.use(({ readLoginIntent }) => {
        if (readLoginIntent() === address) clearLoginIntent();
      });
    }
  }, [location.pathname, address, signedIn]);
}
