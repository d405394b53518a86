export default {
  dominoesHub: {
    howto: {
      goal: "Lay all your tiles first, or hold the fewest pips when the board locks.",
      steps: {
        learn: {
          title: "Match an open end",
          body: "Tap a lit tile, then the glowing end of the chain. One half of the tile must show the same number as that end.",
          imageDescription:
            "A short chain of dominoes. A tile moves to its open end, and the two halves that meet show the same number of pips.",
        },
        draw: {
          title: "Nothing fits? Draw",
          body: "Take tiles from the boneyard one by one until one fits. When the boneyard is empty, your turn is passed by itself.",
        },
        finish: {
          title: "Empty your hand",
          body: "Whoever lays the last tile wins at once. Get rid of heavy tiles early: if nobody can move, pips decide.",
        },
      },
      details: {
        deal: {
          title: "The deal",
          body: "The set has 28 tiles. Two players get 7 each, three or four get 5; the rest is the boneyard. The highest double opens, or the heaviest tile if no double was dealt.",
        },
        placement: {
          title: "Laying tiles",
          body: "The chain has two open ends, and a double lies across it. If you hold a tile that fits, you must play it. Nobody sees the others’ tiles.",
        },
        end: {
          title: "Locked board",
          body: "When nobody can lay or draw, the board is locked and the fewest pips win. Players with equal pips share a place; if all are equal, the game is a draw.",
        },
      },
    },
  },
};
