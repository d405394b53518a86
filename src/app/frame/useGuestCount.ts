import { useEffect } from "react";
import { firstTouchReport, guestFunnel } from "@/account/acquisition/lateFunnel";
import { useOffline } from "@/core/connection/connectivityContext";
import { afterLoad } from "@/core/defer/whenIdle";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken } from "@/core/session/useSession";
import { playSteps } from "@/match/playSteps";

/** Counts the steps of guests until they have an account, and the games opened on this device. */
export function useGuestCount(): void {
  const token = useSessionToken();
  const signedIn = token !== null;
  const offline = useOffline();
  useEffect(
    () =>
      afterLoad(() =>
        guestFunnel.use(({ trackGuestEnter, markGuestHeldAccount }) =>
          signedIn ? markGuestHeldAccount() : trackGuestEnter(),
        ),
      ),
    [signedIn],
  );
  useEffect(countDevicePlay, []);
  useEffect(() => {
    if (offline) return;
    return afterLoad(() =>
      firstTouchReport.use(({ reportFirstTouch }) => void reportFirstTouch(token)),
    );
  }, [token, offline]);
}

function countDevicePlay(): () => void {
  /** The session when the table was requested; it can change before the table is shown. */
  let token: string | null = null;
  return playSteps.add(({ step, mode }) => {
    if (step === "loading") token = sessionToken.get();
    if (step !== "ready" || mode === "online") return;
    const askedBy = token;
    guestFunnel.use(({ reportDevicePlay }) => reportDevicePlay(mode, askedBy));
  });
}
