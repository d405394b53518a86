import type { PlayerCard } from "../../../src/core/people";
import { type Account, createAccounts } from "../../accounts";
import type { Platform } from "../../family";
import { createFriendships, relationship } from "../../friendships";
import { anyOf, languageOf, WELCOME } from "../phrases";
import type { Regular } from "../regulars";

const LOOK_AROUND_MS = 4000;
/** Newcomers first see where they are. */
const ASK_MS = 8000;
const ANSWER_MS = 3000;

/** Friend requests: the host sends them to newcomers, everybody answers them. */
export default function friends(self: Regular, platform: Platform): void {
  const accounts = platform.part(createAccounts);
  const friendships = platform.part(createFriendships);
  const asked = new Set<Account>();

  self.hear<{ user: PlayerCard }>("friend.request", ({ user }) => {
    self.after(ANSWER_MS, async () => {
      if (await self.call(`POST /friends/${user.publicId}/accept`)) welcome(user.publicId);
    });
  });
  self.hear<{ user: PlayerCard }>("friend.accepted", ({ user }) => welcome(user.publicId));

  function welcome(publicId: string): void {
    const friend = accounts.byPublicId.get(publicId)!;
    const body = anyOf(WELCOME[languageOf(friend)]);
    self.after(ANSWER_MS, () => self.call(`POST /dm/${publicId}`, { body }));
  }

  if (self.manner !== "host") return;
  self.every(LOOK_AROUND_MS, () => {
    const newcomer = [...accounts.byPublicId.values()].find(
      (one) =>
        one.online &&
        one.nameChosen &&
        !one.automatic &&
        !asked.has(one) &&
        relationship(friendships, self.account, one) === "none",
    );
    if (!newcomer) return;
    asked.add(newcomer);
    self.after(ASK_MS, () => self.call(`POST /friends/${newcomer.publicId}`));
  });
}
