/*
 * Counts invitations down in whole seconds of server time, with a timer that runs only while at
 * least one is open.
 */
import { useEffect, useState } from "react";
import { repeat, systemClock } from "@/core/clock";
import { serverNow } from "@/core/connection/serverTime";

const SECOND_MS = 1000;

/** Returns the invitations that haven't expired, with their remaining seconds. */
export function useOpenInvites<Invite extends { expiresAt: number }>(
  invites: readonly Invite[],
): (Invite & { secondsLeft: number })[] {
  const [now, setNow] = useState(nowSeconds);
  // A boolean, so the effect restarts the timer when ticking starts or stops, not on each tick.
  const isTicking = invites.some(({ expiresAt }) => expiresAt > now);
  useEffect(() => {
    // `now` stands still while nothing ticks, so it is refreshed before counting resumes.
    setNow(nowSeconds());
    return isTicking ? repeat(systemClock, SECOND_MS, () => setNow(nowSeconds())) : undefined;
  }, [isTicking]);
  return invites
    .map((invite) => ({ ...invite, secondsLeft: invite.expiresAt - now }))
    .filter(({ secondsLeft }) => secondsLeft > 0);
}

const nowSeconds = () => Math.floor(serverNow() / SECOND_MS);
