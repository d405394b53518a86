export default {
  mrsHub: {
    howto: {
      goal: "Cut your rival down to two men, or leave them no move.",
      steps: {
        learn: {
          title: "Line up three men",
          body: "Take turns placing your men on empty points. Three of your men side by side on one line are a mill.",
          imageDescription:
            "Three white men fill the three points of the top line. They form a mill.",
        },
        remove: {
          title: "A mill takes a man",
          body: "Each time you close a mill, tap one of your rival’s marked men to take it off the board. It never comes back.",
        },
        move: {
          title: "Then slide along the lines",
          body: "When all your men are placed, choose one and slide it along a line to a neighbouring empty point. Open a mill and close it again, and you take another man.",
        },
        fly: {
          title: "Three men can fly",
          body: "With only three men left you need no lines: move any of them to any empty point.",
        },
      },
      details: {
        setup: {
          title: "Starting the game",
          body: "The board has 24 points on three squares, and both players have nine men. Chance decides who plays White, and White starts.",
        },
        mill: {
          title: "What a mill takes",
          body: "Men that stand in a mill are safe while your rival has any other man. If all of them are in mills, you may take any. Two mills closed by one move still take one man.",
        },
        loss: {
          title: "When you lose",
          body: "Once all your men are placed, you lose when you have only two left or when none of them can move.",
        },
        draw: {
          title: "When it is a draw",
          body: "If 60 moves in a row, both players counted, pass after the placing without a new mill, the game is a draw.",
        },
      },
    },
  },
};
