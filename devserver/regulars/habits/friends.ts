/*
 * Turns requests in either direction into friendships that begin with a message. Accepting a
 * request and having one accepted both end in `welcome`, which writes in the new friend's
 * language. The host also looks for newcomers, and their acceptance comes back through the
 * "friend.accepted" listener.
 */
import type { PlayerCard } from "../../../src/domain/people";
import { createAccounts } from "../../accounts";
import { createFriendships, relationship } from "../../friendships";
import type { Platform } from "../../routeGroup";
import { approachNewcomers } from "../newcomers";
import { anyOf, languageOf, WELCOME } from "../phrases";
import type { Regular } from "../regulars";

/** Gives new players time to look around. */
const ASK_MS = 8000;
const ANSWER_MS = 3000;

/** Accepts friend requests. The host also sends them to new players. */
export default function friends(self: Regular, platform: Platform): void {
  const accounts = platform.part(createAccounts);
  const friendships = platform.part(createFriendships);

  self.listen<{ user: PlayerCard }>("friend.request", ({ user }) => {
    self.after(ANSWER_MS, async () => {
      // The welcome depends on the result of the call, so nothing is written if the request could
      // not be accepted.
      if (await self.call(`POST /friends/${user.publicId}/accept`)) welcome(user.publicId);
    });
  });
  self.listen<{ user: PlayerCard }>("friend.accepted", ({ user }) => welcome(user.publicId));

  function welcome(publicId: string): void {
    const friend = accounts.byPublicId.get(publicId)!;
    const body = anyOf(WELCOME[languageOf(friend)]);
    self.after(ANSWER_MS, () => self.call(`POST /dm/${publicId}`, { body }));
  }

  if (self.manner !== "host") return;
  approachNewcomers(self, platform, {
    // Passes over people who are already friends or have a request open in either direction.
    fits: (one) => relationship(friendships, self.account, one) === "none",
    after: ASK_MS,
    approach: ({ publicId }) => self.call(`POST /friends/${publicId}`),
  });
}
