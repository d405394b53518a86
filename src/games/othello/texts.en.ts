export default {
  name: "Othello",
  ui: {
    guidance: {
      pass: {
        short: "No rival move. Play again.",
        detail: "Your rival had nowhere to play and was skipped. Tap another highlighted square.",
      },
      flip: {
        short: "Trap discs between two of yours.",
        detail:
          "Tap a highlighted square: every line of rival discs that you close in turns to your colour, diagonals included.",
      },
    },
    yourTurn: "Your turn, friend",
    moveChoices: "Tap an outlined cell",
    remaining_one: "{{n}} empty",
    remaining_other: "{{n}} empty",
    black: "Black",
    white: "White",
    pass: "{{name}} had no move and passed",
    yourPass: "No move for you — it's back to your rival",
    skipped: "You had no move and were skipped",
    passAgain: "{{name}} had no move — your turn again",
    draw: "It's a draw! Dead even ⚖️",
    reason: {
      complete: "on the count",
    },
    finalScore: "Final score: Black {{black}} — White {{white}}",
    a11y: {
      board: "Othello board, 8 by 8",
      lastMove: "last move",
      flipped_one: "{{n}} disc flipped",
      flipped_other: "{{n}} discs flipped",
      squares: "Board squares",
      square: "{{col}}{{row}}: {{content}}",
      empty: "empty",
      playable: "empty, a legal move",
    },
    unit: {
      discs_one: "disc",
      discs_other: "discs",
    },
    rules: {
      title: "Othello guide",
      body: "Four discs stand in the centre. Chance decides who plays Black, and Black moves first. Every move must trap at least one unbroken line of rival discs between the new disc and another of yours; every trapped line turns to your colour. Whoever has no legal move is skipped. When the board is full or neither of you can move, the player with more discs wins.",
    },
    lessons: {
      corner: "A disc in the corner can never be flipped: no line can close it in from both sides.",
      pass: "White has no legal move and passes. Black plays again, on the ringed square.",
    },
  },
  errors: {
    out_of_bounds: "That square isn't on the board",
    cell_occupied: "That square is taken — pick an empty one",
    no_flips: "That move flips nothing — tap a highlighted square",
  },
  events: {
    othello: {
      discs_flipped_one: "flipped {{count, number}} disc",
      discs_flipped_other: "flipped {{count, number}} discs",
    },
  },
};
