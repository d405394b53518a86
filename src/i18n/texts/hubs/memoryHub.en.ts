export default {
  memoryHub: {
    howto: {
      goal: "Remember where the cards lie, and find more pairs than your rival.",
      steps: {
        learn: {
          title: "Turn over two cards",
          body: "On your turn, tap a card to see its symbol, then tap another one. If the symbols match, the pair is yours and you go again.",
          imageDescription:
            "Among cards that lie face down, two open ones both show a flower and have a red frame: a pair.",
        },
        remember: {
          title: "No pair? Remember them",
          body: "Two different cards stay open until the next card is turned over, and it's your rival's turn. Remember where they lie; your rival sees them too. Once all eight pairs are found, more pairs win.",
        },
      },
      details: {
        setup: {
          title: "The cards",
          body: "Sixteen cards lie face down in four rows and four columns. There are eight symbols, each on two of the cards. Chance decides who begins.",
        },
        turn: {
          title: "Your turn, and another one",
          body: "A turn is two cards. As long as you find pairs, you go on. A card that you have just turned over, or whose pair is found, can't be turned again; cards that didn't match can.",
        },
        end: {
          title: "The result, and a draw",
          body: "The game ends with the eighth pair. Whoever has more pairs wins, and four each is a draw.",
        },
      },
    },
  },
};
