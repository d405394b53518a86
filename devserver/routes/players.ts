import { type Account, cardOf, playerBy } from "../accounts";
import { type Call, type Family, type Platform, refuse, signedIn } from "../family";
import { createFriendships, relationship } from "../friendships";
import { createMatches, queueBotBy } from "../matches/matches";
import { recordsOf } from "../playerRecords";

/** What everybody may read about a player. */
export default function players(platform: Platform): Family {
  const friendships = platform.part(createFriendships);
  const matches = platform.part(createMatches);

  function profileOf({ params }: Call, viewer: Account | null) {
    const player = playerBy(friendships.accounts, params.publicId);
    if (player) {
      const { bio, province, favoriteGame } = player.facts;
      return {
        ...cardOf(player),
        bio,
        province,
        favoriteGame,
        memberSince: player.createdAt,
        ...recordsOf(matches, player),
        ...(viewer && { friendship: relationship(friendships, viewer, player) }),
      };
    }
    const bot = queueBotBy(params.publicId);
    if (!bot) refuse(404, { message: "profile.notFound" });
    return { ...bot, ...NO_FACTS, games: [], ...(viewer && { friendship: "none" }) };
  }

  return {
    calls: {
      "GET /users/:publicId": (call) => profileOf(call, signedIn(call).account),
      "GET /public/players/:publicId": (call) => profileOf(call, null),
    },
  };
}

const NO_FACTS = { bio: null, province: null, favoriteGame: null, memberSince: null };
