export default {
  snakesHub: {
    howto: {
      goal: "Be the first to reach square 100 with an exact roll.",
      steps: {
        learn: {
          title: "Just roll the die",
          body: "Tap the die; your pawn moves by itself as far as you rolled. There is nothing else to choose.",
          imageDescription:
            "A red pawn stands at the foot of a ladder, and a green arrow points up. Beside it is a green snake, with a red arrow from its head to its tail.",
        },
        paths: {
          title: "Ladders up, snakes down",
          body: "If your pawn stops at the foot of a ladder, it climbs to the top. If it stops on a snake’s head, it slides down to the tip of the tail.",
        },
        finish: {
          title: "You need the exact roll",
          body: "Only the exact roll reaches square 100. If you roll more, your pawn stays where it is.",
        },
      },
      details: {
        board: {
          title: "Starting the game",
          body: "Two to four people play, and chance decides who begins. The pawns wait off the board and climb row by row from square 1; each row runs the other way from the one below.",
        },
        marks: {
          title: "Reading the board",
          body: "A snake’s head has eyes, and it only takes you from head to tail. A ladder only takes you up. Several pawns can share a square, and nobody knocks another pawn back.",
        },
        end: {
          title: "The end and extra rolls",
          body: "Every six earns another roll, even if your pawn had to stay. The first pawn on square 100 ends the game, and the others are placed by the square they stand on.",
        },
      },
    },
  },
};
