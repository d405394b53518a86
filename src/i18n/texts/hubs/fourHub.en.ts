export default {
  fourHub: {
    howto: {
      goal: "Be the first to connect four of your discs in a line.",
      steps: {
        learn: {
          title: "Choose a column",
          body: "On your turn, tap a column with room. Your disc falls to the lowest empty space, on top of the discs that are already there.",
          imageDescription:
            "A red disc above the board drops into a column; a ring shows the space on top of the pile where it will land.",
        },
        line: {
          title: "Make your line, break theirs",
          body: "Four discs in a row, a column or a diagonal win. Before every drop, look at what your rival could complete next, and at the space that your own disc opens above it.",
        },
      },
      details: {
        start: {
          title: "Starting the game",
          body: "Two players share an upright board with six rows and seven columns. Chance decides who plays red, and red drops the first disc. After that you take turns.",
        },
        moves: {
          title: "Full columns and the end",
          body: "A column holds six discs; a full one takes no more. The first line of four ends the game at once, and a longer line wins too. If the board fills up without one, the game is a draw.",
        },
      },
    },
  },
};
