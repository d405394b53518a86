/*
 * When a match with other human players is over, loads the friends list and offers notifications
 * if one of them is in it. The effect depends on a boolean alone, and its event function reads the
 * roster of the latest render.
 */
import { useEffect, useEffectEvent } from "react";
import { sessionToken } from "@/core/session/sessionToken";
import { latePush } from "@/push/latePush";
import { friendsApi } from "@/social/friends/friends";
import type { MatchSeat } from "../matchSeat";

/** After a match with a friend, offers notifications for the next invitation. */
export function useInvitationOffer(
  hasEnded: boolean,
  roster: readonly MatchSeat[],
  me: string,
): void {
  const company = roster.filter(({ isBot, publicId }) => !isBot && publicId && publicId !== me);
  const offerPush = useEffectEvent(() => {
    // Read before the waiting starts, so `canOffer` and `offer` get the same token even if the
    // session changes in between.
    const token = sessionToken.get();
    latePush.use(async (push) => {
      if (!push.canOffer(token)) return;
      const { ok, data } = await friendsApi.overview();
      if (!ok || !data) return;
      const isHere = (id: string) => company.some(({ publicId }) => publicId === id);
      if (data.friends.some(({ publicId }) => isHere(publicId))) push.offer(token);
    });
  });
  // `company` is a new array on each render and, as a dependency, would run the effect each time.
  const isDue = hasEnded && company.length > 0;
  useEffect(() => {
    if (isDue) offerPush();
  }, [isDue]);
}
