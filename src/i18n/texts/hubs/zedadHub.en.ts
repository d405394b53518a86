export default {
  zedadHub: {
    howto: {
      goal: "Bring water to the gardens before your rival does, and score more.",
      steps: {
        learn: {
          title: "Join the water",
          body: "Pick a tile below the board, turn it with “Rotate” and tap one of the lit cells. Every tile must join the spring or a tile that already has water.",
          imageDescription:
            "Water leaves the spring, runs through three tiles and reaches a garden with three cypresses.",
        },
        match: {
          title: "Match every edge",
          body: "An open canal must meet an open canal, and a closed edge a closed edge. That goes for every neighbour your tile touches, not just one.",
        },
        garden: {
          title: "Be first at the garden",
          body: "Whoever lays the tile at the gate so that it opens towards the garden owns it and scores 5 points. So don’t lead the water right up to a gate: your rival would take the last step.",
        },
        finish: {
          title: "The higher score wins",
          body: "The game ends when every garden has water, when 36 tiles lie on the board, or when no tile fits anywhere. Equal scores are a draw.",
        },
      },
      details: {
        setup: {
          title: "The board",
          body: "Two players share a board of 7×7 cells. The spring lies in the middle and six gardens lie around it. The network belongs to both: each of you may continue the other’s tiles. Chance decides who begins.",
        },
        legal: {
          title: "Where a tile can’t go",
          body: "No canal may leave the board, except through a garden’s gate. Tiles never move and are never taken away. If the cell at a gate is filled and doesn’t open towards the garden, that garden can no longer be watered and is crossed out.",
        },
        score: {
          title: "Points",
          body: "Every tile you lay scores 1 point and keeps your mark. Every garden you reach first scores 5 more and stays yours to the end.",
        },
      },
    },
  },
};
