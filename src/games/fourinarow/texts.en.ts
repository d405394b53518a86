/**
 * Holds the English wording of the game, addressed by key paths such as `ui.drop.red`. Some keys
 * are assembled in code: the disc colour selects `ui.red` or `ui.drop.gold`, and the end reason
 * selects an entry of `ui.reason`, so a search for the full path won't find their use. Names in
 * double braces are filled in by the caller and must keep their spelling. The endings `_one` and
 * `_other` belong to a counted text: the code asks for `ui.a11y.free` with a number, so 1 gives "1
 * space free" and 4 gives "4 spaces free".
 */
export default {
  name: "Four in a Row",
  ui: {
    guidance: {
      drop: {
        short: "Tap a column with room.",
        detail: "Your piece falls into the lowest open space. The column determines the row.",
      },
      line: {
        short: "Connect four pieces.",
        detail:
          "Four consecutive pieces across, down or diagonally win. A full column cannot take another piece.",
      },
    },
    yourTurn: "Your turn — choose a column",
    drop: {
      red: "Tap a column to drop a red disc",
      gold: "Tap a column to drop a gold disc",
    },
    red: "Red",
    gold: "Gold",
    disc: "{{color}} disc",
    draw: "It's a draw! The board is full ⚖️",
    reason: {
      connect: "by connecting four discs",
      draw: "board full, nobody connected four",
    },
    a11y: {
      board: "Four in a Row board, six rows by seven columns",
      counts: "Red discs: {{red}}, Gold discs: {{gold}}",
      lastMove: "Last disc in column {{column}}, row {{row}}",
      columns: "Board columns",
      column: "Column {{column}}: {{room}}",
      free_one: "{{n}} space free",
      free_other: "{{n}} spaces free",
      full: "full",
    },
    rules: {
      title: "Four in a Row guide",
      body: "The board has six rows and seven columns and fills from the bottom. Chance decides who plays red, and red goes first. On your turn, choose a column with room; your disc falls to the lowest empty space. Four of your discs in a line win at once: across, down or diagonally. If all 42 spaces fill up without such a line, the game is a draw.",
    },
    lessons: {
      doubleThreat:
        "Red’s disc makes three in a row, open at both ends. Gold can block only one of them, and red wins at the other.",
    },
  },
  errors: {
    column_out_of_bounds: "That column isn't on the board",
    column_full: "That column is full — choose another one",
  },
  events: {
    fourinarow: {
      piece_dropped: "dropped a piece in column {{column, number}}",
    },
  },
};
