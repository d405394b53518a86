export default {
  quoridorHub: {
    howto: {
      goal: "Reach the opposite edge before your rival.",
      steps: {
        learn: {
          title: "Step or build",
          body: "On each turn, move your pawn one square or place a wall. To step, tap a glowing square.",
          imageDescription:
            "A wall stands before the round red pawn. Arrows show the open way around it, up to the red edge.",
        },
        wall: {
          title: "Set up a wall",
          body: "Tap “Place wall” and choose where it goes. Shift it with the arrows and rotate it. Nothing is placed until you confirm.",
        },
        jump: {
          title: "Jump your rival",
          body: "If your rival stands next to you with no wall between, jump over them and gain a square.",
        },
        goal: {
          title: "Reach the far edge",
          body: "Make the way longer, but never close it: both of you must keep a route. The first to reach the opposite edge wins.",
        },
      },
      details: {
        setup: {
          title: "Board and walls",
          body: "Two players share a board of 9×9 squares. Each has a pawn in the middle of their own edge and 10 walls.",
        },
        walls: {
          title: "Rules for walls",
          body: "A wall is two squares long. Walls never overlap, cross or move. A wall that would close somebody’s last route is not allowed.",
        },
        jump: {
          title: "Jumps and side-steps",
          body: "A jump goes straight on. Only when a wall or the edge of the board lies behind your rival may you step to an open square beside them.",
        },
        draw: {
          title: "Wins and draws",
          body: "Reaching the opposite edge wins at once. If a position occurs three times, or 300 moves pass without a winner, the game is a draw.",
        },
      },
    },
  },
};
