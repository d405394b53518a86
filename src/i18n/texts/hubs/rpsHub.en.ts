export default {
  rpsHub: {
    howto: {
      goal: "Win more of the five rounds than your rival.",
      steps: {
        learn: {
          title: "Choose in secret",
          body: "Tap rock, paper or scissors. Nobody sees your pick until both of you have chosen; then both are revealed together.",
          imageDescription:
            "Rock, scissors and paper in a circle. An arrow leads from each one to the one it beats.",
        },
        score: {
          title: "What beats what?",
          body: "Rock crushes scissors, scissors cut paper, and paper wraps rock. Equal picks are a tie, and nobody scores.",
        },
      },
      details: {
        rounds: {
          title: "Five rounds",
          body: "All five rounds are played, even if the winner is already known. More rounds won wins the match; equal scores are a draw.",
        },
        hidden: {
          title: "Hidden picks",
          body: "A pick cannot be changed once it is locked. In a timed match, the game picks for whoever runs out of time.",
        },
      },
    },
  },
};
