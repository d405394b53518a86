export default {
  cornersHub: {
    howto: {
      goal: "Place more of your pieces than the others: every square you cover is a point.",
      steps: {
        learn: {
          title: "Corner to corner",
          body: "A new piece must touch one of your own at a corner, and never lie side by side with your colour. Other colours may be touched anywhere.",
          imageDescription:
            "Two small boards. On the right, two red pieces meet at one corner, with a tick beside them. On the left they lie side by side, with a cross.",
        },
        shape: {
          title: "Turn it until it fits",
          body: "Pick a piece, then rotate or mirror it. The first tap on the board shows how it would lie; a second tap on the same square places it.",
        },
        score: {
          title: "Play on while anything fits",
          body: "Place the large pieces early, while there is room. Whoever has no room left is out, but the others go on.",
        },
      },
      details: {
        setup: {
          title: "Boards and pieces",
          body: "Everyone has the same 21 pieces of one to five squares. Two players share a 14×14 board and start near the middle; three or four play on 20×20 and start in the corners. The first piece must cover the ring of its colour.",
        },
        contact: {
          title: "Legal contact",
          body: "After the first piece, each new one needs at least one corner contact with your colour and no shared edge with it. It may not cover a taken square or stick out past the board.",
        },
        points: {
          title: "Points",
          body: "Each covered square is one point. Placing all 21 pieces gives 15 more, and another 5 if the single square came last. With equal points, players share a place.",
        },
      },
    },
  },
};
