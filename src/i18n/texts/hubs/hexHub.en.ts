export default {
  hexHub: {
    howto: {
      goal: "Join the two edges of your colour with one unbroken chain.",
      steps: {
        learn: {
          title: "Place a stone",
          body: "Tap an empty cell to aim at it, and tap it again to place your stone. Each stone continues a chain through the cells it touches.",
          imageDescription:
            "A chain of red stones comes down from the red edge of the board. The marked empty cell beside its last stone would extend the chain.",
        },
        connect: {
          title: "Build and block",
          body: "Every stone that brings you closer also stands in your rival’s way. Two cells that lead to the same place are hard to cut off.",
        },
        win: {
          title: "Reach both edges",
          body: "The first chain from edge to edge wins at once, however it bends. The numbers under the names show how many stones each of you still needs.",
        },
      },
      details: {
        setup: {
          title: "The board",
          body: "Two players share a rhombus of 11×11 hexagons. Red joins top and bottom, blue joins left and right. Chance decides who begins.",
        },
        neighbors: {
          title: "Neighbouring cells",
          body: "Inside the board a cell touches six others; at the edges there are fewer. Stones never move and are never taken.",
        },
        end: {
          title: "Ending the game",
          body: "The game ends with the first finished chain. There is no draw: when the board is full, exactly one of you is connected.",
        },
      },
    },
  },
};
