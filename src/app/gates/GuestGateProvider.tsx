/*
 * Asks guests to sign in before an account screen and then takes them to where they wanted to go.
 * The gate in the context stores the request and opens the sheet; the sheet answers through close
 * or goOn. The destination is also saved as login intent, which close clears whether or not the
 * sign-in succeeded.
 */
import { type ReactNode, Suspense, useMemo, useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { accessClassOf } from "@/catalog/accessClass";
import { paths } from "@/catalog/paths";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { sessionToken } from "@/core/session/sessionToken";
import { withTexts } from "@/i18n/texts";
import {
  type GuestGate,
  GuestGateContext,
  GuestGateOpenContext,
  type SignInRequest,
} from "@/navigation/guestGate";
import { addressOf, splitAddress } from "@/navigation/memoryHistory";
import { useAppHistory } from "@/navigation/router";
import { countGate } from "../login/countGate";
import { clearLoginIntent } from "../login/keptIntent";
import { loginPlans } from "../login/lateLogin";

export const GuestGateSheet = lazyWithPreload(
  withTexts(() => import("./GuestGateSheet"), "auth", "match"),
);

interface OpenGate extends SignInRequest {
  destination: string;
}

/** Provides the function that asks guests to sign in and then continues. */
export function GuestGateProvider({ children }: { children: ReactNode }) {
  const history = useAppHistory();
  const [gateRequest, setGateRequest] = useState<OpenGate | null>(null);
  // Kept apart from gateRequest, so the sheet stays mounted with its texts when it closes.
  const [open, setOpen] = useState(false);

  // Stays the same object until history changes, so opening the sheet doesn't rerender components
  // that just use the gate.
  const gate = useMemo<GuestGate>(
    () => ({
      stops: (address) =>
        sessionToken.get() === null && accessClassOf(splitAddress(address).pathname) === "account",
      open(address, request = {}) {
        loginPlans.use(({ sanitizeDestination, saveLoginIntent }) => {
          const destination = sanitizeDestination(address) ?? paths.home;
          // loginPlans may arrive late, and the player may have signed in meanwhile; no sheet is
          // needed then.
          if (sessionToken.get() !== null) return history.push(destination);
          saveLoginIntent(destination);
          countGate(request.reason ?? "generic");
          setGateRequest({ ...request, destination });
          setOpen(true);
        });
      },
    }),
    [history],
  );

  function close(): void {
    clearLoginIntent();
    setOpen(false);
  }

  function goOn({ destination, openChat, reason = "generic" }: OpenGate): void {
    close();
    lateJourney.use((journey) => journey.resume(reason));
    const there = destination === addressOf(history.current().location);
    const state = openChat && { openChat };
    // If the player is already there, a push would add a duplicate entry. With openChat
    // "alliance", replace sets the state { openChat: "alliance" } on the current entry, where
    // useChatDrawer finds it; without openChat nothing changes.
    if (!there) history.push(destination, state);
    else if (state) history.replace(destination, state);
  }

  return (
    <GuestGateContext value={gate}>
      <GuestGateOpenContext value={open}>
        {children}
        {gateRequest && (
          <Suspense>
            <GuestGateSheet
              open={open}
              reason={gateRequest.reason ?? "generic"}
              destination={gateRequest.destination}
              onClose={close}
              onAuthenticated={() => goOn(gateRequest)}
            />
          </Suspense>
        )}
      </GuestGateOpenContext>
    </GuestGateContext>
  );
}
