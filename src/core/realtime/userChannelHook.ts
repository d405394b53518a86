import { useEffect, useEffectEvent, useState } from "react";
import { onBecomeVisible, unlessHidden } from "../appActivity";
import { type Clock, repeat, systemClock } from "../clock";
import { sessionToken } from "../session/sessionToken";
import { useSessionToken } from "../session/useSession";
import { type ChannelLease, type LeasedChannel, leaseRealtime } from "./lease";
import { isLive } from "./live";
import { CHANNEL_SIGNALS } from "./protocol";
import { useLiveFallback } from "./useLiveFallback";

export interface UserLoad {
  me: { id: number | string } | null;
  status: number;
}

/**
 * Subscribes to the signed-in user's own channel while `enabled`. `onChannel` adds the listeners.
 * `onPoll` reads the same data by request: every `pollMs` while the channel isn't live, and every
 * `checkMs`, if given, while it is.
 */
export type UseUserChannel = (
  enabled: boolean,
  onChannel: (channel: LeasedChannel) => void,
  onPoll: () => void,
  pollMs: number,
  checkMs?: number,
) => void;

/**
 * Creates the hook. `loadUser` is passed in, because `core` doesn't import the store of the user.
 */
export function userChannelHook(loadUser: () => Promise<UserLoad>): UseUserChannel {
  return (enabled, onChannel, onPoll, pollMs, checkMs) => {
    const token = useSessionToken();
    const [lease, setLease] = useState<ChannelLease | null>(null);
    const attach = useEffectEvent(onChannel);
    const poll = useEffectEvent(onPoll);
    const active = enabled && token !== null;

    useEffect(() => {
      if (!active) return;
      let taken: ChannelLease | null = null;
      const cancel = awaitUser(loadUser, systemClock, (id) => {
        if (sessionToken.get() !== token) return; // the effect runs again for the new session
        taken = leaseRealtime();
        setLease(taken);
        const channel = taken.private(`App.Models.User.${id}`);
        attach(channel);
        // Events from before the subscription were missed, also after a reconnect.
        channel.listen(CHANNEL_SIGNALS.subscribed, () => poll());
      });
      return () => {
        cancel();
        taken?.disconnect();
        setLease(null);
      };
    }, [active, token]);

    useLiveFallback(lease, onPoll, pollMs);

    useEffect(() => {
      if (!active || lease) return;
      return repeat(
        systemClock,
        pollMs,
        unlessHidden(() => poll()),
      );
    }, [active, lease, pollMs]);

    useEffect(() => {
      if (!active || !lease || checkMs === undefined) return;
      const check = unlessHidden(() => {
        if (isLive(lease)) poll();
      });
      const stops = [repeat(systemClock, checkMs, check), onBecomeVisible(check)];
      return () => {
        for (const stop of stops) stop();
      };
    }, [active, lease, checkMs]);
  };
}

const FIRST_RETRY_MS = 2000;
const MAX_RETRY_MS = 30_000;

/** Retries after every failure except an ended session. */
export function awaitUser(
  loadUser: () => Promise<UserLoad>,
  clock: Clock,
  found: (id: number | string) => void,
): () => void {
  let cancelled = false;
  let cancelRetry = () => {};

  async function attempt(retries: number): Promise<void> {
    const { me, status } = await loadUser();
    if (cancelled) return;
    if (me) found(me.id);
    else if (status !== 401) {
      const delay = Math.min(MAX_RETRY_MS, FIRST_RETRY_MS * 2 ** retries);
      cancelRetry = clock.after(delay, () => void attempt(retries + 1));
    }
  }

  void attempt(0);
  return () => {
    cancelled = true;
    cancelRetry();
  };
}
