import { type Account, cardOf, playerBy } from "../accounts";
import { conversationOf, createDirectMessages, unreadOf } from "../chat/direct";
import { addLine, lineAgain, pageOf, readLine, removeLine } from "../chat/room";
import { serverClock } from "../clock";
import { createFriendships, hiddenFrom, relationship } from "../friendships";
import { createNotifications } from "../notifications/notifications";
import { Answer, type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createStatusBoard, mustBeOn } from "../statusBoard";
import { publishToUser } from "../userChannel";

/**
 * A player who has the conversation open reads the message within this time and gets no
 * notification.
 */
const UNREAD_AFTER_MS = 5000;

export default function directMessages(platform: Platform): RouteGroup {
  const friendships = platform.part(createFriendships);
  const direct = platform.part(createDirectMessages);
  const status = platform.part(createStatusBoard);
  const notifications = platform.part(createNotifications);

  function bothOf(call: Call): [me: Account, them: Account] {
    const me = signedIn(call).account;
    const them = playerBy(friendships.accounts, call.params.publicId);
    if (me === them) refuse(422, { message: "chat.errors.dm_self" });
    return them ? [me, them] : refuse(404, { message: "chat.errors.loadFailed" });
  }

  /** Each player's channel name contains the other player's id. */
  function publishToBoth(one: Account, other: Account, event: string, data: object): void {
    publishToUser(platform, one, event, { ...data, channel: `dm.${other.publicId}` });
    publishToUser(platform, other, event, { ...data, channel: `dm.${one.publicId}` });
  }

  function overview(me: Account) {
    const mine = [...direct.conversations].filter(({ members }) => members.includes(me));
    return mine
      .flatMap((conversation) => {
        const newest = conversation.room.lines.at(-1);
        if (!newest) return [];
        const { kind, body, at, user } = newest;
        return {
          partner: cardOf(conversation.members.find((member) => member !== me)!),
          last: { kind, body, at, mine: user.publicId === me.publicId },
          unread: unreadOf(conversation, me),
        };
      })
      .sort((one, other) => other.last.at - one.last.at);
  }

  return {
    controls: {
      /** Deletes a message, as moderators do. */
      "POST /dm/remove": ({ query }) => {
        const id = query.get("line");
        const from = [...direct.conversations].find(({ room }) => removeLine(room, id));
        if (!from) refuse(404, {});
        publishToBoth(...from.members, "chat.removed", { id });
      },
    },
    calls: {
      "GET /dm": (call) => {
        const conversations = overview(signedIn(call).account);
        const unreadConversations = conversations.filter(({ unread }) => unread > 0).length;
        return { conversations, unreadConversations };
      },
      "GET /dm/:publicId": (call) => {
        const [me, them] = bothOf(call);
        const { room, read } = conversationOf(direct, me, them);
        read.set(me, room.said);
        notifications.markRead(
          me,
          ({ type, payload }) =>
            type === "chat.direct.unread" && payload.user?.publicId === them.publicId,
        );
        return {
          partner: cardOf(them),
          canSend: relationship(friendships, me, them) === "friends",
          hidden: hiddenFrom(friendships, me),
          ...pageOf(room, call.query.get("before")),
        };
      },
      "POST /dm/:publicId": (call) => {
        const [me, them] = bothOf(call);
        mustBeOn(status, "chat.direct");
        const said = readLine(call.body, ["text", "quick", "sticker"]);
        if (relationship(friendships, me, them) !== "friends") {
          refuse(403, { message: "chat.errors.dm_not_allowed" });
        }
        const conversation = conversationOf(direct, me, them);
        const again = lineAgain(conversation.room, me, said);
        if (again) return new Answer(201, { message: again });
        const message = addLine(conversation.room, me, said);
        publishToBoth(me, them, "chat.message", message);
        serverClock.after(UNREAD_AFTER_MS, () => {
          if ((conversation.read.get(them) ?? 0) >= message.seq) return;
          notifications.notify(them, "chat.direct.unread", { user: cardOf(me) });
        });
        return new Answer(201, { message });
      },
    },
  };
}
