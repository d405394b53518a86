/** Texts that only a table without a shell needs. Its host adds them to the game's. */
export default {
  ui: {
    resign: "Resign",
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
