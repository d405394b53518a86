/*
 * Answers with the public profile of a player or a bot, found by public id. Both routes share
 * profileOf: one passes the caller as the viewer, and the guest route passes null, which leaves
 * out the friendship. Accounts are searched before bots, and a 404 follows only when neither
 * matches.
 */
import { type Account, cardOf, playerBy } from "../accounts";
import { createFriendships, relationship } from "../friendships";
import { createQueueBots } from "../matches/queueBots";
import { recordsOf } from "../playerRecords";
import { type Call, type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";
import { createSeasons, type Player } from "../season/seasons";
import { honorOf } from "../season/standing";

/** Public data of players. */
export default function players(platform: Platform): RouteGroup {
  const friendships = platform.part(createFriendships);
  const bots = platform.part(createQueueBots);
  const seasons = platform.part(createSeasons);

  const achievements = (player: Player) => ({
    honor: honorOf(player.standing),
    standing: seasons.standingOf(player),
    ...recordsOf(player.standing),
  });

  function profileOf({ params }: Call, viewer: Account | null) {
    const player = playerBy(friendships.accounts, params.publicId);
    if (player) {
      // Picked one by one, because spreading all facts would also show gender and birth year.
      const { bio, province, favoriteGame } = player.facts;
      return {
        ...cardOf(player),
        bio,
        province,
        favoriteGame,
        memberSince: player.createdAt,
        ...achievements(player),
        ...(viewer && { friendship: relationship(friendships, viewer, player) }),
      };
    }
    const bot = bots.by(params.publicId);
    if (!bot) refuse(404, { message: "profile.notFound" });
    return {
      ...bot.card(),
      ...NO_FACTS,
      ...achievements(bot),
      ...(viewer && { friendship: "none" }),
    };
  }

  return {
    calls: {
      "GET /users/:publicId": (call) => profileOf(call, signedIn(call).account),
      "GET /public/players/:publicId": (call) => profileOf(call, null),
    },
  };
}

/**
 * Has the same keys as an account's facts, so clients get one shape for players and bots.
 */
const NO_FACTS = { bio: null, province: null, favoriteGame: null, memberSince: null };
