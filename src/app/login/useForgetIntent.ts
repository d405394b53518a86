import { useEffect, useRef } from "react";
import { paths } from "@/catalog/paths";
import { useSessionToken } from "@/core/session/useSession";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { clearLoginIntent, hasLoginIntent } from "./keptIntent";
import { loginPlans } from "./lateLogin";

/** Removes the stored destination when it is reached or the sign-in is left. */
export function useForgetIntent(): void {
  const location = useAppLocation();
  const signedIn = useSessionToken() !== null;
  const address = addressOf(location);
  // A page that starts at another screen has left the sign-in, too.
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
