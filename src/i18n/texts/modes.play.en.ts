export default {
  modes: {
    ranked: {
      title: "Ranked",
      subtitle: "Play for rating, XP and rewards",
    },
    quick: {
      title: "Online",
      subtitle: "Play against people online",
    },
    bot: {
      subtitle: "Practice against a bot",
      chooseLevel: "Choose the bot’s level",
      chooseBotsAndLevel: "Choose how many bots, and their level",
    },
    room: {
      title: "Friends’ room",
      subtitle: "Bring your friends with a code",
    },
    local: {
      withPlayers: "{{players}}, one phone",
      subtitle: "One phone, turn by turn",
    },
    solo: {
      subtitle: "Just you and your best score",
    },
  },
};
