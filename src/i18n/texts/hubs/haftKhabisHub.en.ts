export default {
  haftKhabisHub: {
    howto: {
      goal: "Play all your cards before anybody else does.",
      steps: {
        learn: {
          title: "Match the suit or the rank",
          body: "Lay a card of the same suit or the same rank on the open one. A jack fits any card, and you choose the suit that must follow.",
          imageDescription:
            "The nine of hearts lies open. A four of hearts and a nine of spades can be played on it; a five of clubs cannot.",
        },
        special: {
          title: "Six cards with a sting",
          body: "8: play again. Ace: the next player is skipped. 10: the order reverses. 2: somebody you choose draws a card. 7: the next player must answer with a seven or draw two cards.",
        },
        draw: {
          title: "Nothing fits? Draw",
          body: "Tap the deck and take a card. If it fits, play it at once or pass. When a penalty of sevens waits for you and you have no seven, take all its cards.",
        },
        last: {
          title: "Call your last card",
          body: "With two cards in hand, choose one and tap “Call last card” before you play it. If you forget, the next player can catch you, and you draw a card.",
        },
      },
      details: {
        setup: {
          title: "The start, and playing a card",
          body: "Two to four players get seven cards each, and a plain card opens the pile. The first tap chooses a lit card and tells you what it does; a second tap or “Play card” plays it.",
        },
        penalties: {
          title: "Penalties and drawing",
          body: "Each seven adds two cards to the penalty. Whoever takes it loses the turn, even if a new card fits. Without a penalty you may draw only when none of your cards fits.",
        },
        twoPlayers: {
          title: "Two players, and catching",
          body: "With two players an ace gives you another turn, and a 10 passes the turn as usual. You can catch a missed call only as your first action; you keep your turn.",
        },
        ranking: {
          title: "Who comes second?",
          body: "The others rank by the points left in their hands, the lowest first: jack 20, ace 11, king 4, queen 3, numbers as they are. If the last card played was a jack, all points count double. If it was a seven, the next player draws the penalty first.",
        },
        blocked: {
          title: "Empty deck, blocked game, resigning",
          body: "When the deck is empty, the played cards are shuffled into a new one. If nobody in a whole round can play or draw, or after 800 actions, the lowest hand wins. Whoever resigns comes last.",
        },
      },
    },
  },
};
