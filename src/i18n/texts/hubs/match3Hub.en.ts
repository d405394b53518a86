export default {
  match3Hub: {
    howto: {
      goal: "Score more points than your rival with your 12 swaps.",
      steps: {
        learn: {
          title: "Line up three of a kind",
          body: "Drag a gem towards its neighbour, or tap one and then the other, and they change places. They only do so when at least three gems of a kind then stand in a row or a column.",
          imageDescription:
            "A red gem changes places with the blue gem below it, and three red gems stand in a row.",
        },
        chain: {
          title: "Set off a cascade",
          body: "When gems clear, those above them fall and new ones come. If they make another line, that clears too: the second step counts double, and from the third step on everything counts triple. Longer lines bring more points as well.",
        },
        finish: {
          title: "Twelve swaps each",
          body: "You take turns, and a big match earns no extra turn. When both of you have made 12 swaps, the higher score wins. You share one board, so look at what your swap leaves for your rival.",
        },
      },
      details: {
        board: {
          title: "Board and swaps",
          body: "The board has 7×7 gems of six kinds. Only gems that stand side by side or one above the other can be swapped, never diagonally. If a swap makes no line, the gems stay where they are and it is still your turn. Who begins is drawn by lot.",
        },
        points: {
          title: "Points",
          body: "Every gem that clears is worth 10 points. A line of four adds 20 points, and a line of five or more adds 50. A gem that stands in two lines counts once.",
        },
        refresh: {
          title: "A new board, and the end",
          body: "One swap has at most eight steps. If a line is left after that, or if no line can be made any more, all gems are replaced, and nobody scores for it. Equal scores at the end are a draw. If somebody resigns, their rival wins.",
        },
      },
    },
  },
};
