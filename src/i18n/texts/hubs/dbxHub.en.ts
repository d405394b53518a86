export default {
  dbxHub: {
    howto: {
      goal: "Close more boxes than your rival.",
      steps: {
        learn: {
          title: "Draw the fourth side",
          body: "Tap a gap between two neighbouring dots to draw a line. Whoever draws the last side of a box owns it and draws again at once.",
          imageDescription:
            "A grid of dots with a few lines. One box has three sides; the dotted line would be the fourth and closes it.",
        },
        plan: {
          title: "Don’t hand out boxes",
          body: "A third side is a present: your rival closes the box and goes on. Draw lines beside boxes that have no side or one, as long as there are any.",
        },
      },
      details: {
        board: {
          title: "The board",
          body: "Two players share 6×6 dots: 60 lines and 25 boxes. Chance decides who begins. Lines run across or down and stay where they are.",
        },
        chain: {
          title: "Chains",
          body: "Boxes with two open sides form chains, and whoever may close the first box closes them all, one after another. One line can also close two boxes. When only chains are left, open the shortest one.",
        },
        end: {
          title: "Ending the game",
          body: "The game ends when all 60 lines are drawn. The player with more boxes wins; 25 boxes can’t be shared evenly, so there is no tie.",
        },
      },
    },
  },
};
