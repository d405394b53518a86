export default {
  hub: {
    tabs: {
      play: "Play",
      ranking: "Ranking",
      howto: "How to play",
    },
    modesTitle: "How do you want to play?",
    access: {
      offline: "Offline",
      online: "Online",
    },
    starterPick: "Great first choice",
    onlinePick: "Recommended",
    playBot: "Play with a bot",
    startRanked: "Ranked online match",
    startOnline: "Play online",
    casualTitle: "Just for fun",
    casualHint: "Doesn't affect your rank",
    modesHintUnranked:
      "Ranked play is currently unavailable for this game. Casual modes do not affect your rank or award XP or rewards.",
    guest: {
      deviceModes: "No sign-in needed",
      accountModes: "Sign-in required",
    },
    newGameTitle: "Start another game",
    setupDescription: "Make your choice and start.",
    rowSignIn: "Sign in",
    roomAction: "Create or join",
    roomTitle: "Friends’ room",
    roomDescription: "Open a table, or join a friend’s with their code.",
    createRoom: "Create table and get code",
    createRoomHint: "The game starts when every seat is filled.",
    roomSeats: "How many seats?",
    joinRoomHint: "Enter the six-character code for a game or party.",
    yourTurn: "Your turn",
    resumeTitle: "You have an unfinished game",
    haveCode: "Got an invite code?",
    howtoEyebrow: "How to play",
    howtoAbout: "About the game",
    howtoGoal: "How do you win?",
    howtoSetup: "Setting up",
    howtoTurn: "On your turn",
    howtoWinning: "Winning",
    howtoRules: "Rules",
    howtoSpecial: "Special rules",
    howtoTip: "A tip",
    joinRoom: "Join with code",
    noModes: "This game is currently unavailable",
    noModesHint: "This game is temporarily unavailable. Check back soon.",
    unavailable: {
      default: "This game is temporarily unavailable.",
      maintenance: "This game is under maintenance.",
      retired: "This game has been retired.",
    },
    signal: {
      mixed:
        "Luck plays a part in this game. Each result is weighted at {{share}} when it moves your rank in this game, so your rank changes less with each result.",
      chance:
        "Results in this game depend mostly on luck. Each result is weighted at just {{share}} when it moves your rank in this game, so your rank changes only a little with each result.",
    },
    yourRank: "Your rank",
    howtoExample: "An example",
    howtoFullRules: "Full rules",
    retryPractice: "Reload practice",
  },
  botLevel: {
    question: "Choose a bot level",
    newQuestion: "Choose a bot level for a new game",
    newAtLevel: "New game ({{level}} bot)",
    lastChoice: "Last choice",
    continue: "Continue ({{level}} bot)",
    replaceTitle: "Start a new {{level}} game?",
    changeLevel: "Change bot level",
    tableLevel: "Bot level: {{level}}",
    defaultChoice: "Default",
    howMany: "How many bots will you play with?",
    botCount_one: "{{number}} bot",
    botCount_other: "{{number}} bots",
    levels: {
      easy: {
        description: "For beginners",
      },
      medium: {
        description: "Balanced",
      },
      expert: {
        description: "A tough rival",
      },
    },
  },
  device: {
    restartWarning: "The current game will be discarded and a new one will start.",
  },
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
      subtitle: "Practise whenever you like",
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
  local: {
    p2: "2 Players",
    p3: "3 Players",
    p4: "4 Players",
    title: "{{game}} — Shared device",
    rateLimited: "You’ve started too many games in the last hour. Try again later.",
    howMany: "How many players?",
  },
};
