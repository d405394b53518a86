export default {
  modes: {
    ranked: {
      title: "Ranked",
      subtitle: "Play for rating, XP and rewards",
    },
    quick: {
      title: "Online",
      subtitle: "Play opponents online",
    },
    bot: {
      title: "With a bot",
      subtitle: "Practise whenever you like",
      chooseLevel: "Choose the bot’s level",
      chooseBotsAndLevel: "Choose how many bots, and their level",
    },
    room: {
      title: "Friends’ room",
      subtitle: "Bring your friends with a code",
    },
    local: {
      title: "Pass and play",
      withPlayers: "{{players}}, one phone",
      subtitle: "One phone, turn by turn",
    },
    solo: {
      title: "Solo",
      subtitle: "Just you and your best score",
    },
  },
  local: {
    p2: "2 Players",
    p3: "3 Players",
    p4: "4 Players",
    title: "{{game}} — Shared device",
    rateLimited: "You’ve started too many games in the last hour. Try again later.",
    player: "Player",
    howMany: "How many players?",
  },
  botLevel: {
    levels: {
      easy: {
        title: "Easy",
        description: "For beginners",
      },
      medium: {
        title: "Medium",
        description: "Balanced",
      },
      expert: {
        title: "Expert",
        description: "A tough rival",
      },
    },
  },
};
