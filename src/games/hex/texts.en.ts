/**
 * Supplies the English wording of Hex, which code looks up by dotted keys such as
 * `errors.cell_occupied`. Names in double braces are filled in by the caller, so renaming one here
 * means changing the values passed there; the `content` of a cell label is itself one of these
 * texts, `empty` or a stone's. Some keys are put together at run time, for example
 * `ui.lessons.chain`, so a search for the full key can miss their use. Throughout, `rows` belongs
 * to red, who joins top and bottom, and `cols` to blue, who joins left and right.
 */
export default {
  name: "Hex",
  ui: {
    yourTurn: "Your turn — place a stone",
    confirmHint: "Tap this cell again to confirm",
    waitingHint: "Your rival is choosing a cell",
    placing: "Placing the stone…",
    connectNow: "One stone joins your edges!",
    threat: "{{name}} is one stone from joining",
    goal: {
      rows: "Join the red edges, top and bottom",
      cols: "Join the blue edges, left and right",
    },
    sides: {
      rows: "top to bottom",
      cols: "left to right",
    },
    colour: {
      rows: "Red",
      cols: "Blue",
    },
    unit: {
      toConnect_one: "to connect",
      toConnect_other: "to connect",
    },
    connected: "Connected",
    guidance: {
      rows: {
        short: "Connect top to bottom.",
        detail:
          "Place stones on empty cells until an unbroken chain of neighbours reaches from the top edge to the bottom edge.",
      },
      cols: {
        short: "Connect left to right.",
        detail:
          "Place stones on empty cells until an unbroken chain of neighbours reaches from the left edge to the right edge.",
      },
    },
    standings: "Round result",
    reason: {
      connected: "by joining both edges",
    },
    rules: {
      title: "How to play Hex",
      body: "The board is a rhombus of hexagons. Red joins the top and bottom edges, blue the left and right ones. On your turn, place one stone on any empty cell; it never moves or leaves the board. A cell touches six others, fewer at the edges. The first unbroken chain between the two edges of its colour wins. There is no draw: a full board always holds exactly one such chain.",
    },
    a11y: {
      board: "Eleven by eleven Hex board",
      cells: "Board cells",
      cell: "Row {{row}}, column {{col}}: {{content}}",
      empty: "empty",
      stone: "{{name}}'s stone",
      stoneYou: "your stone",
      lastMove: "{{name}} placed a stone at row {{row}}, column {{col}}",
      summary:
        "{{turn}}. {{first}} connects {{firstSides}}, stones still needed: {{firstLeft}}; {{second}} connects {{secondSides}}, stones still needed: {{secondLeft}}",
      summaryYou:
        "{{turn}}. You connect {{firstSides}}, stones still needed: {{firstLeft}}; {{second}} connects {{secondSides}}, stones still needed: {{secondLeft}}",
    },
    lessons: {
      neighbours:
        "The six lit cells touch the stone and continue its chain. Cells across a gap do not.",
      chain: "Any unbroken chain between the two edges wins, however it bends.",
    },
  },
  errors: {
    out_of_bounds: "That cell is not on the board",
    cell_occupied: "That cell is already taken",
  },
};
