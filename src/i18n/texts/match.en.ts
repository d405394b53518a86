export default {
  match: {
    guidance: {
      label: "Tip",
      open: "Tip for this move",
    },
    more: "Game options",
    actions: "Match controls",
    rules: "Game guide",
    finished: "Game finished",
    yourTurn: "Your turn!",
    turnOf: "{{name}}'s turn",
    botThinking: "{{name}} is thinking…",
    waitingForAll: "Waiting for everyone to choose",
    allAtOnce: "Everyone plays at once",
    secondsLeft: "{{seconds}} seconds left",
    lastChance: "Play now, or you lose!",
    missedTurns_one: "{{n}} missed turn",
    missedTurns_other: "{{n}} missed turns",
    tools: {
      settings: "Settings",
      guide: "Guide",
      mute: "Mute",
      unmute: "Unmute",
      more: "Options",
    },
    presence: {
      bot: "Bot",
    },
    settings: {
      title: "Match settings",
      muteSound: "Mute sound",
      unmuteSound: "Unmute sound",
    },
    seat: {
      untimed: "No turn time limit",
      yourTurn: "Your turn",
      theirTurn: "Their turn",
      choosing: "Choosing",
      playing: "Playing",
      thinking: "Thinking",
      metric: "{{value}} {{label}}",
      metricOf: "{{value}} of {{target}} {{label}}",
    },
    team: {
      partner: "Partner",
      rival: "Rival",
    },
  },
  online: {
    bot: "Bot",
    you: "You",
  },
  device: {
    newGame: "New game",
    saveUnavailable:
      "This device can't save the game; you can keep playing, but closing the page loses it.",
    status: {
      invalid: "The saved game can't be restored.",
      outdated: "The saved game is from an older version and can't be continued.",
      conflict: "This game is open in another tab. Continue there, or try this tab again.",
      failed:
        "This game's files didn't fully arrive. Check your connection and tap Try again — an unfinished game stays where you left it.",
      failedOffline: "You're still offline. Tap Try again once your connection is back.",
      broken: "This game ran into a problem and can't continue.",
      unsupported: "Bot play is unavailable for this game.",
    },
    guest: {
      signUpOffline: "Connect to the internet to sign up.",
    },
  },
  modes: {
    bot: {
      title: "With a bot",
    },
    local: {
      title: "Pass and play",
    },
    solo: {
      title: "Solo",
    },
  },
  local: {
    player: "Player",
  },
};
