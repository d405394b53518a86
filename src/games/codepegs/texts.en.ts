/**
 * Holds the English wording, which the code looks up by dotted paths such as `ui.attempt`, so
 * renaming a key means changing its callers too. Names in double braces are filled in by the
 * caller and must match what it passes, such as `exact` and `misplaced` for a clue. The keys under
 * `shapes` are the peg shapes themselves, and those under `guidance` are the values that `tipFor`
 * returns. `ui.won` is requested without its ending, and the count selects `won_one` or
 * `won_other`. Several sentences spell out four pegs and six guesses, so they have to change
 * together with `CODE_LENGTH` and `MAX_GUESSES`.
 */
export default {
  name: "Code Pegs",
  ui: {
    board: "Code Pegs board, six rows of four. Pegs run from left to right.",
    pick: "Choose a peg",
    shapes: { circle: "Circle", triangle: "Triangle", square: "Square", diamond: "Diamond" },
    separator: ", ",
    legend: "■ Right shape and place　○ Right shape elsewhere",
    history: "Past guesses and clues",
    guess: "Guess {{n}}, left to right, {{row}}. {{clue}}",
    draft: "You filled {{n}} of 4 slots. From left to right, {{row}}.",
    attempt: "Guess {{n}} of {{total}}",
    feedback: "In the right place: {{exact}}. Right shape elsewhere: {{misplaced}}.",
    first: "Pick four pegs in order. Shapes can repeat.",
    submit: "Check guess",
    undo: "Remove last peg",
    won_one: "You cracked the code in {{n}} guess!",
    won_other: "You cracked the code in {{n}} guesses!",
    lost: "All six guesses used.",
    reveal: "The code from left to right was {{row}}.",
    unit_one: "guess",
    unit_other: "guesses",
    nav: { rules: "Game guide", exit: "Leave game" },
    connection: {
      contextLost: "Restoring the game board…",
      degraded: "Reconnecting…",
      opponentLeft: "Game paused.",
    },
    rules: {
      title: "How do I crack the code?",
      gotIt: "Play",
      body: "The code has four pegs, and shapes can repeat. Enter your guess from left to right, then tap “Check guess”.\n\nEach solid square is a peg in the right place. Each ring is a peg that belongs elsewhere. The clues don’t point at pegs, and each peg counts once.\n\nYou have six guesses to match all four positions.",
    },
    guidance: {
      start: {
        short: "Enter four shapes in order.",
        detail: "Fill the row from left to right. Shapes can repeat.",
      },
      check: {
        short: "Check your guess.",
        detail: "Until you check, you can still remove the last shape. Checking uses one guess.",
      },
      marks: {
        short: "A square means right place.",
        detail:
          "A hollow circle is a right shape that belongs elsewhere. The marks don’t point at pegs.",
      },
      repeat: {
        short: "You’ve tried this row before.",
        detail: "The same row costs another guess and gives the same clues.",
      },
      reorder: {
        short: "Try a different order.",
        detail:
          "Your last row earned four marks. Keep its shapes, repeats included, and change the order.",
      },
    },
  },
};
