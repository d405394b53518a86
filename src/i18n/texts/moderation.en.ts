export default {
  moderation: {
    reportPlayer: "Report this player",
    blockPlayer: "Block this player",
    blocked: "Blocked",
    blockedInMatchNote: "This match plays out to the end; you will not be matched together again.",
  },
};
