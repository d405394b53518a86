export default {
  towersHub: {
    howto: {
      goal: "Join the two edges of your colour through towers that you control.",
      steps: {
        learn: {
          title: "Build beside your towers",
          body: "Tap a highlighted cell to place a block there. On an empty cell beside one of your towers it starts a new one; on your own tower it adds a floor.",
          imageDescription:
            "A board of hexagons with two teal towers side by side, one of them two floors high. The marked empty cell beside them is where the next tower can stand; a rival’s coral tower stands further up.",
        },
        capture: {
          title: "Take a rival tower",
          body: "With a tower beside it that is at least as tall, one block captures a rival tower. It becomes yours, and a floor taller.",
        },
        lock: {
          title: "Three floors lock a tower",
          body: "A tower of three floors gets a golden rim. Nobody can build on it or capture it any more, so secure your route with complete towers.",
        },
        finish: {
          title: "Reach both edges",
          body: "The first unbroken chain from edge to edge wins at once. If the blocks run out before that, the player with more influence wins.",
        },
      },
      details: {
        setup: {
          title: "Board and blocks",
          body: "Two players share a hexagon of 37 cells. Each begins with a one-floor tower on both of their edges and 14 blocks in reserve. Chance decides who begins.",
        },
        actions: {
          title: "Three uses for a block",
          body: "Expand to an empty cell beside one of your towers, build one of your own towers a floor higher, or capture a rival tower of one or two floors with one beside it that is at least as tall. Each turn takes one block, and nobody can pass.",
        },
        score: {
          title: "Influence and the end",
          body: "Influence is all your floors plus the number of towers in your largest connected network. When both reserves are spent, or the next player can’t move, the greater influence wins; equal influence is a draw.",
        },
      },
    },
  },
};
