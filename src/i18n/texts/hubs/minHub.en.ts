export default {
  minHub: {
    howto: {
      goal: "Open all the safe cells before your rival does.",
      steps: {
        learn: {
          title: "Read the numbers",
          body: "A number says how many mines touch that cell: above, below, beside it and diagonally. If a 1 has a single covered cell left next to it, that is where the mine is.",
          imageDescription:
            "A corner of the minefield. A 1 has only one covered cell left beside it, and that cell carries a flag.",
        },
        reveal: {
          title: "Open it or flag it",
          body: "Tap a cell to open it. Once you know where a mine is, hold your finger on the cell or switch on Flag mode to mark it. A flagged cell does not open; a tap takes the flag away.",
        },
        recover: {
          title: "Hit a mine?",
          body: "Wait five seconds, then press Back to the field. Your rival keeps clearing their own field meanwhile, so don't rush your guesses.",
        },
      },
      details: {
        board: {
          title: "The field",
          body: "The field has 9×9 cells and 10 mines, in the same places for both of you. The 3×3 square in the middle is open from the start and holds no mine. Where no mine touches a cell, the cells around it open by themselves.",
        },
        private: {
          title: "A field each",
          body: "Your flags are yours alone, and you may place as many as you like. Your rival doesn't see your cells, only how much of the field you have cleared. At the end the mines appear for both of you.",
        },
        finish: {
          title: "The end",
          body: "Whoever opens all 71 safe cells first wins. If a race ends unfinished, more safe cells come first, and with equal cells, fewer mine hits.",
        },
      },
    },
  },
};
