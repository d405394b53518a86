export default {
  codepegsHub: {
    howto: {
      goal: "Find the hidden code: the right pegs in the right order.",
      steps: {
        learn: {
          title: "Line up a guess",
          body: "Choose four pegs from left to right and tap “Check guess”. Shapes can repeat, in your guess and in the code.",
          imageDescription:
            "A row of four pegs: circle, diamond, square and triangle. Next to it stand two filled squares, one ring and one dot.",
        },
        feedback: {
          title: "Read the marks",
          body: "A filled square means one peg is in the right place. A ring means one peg is right but belongs elsewhere. The marks don’t say which peg they mean, so compare your guesses.",
        },
      },
      details: {
        finish: {
          title: "Winning and losing",
          body: "You win as soon as all four pegs are in place. After six guesses without that, the code is shown and the game is over. Each peg counts once: with one triangle in the code, a second triangle in your guess earns no mark.",
        },
      },
    },
  },
};
