import { Activity, Fragment, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { sessionToken } from "@/core/session/sessionToken";
import { useSessionToken, useTokenRegistered } from "@/core/session/useSession";
import { useGuestGateOpen } from "@/navigation/guestGate";
import { Redirect } from "@/navigation/Redirect";
import { useAppLocation } from "@/navigation/router";
import { LateScreen } from "../boot/LateScreen";
import { RouteLoader } from "../routes/RouteLoader";
import { passageOf } from "./accountGateway";
import { OfflineAccount } from "./OfflineAccount";

const AccountCheck = lazyWithPreload(() => import("./AccountCheck"));

/** Shows the screens to members and, if allowed, to guests. Redirects others to the sign-in. */
export function AccountGate({ children }: { children: ReactNode }) {
  const location = useAppLocation();
  const token = useSessionToken();
  const registered = useTokenRegistered(token);
  const signingIn = useGuestGateOpen();
  const offline = useOffline();
  const memberAt = useRef<string | null>(null);
  const member = useMemberNumber(registered ? token : null);

  const visitor = {
    signedIn: token !== null,
    registered,
    sessionEnded: sessionToken.sessionEndedUnannounced(),
    memberAt: memberAt.current,
    signingIn,
    offline,
  };
  const passage = passageOf(visitor, location);
  useLayoutEffect(() => {
    memberAt.current = registered ? location.key : null;
  }, [registered, location.key]);

  switch (passage.kind) {
    case "redirect":
      return <Redirect to={passage.to} state={passage.state} />;
    case "offline":
      return <OfflineAccount />;
    default:
      return (
        <>
          {passage.kind === "behindSheet" && <RouteLoader />}
          {passage.kind === "check" && (
            <LateScreen screen={AccountCheck} loader={<RouteLoader />}>
              <AccountCheck key={token} />
            </LateScreen>
          )}
          {/* Keeps the state of the screens while a session from another tab is checked. */}
          <Activity mode={passage.kind === "open" ? "visible" : "hidden"}>
            <Fragment key={member}>{children}</Fragment>
          </Activity>
        </>
      );
  }
}

/** Number of members seen by this page, used as a key: another member gets new screens. */
function useMemberNumber(token: string | null): number {
  const [last, setLast] = useState({ token, number: 0 });
  if (token === null || token === last.token) return last.number;
  // The first member keeps the screens on which they signed in.
  const number = last.token === null ? last.number : last.number + 1;
  setLast({ token, number });
  return number;
}
