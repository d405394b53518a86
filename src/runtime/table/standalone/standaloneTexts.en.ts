/** Texts that only standalone tables need. Their host must add them to the game's texts. */
export default {
  ui: {
    resign: "Resign",
    resignSure: "Concede the game? Tap again to confirm.",
    bot: "Bot",
    winner: "{{name}} won! 🎉",
    youWin: "You won! Well played 🎉",
    youLose: "You lost this game. You can try again.",
    rematch: "One more round",
    home: "Back home",
    emoji: "Emoji",
    connection: {
      degraded: "Reconnecting…",
      opponentLeft: "Your opponent left the table",
      contextLost: "Restoring the board…",
    },
    nav: {
      exit: "Leave table",
      rules: "Game guide",
    },
  },
};
