export default {
  othHub: {
    howto: {
      goal: "Have more discs of your colour than your rival when the game ends.",
      steps: {
        learn: {
          title: "Trap a line",
          body: "Tap a highlighted square. Rival discs in an unbroken line between your new disc and another of yours turn to your colour.",
          imageDescription:
            "A dark disc lands on the ringed square at the end of a row. The two pale discs between it and another dark disc turn over.",
        },
        directions: {
          title: "Every direction counts",
          body: "Rows, columns and diagonals are all checked at once. One disc can flip lines in several directions, so look beyond the longest one.",
        },
        finish: {
          title: "No move? Then you pass",
          body: "If you have no legal move, your turn is skipped by itself. The game ends when neither of you can move, and the discs are counted.",
        },
      },
      details: {
        setup: {
          title: "Starting the game",
          body: "Two players share an 8×8 board with two black and two white discs in the centre. Chance decides who plays Black, and Black moves first.",
        },
        capture: {
          title: "What flips",
          body: "A move must flip at least one disc. Only lines that start at the new disc and end at another of your discs flip; an empty square or the edge of the board leaves the line as it is.",
        },
        end: {
          title: "Ending the game",
          body: "The game ends when the board is full or neither player can move. More discs win; with equal numbers the game is a draw.",
        },
      },
    },
  },
};
