/** What every table says the same way; a game's own texts come on top. */
export default {
  ui: {
    turn: "{{name}}'s turn",
    resign: "Resign",
    resignSure: "Concede the game? Tap again to confirm.",
    winner: "{{name}} won! 🎉",
    youWin: "You won! Well played 🎉",
    youLose: "You lost this game. You can try again.",
    reason: {
      resign: "by resignation",
      timeout: "by timeout",
      forfeit: "by forfeit",
    },
    player: "Player {{n}}",
    bot: "Bot",
    you: "You",
    standings: "How this round ended",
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
    rules: {
      gotIt: "Got it. Let’s play!",
    },
  },
  errors: {
    not_your_turn: "It’s not your turn yet.",
    not_in_match: "You’re not a player in this game.",
    unknown_move: "This move is invalid. Choose another move.",
    game_over: "This game has ended.",
  },
};
