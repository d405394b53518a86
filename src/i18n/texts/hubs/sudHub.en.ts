export default {
  sudHub: {
    howto: {
      goal: "Fill the shared grid with your rival and finish with the higher score.",
      steps: {
        learn: {
          title: "No digit repeats",
          body: "Every row, every column and every 3×3 box takes each digit from 1 to 9 only once. Look for a place that only one digit fits.",
          imageDescription:
            "Eight digits stand in a 3×3 box and only 4 is missing; an arrow takes the 4 to the one empty cell.",
        },
        fill: {
          title: "Tap a cell, then its digit",
          body: "On your turn, tap an empty cell and then one of the digits under the grid. Right or wrong, your rival moves next. Not sure yet? Use “Notes” to mark what a cell may hold; only you can see the marks.",
        },
        points: {
          title: "The last digit is worth more",
          body: "Every correct digit earns 1 point. If it completes a row, a column or a box, each of them brings 1 more, so one digit can be worth 4. Take care not to leave the last cell to your rival.",
        },
        mistakes: {
          title: "Three mistakes lose the game",
          body: "A wrong digit doesn't stay in its cell and counts as a mistake. With the third one you lose at once, even if you are ahead on points.",
        },
      },
      details: {
        board: {
          title: "The grid and the start",
          body: "The 9×9 grid starts with 30 digits. That leaves 51 cells, and there is only one right way to fill them. Chance decides who begins.",
        },
        correct: {
          title: "Repeated isn't the same as wrong",
          body: "A digit that already stands in the cell's row, column or box isn't entered: it is no mistake, and you keep your turn. A digit that repeats nowhere but isn't the answer is a mistake and ends your turn.",
        },
        end: {
          title: "Running out of time, and the end",
          body: "If your time runs out, one digit is tried for you, for no points and no mistake. Whoever leaves the table or misses several turns in a row loses the game. Once the grid is full, the higher score wins; equal scores draw.",
        },
      },
    },
  },
};
