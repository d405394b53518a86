/*
 * Serves a player's inbox: pages of notifications, the unread count, marking as read, and opening
 * one. Opening marks the notification as read and then works out where it leads, by asking
 * friendships, parties and alliances how things stand now, not when it was sent. The inbox itself
 * belongs to the notifications part.
 */
import type { Notification } from "../../src/account/inbox/notification";
import type { PushTapTarget } from "../../src/push/pushTapTarget";
import { type Account, createAccounts, playerBy } from "../accounts";
import { createAlliances } from "../alliances/alliances";
import { createFriendships, relationship } from "../friendships";
import { createNotifications, type News } from "../notifications/notifications";
import { createParties, openInvites } from "../party/parties";
import { createPushRegistrations } from "../push/registrations";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

const PAGE = 20;

export default function notifications(platform: Platform): RouteGroup {
  const inbox = platform.part(createNotifications);
  const accounts = platform.part(createAccounts);
  const friendships = platform.part(createFriendships);
  const parties = platform.part(createParties);
  const alliances = platform.part(createAlliances);
  const registrations = platform.part(createPushRegistrations);

  const unreadOf = (account: Account) => inbox.of(account).filter(({ read }) => !read).length;

  /** Where a notification leads, and whether its matter is still open. */
  function targetOf(account: Account, { type, payload }: Notification): PushTapTarget {
    // The fields differ by type, so any of them may be missing. Cases that lack what they need
    // break out of the switch and lead to the inbox.
    const { user, alliance, gameId, partyId, announcementId }: News = payload;
    const player = playerBy(accounts, user?.publicId);
    const standing = player && relationship(friendships, account, player);
    switch (type) {
      case "friend.request":
        // Open just while the request still waits for this player's answer; once accepted, the
        // standing is friends and this is false.
        return { kind: "friends", available: standing === "pending_in" };
      case "friend.accepted":
        return { kind: "friends", available: standing === "friends" };
      case "chat.direct.unread":
        if (!player) break;
        return { kind: "direct", available: true, publicId: player.publicId };
      case "party.invite": {
        // The party may be gone by now, in which case the target is unavailable. An open
        // invitation or being a member already makes it available.
        const party = [...parties.all].find(({ id }) => id === partyId);
        const isCalled = party && openInvites(party).some(([invited]) => invited === account);
        return { kind: "party", available: isCalled || party?.members.includes(account) || false };
      }
      case "alliance.application": {
        const own = alliances.of(account.publicId);
        // Looks in the player's current alliance, and the applicant must still be among its
        // requests.
        const waits = own && player && [...own.requests.values()].includes(player);
        return { kind: "alliance", available: waits || false, allianceId: alliance?.id };
      }
      case "platform.broadcast":
      case "game.reminder":
        if (!gameId) break;
        return { kind: "game", available: true, gameId, announcementId };
    }
    // Reached by types without a case of their own, and by those that broke off above.
    return { kind: "inbox", available: true };
  }

  return {
    calls: {
      "GET /notifications": (call) => {
        const { account } = signedIn(call);
        // Without a cursor, everything counts as older, so the first page comes out.
        const before = Number(call.query.get("before") ?? Number.POSITIVE_INFINITY);
        const older = inbox.of(account).filter(({ seq }) => seq < before);
        // With 25 older ones, 20 are returned and more is true; with exactly 20 it is false.
        // Unread covers the whole inbox, not the page.
        return {
          notifications: older.slice(0, PAGE),
          unread: unreadOf(account),
          more: older.length > PAGE,
        };
      },
      "GET /notifications/unread": (call) => ({ unread: unreadOf(signedIn(call).account) }),
      "POST /notifications/read-all": (call) => inbox.markRead(signedIn(call).account, () => true),
      "POST /notifications/:id/read": (call) => {
        const { account } = signedIn(call);
        const isMeant = ({ id }: Notification) => id === call.params.id;
        // Needed because markRead alone would not tell the caller about an unknown id.
        if (!inbox.of(account).some(isMeant)) {
          refuse(404, { message: "notifications.errors.forbidden" });
        }
        inbox.markRead(account, isMeant);
      },
      "POST /notifications/:id/open": (call) => {
        const session = signedIn(call);
        const { account } = session;
        // The generation sent must equal that of the session's current push registration;
        // otherwise nothing is opened or marked as read.
        if (registrations.of(session).generation !== call.body.generation) {
          refuse(409, { message: "push.errors.stale" });
        }
        const note = inbox.of(account).find(({ id }) => id === call.params.id);
        // An unknown notification gives an unavailable inbox target here, not a 404 as in the read
        // call.
        if (!note) return { kind: "inbox", available: false };
        inbox.markRead(account, ({ id }) => id === note.id);
        return targetOf(account, note);
      },
    },
  };
}
