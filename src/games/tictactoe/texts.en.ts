/**
 * Holds the English wording, nested so that a dotted key such as `ui.a11y.cell` finds its text.
 * Names in double braces are filled in by the caller, so they must survive any rewording. The
 * table builds `ui.x` and `ui.o` from the name of a mark, and its check of a tapped cell returns
 * `errors.out_of_bounds` and `errors.cell_occupied`, so these keys can't be renamed here alone.
 * Four in a row and the 5 by 5 board are written out as plain text and don't follow any constant.
 */
export default {
  name: "Advanced Tic-Tac-Toe",
  ui: {
    guidance: {
      four: {
        short: "You need four in a row here.",
        detail: "Tap an empty square. Line up four of your marks across, down or diagonally.",
      },
      line: {
        short: "Line up four marks.",
        detail: "Horizontal, vertical and diagonal lines count. Placed marks cannot move.",
      },
    },
    yourTurn: "Your turn, friend",
    moveHint: "Tap any empty square",
    firstMoveHint: "Line up four — three is not enough",
    emptyCells_one: "{{n}} empty square",
    emptyCells_other: "{{n}} empty squares",
    thinking: "Thinking…",
    x: "X",
    o: "O",
    mark: "Playing {{mark}}",
    draw: "It's a draw! Board's full ⚖️",
    reason: {
      connect: "by connecting four",
      draw: "board full, nobody connected",
    },
    a11y: {
      board: "Advanced Tic-Tac-Toe board, 5 by 5",
      counts: "X {{x}}, O {{o}}",
      lastMove: "Last move, row {{row}}, column {{col}}",
      cells: "Board squares",
      cell: "Row {{row}}, column {{col}}: {{content}}",
      empty: "empty",
    },
    rules: {
      title: "Advanced Tic-Tac-Toe guide",
      body: "A coin toss decides who plays X, and X goes first. On your turn, place one mark on any empty square of the 5×5 board; it never moves again. Four or more in a row win: across, down or diagonally. If the board fills up without four in a row, the game is a draw.",
    },
    lessons: {
      doubleThreat:
        "X takes the framed square and has three in a row, open at both ends. O can only block one of them.",
    },
  },
  errors: {
    out_of_bounds: "That square isn't on the board",
    cell_occupied: "That square is taken — pick an empty one",
  },
  events: {
    tictactoe: {
      square_taken: "took row {{row, number}}, column {{col, number}}",
    },
  },
};
