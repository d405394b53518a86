export default {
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
};
