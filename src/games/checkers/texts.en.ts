/**
 * Holds the English wording for checkers, which code looks up by dotted path: a tap on an empty
 * square yields `errors.no_piece`, and that key leads to the sentence shown. Some paths are
 * assembled at run time, such as `ui.a11y.` plus `movable`, `selected` or `landing`, so renaming a
 * key means changing the code that builds it. Names in double braces are filled in by the caller
 * and must keep their spelling. Texts also nest: `withStatus` gives "red piece, picked up", which
 * `square` turns into "c3: red piece, picked up". Keys that end in `_one` and `_other` are
 * singular and plural forms.
 */
export default {
  name: "Checkers",
  ui: {
    guidance: {
      jump: {
        short: "Jump again with this piece.",
        detail: "While there is another jump, your turn goes on. Tap the next highlighted square.",
      },
      take: {
        short: "A capture is required.",
        detail:
          "Pick a piece that can jump a rival’s piece into the empty square beyond it. The pieces you can take have a broken ring.",
      },
      move: {
        short: "Select a piece on a dark square.",
        detail: "A man moves one square diagonally forward. A king also moves backwards.",
      },
      to: {
        short: "Tap the destination.",
        detail: "It is an empty dark square, one step along a diagonal.",
      },
      land: {
        short: "Tap the landing square.",
        detail: "Tap the highlighted empty square beyond the rival’s piece to take it.",
      },
    },
    yourTurn: "Your turn, friend",
    moveHint: "Choose one of your pieces",
    moveChoices: "Glowing squares are your legal landings",
    mustCapture: "A capture is required. Jump over an opponent’s piece.",
    chainHint: "Keep jumping; tap the next square",
    red: "Red",
    white: "Black",
    kings_one: "{{n}} king",
    kings_other: "{{n}} kings",
    unit: {
      pieces_one: "piece",
      pieces_other: "pieces",
    },
    crownedYou: "Your man is crowned! 👑",
    crownedSide: "{{side}} has a new king! 👑",
    drawNear_one: "One more king move without a capture and the game is drawn",
    drawNear_other: "{{n}} more king moves without a capture and the game is drawn",
    draw: "The game is a draw ⚖️",
    reason: {
      captured_all: "by capturing every piece",
      no_moves: "when a player had no legal moves",
      no_progress: "after 80 moves without a capture or a regular piece moving",
    },
    a11y: {
      board: "Checkers board, 8 by 8",
      redMan: "red piece",
      whiteMan: "black piece",
      redKing: "red king",
      whiteKing: "black king",
      at: "{{piece}} on {{square}}",
      side: "{{name}}: {{pieces}}",
      empty: "no pieces",
      summary: "{{board}}. {{red}} {{redCount}}, {{white}} {{whiteCount}}.",
      lastMove: "{{side}} from {{from}} to {{to}}",
      taken_one: "{{n}} piece taken",
      taken_other: "{{n}} pieces taken",
      crowned: "a new king",
      squares: "Dark squares",
      square: "{{square}}: {{content}}",
      emptySquare: "empty",
      withStatus: "{{what}}, {{status}}",
      movable: "can move",
      selected: "picked up",
      landing: "a legal landing",
    },
    rules: {
      title: "Checkers guide",
      body: "You play on the dark squares of an 8×8 board, twelve pieces each. Chance decides who plays Red, and Red moves first. A man steps one square diagonally forward, into an empty square. When you can jump a rival’s piece you must, and you jump on with the same piece until no jump is left; among several chains the choice is yours. A man that reaches the far row becomes a king, which also moves and jumps backwards; if it got there by jumping, its turn ends. You win by taking every rival piece or by leaving your rival no move. After 80 moves in a row in which only kings moved and nothing was taken, the game is a draw.",
    },
    lessons: {
      chain:
        "Red must capture and, once it jumps, keeps jumping: its man takes both black men in one turn, although Red’s other man could have stepped.",
    },
  },
  errors: {
    bad_cell: "That square isn't on the board",
    no_piece: "There's no piece there — tap one of yours",
    not_your_piece: "That's your rival's piece! Pick one of your own",
    incomplete_capture: "The jump isn't finished — you must ride it to the end",
    must_capture: "Capturing is forced — you must jump the rival's piece",
    illegal_move: "That move isn't allowed — tap a glowing square",
  },
  events: {
    checkers: {
      pieces_taken_one: "captured {{count, number}} piece",
      pieces_taken_other: "captured {{count, number}} pieces",
    },
  },
};
