export default {
  ckrHub: {
    howto: {
      goal: "Capture every rival piece, or leave your rival no legal move.",
      steps: {
        learn: {
          title: "Step or jump",
          body: "Choose one of your men, then a highlighted square. A man steps one square diagonally forward. It can also jump over a rival’s piece into the empty square beyond, and takes that piece.",
          imageDescription:
            "A red man jumps diagonally over a black one into the ringed empty square behind it. The black man is taken.",
        },
        capture: {
          title: "Captures are compulsory",
          body: "If you can jump, you must. If another jump is possible from where you land, go on with the same piece until none is left.",
        },
        king: {
          title: "Make a king",
          body: "A man that reaches the far row becomes a king. Kings step and jump one diagonal at a time too, but also backwards.",
        },
      },
      details: {
        setup: {
          title: "Starting the game",
          body: "Two players have 12 men each on the dark squares of an 8×8 board. Chance decides who plays Red, and Red moves first.",
        },
        chains: {
          title: "Choosing a chain",
          body: "When there are several ways to jump, you may choose any of them, also one that takes fewer pieces. Whichever you choose, it must be played to its end.",
        },
        crown: {
          title: "Crowned while jumping",
          body: "A man that reaches the far row by a jump becomes a king and its turn ends there, even if a king could jump on. It can do so from your next turn.",
        },
        end: {
          title: "Ending the game",
          body: "You win when your rival has no piece left or cannot move. If only kings move for 80 moves in a row, both players counted, and nothing is taken, the game is a draw.",
        },
      },
    },
  },
};
