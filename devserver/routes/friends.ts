import { type Account, cardOf, playerBy } from "../accounts";
import { bondOf, createFriendships, friendsOverview, relationship, setBond } from "../friendships";
import { createQueueBots } from "../matches/queueBots";
import { createSpectators } from "../matches/spectators";
import { createNotifications } from "../notifications/notifications";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { publishToUser } from "../userChannel";

/** Friends, friend requests and blocks. Calls about a single player return the new relationship. */
export default function friends(platform: Platform): RouteGroup {
  const friendships = platform.part(createFriendships);
  const spectators = platform.part(createSpectators);
  const bots = platform.part(createQueueBots);
  const { notify } = platform.part(createNotifications);

  function bothOf(call: Call): [me: Account, them: Account] {
    const me = signedIn(call).account;
    const them = playerBy(friendships.accounts, call.params.publicId);
    return them ? [me, them] : refuse(404, { message: "friends.errors.unavailable" });
  }

  const about = (act: (me: Account, them: Account) => void) => (call: Call) => {
    if (bots.by(call.params.publicId)) refuse(422, { message: "friends.errors.bot" });
    const [me, them] = bothOf(call);
    act(me, them);
    spectators.review();
    return { status: relationship(friendships, me, them) };
  };

  function befriend(me: Account, them: Account): void {
    setBond(friendships, me, them, "friend");
    setBond(friendships, them, me, "friend");
    notify(them, "friend.accepted", { user: cardOf(me) });
    // The player's other devices still show the request.
    publishToUser(platform, me, "friend.accepted", { user: cardOf(them) });
  }

  function endFriendship(me: Account, them: Account): void {
    if (relationship(friendships, me, them) === "none") return;
    setBond(friendships, me, them);
    if (bondOf(friendships, them, me) !== "blocked") setBond(friendships, them, me);
    publishToUser(platform, them, "friend.removed", { publicId: me.publicId });
    publishToUser(platform, me, "friend.removed", { publicId: them.publicId });
  }

  return {
    calls: {
      "GET /friends": (call) => friendsOverview(friendships, signedIn(call).account),
      "GET /friends/:publicId": (call) => {
        const bot = bots.by(call.params.publicId);
        if (bot) return { status: "none", user: bot.card() };
        const [me, them] = bothOf(call);
        return { status: relationship(friendships, me, them), user: cardOf(them) };
      },
      "POST /friends/:publicId": about((me, them) => {
        const standing = relationship(friendships, me, them);
        const obstacle = OBSTACLES[standing];
        if (obstacle) refuse(422, { message: obstacle });
        if (bondOf(friendships, them, me) === "blocked") {
          refuse(422, { message: "friends.errors.unavailable" });
        }
        if (standing === "pending_in") return befriend(me, them);
        setBond(friendships, me, them, "asked");
        notify(them, "friend.request", { user: cardOf(me) });
      }),
      "POST /friends/:publicId/accept": about((me, them) => {
        if (relationship(friendships, me, them) !== "pending_in") {
          refuse(404, { message: "friends.errors.not_found" });
        }
        befriend(me, them);
      }),
      "DELETE /friends/:publicId": about((me, them) => {
        if (!["friends", "pending_in", "pending_out"].includes(relationship(friendships, me, them)))
          refuse(404, { message: "friends.errors.not_found" });
        endFriendship(me, them);
      }),
      "POST /blocks/:publicId": about((me, them) => {
        if (me === them) refuse(422, { message: "friends.errors.unavailable" });
        endFriendship(me, them);
        setBond(friendships, me, them, "blocked");
      }),
      "DELETE /blocks/:publicId": about((me, them) => {
        if (bondOf(friendships, me, them) === "blocked") setBond(friendships, me, them);
      }),
    },
  };
}

/** Relationships that prevent a friend request, with the error. */
const OBSTACLES: Partial<Record<string, string>> = {
  self: "friends.errors.self",
  friends: "friends.errors.already_friends",
  pending_out: "friends.errors.already_requested",
  blocked: "friends.errors.you_blocked",
};
