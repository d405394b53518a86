export default {
  tttHub: {
    howto: {
      goal: "Be the first to line up four of your marks in a row.",
      steps: {
        learn: {
          title: "Tap an empty square",
          body: "On your turn, tap any empty square to place your mark there. Watch your rival’s lines too and block early: three in a row with both ends open can’t be stopped.",
          imageDescription:
            "A 5×5 board with three marks side by side in one row. The empty square next to them glows: a fourth mark there completes the line.",
        },
        line: {
          title: "Which lines count?",
          body: "Rows, columns and both diagonals count. The four marks must touch without a gap, and a longer line wins too.",
        },
      },
      details: {
        start: {
          title: "Starting the game",
          body: "Two players share a 5×5 board. A coin toss decides who plays X, and X goes first. After that you take turns, placing one mark each time.",
        },
        end: {
          title: "Ending the game",
          body: "A placed mark never moves or leaves the board. The first line of four ends the game at once. If the board fills up without one, the game is a draw.",
        },
      },
    },
  },
};
