/**
 * Tells players which feature is switched off for now, with one text for each switch. Global chat
 * is described as read-only, so its messages can still be read, while the other four chats are
 * described as off.
 */
export default {
  switches: {
    off: {
      matchmaking: "Online matchmaking is temporarily off.",
      match_create: "Starting new matches is temporarily off.",
      bots: "Bot matches are temporarily off.",
      spectate: "Spectating is temporarily off.",
      ranking: "Ranking is temporarily off.",
      store: "The store is temporarily off.",
      chat: {
        global: "Global chat is temporarily read-only.",
        match: "Match chat is temporarily off.",
        party: "Party chat is temporarily off.",
        alliance: "Alliance chat is temporarily off.",
        direct: "Direct messages are temporarily off.",
      },
    },
  },
};
