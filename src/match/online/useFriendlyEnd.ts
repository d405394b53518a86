/*
 * Once a match has ended, compares the other human players with the player's friends and offers
 * notifications on a match. Without such players it asks for nothing.
 */
import { useEffect } from "react";
import { sessionToken } from "@/core/session/sessionToken";
import { latePush } from "@/push/latePush";
import { friendsApi } from "@/social/friends/friends";
import type { MatchSeat } from "../matchSeat";

/** After a match with a friend, offers notifications for the next invitation. */
export function useFriendlyEnd(hasEnded: boolean, roster: readonly MatchSeat[], me: string): void {
  // A string is compared by value, so a new roster array with the same ids in the same order
  // doesn't run the effect again.
  const company = roster
    .flatMap(({ isBot, publicId }) => (isBot || !publicId || publicId === me ? [] : publicId))
    .join(" ");
  useEffect(() => {
    const token = sessionToken.get();
    if (!hasEnded || company === "") return;
    latePush.use(async (push) => {
      if (!push.canOffer(token)) return;
      const { ok, data } = await friendsApi.overview();
      if (!ok || !data) return;
      if (data.friends.some(({ publicId }) => company.includes(publicId))) push.offer(token);
    });
  }, [hasEnded, company]);
}
