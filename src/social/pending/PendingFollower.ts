/*
 * Feeds the counts of pending things from several sources: stores for party invitations and
 * alliance applications, reloads through `refreshPending`, and events of the player's channel. The
 * component draws nothing; it exists for its effects and clears the shared stores when it is
 * unmounted.
 */
import { useEffect } from "react";
import { useUserChannel } from "@/account/useMe";
import { onBecomeVisible } from "@/core/appActivity";
import { type Clock, systemClock } from "@/core/clock";
import { onInboxChanged } from "@/core/inboxChanged";
import type { LeasedChannel } from "@/core/realtime/lease";
import { useStore } from "@/core/useStore";
import { allianceCounts, myAlliance } from "../alliance/myAlliance";
import { onFriendsChanged } from "../friends/friends";
import { partyInbox } from "../party/partyInbox";
import { useOpenInvites } from "../party/useOpenInvites";
import { notePending, pendingSourceIds, refreshPending } from "./pending";
import { type PendingSource, pendingSources } from "./pendingSources";
import { waitingApplications } from "./waitingApplications";

const POLL_MS = 15_000;
/** If the player returns to the page sooner, the counts aren't reloaded. */
const RETURN_MS = 30_000;

/** Keeps the counts up to date. Mounted once per session by the application's frame. */
export function PendingFollower() {
  // `useOpenInvites` updates every second while invitations are open, so the count also falls when
  // one expires. The effect below runs only when the number changes.
  const partyInvites = useOpenInvites(useStore(partyInbox)).length;
  useEffect(() => notePending({ partyInvites }), [partyInvites]);
  const { allianceApplications, inAlliance } = allianceCounts(useStore(myAlliance));
  useEffect(() => {
    notePending({ allianceApplications, inAlliance });
    waitingApplications.set(allianceApplications);
  }, [allianceApplications, inAlliance]);

  useEffect(() => {
    refreshPending();
    // Makes the first return to the page reload in any case.
    let returnedAt = Number.NEGATIVE_INFINITY;
    const stops = [
      onFriendsChanged(() => refreshPending()),
      onInboxChanged(() => refreshPending(["unread"])),
      onBecomeVisible(() => {
        const now = performance.now();
        // Ignored returns don't move `returnedAt`: after a reload at 100 s, a return at 120 s is
        // skipped and one at 131 s reloads.
        if (now - returnedAt < RETURN_MS) return;
        returnedAt = now;
        refreshPending();
      }),
    ];
    // Empties the stores as well, so that the next session doesn't start with this one's
    // invitations and applications.
    return () => {
      for (const stop of stops) stop();
      partyInbox.set([]);
      waitingApplications.set(0);
    };
  }, []);

  useUserChannel(
    true,
    (channel) => listenForPending(channel, systemClock),
    () => refreshPending(),
    POLL_MS,
  );
  return null;
}

/** Updates the counts from events of the player's own channel. */
export function listenForPending(channel: Pick<LeasedChannel, "listen">, clock: Clock): void {
  for (const id of pendingSourceIds) {
    const { events, quietMs = 0 }: PendingSource<object> = pendingSources[id];
    // Created once per source, so all events of a source share one delay while different sources
    // don't hold each other up.
    const read = whenQuiet(() => refreshPending([id]), quietMs, clock);
    for (const [event, hear] of Object.entries(events)) {
      channel.listen(event, (payload) => {
        // "read" asks for a reload of this source, an object is applied directly as new counts,
        // and anything falsy is ignored.
        const news = hear(payload);
        if (news === "read") read();
        else if (news) notePending(news);
      });
    }
  }
}

/**
 * Each call postpones `act`: with 500 ms, calls at 0 and 300 ms lead to a single run at 800 ms.
 * With 0 there is no delay and each call runs it.
 */
function whenQuiet(act: () => void, quietMs: number, clock: Clock): () => void {
  if (quietMs === 0) return act;
  let cancel = () => {};
  return () => {
    cancel();
    cancel = clock.after(quietMs, act);
  };
}
