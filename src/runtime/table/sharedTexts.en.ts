/** Texts that all tables share. A game's own texts override them. */
export default {
  ui: {
    turn: "{{name}}'s turn",
    reason: {
      resign: "by resignation",
      timeout: "by timeout",
      forfeit: "by forfeit",
    },
    player: "Player {{n}}",
    you: "You",
    standings: "How this round ended",
    rules: {
      gotIt: "Got it. Let’s play!",
    },
  },
  errors: {
    not_your_turn: "It’s not your turn yet.",
    not_in_match: "You’re not a player in this game.",
    unconfirmed: "Your move has not been confirmed. Wait a moment or try again.",
    unknown_move: "This move is invalid. Choose another move.",
    game_over: "This game has ended.",
  },
};
