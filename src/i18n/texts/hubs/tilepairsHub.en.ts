export default {
  tilepairsHub: {
    howto: {
      goal: "Clear all twelve pairs before your rival does.",
      steps: {
        learn: {
          title: "Choose two free tiles that match",
          body: "A tile is free when nothing stands to its left or to its right. Tap two free tiles with the same symbol, and they leave the board.",
          imageDescription:
            "A row of six tiles: the flowers at its two ends are free on one side and make a pair; the four tiles between them are blocked.",
        },
        open: {
          title: "Open the next pair",
          body: "Each pair you take frees the tiles beside it. When you can choose, take the pair that opens most.",
        },
        race: {
          title: "Be faster",
          body: "You have two minutes. Whoever clears all twelve pairs first wins at once; when time runs out, more pairs win.",
        },
      },
      details: {
        board: {
          title: "Two boards, the same tiles",
          body: "Both of you get the same 24 tiles in four rows of six, each on a board of your own. Only tiles of the same row block each other. Your rival sees how many pairs you have, never your board. Every board can be cleared, whichever pairs you take first.",
        },
        hints: {
          title: "Three hints",
          body: "A hint shows a pair that can be taken now. You have three of them in a race. The pair that was shown last can be seen again for free, and hints take no points away.",
        },
        end: {
          title: "The clock, a lost connection and a draw",
          body: "The race begins after a countdown of three seconds. The clock keeps running while you are disconnected, and nobody takes pairs for you; when you are back, your board is as you left it. Equal pairs at the end are a draw. If somebody resigns, their rival wins.",
        },
        solo: {
          title: "Practising alone",
          body: "Alone there is no time limit, hints are unlimited, and you can put pairs back. Your fastest time without help and your fastest time with help are kept apart.",
        },
      },
    },
  },
};
